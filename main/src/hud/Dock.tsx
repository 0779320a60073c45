import { type CSSProperties, type MouseEvent, type PointerEvent, useEffect, useRef, useState } from "react";
import { useIsQuiet, useShellServices } from "../harbour/shell/shell";
import { useShell } from "../harbour/shell/store";
import { useGame } from "../harbour/shell/world";
import { useI18n } from "../i18n";
import { isByTouch } from "../page/isByTouch";
import { isOutdoors } from "../scene/whereabouts";
import { endedRequests, friendGroups } from "../social/friends/friendGroups";
import { useInvitationBadge } from "../social/friends/useInvitationBadge";
import { LiveMicrophone } from "../social/voice/LiveMicrophone";
import { HudButton } from "../ui/HudButton";
import { useReturningFocus } from "../ui/useReturningFocus";
import { GroupButton } from "./crew/GroupButton";
import { badgeOf, carriedBy } from "./hudState";
import type { HudPanels } from "./useHudPanels";

/** The player's own buttons. They stay beside an open panel and lead on from it. */
export function Dock({ panels, hidden }: { panels: HudPanels; hidden: boolean }) {
  const { t } = useI18n();
  const game = useGame();
  const { you } = game;
  const shell = useShellServices();
  const unreadChat = useShell((state) => state.unreadChat + state.unreadGroupChat);
  const { used, capacity } = carriedBy(you);
  // The bag of the home islands has no weight and no key.
  const key = isByTouch() ? "" : " (I)";
  const load = you.openWorld ? `${key} · ${used}/${capacity}` : "";
  const chat = t("hud.chatShort", {}, "Chat");
  const friends = t("hud.friends", {}, "Friends");
  const people = useShell((state) => state.friends);
  const waiting = useInvitationBadge(shell.account.id);
  const { notices } = shell;
  const waitedBefore = useRef(0);
  useEffect(() => {
    if (waiting === 0 && waitedBefore.current > 0) notices.nobodyWaits();
    waitedBefore.current = waiting;
  }, [waiting, notices]);
  const known = useRef(people);
  useEffect(() => {
    // Some are answered elsewhere, such as in a letter.
    for (const { accountId } of endedRequests(known.current, people)) {
      notices.answered({ about: "friendship", accountId });
    }
    known.current = people;
  }, [people, notices]);
  const quiet = useIsQuiet();
  // The list hears of a request before the count does.
  const requests = quiet ? 0 : Math.max(waiting, friendGroups(people).incoming.length);
  const letters = people.reduce((sum, { unreadCount = 0 }) => sum + unreadCount, 0);
  const unread = quiet || panels.panel === "chat" ? 0 : unreadChat + letters;
  const { name, hooks, takesClick } = useHeldName();
  // A plan that was chosen in Build comes first.
  const isPlacing = useShell(({ preview }) => preview !== null);
  const returning = useReturningFocus(hidden || isPlacing || panels.panel !== null, ".hud-dock button");
  return (
    <nav
      hidden={hidden}
      {...hooks}
      onClickCapture={(event) => (takesClick(event) ? event.stopPropagation() : returning())}
      className="hud-dock"
      aria-label={t("hud.worldActions", {}, "World actions")}
    >
      <LiveMicrophone />
      <GroupButton panels={panels} />
      <HudButton
        icon="shield"
        aria-label={t("hud.guild", {}, "Guild")}
        title={t("hud.guild", {}, "Guild")}
        expanded={panels.panel === "guild"}
        onPress={() => panels.toggle("guild")}
      />
      <HudButton
        icon="crew"
        badge={panels.panel === "friends" ? 0 : badgeOf(requests)}
        aria-label={requests > 0 ? `${friends} (${requests})` : friends}
        title={friends}
        expanded={panels.panel === "friends"}
        onPress={() => panels.toggle("friends")}
      />
      <HudButton
        icon="build"
        title={t("hud.build", {}, "Build")}
        disabled={!isOutdoors(game)}
        expanded={panels.panel === "build"}
        onPress={() => panels.toggle("build")}
      >
        {t("hud.build", {}, "Build")}
      </HudButton>
      <HudButton
        icon="chat"
        badge={badgeOf(unread)}
        aria-label={unread > 0 ? `${chat} (${unread})` : chat}
        title={chat}
        aria-haspopup="dialog"
        expanded={panels.panel === "chat"}
        onPress={() => panels.toggle("chat")}
      />
      <HudButton
        icon="bag"
        tally={you.openWorld ? used : 0}
        aria-label={t("hud.openInventory", {}, "Open inventory") + load}
        title={t("hud.inventory", {}, "Inventory") + load}
        aria-haspopup="dialog"
        onPress={panels.openBag}
      />
      {name && (
        <span className="hud-dock-name" style={name.style} aria-hidden="true">
          {name.text}
        </span>
      )}
    </nav>
  );
}

/** The time after which a finger rests on a button instead of pressing it. */
const REST_MS = 450;

interface HeldName {
  text: string;
  at: number;
  /** From the button's nearer edge of the dock, so that the name stays on the screen. */
  style: CSSProperties;
}

/** The name of the button that a finger rests on: on a phone the buttons are pictures alone. */
function useHeldName() {
  const [name, setName] = useState<HeldName>();
  const hasRested = useRef(false);
  const letGo = ({ timeStamp }: PointerEvent) => {
    hasRested.current = name !== undefined && timeStamp - name.at >= REST_MS;
    setName(undefined);
  };
  return {
    name,
    hooks: {
      onPointerDown({ pointerType, target, currentTarget, timeStamp }: PointerEvent) {
        hasRested.current = false;
        const button = target instanceof Element ? target.closest("button") : null;
        if (pointerType !== "touch" || !button?.title) return;
        const [dock, { left, right }] = [
          currentTarget.getBoundingClientRect(),
          button.getBoundingClientRect(),
        ];
        const isLeft = left + right < window.innerWidth;
        const style = isLeft ? { left: left - dock.left } : { right: dock.right - right };
        setName({ text: button.title, at: timeStamp, style });
      },
      onPointerUp: letGo,
      onPointerCancel: letGo,
    },
    /** Whoever has read the name did not press. */
    takesClick: ({ detail }: MouseEvent): boolean => hasRested.current && detail > 0,
  };
}

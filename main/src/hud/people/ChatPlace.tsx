/*
 * Puts the chat drawer and the signal wheel on the screen. The wheel's context decides whether
 * there are signals, and the open panel decides where they go: into the drawer during a chat, on
 * their own while no panel is open, and nowhere beside another panel. Signals and project inbox
 * get a Suspense boundary of their own inside the drawer, so that loading one of them doesn't
 * replace the whole chat.
 */
import { type ReactNode, Suspense, useEffect, useRef } from "react";
import { useIsSmall } from "../../harbour/frame/Place";
import { ownOrFirstCrew } from "../../harbour/scene/place";
import { sendSignal } from "../../harbour/shell/commands";
import { isCrewActive } from "../../harbour/shell/roster";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useActor, useExplorers, useGame, usePending } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { useSocialSettings } from "../../social/settings/useSocialSettings";
import { lazy } from "../../ui/lazy";
import { OnDemand } from "../../ui/OnDemand";
import { StatusLine } from "../../ui/StatusLine";
import { contextTarget } from "../context/model";
import type { HudPanels } from "../useHudPanels";
import { emoteOf } from "./chatEmotes";

const SocialDrawer = lazy(() => import("../../social/chat/SocialDrawer"));
const ProjectInbox = lazy(() => import("../../projects/ProjectInbox"));
const SignalWheel = lazy(() => import("../../social/chat/SignalWheel"));

/** The chat, and the signals: inside the chat while it is open, and else on their own. */
export function ChatPlace({ panels }: { panels: HudPanels }) {
  const shell = useShellServices();
  const game = useGame();
  const actor = useActor();
  const explorers = useExplorers();
  const pending = usePending();
  const { preferences } = useSocialSettings();
  const selected = useShell((state) => state.selected);
  const { context, open, close } = panels.wheel;
  const aim = context?.target;
  // Only a wheel aimed at a player can fall out of reach, namely when no listed explorer has that
  // account and can be signalled. One aimed at a place, or at nothing, stays.
  const isOutOfReach =
    aim?.kind === "player" &&
    !explorers.some(({ accountId, canSignal }) => accountId === aim.id && canSignal);
  // The wheel is already left out of the same render below. Closing it as well keeps it from
  // coming back by itself when the player is in reach again.
  useEffect(() => {
    if (isOutOfReach) close();
  });

  const isChatting = panels.panel === "chat";
  // Stands before the early return, so departures are noticed while the chat is closed too, and a
  // chat opened later at sea stays open.
  useViewAtSea(isChatting, panels.close);
  const signals = context && !isOutOfReach && (
    <SignalWheel
      context={context}
      canGroup={isCrewActive(ownOrFirstCrew(game))}
      pending={pending}
      embedded={isChatting}
      close={close}
      send={(signal) => sendSignal(shell, signal)}
    />
  );
  if (!isChatting) return panels.panel === null && signals && <OnDemand close={close}>{signals}</OnDemand>;
  const target = contextTarget(game, actor, selected);
  return (
    <OnDemand close={panels.close}>
      <SocialDrawer
        youId={game.you.id}
        textMuted={preferences.muteText}
        friendId={panels.friendId}
        talk={panels.talk}
        signals={signals && <InChat>{signals}</InChat>}
        projects={
          game.you.openWorld ? (
            <InChat>
              <ProjectInbox close={panels.close} />
            </InChat>
          ) : undefined
        }
        onOpenSignals={() =>
          open(target ? { target: { kind: "world", id: target.id }, label: target.label } : {})
        }
        onCloseSignals={close}
        onLocalMessage={(text) => {
          // " /Sit " gives the gesture "sit" and so true, even when there is no locomotion to play
          // it. Ordinary words give false.
          const emote = emoteOf(text);
          if (emote) shell.model.locomotion?.setEmote(emote);
          return emote !== undefined;
        }}
        onClose={panels.close}
      />
    </OnDemand>
  );
}

/** On a phone the chat would hide the boat with which one sets sail. It waits only for words that somebody has begun. */
function useViewAtSea(isChatting: boolean, close: () => void): void {
  const { store } = useShellServices();
  const isSmall = useIsSmall();
  const isAtSea = Boolean(useGame().you.skiff);
  const wasAtSea = useRef(isAtSea);
  // Runs after each render and compares it with the one before. The ref is updated before the
  // other conditions are checked, so a departure counts once: if a draft kept the chat open then,
  // clearing the draft later doesn't close it.
  useEffect(() => {
    const setsSail = isAtSea && !wasAtSea.current;
    wasAtSea.current = isAtSea;
    const isWriting = Object.values(store.get().drafts).some(Boolean);
    if (setsSail && isSmall && isChatting && !isWriting) close();
  });
}

/** The chat stays while a part of it is still being loaded. */
function InChat({ children }: { children: ReactNode }) {
  const { t } = useI18n();
  const loading = (
    <div className="dialog-body">
      <StatusLine>{t("common.loading", {}, "Loading…")}</StatusLine>
    </div>
  );
  return <Suspense fallback={loading}>{children}</Suspense>;
}

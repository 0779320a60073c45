/*
 * Puts news into words for screen readers, through `SaidLine` elements that stay mounted and get
 * an empty text while there is nothing to say. Several also get an `about`, a key for the event
 * itself: it stays the same while the words change, or changes while the words stay the same.
 * Milestones come in as a prop; health, portal and crew are read from the game, and talk from the
 * shell's `unheard` lines. The parts share no state with each other, and only the health news
 * remembers anything between renders.
 */
import { useRef } from "react";
import { ownOrFirstCrew } from "../../harbour/scene/place";
import { portalCountdown } from "../../harbour/shell/HomePortalTool";
import type { HeardLine } from "../../harbour/shell/store";
import { useShell } from "../../harbour/shell/store";
import { useGame } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { announcementOf } from "../../social/chat/timeline";
import { type AnnouncementKind, useSocialPresentation } from "../../social/socialPresentation";
import { SaidLine } from "../../ui/SaidLine";
import { hostsOf, invitationsTo, isLeadersTurn, openProposal, proposalTitle } from "../crew/proposal";
import type { Reached } from "../tips/Milestone";
import { useHudClock } from "../useHudClock";

/** What comes over the world by itself on cards and in bubbles, for those who do not see them: each once. */
export function SaidNews({ reached }: { reached: Reached | undefined }) {
  const { t } = useI18n();
  const unheard = useShell((state) => state.unheard);
  return (
    <>
      <SaidLine about={reached?.words ?? ""}>
        {[reached?.words, reached?.wayOn].filter(Boolean).join(" ")}
      </SaidLine>
      <HealthNews />
      <PortalNews />
      <CrewNews />
      <TalkNews line={unheard.nearby} talk="nearby" label={t("social.tabNearby", {}, "Nearby Chat")} />
      <TalkNews line={unheard.group} talk="group" label={t("social.groupLog", {}, "Group chat log")} />
    </>
  );
}

/** Each bite has the same words. What it has left of the player is new, and the small map shows it only to the eye. */
function HealthNews() {
  const { t } = useI18n();
  const stats = useGame().you.characterStats;
  // Starts at 0 so that the first health value cannot count as a loss. The count of losses gives
  // two bites with equal words a different `about`.
  const last = useRef({ hp: 0, losses: 0, words: "" });
  if (stats) {
    const { hp, losses } = last.current;
    const health = { current: Math.round(stats.hp), max: stats.maxHp };
    // Rounded values are compared: from 80 to 72 is a loss, from 72.4 to 71.6 is none, as both
    // round to 72.
    if (health.current < hp) {
      const words = t("vitals.healthProgress", health, "Health {{current}} of {{max}}");
      last.current = { hp, losses: losses + 1, words };
    }
    // Follows healing too, and must come after the comparison. From 72 up to 75 the words stay as
    // they were, and a fall to 74 then counts as a new loss.
    last.current.hp = health.current;
  }
  const { losses, words } = last.current;
  return <SaidLine about={losses > 0 ? String(losses) : ""}>{words}</SaidLine>;
}

/** It opens a few steps away, without a word. */
function PortalNews() {
  const { t } = useI18n();
  const game = useGame();
  const now = useHudClock(game);
  const portal = game.you.homePortal;
  // A portal whose time has run out may still be in the state, so its end is compared with the
  // clock.
  const isOpen = portal && portal.expiresAt > now;
  return (
    <SaidLine about={isOpen ? portal.id : ""}>
      {isOpen ? `${t("portal.title", {}, "Home Portal")} · ${portalCountdown(portal.expiresAt, now)}` : ""}
    </SaidLine>
  );
}

/**
 * Four lines, so that an invitation, the size of the crew, a proposal and the leader's turn do not
 * overwrite each other.
 */
function CrewNews() {
  const { t } = useI18n();
  const game = useGame();
  const now = useHudClock(game);
  const { you } = game;
  const crew = ownOrFirstCrew(game);
  const count = crew?.members.length ?? 0;
  const invite = invitationsTo(game, now).at(-1);
  const proposal = openProposal(crew, now);
  // Compared with `false` because there may be no proposal: `undefined` then means that nobody is
  // asked, where a plain negation would give true.
  const isAsked = proposal?.ready.includes(you.id) === false;
  const isTurn = crew && isLeadersTurn(crew, you.id, now);
  return (
    <>
      <SaidLine about={invite?.id ?? ""}>
        {invite ? `${t("hud.groupInvite", {}, "Group invitation")} · ${hostsOf(t, game, invite)}` : ""}
      </SaidLine>
      <SaidLine>{count > 1 ? t("group.countMembers", { count }, "Group ({{count}})") : ""}</SaidLine>
      <SaidLine>{proposal && isAsked ? proposalTitle(t, proposal) : ""}</SaidLine>
      <SaidLine>{isTurn ? t("group.travelTogether", {}, "Travel together") : ""}</SaidLine>
    </>
  );
}

interface TalkNewsProps {
  /** The newest that the player has not read. */
  line: HeardLine | undefined;
  talk: AnnouncementKind;
  label: string;
}

/** As loudly as the player has chosen for that talk. */
function TalkNews({ line, talk, label }: TalkNewsProps) {
  const { t } = useI18n();
  const presentation = useSocialPresentation();
  // Until the player's settings are there, the talk is announced in the `count` mode.
  const mode = presentation?.value.announcements[talk] ?? "count";
  // A line that was already told, the quiet setting, or `off` for this talk each keep it silent.
  const isSaid = line && !line.isTold && !presentation?.quiet && mode !== "off";
  return (
    <SaidLine about={isSaid ? String(line.at) : ""}>
      {isSaid ? announcementOf(t, mode, label, line) : ""}
    </SaidLine>
  );
}

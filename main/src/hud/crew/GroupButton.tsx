/*
 * Draws the HUD button that toggles the "group" panel. From the game and the shell store it works
 * out a badge for what waits and a tally of crew members. Both turn to 0 while the panel is open
 * or the HUD is quiet. A live microphone takes precedence over the count in the spoken label.
 */
import { ownCrew } from "../../harbour/scene/place";
import { useIsQuiet } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useGame } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { waitingInvites } from "../../social/groups/groups";
import { useVoice } from "../../social/voice/VoicePlace";
import { HudButton } from "../../ui/HudButton";
import { badgeOf } from "../hudState";
import type { HudPanels } from "../useHudPanels";

/** Opens the player's Group. It counts what waits for them there, or else who is in it. */
export function GroupButton({ panels }: { panels: HudPanels }) {
  const { t } = useI18n();
  const game = useGame();
  const unread = useShell((state) => state.unreadGroupChat);
  const crew = ownCrew(game);
  const members = crew?.members.length ?? 0;
  const isOpen = panels.panel === "group";
  const quiet = useIsQuiet();
  // Without a crew the left side is undefined and matches no id, so the player is no leader.
  const isLeader = crew?.captainId === game.you.id;
  const requests = isLeader ? (crew?.group?.joinRequests?.length ?? 0) : 0;
  // Two invitations, one request and three unread messages make 6. An open panel hides only the
  // badge: the spoken label still has the count.
  const count = quiet ? 0 : waitingInvites(game).length + requests + unread;
  const isHidden = quiet || isOpen;
  const label = t("hud.group", {}, "Group");
  const isHeard = useVoice()?.state === "live";
  const spoken = isHeard ? `${label} · ${t("voice.state.live", {}, "Mic on")}` : undefined;
  return (
    <HudButton
      icon="link"
      badge={isHidden ? 0 : badgeOf(count)}
      tally={isHidden || members < 2 ? 0 : members}
      aria-label={spoken ?? (count > 0 ? `${label} (${count})` : label)}
      title={label}
      expanded={isOpen}
      onPress={() => panels.toggle("group")}
    />
  );
}

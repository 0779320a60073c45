import { ownCrew } from "../../harbour/scene/place";
import { isQuiet, useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useGame } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { waitingInvites } from "../../social/groups/groups";
import { HudButton } from "../../ui/HudButton";
import type { HudPanels } from "../useHudPanels";

/** Opens the player's Group. It counts what waits for them there, or else who is in it. */
export function GroupButton({ panels }: { panels: HudPanels }) {
  const { t } = useI18n();
  const shell = useShellServices();
  const game = useGame();
  const unread = useShell((state) => state.unreadGroupChat);
  const crew = ownCrew(game);
  const members = crew?.members.length ?? 0;
  const isOpen = panels.panel === "group";
  const quiet = isQuiet(shell);
  // Only its leader is told of these.
  const requests = crew?.group?.joinRequests?.length ?? 0;
  const count = quiet ? 0 : waitingInvites(game).length + requests + unread;
  const badge = (count > 9 ? "9+" : count) || (members > 1 ? members : 0);
  const label = t("hud.group", {}, "Group");
  return (
    <HudButton
      icon="link"
      badge={quiet || isOpen ? 0 : badge}
      aria-label={count > 0 ? `${label} (${count})` : label}
      title={label}
      expanded={isOpen}
      onPress={() => panels.toggle("group")}
    />
  );
}

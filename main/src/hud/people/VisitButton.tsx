/*
 * Shows a button for a visit while the player is in the open world and the explorer can be
 * visited. A press hands the account and `close` to visitPeer without waiting for the result.
 * Distance isn't checked here: ExplorerCard adds that condition around the button, NearbyList
 * doesn't.
 */
import { visitPeer } from "../../harbour/shell/people";
import type { ExplorerRosterEntry } from "../../harbour/shell/roster";
import { useShellServices } from "../../harbour/shell/shell";
import { useGame, usePending } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { KeptRoom } from "../../ui/KeptRoom";

/** Takes the player to an explorer who can be visited just now. */
export function VisitButton({ explorer, close }: { explorer: ExplorerRosterEntry; close(): void }) {
  const { t } = useI18n();
  const shell = useShellServices();
  const { you } = useGame();
  const pending = usePending();
  return (
    <KeptRoom shown={Boolean(you.openWorld && explorer.canVisit)}>
      <HudButton pending={pending} onPress={() => void visitPeer(shell, explorer.accountId, close)}>
        {t("social.visit", {}, "Visit")}
      </HudButton>
    </KeptRoom>
  );
}

/*
 * Picks one of two sentences by the number of listeners in the snapshot: with none it speaks of
 * distance and walls, with one or more of a chat not turned on yet.
 */
import { listenersOf } from "../../harbour/shell/roster";
import { useShell } from "../../harbour/shell/store";
import { useI18n } from "../../i18n";

/** What the player is told where nobody near them reads along. */
export function useWhyUnheard(): string {
  const { t } = useI18n();
  const isAlone = useShell(({ snapshot }) => listenersOf(snapshot).length === 0);
  return isAlone ? t("social.nearbyAlone", {}, ALONE) : t("social.nearbyNobody", {}, NOBODY);
}

const ALONE = "Nobody is near enough to hear you. Words don’t pass through the walls of a house.";
const NOBODY = "Nobody near you has turned this chat on yet. Until then only you see what you write.";

/*
 * Builds one line of text from a roster entry, joining the parts that have something to say with a
 * middle dot.
 */
import type { ExplorerRosterEntry } from "../../harbour/shell/roster";
import type { Translate } from "../../i18n";
import { bearingName } from "../../maps/compass";

type Described = Pick<
  ExplorerRosterEntry,
  "username" | "level" | "regionTitle" | "direction" | "distanceTiles"
>;

/** The line under an explorer's name; what is not known is left out. */
export function aboutExplorer(
  t: Translate,
  { username, level, regionTitle, direction, distanceTiles }: Described,
): string {
  const way =
    `${bearingName(t, direction)} ${t("people.tiles", { count: distanceTiles }, "{{count}} tiles")}`.trim();
  // A missing level or an empty region is falsy and filtered out before joining, so no stray dots
  // appear.
  return [`@${username}`, level && t("vitals.levelShort", { level }, "Lv {{level}}"), regionTitle, way]
    .filter(Boolean)
    .join(" · ");
}

import type { ExplorerRosterEntry } from "../../harbour/shell/roster";

type Described = Pick<
  ExplorerRosterEntry,
  "username" | "level" | "regionTitle" | "direction" | "distanceTiles"
>;

/** The line under an explorer's name; what is not known is left out. */
export function aboutExplorer({ username, level, regionTitle, direction, distanceTiles }: Described): string {
  const way = `${direction ? `${direction} ` : ""}${distanceTiles} tiles`;
  return [`@${username}`, level && `Lv ${level}`, regionTitle, way].filter(Boolean).join(" · ");
}

/*
 * Puts a search into one short line: its label, then the direction or, where that is empty, a word
 * for its status.
 */
import type { Translate } from "../../i18n";
import { toldHere } from "../../i18n/told";
import type { ResourceFocusTarget } from "./resolve";

/** "Wood · north" */
export function whereToSearch(
  t: Translate,
  { label, direction, status }: Pick<ResourceFocusTarget, "label" | "direction" | "status">,
): string {
  return `${toldHere(label)} · ${toldHere(direction) || searchStatus(t, status)}`;
}

function searchStatus(t: Translate, status: ResourceFocusTarget["status"]): string {
  if (status === "locked") return t("maze.locked", {}, "Locked");
  // "nearby" and "searching" both end here as Notes.
  return status === "planned" ? t("common.coming", {}, "Coming") : t("map.notes", {}, "Notes");
}

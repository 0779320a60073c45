/*
 * Puts together the words around the mini-map: its accessible name, tooltip and visible label. The
 * place is looked up from the player's position, and a description is made that names either the
 * labyrinth or the cove with its region. One of four cases then decides the rest, in this order: a
 * followed quest, a resource search, the labyrinth, the plain place. The first two add their own
 * sentence to the description and leave out the extra word.
 */
import { regionProgression } from "@brindova/content/region-progression";
import { regionAt } from "@brindova/content/world-geography/coast";
import type { Point } from "@brindova/content/world-geography/units";
import type { Translate } from "../../i18n";
import { regionName } from "../../i18n/content-names";
import { toldHere } from "../../i18n/told";
import type { QuestStepGuidance } from "../questStep";
import type { ResourceFocusTarget } from "../resource-search/resolve";
import { whereToSearch } from "../resource-search/whereToSearch";

export interface MinimapNews {
  playerX: number;
  playerY: number;
  /** Where the player left the land, if positions count from elsewhere. */
  ashore?: Readonly<Point>;
  /**
   * Outranks the search and the labyrinth for tooltip and label, though inside a labyrinth the
   * accessible name still begins with the labyrinth's description.
   */
  questGuidance?: QuestStepGuidance | null;
  resourceSearch?: Pick<ResourceFocusTarget, "label" | "hint" | "direction" | "status"> | null;
  tunnelMaze?: { entranceName: string } | null;
  showCoastalEncounter?: boolean;
  breaker?: object | null;
}

export interface MinimapTexts {
  /** The accessible name. */
  name: string;
  tooltip: string;
  /** What is shown, and the word after it where there is room. */
  label: string;
  word?: string;
}

export function minimapTexts(news: MinimapNews, t: Translate): MinimapTexts {
  const map = t("map.short", {}, "Map");
  const { questGuidance: quest, tunnelMaze } = news;
  // Inside a labyrinth a running search is dropped, so that the labyrinth's own texts are reached
  // below.
  const search = tunnelMaze ? null : news.resourceSearch;
  // The region follows from the point where the player went ashore if there is one, because the
  // player's own numbers would then name a wrong place.
  const { x, y } = news.ashore ?? { x: news.playerX, y: news.playerY };
  const region = regionAt(x, y);
  const { coveName, title, minLevel } = regionProgression(region);
  const name = regionName(t, region, title);
  const cove = toldHere(coveName);
  // The notes on things nearby are added in the open world alone. Each brings its own trailing
  // space, so that the joined text has no gap when one is missing.
  const description = tunnelMaze
    ? t(
        "map.miniLabyrinth",
        { place: toldHere(tunnelMaze.entranceName) },
        "Labyrinth Mini-map ({{place}}). Click to expand explored chart",
      )
    : [
        `${t("map.mini", {}, "Mini-map")}: ${cove} (${name}). `,
        news.showCoastalEncounter ? `${t("map.nibblerNear", {}, "Nibbler Hollow marked nearby.")} ` : "",
        news.breaker ? `${t("map.breakerNear", {}, "Driftline Breaker marked nearby.")} ` : "",
        t("map.openWorld", {}, "Click to open full World Map"),
      ].join("");
  if (quest) {
    const [label, hint] = [toldHere(quest.label), toldHere(quest.hint)];
    const following = t("map.following", { label, hint }, "Following {{label}}. {{hint}}");
    return { name: `${description}. ${following}`, tooltip: `${label}: ${hint}`, label };
  }
  // The label tells where to search instead of what is sought; the latter stays in the name and
  // tooltip.
  if (search) {
    const [label, hint] = [toldHere(search.label), toldHere(search.hint)];
    const finding = t("map.finding", { label, hint }, "Finding {{label}}. {{hint}}");
    return {
      name: `${description}. ${finding}`,
      tooltip: `${label}: ${hint}`,
      label: whereToSearch(t, search),
    };
  }
  if (tunnelMaze) {
    return {
      name: description,
      tooltip: t(
        "map.expandLabyrinth",
        { place: toldHere(tunnelMaze.entranceName) },
        "{{place}} — Expand Fog-of-War Chart (M)",
      ),
      label: toldHere(tunnelMaze.entranceName),
      word: map,
    };
  }
  return {
    name: description,
    tooltip: t(
      "map.miniTooltip",
      { place: `${cove} · ${name}`, level: minLevel },
      "{{place}} (Lv {{level}}+) — Click for World Map",
    ),
    label: cove,
    word: map,
  };
}

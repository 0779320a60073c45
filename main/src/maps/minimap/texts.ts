import { regionProgression } from "@brindova/content/region-progression";
import { regionAt } from "@brindova/content/world-geography/coast";
import type { Translate } from "../../i18n";
import { regionName } from "../../i18n/content-names";
import type { QuestStepGuidance } from "../questStep";
import type { ResourceFocusTarget } from "../resource-search/resolve";

export interface MinimapNews {
  playerX: number;
  playerY: number;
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
  const search = tunnelMaze ? null : news.resourceSearch;
  const region = regionAt(news.playerX, news.playerY);
  const { coveName, title, minLevel } = regionProgression(region);
  const name = regionName(t, region, title);
  const description = tunnelMaze
    ? `Labyrinth Mini-map (${tunnelMaze.entranceName}). Click to expand explored chart`
    : [
        `${t("map.mini", {}, "Mini-map")}: ${coveName} (${name}). `,
        news.showCoastalEncounter ? "Nibbler Hollow marked nearby. " : "",
        news.breaker ? "Driftline Breaker marked nearby. " : "",
        t("map.openWorld", {}, "Click to open full World Map"),
      ].join("");
  if (quest) {
    return {
      name: `${description}. Following ${quest.label}. ${quest.hint}`,
      tooltip: `${quest.label}: ${quest.hint}`,
      label: quest.label,
    };
  }
  if (search) {
    return {
      name: `${description}. Finding ${search.label}. ${search.hint}`,
      tooltip: `${search.label}: ${search.hint}`,
      label: `${search.label} · ${search.direction || SEARCH_STATUS[search.status]}`,
    };
  }
  if (tunnelMaze) {
    return {
      name: description,
      tooltip: `${tunnelMaze.entranceName} — Expand Fog-of-War Chart (M)`,
      label: tunnelMaze.entranceName,
      word: map,
    };
  }
  return {
    name: description,
    tooltip: t(
      "map.miniTooltip",
      { place: `${coveName} · ${name}`, level: minLevel },
      "{{place}} (Lv {{level}}+) — Click for World Map",
    ),
    label: coveName,
    word: map,
  };
}

const SEARCH_STATUS: Record<ResourceFocusTarget["status"], string> = {
  locked: "Locked",
  planned: "Coming",
  nearby: "Notes",
  searching: "Notes",
};

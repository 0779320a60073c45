import { regionProgression } from "@brindova/content/region-progression";
import { regionAt } from "@brindova/content/world-geography/coast";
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

/** `map` is the word "Map" in the player's language. */
export function minimapTexts(news: MinimapNews, map: string): MinimapTexts {
  const { questGuidance: quest, tunnelMaze } = news;
  const search = tunnelMaze ? null : news.resourceSearch;
  const { coveName, title, minLevel } = regionProgression(regionAt(news.playerX, news.playerY));
  const description = tunnelMaze
    ? `Labyrinth Mini-map (${tunnelMaze.entranceName}). Click to expand explored chart`
    : [
        `Mini-map: ${coveName} (${title}). `,
        news.showCoastalEncounter ? "Nibbler Hollow marked nearby. " : "",
        news.breaker ? "Driftline Breaker marked nearby. " : "",
        "Click to open full World Map",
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
    tooltip: `${coveName} · ${title} (Lv ${minLevel}+) — Click for World Map`,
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

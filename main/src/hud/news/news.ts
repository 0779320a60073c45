import type { GameState } from "@brindova/protocol/gameState";
import { lastOwnStrike, strikeResultText } from "@brindova/rules/creatures/swat";
import type { HarvestNotice } from "../harvest/useHarvestNotice";

/** What the player is told of what just happened. */

export interface NewsSources {
  game: Pick<GameState, "you" | "notice" | "tunnelMaze" | "coastalEncounter" | "encounter">;
  notice: string;
  /** What the world had said before that notice. */
  heard: string;
  /** The notice that answered the player's last use of something. */
  workNotice: string;
  materialNotice: string;
  harvest: HarvestNotice | undefined;
  /** What the player builds shows its own progress. */
  isBuilding: boolean;
  /** The server's time. */
  now: number;
}

export interface News extends HarvestNotice {
  /** What can be done about it stands beside it. */
  isNotice?: boolean;
}

const EFFECT_MS = 5000;

/** The most urgent first. Another piece of news is one more row. */
const SOURCES: readonly ((sources: NewsSources) => News | string | undefined)[] = [
  ({ game }) => strikeResultText(lastOwnStrike(game.you.id, game.tunnelMaze, game.coastalEncounter)),
  ({ game, heard }) => (game.notice === heard ? undefined : game.notice),
  ({ notice, workNotice, harvest, isBuilding }) => {
    // That it is being gathered or built is old once one sees what became of it.
    const isOver = notice === workNotice && (harvest !== undefined || isBuilding);
    return isOver ? undefined : { text: notice, isNotice: true };
  },
  ({ game }) => game.notice,
  ({ game }) => game.tunnelMaze?.notice,
  ({ harvest }) => harvest,
  ({ materialNotice }) => materialNotice,
  ({ game: { encounter }, now }) => {
    const effect = encounter?.effect;
    return effect && now - effect.at < EFFECT_MS ? effect.reason : undefined;
  },
];

export function latestNews(sources: NewsSources): News | undefined {
  for (const source of SOURCES) {
    const found = source(sources);
    const news = typeof found === "string" ? { text: found } : found;
    if (news?.text) return news;
  }
  return undefined;
}

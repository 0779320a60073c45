import type { PlantedPlot } from "@brindova/content/farming/plots";
import type { FarmSilo } from "@brindova/content/farming/silo";
import type { HouseCabinet, Inventory } from "@brindova/content/items/types";
import type { ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import type { CharacterStats } from "@brindova/content/stats/record";
import type { Point } from "@brindova/content/world-geography/units";
import type { Harvest, Player } from "@brindova/protocol/gameState";
import type { CommandResult } from "@brindova/protocol/messages";
import type { GroundGoods } from "@brindova/rules/play/ground";
import type { ResourceNodeRecord } from "@brindova/rules/play/regrowth";
import type { BuildingSite } from "@brindova/rules/play/sites";
import type { QuestProgress } from "@brindova/rules/quests/progress";

/** What the world remembers. Times are milliseconds since the epoch, places are world units. */

export interface PlayerRecord {
  accountId: string;
  homeId: string;
  crewId: string;
  /** In the place's own units. */
  position: Point;
  /** Where the player comes out again. */
  outside?: Point;
  surface?: Player["surface"];
  surfaceEpoch: number;
  /** Rises with every change of the player's goods. */
  stateVersion: number;
  bag: Inventory;
  houseStorage: HouseCabinet;
  farmSilo: FarmSilo;
  charStats: CharacterStats;
  knowledge: ScrollKnowledge;
  /** The first steps of a newcomer. */
  tutorial: Player["tutorial"];
  /** The heart that the player fitted to the house. */
  assembly: Player["assembly"];
  metDragons: string[];
  stories: QuestProgress[];
  /** The player has stood at the tide line and looked. */
  shoreObserved: boolean;
  harvests: Harvest[];
  /** The latest answers, so that no command is carried out twice. */
  receipts: CommandResult[];
}

export interface PlacedStructure extends BuildingSite {
  ownerId: string;
  ownerName: string;
}

export type GroundItem = GroundGoods & Point & { id: string };

export interface WorldRecord {
  players: Record<string, PlayerRecord>;
  structures: PlacedStructure[];
  plots: PlantedPlot[];
  /** What was taken from the land. */
  nodes: ResourceNodeRecord[];
  groundItems: GroundItem[];
}

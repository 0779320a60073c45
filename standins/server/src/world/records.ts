import type { FarmSilo } from "@brindova/content/farming/silo";
import type { HouseCabinet, Inventory } from "@brindova/content/items/types";
import type { MachineId } from "@brindova/content/machines";
import type { ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import type { CharacterStats } from "@brindova/content/stats/record";
import type { Point } from "@brindova/content/world-geography/units";
import type { Player } from "@brindova/protocol/gameState";
import type { CommandResult } from "@brindova/protocol/messages";
import type { BuildingSite } from "@brindova/rules/play/sites";

/**
 * What the world remembers. Each subject adds its own part with `declare module`. Times are milliseconds since the
 * epoch, places are world units.
 */

export interface PlayerRecord {
  accountId: string;
  homeId: string;
  crewId: string;
  /** In the place's own units. */
  position: Point;
  /** Where the player comes out again. */
  outside?: Point;
  /** Of a voyage or an expedition, which go on after a new start. */
  room?: string;
  surface?: Player["surface"];
  surfaceEpoch: number;
  /** Rises with every change of the player's goods. */
  stateVersion: number;
  bag: Inventory;
  houseStorage: HouseCabinet;
  farmSilo: FarmSilo;
  charStats: CharacterStats;
  knowledge: ScrollKnowledge;
  /** The latest answers, so that no command is carried out twice. */
  receipts: CommandResult[];
}

export interface PlacedStructure extends BuildingSite {
  ownerId: string;
  /** Of what belongs to no player. Those are called by their accounts. */
  ownerName?: string;
  /** From 1; missing means 1. */
  tier?: number;
  /** Missing means those that a building of its kind begins with. */
  machines?: MachineId[];
}

export interface WorldRecord {
  players: Record<string, PlayerRecord>;
  structures: PlacedStructure[];
  /** What players have added to the public buildings, by their ids. */
  quarter?: Record<string, Partial<PlacedStructure>>;
}

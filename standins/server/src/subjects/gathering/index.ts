/*
 * Joins the parts of gathering into one subject: what a new world and a new player start with, the
 * foraging command, the targets around a player with the uses they lead to, and what the page is
 * shown.
 */
import type { ResourceNodeRecord } from "@brindova/rules/play/regrowth";
import { isOutside } from "../../world/players";
import type { Subject } from "../../world/subject";
import { circuitStops, shownRuns, visitStop } from "./circuits";
import { forage } from "./forage";
import { gather } from "./nodes";
import { harvestsAround, nodesNear } from "./shown";

declare module "../../world/records" {
  interface WorldRecord {
    /** What was taken from the land. */
    nodes: ResourceNodeRecord[];
  }
}

/** Wood, stone and all else that the land gives. */
export const GATHERING: Subject = {
  newWorld: () => ({ nodes: [] }),
  newPlayer: () => ({ harvests: [], circuitRuns: [] }),
  commands: { FORAGE_WORLD_PROP: forage },
  around: (world, player) => [...harvestsAround(world, player), ...circuitStops(player)],
  use: { "coastal-salvage": gather, circuit: visitStop },
  // Indoors the page gets an empty list, not a missing one.
  game: (world, player) => ({
    salvageNodes: isOutside(player) ? nodesNear(world, player.record.position) : [],
  }),
  you: (_world, player) => {
    // The first entry is sent as the last harvest, so the list has to stay newest first.
    const { harvests } = player.record;
    return {
      gatheringCircuits: shownRuns(player),
      ...(harvests.length > 0 && { lastHarvest: harvests[0], recentDiscoveries: harvests }),
    };
  },
};

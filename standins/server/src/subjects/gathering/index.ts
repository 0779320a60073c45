import type { Harvest } from "@brindova/protocol/gameState";
import type { ResourceNodeRecord } from "@brindova/rules/play/regrowth";
import type { Subject } from "../subject";
import { forage } from "./forage";
import { gather } from "./nodes";
import { harvestsAround, nodesNear } from "./shown";

declare module "../../world/records" {
  interface WorldRecord {
    /** What was taken from the land. */
    nodes: ResourceNodeRecord[];
  }
  interface PlayerRecord {
    harvests: Harvest[];
  }
}

/** Wood, stone and all else that the land gives. */
export const GATHERING: Subject = {
  newWorld: () => ({ nodes: [] }),
  newPlayer: () => ({ harvests: [] }),
  commands: { FORAGE_WORLD_PROP: forage },
  around: harvestsAround,
  use: { "coastal-salvage": gather },
  game: (world, { record }) => ({ salvageNodes: record.surface ? [] : nodesNear(world, record.position) }),
  you: (_world, { record: { harvests } }) =>
    harvests.length > 0 ? { lastHarvest: harvests[0], recentDiscoveries: harvests } : {},
};

import { findWaygate, WORLD_WAYGATES } from "@brindova/content/waygates/placed";
import type { WorldLandmark } from "@brindova/protocol/worldLists";
import type { Subject } from "../../world/subject";
import { target } from "../../world/targets";
import { discover, travel } from "./travel";

declare module "../../world/records" {
  interface PlayerRecord {
    /** The World Gateways that the player has found, in that order. */
    waygates: string[];
  }
}

const TARGETS = WORLD_WAYGATES.map((gate) => target(`waygate:${gate.id}`, gate.name, gate));

/** World Gateways: found on foot, and from then on a way to every other that was found. */
export const WAYGATES: Subject = {
  newPlayer: () => ({ waygates: [] }),
  commands: { WAYGATE_TRAVEL: travel },
  around: () => TARGETS,
  use: { waygate: discover },
  building: ({ id }) => {
    const gate = findWaygate(id);
    if (!gate) return {};
    const { name, regionId, archetype, seed } = gate;
    return {
      waygateName: name,
      waygateRegion: regionId,
      waygateArchetype: archetype,
      waygateSeed: seed,
      waygateDiscovered: false,
    };
  },
  landmarks: (_world, { record }) => record.waygates.flatMap((id) => LANDMARKS.get(id) ?? []),
  you: (_world, { record }) => ({ discoveredWaygates: record.waygates }),
};

const LANDMARKS: ReadonlyMap<string, WorldLandmark> = new Map(
  WORLD_WAYGATES.map(({ id, name, x, y, regionId }) => [
    id,
    { id, templateId: "WAYGATE_PORTAL", ownerId: id, ownerName: name, tier: 1, x, y, regionId },
  ]),
);

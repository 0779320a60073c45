import { WORLD_WAYGATES } from "@brindova/content/waygates/placed";
import type { PlacedStructure } from "./records";

/** The World Gateways as buildings. They belong to nobody but themselves. */
export const GATES: readonly PlacedStructure[] = WORLD_WAYGATES.map(
  ({ id, name, cellX, cellY, rotation, version }) => ({
    id,
    templateId: "WAYGATE_PORTAL",
    x: cellX,
    y: cellY,
    rotation,
    version,
    ownerId: id,
    ownerName: name,
    paid: { Vurozore: 0, Vudadorov: 0 },
    paidStone: 0,
    workMs: 0,
    buildTimeMs: 0,
    complete: true,
    required: { Vurozore: 0, Shorestone: 0, Vudadorov: 0 },
  }),
);

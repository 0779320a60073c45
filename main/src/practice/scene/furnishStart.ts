import type { ItemId } from "@brindova/content/items/ids";
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import { isWalkable } from "@brindova/rules/game/collision";
import { layOnGround } from "./ground";
import type { PracticeState } from "./state";

/** What a newcomer finds where they land. Each tool lies at the first of its places that can be walked to. */
// biome-ignore format: a tool a line
const STARTER_TOOLS: readonly (readonly [ItemId, readonly (readonly [dx: number, dy: number])[]])[] = [
  ["STONE_CHISEL", [[46, -14], [-46, 14], [0, 44], [0, -44]]],
  ["ROPE_SATCHEL", [[-54, 24], [54, 24], [-40, -32], [40, 32]]],
  ["CAMP_LANTERN", [[78, 38], [-78, 38], [64, -36], [-64, -36]]],
];

/** Lays out the tools, and plants the neighbour's plot. */
export function furnishStart(state: PracticeState, wallMs = Date.now()): void {
  const { x, y } = state.position;
  for (const [itemId, places] of STARTER_TOOLS) {
    const place = places
      .map(([dx, dy]) => ({ x: x + dx, y: y + dy }))
      .find((point) => isWalkable(point, state.structures));
    if (place) layOnGround(state, { kind: "item", itemId, qty: 1 }, place);
  }
  const id = "neighbour-plot-mira";
  state.farmPlots.set(id, {
    structureId: id,
    ownerId: "neighbour-mira",
    ownerName: "Farmer Mira",
    x: Math.floor(x / TILE_SIZE) + 4,
    y: Math.floor(y / TILE_SIZE) - 2,
    cropId: "MARSH_BERRY",
    plantedAt: wallMs - 18_000,
    growDurationMs: 35_000,
    watered: true,
    fertilized: true,
    upgradeTier: "IRRIGATED_TROUGH",
    critterDamagePct: 0,
    fenced: false,
    scarecrowProtected: false,
  });
}

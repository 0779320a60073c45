/*
 * Turns a tap into a spot for the previewed building: on the open land a corner worked out around
 * the tapped point, elsewhere a tile counted from the corner of the player's home.
 */
import { HOME_ISLAND_TILES } from "@brindova/content/game/home-island";
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import { turnedFootprint } from "@brindova/rules/game/structures";
import { cornerAround } from "../buildings";
import type { WorldTap } from "./tap";

/** Puts the building that is being placed where the tap was. */
export function placePreview({ state, game, point }: WorldTap): void {
  const { preview, placeAt } = state.model;
  const { you, homes } = game;
  if (!preview || !placeAt || you.surface) return;
  if (you.openWorld) {
    const { x, y } = cornerAround(point, turnedFootprint(preview));
    if (x >= 0 && y >= 0) placeAt(x, y);
    return;
  }
  const home = homes.find(({ id }) => id === you.homeId);
  if (!home) return;
  // Rounding down turns half a tile west of the home, -0.5, into -1, which the range check drops.
  const x = Math.floor((point.x - home.x) / TILE_SIZE);
  const y = Math.floor((point.y - home.y) / TILE_SIZE);
  if (x >= 0 && y >= 0 && x < HOME_ISLAND_TILES && y < HOME_ISLAND_TILES) placeAt(x, y);
}

/*
 * Describes the four landings as data: where each lies, which side of a formation it takes, and
 * what stands or can be used in its clearing. Obstacles and nodes are given relative to the
 * clearing, so moving a landing takes them along without touching their numbers. Despite its name,
 * `HARBOUR_SHORE_LANDINGS` also holds the two landings of the ocean, and whoever wants only one
 * kind has to filter by `area`.
 */
import { deepFreeze } from "./table";
import type { RegionId } from "./world-geography/regions";

/** Where a crew's formation of home islands can dock. All lengths in world units. */

export const LANDING_BRIDGE_LENGTH = 160;
export const LANDING_BRIDGE_WIDTH = 64;

/**
 * The list uses only "east", for landings with a positive `x`, and "west", for those with a
 * negative one.
 */
export type LandingSocket = "east" | "west" | "south" | "north";

export interface ShoreLanding {
  id: string;
  label: string;
  region: RegionId;
  area: "HARBOUR" | "OCEAN";
  /**
   * Small and signed, from -1408 to 1152, whereas `SHORE_ENTRY_POINTS` begins at 2_406_384. The
   * two must not be compared directly.
   */
  x: number;
  y: number;
  /** The side of the formation that docks. */
  socket: LandingSocket;
  /**
   * 288 for both harbour landings and 320 for both ocean ones, in each case more than
   * `LANDING_BRIDGE_LENGTH`.
   */
  range: number;
  /**
   * Everything inside has to fit, and nothing here checks it. In the meadow cove the tree at `dx`
   * 384 reaches 384 + 64 = 448 of 512, and the boulder at `dy` 288 reaches 352 of 384.
   */
  clearing: { width: number; height: number };
  obstacles: readonly LandingObstacle[];
  /**
   * No node's point falls into an obstacle's square, counted from the `dx` and `dy` of that
   * obstacle. A new node or tree should keep it so.
   */
  nodes: readonly LandingNode[];
}

/** From the corner of the clearing. */
export interface LandingObstacle {
  dx: number;
  dy: number;
  width: number;
  height: number;
  kind: "tree" | "boulder";
}

export interface LandingNode {
  id: string;
  label: string;
  /**
   * Decides which other fields are filled: in the list "gather" nodes have both `resource` and
   * `amount`, and "survey" nodes have neither. The type does not tie them together, so a reader
   * still has to handle undefined after checking the kind.
   */
  kind: "gather" | "survey";
  resource?: "Vurozore" | "Vudadorov";
  /**
   * The description repeats this number in words, as in "gather 3 Vurozore", so the two have to be
   * changed together.
   */
  amount?: number;
  dx: number;
  dy: number;
  description: string;
}

/**
 * Fixed at 64 by 64, so the list needs only positions. An obstacle of another size has to be
 * written out in full.
 */
const tree = (dx: number, dy: number): LandingObstacle => ({ dx, dy, width: 64, height: 64, kind: "tree" });
const boulder = (dx: number, dy: number): LandingObstacle => ({
  dx,
  dy,
  width: 64,
  height: 64,
  kind: "boulder",
});

// biome-ignore format: a node a line
export const HARBOUR_SHORE_LANDINGS: readonly ShoreLanding[] = deepFreeze([
  {
    id: "shore-meadow-cove", label: "Driftline Meadow Cove", region: "coastal-meadow", area: "HARBOUR",
    x: 960, y: 160, socket: "east", range: 288, clearing: { width: 512, height: 384 },
    obstacles: [tree(192, 32), tree(384, 96), boulder(288, 288)],
    nodes: [
      { id: "shore-node-meadow-driftwood", label: "Washed Vurozore timber", kind: "gather", resource: "Vurozore", amount: 3, dx: 160, dy: 112, description: "Seasoned driftwood washed onto the sandy cove · gather 3 Vurozore" },
      { id: "shore-node-meadow-seaglass", label: "Tide-polished Vudadorov", kind: "gather", resource: "Vudadorov", amount: 1, dx: 256, dy: 256, description: "Clear sea-glass glinting in the shingle · gather 1 Vudadorov" },
      { id: "shore-node-meadow-cairn", label: "Coastal Meadow survey cairn", kind: "survey", dx: 384, dy: 208, description: "An ancient stone waymarker overlooking the harbour coves · survey for 1 Discovery Stamp on first visit" },
    ],
  },
  {
    id: "shore-reed-bank", label: "Reed-marsh Tidal Landing", region: "reed-marsh", area: "HARBOUR",
    x: -960, y: 160, socket: "west", range: 288, clearing: { width: 512, height: 384 },
    obstacles: [tree(96, 64), boulder(256, 288)],
    nodes: [
      { id: "shore-node-reed-timber", label: "Marsh-cured Vurozore log", kind: "gather", resource: "Vurozore", amount: 3, dx: 320, dy: 112, description: "Dense marsh timber along the reed bank · gather 3 Vurozore" },
      { id: "shore-node-reed-cairn", label: "Reed-marsh survey stone", kind: "survey", dx: 160, dy: 224, description: "Carved tidal marker in the reeds · survey for 1 Discovery Stamp on first visit" },
    ],
  },
  {
    id: "shore-pale-shoals", label: "Glasswash Shoal Beach", region: "pale-shoals", area: "OCEAN",
    x: 1152, y: -1152, socket: "east", range: 320, clearing: { width: 512, height: 448 },
    obstacles: [boulder(224, 64), tree(384, 288)],
    nodes: [
      { id: "shore-node-shoals-glass", label: "Glasswash prism bed", kind: "gather", resource: "Vudadorov", amount: 2, dx: 192, dy: 176, description: "Sun-bleached silica and sea-glass along the shoal · gather 2 Vudadorov" },
      { id: "shore-node-shoals-driftwood", label: "Sun-bleached Vurozore spar", kind: "gather", resource: "Vurozore", amount: 4, dx: 320, dy: 320, description: "Heavy ship-timber lodged in the pale sand · gather 4 Vurozore" },
      { id: "shore-node-shoals-cairn", label: "Pale Shoals survey cairn", kind: "survey", dx: 384, dy: 144, description: "Highland shoal survey cairn · survey for 1 Discovery Stamp on first visit" },
    ],
  },
  {
    id: "shore-basalt-landing", label: "Basalt Quarry Shelf", region: "dark-basalt", area: "OCEAN",
    x: -1408, y: 1152, socket: "west", range: 320, clearing: { width: 512, height: 448 },
    obstacles: [boulder(128, 96), boulder(288, 320)],
    nodes: [
      { id: "shore-node-basalt-timber", label: "Ironwood drift beam", kind: "gather", resource: "Vurozore", amount: 4, dx: 320, dy: 160, description: "Weathered timber wedged among basalt columns · gather 4 Vurozore" },
      { id: "shore-node-basalt-glass", label: "Obsidian-clear Vudadorov", kind: "gather", resource: "Vudadorov", amount: 2, dx: 224, dy: 288, description: "Volcanic glass polished by the tide · gather 2 Vudadorov" },
      { id: "shore-node-basalt-cairn", label: "Dark Basalt survey beacon", kind: "survey", dx: 144, dy: 224, description: "Basalt survey column overlooking the sea · survey for 1 Discovery Stamp on first visit" },
    ],
  },
]);

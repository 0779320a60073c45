/*
 * Works out where a docked formation, its bridge and the clearing ashore lie, and which parts of
 * them can be walked. Two frames are in play: the bridge and the clearing are measured from the
 * formation's corner, the crew origin and the mooring post in the harbour. Adding the crew origin
 * leads from the first frame to the second, and both exported helpers build on the same layout.
 */
import {
  HARBOUR_SHORE_LANDINGS,
  LANDING_BRIDGE_LENGTH as LENGTH,
  type ShoreLanding,
  LANDING_BRIDGE_WIDTH as WIDTH,
} from "@brindova/content/shore-landings";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { HOME_SLOT_COUNT, homeFormationBounds } from "./formation";
import { type Rect, rectTilesWu, tileKey } from "./tiles";

export interface LandingLayout {
  landing: ShoreLanding;
  /** Where the docked formation's corner lies in the harbour. */
  crewOrigin: Point;
  /** Both in the formation's frame. */
  bridge: Rect;
  clearing: Rect;
  /** In the harbour. */
  mooringPost: Point;
}

/** Lays a bridge from the docked side of a formation to the clearing on the shore. */
export function landingLayout(
  landing: ShoreLanding,
  formation: { width: number; height: number },
): LandingLayout {
  const { width, height } = landing.clearing;
  const x = Math.round(landing.x / TILE_SIZE) * TILE_SIZE;
  const y = Math.round(landing.y / TILE_SIZE) * TILE_SIZE;
  // Centres the clearing on the line at 160, in whole tiles. A height of 192 gives 160 - 3 * 32 =
  // 64, so it spans 64 to 256; a height of 160 gives 96, and its middle tile begins at 160.
  const middleRow = 160 - Math.floor(height / 64) * TILE_SIZE;
  const middleColumn = 160 - Math.floor(width / 64) * TILE_SIZE;
  const laid = (crewOrigin: Point, bridge: Rect, corner: Point, post: Point): LandingLayout => ({
    landing,
    crewOrigin,
    bridge,
    clearing: { ...corner, width, height },
    mooringPost: { x: crewOrigin.x + post.x, y: crewOrigin.y + post.y },
  });
  switch (landing.socket) {
    case "east":
      // Here crewOrigin.x + formation.width + LENGTH comes back to x, so a wider formation moves
      // its own corner and not the shore.
      return laid(
        { x: x - formation.width - LENGTH, y: y - 160 },
        { x: formation.width, y: 128, width: LENGTH, height: WIDTH },
        { x: formation.width + LENGTH, y: middleRow },
        { x: formation.width + 32, y: 160 },
      );
    case "west":
      return laid(
        { x: x + LENGTH, y: y - 160 },
        { x: -LENGTH, y: 128, width: LENGTH, height: WIDTH },
        { x: -LENGTH - width, y: middleRow },
        { x: -32, y: 160 },
      );
    case "south":
      return laid(
        { x: x - 160, y: y - formation.height - LENGTH },
        { x: 128, y: formation.height, width: WIDTH, height: LENGTH },
        { x: middleColumn, y: formation.height + LENGTH },
        { x: 160, y: formation.height + 32 },
      );
    // Any other socket docks at the top side, so the bridge and the clearing get negative y in the
    // formation's frame.
    default:
      return laid(
        { x: x - 160, y: y + LENGTH },
        { x: 128, y: -LENGTH, width: WIDTH, height: LENGTH },
        { x: middleColumn, y: -LENGTH - height },
        { x: 160, y: -32 },
      );
  }
}

/** The ground ashore, in the harbour. It lies there whoever docks. */
export function landingGround(landing: ShoreLanding): Rect {
  // The formation's size cancels out in this sum, so a count of one home serves for all.
  const { crewOrigin, clearing } = landingLayout(landing, homeFormationBounds(1));
  return { ...clearing, x: crewOrigin.x + clearing.x, y: crewOrigin.y + clearing.y };
}

/** What of a landing can be walked: the bridge, then the clearing in strips between its obstacles. */
export function dockWalkableStrips(landingId: string | null | undefined, homeCount: number): Rect[] {
  const landing = HARBOUR_SHORE_LANDINGS.find(({ id }) => id === landingId);
  if (!landing) return [];
  // The count is held between 1 and HOME_SLOT_COUNT, so 0 homes are laid out like one.
  const { bridge, clearing } = landingLayout(
    landing,
    homeFormationBounds(Math.min(HOME_SLOT_COUNT, Math.max(1, homeCount))),
  );
  const blocked = new Set(
    landing.obstacles.flatMap(({ dx, dy, width, height }) =>
      rectTilesWu({ x: clearing.x + dx, y: clearing.y + dy, width, height }),
    ),
  );
  const strips: Rect[] = [bridge];
  for (let y = clearing.y; y < clearing.y + clearing.height; y += TILE_SIZE) {
    // Starts afresh in each row, so that no strip runs on from the row above.
    let strip: Rect | null = null;
    for (let x = clearing.x; x < clearing.x + clearing.width; x += TILE_SIZE) {
      if (blocked.has(tileKey(x / TILE_SIZE, y / TILE_SIZE))) strip = null;
      else if (strip) strip.width += TILE_SIZE;
      else {
        // The strip is pushed once and then widened in place. A row of five tiles with the third
        // blocked gives two strips of 64.
        strip = { x, y, width: TILE_SIZE, height: TILE_SIZE };
        strips.push(strip);
      }
    }
  }
  return strips;
}

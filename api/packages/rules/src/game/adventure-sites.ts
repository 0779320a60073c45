/*
 * Works out which tiles of a cooperative interior can be walked on in its present state. The
 * site's kind selects a fixture, its rectangles are spread into tile keys, and the resulting set
 * is cached under a key made from the state. The point test asks the same function for its tiles,
 * so it follows the same ground. A new piece of state that opens or closes tiles has to enter the
 * cache key too, or an outdated set would be returned.
 */
import { hangingGardenFixture } from "@brindova/content/expeditions/hanging-garden";
import { lanternShoalFixture } from "@brindova/content/expeditions/lantern-shoal";
import { observatoryFixture } from "@brindova/content/expeditions/observatory";
import {
  isStoneLaneOpen,
  type StoneSupportLanes,
  stoneWalkableRects,
  TIDE_LIFT_LANDING,
  TIDE_TERRACE,
} from "@brindova/content/expeditions/observatory-controls";
import type { CellRect } from "@brindova/content/expeditions/types";
import type { Point } from "@brindova/content/world-geography/units";
import { cachePut, circleWithinTiles, rectTiles, type TileSet, tileKey } from "./tiles";

/** The cooperative interiors, as far as their state opens or closes ground. */
export interface AdventureSite {
  kind?: string;
  seed?: number;
  band?: string;
  crossings?: readonly { id: string; grown?: boolean }[];
  stage?: number;
  tideFlow?: { lift: number } | null;
  stoneSupport?: StoneSupportLanes | null;
}

const cache = new Map<string, TileSet>();

/** A number stands for the Observatory at that stage. */
export function adventureSiteWalkableTiles(site: AdventureSite | number): TileSet {
  const described: AdventureSite = typeof site === "number" ? { stage: site } : site;
  const { kind, seed = 0, stage = 0, tideFlow, stoneSupport } = described;
  const band = described.band || "solo";
  if (kind === "LANTERN_SHOAL") {
    return remember(`shoal|${seed}|${band}`, () =>
      lanternShoalFixture(seed, band).terraces.flatMap((terrace) => rectTiles(terrace)),
    );
  }
  if (kind === "HANGING_GARDEN") {
    // Sorted so that the same crossings give the same key in whatever order they arrive: "b,a" and
    // "a,b" share one entry.
    const grown = (described.crossings ?? []).flatMap(({ id, grown }) => (grown ? [id] : [])).sort();
    return remember(`garden|${seed}|${band}|${grown}`, () => gardenTiles(seed, band, new Set(grown)));
  }
  // Any other kind, or none, is treated as the Observatory. Without stone support the key says
  // "none", while two lanes of which the first is open give "true,false".
  const lanes = stoneSupport ? [stoneSupport.wind, stoneSupport.root].map(isStoneLaneOpen) : "none";
  return remember(`observatory|${band}|${stage}|${tideFlow?.lift ?? "none"}|${lanes}`, () => [
    ...observatoryTiles(band),
    ...(tideFlow ? rectTiles(TIDE_TERRACE) : []),
    ...(tideFlow?.lift === 2 ? rectTiles(TIDE_LIFT_LANDING) : []),
    ...(stoneSupport ? stoneWalkableRects(stoneSupport).flatMap((rect) => rectTiles(rect)) : []),
  ]);
}

/**
 * A second name for the same function, so both share one cache.
 */
export { adventureSiteWalkableTiles as adventureSiteCollision };

export function clearOfAdventureSite(point: Readonly<Point>, site: AdventureSite | number): boolean {
  return circleWithinTiles(point, adventureSiteWalkableTiles(site));
}

export { clearOfAdventureSite as fitsAdventureSite, clearOfAdventureSite as walkableInAdventureSite };

/**
 * The tiles are computed on a miss alone. Callers with the same key receive the same set, so
 * changing it would change the ground for the others.
 */
function remember(key: string, tiles: () => string[]): TileSet {
  return cache.get(key) ?? cachePut(cache, key, new Set(tiles()), 128);
}

function gardenTiles(seed: number, band: string, grown: ReadonlySet<string>): string[] {
  const { terraces, bridges } = hangingGardenFixture(seed, band);
  // A terrace that is not always open appears together with the crossing it names, and a bridge
  // with its own crossing.
  const open: CellRect[] = [
    ...terraces.filter(({ alwaysOpen, requiresCrossing = "" }) => alwaysOpen || grown.has(requiresCrossing)),
    ...bridges.filter(({ crossingId }) => grown.has(crossingId)),
  ];
  return open.flatMap((rect) => rectTiles(rect));
}

function observatoryTiles(band: string): string[] {
  // The seed is fixed at 0, which is why the Observatory's cache key can do without one.
  const { routes, terraces } = observatoryFixture(0, band);
  const walkways = routes.flatMap(({ points }) =>
    points.slice(1).flatMap((to, index) => {
      const from = points[index];
      const [x, y] = [Math.min(from.x, to.x), Math.min(from.y, to.y)];
      // The 2 covers both end tiles and makes the way two tiles wide: from (3, 5) to (7, 5) it is
      // 6 by 2, columns 3 to 8 and rows 5 to 6. Successive segments therefore overlap at their
      // common point.
      const [width, height] = [Math.abs(to.x - from.x) + 2, Math.abs(to.y - from.y) + 2];
      return rectTiles({ x, y, width, height });
    }),
  );
  return [...walkways, ...terraces.flatMap(roundedTerrace)];
}

function roundedTerrace(rect: CellRect): string[] {
  const { x, y, width, height } = rect;
  // The last column and row, both inclusive. A terrace of 5 by 4 at (2, 3) ends at (6, 6) and
  // keeps 16 of its 20 tiles; a cut corner can still be walked on where a walkway covers it.
  const [right, bottom] = [x + width - 1, y + height - 1];
  const corners = [tileKey(x, y), tileKey(right, y), tileKey(x, bottom), tileKey(right, bottom)];
  return rectTiles(rect).filter((key) => !corners.includes(key));
}

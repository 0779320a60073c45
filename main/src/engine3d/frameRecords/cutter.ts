import { sampleWater } from "@brindova/content/water-immersion";
import { signedCoastDistance } from "@brindova/content/world-geography/coast";
import { type Point, UNITS_PER_METRE, wrapWorldPoint } from "@brindova/content/world-geography/units";
import type { SkiffReturnPoint, Spot } from "../frameTypes";
import type { TargetRecord } from "../renderState";

/** Where the expedition's cutter lies: a point in world units, the water's height in metres and a yaw in radians. */
export interface CutterBerth extends Point {
  waterline: number;
  yaw: number;
}

export const CUTTER_MIN_DEPTH = 0.8;

/** Around the landing. Where the shore is steep one lands further inland, and the boat lies off the beach below. */
const RINGS = [96, 128, 160, 192, 256, 320, 384, 448, 512, 576, 640, 704, 768];
const DIRECTIONS = 16;
const HALF_LENGTH = 80;

/** The nearest water around the skiff's landing that is deep enough, and wide enough to lie across the way in. */
export function findCutterBerth(x: number, y: number): CutterBerth | undefined {
  for (const radius of RINGS) {
    for (let index = 0; index < DIRECTIONS; index++) {
      const angle = (index * 2 * Math.PI) / DIRECTIONS;
      const [east, south] = [Math.cos(angle), Math.sin(angle)];
      const point = wrapWorldPoint(x + east * radius, y + south * radius);
      const coast = signedCoastDistance(point.x, point.y);
      if (coast > -56) continue;
      const water = sampleWater(point.x, point.y, 0, coast);
      if (water.depthM < CUTTER_MIN_DEPTH) continue;
      const bow = signedCoastDistance(point.x + south * HALF_LENGTH, point.y - east * HALF_LENGTH);
      const stern = signedCoastDistance(point.x - south * HALF_LENGTH, point.y + east * HALF_LENGTH);
      if (bow > -30 || stern > -30) continue;
      return { ...point, waterline: water.surfaceHeightM, yaw: Math.atan2(south, -east) };
    }
  }
  return undefined;
}

/** Searches again only for another landing. */
export function cutterBerthCache(): (x: number, y: number) => CutterBerth | undefined {
  let last: { x: number; y: number; berth: CutterBerth | undefined } | undefined;
  return (x, y) => {
    if (last?.x !== x || last.y !== y) last = { x, y, berth: findCutterBerth(x, y) };
    return last.berth;
  };
}

/** From bow to stern, two seats each, in metres. */
const PASSAGE_SEATS = [
  { z: -0.3, y: 0.98 },
  { z: 0.65, y: 0.98 },
  { z: 1.6, y: 0.98 },
  { z: -1.25, y: 1.61 },
  { z: -2.2, y: 1.72 },
  { z: -3.15, y: 1.84 },
  { z: 2.55, y: 1.51 },
  { z: 3.5, y: 1.53 },
];

export function seatOrder(ids: readonly string[]): ReadonlyMap<string, number> {
  return new Map([...ids].sort((a, b) => a.localeCompare(b)).map((id, index) => [id, index]));
}

export function passageSeatPosition(cameraWX: number, cameraWY: number, seatIndex: number): Spot {
  const row = PASSAGE_SEATS[Math.floor(seatIndex / 2)] ?? PASSAGE_SEATS[0];
  const aside = seatIndex % 2 === 0 ? -0.75 : 0.75;
  return { x: cameraWX / UNITS_PER_METRE + aside, y: row.y, z: cameraWY / UNITS_PER_METRE + row.z };
}

export function skiffReturnPoint(wx: number, wy: number): SkiffReturnPoint {
  return { x: wx / UNITS_PER_METRE, y: 1.95, z: wy / UNITS_PER_METRE + 4.2, halfWidthM: 1.45 };
}

export function cutterReturnPoint(targets: readonly TargetRecord[]): SkiffReturnPoint | null {
  const home = targets.find(({ id }) => id === "skiff-home");
  return home ? skiffReturnPoint(home.x, home.y) : null;
}

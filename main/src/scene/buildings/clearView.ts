import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { wrappedOffset } from "@brindova/rules/game/reach";
import { turnedFootprint, type WorldStructure } from "@brindova/rules/game/structures";
import { siteCenter } from "@brindova/rules/play/sites";
import { normaliseAngle } from "../../engine3d/angles";
import type { ClearView } from "../../engine3d/followCamera";

/** Keeps whoever walks in view: no building or cave stands between them and the camera, as long as there is a way round. */

/** In which steps a bearing is looked for all the way round. */
export const STEPS_ROUND = 48;
export const STEP = (2 * Math.PI) / STEPS_ROUND;

/** Up to where, in world units, buildings hide the player from the camera, and how far beside their ground. */
interface Reach {
  away: number;
  eaves: number;
}

const FROM_BEHIND: Reach = { away: 288, eaves: 24 };
/** From higher up one looks over what is further away. In the narrowest lanes only what is nearest counts. */
const FROM_ABOVE: readonly Reach[] = [
  { away: 208, eaves: 16 },
  { away: 144, eaves: 8 },
  { away: 80, eaves: 4 },
];
/** From so far within its edge on a roof is lifted. */
const ROOF_EDGE = 13;

/** A building by its middle, as seen from the player, and half of its sides. */
interface Block {
  x: number;
  y: number;
  halfX: number;
  halfY: number;
}

/** What the player is among. */
interface Site {
  blocks: readonly Block[];
  /** They stand by the mouth of a cave, and want to see it. */
  mouth: Readonly<Point> | undefined;
}

/**
 * The view nearest to the wanted bearing in which the player is seen. Of two that are about as near it is the one nearer to
 * the present bearing: the view does not swing to and fro on the way past a house.
 */
export function clearView(
  own: Readonly<Point>,
  structures: readonly WorldStructure[],
  wanted: number,
  present: number,
  arches: readonly Readonly<Point>[] = [],
  rests = false,
): ClearView {
  const mouths = mouthsAround(own).filter(({ x, y }) => Math.hypot(x, y) < FROM_BEHIND.away);
  const site: Site = {
    blocks: [
      ...blocksAround(own, structures),
      ...mouths.flatMap(rockOf),
      ...arches.map((arch) => blockOfArch(own, arch)),
    ],
    mouth: rests ? mouthBeside(own) : mouthBefore(own),
  };
  const yaw = nearestClear(site, FROM_BEHIND, wanted, present);
  if (yaw !== undefined) return { yaw, isHigh: false };
  for (const reach of FROM_ABOVE) {
    const high = nearestClear(site, reach, wanted, present);
    if (high !== undefined) return { yaw: high, isHigh: true };
  }
  return { yaw: wanted, isHigh: true };
}

const LOW: ReadonlySet<string> = new Set(["FARM_PLOT", "POND"]);

/** Whether somebody behind it is hidden. One walks in under many roofs. */
export function isTall(structure: WorldStructure): boolean {
  const { width, height } = turnedFootprint(structure);
  return Math.min(width, height) > 1 && !LOW.has(structure.templateId);
}

function blocksAround(own: Readonly<Point>, structures: readonly WorldStructure[]): Block[] {
  const blocks: Block[] = [];
  for (const structure of structures) {
    if (!isTall(structure)) continue;
    const { width, height } = turnedFootprint(structure);
    const { x, y } = wrappedOffset(own, siteCenter(structure));
    const block = { x, y, halfX: (width * TILE_SIZE) / 2, halfY: (height * TILE_SIZE) / 2 };
    const gap = gapTo(block);
    if (gap > -ROOF_EDGE && gap < FROM_BEHIND.away) blocks.push(block);
  }
  return blocks;
}

/** The rock of a cave, as seen from its mouth: behind it, and on both sides. */
const ROCK: readonly Block[] = [
  { x: 0, y: -38, halfX: 64, halfY: 28 },
  { x: -46, y: 0, halfX: 20, halfY: 28 },
  { x: 46, y: 0, halfX: 20, halfY: 28 },
];

/** The rock of all caves. */
export function cavesAround(own: Readonly<Point>): Block[] {
  return mouthsAround(own).flatMap(rockOf);
}

const mouthsAround = (own: Readonly<Point>): Point[] =>
  SEA_CAVE_ENTRANCES.map((mouth) => wrappedOffset(own, mouth));

const rockOf = (mouth: Readonly<Point>): Block[] =>
  ROCK.map((rock) => ({ ...rock, x: mouth.x + rock.x, y: mouth.y + rock.y }));

/** Up to so far before a mouth, and to its sides, one stands there to go in. */
const FORECOURT = 112;
const ASIDE = 64;
/** Somebody waits there too who stands beside the rock. */
const BESIDE_ROCK = { aside: 128, behind: 56 };
/** About so far from the player stands the camera. */
const CAMERA = 300;

/** Caves open to the south. */
const mouthBefore = (own: Readonly<Point>): Point | undefined =>
  mouthsAround(own).find(({ x, y }) => Math.abs(x) < ASIDE && y <= 0 && y > -FORECOURT);

/** The mouth that somebody wants to see who comes to rest there, as seen from them. */
export const mouthBeside = (own: Readonly<Point>): Point | undefined =>
  mouthsAround(own).find(
    ({ x, y }) => Math.abs(x) < BESIDE_ROCK.aside && y < BESIDE_ROCK.behind && y > -FORECOURT,
  );

/** The tangent of how far from the south one still looks into it, before its rock hides it. */
const INTO_MOUTH = 0.7;

function looksInto(mouth: Readonly<Point>, east: number, south: number): boolean {
  return INTO_MOUTH * (CAMERA * south - mouth.y) >= Math.abs(CAMERA * east - mouth.x);
}

/** Half of the width of a portal. */
const ARCH = 20;

function blockOfArch(own: Readonly<Point>, arch: Readonly<Point>): Block {
  return { ...wrappedOffset(own, arch), halfX: ARCH, halfY: ARCH };
}

function gapTo({ x, y, halfX, halfY }: Block): number {
  return Math.max(Math.abs(x) - halfX, Math.abs(y) - halfY);
}

function nearestClear(site: Site, reach: Reach, wanted: number, present: number): number | undefined {
  if (isClear(site, reach, wanted)) return wanted;
  let nearest: number | undefined;
  let least = Infinity;
  for (let step = 1; step < STEPS_ROUND; step++) {
    const bearing = wanted + step * STEP;
    const turn = Math.abs(normaliseAngle(bearing - wanted)) + Math.abs(normaliseAngle(bearing - present)) / 2;
    if (turn >= least || !isClear(site, reach, bearing)) continue;
    nearest = bearing;
    least = turn;
  }
  return nearest;
}

function isClear({ blocks, mouth }: Site, { away, eaves }: Reach, bearing: number): boolean {
  const [east, south] = [Math.sin(bearing), Math.cos(bearing)];
  if (mouth && !looksInto(mouth, east, south)) return false;
  return !blocks.some((block) => {
    // Whoever leans against a wall does not stand in it.
    const beside = Math.min(eaves, gapTo(block) - 1);
    const [fromX, toX] = stretch(block.x, block.halfX + beside, east);
    const [fromY, toY] = stretch(block.y, block.halfY + beside, south);
    return Math.max(0, fromX, fromY) < Math.min(away, toX, toY);
  });
}

/** From where to where a way that leads so steeply along an axis is beside a block. */
export function stretch(middle: number, half: number, slope: number): [number, number] {
  const [a, b] = [(middle - half) / slope, (middle + half) / slope];
  return a < b ? [a, b] : [b, a];
}

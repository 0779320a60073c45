import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { type Point, TILE_SIZE, UNITS_PER_METRE, worldOffset } from "@brindova/content/world-geography/units";
import { turnedFootprint, type WorldStructure } from "@brindova/rules/game/structures";
import { sceneryAround } from "@brindova/rules/locomotion/scenery-guards";
import { siteCenter } from "@brindova/rules/play/sites";
import { normaliseAngle } from "../../engine3d/angles";

/**
 * From where the player sees what matters to them: the page looks through its own camera, with a box for each building.
 * All lengths are in world units, all places as seen from the player.
 */

export interface Screen {
  width: number;
  height: number;
  zoom?: number;
  /** In radians. */
  tilt?: number;
}

/** Where the player stands, among what, and on what they see it. */
export interface Surroundings {
  own: Readonly<Point>;
  structures: readonly WorldStructure[];
  screen: Screen;
  /** What else stands in the way. */
  scenery?: readonly Box[];
}

/** A point that is to be seen, `rise` above the ground. */
interface Mark extends Point {
  rise: number;
}

export interface Box {
  x: number;
  y: number;
  halfX: number;
  halfY: number;
  roof: number;
}

/** How many bearings are tried all the way round. */
const STEPS_ROUND = 48;
const STEP = (2 * Math.PI) / STEPS_ROUND;

const HALF_VIEW = Math.tan((25 * Math.PI) / 180);
const CHEST: Mark = { x: 0, y: 0, rise: 18 };
const LOWEST_PITCH = (4 * Math.PI) / 180;
const ROOF = 84;
const HIGH_ROOF = 112;
const HIGH: ReadonlySet<string> = new Set(["COMMUNITY_HALL", "CHART_HOUSE"]);
const EAVES = 8;
const FARTHEST = 900;
const CAVE_ROOF = 80;

/** What a view costs, measured in half turns away from the wanted one. */
const PLAYER_HIDDEN = 4;
const MARK_HIDDEN = 3;
const ALL_COVERED = 2.5;
/** A roof in a corner is no reason to turn. */
const COVER_ALLOWED = 0.08;

/** Where buildings must not spread out before the player, from -1 to 1 across the screen and up. */
const OPEN_ACROSS = [-0.7, -0.35, 0, 0.35, 0.7];
const OPEN_UP = [-0.8, -0.5, -0.25, 0];

/** The bearing nearest to the wanted one from which the player and the marks are seen, and no roof fills the screen. */
export function bestBearing(
  around: Surroundings,
  wanted: number,
  marks: readonly Mark[],
  plan?: Box,
): number {
  const boxes = boxesAround(around);
  const near = boxes.filter(({ x, y }) => Math.hypot(x, y) < FARTHEST);
  let best = wanted;
  let least = Infinity;
  for (let step = 0; step < STEPS_ROUND; step++) {
    const bearing = wanted + step * STEP;
    const cost =
      Math.abs(normaliseAngle(bearing - wanted)) / Math.PI +
      costOf(new Eye(around.screen, bearing), near, marks, plan);
    if (cost >= least - 1e-6) continue;
    least = cost;
    best = bearing;
  }
  return best;
}

/** Whether the player and the marks are seen from there. */
export function isAllSeen(around: Surroundings, bearing: number, marks: readonly Mark[]): boolean {
  const boxes = boxesAround(around);
  const eye = new Eye(around.screen, bearing);
  return !eye.isHidden(CHEST, boxes) && marks.every((mark) => eye.sees(mark, boxes));
}

/** Whether a mark is seen from there, even if the player is hidden. */
export function isSeen(around: Surroundings, bearing: number, mark: Mark): boolean {
  return new Eye(around.screen, bearing).sees(mark, boxesAround(around));
}

/** The bearing nearest to the wanted one from which a mark is seen, or the wanted one if there is none. */
export function nearestView(around: Surroundings, wanted: number, mark: Mark): number {
  const boxes = boxesAround(around);
  for (let step = 0; step <= STEPS_ROUND / 2; step++)
    for (const bearing of [wanted + step * STEP, wanted - step * STEP])
      if (new Eye(around.screen, bearing).sees(mark, boxes)) return bearing;
  return wanted;
}

/** The trunk of a tree is thinner than this, in metres. */
const TRUNK_M = 0.8;
const CROWN = { half: 24, roof: 80 };
/** A rock is so many times as high as it is wide from its middle. */
const ROCK_HEIGHT = 2.2;

/** The trees and rocks beside the player. */
export function sceneryBoxes({ own, structures }: Surroundings): Box[] {
  return sceneryAround(structures, own).flatMap(({ circles }) =>
    circles.map(({ x, z, r }) => {
      const middle = worldOffset(own, { x: x * UNITS_PER_METRE, y: z * UNITS_PER_METRE });
      const half = r * UNITS_PER_METRE;
      return r < TRUNK_M
        ? { ...middle, halfX: CROWN.half, halfY: CROWN.half, roof: CROWN.roof }
        : { ...middle, halfX: half, halfY: half, roof: ROCK_HEIGHT * half };
    }),
  );
}

function boxesAround({ own, structures, scenery = [] }: Surroundings): Box[] {
  return [
    ...scenery,
    ...structures.filter(isTall).map((structure) => boxOf(own, structure)),
    ...cavesAround(own),
  ];
}

const LOW: ReadonlySet<string> = new Set(["FARM_PLOT", "POND"]);

/** Whether somebody behind it is hidden. One walks in under many roofs. */
function isTall(structure: WorldStructure): boolean {
  const { width, height } = turnedFootprint(structure);
  return Math.min(width, height) > 1 && !LOW.has(structure.templateId);
}

/** The rock of a cave, as seen from its mouth: behind it, and on both sides. */
const ROCK = [
  { x: 0, y: -38, halfX: 64, halfY: 28 },
  { x: -46, y: 0, halfX: 20, halfY: 28 },
  { x: 46, y: 0, halfX: 20, halfY: 28 },
];

function cavesAround(own: Readonly<Point>): Box[] {
  return SEA_CAVE_ENTRANCES.flatMap((entrance) => {
    const mouth = worldOffset(own, entrance);
    return ROCK.map((rock) => ({ ...rock, x: mouth.x + rock.x, y: mouth.y + rock.y, roof: CAVE_ROOF }));
  });
}

export function boxOf(
  own: Readonly<Point>,
  structure: Pick<WorldStructure, "templateId" | "x" | "y" | "rotation">,
): Box {
  const { width, height } = turnedFootprint(structure);
  const [halfX, halfY] = [(width * TILE_SIZE) / 2, (height * TILE_SIZE) / 2];
  const roof = HIGH.has(structure.templateId) ? HIGH_ROOF : ROOF;
  const { x, y } = worldOffset(own, siteCenter(structure));
  // Whoever leans against a wall does not stand in it.
  const eaves = Math.min(EAVES, Math.max(Math.abs(x) - halfX, Math.abs(y) - halfY) - 1);
  return { x, y, halfX: halfX + eaves, halfY: halfY + eaves, roof };
}

function costOf(eye: Eye, boxes: readonly Box[], marks: readonly Mark[], plan?: Box): number {
  const hidden = marks.filter((mark) => !eye.sees(mark, boxes)).length;
  const isPlayerHidden = eye.isHidden(CHEST, plan ? [...boxes, plan] : boxes);
  const cover = boxes.length > 0 ? eye.cover(boxes) : 0;
  return (
    (marks.length > 0 ? (MARK_HIDDEN * hidden) / marks.length : 0) +
    (isPlayerHidden ? PLAYER_HIDDEN : 0) +
    ALL_COVERED * Math.max(0, cover - COVER_ALLOWED)
  );
}

/** The camera of the 3D world, on level ground. */
class Eye {
  readonly #aspect: number;
  readonly #isNarrow: boolean;
  readonly #east: number;
  readonly #south: number;
  readonly #level: number;
  readonly #steep: number;
  readonly #place: Mark;

  constructor({ width, height, zoom = 1, tilt = 0 }: Screen, yaw: number) {
    this.#aspect = width / height;
    this.#isNarrow = width < 600;
    [this.#east, this.#south] = [Math.sin(yaw), Math.cos(yaw)];
    const away = (0.45 * height) / (2 * zoom * HALF_VIEW);
    // From further away it looks down more steeply.
    const level = ((15 + 12 * Math.min(1, Math.max(0, (away - 128) / 592))) * Math.PI) / 180;
    const pitch = Math.max(LOWEST_PITCH, level - tilt);
    [this.#level, this.#steep] = [Math.cos(pitch), Math.sin(pitch)];
    this.#place = {
      x: this.#east * this.#level * away,
      y: this.#south * this.#level * away,
      rise: CHEST.rise + this.#steep * away,
    };
  }

  /** Whether a point is on the screen, and under none of the buttons there. */
  shows({ x, y, rise }: Mark): boolean {
    const [dx, dy, dz] = [x - this.#place.x, y - this.#place.y, rise - this.#place.rise];
    const back = dx * this.#east + dy * this.#south;
    const depth = -back * this.#level - dz * this.#steep;
    if (depth <= 1) return false;
    const across = (dx * this.#south - dy * this.#east) / (depth * HALF_VIEW * this.#aspect);
    const up = (dz * this.#level - back * this.#steep) / (depth * HALF_VIEW);
    // On a wide screen the corner below belongs to the card with which one builds.
    if (!this.#isNarrow && across > 0.4 && up < 0.2) return false;
    return Math.abs(across) < 0.92 && up < 0.75 && up > (this.#isNarrow ? -0.3 : -0.7);
  }

  sees(mark: Mark, boxes: readonly Box[]): boolean {
    return this.shows(mark) && !this.isHidden(mark, boxes);
  }

  isHidden(mark: Mark, boxes: readonly Box[]): boolean {
    const { x, y, rise } = this.#place;
    const way = { x: mark.x - x, y: mark.y - y, rise: mark.rise - rise };
    return boxes.some((box) => entry(this.#place, way, box) < 0.98);
  }

  /** The share of the screen below the player's head that buildings before the player fill. */
  cover(boxes: readonly Box[]): number {
    let covered = 0;
    for (const across of OPEN_ACROSS) {
      for (const up of OPEN_UP) {
        const right = across * HALF_VIEW * this.#aspect;
        const rising = up * HALF_VIEW;
        const back = -this.#level - rising * this.#steep;
        const way = {
          x: back * this.#east + right * this.#south,
          y: back * this.#south - right * this.#east,
          rise: rising * this.#level - this.#steep,
        };
        const untilPlayer = Math.hypot(this.#place.x, this.#place.y) / this.#level;
        if (boxes.some((box) => entry(this.#place, way, box) < untilPlayer * 0.95)) covered++;
      }
    }
    return covered / (OPEN_ACROSS.length * OPEN_UP.length);
  }
}

/** At what share of the way it meets a building. */
function entry(from: Mark, way: Mark, { x, y, halfX, halfY, roof }: Box): number {
  const [x1, x2] = stretch(x - from.x, halfX, way.x);
  const [y1, y2] = stretch(y - from.y, halfY, way.y);
  const [z1, z2] = stretch(-from.rise, roof, way.rise);
  const first = Math.max(0, x1, y1, z1);
  return first < Math.min(x2, y2, z2) ? first : Infinity;
}

/** Between which shares of the way it is beside a block, along one axis. */
function stretch(middle: number, half: number, slope: number): [number, number] {
  const [a, b] = [(middle - half) / slope, (middle + half) / slope];
  return a < b ? [a, b] : [b, a];
}

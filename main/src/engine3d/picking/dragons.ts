import {
  AT_EASE,
  DRAGON_BEARINGS,
  DRAGON_BUILDS,
  type DragonBuild,
  FARTHEST_LOOK,
  FLIES_FROM_M,
  shoulderHeightM,
} from "@brindova/content/dragons/bodies";
import { dragonById } from "@brindova/content/dragons/roster";
import type { Spot } from "../frameTypes";
import type { PickRay } from "../windowCoords";
import { type PickContext, spotAbove, type WorldPoint } from "./context";
import { metresPerPixel } from "./seen";

/** Where a dragon is met: along its heading as it is drawn, and not in the room around it. */

/** Of those that say neither, the starter dragon's own record, it turns to the player. */
export interface DrawnDragon extends WorldPoint {
  id: string;
  state: string;
  altitudeM?: number;
  yawRad?: number;
  approachMet?: boolean;
}

type Triple = readonly [left: number, up: number, ahead: number];

/** Round at both ends, in metres. */
interface Limb {
  from: Triple;
  to: Triple;
  thick: number;
  /** Whoever points at it means the dragon. Its tail and beating wings move, and one sees past them. */
  isFirm?: boolean;
}

interface Met<Dragon> {
  dragon: Dragon;
  isFirm: boolean;
  /** How far the ray passes by what is drawn of it, in pixels. */
  besidePx: number;
}

/** The nearest one that a ray meets, up to so many metres away, or passes by so many pixels. */
export function nearestDragon<Dragon extends DrawnDragon>(
  context: PickContext,
  ray: PickRay,
  dragons: readonly Dragon[],
  { sight, missPx }: { sight: number; missPx: number },
): Met<Dragon> | undefined {
  const pxWidth = metresPerPixel(context);
  let found: Met<Dragon> | undefined;
  let nearest = Number.POSITIVE_INFINITY;
  for (const dragon of dragons) {
    const { toWorld, limbs, scale } = drawn(context, dragon);
    for (const { from, to, thick, isFirm = false } of limbs) {
      const { along, aside } = closest(ray, toWorld(from), toWorld(to));
      const radius = thick * scale;
      const besidePx = Math.max(0, aside - radius) / (pxWidth * along);
      if (along <= 0 || besidePx > missPx) continue;
      // Beside it one sees the ground behind it, or the ground at its feet.
      if (along - radius > sight) continue;
      const isMetFirmly = isFirm && besidePx === 0;
      if (found?.dragon === dragon) {
        found.isFirm ||= isMetFirmly;
        found.besidePx = Math.min(found.besidePx, besidePx);
      } else if (along < nearest) {
        found = { dragon, isFirm: isMetFirmly, besidePx };
      } else continue;
      nearest = Math.min(nearest, along);
    }
  }
  return found;
}

function drawn(context: PickContext, dragon: DrawnDragon) {
  const { id, state, altitudeM = 0 } = dragon;
  const known = dragonById(id);
  const builds: Readonly<Record<string, DragonBuild | undefined>> = DRAGON_BUILDS;
  const build = builds[known?.slug ?? ""] ?? DRAGON_BUILDS.tideglow;
  const scale = known?.visual.scale ?? 1.15;
  const flies = altitudeM > FLIES_FROM_M;
  const { head, duck, spread } = DRAGON_BEARINGS[state] ?? AT_EASE;
  const foot = spotAbove(context, dragon, altitudeM - (flies ? 0 : duck * scale));
  const toPlayer = bearingOfPlayer(context, dragon);
  const yaw = dragon.yawRad ?? toPlayer;
  const gap = Math.atan2(Math.sin(toPlayer - yaw), Math.cos(toPlayer - yaw));
  const gaze = dragon.approachMet ? Math.min(FARTHEST_LOOK, Math.max(-FARTHEST_LOOK, gap)) : 0;
  const [sin, cos] = [Math.sin(yaw), Math.cos(yaw)];
  const toWorld = ([left, up, ahead]: Triple): Spot => ({
    x: foot.x + (left * cos + ahead * sin) * scale,
    y: foot.y + up * scale,
    z: foot.z + (ahead * cos - left * sin) * scale,
  });
  return { toWorld, scale, limbs: limbsOf(build, { tilt: head, gaze, spread: flies ? 1 : spread }) };
}

function bearingOfPlayer({ state }: PickContext, { x, y }: WorldPoint): number {
  const self = state.actors.find(({ isSelf, id }) => isSelf || id === state.selfId);
  const player = self ?? { x: state.cameraWX, y: state.cameraWY };
  return Math.atan2(player.x - x, player.y - y);
}

function limbsOf(
  build: DragonBuild,
  { tilt, gaze, spread }: { tilt: number; gaze: number; spread: number },
): Limb[] {
  const { legs, wings, long, bulk } = build;
  const shoulder = shoulderHeightM(build);
  /** From the shoulders, where the neck turns. */
  const onNeck = (up: number, ahead: number): Triple => {
    const forward = up * Math.sin(tilt) + ahead * Math.cos(tilt);
    return [
      forward * Math.sin(gaze),
      shoulder + up * Math.cos(tilt) - ahead * Math.sin(tilt),
      0.78 * long + forward * Math.cos(gaze),
    ];
  };
  const between = (folded: number, wide: number) => folded + (wide - folded) * spread;
  const legPlaces = legs === 4 ? [0.7 * long, -0.66 * long] : legs === 2 ? [0.05] : [];
  return [
    { from: [0, shoulder, 0.6 * long], to: [0, shoulder, -0.6 * long], thick: 0.52 * bulk, isFirm: true },
    { from: onNeck(0, 0), to: onNeck(0.9, 0.8), thick: 0.32 * bulk, isFirm: true },
    { from: onNeck(1.2, 0.95), to: onNeck(1.15, 1.5), thick: 0.32, isFirm: true },
    ...legPlaces.flatMap((ahead) =>
      [-1, 1].map((side): Limb => {
        const left = side * 0.42 * bulk;
        return { from: [left, 0.15, ahead + 0.1], to: [left, 0.9, ahead], thick: 0.2 * bulk, isFirm: true };
      }),
    ),
    { from: [0, shoulder, -0.8 * long], to: [0, shoulder, -0.8 - 1.5 * long], thick: 0.25 * bulk },
    { from: [0, shoulder, -0.8 - 1.5 * long], to: [0, shoulder, -0.8 - 2.9 * long], thick: 0.15 },
    ...(wings ? [-1, 1] : []).map((side): Limb => {
      const tip: Triple = [side * between(0.7, 2.6), shoulder + between(1.1, 0.5), between(-1.1, -0.4)];
      const thick = between(0.4, 0.6);
      return { from: [side * 0.3, shoulder + 0.4, 0], to: tip, thick, isFirm: spread < 1 };
    }),
  ];
}

/** Where a ray passes a line between two points: how far along the ray, and how far beside it, in metres. */
function closest({ origin, direction }: PickRay, from: Spot, to: Spot): { along: number; aside: number } {
  const line = minus(to, from);
  const start = minus(from, origin);
  const [length2, across] = [dot(line, line), dot(line, direction)];
  const [startAlong, startLine] = [dot(start, direction), dot(start, line)];
  const square = length2 - across * across;
  const share = square > 1e-9 ? (across * startAlong - startLine) / square : 0;
  const part = Math.min(1, Math.max(0, share));
  const spot = { x: start.x + line.x * part, y: start.y + line.y * part, z: start.z + line.z * part };
  const along = dot(spot, direction);
  return { along, aside: Math.sqrt(Math.max(0, dot(spot, spot) - along * along)) };
}

const minus = (a: Spot, b: Spot): Spot => ({ x: a.x - b.x, y: a.y - b.y, z: a.z - b.z });
const dot = (a: Spot, b: Spot): number => a.x * b.x + a.y * b.y + a.z * b.z;

import { type BufferGeometry, type PerspectiveCamera, Vector3 } from "three";
import { air, MOST_THINNED } from "./light/air";
import type { Spot } from "./records";
import type { Drawn } from "./shapes/Instances";

/** Something that could fill the picture when it stands close before the eye. */
export interface Bulk extends Spot {
  /** From its middle to its side, and from its foot to its top, in metres. */
  halfWideM: number;
  highM: number;
  /** How much of its foot always stays, in metres. */
  keepM: number;
  /** Above that height it turns into a veil, as a tree does. Anything else sinks down to it. */
  isVeiled?: boolean;
  /** The share of its width and height that it fills: one sees past the corners of a sail. */
  fills?: number;
}

/** At this share of the picture something gives way, and at the other where it hides the followed person. */
const COVERS = 0.14;
const HIDES = 0.003;
/** What is thin stays thin until it covers much less. */
const SLACK = 0.6;
/** How much nearer to the eye than the person it must stand, or else it is beside them. */
const BEFORE_M = 0.4;
const THINNING_S = 0.35;
const SAME_PLACE_M = 0.05;

interface Thin extends Bulk {
  /** 0 whole, 1 thin. */
  share: number;
  isWanted: boolean;
}

/** Crowns, rocks and the like that stand between the eye and the followed person give way as a whole. */
export class Thinning {
  /** What has given way. A new list whenever it changes. */
  places: readonly Bulk[] = [];
  readonly #thin: Thin[] = [];

  /** `camera` is nothing when one looks out of the person's own head. */
  follow(
    camera: PerspectiveCamera | null,
    person: Spot,
    bulks: readonly (readonly Bulk[])[],
    seconds: number,
  ): void {
    for (const thin of this.#thin) thin.isWanted = false;
    if (camera) {
      const view = viewOf(camera, person);
      for (const some of bulks) for (const bulk of some) this.#judge(bulk, view);
    }
    const step = seconds / THINNING_S;
    for (let at = this.#thin.length - 1; at >= 0; at--) {
      const thin = this.#thin[at]!;
      thin.share = Math.min(1, thin.share + (thin.isWanted ? step : -step));
      if (thin.share <= 0) this.#thin.splice(at, 1);
    }
    const wanted = this.#thin.filter(({ isWanted }) => isWanted);
    if (wanted.length !== this.places.length || wanted.some((thin, at) => thin !== this.places[at]))
      this.places = wanted;
  }

  /** Tells the shaders, in the open world only. */
  show(isOutdoors: boolean): void {
    air.thinned.value.forEach((place, at) => {
      const thin = isOutdoors ? this.#thin[at] : undefined;
      if (thin) place.set(thin.x, thin.z, thin.y + heightLeft(thin), thin.isVeiled ? 1 : 2);
      else place.w = 0;
    });
  }

  /** The height above which nothing, or but a veil, is left of what stands there. */
  topOf = ({ x, z }: { x: number; z: number }): number => {
    const thin = this.places.find((place) => isAt(place, x, z));
    return thin ? thin.y + thin.keepM : Number.POSITIVE_INFINITY;
  };

  /** All positions have changed. */
  shift(dx: number, dz: number): void {
    for (const thin of this.#thin) {
      thin.x += dx;
      thin.z += dz;
    }
  }

  #judge(bulk: Bulk, view: View): void {
    const known = this.#thin.find((thin) => isAt(thin, bulk.x, bulk.z));
    if (!isInTheWay(bulk, view, known ? SLACK : 1)) return;
    if (known) known.isWanted = true;
    else if (this.#thin.length < MOST_THINNED) this.#thin.push({ ...bulk, share: 0, isWanted: true });
  }
}

const heightLeft = ({ highM, keepM, share }: Thin) => highM + (keepM - highM) * share;

const isAt = (place: Spot, x: number, z: number) =>
  Math.abs(place.x - x) < SAME_PLACE_M && Math.abs(place.z - z) < SAME_PLACE_M;

interface View {
  eye: Vector3;
  right: Vector3;
  up: Vector3;
  forward: Vector3;
  /** Half the picture at one metre from the eye. */
  halfWide: number;
  halfHigh: number;
  personM: number;
  chestY: number;
  /** Where the person is in the picture, each from -1 to 1. */
  personRight: number;
  personUp: number;
}

const CHEST_M = 1;
const OFF = new Vector3();

function viewOf(camera: PerspectiveCamera, person: Spot): View {
  const [right, up, forward] = [new Vector3(), new Vector3(), new Vector3()];
  camera.matrixWorld.extractBasis(right, up, forward);
  forward.negate();
  const halfHigh = Math.tan((camera.fov * Math.PI) / 360);
  const halfWide = halfHigh * camera.aspect;
  const eye = camera.position;
  const chestY = person.y + CHEST_M;
  OFF.set(person.x, chestY, person.z).sub(eye);
  const personM = OFF.dot(forward);
  const personRight = OFF.dot(right) / personM / halfWide;
  const personUp = OFF.dot(up) / personM / halfHigh;
  return { eye, right, up, forward, halfWide, halfHigh, personM, chestY, personRight, personUp };
}

/**
 * Whether something before the person covers much of the picture, or them: then less is enough. `slack` makes both
 * easier.
 */
function isInTheWay({ x, y, z, halfWideM, highM, keepM, fills = 1 }: Bulk, view: View, slack = 1): boolean {
  const { eye, right, up, forward, halfWide, halfHigh, personM, chestY, personRight, personUp } = view;
  const halfHighM = (highM - keepM) / 2;
  // The middle of a tall thing is nearer to an eye that looks down: what counts is where it stands.
  const standsM = OFF.set(x, chestY, z).sub(eye).dot(forward);
  if (standsM > personM - BEFORE_M * slack) return false;
  OFF.set(x, y + keepM + halfHighM, z).sub(eye);
  const awayM = OFF.dot(forward);
  if (awayM < -halfWideM) return false;
  // One sees the side of a ball that is turned to the eye.
  const faceM = Math.max(0.5, awayM - halfWideM / 2);
  const middleRight = OFF.dot(right) / faceM / halfWide;
  const middleUp = OFF.dot(up) / faceM / halfHigh;
  const wide = halfWideM / faceM / halfWide;
  const high = halfHighM / faceM / halfHigh;
  const covered = (fills * overlap(middleRight, wide) * overlap(middleUp, high)) / 4;
  const isBefore = Math.abs(middleRight - personRight) < wide && Math.abs(middleUp - personUp) < high;
  return covered > (isBefore ? HIDES : COVERS) * slack;
}

/** How much of a line across the picture, from -1 to 1, lies within `half` of `middle`. */
const overlap = (middle: number, half: number) =>
  Math.max(0, Math.min(1, middle + half) - Math.max(-1, middle - half));

/** Measures what is drawn. More may stay of the foot of a trunk than of a rock. */
export function bulkOf({ mesh, x, y, z, scale = 1 }: Drawn, keepM: number, isVeiled = false): Bulk {
  const { min, max } = boxOf(mesh);
  const halfWideM = (Math.max(-min.x, max.x) + Math.max(-min.z, max.z)) / 2;
  return { x, y, z, halfWideM: halfWideM * scale, highM: max.y * scale, keepM, isVeiled };
}

/** The hull of the moored boat stays. */
const HULL_M = 1;
/** From the mast to the ends of the sails. */
const SAILS_M = 3.9;
const SAILS_FILL = 0.4;
const SAILS_THICK_M = 0.5;

/** The sails of the moored boat, which are wide only from its side. */
export function sailsOf(boat: Drawn, eye: { x: number; z: number }): Bulk {
  const aside = Math.atan2(boat.x - eye.x, boat.z - eye.z) - (boat.turn ?? 0);
  const halfWideM = Math.max(SAILS_THICK_M, SAILS_M * Math.abs(Math.sin(aside)));
  return { ...bulkOf(boat, HULL_M, true), halfWideM, fills: SAILS_FILL };
}

function boxOf(mesh: BufferGeometry) {
  if (!mesh.boundingBox) mesh.computeBoundingBox();
  return mesh.boundingBox!;
}

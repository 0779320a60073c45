import {
  ANCHORAGES,
  BUOY_ASIDE_M,
  CUTTER_SPEED,
  HOME_WORDS,
  ISLE_BEHIND,
  ISLE_NAME_NEAR_M,
  onTurnedBoat,
} from "@brindova/content/expeditions/passage";
import { UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import { Group, MathUtils, Mesh, Vector3 } from "three";
import { INK, lamp } from "../buildings/parts";
import { canvas, hull } from "../buildings/works";
import { approach, approachAngle } from "../eased";
import { Foam } from "../ground/Foam";
import { OpenSea } from "../ground/OpenSea";
import { air } from "../light/air";
import { dimByNight, paint } from "../light/paint";
import type { Labels } from "../marks/Labels";
import type { SceneFrame } from "../records";
import { TREES } from "../scenery/trees";
import { coarsely, Sculpture } from "../shapes/Sculpture";
import { greatDome } from "./expedition/dome";
import { hangingGarden, lanternShoal } from "./expedition/isles";

/** How high the crew's seats are and where they stand along the deck; two to a row. */
const SEAT_ROWS: readonly (readonly [z: number, up: number])[] = [
  [-0.3, 0.98],
  [0.65, 0.98],
  [1.6, 0.98],
  [-1.25, 1.61],
  [-2.2, 1.72],
  [-3.15, 1.84],
  [2.55, 1.51],
  [3.5, 1.53],
];
const SEAT_THICK_M = 0.1;
export const SEAT_TO_DECK_M = 0.48;

const FULL_SPEED_MPS = CUTTER_SPEED / UNITS_PER_METRE;
const FASTEST_MPS = 3 * FULL_SPEED_MPS;
/** How much of the way to its course the boat turns in a second. */
const TURN_RATE = 2.4;
/** Radians that it leans: in the wind at full speed, for each radian a second that it turns, and at most. */
const HEEL = { sailing: 0.035, turning: 0.05, most: 0.09 };
/** How much higher it is drawn on the swell, and for each radian that it leans: its lowest plank takes no water. */
const LIFT_M = { swell: 0.08, leaning: 2 };

/** Over the water. */
const NAME_M = 3;

const { OBSERVATORY } = ANCHORAGES;
const ANCHORAGE = { x: OBSERVATORY.x / UNITS_PER_METRE, z: OBSERVATORY.y / UNITS_PER_METRE };
/** The other two expeditions. */
const ISLES = [
  { ...ANCHORAGES.LANTERN_SHOAL, sign: "lanternShoal", shape: lanternShoal },
  { ...ANCHORAGES.HANGING_GARDEN, sign: "hangingGarden", shape: hangingGarden },
].map(({ sign, x, y, shape }) => ({ sign, shape, x: x / UNITS_PER_METRE, z: y / UNITS_PER_METRE }));
/** How near an anchorage the boat turns its bow to the isle: beside it floats the buoy. */
const MOORING_M = 24;
/** The rock stands behind its anchorage, clear of the boat. */
const ROCK_BEHIND_M = ISLE_BEHIND / UNITS_PER_METRE;

/** The expedition cutter under way, with its crew on board and the Observatory's rock ahead. */
export class Passage {
  readonly group = new Group();
  readonly #sea = new OpenSea();
  readonly #foam = new Foam();
  readonly #course = { x: 0, z: 0, turn: 0, pace: 0 };
  /** Radians from north to west. */
  #bow = 0;
  #heel = 0;
  /** The land's shadows don't reach so far out. */
  readonly #paint = paint({ inShade: false });
  readonly #sails = paint({ inShade: false });
  readonly #boat = new Mesh(passageCutter().geometry(), this.#sails);
  readonly #isles = new Mesh(isles().geometry(), this.#paint);
  readonly #rock = new Mesh(observatoryRock().geometry(), this.#paint);
  readonly #land = new Group();
  readonly #label = new Vector3();
  #way: SceneFrame["cutterReturn"] = null;

  constructor() {
    this.#rock.position.set(ANCHORAGE.x, 0, ANCHORAGE.z - ROCK_BEHIND_M);
    this.#land.add(this.#rock, this.#isles);
    this.group.add(this.#sea.group, this.#foam.group, this.#boat, this.#land);
  }

  /** The boat is where the camera looks; the sea stays. `anchor` has been taken off all positions of the frame. */
  update({ cutterReturn }: SceneFrame, anchor: { x: number; z: number }): void {
    this.#way = cutterReturn;
    this.#land.position.set(-anchor.x, 0, -anchor.z);
  }

  get bow(): number {
    return this.#bow;
  }

  /** The page tells all places aboard as if the bow lay to the north. */
  board(frame: SceneFrame): SceneFrame {
    const middle = { x: frame.camX, z: frame.camZ };
    const aboard = <Place extends { x: number; z: number }>(place: Place) =>
      onTurnedBoat(place, middle, this.#bow);
    const yaw = MathUtils.radToDeg(this.#bow) + 180;
    const way = frame.cutterReturn;
    return {
      ...frame,
      actors: frame.actors.map((actor) => ({ ...aboard(actor), yaw })),
      cutterReturn: way && aboard({ ...way, z: way.z + HOME_WORDS.asternM }),
    };
  }

  animate(feet: { x: number; z: number }, seconds: number): void {
    this.#follow(feet, seconds);
    const before = this.#bow;
    this.#bow = approachAngle(before, this.#course.turn, TURN_RATE, seconds);
    const swing = (this.#bow - before) / Math.max(0.001, seconds);
    const lean = HEEL.sailing * this.#course.pace + HEEL.turning * swing;
    this.#heel = approach(this.#heel, MathUtils.clamp(lean, -HEEL.most, HEEL.most), 3, seconds);
    const beat = air.seconds.value;
    dimByNight(this.#sails);
    this.#boat.position.set(feet.x, LIFT_M.swell + LIFT_M.leaning * Math.abs(this.#heel), feet.z);
    this.#boat.rotation.set(
      0.01 * Math.sin(beat * 1.1),
      this.#bow,
      0.012 * Math.sin(beat * 0.8) - this.#heel,
      "YXZ",
    );
    this.#leaveWake();
  }

  #follow({ x, z }: { x: number; z: number }, seconds: number): void {
    const course = this.#course;
    const [east, south] = [x - course.x, z - course.z];
    const speed = Math.hypot(east, south) / Math.max(0.001, seconds);
    // A jump is no voyage: there the numbers count from another place.
    const pace = speed < FASTEST_MPS ? Math.min(1, speed / FULL_SPEED_MPS) : course.pace;
    if (speed > 1 && speed < FASTEST_MPS) course.turn = Math.atan2(-east, -south);
    if (this.#isMooring({ x, z }, course)) course.turn = 0;
    course.pace += (pace - course.pace) * Math.min(1, seconds * 2);
    course.x = x;
    course.z = z;
  }

  /** It comes nearer to an anchorage, or lies there. */
  #isMooring(now: { x: number; z: number }, before: { x: number; z: number }): boolean {
    const { x: east, z: south } = this.#land.position;
    return [ANCHORAGE, ...ISLES].some((isle) => {
      const [x, z] = [isle.x + east, isle.z + south];
      const away = Math.hypot(x - now.x, z - now.z);
      return away < MOORING_M && away <= Math.hypot(x - before.x, z - before.z);
    });
  }

  #leaveWake(): void {
    const { x, z, pace } = this.#course;
    this.#foam.begin();
    this.#foam.aroundHull(x, 0, z, 2.3, 7, this.#bow);
    if (pace > 0.02) this.#foam.behind(x, 0, z, this.#bow + Math.PI, pace);
    this.#foam.end();
  }

  nameAll(labels: Labels, eye: Vector3, signs: Record<string, string> = {}): void {
    this.#nameIsle(labels, eye, signs.observatoryAnchorage ?? "", ANCHORAGE);
    for (const isle of ISLES) this.#nameIsle(labels, eye, signs[isle.sign] ?? "", isle);
    if (this.#way) labels.hang(signs.homeShore ?? "", this.#way.x, HOME_WORDS.upM, this.#way.z, eye, true);
  }

  /** In line with the isle, and as near as it takes to be read from the shore. */
  #nameIsle(labels: Labels, eye: Vector3, name: string, isle: { x: number; z: number }): void {
    const { x: east, z: south } = this.#land.position;
    const place = this.#label.set(isle.x + east, NAME_M, isle.z + south);
    place.sub(eye).clampLength(0, ISLE_NAME_NEAR_M).add(eye);
    labels.hang(name, place.x, place.y, place.z, eye, true);
  }

  dispose(): void {
    this.#sea.dispose();
    this.#foam.dispose();
    this.#boat.geometry.dispose();
    this.#rock.geometry.dispose();
    this.#isles.geometry.dispose();
    this.#paint.dispose();
    this.#sails.dispose();
  }
}

function isles(): Sculpture {
  const land = new Sculpture();
  for (const { x, z, shape } of ISLES) land.with(shape(), [x, 0, z - ROCK_BEHIND_M]).with(buoy(), [x, 0, z]);
  return land;
}

/** Beside an anchorage. */
function buoy(): Sculpture {
  return new Sculpture()
    .rod(1.1, 1.5, [BUOY_ASIDE_M, -0.5, 0], INK.coral, {}, 8, 0.6)
    .with(lamp([BUOY_ASIDE_M, 1, 0], 1.6));
}

const CLIFF = 0x8d9896;
const MARBLE = 0xf2ecdf;
const TERRACE_M = 9.2;

/** Seen from far off: cliffs, a marble terrace and the dome. At the anchorage a lantern buoy. */
function observatoryRock(): Sculpture {
  const rock = new Sculpture();
  const finish = { rough: 0.12, fade: 0.3, grain: 0.16 };
  rock.rod(13.5, 10.2, [0, -2, 0], CLIFF, finish, 11, 0.78);
  const cliffs = [
    [-13, 2, 7, 5],
    [13.5, 1, 6, 6],
    [7, -10, 8, 7],
  ] as const;
  for (const [x, z, wide, high] of cliffs) {
    rock.rod(wide, high + 2, [x, -2, z], CLIFF, { ...finish, turn: [0, x, 0] }, 8, 0.72);
    rock.rod(wide * 0.74, 0.5, [x, high - 0.2, z], 0x7fb35a, { grain: 0.16, turn: [0, x, 0] }, 8, 0.95);
  }
  for (const [kind, x, up, z] of [
    ["cedar_pale", -14, 5.2, 0],
    ["oak", -11, 5.2, 4],
    ["cedar_pale", 14.5, 6.2, 0],
  ] as const)
    rock.with(coarsely(TREES[kind]!), [x, up, z], x, 0.8);
  rock.rod(9.6, 1.2, [0, TERRACE_M - 1.2, 0], MARBLE, {}, 12).with(greatDome(), [0, TERRACE_M, 0], 0, 1.3);
  rock.box([2, 3.2, 0.3], [0, 9.6, 6.4], 0xffd98a, { glow: 1 });
  // From the terrace down to the water, clear of the cliff.
  for (let step = 0; step < 11; step++) {
    rock.box([3.2, TERRACE_M + 0.4 - step * 0.9, 1.1], [0, -0.4, 10 + step * 1.1], MARBLE, { grain: 0.08 });
  }
  for (const x of [-2.6, 2.6]) {
    rock.rod(0.3, 1.6, [x, -0.4, 20], CLIFF, {}, 8).with(lamp([x, 1.2, 20], 1.4));
    rock.with(lamp([x, TERRACE_M, 8], 1.4));
  }
  return rock.with(buoy(), [0, 0, ROCK_BEHIND_M]);
}

function passageCutter(): Sculpture {
  const boat = new Sculpture().with(hull(14, 0xf0e2c4, INK.coral), [0, -0.62, 0.2]);
  for (const [z, up] of SEAT_ROWS) {
    const deck = up - SEAT_TO_DECK_M;
    boat.box([2.7, Math.max(0.12, deck - 0.1), 0.96], [0, 0.1, z], INK.paleTimber, { grain: 0.1 });
    for (const x of [-0.75, 0.75]) {
      boat.box([0.8, SEAT_THICK_M, 0.4], [x, up - SEAT_THICK_M, z + 0.08], INK.timber);
      boat.box([0.1, SEAT_TO_DECK_M, 0.3], [x, deck, z + 0.1], INK.darkTimber);
      boat.box([0.66, 0.05, 0.34], [x, up, z + 0.08], INK.teal);
    }
  }
  boat.rod(0.15, 9.2, [0, 0.3, -0.78], INK.timber, {}, 8, 0.55);
  boat.rod(0.09, 4.9, [0, 3.5, -0.7], INK.timber, { turn: [Math.PI / 2, 0, 0.1] }, 6);
  const sail = [
    [0.05, 9, -0.7],
    [0.05, 3.7, -0.6],
    [0.7, 3.7, 4],
  ] as const;
  boat.with(canvas(sail, INK.sail));
  const jib = [
    [0, 8, -0.85],
    [0.5, 3.2, -1.2],
    [0, 2.2, -6.6],
  ] as const;
  boat.with(canvas(jib, INK.coral));
  return boat.rod(0.05, 1.3, [0, 1.3, 6.6], INK.iron).with(lamp([0, 2.5, 6.6], 1.6));
}

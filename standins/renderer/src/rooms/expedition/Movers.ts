/*
 * Turns the current frame into one flat list of placed shapes at each animate call and hands it
 * over in a single place call. The next controls are worked out once and shared by the pointers
 * above the controls and the arrows on the floor. Shapes go by name: the placing functions write a
 * name, and the store looks up in SHAPES how to build it. The lanterns' drawn positions are kept
 * between frames, because they lag behind their goals; the other placements are worked out afresh.
 */
import { nextControls } from "@brindova/content/expeditions/hall-guide";
import { INK } from "../../buildings/parts";
import { approach } from "../../eased";
import { air } from "../../light/air";
import { paint } from "../../light/paint";
import { BURST_MS, POINTER_INK, pointer, ringOfLight, SIGN_SHAPES, sparks } from "../../marks/signs";
import type { Held } from "../../people/Crowd";
import type { ObservatoryFrame, SceneFrame } from "../../records";
import { FLOOR_M } from "../../scene";
import { Instances, type Placed, ShapeStore } from "../../shapes/Instances";
import { Sculpture } from "../../shapes/Sculpture";
import { pressedLast } from "./controls";
import { farGoal } from "./farGoal";
import { lanternInk } from "./reefStations";

const { PI, sin, cos } = Math;

const LED_RATE = 1.1;
/**
 * Both the number of lights in a full ring and the divisor of the circle, so neighbours stand 22.5
 * degrees apart.
 */
const PRESSURE_LIGHTS = 16;

type ArmsOf = (id: string) => Held | null;

/** By what has happened; anything else is no more than a quiet ring. */
const BURSTS: Readonly<Record<string, number>> = {
  failure: 0xff5a3c,
  miss: 0x9aa7b2,
  success: 0xffdf7a,
  rescued: 0xffdf7a,
  planted: 0x9fe88a,
  crossing: 0x9fe88a,
  reveal: 0x7fe3e0,
  checkpoint: 0x7fe3e0,
  fall_recover: 0xffffff,
};

/** What moves in an expedition: creatures that are led, things that are carried, and the sign that something worked. */
export class Movers {
  readonly #paint = paint();
  /**
   * The table is read when a shape is asked for, not when the store is made, so it can be declared
   * further down. A name without an entry gives undefined.
   */
  readonly #shapes = new ShapeStore((shape) => SHAPES[shape]?.());
  readonly #copies = new Instances(this.#paint, this.#shapes.get);
  /**
   * Where each lantern is drawn, by its index, as opposed to the goal in the frame. An entry
   * outlives the lantern's absence from a frame, and the lantern goes on from there when it
   * returns.
   */
  readonly #lanterns = new Map<number, { x: number; z: number }>();

  get group() {
    return this.#copies.group;
  }

  animate(
    frame: SceneFrame,
    seconds: number,
    heightAt: (x: number, z: number) => number,
    armsOf: ArmsOf,
  ): void {
    const { observatory } = frame;
    if (!observatory) return;
    // At an open site the list is empty, which silences both the pointers and the arrows, as they
    // look for stations whose id is in it.
    const next = observatory.site ? [] : nextControls(observatory);
    this.#copies.place([
      ...this.#led(observatory, seconds, heightAt),
      ...carried(observatory, armsOf),
      ...pressure(observatory),
      ...pointers(observatory, next),
      ...wayOn(frame, observatory, next),
      ...burst(frame, observatory, heightAt),
    ]);
  }

  dispose(): void {
    // The copies go first, since they were made from the shapes and the paint.
    this.#copies.dispose();
    this.#shapes.dispose();
    this.#paint.dispose();
  }

  #led({ site }: ObservatoryFrame, seconds: number, heightAt: (x: number, z: number) => number): Placed[] {
    return (site?.lanterns ?? []).map(({ index, x: goalX, z: goalZ, isSafe }) => {
      // A lantern seen for the first time starts at its goal, so it doesn't glide in from the
      // origin. The entry is then changed in place, which is what carries its position into the
      // next frame.
      const at = this.#lanterns.get(index) ?? { x: goalX, z: goalZ };
      this.#lanterns.set(index, at);
      at.x = approach(at.x, goalX, LED_RATE, seconds);
      at.z = approach(at.z, goalZ, LED_RATE, seconds);
      // Two seconds of offset per index keep the lanterns from bobbing in step.
      const time = air.seconds.value + index * 2;
      // A safe lantern turns slowly on the spot. A led one faces the way it still has to go,
      // swaying 0.3 radians to either side: a goal due +x gives atan2(1, 0), a quarter turn.
      const turn = isSafe ? time * 0.2 : Math.atan2(goalX - at.x, goalZ - at.z) + 0.3 * sin(time);
      // A led lantern floats between 1.17 and 1.53 over the ground, a safe one between 1.32 and
      // 1.68.
      const y = heightAt(at.x, at.z) + (isSafe ? 1.5 : 1.35) + 0.18 * sin(time * 1.7);
      return { shape: `lantern ${index}`, x: at.x, y, z: at.z, turn };
    });
  }
}

/** Seeds and couplings, in their places or in the arms of those who have them. */
function carried({ site, bays }: ObservatoryFrame, armsOf: ArmsOf): Placed[] {
  // With no carrier, or when armsOf finds no arms for them, the thing isn't drawn at all.
  const inArms = (carrier: string | null, shape: string): Placed[] => {
    const held = carrier && armsOf(carrier);
    // The height comes after the spread so that it replaces the held one. It is taken from the
    // hall's floor, like the fixed heights of the seeds below.
    return held ? [{ shape, ...held, y: held.y - FLOOR_M.observatory }] : [];
  };
  const seeds = (site?.seeds ?? []).flatMap(({ index, carrier, isPlanted, x, z }): Placed[] => {
    // Being carried goes before being planted, so a seed is never drawn both in arms and on the
    // ground.
    if (carrier) return inArms(carrier, `seed ${index}`);
    return [{ shape: isPlanted ? "sprout" : `seed ${index}`, x, y: isPlanted ? 0.2 : 0.98, z, turn: index }];
  });
  return [...seeds, ...bays.flatMap(({ carrier }) => inArms(carrier, "coupling"))];
}

/** Lights around a bay count how long its lever has been held; green ones say that the brake can be let go. */
function pressure({ bays, site }: ObservatoryFrame): Placed[] {
  if (site) return [];
  return bays.flatMap(({ x, z, holdAt, bypassAt, operated, status }) => {
    // A bay shows lights while its lever or its bypass has a start time, and none once it is
    // operated.
    if (operated || (holdAt === 0 && bypassAt === 0)) return [];
    // Rounded up, so the least progress lights one: 0.5 gives 8 lights and 0.51 gives 9. Progress
    // beyond 1 stays at 16.
    const lit = Math.ceil(PRESSURE_LIGHTS * Math.min(1, status.progress));
    return Array.from({ length: lit }, (_, light): Placed => {
      // The angle depends on the full ring and not on how many are lit, so lights keep their
      // places as others join them. Light 0 is at +z and light 4 at +x.
      const angle = (light / PRESSURE_LIGHTS) * PI * 2;
      const at = { x: x + sin(angle) * 2.9, y: 0.3, z: z + cos(angle) * 2.9 };
      return { shape: "spark", ...at, tint: status.stable ? 0x8ff0a4 : 0xffc46b, scale: 1.2 };
    });
  });
}

/** Between a control, or a bay's board, and the name that hangs over it. */
const OVER_CONTROL_M = 0.3;
const OVER_BOARD_M = 2.8;

/** Where the crew goes on. */
function pointers({ reducedMotion, stations }: ObservatoryFrame, next: readonly string[]): Placed[] {
  return stations.flatMap((station): Placed[] => {
    const { id, z, pickY, pickZ } = station;
    if (!next.includes(id)) return [];
    // A board has a fixed height, while other controls count from their own pick height: 0.9
    // becomes 1.2.
    const up = id.startsWith("clue-") ? OVER_BOARD_M : pickY + OVER_CONTROL_M;
    return pointer(station, { y: up, z: z + pickZ + 0.2 }, reducedMotion);
  });
}

const ARROWS = 7;

/** Arrows that run over the floor from the player's feet to where the crew goes on, while that is far off. */
function wayOn({ camX, camZ }: SceneFrame, observatory: ObservatoryFrame, next: readonly string[]): Placed[] {
  // The camera's x and z stand for the player's feet here, and no goal means no arrows.
  const goal = farGoal(observatory, next, { x: camX, z: camZ });
  if (!goal) return [];
  const turn = Math.atan2(goal.x - camX, goal.z - camZ);
  // Runs from 0 to 1 in 1.25 seconds and starts again. One whole shift is one gap between arrows,
  // so at the wrap each arrow takes the place of the next and the row seems to flow on. With
  // reduced motion it stands still.
  const shift = observatory.reducedMotion ? 0 : (air.seconds.value * 0.8) % 1;
  // Leaves out two gaps so that the row ends short of the goal: at 7.5 metres, 8 gaps less 2 make
  // 6 arrows, and the last gets no further than 6.7.
  const toGoal = Math.floor(Math.hypot(goal.x - camX, goal.z - camZ) / 0.9) - 2;
  return Array.from({ length: Math.min(ARROWS, toGoal) }, (_, index): Placed => {
    const out = 1.3 + (index + shift) * 0.9;
    const at = { x: camX + sin(turn) * out, y: 0.12, z: camZ + cos(turn) * out };
    return { shape: "dart", ...at, turn, tint: POINTER_INK };
  });
}

/** The pillar of the star that was pressed last. */
function pressedStar({ bays, stations, effect }: ObservatoryFrame) {
  const { kind, bay: index = -1 } = effect;
  const bay = bays[index];
  // An effect without a bay has index -1 and finds none. A bay whose lever is held, or which is
  // done, is past its stars, so the burst belongs to the bay itself.
  if (!bay || bay.holdAt > 0 || bay.operated || !["beat", "success"].includes(kind)) return undefined;
  const pressed = pressedLast(bay, index);
  return stations.find(({ id }) => id === pressed);
}

/** The hiding place or the bed that was searched last, in vain. */
function searchedLast({ site, stations, effect }: ObservatoryFrame) {
  // The newest entry that names a socket or a bed; other revealed ids are passed over. The station
  // may bear that id itself or the same id after "reveal-".
  const last = effect.kind === "miss" && site?.revealed.filter((id) => /^(?:socket|bed)-/.test(id)).at(-1);
  return last ? stations.find(({ id }) => id === last || id === `reveal-${last}`) : undefined;
}

function burst(
  { camX, camZ }: SceneFrame,
  frame: ObservatoryFrame,
  heightAt: (x: number, z: number) => number,
): Placed[] {
  const { effect, bays, site, reducedMotion } = frame;
  const { kind, age, bay = -1, creature = -1 } = effect;
  if (kind === "none" || kind === "" || age > BURST_MS) return [];
  // The narrowest place wins: a star's pillar, then a searched spot, the bay, the creature, and at
  // last the player.
  const { x, z } = pressedStar(frame) ??
    searchedLast(frame) ??
    bays[bay] ??
    site?.lanterns.find(({ index }) => index === creature) ?? { x: camX, z: camZ };
  const part = age / BURST_MS;
  const tint = BURSTS[kind] ?? 0xf4ead4;
  const at = { x, y: heightAt(x, z) + 0.1, z };
  const ring = ringOfLight(at, tint, part);
  // Kinds without a colour of their own get the ring alone, and so does everybody with reduced
  // motion.
  return reducedMotion || !(kind in BURSTS) ? [ring] : [ring, ...sparks(at, tint, part)];
}

/**
 * The keys must match the names written by the placing functions, index included. Each entry is a
 * function, so a shape is built on demand; for the seeds this also puts off the call until the
 * constant seed below has its value.
 */
const SHAPES: Readonly<Record<string, () => Sculpture>> = {
  ...SIGN_SHAPES,
  "lantern 0": glimmerFin,
  "lantern 1": tideLantern,
  "lantern 2": coralWisp,
  "seed 0": () => seed(0xffc46b),
  "seed 1": () => seed(0xa9d8f0),
  sprout: () => {
    const sprout = new Sculpture().rod(0.08, 1.1, [0, 0, 0], 0x7a9a5a, { sway: 0.05 }, 6, 0.6);
    // Steps of 2.4 radians are close to the golden angle, so no leaf stands straight over another
    // while they climb from 0.5 to 1.22.
    for (let leaf = 0; leaf < 9; leaf++) {
      const angle = leaf * 2.4;
      sprout.ball(
        [0.4, 0.16, 0.7],
        [sin(angle) * 0.35, 0.5 + leaf * 0.09, cos(angle) * 0.35],
        leaf % 2 ? 0x9fe88a : 0xd6f7a8,
        { turn: [-0.5, angle, 0], glow: 0.5, sway: 0 },
        0,
      );
    }
    return sprout;
  },
  coupling: () =>
    new Sculpture()
      .rod(0.2, 0.36, [0, 0, 0], INK.copper, {}, 8)
      .ring(0.26, 0.05, [0, 0.18, 0], INK.gold, { turn: [PI / 2, 0, 0], glow: 0.6 }, 14),
  // Tipped a quarter turn so that the point lies along +z, which is where a turn of 0 looks.
  dart: () =>
    new Sculpture().cone(0.3, 0.6, [0, 0, 0], 0xffffff, { turn: [PI / 2, 0, 0], glow: 1, grain: 0 }, 4),
};

const seed = (colour: number): Sculpture =>
  new Sculpture()
    .ball([0.42, 0.6, 0.42], [0, 0, 0], colour, { glow: 0.9 }, 1)
    .cone(0.1, 0.24, [0, 0.56, 0], 0x7a9a5a, {}, 5);

/** A fish of light that swims in the air. */
function glimmerFin(): Sculpture {
  const colour = lanternInk(0);
  const fish = new Sculpture()
    .ball([0.4, 0.5, 1], [0, -0.25, 0], colour, { glow: 0.8 })
    .ball([0.2, 0.24, 0.5], [0, -0.12, 0.1], 0xffffff, { glow: 1 });
  // Eyes and fins are mirrored by the sign of side. The eyes are at +z and the tail at -z, so the
  // fish swims head first when it is turned to its goal.
  for (const side of [-1, 1]) {
    fish
      .ball([0.09, 0.1, 0.06], [side * 0.15, 0.03, 0.4], 0x1d2b30, { grain: 0 }, 0)
      .ball(
        [0.75, 0.05, 0.5],
        [side * 0.5, -0.02, 0],
        0xc8f7f0,
        { glow: 0.6, turn: [0, side * 0.4, side * 0.3] },
        0,
      );
  }
  return fish.ball([0.06, 0.7, 0.5], [0, -0.35, -0.65], 0xc8f7f0, { glow: 0.6 }, 0);
}

/** A bell with a flame in it, trailing threads. */
function tideLantern(): Sculpture {
  const colour = lanternInk(1);
  const bell = new Sculpture()
    .ball([0.95, 0.62, 0.95], [0, 0, 0], colour, { glow: 0.8 }, 1)
    .ball([0.36, 0.4, 0.36], [0, -0.12, 0], 0xfff7d6, { glow: 1 }, 1)
    .ring(0.46, 0.04, [0, 0.1, 0], 0xffe7b0, { turn: [PI / 2, 0, 0], glow: 1 }, 16);
  // The remainder by 3 gives lengths of 0.9, 1.1 and 1.3 in turn, for an uneven hem.
  for (let thread = 0; thread < 8; thread++) {
    const angle = (thread / 8) * PI * 2;
    bell.rod(
      0.03,
      0.9 + (thread % 3) * 0.2,
      [sin(angle) * 0.36, -0.85, cos(angle) * 0.36],
      colour,
      { glow: 0.5 },
      4,
    );
  }
  return bell;
}

/** A small ghost with branches of coral on its head. */
function coralWisp(): Sculpture {
  const colour = lanternInk(2);
  const wisp = new Sculpture()
    .ball([0.56, 0.7, 0.52], [0, -0.15, 0], colour, { glow: 0.8 })
    .cone(0.25, 0.75, [0, 0.05, -0.1], colour, { turn: [PI - 0.35, 0, 0], glow: 0.6 }, 7);
  // The long branch leans outward and the short twig on it leans back in, on both sides alike.
  for (const side of [-1, 1]) {
    wisp
      .ball([0.1, 0.13, 0.06], [side * 0.12, 0.2, 0.24], 0x4a2436, { grain: 0 }, 0)
      .rod(0.04, 0.5, [side * 0.12, 0.45, 0], 0xffd0c0, { turn: [0, 0, side * -0.4], glow: 0.6 }, 5, 0.6)
      .rod(0.03, 0.26, [side * 0.24, 0.68, 0], 0xffd0c0, { turn: [0, 0, side * 0.4], glow: 0.6 }, 4, 0.6);
  }
  return wisp;
}

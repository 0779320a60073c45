/*
 * Fills the surroundings of a point with animals that need no stored state beyond who was greeted.
 * When the point has moved far enough, the squares around it are settled anew: ground, time of day
 * and a draw per square decide who lives there. On each call of animate, every home then yields a
 * position from the shared clock, which goes both to the instances that are drawn and to the
 * agents that others read.
 */
import type { GroundFactors, GroundWindow } from "../ground/GroundWindow";
import { air } from "../light/air";
import { chance } from "../light/noise";
import { paint } from "../light/paint";
import { Instances, type Placed, ShapeStore } from "../shapes/Instances";
import { type Habitat, WILD_KINDS, type WildKind, type WildKindId } from "./wildKinds";
import { WILDLIFE_SHAPES } from "./wildlifeShapes";

/** One place in the world where something may live; squares this many metres wide have one each. */
interface Home {
  /**
   * Made of the kind and the square's place in the world, so a greeting still finds its animal
   * after the homes are settled again.
   */
  id: string;
  kind: WildKindId;
  x: number;
  z: number;
  seed: number;
}

export interface WildAgent {
  id: string;
  kind: string;
  name: string;
  bonded: boolean;
  x: number;
  y: number;
  z: number;
}

const SQUARE_M = 22;
const REACH_M = 62;
const STEP_M = 9;
/** Taps near things that one uses are meant for them. */
const CLEAR_OF_THINGS_M = 9;
const JOY_S = 2.4;
/**
 * The order matters: dweller deals out its shares along this list, so reordering the kinds changes
 * who lives where.
 */
const KINDS = Object.keys(WILD_KINDS) as WildKindId[];

/** Harmless animals and rare finds. Where they live follows from the place alone, how they move from the clock alone. */
export class Wildlife {
  readonly #paint = paint();
  readonly #shapes = new ShapeStore(shapeOf);
  readonly #instances = new Instances(this.#paint, this.#shapes.get);
  /**
   * Entries stay when the joy is over, because having one is what makes an animal bonded.
   */
  readonly #joyUntil = new Map<string, number>();
  #homes: readonly Home[] = [];
  #x = Number.NaN;
  #z = Number.NaN;
  agents: readonly WildAgent[] = [];

  get group() {
    return this.#instances.group;
  }

  /** Somebody has greeted one of them. */
  greet(id: string): void {
    this.#joyUntil.set(id, air.seconds.value + JOY_S);
  }

  forget(): void {
    // NaN in one coordinate is enough to make the next animate settle again.
    this.#x = Number.NaN;
  }

  animate(x: number, z: number, ground: GroundWindow, things: readonly { x: number; z: number }[]): void {
    // Written as a negation because a distance from NaN is NaN, and no comparison with that holds;
    // a plain >= would never settle the first time. Things, ground factors and time of day are
    // read only here, so a change in them shows at the next settling.
    if (!(Math.hypot(x - this.#x, z - this.#z) < STEP_M)) {
      this.#x = x;
      this.#z = z;
      this.#homes = this.#settle(ground, things);
    }
    const placed: Placed[] = [];
    // Living also fills `placed`, so this has to come before the instances are placed.
    this.agents = this.#homes.map((home) => this.#live(home, ground, placed));
    this.#instances.place(placed);
  }

  dispose(): void {
    this.#instances.dispose();
    this.#shapes.dispose();
    this.#paint.dispose();
  }

  #live({ id, kind, x: homeX, z: homeZ, seed }: Home, ground: GroundWindow, placed: Placed[]): WildAgent {
    const { name, roamM, pace, up, bobM, winged }: WildKind = WILD_KINDS[kind];
    const now = air.seconds.value;
    const along = now * pace + seed * 40;
    const x = homeX + roamM * Math.sin(along) + roamM * 0.4 * Math.sin(along * 2.3 + seed);
    const z = homeZ + roamM * Math.cos(along * 0.8 + seed * 9);
    // Seconds of joy left, from 2.4 down to 0. The hops fade within the last second, and the spin
    // unwinds to the plain heading.
    const joy = Math.max(0, (this.#joyUntil.get(id) ?? 0) - now);
    // A dolphin's bob also goes negative and so dips below its level; the others only hop upwards.
    const bob = kind === "dolphin" ? Math.sin(along * 3) : Math.abs(Math.sin(now * 4 + seed * 50));
    const y =
      Math.max(0, ground.heightAt(x, z)) +
      up +
      bobM * bob +
      Math.abs(Math.sin(joy * 5)) * Math.min(1, joy) * 0.7;
    // The direction of the path above: its derivative, with roamM left out because it scales both
    // parts alike. 0.92 is 0.4 * 2.3, so whoever changes the path must change this too.
    const heading = Math.atan2(
      pace * Math.cos(along) + pace * 0.92 * Math.cos(along * 2.3 + seed),
      -pace * 0.8 * Math.sin(along * 0.8 + seed * 9),
    );
    placed.push({
      shape: winged ? `${kind} ${Math.floor(now * (kind === "sky_bird" ? 3 : 9) + seed * 9) % 2}` : kind,
      x,
      y,
      z,
      turn: roamM > 0 ? heading + joy * 5 : seed * 6,
    });
    return { id, kind, name, bonded: this.#joyUntil.has(id), x, y, z };
  }

  #settle(ground: GroundWindow, things: readonly { x: number; z: number }[]): Home[] {
    // Local metres plus this origin are metres in the world. The squares are counted in the world,
    // so their draws stay the same when the window moves.
    const originX = ground.header.originWX / 16;
    const originZ = ground.header.originWY / 16;
    // 62 / 22 rounds up to 3, so 7 by 7 squares are looked at.
    const span = Math.ceil(REACH_M / SQUARE_M);
    const column = Math.round((this.#x + originX) / SQUARE_M);
    const row = Math.round((this.#z + originZ) / SQUARE_M);
    const homes: Home[] = [];
    for (let down = -span; down <= span; down++) {
      for (let across = -span; across <= span; across++) {
        const [squareX, squareZ] = [column + across, row + down];
        const x = (squareX + chance(squareX, squareZ, 21) * 0.8) * SQUARE_M - originX;
        const z = (squareZ + chance(squareX, squareZ, 22) * 0.8) * SQUARE_M - originZ;
        const seed = chance(squareX, squareZ, 23);
        const kind = dweller(ground.factors(ground.cellAt(x, z)), ground.heightAt(x, z), seed);
        const isInTheWay = things.some((thing) => Math.hypot(thing.x - x, thing.z - z) < CLEAR_OF_THINGS_M);
        if (!kind || (isInTheWay && kind !== "sky_bird")) continue;
        homes.push({ id: `${kind}:${squareX}:${squareZ}`, kind, x, z, seed });
      }
    }
    return homes;
  }
}

/** A kind and, for what has wings, a 0 or 1 behind it. */
function shapeOf(shape: string) {
  const [kind, wings] = shape.split(" ");
  return WILDLIFE_SHAPES[kind as WildKindId](wings === "1");
}

/** Who lives in a place; most places have nobody. */
function dweller(land: GroundFactors, heightM: number, luck: number): WildKindId | undefined {
  const habitat = habitatAt(land, heightM);
  const time = air.lamps.value > 0.8 ? "night" : "day";
  // Shares are percentages taken off one after the other. With shares of 10 and 5, a luck of 0.12
  // goes 12, 2, -3 and picks the second; 0.4 stays above 0 and picks nobody.
  let left = luck * 100;
  return (
    habitat &&
    KINDS.find((id) => {
      const kind: WildKind = WILD_KINDS[id];
      // Whoever is out at another time takes no share.
      if (kind.time && kind.time !== time) return false;
      left -= kind.homes[habitat] ?? 0;
      return left < 0;
    })
  );
}

function habitatAt(land: GroundFactors, heightM: number): Habitat | undefined {
  // The first match wins, so a marsh close to the sea counts as shore. Between -3.5 and 0.3 m
  // nobody lives.
  if (heightM < -3.5) return "sea";
  if (heightM < 0.3 || land.clear || land.route > 0.4) return undefined;
  if (land.coastM < 16 && heightM < 2.4) return "shore";
  if (land.marsh > 0.4) return "marsh";
  if (land.rock > 0.5 || land.lava > 0.2) return "rock";
  return land.forest > 0.5 ? "forest" : "meadow";
}

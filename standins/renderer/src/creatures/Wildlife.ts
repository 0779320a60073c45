import type { GroundFactors, GroundWindow } from "../ground/GroundWindow";
import { air } from "../light/air";
import { chance } from "../light/noise";
import { paint } from "../light/paint";
import { Instances, type Placed, ShapeStore } from "../shapes/Instances";
import { WILDLIFE } from "./wildlifeShapes";

/** One place in the world where something may live; squares this many metres wide have one each. */
interface Home {
  id: string;
  kind: string;
  name: string;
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

interface Habit {
  /** How far from home it goes and how fast it comes round, in radians per second. */
  roamM: number;
  pace: number;
  /** Metres above ground or sea. */
  up: number;
  bobM: number;
  winged?: boolean;
}

const SQUARE_M = 22;
const REACH_M = 62;
const STEP_M = 9;
/** Taps near things that one uses are meant for them. */
const CLEAR_OF_THINGS_M = 9;
const JOY_S = 2.4;
const STILL: Habit = { roamM: 0, pace: 0, up: 0, bobM: 0 };

// biome-ignore format: a row a line
const HABITS: Record<string, Habit> = {
  butterfly:    { roamM: 2.6, pace: 0.5,  up: 1.1,  bobM: 0.35, winged: true },
  dragonfly:    { roamM: 3.4, pace: 0.9,  up: 1.2,  bobM: 0.2,  winged: true },
  lantern_moth: { roamM: 2.2, pace: 0.4,  up: 1.5,  bobM: 0.4,  winged: true },
  sky_bird:     { roamM: 14,  pace: 0.32, up: 13,   bobM: 1.4,  winged: true },
  hare:         { roamM: 2.8, pace: 0.3,  up: 0,    bobM: 0.12 },
  shore_crab:   { roamM: 1.8, pace: 0.45, up: 0,    bobM: 0.02 },
  jewel_frog:   { roamM: 1.1, pace: 0.35, up: 0,    bobM: 0.16 },
  dolphin:      { roamM: 9,   pace: 0.16, up: -0.9, bobM: 1.5 },
};

// biome-ignore format: a row a line
const NAMES: Record<string, string> = {
  butterfly: "Coral Wing", dragonfly: "Reed Dart", lantern_moth: "Lantern Moth", sky_bird: "Harbour Gull",
  hare: "Shore Hare", shore_crab: "Tide Crab", jewel_frog: "Jewel Frog", dolphin: "Bay Dolphin",
  shore_shell: "Sunrise Shell", luminous_mushroom: "Glowcap Ring", exotic_flower: "Wanderer's Bloom", crystal_spire: "Song Crystal",
};

/** Harmless animals and rare finds. Where they live follows from the place alone, how they move from the clock alone. */
export class Wildlife {
  readonly #paint = paint();
  readonly #shapes = new ShapeStore((shape) => WILDLIFE[shape]?.());
  readonly #instances = new Instances(this.#paint, this.#shapes.get);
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
    this.#x = Number.NaN;
  }

  animate(x: number, z: number, ground: GroundWindow, things: readonly { x: number; z: number }[]): void {
    if (!(Math.hypot(x - this.#x, z - this.#z) < STEP_M)) {
      this.#x = x;
      this.#z = z;
      this.#homes = this.#settle(ground, things);
    }
    const placed: Placed[] = [];
    this.agents = this.#homes.map((home) => this.#live(home, ground, placed));
    this.#instances.place(placed);
  }

  dispose(): void {
    this.#instances.dispose();
    this.#shapes.dispose();
    this.#paint.dispose();
  }

  #live(
    { id, kind, name, x: homeX, z: homeZ, seed }: Home,
    ground: GroundWindow,
    placed: Placed[],
  ): WildAgent {
    const { roamM, pace, up, bobM, winged } = HABITS[kind] ?? STILL;
    const now = air.seconds.value;
    const along = now * pace + seed * 40;
    const x = homeX + roamM * Math.sin(along) + roamM * 0.4 * Math.sin(along * 2.3 + seed);
    const z = homeZ + roamM * Math.cos(along * 0.8 + seed * 9);
    const joy = Math.max(0, (this.#joyUntil.get(id) ?? 0) - now);
    const bob = kind === "dolphin" ? Math.sin(along * 3) : Math.abs(Math.sin(now * 4 + seed * 50));
    const y =
      Math.max(0, ground.heightAt(x, z)) +
      up +
      bobM * bob +
      Math.abs(Math.sin(joy * 5)) * Math.min(1, joy) * 0.7;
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
    const originX = ground.header.originWX / 16;
    const originZ = ground.header.originWY / 16;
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
        homes.push({ id: `${kind}:${squareX}:${squareZ}`, kind, name: NAMES[kind] ?? kind, x, z, seed });
      }
    }
    return homes;
  }
}

/** Who lives in a place; most places have nobody. */
function dweller(land: GroundFactors, heightM: number, luck: number): string | null {
  if (heightM < -3.5) return luck < 0.05 ? "dolphin" : luck < 0.16 ? "sky_bird" : null;
  if (heightM < 0.3 || land.clear || land.route > 0.4) return null;
  const isNight = air.lamps.value > 0.8;
  if (land.coastM < 16 && heightM < 2.4)
    return pick(luck, [
      ["shore_crab", 0.2],
      ["shore_shell", 0.28],
      ["sky_bird", 0.38],
    ]);
  if (land.marsh > 0.4)
    return pick(luck, [
      ["jewel_frog", 0.14],
      ["dragonfly", 0.34],
      ["luminous_mushroom", 0.38],
    ]);
  if (land.rock > 0.5 || land.lava > 0.2) return pick(luck, [["crystal_spire", 0.07]]);
  if (land.forest > 0.5)
    return pick(luck, [
      ["luminous_mushroom", 0.1],
      [isNight ? "lantern_moth" : "butterfly", 0.24],
      ["hare", 0.32],
    ]);
  return pick(luck, [
    [isNight ? "lantern_moth" : "butterfly", 0.16],
    ["hare", 0.26],
    ["exotic_flower", 0.31],
    ["sky_bird", 0.34],
  ]);
}

const pick = (luck: number, kinds: readonly (readonly [kind: string, below: number])[]): string | null =>
  kinds.find(([, below]) => luck < below)?.[0] ?? null;

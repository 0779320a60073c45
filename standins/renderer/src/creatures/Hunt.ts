import { pushedOut, type SolidCircle } from "@brindova/content/scenery/solids";
import type { FramePredator } from "../records";
import type { WildAgent } from "./Wildlife";

/**
 * The predators of the wilds as they come for the player of this page: stalking, rearing up, leaping. A leap that finds
 * its mark costs one footing, and whoever has none left yields and retreats. Nobody is hurt.
 */

export type HuntState = "" | "stalk" | "windup" | "lunge" | "rest" | "flee";

export interface Hunter extends FramePredator {
  state: HuntState;
}

/** As the page reads it. */
export interface PredatorEvent {
  kind: "lunge" | "player_yield";
  name: string;
  footing: number;
  retreatDx: number;
  retreatDz: number;
}

interface Spot {
  x: number;
  z: number;
}

interface Chase extends Spot {
  /** Where the server has it. */
  den: Spot;
  state: HuntState;
  leftS: number;
  resolve: number;
}

const HALF_BODY_M = 0.6;
const FOOTING = 3;
/** How often somebody who was left alone finds their footing again. */
const STEADY_S = 9;
const LEAP_FROM_M = 3.4;
const BITES_WITHIN_M = 1.9;
const LEAP_MPS = 14;
/** It does not follow further from its den than this many times its sight. */
const LEASH = 1.7;
const RETREAT_M = 14;
// biome-ignore format: one glance
const LASTS_S: Readonly<Record<HuntState, number>> = { "": 0, stalk: 0, windup: 0.95, lunge: 0.45, rest: 2.2, flee: 2.6 };
/** Somebody who yielded is let go. */
const SATED_S = 25;

export class Hunt {
  /** All predators, where their hunt has taken them. */
  hunters: readonly Hunter[] = [];
  /** The latest. The page is told each once. */
  event: PredatorEvent | null = null;
  readonly #chases = new Map<string, Chase>();
  #footing = FOOTING;
  #steadyS = 0;
  #satedS = 0;

  /** Positions count from elsewhere now. */
  shift(dx: number, dz: number): void {
    for (const chase of this.#chases.values()) {
      chase.x += dx;
      chase.z += dz;
    }
  }

  /** The player pushes one back. */
  repel(id: string): void {
    const chase = this.#chases.get(id);
    if (chase) enter(chase, "flee");
  }

  /** One moment of all hunts. `prey` is nobody who is out of reach, in a house or up a tree. */
  pass(
    predators: readonly FramePredator[],
    prey: Spot | null,
    seconds: number,
    solids: readonly SolidCircle[] = [],
  ): void {
    this.#rest(seconds);
    let event: PredatorEvent | undefined;
    const present = new Set(predators.map(({ id }) => id));
    for (const id of this.#chases.keys()) if (!present.has(id)) this.#chases.delete(id);
    this.hunters = predators.map((predator): Hunter => {
      const chase = this.#chaseOf(predator);
      const mark = this.#satedS > 0 || predator.retreated ? null : prey;
      if (step(chase, predator, mark, seconds) && mark) event ??= this.#strike(predator, chase, mark);
      Object.assign(chase, pushedOut(solids, chase, HALF_BODY_M));
      return { ...predator, x: chase.x, z: chase.z, state: chase.state };
    });
    if (event) this.event = event;
  }

  #rest(seconds: number): void {
    this.#satedS = Math.max(0, this.#satedS - seconds);
    this.#steadyS += seconds;
    if (this.#steadyS < STEADY_S) return;
    this.#steadyS = 0;
    this.#footing = Math.min(FOOTING, this.#footing + 1);
  }

  #chaseOf({ id, x, z, resolve }: FramePredator): Chase {
    let chase = this.#chases.get(id);
    if (!chase) {
      chase = { x, z, den: { x, z }, state: "", leftS: 0, resolve };
      this.#chases.set(id, chase);
    }
    chase.den = { x, z };
    // Somebody else pushes it back too.
    if (resolve < chase.resolve) enter(chase, "flee");
    chase.resolve = resolve;
    return chase;
  }

  #strike({ name }: FramePredator, from: Spot, prey: Spot): PredatorEvent {
    this.#steadyS = 0;
    this.#footing--;
    if (this.#footing > 0) {
      return { kind: "lunge", name, footing: this.#footing, retreatDx: 0, retreatDz: 0 };
    }
    this.#footing = FOOTING;
    this.#satedS = SATED_S;
    const [east, south] = towards(from, prey);
    return {
      kind: "player_yield",
      name,
      footing: 0,
      retreatDx: east * RETREAT_M,
      retreatDz: south * RETREAT_M,
    };
  }
}

/** Moves one on. Answers whether its leap has just found the prey. */
function step(
  chase: Chase,
  { speedMps, aggroM }: FramePredator,
  prey: Spot | null,
  seconds: number,
): boolean {
  chase.leftS = Math.max(0, chase.leftS - seconds);
  const away = prey ? distance(chase, prey) : Number.POSITIVE_INFINITY;
  const isTooFar = !prey || distance(prey, chase.den) > aggroM * LEASH;
  switch (chase.state) {
    case "windup":
      if (chase.leftS === 0) enter(chase, "lunge");
      return false;
    case "lunge":
      if (prey) go(chase, prey, LEAP_MPS * seconds, 0.9);
      if (chase.leftS > 0) return false;
      enter(chase, "rest");
      return away < BITES_WITHIN_M;
    case "rest":
      if (chase.leftS === 0) chase.state = "stalk";
      return false;
    case "flee":
      go(chase, chase.den, speedMps * seconds);
      if (chase.leftS === 0) chase.state = "";
      return false;
    case "stalk":
      if (isTooFar) chase.state = "";
      else if (away < LEAP_FROM_M) enter(chase, "windup");
      else go(chase, prey, speedMps * seconds, LEAP_FROM_M * 0.8);
      return false;
    default:
      go(chase, chase.den, speedMps * 0.5 * seconds);
      if (away < aggroM && !isTooFar) chase.state = "stalk";
      return false;
  }
}

function enter(chase: Chase, state: HuntState): void {
  chase.state = state;
  chase.leftS = LASTS_S[state];
}

function go(from: Spot, to: Spot, metres: number, upTo = 0): void {
  const [east, south, away] = towards(from, to);
  const length = Math.max(0, Math.min(metres, away - upTo));
  from.x += east * length;
  from.z += south * length;
}

function towards(from: Spot, to: Spot): [east: number, south: number, away: number] {
  const away = distance(from, to);
  return away < 0.001 ? [0, 1, 0] : [(to.x - from.x) / away, (to.z - from.z) / away, away];
}

function distance(a: Spot, b: Spot): number {
  return Math.hypot(a.x - b.x, a.z - b.z);
}

/** They can be turned to as all that lives in the wilds. One that the next push drives off is about to give in. */
export function hunted(hunters: readonly Hunter[], heightAt: (x: number, z: number) => number): WildAgent[] {
  return hunters
    .filter(({ retreated }) => !retreated)
    .map(({ id, name, x, z, resolve }) => {
      return { id, kind: "predator", name, bonded: resolve <= 1, x, y: heightAt(x, z) + CHEST_M, z };
    });
}

const CHEST_M = 0.5;

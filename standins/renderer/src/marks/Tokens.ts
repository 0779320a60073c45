/*
 * Marks things to do and tracks in the open world with small shapes and with names. The lists of
 * the latest frame are kept by update; animate turns them into placed copies on every call, and
 * nameAll hangs labels over the same entries. Both read the stored lists, so they show nothing
 * until update has run.
 */
import type { Vector3 } from "three";
import { air } from "../light/air";
import { paint } from "../light/paint";
import type { SceneFrame, Spot } from "../records";
import { Instances, type Placed, ShapeStore } from "../shapes/Instances";
import { Sculpture } from "../shapes/Sculpture";
import type { Labels } from "./Labels";

/**
 * Both reaches are measured over the ground, and a name exactly at the limit is left out.
 */
const REACH_M = 60;
const SPOOR_REACH_M = 16;
/** Where the boat's sails have given way, its name hangs so high over the hull. */
const OVER_HULL_M = 0.8;

interface Land {
  heightAt(x: number, z: number): number;
  isBehindBuilding(eye: Vector3, spot: Spot): boolean;
  /** The height from which on a thing has given way before the eye. */
  topOf(thing: { x: number; z: number }): number;
}

const SHAPES: Record<string, () => Sculpture> = {
  target: () =>
    new Sculpture()
      .cone(0.17, 0.26, [0, 0, 0], 0xffdf8a, { glow: 0.9 }, 4)
      .cone(0.17, 0.26, [0, 0, 0], 0xf2b84a, { glow: 0.9, turn: [Math.PI, 0, 0] }, 4),
  // Four prints alternate 0.28 to either side and run from z -0.9 to 0.96, each with three claws
  // pointing ahead.
  spoor: () => {
    const track = new Sculpture();
    for (let step = 0; step < 4; step++) {
      const x = step % 2 ? 0.28 : -0.28;
      const z = step * 0.62 - 0.9;
      track.ball([0.34, 0.05, 0.36], [x, 0, z], 0x4c3f33, {}, 0);
      for (const claw of [-0.13, 0, 0.13])
        track.cone(0.05, 0.2, [x + claw, 0.03, z + 0.16], 0x4c3f33, { turn: [1.5, claw * 2, 0] }, 4);
    }
    return track.ball([0.12, 0.12, 0.12], [0.1, 0.05, 0.2], 0x9ff0e6, { glow: 1 }, 0);
  },
};

/** Small signs in the open world: something to do hangs here, somebody large has walked there. */
export class Tokens {
  readonly #paint = paint();
  readonly #shapes = new ShapeStore((shape) => SHAPES[shape]?.());
  readonly #copies = new Instances(this.#paint, this.#shapes.get);
  #targets: SceneFrame["worldTargets"] = [];
  #spoor: NonNullable<SceneFrame["npcSpoor"]> = [];

  get group() {
    return this.#copies.group;
  }

  update({ worldTargets, npcSpoor = [] }: SceneFrame): void {
    this.#targets = worldTargets;
    this.#spoor = npcSpoor;
  }

  animate(heightAt: (x: number, z: number) => number): void {
    const now = air.seconds.value;
    // The map makes a new array, so pushing the targets below leaves the frame's own list
    // untouched.
    const placed: Placed[] = this.#spoor.map(({ x, z, headingRad }) => ({
      shape: "spoor",
      x,
      y: heightAt(x, z) + 0.02,
      z,
      turn: headingRad,
    }));
    for (const { id, x, z } of this.#targets) {
      // The boat gets no floating shape here, though nameAll still names it.
      if (id === "coastal-skiff") continue;
      placed.push({
        shape: "target",
        x,
        y: heightAt(x, z) + 1.75 + 0.1 * Math.sin(now * 2 + x),
        z,
        turn: now,
      });
    }
    this.#copies.place(placed);
  }

  /** Behind a building a name would seem to be that of its door or roof. */
  nameAll(labels: Labels, eye: Vector3, { heightAt, isBehindBuilding, topOf }: Land): void {
    const isNear = (x: number, z: number, reach: number) => Math.hypot(x - eye.x, z - eye.z) < reach;
    for (const { id, label, x, y, z } of this.#targets) {
      // With y 0 and the sails giving way from 3, the boat's name hangs at 3.8; from 10 on, it
      // stays at 4.
      const up =
        id === "coastal-skiff" ? Math.min(y + 4, topOf({ x, z }) + OVER_HULL_M) : heightAt(x, z) + 2.2;
      if (isNear(x, z, REACH_M) && !isBehindBuilding(eye, { x, y: up, z }))
        labels.hang(label, x, up, z, eye, true);
    }
    for (const { label, x, z } of this.#spoor) {
      if (isNear(x, z, SPOOR_REACH_M)) labels.hang(label, x, heightAt(x, z) + 0.6, z, eye);
    }
  }

  dispose(): void {
    this.#copies.dispose();
    this.#shapes.dispose();
    this.#paint.dispose();
  }
}

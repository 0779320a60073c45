/*
 * Turns finished buildings that have a flue into fires, and fires into drifting puffs. A change of
 * structures goes through update, which works out each flue's place in the world; animate then
 * places the puffs anew from the shared clock in air. No puff keeps any state, so a skipped frame
 * does no harm.
 */
import { air } from "../light/air";
import { paint } from "../light/paint";
import type { FrameStructure, Spot } from "../records";
import { Instances, type Placed, ShapeStore } from "../shapes/Instances";
import { Sculpture } from "../shapes/Sculpture";
import { footOf } from "./floors";
import { STOREY_M } from "./homes";

/** Where smoke leaves a building at rotation 0, in metres from its middle. */
const FLUES: Record<string, readonly [x: number, up: number, z: number]> = {
  CABIN: [-1.5, 5.6, -0.7],
  BLACKSMITH: [-2, 6.9, -1.9],
  FOUNDRY: [-1.3, 7.2, -0.7],
};
const PUFFS = 11;
const RISE_M = 4.5;
const LIFE_S = 5.5;
const MOST_FIRES = 8;

/** Somebody is at home: puffs that rise, grow and drift with the wind. */
export class Smoke {
  readonly #paint = paint({ opacity: 0.2, thins: true });
  readonly #shapes = new ShapeStore(() =>
    new Sculpture().ball([1, 0.9, 1], [0, 0, 0], 0xf4f1ea, { rough: 0.14, fade: 0.1 }),
  );
  readonly #puffs = new Instances(this.#paint, this.#shapes.get);
  #fires: readonly (Spot & { id: string; fire: number; y: number })[] = [];

  constructor() {
    // The sea would be drawn over it.
    this.#puffs.group.renderOrder = 1;
  }

  get group() {
    return this.#puffs.group;
  }

  update(structures: readonly FrameStructure[], heightAt: (x: number, z: number) => number): void {
    // The index counts all structures, also those without a flue. It only shifts the phase, so
    // that neighbours do not puff in step.
    this.#fires = structures.flatMap((structure, fire) => {
      const { id, templateId, complete, x, z, rotation, upperStoreys = 0 } = structure;
      const flue = FLUES[templateId];
      if (!flue || !complete) return [];
      // The same sign as the turn of the building's mesh. At rotation 90 the CABIN flue moves from
      // (-1.5, -0.7) to (0.7, -1.5).
      const turn = (-rotation * Math.PI) / 180;
      return {
        id,
        fire,
        x: x + flue[0] * Math.cos(turn) + flue[2] * Math.sin(turn),
        y: footOf(structure, heightAt) + flue[1] + upperStoreys * STOREY_M,
        z: z - flue[0] * Math.sin(turn) + flue[2] * Math.cos(turn),
      };
    });
  }

  /** From the nearest chimneys, but for those that are gone with their roof. */
  animate(feet: Spot, lifted: ReadonlySet<string>): void {
    const away = ({ x, z }: Spot) => Math.hypot(x - feet.x, z - feet.z);
    // Lifted roofs are skipped after this choice, so they still count among the eight.
    const near =
      this.#fires.length <= MOST_FIRES
        ? this.#fires
        : this.#fires.toSorted((one, other) => away(one) - away(other)).slice(0, MOST_FIRES);
    const placed: Placed[] = [];
    for (const { id, fire, x, y, z } of near) {
      if (lifted.has(id)) continue;
      for (let puff = 0; puff < PUFFS; puff++) {
        // Runs from 0 to 1 and starts over. Eleven puffs in 5.5 seconds leave a flue half a second
        // apart.
        const age = (air.seconds.value / LIFE_S + puff / PUFFS + fire * 0.37) % 1;
        // Grows until two thirds of its life, then shrinks to nothing, so the jump back to the
        // flue is not seen.
        const size = (0.45 + age * 1.3) * Math.min(1, (1 - age) * 3);
        placed.push({
          shape: "puff",
          x: x + age * age * 1.8 + Math.sin(puff * 9 + age * 4) * 0.28,
          y: y + age * RISE_M,
          z: z + age * 0.5,
          turn: puff + age * 2,
          scale: size,
        });
      }
    }
    this.#puffs.place(placed);
  }

  dispose(): void {
    this.#puffs.dispose();
    this.#shapes.dispose();
    this.#paint.dispose();
  }
}

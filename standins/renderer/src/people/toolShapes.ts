/*
 * Builds the glowing tools out of simple solids. Each entry of `TOOL_SHAPES` is a function that
 * makes its shape when called, and most start from the same haft and add a head to it.
 */
import { Sculpture, type Triple } from "../shapes/Sculpture";
import { nodeChip } from "../things/nodes";

/** Tools of golden light, as the rings around what can be gathered: nobody has to carry them. They stand on their grip, the edge to the south. */

const HAFT = 0xf08a24;
const HEAD = 0xfff8dc;
const SHINE = { glow: 0.8, grain: 0.04 };
/**
 * A quarter turn about x; with `BACK`, the same the other way, it points the pick's two cones
 * apart.
 */
const AHEAD: Triple = [Math.PI / 2, 0, 0];
const BACK: Triple = [-Math.PI / 2, 0, 0];

/**
 * Makes a new sculpture each time, because adding a solid changes the sculpture itself, as the
 * sickle's loop relies on.
 */
const haft = (length: number) => new Sculpture().rod(0.04, length, [0, -0.12, 0], HAFT, SHINE, 5);

/** Wide at its edge. */
const blade = () =>
  new Sculpture()
    .box([0.07, 0.18, 0.26], [0, -0.09, 0.13], HEAD, SHINE)
    .bent((x, y, z) => [x * (1 - 2.4 * z), y * (1 + 5.5 * z), z]);

export const TOOL_SHAPES = {
  // The blade's bend thins it and makes it taller towards the edge: at z = 0.26, x shrinks to
  // 0.376 and y grows to 2.43 times.
  hatchet: () =>
    haft(0.95).box([0.1, 0.18, 0.16], [0, 0.6, -0.02], HEAD, SHINE).with(blade(), [0, 0.69, 0.06]),
  pick: () =>
    haft(0.95)
      .cone(0.11, 0.5, [0, 0.74, 0], HEAD, { ...SHINE, turn: AHEAD }, 5)
      .cone(0.11, 0.44, [0, 0.74, 0], HEAD, { ...SHINE, turn: BACK }, 5),
  sickle: () => {
    const sickle = haft(0.4);
    // Eight boxes along an arc of radius 0.24, from angle 0 to 2.94, almost half a circle. Each
    // turns with the arc and is shallower than the last, from 0.09 down to 0.041.
    for (let part = 0; part < 8; part++) {
      const angle = part * 0.42;
      const at: Triple = [0, 0.5 - 0.24 * Math.cos(angle) + 0.02, 0.24 * Math.sin(angle)];
      sickle.box([0.04, 0.13, 0.09 - part * 0.007], at, HEAD, {
        ...SHINE,
        turn: [Math.PI / 2 - angle, 0, 0],
      });
    }
    return sickle;
  },
  spade: () =>
    haft(0.8)
      .box([0.28, 0.06, 0.06], [0, -0.14, 0], HAFT, SHINE)
      .box([0.28, 0.36, 0.05], [0, 0.62, 0], HEAD, SHINE),
  chip: nodeChip,
  spark: () => new Sculpture().ball([1, 1, 1], [0, -0.5, 0], 0xffd873, { glow: 1 }, 0),
} as const;

export type ToolShape = keyof typeof TOOL_SHAPES;

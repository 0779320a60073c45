/*
 * Digs the same small maze twice, once through a series of growing layouts and once from the
 * finished one alone, and compares the vertex positions. The other tests ask faceOf about each
 * listed entrance and check that no two share a face and that floors stand out from the rock.
 */
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import type { Mesh } from "three";
import { expect, test } from "vitest";
import type { FrameMazeLayout } from "../records";
import { faceOf } from "./caves/faces";
import { Labyrinth } from "./Labyrinth";

/** A ring of tunnels with a way to a dead end, drawn with # as rock and blank where nobody has been. */
const PLAN = [
  "#########",
  "#.....###",
  "#.###...#",
  "#.#.#.#.#",
  "#...#.#.#",
  "###.#.#.#",
  "###...#.#",
  "#########",
];
const CODES = { "#": 2, ".": 1, " ": 0 } as const;

function layoutOf(plan: readonly string[], more: Partial<FrameMazeLayout> = {}): FrameMazeLayout {
  // The rows are joined into one list, so a cell lies at y * width + x, as Labyrinth reads it.
  // This holds only while each row is 9 long.
  const cells = [...plan.join("")].map((cell) => CODES[cell as keyof typeof CODES]);
  return {
    signature: "",
    entranceId: "cove-north-ridge",
    width: 9,
    height: plan.length,
    cells,
    seals: [],
    vault: { gx: 0, gy: 0, unlocked: false, claimed: false },
    chalkMarks: [],
    opened: [],
    ...more,
  };
}

/**
 * The lake comes first, then the patches in the order in which they were first dug.
 */
const drawnBy = ({ group }: Labyrinth) =>
  group.children.map((patch) => Array.from((patch as Mesh).geometry.getAttribute("position").array));

test("a cave that one has seen bit by bit looks as if one had seen it at once", () => {
  const slowly = new Labyrinth();
  for (let seen = 1; seen <= 9; seen++) {
    // Blanks keep the width at 9, so each step counts as the same cave and patches are dug again
    // in place.
    slowly.show(layoutOf(PLAN.map((row) => row.slice(0, seen).padEnd(9))));
  }
  const seal = { sealId: "SUN", gx: 7, gy: 6 };
  slowly.show(layoutOf(PLAN, { seals: [{ ...seal, pulled: false }] }));
  const done = layoutOf(PLAN, { seals: [{ ...seal, pulled: true }] });
  slowly.show(done);
  const atOnce = new Labyrinth();
  atOnce.show(done);
  expect(drawnBy(slowly)).toEqual(drawnBy(atOnce));
});

test("each cave has a look of its own", () => {
  expect(new Set(SEA_CAVE_ENTRANCES.map(({ id }) => faceOf(id))).size).toBe(SEA_CAVE_ENTRANCES.length);
});

test.each(SEA_CAVE_ENTRANCES.map(({ id }) => id))(
  "in %s the way is far lighter than the rock around it",
  (id) => {
    const { top, floors: shades } = faceOf(id);
    const floors = shades.flat().map(lightness);
    expect(Math.min(...floors)).toBeGreaterThan(0.45);
    expect(Math.min(...floors)).toBeGreaterThan(2 * lightness(top));
  },
);

/** Of a colour, as the eye judges it: 0 to 1. */
function lightness(colour: number): number {
  const [red, green, blue] = [colour >> 16, (colour >> 8) & 255, colour & 255];
  return (0.299 * red + 0.587 * green + 0.114 * blue) / 255;
}

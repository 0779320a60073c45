import { expect, test } from "vitest";
import { eyeVolumes } from "./eyeGeometry";
import type { FramePavilion, FrameStructure } from "./records";

const spot = { x: 0, y: 0 };
const round = {
  layout: { board: spot, bells: [spot, { x: 16, y: 0 }], mirrors: [spot], lens: spot, lamps: [] },
  round: "r1",
  control: "b",
} as unknown as FramePavilion;

const volumesOf = (structure: Partial<FrameStructure>, lifted = new Set<string>()) => {
  const whole = { id: "h", x: 10, z: 20, rotation: 0, complete: true, ...structure } as FrameStructure;
  const things = { nodes: [], loot: [], structures: [whole], lifted, blockers: [], cutter: null };
  const level = () => 0;
  return eyeVolumes(things, level, level);
};

test.each<[string, Partial<FrameStructure>, string[]]>([
  [
    "both machines and the notices of a workplace",
    { templateId: "WORKSHOP", machines: ["MACHINE_WORKBENCH"] },
    ["building-upgrade:h", "machine:h:MACHINE_WORKBENCH", "machine-site:h:MACHINE_LOOM"],
  ],
  [
    "the bells of a round",
    { templateId: "PAVILION", pavilion: round },
    ["pav:h:r1:b1", "pav:h:r1:b2", "pav:h:board"],
  ],
  ["no bells before a round", { templateId: "PAVILION", pavilion: { ...round, round: "" } }, ["pav:h:board"]],
])("one can look at %s", (_, structure, wanted) => {
  const ids = volumesOf(structure).map(({ id }) => id);
  expect(ids.filter((id) => id !== "h")).toEqual(wanted);
});

test("what stands to the west of a building stands to its north after a quarter turn", () => {
  const benchOf = (rotation: number) =>
    volumesOf({ templateId: "WORKSHOP", machines: ["MACHINE_WORKBENCH"], rotation }).find(
      ({ kind }) => kind === "machine",
    )!.bounds;
  expect(benchOf(0).slice(0, 3)).toEqual([6.9, -0.2, 17.9]);
  expect(benchOf(90).slice(0, 3)).toEqual([9.9, -0.2, 16.9]);
});

test("nothing is left over a person's head of a building whose roof is lifted", () => {
  const tops = volumesOf({ templateId: "WORKSHOP" }, new Set(["h"])).map(({ bounds }) => bounds[4]);
  expect(Math.max(...tops)).toBeLessThanOrEqual(2.2);
});

/*
 * Pins the geometry of placed buildings and home projects with coordinates worked out in world
 * units, 32 to a tile, and checks which buildings house machines. Most of the expected points come
 * from turned sites, because a swapped axis or a wrong sign shows there and can stay hidden at
 * rotation 0. The last test covers the appearance that a house has by default.
 */
import { expect, test } from "vitest";
import {
  lookoutNeighbourSites,
  lookoutWalkEnds,
  projectSlotTarget,
  projectWorkPoint,
} from "./home-projects/sites";
import { defaultHouseAppearance } from "./house-styles";
import {
  getMachine,
  hasMachines,
  INTERIOR_MACHINES,
  machinesOfBuilding,
  machineWorldPosition,
  primaryMachineOf,
  structureCentre,
} from "./machines";

test("machines turn with their building", () => {
  const workshop = (rotation: number) => ({ templateId: "WORKSHOP", x: 10, y: 20, rotation });
  // The loom's offset (32, -16) becomes (16, 32), (-32, 16) and (-16, -32) over the three turns,
  // around a centre that stays at (384, 704) because the Workshop is square.
  const loom = [0, 90, 180, 270].map((rotation) =>
    machineWorldPosition(workshop(rotation), INTERIOR_MACHINES.MACHINE_LOOM),
  );
  expect(loom).toEqual([
    { x: 416, y: 688 },
    { x: 400, y: 736 },
    { x: 352, y: 720 },
    { x: 368, y: 672 },
  ]);
  // The bench is 2 tiles by 1, so a quarter turn makes it 1 by 2: x is 160 + 16 and y is 224 + 32.
  expect(structureCentre({ templateId: "BENCH", x: 5, y: 7, rotation: 90 })).toEqual({ x: 176, y: 256 });
  // An inherited object name must count as an unknown template, which gets a footprint of one
  // tile.
  expect(structureCentre({ templateId: "constructor", x: 0, y: 0, rotation: 0 })).toEqual({ x: 16, y: 16 });
});

test("only the six pavilions have machines, each one of them first", () => {
  expect(machinesOfBuilding("WORKSHOP").map(({ id }) => id)).toEqual(["MACHINE_WORKBENCH", "MACHINE_LOOM"]);
  const pavilions = ["WORKSHOP", "BLACKSMITH", "SAWMILL", "FOUNDRY", "BOATHOUSE", "STUDIO_HALL"];
  expect(pavilions.every((id) => hasMachines(id) && primaryMachineOf(id))).toBe(true);
  // `FARM_BARN` is a building without machines and no machine id either; `toString` must not reach
  // an inherited function.
  expect([hasMachines("FARM_BARN"), getMachine("FARM_BARN"), getMachine("toString")]).toEqual([
    false,
    undefined,
    undefined,
  ]);
});

test("projects are worked on in front of them", () => {
  const site = { x: 10, y: 20, rotation: 90 };
  const points = ["COMMUNITY_HALL", "HOME_LOOKOUT", "CHART_HOUSE"].map((template) =>
    projectWorkPoint(site, template),
  );
  // The site's west edge is at x = 10 * 32 = 320, so 312 lies 8 units outside it and 352 lies 32
  // units within.
  expect(points).toEqual([
    { x: 312, y: 704 },
    { x: 352, y: 704 },
    { x: 312, y: 688 },
  ]);
  expect(lookoutWalkEnds({ x: 0, y: 0, rotation: 180 })).toEqual([
    { x: -16, y: 32 },
    { x: 144, y: 32 },
  ]);
  // The lookout's own rotation comes first and the others follow in quarter turns, 270 wrapping
  // round to 0.
  expect(lookoutNeighbourSites({ x: 0, y: 0, rotation: 270 }).map(({ rotation }) => rotation)).toEqual([
    270, 0, 90, 180,
  ]);
  expect(projectSlotTarget("p1", site).label).toBe("Chart House project");
});

test("a house looks the same to everybody before its owner chooses", () => {
  expect(defaultHouseAppearance("abc")).toEqual({ style: "stone-crosswing", finish: "ochre", revision: 0 });
  // An empty id still gets a look. `toMatchObject` leaves the revision unchecked.
  expect(defaultHouseAppearance("")).toMatchObject({ style: "limewash-cottage", finish: "ochre" });
});

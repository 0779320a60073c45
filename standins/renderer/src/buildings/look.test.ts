/*
 * Holds two promises about how a building looks: a change that a player can see must give another
 * key and another mesh. The cases merge one change into a plain record, build both results from it
 * and demand that no two in a group agree. Tiers and fittings are read from the content package,
 * so a new one is tested without an edit here.
 */
import { UPGRADE_LADDERS } from "@brindova/content/buildings/ladders";
import { REGIONAL_FITTINGS } from "@brindova/content/regional/fittings";
import { expect, test } from "vitest";
import type { FrameStructure } from "../records";
import { projectSite } from "./projectSite";
import { lookKey } from "./Structures";
import { buildingShape } from "./templates";

const plain = {
  id: "a",
  rotation: 0,
  complete: true,
  stage: 3,
  tier: 1,
  guildPalette: "blue",
  contribution: "Tide",
  contributionBranch: "base",
} as FrameStructure;

/** Both are needed: the key decides whether another mesh is made at all. */
function looks(structure: Partial<FrameStructure>): { key: string; mesh: string } {
  // The later spread wins, so a case names only what differs; `plain` has no templateId, and the
  // case must bring it.
  const whole = { ...plain, ...structure };
  const geometry = buildingShape(whole)!.geometry();
  // Absolute values keep mirrored parts from cancelling: x at -0.9 and 0.9 would sum to 0, here
  // they give 1.8. It is a fingerprint and no full comparison, so a purely mirrored shape would
  // count as the same.
  const sumOf = (name: string) => {
    const { array } = geometry.getAttribute(name);
    return Array.from(array).reduce((sum, value) => sum + Math.abs(value), 0);
  };
  return { key: lookKey(whole), mesh: `${sumOf("position")} ${sumOf("color")}` };
}

function expectAllDifferent(seen: readonly { key: string; mesh: string }[]): void {
  expect(new Set(seen.map(({ key }) => key)).size).toBe(seen.length);
  expect(new Set(seen.map(({ mesh }) => mesh)).size).toBe(seen.length);
}

test.each(Object.entries(UPGRADE_LADDERS))("every tier of %s can be seen", (templateId, ladder) => {
  // Tier 1 stands for the building as placed; the Set drops it again if the ladder lists it too.
  const tiers = new Set([1, ...ladder!.map(({ tier }) => tier)]);
  expectAllDifferent([...tiers].map((tier) => looks({ templateId, tier })));
});

test("every regional fitting can be seen", () => {
  const fitted = Object.entries(REGIONAL_FITTINGS).map(([regionalFitting, { target: templateId }]) =>
    looks({ templateId, regionalFitting }),
  );
  // Two fittings may share a target, and the same bare building listed twice would fail as a
  // duplicate.
  const bare = [...new Set(Object.values(REGIONAL_FITTINGS).map(({ target }) => target))];
  expectAllDifferent([...fitted, ...bare.map((templateId) => looks({ templateId }))]);
});

test.each<[string, string, Partial<FrameStructure>]>([
  ["a cellar", "CABIN", { basementDepth: 1 }],
  ["a floor on top", "CABIN", { upperStoreys: 1 }],
  ["makers who are let in", "WORKSHOP", { publicCraft: true }],
  ["which heart a house has", "CABIN", { contribution: "Glow" }],
  ["a heart's refit", "HEART_WORK", { contributionBranch: "depth" }],
  ["a greenhouse's grade", "GREENHOUSE", { cultivation: { grade: 2 } }],
  ["reed in a bed", "GARDEN_BED", { cultivation: { technique: "reed" } }],
  ["another flower", "CULTIVATED_FLOWER", { cultivation: { flower: "coral-bell" } }],
])("%s can be seen", (_, templateId, more) => {
  expectAllDifferent([looks({ templateId }), looks({ templateId, ...more })]);
});

test("a house without a chosen look has that of its id", () => {
  const keys = ["abc", "", "house"].map((id) => lookKey({ ...plain, id, templateId: "CABIN" }));
  expect(keys[0]).toContain("stone-crosswing/ochre");
  expect(keys[1]).toContain("limewash-cottage/ochre");
});

test("a shared project shows its frame growing, and each part of its court", () => {
  const parts = [[], ["court-footing-1"], ["court-footing-1", "court-frame-1"]];
  // Two frame stages times three states of the court make six sites. Counting vertices is enough
  // because each step adds parts; a part that merely moved would go unnoticed.
  const corners = [0, 1].flatMap((fitted) =>
    parts.map(
      (expansion) =>
        projectSite("COMMUNITY_HALL", fitted, expansion).geometry().getAttribute("position").count,
    ),
  );
  expect(new Set(corners).size).toBe(6);
});

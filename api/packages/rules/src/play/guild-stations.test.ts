/*
 * Checks when a guild may light a boon or begin an endeavor, by the message that refuses it or by
 * null when it is allowed.
 */
import { expect, test } from "vitest";
import { boonRefusal, endeavorRefusal } from "./guild-stations";

// Each row asks for the kiln. A null in the last place means no refusal is expected; a text needs
// only to appear within the answer.
test.each([
  ["that burns already", { rank: 2, seals: 0, burning: ["kiln"] }, "Your guild has that boon already."],
  ["without a Seal", { rank: 1, seals: 0, burning: [] }, "Need 1 Seal. Endeavors earn them."],
  ["without a free hearth", { rank: 1, seals: 3, burning: ["hearth"] }, "Every hearth of your guild has its"],
  ["that can be had", { rank: 2, seals: 1, burning: ["hearth"] }, null],
] as const)("a boon %s", (_, guild, refusal) => {
  const answer = boonRefusal(guild, "kiln");
  if (refusal) expect(answer).toContain(refusal);
  else expect(answer).toBeNull();
});

test("a guild pursues two endeavors at once, each of them once", () => {
  expect(endeavorRefusal(2, ["harvest"], "harvest")).toBe("That Endeavor is under way.");
  expect(endeavorRefusal(2, ["harvest", "waygate"], "commissions")).toContain("2 Endeavors at once");
  expect(endeavorRefusal(2, ["harvest"], "commissions")).toBeNull();
  // The last argument of expect labels the failure: at rank 1 this endeavor is refused even with a
  // place free.
  expect(endeavorRefusal(1, ["harvest"], "commissions"), "without Work Orders").toContain("second rank");
});

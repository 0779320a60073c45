/*
 * Checks fittings from the pack to the structure and back, and what they do once in place: covers
 * change how a plot grows, a hearth keeps one rested, an optic opens a survey. Expected values are
 * written out, so a change of a balance number in the content shows up here.
 */
import { expect, test } from "vitest";
import { bagOf, filled, held } from "../inventory/fixtures";
import { bareSoil, fertilizePlot, plantCrop } from "./farm";
import { type FittingPlace, fitStructure, liftFitting, restByHearth, surveyFrom } from "./fittings";
import { atLevel, did, player, whyNot } from "./fixtures";

const bed = { cropId: null, upgradeTier: "NONE" };
const plot: FittingPlace = { templateId: "FARM_PLOT", bed };
/**
 * Level 18 is just enough for the canopy, and there are two in slot 3 so that the slot survives
 * fitting one.
 */
const gardener = player({ ...atLevel(18), bag: bagOf({ 3: ["CLIFF_CANOPY", 2] }) });

test("a fitting leaves the pack for its place, and comes back", () => {
  const fitted = did(fitStructure(gardener, plot, "CLIFF_CANOPY"));
  expect([held(fitted.changes?.bag?.slots ?? []), fitted.regionalFitting]).toEqual([
    { 3: "1 CLIFF_CANOPY" },
    "CLIFF_CANOPY",
  ]);
  const covered: FittingPlace = { ...plot, regionalFitting: "CLIFF_CANOPY" };
  // The changes are laid over the gardener first, so that lifting starts from the one canopy left
  // and has to bring it back to two.
  const lifted = did(liftFitting({ ...gardener, ...fitted.changes }, covered));
  expect([held(lifted.changes?.bag?.slots ?? []), lifted.regionalFitting]).toEqual([
    { 3: "2 CLIFF_CANOPY" },
    null,
  ]);
  expect(liftFitting(gardener, plot).ok).toBe(false);
  // Hoes in the slots leave no place for the canopy, which must then stay where it is.
  const full = player({ bag: bagOf(filled(0, 23, "FARMING_HOE")) });
  expect(whyNot(liftFitting(full, covered))).toMatch(/^Make room/);
});

// Each row spoils one condition of a fitting that would otherwise succeed, so the text shows which
// check answered. Level 17 is one short of the limit.
test.each([
  ["a beginner's", player({ ...gardener, ...atLevel(17) }), plot, /^Requires Lv 18/],
  ["an empty-handed gardener's", player(atLevel(18)), plot, /^Bring a Cliff Wind Canopy/],
  ["another kind of", gardener, { templateId: "BENCH" }, /belongs elsewhere/],
  ["an already covered", gardener, { ...plot, regionalFitting: "MARSH_CANOPY" } as const, /^Lift the other/],
  ["a growing", gardener, { ...plot, bed: { ...bed, cropId: "SEA_OAT" } }, /^Harvest before/],
  ["a glazed", gardener, { ...plot, bed: { ...bed, upgradeTier: "GLASS_CLOCHE" } }, /needs no cover/],
])("nothing is fitted to %s place", (_, who, place, text) => {
  expect(whyNot(fitStructure(who, place, "CLIFF_CANOPY"))).toMatch(text);
});

test("a cover waters and hurries what grows under it, also when it is tended later", () => {
  const soil = bareSoil({ id: "p", x: 0, y: 0 }, { id: "me", name: "You" });
  const grow = (cover?: string) => {
    const farmer = { ...player(), id: "me", siloCapacity: 200, cover };
    const planted = did(plantCrop(farmer, soil, "SEA_OAT", 0)).plot;
    const fed = did(fertilizePlot(farmer, planted)).plot;
    return [planted.watered, planted.growDurationMs, fed.growDurationMs];
  };
  // Each row holds watered, time when planted and time when fed. The canopy takes 12% off: 25,000
  // becomes 22,000. The cold frame also waters: 25,000 / 1.35 × 0.85 rounds to 15,741. Feeding
  // divides by 1.25, and the last column shows that the cover still counts then.
  expect([undefined, "CLIFF_CANOPY", "THERMAL_COLD_FRAME"].map(grow)).toEqual([
    [false, 25_000, 20_000],
    [false, 22_000, 17_600],
    [true, 15_741, 12_593],
  ]);
});

// Both numbers are milliseconds from now. The bench gives 180,000, but a rest that lasts 600,000
// must not be cut short by it.
test.each([
  ["a night in a Manor", 600_000, 600_000],
  ["a night long ago", -1, 180_000],
])("after %s, a warm bench keeps one well rested as long as it can", (_, before, after) => {
  const { charStats } = player();
  const guest = player({ charStats: { ...charStats, wellRestedUntil: 1e6 + before } });
  expect(did(restByHearth(guest, 1e6)).changes?.charStats?.wellRestedUntil).toBe(1e6 + after);
});

test("an optic surveys its own region", () => {
  const tower: FittingPlace = { templateId: "TELESCOPE", regionalFitting: "GRANITE_LOOKOUT" };
  expect(surveyFrom(tower, "cliff-cedar")).toMatchObject({ ok: true, sourceId: "cliff-cedar" });
  // The fitting belongs to one region and fails for another, and a telescope without a fitting
  // surveys none.
  expect([
    surveyFrom(tower, "silk-kelp").ok,
    surveyFrom({ templateId: "TELESCOPE" }, "cliff-cedar").ok,
  ]).toEqual([false, false]);
});

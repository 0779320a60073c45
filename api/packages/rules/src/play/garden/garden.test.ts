/*
 * Plays through gardening as a player would, passing the garden of each outcome on to the next
 * step. Most tests start from a practised garden and go on to growing, breeding, kits, reeds or a
 * greenhouse, checking refusals along the way. The player is not carried on, so every step pays
 * from the same full bag.
 */
import { expect, test } from "vitest";
import { bagOf, filled, held } from "../../inventory/fixtures";
import { did, player, whyNot } from "../fixtures";
import { installBed, makeGardenKit, prepareBed, refineGardenKit } from "./beds";
import { breedHybrid, type FlowerWish, growFlowers, showFlower, takeFlowerBack } from "./flowers";
import {
  answerLesson,
  type Garden,
  type GardenOutcome,
  gardenerRank,
  learnPattern,
  newGarden,
} from "./record";
import { type GardenStation, giveBed, giveLenspane, harvestReeds, newUpgrade, tendReeds } from "./stations";

/**
 * The slot numbers matter: later checks look for what is left in slots 2, 3 and 5.
 */
const gardener = player({
  bag: bagOf({
    0: ["TIMBER", 20],
    1: ["BRICK", 20],
    2: ["SEACLAY", 60],
    3: ["REEDFIBER", 60],
    4: ["REEDBINDING", 9],
    5: ["LENSPANE", 1],
  }),
});
/**
 * Throws when the step was refused, so each step of a setup is also a check.
 */
const gardenAfter = (outcome: GardenOutcome): Garden => did(outcome).garden;
const ASTERS: FlowerWish = { flower: "sea-aster", layout: "drift", batch: 2, grade: 1 };
const at = (stationId: string, ...ids: string[]) => ({ ids, stationId });

/** Learned, grown, prepared and installed once. */
function practisedGarden(): Garden {
  // Gives three accomplishments, for the flowers, the prepared bed and the installed bed, and no
  // expertise yet. Flowers f1 and f2 remain, while b1 is gone because installBed takes the first
  // bed when none is named.
  let garden = gardenAfter(answerLesson(newGarden(), "planting", "drift"));
  garden = gardenAfter(growFlowers(gardener, garden, ASTERS, at("bench", "f1", "f2")));
  garden = gardenAfter(prepareBed(gardener, garden, "flowers", "b1"));
  return gardenAfter(installBed(gardener, garden));
}

test("lessons teach what they are about, in their order, and a wrong answer costs nothing", () => {
  expect(whyNot(answerLesson(newGarden(), "planting", "row"))).toMatch(/^Not quite/);
  expect(gardenAfter(answerLesson(newGarden(), "lightcraft", "filtered")).patterns).toEqual(["coral-bell"]);
  expect(whyNot(answerLesson(newGarden(), "reed", "spaced"))).toMatch(/opens at Practised/);
  const practised = practisedGarden();
  expect(gardenerRank(practised)).toBe(1);
  expect(gardenAfter(answerLesson(practised, "reed", "spaced")).expertise).toEqual(["design-demonstration"]);
});

// Each row breaks one condition. The batch of 100 is still within the room for flowers, as only 2
// are kept, but the bag holds just 60 Reedfiber.
test.each<[string, Partial<FlowerWish>, RegExp]>([
  ["an unknown flower", { flower: "sunfoil", layout: "sun" }, /^Learn how to grow Sunfoil/],
  ["a flower in a wrong layout", { layout: "sun" }, /doesn’t thrive/],
  ["more than there is material for", { batch: 100 }, /^Need 100× Reedfiber/],
])("nobody grows %s", (_, more, text) => {
  const wish = { ...ASTERS, ...more };
  expect(whyNot(growFlowers(gardener, practisedGarden(), wish, at("bench", "x")))).toMatch(text);
});

test("flowers take their materials, breed once, and come home from display", () => {
  const grown = did(growFlowers(gardener, practisedGarden(), ASTERS, at("greenhouse", "f3", "f4")));
  // Two flowers took one of each material apiece: 60 less 2 leaves 58.
  expect(held(grown.changes?.bag?.slots ?? [])).toMatchObject({ 2: "58 SEACLAY", 3: "58 REEDFIBER" });
  let garden = learnPattern(grown.garden, "sunfoil");
  // The practised garden grew at the bench and this batch at the greenhouse, which makes the two
  // stations needed.
  expect(garden.expertise).toEqual(["station-independence"]);
  garden = gardenAfter(
    growFlowers(
      gardener,
      garden,
      { ...ASTERS, flower: "sunfoil", layout: "sun", batch: 1 },
      at("bench", "s1"),
    ),
  );
  // The parents are right here, so it is the missing lesson that refuses.
  expect(breedHybrid(garden, "sun-aster", ["f1", "s1"], "h").ok).toBe(false);
  garden = gardenAfter(answerLesson(garden, "hybrids", "paired"));
  // Now the lesson is known, but f1 and f2 are both sea asters.
  expect(breedHybrid(garden, "sun-aster", ["f1", "f2"], "h").ok).toBe(false);
  garden = gardenAfter(breedHybrid(garden, "sun-aster", ["f1", "s1"], "h"));
  expect(garden.flowers.map(({ id }) => id)).toEqual(["f2", "f3", "f4", "h"]);

  const shown = did(showFlower(garden, "h"));
  expect(shown).toMatchObject({ flower: { kind: "sun-aster" }, garden: { placedCount: 1 } });
  const home = takeFlowerBack(shown.garden, shown.flower);
  // The lists match in order as well, because h was last before it was shown and comes back to the
  // end.
  expect([home.flowers, home.placedCount]).toEqual([garden.flowers, 0]);
});

test("a kit is made by the practised and refined by the skilled", () => {
  expect(makeGardenKit(gardener, newGarden(), "k").ok).toBe(false);
  let garden = gardenAfter(makeGardenKit(gardener, practisedGarden(), "k"));
  garden = gardenAfter(prepareBed(gardener, garden, "flowers", "b2"));
  // Kit and bed are both there, so only the rank can refuse. The reed lesson and the reed bed
  // below then lift it to 2.
  expect(refineGardenKit(garden, "b2").ok).toBe(false);
  garden = gardenAfter(
    prepareBed(gardener, gardenAfter(answerLesson(garden, "reed", "spaced")), "reed", "b3"),
  );
  expect(gardenerRank(garden)).toBe(2);
  expect(gardenAfter(refineGardenKit(garden, "b2"))).toMatchObject({
    toolkit: { id: "k", cap: 3 },
    beds: [{ id: "b3" }],
  });
});

test("reeds are tended step by step, and harvested once", () => {
  let bed: GardenStation = { technique: "reed" };
  expect(tendReeds(bed, "brittle", { step: 0 }, "r").ok).toBe(false);
  for (const [step, answer] of ["green", "spaced", "roots", "above"].entries()) {
    const seen = { step, roundId: bed.round?.id };
    bed = did(tendReeds(bed, answer, seen, "r")).station;
    // The same answer for a step already done is refused, so sending it twice can't move the reeds
    // on twice.
    expect(tendReeds(bed, answer, seen, "r").ok).toBe(false);
  }
  const seen = { step: 4, roundId: "r" };
  // Each slot holds a hoe, which leaves no room for the reeds. The refusal returns no station, and
  // the same bed is harvested below.
  const full = player({ bag: bagOf(filled(0, 23, "FARMING_HOE")) });
  expect(whyNot(harvestReeds(full, bed, seen))).toMatch(/^Make room/);
  const harvested = did(harvestReeds(gardener, bed, seen));
  // The harvest adds 6 to the 60 in the bag.
  expect(harvested.changes?.bag?.slots[3]).toEqual({ itemId: "REEDFIBER", qty: 66 });
  expect(harvested.station).toEqual({ technique: "reed" });
  expect(harvestReeds(gardener, harvested.station, seen).ok).toBe(false);
});

test("two beds and a pane raise a greenhouse, and their givers are known", () => {
  let garden = practisedGarden();
  // Only two of these beds are needed; the third shows that another is refused.
  for (const id of ["x", "y", "z"]) garden = gardenAfter(prepareBed(gardener, garden, "flowers", id));
  let station: GardenStation = { grade: 1, upgrade: newUpgrade() };
  for (const [giver, bed] of [
    ["me", "x"],
    ["you", "y"],
  ])
    station = did(giveBed(giver, garden, station, bed)).station;
  expect(giveBed("me", garden, station, "z").ok).toBe(false);
  const done = did(giveLenspane("them", gardener, station));
  // Those who gave the beds are named, not the one who brought the pane. The station starts on its
  // next upgrade with no beds.
  expect(done).toMatchObject({ station: { grade: 2, upgrade: { beds: 0 } }, completedBy: ["me", "you"] });
  expect(held(done.changes?.bag?.slots ?? [])[5]).toBeUndefined();
  const last = did(giveLenspane("me", gardener, { grade: 2, upgrade: { ...newUpgrade(), beds: 2 } }));
  // At grade 3 no further upgrade is begun.
  expect(last.station).toEqual({ grade: 3 });
});

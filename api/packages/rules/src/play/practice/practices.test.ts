/*
 * Follows a crafter from first accomplishments through ranks, savings, lessons and toolkits,
 * across the modules for practices, frames, toolkits and crafting. The shared stages build on one
 * another: beginner has rank 0, practisedJoiner rank 1 and skilledJoiner rank 2. They can be
 * shared because each step answers with a new value and leaves its input as it was.
 */
import type { CraftAccomplishment } from "@brindova/content/crafting/expertise";
import { craftRecipe as recipeById } from "@brindova/content/recipes/lookup";
import type { Recipe } from "@brindova/content/recipes/types";
import { describe, expect, test } from "vitest";
import { bagOf, filled, held } from "../../inventory/fixtures";
import { craftRecipe, planCraft } from "../craft";
import { atLevel, did, player } from "../fixtures";
import { disassembleFrame, frameRecipe } from "./frames";
import {
  checkPart,
  checkWayboardLayout,
  earn,
  expertiseFor,
  learnJoinery,
  newPractices,
  type Practices,
  practised,
  rankOf,
} from "./practices";
import { makeToolkit, type Toolkit, toolkitOf } from "./toolkits";

const FIRSTS: CraftAccomplishment[] = ["first-preparation", "first-component", "first-installed-output"];
const LATER: CraftAccomplishment[] = [
  "matching-toolkit",
  "functional-variant",
  "two-compatible-techniques",
  "station-independence",
  "second-purpose",
];
const beginner = newPractices();
const practisedJoiner = earn(beginner, "joinery", ...FIRSTS);
/**
 * Three firsts and three later ones make six accomplishments, which is just enough for rank 2.
 */
const skilledJoiner = earn(practisedJoiner, "joinery", ...LATER.slice(0, 3));
/**
 * Puts a kit straight into the record, past the checks of makeToolkit, so that even a beginner can
 * hold one of cap 3.
 */
const withKit = (practices: Practices, cap: 2 | 3): Practices => ({
  ...practices,
  joinery: { ...practices.joinery, toolkit: { id: "k", cap } },
});

// The second row has five accomplishments but none of the firsts, so it stays at 0. The others
// stand right on the steps: 3, 6 and 8.
test.each([
  [[], 0],
  [LATER, 0],
  [FIRSTS, 1],
  [[...FIRSTS, ...LATER.slice(0, 3)], 2],
  [[...FIRSTS, ...LATER], 3],
])("%j makes rank %i", (accomplishments, rank) => {
  expect(rankOf({ accomplishments })).toBe(rank);
});

test("crafts teach their own practice, each thing once, and a second station more", () => {
  let practices = practised(beginner, "mill-timber", "a");
  practices = practised(practices, "bind-reedbinding", "a");
  // The second refining is at the same station and earns nothing new, so the list still has one
  // entry.
  expect(practices.joinery.accomplishments).toEqual(["first-preparation"]);
  practices = practised(practices, "mill-timber", "b");
  // A bowed and painted Frame earns three at once: the component, the variant and the combination.
  // They follow station-independence, since the list keeps the order of earning.
  practices = practised(practices, "craft-frame", "b", { shape: "bowed", finish: "moss" });
  expect(practices.joinery.accomplishments).toEqual([
    ...["first-preparation", "station-independence", "first-component"],
    ...["functional-variant", "two-compatible-techniques"],
  ]);
  practices = practised(practised(practices, "craft-footing", "a"), "form-granite-base", "a");
  expect(practices.masonry.accomplishments).toEqual(["first-component", "functional-variant"]);
  // A craft outside these practices must hand back the very same object, hence toBe and not
  // toEqual.
  expect(practised(practices, "craft-stone-hatchet", "a")).toBe(practices);
});

// Savings need rank, kit and station together: each row with rate 0 lacks one of the three, and
// the second row has them all.
test.each([
  ["without a kit", skilledJoiner, 5, 0],
  ["with a kit", withKit(skilledJoiner, 2), 5, 5],
  ["at a simple station", withKit(skilledJoiner, 2), 1, 0],
  ["as a beginner", withKit(beginner, 3), 5, 0],
])("what a skilled joiner saves %s", (_, practices, tier, rate) => {
  expect(expertiseFor(practices, "mill-timber", tier)?.rate).toBe(rate);
  expect(expertiseFor(practices, "craft-stone-hatchet", tier)).toBeUndefined();
});

test("what was planned is what a craft takes", () => {
  const recipe = recipeById("mill-timber") as Recipe;
  const [input] = recipe.inputs;
  const joiner = player({ ...atLevel(10), bag: bagOf({ 0: ["VUROZORE", 100] }) });
  // The first three of LATER are known already and are skipped, so the total is 3 + 5 = 8 and the
  // rank is 3. With a kit of cap 3 at tier 5 that gives a rate of 10.
  const expertise = expertiseFor(withKit(earn(skilledJoiner, "joinery", ...LATER), 3), "mill-timber", 5);
  const plan = planCraft(joiner, recipe, 10, expertise);
  // The saving is rounded up once over the whole batch of ten, not for each piece.
  const needed = Math.ceil(input.qty * 10 * 0.9);
  expect(plan).toEqual({
    outputQuantity: recipe.outputQty * 10,
    expertise: { rank: 3, rate: 10 },
    destination: "bag",
    lines: [{ itemId: "VUROZORE", base: input.qty * 10, needed, backpack: needed, cabinet: 0, missing: 0 }],
  });
  // The craft gets the same expertise as the plan, and must take exactly the amount that the plan
  // named.
  const made = did(craftRecipe(joiner, recipe, 10, expertise));
  expect(made.changes?.bag?.slots[0]?.qty).toBe(100 - needed);
  expect(planCraft({ ...joiner, bag: bagOf(filled(0, 23, "FARMING_HOE")) }, recipe).destination).toBeNull();
});

describe("lessons", () => {
  test("come in their order", () => {
    // Bowing needs rank 1 and a beginner has 0, while the painted finish asks for no rank.
    expect(learnJoinery(beginner, "bowed").ok).toBe(false);
    const painted = learnJoinery(beginner, "painted");
    expect(painted.ok && learnJoinery(painted.practices, "painted").ok).toBe(false);
    expect(checkWayboardLayout(practisedJoiner, "flat-curve").ok).toBe(false);
    // The rank is enough here, so this refusal comes from the shapes, which are the wrong way
    // round.
    expect(checkWayboardLayout(skilledJoiner, "curve-flat").ok).toBe(false);
    expect(checkWayboardLayout(skilledJoiner, "flat-curve")).toMatchObject({ ok: true });
    const mason = earn(beginner, "masonry", ...FIRSTS);
    expect([checkPart(mason, "masonry", "FRAME").ok, checkPart(mason, "masonry", "FOOTING").ok]).toEqual([
      false,
      true,
    ]);
  });

  test("only what was learned can be made, and taken apart it is whole again", () => {
    expect(frameRecipe(beginner, { shape: "bowed" }).ok).toBe(false);
    expect(frameRecipe(beginner, { shape: "straight", finish: "moss" }).ok).toBe(false);
    // The lessons are set by hand, so this case does not depend on learnJoinery.
    const learned: Practices = { ...practisedJoiner, lessons: ["bowed", "painted"] };
    const look = { shape: "bowed", finish: "moss" } as const;
    const wanted = frameRecipe(learned, look);
    expect(wanted).toMatchObject({ ok: true, recipe: { name: "Painted Bowed Frame" } });
    const back = did(disassembleFrame(player({ bag: bagOf({ 0: ["FRAME", 1] }) }), look));
    // TIMBER lands in slot 0, where the Frame lay: its place is free before the materials are
    // stored.
    expect(held(back.changes?.bag?.slots ?? [])).toEqual({
      0: "2 TIMBER",
      1: "2 REEDBINDING",
      2: "1 SEACLAY",
    });
    expect(disassembleFrame(player(), look).ok).toBe(false);
  });
});

test("a toolkit is made once, refitted once, and never lies in the bag", () => {
  // Holds just what the first kit takes, and a Frame that must be left over for the refit.
  const bag = bagOf({ 0: ["TIMBER", 2], 1: ["REEDBINDING", 1], 2: ["FRAME", 1] });
  const joiner = player({ ...atLevel(10), bag });
  const [kit, fine] = ["make-joinery-kit", "upgrade-joinery-kit"].map(toolkitOf) as [Toolkit, Toolkit];
  expect(makeToolkit(joiner, beginner, kit, "k").ok).toBe(false);
  const made = did(makeToolkit(joiner, practisedJoiner, kit, "k"));
  expect(held(made.changes?.bag?.slots ?? [])).toEqual({ 2: "1 FRAME" });
  const owner = { ...joiner, ...made.changes };
  const { practices } = made;
  expect(practices.joinery.toolkit).toEqual({ id: "k", cap: 2 });
  // The materials are put back into the bag, so only the kit already owned can be the reason to
  // refuse.
  expect(makeToolkit({ ...owner, bag }, practices, kit, "x").ok).toBe(false);
  // Making the kit earned matching-toolkit, so there are 3 + 1 + 2 = 6 accomplishments: rank 2, as
  // the refit demands.
  const skilled = earn(practices, "joinery", "functional-variant", "station-independence");
  // The refit raises the cap but keeps the id "k"; the new id "x" goes unused.
  expect(did(makeToolkit(owner, skilled, fine, "x")).practices.joinery.toolkit).toEqual({ id: "k", cap: 3 });
  expect(toolkitOf("craft-frame")).toBeUndefined();
});

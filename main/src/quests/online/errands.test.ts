/*
 * Checks where errandFor sends the player: to missing goods first, then to the dragon of the step,
 * or to a workshop for a fitting. Bags are filled with the game's own inventory rules and put into
 * a snapshot of the shore, so each case differs only in what is carried or who is there.
 */
import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import { QUESTS_BY_ID } from "@brindova/content/quests/definitions";
import { addItemIgnoringWeight } from "@brindova/rules/inventory/add";
import { createStarterBag } from "@brindova/rules/inventory/normalize";
import { expect, test } from "vitest";
import { SHORE, shoreSnapshot } from "../../scene/testing/shore";
import { goodsFor } from "../journal/goods";
import { errandFor } from "./errands";

/**
 * Relies on the order of the objectives in the story: the greeting comes first, the sharing
 * second.
 */
const [greeting, sharing] = QUESTS_BY_ID.get("tideglow-of-driftline")!.objectives;
const way = {
  label: "",
  hint: "",
  mode: "walk",
  point: { x: SHORE.x + 500, y: SHORE.y },
  near: false,
  npcId: STARTER_DRAGON.id,
};
/**
 * Stands 90 units away and the dragon's point 500, both to the east.
 */
const tree = { id: "tree", resource: "Vurozore", harvestable: true, x: SHORE.x + 90, y: SHORE.y } as never;

test("a step leads to its dragon, and first to what the dragon is still to be given", () => {
  const wood = addItemIgnoringWeight(createStarterBag(), "VUROZORE", 2).inventory;
  const bag = addItemIgnoringWeight(wood, "VUDADOROV", 1).inventory;
  const errand = (step: typeof greeting, carried = createStarterBag()) => {
    const { game } = shoreSnapshot({ game: { salvageNodes: [tree] }, you: { bag: carried } });
    return { goods: goodsFor(step, carried).length, id: errandFor(step, way, game, SHORE)?.id };
  };
  expect(errand(greeting)).toEqual({ goods: 0, id: STARTER_DRAGON.id });
  expect(errand(sharing)).toEqual({ goods: 2, id: "tree" });
  // The goods still number 2 with a full bag: goodsFor lists what is asked for, not what is
  // lacking.
  expect(errand(sharing, bag)).toEqual({ goods: 2, id: STARTER_DRAGON.id });
  const npcs = [{ id: STARTER_DRAGON.id, x: SHORE.x + 500, y: SHORE.y } as never];
  // With no point in the guidance, the errand has to come from the dragon's own position among the
  // npcs.
  const barred = { ...way, mode: "unavailable", point: null };
  const { game } = shoreSnapshot({ game: { npcs } });
  expect(errandFor(greeting, barred, game, SHORE)?.id).toBe(STARTER_DRAGON.id);
});

test("whoever is to put a fitting to use is led to a workshop, until they carry one", () => {
  const step = QUESTS_BY_ID.get("useful-joint")!.objectives[1];
  const workshop = {
    id: "shop",
    templateId: "WORKSHOP",
    version: 1,
    x: 2,
    y: 2,
    rotation: 0,
    complete: true,
  };
  const placeWith = (bag = createStarterBag()) => {
    const { game } = shoreSnapshot({ game: { worldStructures: [workshop as never] }, you: { bag } });
    return errandFor(step, { ...way, mode: "clue", point: null }, game, SHORE);
  };
  expect(placeWith()).toMatchObject({ x: expect.any(Number) });
  // One FRAME in the bag is enough to end the errand.
  expect(placeWith(addItemIgnoringWeight(createStarterBag(), "FRAME", 1).inventory)).toBeUndefined();
});

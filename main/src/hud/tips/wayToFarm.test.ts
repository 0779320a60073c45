/*
 * Follows a newcomer from the finished House to the wishes after the Workbench, and checks that
 * the tip, the note, the building asked for and its goods tell the same story. gameWith lays a few
 * changed fields over a plain snapshot, and note and beside build on it. Most tests then change
 * one fact, such as a level, a site or a distance, and see which step comes next. The numbers of
 * the stages are written out, so a new stage in between shifts them.
 */
import type { GameState } from "@brindova/protocol/gameState";
import { plainSnapshot } from "@brindova/protocol/testing/snapshots";
import { expect, test } from "vitest";
import { DEFAULT_I18N_CONTEXT } from "../../i18n";
import { workshopToUse } from "../../scene/buildings/publicWorkshop";
import { isNextInBuild } from "./homestead";
import { onboardingStage } from "./onboarding";
import { progressTip } from "./progressTip";
import { buildingOfTip, goodsOfTip, monumentsToBuild } from "./toBuild";
import { errandNote } from "./wayToFarm";

/**
 * An empty object is enough where it only matters that a heart is there. gameWith has null
 * instead.
 */
const assembly = {};
/**
 * All three finds are saved and nothing else is done, so the tests begin after the gathering of
 * shoreline Wood.
 */
const found = { salvage: [0, 1, 2], relay: false, compass: false, complete: false };
const indoors = (homeId: string) => ({ surface: { homeId } });

/** The words are those of the page in English. */
function note(you: object, built: string[] = []) {
  // Fills the English sentence itself, so "{{n}} things" with n as 4 becomes "4 things". A value
  // that was not passed shows up as "undefined".
  return errandNote(
    (_, values, english = "") => english.replace(/{{(\w+)}}/g, (_, name) => `${values?.[name]}`),
    gameWith(you, built),
  );
}

function gameWith(you: object, built: string[], sites: object[] = []): GameState {
  const { game } = plainSnapshot();
  // What the test passes comes last and wins over these defaults. The homeId "mine" is what
  // indoors is compared with.
  const own = { openWorld: true, homeBuilt: true, assembly: null, tutorial: found, homeId: "mine", ...you };
  // Everything listed here belongs to the player. A structure of somebody else has to be added
  // afterwards, as beside does.
  const worldStructures = [...built.map((templateId) => ({ templateId })), ...sites].map((structure) => ({
    ...structure,
    ownerId: game.you.id,
  }));
  // The surface is cleared before own is spread, so a player stands outdoors unless the test puts
  // them inside. The other way round indoors would have no effect.
  return { ...game, worldStructures, you: { ...game.you, surface: undefined, ...own } } as never;
}

test.each<[string, object, string[], string, string]>([
  ["mounts a heart", {}, [], "4 things", "Stand beside the doorway"],
  ["builds a Lantern", { assembly }, [], "3 things", "You find the Harbor Lantern"],
  [
    "reads indoors why there is no relay",
    { assembly, ...indoors("mine") },
    [],
    "3 things",
    "Next: build a Harbor Lantern",
  ],
  ["attunes the relay", { assembly }, ["LANTERN"], "2 things", "First the relay"],
  [
    "attunes the relay, also while the Lantern is out of sight",
    { assembly, homeInfrastructure: { installedBuildings: ["LANTERN"] } },
    [],
    "2 things",
    "First the relay",
  ],
  [
    "fetches the Compass",
    { assembly, tutorial: { ...found, relay: true } },
    ["LANTERN"],
    "One more thing to do, then your own boat",
    "The relay is attuned",
  ],
  [
    "sails",
    { assembly, tutorial: { ...found, complete: true } },
    ["LANTERN"],
    "Your boat is ready: first a voyage, then your farm",
    "The skiff lies at the shore",
  ],
])("after the House a newcomer %s", (_, you, built, left, words) => {
  expect(note(you, built)).toEqual({
    progress: expect.stringContaining(left),
    words: expect.stringContaining(words),
  });
});

/**
 * The state after the first voyage: heart, tutorial and lens are all there, so no errand is left
 * and the farm is next.
 */
const lens = { assembly, tutorial: { ...found, complete: true }, observatoryLens: true };

test("all that was brought from voyages waits to be built, until it is staked", () => {
  const you = { ...lens, lanternNest: true, skyflower: true };
  const site = { templateId: "LANTERN_NEST", complete: false };
  // The nest is staked though not complete, and that is enough to drop it. The order of the other
  // two counts in this comparison.
  expect(monumentsToBuild(gameWith(you, [], [site]))).toEqual(["OBSERVATORY_LENS", "SKYFLOWER"]);
});

test("tip and note lead to the Observatory until its lens is won, also after another voyage", () => {
  const { t } = DEFAULT_I18N_CONTEXT;
  const told = (you: object) => {
    // The Skyflower stands for another voyage already made. It must not pass for the lens, which
    // is left out here.
    const game = gameWith({ assembly, skyflower: true, ...you }, ["LANTERN"]);
    return [progressTip(t, game), errandNote(t, game)?.words];
  };
  const complete = { ...found, complete: true };
  expect(told({ tutorial: complete })).toEqual([
    expect.stringContaining("explore the Observatory"),
    expect.stringMatching(/^The skiff lies at the shore/),
  ]);
  // Here the tutorial is not complete, so the relay still goes before any voyage.
  expect(told({})).toEqual([
    expect.stringContaining("attune the relay"),
    expect.stringMatching(/^First the relay/),
  ]);
});

test("whoever has begun something else while their House is gone is asked for a House, and not to its site", () => {
  const { t } = DEFAULT_I18N_CONTEXT;
  const required = { Vurozore: 1, Shorestone: 0, Vudadorov: 0 };
  const site = (templateId: string, wood = 1) => {
    // With the default the one Wood required is paid, and with 0 the site still lacks it.
    return { templateId, complete: false, required, buildTimeMs: 9, paid: { Vurozore: wood, Vudadorov: 0 } };
  };
  const told = (...sites: object[]) => {
    const game = gameWith({ homeBuilt: false }, [], sites);
    return [onboardingStage(game), progressTip(t, game)];
  };
  // The Lantern site has all its Wood, yet the player must not read that it is enough for the
  // House. For the House nothing is staked, so this is stage 1 and step 1.
  expect(told(site("LANTERN"))).toEqual([1, expect.stringContaining("place your House")]);
  // Now the House has a site too, with 0 of 1 Wood paid. That one counts although it is second in
  // the list, and the tip moves on to step 2.
  expect(told(site("LANTERN"), site("CABIN", 0))).toEqual([2, expect.stringContaining("House site staked")]);
});

test.each<[string, object, string[], string]>([
  [
    "is told that plots come later",
    { characterStats: { level: 1 } },
    [],
    "The Farm Plot first. It opens at level 2",
  ],
  ["looks for the plot", { characterStats: { level: 3 } }, [], "The Farm Plot first. You find it in Build."],
  [
    "is not sent for a plot that stands",
    { characterStats: { level: 3 } },
    ["FARM_PLOT"],
    "Next, build a Workshop of your own. You find it in Build.",
  ],
  ["hears what the Workbench takes", {}, ["FARM_PLOT", "WORKSHOP"], "The Workbench takes 6 Wood and 4 Stone"],
])("after the voyage a newcomer %s", (_, you, built, words) => {
  // Only the beginning is compared, so the note may go on after these words.
  expect(note({ ...lens, ...you }, built)?.words).toMatch(new RegExp(`^${words}`));
});

test.each([
  ["a Farm Plot before a Silo", 3, ["CABIN", "WORKSHOP"], /^Next: a Farm Plot/],
  ["a Silo for a plot that is far away", 4, ["CABIN", "WORKSHOP", "FARM_PLOT"], /^Next: a Storage Silo/],
  ["nothing that their home has no room for", 6, ["CABIN", "WORKSHOP", "FARM_PLOT"], /^Next: a Sawmill/],
])("whoever has a Workbench wishes for %s", (_, used, installedBuildings, words) => {
  // The chisel in hand and the Workbench below put the player past the numbered steps, where
  // buildings are wishes.
  const bag = { equipment: { mainhand: { itemId: "STONE_CHISEL", qty: 1 } }, slots: [] };
  // The last two rows have the same buildings and differ in used alone: at 4 the Silo is next, at
  // 6 it is passed over for the Sawmill.
  const homeInfrastructure = {
    used,
    installedBuildings,
    installedMachines: ["MACHINE_WORKBENCH"],
    commissioned: [],
  };
  expect(note({ ...lens, bag, homeInfrastructure })?.words).toMatch(words);
});

test("the tip names the building that is next, and what its site still lacks", () => {
  expect(buildingOfTip(gameWith({ assembly }, []))).toBe("LANTERN");
  // The Farm Plot stands and no public Workshop is near, so the player's own Workshop follows.
  expect(buildingOfTip(gameWith(lens, ["LANTERN", "FARM_PLOT"]))).toBe("WORKSHOP");
  const required = { Vurozore: 3, Shorestone: 1, Vudadorov: 0 };
  const site = (wood: number) => ({
    templateId: "FARM_PLOT",
    complete: false,
    required,
    paidStone: 1,
    buildTimeMs: 9,
    paid: { Vurozore: wood, Vudadorov: 0 },
  });
  // The pack is emptied, so that goods carried in the snapshot cannot make up for what the site
  // lacks.
  const none = { inventory: { Vurozore: 0, Shorestone: 0, Vudadorov: 0 }, stone: 0 };
  const state = (wood: number) => gameWith({ ...lens, ...none }, ["LANTERN"], [site(wood)]);
  // Stone is paid in full and Wood is 2 of 3, so one Wood is missing and the goods are told.
  expect(goodsOfTip(state(2))).toMatchObject({ site: { templateId: "FARM_PLOT" } });
  expect(errandNote((_key, _values, english = "") => english, state(2))?.words).toBe("The Farm Plot first.");
  // With 3 of 3 Wood nothing is left to gather. The goods vanish, and the note turns from the plot
  // in general to tapping its site.
  expect(goodsOfTip(state(3))).toBeUndefined();
  expect(errandNote((_key, _values, english = "") => english, state(3))?.words).toMatch(/Tap its site/);
});

test("the note sends to Build for what is neither begun nor beyond the player's level", () => {
  const sends = (you: object, sites: object[] = []) =>
    isNextInBuild(gameWith({ ...lens, ...you }, ["LANTERN"], sites));
  // The Farm Plot opens at level 2, so level 1 is not yet sent to Build.
  expect(sends({ characterStats: { level: 2 } })).toBe(true);
  expect(sends({ characterStats: { level: 1 } })).toBe(false);
  // The level would do, but the plot is staked already and is finished at its site, not in Build.
  expect(sends({ characterStats: { level: 2 } }, [{ templateId: "FARM_PLOT", complete: false }])).toBe(false);
});

test("of a mere wish the goods are told once it is placed", () => {
  const homeInfrastructure = { installedBuildings: ["CABIN", "WORKSHOP"], commissioned: [] };
  const bag = { equipment: { mainhand: { itemId: "STONE_CHISEL", qty: 1 } }, slots: [] };
  const you = {
    ...lens,
    bag,
    homeInfrastructure: { ...homeInfrastructure, installedMachines: ["MACHINE_WORKBENCH"] },
  };
  // Level 9 rules out that the goods are missing for want of a level. They are missing because the
  // Workbench stage is reached and no Farm Plot is staked.
  const wish = gameWith({ ...you, characterStats: { level: 9 } }, []);
  expect([buildingOfTip(wish), goodsOfTip(wish)]).toEqual(["FARM_PLOT", undefined]);
});

test("nothing of it is told before the House stands, or in somebody else's", () => {
  expect(note({ homeBuilt: false })).toBeUndefined();
  // The House in this surface is "theirs" while the player's is "mine", so the note keeps silent.
  expect(note(indoors("theirs"))).toBeUndefined();
});

test("whoever has built another House reads that its heart waits, but not that their boat does", () => {
  const { t } = DEFAULT_I18N_CONTEXT;
  // The heart's id is compared with this structure: "old" belongs to an earlier House, "new" to
  // the present one.
  const homeLocation = { x: 0, y: 0, structureId: "new" };
  const told = (id: string) => {
    const game = gameWith({ ...lens, assembly: { id }, homeLocation }, ["LANTERN"]);
    return [progressTip(t, game), errandNote(t, game)];
  };
  const words = "Stand beside the doorway of your House.";
  // The note has words but no progress, which is where the first table reads how many things are
  // left and that the boat is ready.
  expect(told("old")).toEqual([expect.stringContaining("mount one free starter heart"), { words }]);
  expect(told("new")[0]).toContain("build a Tilled Farm Plot");
});

const others = {
  id: "shop",
  templateId: "WORKSHOP",
  ownerId: "mira",
  rotation: 0,
  machines: ["MACHINE_WORKBENCH"],
};

/** Somebody's workshop, so many tiles beside the player's house. */
function beside(tiles: number, you: object = {}, built = ["FARM_PLOT"]) {
  // The house lies at 3200 and the workshop's place is counted in tiles. At 32 to a tile the house
  // is at tile 100, so beside(18) puts the workshop at x 118.
  const game = gameWith({ ...lens, homeLocation: { x: 3200, y: 3200 }, ...you }, built);
  // Added after gameWith, which would otherwise make the player its owner.
  game.worldStructures?.push({ ...others, x: 100 + tiles, y: 100 } as never);
  return game;
}

test("a public workshop near the house is the next step, and is not to be built again", () => {
  const { t } = DEFAULT_I18N_CONTEXT;
  const told = (game: GameState) => [onboardingStage(game), buildingOfTip(game), progressTip(t, game)];
  // Stage 7 without a building: the public Workshop spares the player one of their own, so there
  // is nothing to ask for.
  expect(told(beside(18))).toEqual([7, undefined, expect.stringContaining("A public Carpenter’s Workshop")]);
  expect(errandNote(t, beside(18))?.words).toBe(
    "Next, walk to the public Workshop. Make a Stone Chisel there. It cuts stone faster.",
  );
  // From here on only some places beside the house would be refused.
  expect(told(beside(34))).toEqual(told(beside(18)));
  // Without a Farm Plot the public Workshop changes nothing yet, and the plot stays next at stage
  // 5.
  expect(told(beside(18, {}, []))).toEqual([5, "FARM_PLOT", expect.anything()]);
  // At 40 tiles it is too far to count and the player is asked for their own. At 34 it still
  // counted, so the limit lies between.
  expect(told(beside(40))).toEqual([5, "WORKSHOP", expect.anything()]);
  const two = beside(30);
  // This one is 12 tiles away against 30, and is added second so that the order of the list cannot
  // decide.
  two.worldStructures?.push({ ...others, id: "nearer", x: 112, y: 100 } as never);
  expect(workshopToUse(two)?.id).toBe("nearer");
  // The chisel lies in the bag and not in the hand, and that is enough for the player to be sent
  // no more.
  const bag = { slots: [{ itemId: "STONE_CHISEL", qty: 1 }], equipment: {} };
  expect(told(beside(18, { bag }))).toEqual([
    7,
    expect.anything(),
    expect.stringContaining("Workshop active"),
  ]);
});

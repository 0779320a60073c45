/*
 * Checks the building rules as plain functions, without rendering anything. The cases start from
 * one shared game in the open world and from building(), and each changes just the fields its rule
 * reads. Expected texts are the English fallbacks of the default i18n context, so rewording a
 * fallback in the code under test breaks them here.
 */
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { plainGame, uuid } from "@brindova/protocol/testing/snapshots";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { expect, test } from "vitest";
import { DEFAULT_I18N_CONTEXT } from "../../i18n";
import {
  blockingNote,
  buildingById,
  dismantlingOf,
  keepsGoods,
  salvageText,
  upgradeOffer,
  upgradeTexts,
  visitNote,
} from "./management";

const i18n = DEFAULT_I18N_CONTEXT;
const { t } = i18n;

/**
 * A fixed clock, so that dismantling progress can be worked out from startedAt by hand.
 */
const game = { ...plainGame(), now: 10_000 };
// Outside the open world mayManage lets everything pass and upgradeOffer returns nothing. The
// location counts as beside a building at 10, 10.
game.you = { ...game.you, openWorld: true, worldLocation: { x: 320, y: 320 } };

/**
 * A finished building of the player's own, within reach. Changes are spread last, so they can also
 * override the owner or the completion.
 */
function building(templateId: BuildingTemplateId, changes: Partial<WorldStructure> = {}): WorldStructure {
  return {
    id: uuid(50),
    templateId,
    version: 1,
    x: 10,
    y: 10,
    rotation: 0,
    complete: true,
    ownerId: game.you.id,
    ownerName: "Mira",
    paid: { Vurozore: 5, Vudadorov: 3 },
    ...changes,
  };
}

// The strangers' and the protected building stand within reach as well, so distance cannot be what
// their notes come from.
test.each([
  ["one's own, beside it", building("CABIN"), undefined],
  ["one's own, far away", building("CABIN", { x: 90 }), "Stand beside the building to work."],
  ["somebody else's", building("CABIN", { ownerId: uuid(51) }), "Only the owner can manage this building."],
  ["a protected one", building("CABIN", { publicTrust: true }), "Protected by Public Trust."],
])("%s is managed, or says why not", (_, structure, note) => {
  // The actor may be null because the open world takes the player's worldLocation instead.
  expect(blockingNote(t, game, null, structure)).toBe(note);
});

test.each([
  [undefined, "Tap the door to go in."],
  ["mara takes no visitors just now.", "mara takes no visitors just now."],
])("whoever holds a friend's House reads how to visit: %s", (state, note) => {
  const house = building("CABIN", { ownerId: uuid(51) });
  // visitNote finds the door by this id. Its state is shown word for word, and the general hint
  // steps in when there is none.
  const door = { id: `world-cabin:${house.id}`, label: "", x: 0, y: 0, action: "ENTER", state } as const;
  expect(visitNote(t, { ...game, targets: [door] }, house)).toBe(note);
  expect(visitNote(t, game, building("CABIN")), "one's own").toBeUndefined();
});

/**
 * Same template but another id, so it counts as a second House and not as the one being taken
 * down.
 */
const other = building("CABIN", { id: uuid(52) });

test.each([
  ["a House with something in its cabinet", building("CABIN"), [], true],
  ["one of two", building("CABIN"), [other], false],
  ["one that is still being built", building("CABIN", { complete: false }), [], false],
  ["an empty silo", building("FARM_SILO"), [], false],
])("whether goods wait for the next building once %s is gone", (_, structure, others, isKept) => {
  // One filled slot beside an empty one is enough for the cabinet, whereas a silo count of 0 is no
  // goods.
  const houseStorage = { slots: [null, { itemId: "TIMBER", qty: 1 }] } as never;
  const you = { ...game.you, houseStorage, farmSilo: { counts: { SEA_OAT: 0 } } as never };
  const worldStructures = [structure, ...others];
  expect(keepsGoods({ ...game, you, worldStructures }, structure)).toBe(isKept);
});

test("what stands on one's home island is managed by whoever stands beside it there", () => {
  // The owner and completion fields are taken off to have buildingById fill in the owner and a
  // missing complete count as finished.
  const { ownerId, ownerName, complete, ...lantern } = building("LANTERN", { x: 5, y: 5 });
  const you = { ...game.you, openWorld: false, worldLocation: undefined, structures: [lantern] };
  // The island lies off the origin, so the result depends on subtracting its corner: 352 + 170
  // becomes 170, while a plain 170 becomes -182 and is out of reach.
  const home = { ...plainGame().homes[0], id: you.homeId, x: 352, y: 0 };
  const island = { ...game, you, homes: [home], worldStructures: [] };
  const found = buildingById(island, lantern.id)!;
  expect(blockingNote(t, island, { x: 352 + 170, y: 200 }, found)).toBeUndefined();
  expect(blockingNote(t, island, { x: 170, y: 200 }, found)).toBe("Stand beside the building to work.");
});

// The Chapterhouse halves each amount and rounds down: 5 gives 2 and 3 gives 1. Stone is left out
// while paidStone is missing.
test.each([
  ["CABIN", {}, "5 Wood · 3 Glass"],
  ["CABIN", { paidStone: 2 }, "5 Wood · 2 Stone · 3 Glass"],
  ["GUILD_CHAPTERHOUSE", {}, "2 Wood · 1 Glass"],
] as const)("a %s with %j gives back %s", (templateId, changes, text) => {
  expect(salvageText(i18n, building(templateId, changes))).toBe(text);
});

test("where nouns change with their number, the number stands behind them", () => {
  // Only the locale changes. The words stay English because t is still that of the default
  // context.
  const polish = { ...i18n, locale: "pl" as const };
  expect(salvageText(polish, building("CABIN"))).toBe("Wood:\u00A05 · Glass:\u00A03");
});

test("only what its owner pays for is upgraded here, and only while the home has room", () => {
  const offered = (templateId: BuildingTemplateId, used = 0) => {
    const you = { ...game.you, homeInfrastructure: { used, limit: 6 } as typeof game.you.homeInfrastructure };
    return upgradeOffer({ ...game, you }, building(templateId));
  };
  // upgradeOffer turns the Chart House away by name. The cast merely lets plain strings through
  // the parameter type.
  expect(
    ["WORKSHOP", "FARM_PLOT", "CHART_HOUSE", "COMMUNITY_HALL"].map((id) => offered(id as "CABIN")),
  ).toEqual(Array(4).fill(undefined));
  // With 6 of 6 units used the House is still offered without a blocker, while the silo below
  // needs one more unit and is blocked.
  expect(offered("CABIN", 6)).toMatchObject({ tier: 2, blocker: undefined });
  expect(upgradeTexts(i18n, offered("CABIN")!).join(" · ")).toMatch(
    /^72-slot Cabinet .* · Lv 5 · 28 Wood · 24 Stone · 2 Glass$/,
  );
  expect(offered("FARM_SILO", 6)?.blocker).toBe("Home infrastructure 6/6. This needs 1 more unit.");
});

// 1000 of 6000 ms is 1/6, times three stages 0.5, so the first. 5500 ms gives 2.75, so the third.
// The silo is half done after 1500 ms and, being shorter, has a single stage.
test.each([
  ["CABIN", 9000, { progress: 1 / 6, stage: "Loosening fittings" }],
  ["CABIN", 4500, { progress: 5.5 / 6, stage: "Clearing the foundation" }],
  ["FARM_SILO", 8500, { progress: 0.5, stage: "Dismantling" }],
] as const)("taking down a %s since %d shows how far one is", (templateId, startedAt, shown) => {
  // endsAt stays 0 because progress comes from startedAt and the building's duration.
  const interaction = { targetId: `dismantle:${uuid(50)}`, startedAt, endsAt: 0, power: "", sources: [] };
  const you = { ...game.you, interaction };
  expect(dismantlingOf(t, { ...game, you }, building(templateId))).toEqual(shown);
  expect(dismantlingOf(t, game, building(templateId))).toBeUndefined();
});

/*
 * Pins the limits of the command checks from both sides, with payloads that must pass and near
 * misses that must fail. The sample objects are valid pieces, some sitting right on a limit, which
 * the table rows spread and alter, so changing one sample moves several rows at once. Both tables
 * go through isPayloadOf without an envelope, while the last test wraps a payload in a full
 * command and goes through isGameCommand.
 */
import { expect, test } from "vitest";
import { isCommandKind, isGameCommand, isPayloadOf } from "./commandCheck";
import type { CommandKind } from "./commands";
import { uuid } from "./testing/snapshots";

const [a, b] = [uuid(1), uuid(2)];
/**
 * Seeds start at 10, away from the 1 and 2 behind a and b. BUILD_PLACE takes ids(5) but refuses
 * ids(4), and also refuses ids(4) plus ids(1)[0], because seed 10 then appears twice among five
 * entries. PAVILION_UPGRADE takes four and refuses five.
 */
const ids = (count: number) => Array.from({ length: count }, (_, index) => uuid(10 + index));
/**
 * The same item fills every slot, which suits limits on length alone: six equal stops pass for a
 * trail and seven fail. Lists that refuse repeats, such as rights or recipients, can't be filled
 * this way.
 */
const repeated = (count: number, item: unknown) => Array.from({ length: count }, () => item);

/**
 * Both cells are the highest accepted values. REFUSED raises cell_x to 208_896 or cell_y to
 * 156_672, one at a time, so that a refusal comes from that field alone.
 */
const place = { island_id: a, template_id: "PAVILION", cell_x: 208_895, cell_y: 156_671, rotation: 270 };
/**
 * The quantity is the ceiling for BUILDING_UPGRADE_CONTRIBUTE, where 5001 is refused.
 */
const line = { item_id: "BRICK", qty: 5000 };
/**
 * Shared by two kinds with different rules: CRAFT_ITEM takes a quote_id on top of these fields,
 * CRAFT_QUOTE refuses one.
 */
const craft = { structure_id: a, machine_id: "MACHINE_FORGE", recipe_id: "craft-camp-lantern" };
const gem = { structure_id: a, base_item_id: "SPYGLASS", finish: "SEA_GLASS", cut: "bezel", motif: "tide" };
/**
 * Follow-up actions of HOME_PROJECT spread this in. The "open" action refuses a project_id, so it
 * must not be used there.
 */
const project = { project_id: a, revision: 1 };
const site = { x: 1, y: 2, rotation: 0 };
const stop = { id: "driftline-craft-post", label: "rest" };
const plan = { plan_id: a, revision: 3 };
/**
 * Here x is at its upper limit, as 257 is refused.
 */
const furnishing = { floor: 1, module_id: a, template_id: "RUG", x: 256, y: 192, rotation: 0 };
const creation = {
  structure_id: a,
  machine_id: "MACHINE_DRAFTING",
  blueprint_id: "custom-hatchet",
  custom_name: "c".repeat(48),
  finish_id: "natural",
};
/**
 * Gives 64 characters. The letter matters: with digits alone, toUpperCase would change nothing and
 * the upper-case row in REFUSED would hold a valid digest.
 */
const digest = "0f".repeat(32);

// biome-ignore format: a payload a line
const ACCEPTED: readonly (readonly [CommandKind, unknown])[] = [
  ["INVENTORY_SORT", {}],
  ["BUILD_PLACE", place],
  ["BUILD_PLACE", { ...place, template_id: "GALE_HEART", world: true, pavilion_components: ids(5) }],
  ["PLOT_CLAIM", { target_x: 6_684_672, target_y: 5_013_504 }],
  ["HOUSE_APPEARANCE_SET", { structure_id: a, revision: 2_147_483_646, reset: true }],
  ["MACHINE_CONTRIBUTE", { structure_id: a, machine_id: "MACHINE_SAW", contributions: [line] }],
  ["BUILDING_UPGRADE_CONTRIBUTE", { structure_id: a, contributions: repeated(16, line) }],
  ["HOME_VERTICAL_FURNISH", furnishing],
  ["HOME_VERTICAL_DISMANTLE", { target_kind: "plan", steps: [{ kind: "stair", id: a }] }],
  ["INTERACT_START", { target_id: "t".repeat(80), power: "Tidal lift", source: { structure_id: a, channel: 0 } }],
  ["INTERACT_START", { target_id: "x", source: { structure_id: a, channel: 1, revision: 1, permission_id: b } }],
  ["CONTRIBUTION_PERMISSION", { action: "revoke", structure_id: a }],
  ["HOME_REFIT", { action: "preview", remove_id: a }],
  ["HOME_REFIT", { action: "commit", preview: digest, family: "Tide", site }],
  ["HOME_PROJECT", { action: "open", site }],
  ["HOME_PROJECT", { action: "configure", ...project, slot: "lens", finish: null }],
  ["HOME_PROJECT", { action: "reopen", ...project }],
  ["GROUP_CREATE", { join_mode: "open", max_size: 16 }],
  ["GROUP_WAYPOINT_SET", { x: 6_684_672, y: 0 }],
  ["AUTOPILOT_SET", { target_x: -33_554_432, target_y: 25_165_824 }],
  ["WAYGATE_TRAVEL", {}],
  ["CHART_HOUSE", { action: "save", kind: "trail", structure_id: a, stops: repeated(6, stop) }],
  ["CHART_HOUSE", { action: "share", structure_id: a, ...plan, recipients: [] }],
  ["DROP_ITEM", { from: { area: "equip", slot: "pack" }, qty: 100 }],
  ["STORAGE_TRANSFER", { from: { area: "bag", index: 47 }, to: { area: "storage", index: 107 } }],
  ["SILO_DEPOSIT", { item_id: "CROP_SEA_OAT", qty: 999 }],
  ["MARKET_LIST", { gem_setting_id: a, unit_price: 10_000 }],
  ["CRAFT_ITEM", { ...craft, quote_id: b, batch_qty: 20 }],
  ["CRAFT_QUOTE", { ...craft, configuration: { shape: "bowed", finish: "moss" } }],
  ["GEM_SET", gem],
  ["CONFIGURED_CRAFT_APPEARANCE", { craft_id: a, product_id: null }],
  ["CREATOR_CRAFT", creation],
  ["CULTIVATION", { structure_id: a, action: "tend", expected_step: 4 }],
  ["PAVILION_UPGRADE", { structure_id: a, components: ids(4) }],
  ["CITY_FOUND", { name: "n".repeat(40) }],
  ["CITY_PROJECT_CONTRIBUTE", { city_id: a, project_id: "ACADEMY", wood: 0, stone: 0, glass: 0 }],
  ["MAZE_PLACE_CHALK", { symbol: "★" }],
  ["RANGED_RELEASE", { action: "bow", x: 6_684_671, y: 5_013_503 }],
];

// Each row is spread into kind and payload. Limits belong to a kind, so numbers can't be copied
// between rows: x may be 6_684_672 for GROUP_WAYPOINT_SET, but RANGED_RELEASE stops at 6_684_671.
test.each(ACCEPTED)("%s takes %j", (kind, payload) => {
  expect(isPayloadOf(kind, payload)).toBe(true);
});

// biome-ignore format: a payload a line
const REFUSED: readonly (readonly [CommandKind, unknown])[] = [
  ["INVENTORY_SORT", { by: "name" }],
  ["INVENTORY_SORT", []],
  ["BUILD_PLACE", { ...place, cell_x: 208_896 }],
  ["BUILD_PLACE", { ...place, cell_y: 156_672 }],
  ["BUILD_PLACE", { ...place, rotation: 45 }],
  ["BUILD_PLACE", { ...place, world: null }],
  ["BUILD_PLACE", { ...place, pavilion_components: ids(4) }],
  ["BUILD_PLACE", { ...place, pavilion_components: [...ids(4), ids(1)[0]] }],
  ["HOUSE_APPEARANCE_SET", { structure_id: a, revision: 2_147_483_647 }],
  ["MACHINE_CONTRIBUTE", { structure_id: a, machine_id: "MACHINE_SAW", contributions: repeated(9, line) }],
  ["BUILDING_UPGRADE_CONTRIBUTE", { structure_id: a, contributions: [{ ...line, qty: 5001 }] }],
  ["HOME_VERTICAL_BUILD_ROOM", { floor: 3, x: 0, y: 0 }],
  ["HOME_VERTICAL_BUILD_ROOM", { floor: 1, x: -11, y: 0 }],
  ["HOME_VERTICAL_BUILD_STAIR", { from_floor: 0, to_floor: 1, x: 0, y: 0, rotation: 180 }],
  ["HOME_VERTICAL_FURNISH", { ...furnishing, x: 257 }],
  ["HOME_VERTICAL_DISMANTLE", { target_kind: "plan", steps: [{ kind: "plan", id: a }] }],
  ["INTERACT_START", { target_id: "t".repeat(81) }],
  ["INTERACT_START", { target_id: "relay west" }],
  ["INTERACT_START", { target_id: "x", source: { structure_id: a, channel: 1, revision: 1 } }],
  ["INTERACT_START", { target_id: "x", source: { structure_id: a, channel: 0, permission_id: b } }],
  ["HOME_REFIT", { action: "commit", remove_id: a }],
  ["HOME_REFIT", { action: "commit", remove_id: a, preview: digest.toUpperCase() }],
  ["HOME_REFIT", { action: "preview", remove_id: a, preview: digest }],
  ["HOME_REFIT", { action: "preview", remove_id: a, fitting_id: b, branch: "base" }],
  ["HOME_PROJECT", { action: "open" }],
  ["HOME_PROJECT", { action: "open", site, project_id: a }],
  ["HOME_PROJECT", { action: "grant", ...project, account_id: b, rights: [] }],
  ["HOME_PROJECT", { action: "grant", ...project, account_id: b, rights: ["WORK", "WORK"] }],
  ["HOME_PROJECT", { action: "configure", ...project, slot: "lens" }],
  ["HOME_PROJECT", { action: "deposit", ...project, slot: "lens", item_id: "BRICK", qty: 101 }],
  ["GROUP_CREATE", {}],
  ["GROUP_CREATE", { join_mode: "open", max_size: 17 }],
  ["GROUP_WAYPOINT_SET", { x: -1, y: 0 }],
  ["WAYGATE_TRAVEL", { label: "" }],
  ["CHART_HOUSE", { action: "save", kind: "trail", structure_id: a, stops: repeated(7, stop) }],
  ["CHART_HOUSE", { action: "save", kind: "trail", structure_id: a, stops: [{ ...stop, id: "Post" }] }],
  ["CHART_HOUSE", { action: "arrive", ...plan, index: 3 }],
  ["CHART_HOUSE", { action: "share", structure_id: a, ...plan, recipients: [b, b] }],
  ["DROP_ITEM", {}],
  ["DROP_ITEM", { kind: "item", item_id: "BRICK", qty: 0 }],
  ["INVENTORY_SELECT_HOTBAR", { index: 6 }],
  ["INVENTORY_MOVE", { from: { area: "bag", index: 0 }, to: { area: "storage", index: 0 } }],
  ["SILO_DEPOSIT", { item_id: "CROP_SEA_OAT", qty: 1000 }],
  ["MARKET_LIST", { gem_setting_id: a, unit_price: 10_001 }],
  ["WORK_ORDER_POST", { recipe_id: "x", qty: 21, reward_coins: 5 }],
  ["CRAFT_QUOTE", { ...craft, quote_id: b }],
  ["CRAFT_QUOTE", { ...craft, batch_qty: 21 }],
  ["CRAFT_QUOTE", { ...craft, configuration: { shape: "round" } }],
  ["GEM_SET", { ...gem, base_item_id: "BRICK" }],
  ["CONFIGURED_CRAFT_APPEARANCE", { craft_id: a }],
  ["CREATOR_CRAFT", { ...creation, custom_name: "c".repeat(49) }],
  ["FARM_PLANT", { plot_id: a, crop_id: "SEED_SEA_OAT" }],
  ["CULTIVATION", { structure_id: a }],
  ["CULTIVATION", { structure_id: a, action: "tend", expected_step: 5 }],
  ["PAVILION_UPGRADE", { structure_id: a, components: ids(5) }],
  ["CITY_FOUND", { name: "n" }],
  ["CITY_TREASURY_DONATE", { city_id: a, coins: 50_001 }],
  ["MAZE_PLACE_CHALK", { symbol: "x" }],
  ["QUEST_UPDATE", { quest_id: "x", expected_revision: 0, action: "resume" }],
  ["RANGED_RELEASE", { action: "bow", x: 6_684_672, y: 0 }],
];

// Several rows turn on fields that depend on each other or on null against absent. A HOME_REFIT
// commit needs the preview digest that a preview action must not carry. Product_id may be null in
// CONFIGURED_CRAFT_APPEARANCE but not left out, whereas world in BUILD_PLACE may be left out but
// not null.
test.each(REFUSED)("%s refuses %j", (kind, payload) => {
  expect(isPayloadOf(kind, payload)).toBe(false);
});

test("a name that every object has is no kind of command", () => {
  // Objects inherit this name from their prototype, so a plain lookup would find a function. Only
  // an own-key test turns it away.
  expect(isCommandKind("constructor")).toBe(false);
});

test("a command is judged with its envelope", () => {
  // Valid as it stands, so each fault below is the sole reason for its refusal. Zero is fine for
  // expected_version but not for room_epoch.
  const command = {
    v: 1,
    type: "command",
    request_id: a.toUpperCase(),
    room_id: b,
    room_epoch: 1,
    kind: "DOCK_ACCEPT",
    expected_version: 0,
    payload: { invite_id: a },
  };
  expect(isGameCommand(command)).toBe(true);
  expect(isGameCommand({ ...command, surface_epoch: 2_147_483_647 })).toBe(true);
  // Each entry overrides or adds top-level fields. Changing just the kind to INVENTORY_SORT leaves
  // invite_id in the payload, which that kind refuses, so kind and payload are shown to be judged
  // together. The last entry adds a field the envelope doesn't know.
  for (const fault of [
    { kind: "PING", payload: { signal: "HELLO" } },
    { kind: "toString" },
    { kind: "INVENTORY_SORT" },
    { payload: undefined },
    { room_epoch: 0 },
    { request_id: a.replaceAll("-", "") },
    { at: 5 },
  ]) {
    // The fault serves as the failure message, since the loop shares one test. JSON drops
    // undefined values, so the missing payload case is reported as {}.
    expect(isGameCommand({ ...command, ...fault }), JSON.stringify(fault)).toBe(false);
  }
});

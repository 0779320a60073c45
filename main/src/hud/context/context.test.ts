/*
 * Checks the rules behind the context corner: which thing counts as chosen, which power is meant,
 * when a partner is needed, who is thanked for an apparatus, and what the progress line and the
 * action button say. The cases start from one busy snapshot that gameWith strips down to a single
 * wreck, so a case adds just the activity, source or interaction it is about. Time is passed in as
 * a plain number, so nothing here waits for a clock.
 */
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import { busySnapshot, uuid } from "@brindova/protocol/testing/snapshots";
import { expect, test } from "vitest";
import { DEFAULT_I18N_CONTEXT } from "../../i18n";
import { actionButtonLabel } from "./actionLabel";
import { contextModel, contextTarget, needsPartner, ownerName, shelfFor } from "./model";

const { t } = DEFAULT_I18N_CONTEXT;
const ME = uuid(1);
const WRECK: GameTarget = { id: "wreck", label: "Wreck", x: 0, y: 0, action: "SALVAGE", powers: ["Anchor"] };

/**
 * Clears encounter, activities, sources and interaction so that leftovers of the snapshot cannot
 * decide a case. The changes are spread last: a `you` given there would replace the whole player,
 * which is why single fields of the player go into the second argument.
 */
function gameWith(changes: Partial<GameState>, you: Partial<GameState["you"]> = {}): GameState {
  const { game } = busySnapshot();
  return {
    ...game,
    encounter: undefined,
    activities: [],
    powerSources: [],
    targets: [WRECK],
    you: { ...game.you, id: ME, interaction: undefined, cooldownUntil: 0, ...you },
    ...changes,
  };
}

const anchoring = (sources: GameState["powerSources"], targetId = "wreck") => ({
  id: uuid(5),
  targetId,
  power: "Anchor" as const,
  scopeId: uuid(6),
  startedAt: 0,
  endsAt: 0,
  expiresAt: 9000,
  sources,
  missing: [],
  status: "waiting" as const,
});

const relay: GameState["powerSources"][number] = {
  kind: "relay",
  scopeKind: "encounter",
  scopeId: uuid(7),
  relayId: "relay-Grove",
  affinity: "Grove",
  channel: 0,
  controllerId: ME,
};

// The reach is inclusive: 192 units still offers the wreck and 193 does not. A door is refused
// even at distance 0, because the kind of action is looked at before the distance.
test.each([
  ["at the end of its reach", WRECK, 192, true],
  ["one unit further", WRECK, 193, false],
  ["at a door", { ...WRECK, action: "ENTER" }, 0, false],
])("a chosen thing %s", (_, target, x, offers) => {
  expect(contextTarget({ targets: [target] }, { x, y: 0 }, "wreck")).toBe(offers ? target : undefined);
});

test("the target's own action is one of the ways, until a power is chosen that it still takes", () => {
  const game = gameWith({});
  const chosen = (power: "Anchor" | "Gust" | null) =>
    contextModel(t, game, WRECK, { targetId: "wreck", power }, 0).power;
  expect(contextModel(t, game, WRECK, null, 0).power).toBeUndefined();
  // Null means the wreck's own action. Gust is not among its powers, so that choice is dropped,
  // and with nothing under way no power is left.
  expect([chosen(null), chosen("Anchor"), chosen("Gust")]).toEqual([undefined, "Anchor", undefined]);
  const needs = contextModel(t, game, WRECK, { targetId: "wreck", power: "Anchor" }, 0).missing;
  expect(needs).toEqual(["Grove"]);
  // Of a target that only takes power, there is no action of its own to choose.
  const socket = { ...WRECK, action: "POWER", power: "Anchor" };
  expect(contextModel(t, game, socket, { targetId: "wreck", power: null }, 0).power).toBe("Anchor");
});

test("a power that one's own heart does not give alone needs a partner", () => {
  const grove = { kind: "home", controllerId: ME, channel: 0, affinity: "Grove" };
  const waiting = { ...anchoring([relay]), power: "Skyvine", missing: ["Grove"] };
  const game = gameWith({ powerSources: [grove] as never });
  const needs = (power: "Anchor" | "Gust" | "Skyvine", one = game) => needsPartner(one, WRECK, power);
  expect([needs("Anchor"), needs("Gust"), needs("Skyvine")]).toEqual([false, true, true]);
  // The waiting activity lacks just Grove, so only that is asked of the player, and the Grove home
  // covers it.
  expect(needs("Skyvine", { ...game, activities: [waiting] as never }), "a friend waits for it").toBe(false);
});

test("what is given elsewhere stays in view, and can be taken back", () => {
  const game = gameWith({ activities: [anchoring([relay])], targets: [WRECK] });
  expect(shelfFor(game, undefined)).toBe("context");
  // No target is chosen, so whatever the player is committed to counts as elsewhere and can still
  // be released.
  const model = contextModel(t, game, undefined, null, 0);
  expect(model).toMatchObject({ elsewhere: "Wreck", canRelease: true, isCommitted: true });
  expect(shelfFor(gameWith({}), { ...WRECK, powers: [] })).toBeNull();
});

test("an apparatus is owed to whoever attuned it, and not to whoever uses it", () => {
  const jonas = uuid(2);
  const homes = [{ ownerId: jonas, characterName: "Jonas" }] as never;
  // Both relays share one relayId. The one in use names the player as controller, the one in the
  // game's sources names Jonas, and the latter decides.
  const game = gameWith({ homes, powerSources: [{ ...relay, controllerId: jonas }] });
  expect(ownerName(t, game, relay)).toBe("Jonas");
});

test("a channel whose time is over waits for the server", () => {
  const interaction = { targetId: "wreck", power: "Anchor", startedAt: 0, endsAt: 2000, sources: [] };
  const game = gameWith({}, { interaction });
  // At 500 of 2000 ms a quarter is done and 1.5 s are left. Without a chosen target the same work
  // also names its place.
  expect(contextModel(t, game, WRECK, null, 500).progress).toEqual({ label: "Anchor · 1.5s", share: 0.25 });
  expect(contextModel(t, game, undefined, null, 500).progress?.label).toBe("Anchor at Wreck · 1.5s");
  expect(contextModel(t, game, WRECK, null, 2000).progress?.label).toBe("Waiting for server confirmation…");
});

test.each([
  [{ action: "SALVAGE", state: "Driftwood is growing back" }, "Driftwood is growing back"],
  [{ action: "SALVAGE" }, "Gather · 1s"],
  [{ action: "ROUTE" }, "Travel to waters"],
  [{ action: "ROUTE", destination: "LANTERN_SHOAL" as const }, "Travel to lantern shoal"],
  [{ action: "CARRY", id: "coupling-0" }, "Lift coupling"],
  [{ action: "POLISH" }, "Interact"],
])("the button of %j", (target, label) => {
  expect(actionButtonLabel(t, { id: "wreck", label: "Wreck", ...target }, false)).toBe(label);
});

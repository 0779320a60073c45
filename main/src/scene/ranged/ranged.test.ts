/*
 * Checks the way from a readied action through aiming to the payload of a release. Readiness lives
 * in module variables that outlast a test, so each test readies its own action first.
 */
import { expect, test, vi } from "vitest";
import { shoreSnapshot } from "../testing/shore";
import { beginRangedAim, rangedActionForItem, rangedReleasePayload } from "./actions";
import { isRangedAiming, onRangedAiming, setRangedAiming, setReadiedRanged } from "./readiness";

/**
 * Three of one item in a single slot and an empty hand, or nothing at all.
 */
const bag = (itemId?: string) =>
  ({ slots: itemId ? [{ itemId, qty: 3 }] : [], equipment: { mainhand: null } }) as never;
const cooling = { cooldownUntil: 0, flights: [], rime: [] };

// biome-ignore format: a try a line
test.each([
  ["indoors",                { skiff: {} as never },          "knife", 0,    "Step outside onto dry land to aim."],
  ["with nothing readied",   {},                              null,    0,    "Ready a ranged action in Inventory."],
  ["with an empty sheath",   { bag: bag() },                  "knife", 0,    "Out of ammunition. Bring Throwing Knife."],
  ["without a bow",          { bag: bag("COAST_ARROW") },     "bow",   0,    "Bring a Vurozore Bow."],
  ["too soon",               { bag: bag("THROWING_KNIFE") },  "knife", 1200, "Throwing Knife ready in 2s."],
  ["with a knife at hand",   { bag: bag("THROWING_KNIFE") },  "knife", 0,    undefined],
] as const)("aiming %s", (_, you, action, waitMs, refusal) => {
  // Also ends an aim that the row before has left on.
  setReadiedRanged(action);
  const { game } = shoreSnapshot({ you });
  // A wait of 1200 ms is rounded up, so the refusal speaks of 2 seconds.
  game.ranged = { ...cooling, cooldownUntil: game.now + waitMs };
  expect(beginRangedAim(game, game.now)).toBe(refusal);
  expect(isRangedAiming()).toBe(refusal === undefined);
});

test("letting go says where, and readying something else stops the aim", () => {
  setReadiedRanged("stone");
  setRangedAiming(true);
  const { game } = shoreSnapshot();
  expect(rangedReleasePayload(game, { x: 1, y: 2 })).toEqual({ action: "stone", x: 1, y: 2 });
  const heard = vi.fn();
  const stop = onRangedAiming(heard);
  setReadiedRanged("bow");
  // Readying the bow has already ended the aim, so this changes nothing and notifies nobody. The
  // readying did notify, but the callback is held back while nobody aims.
  setRangedAiming(false);
  expect(heard).not.toHaveBeenCalled();
  setRangedAiming(true);
  expect(heard).toHaveBeenCalledOnce();
  stop();
  // The arrow finds no action, because the bow has a weapon and is matched by that alone.
  expect(["VUROZORE_BOW", "COAST_ARROW", "SHORESTONE"].map(rangedActionForItem)).toEqual([
    "bow",
    undefined,
    "stone",
  ]);
});

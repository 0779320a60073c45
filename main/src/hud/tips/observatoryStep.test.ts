/*
 * Checks the sentence that the tip gives at each point of the Observatory, from the first diagram
 * to the star instrument. The hall helper builds a snapshot around one or more bay states, with
 * targets placed where the real fixture has them, and the tests ask observatoryStep for its words
 * at a fixed time and place. The bay constants build on one another, each a step further along, so
 * a row states only what differs.
 */
import { OBSERVATORY_BAY_CELLS, observatoryFixture } from "@brindova/content/expeditions/observatory";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import { busySnapshot } from "@brindova/protocol/testing/snapshots";
import { beforeEach, expect, test, vi } from "vitest";
import { DEFAULT_I18N_CONTEXT } from "../../i18n";
import { observatoryStep } from "./observatoryStep";

const { t } = DEFAULT_I18N_CONTEXT;
const LEVER = { operated: false, revision: 0, operator: null, leaseUntil: 0, holdAt: 0, latchUntil: 0 };
const IDLE = { ...LEVER, bypassAt: 0 };
const FRESH = {
  ...IDLE,
  braces: [false, false],
  revealed: false,
  order: 0,
  ordered: false,
  carrier: null,
  fitted: false,
};
const ORDERED = { ...FRESH, revealed: true, ordered: true };
const DONE = { ...ORDERED, operated: true, fitted: true };
/**
 * All times in these states are milliseconds counted from this moment, so the expected countdowns
 * do not depend on the real clock.
 */
const NOW = 60_000;
const AT_FIRST = cellCenter(OBSERVATORY_BAY_CELLS[0]);
/**
 * The same snapshot serves in hall, so a lever with this operator is in the player's own hand.
 */
const YOU = busySnapshot().game.you.id;

beforeEach(() => {
  // Every media query matches while a test runs, and the function returned below takes the stub
  // away afterwards.
  vi.stubGlobal("matchMedia", () => ({ matches: true }));
  return () => vi.unstubAllGlobals();
});

/** In the hall, where everything is offered. Whoever is alone has one bay. */
function hall(bay: object, finale: object = {}, relays: string[] = [], ...otherBays: object[]) {
  const { game } = busySnapshot();
  // One bay makes the band solo, and further bays make it small. The fixture is built from the
  // same seed and band that the encounter carries, so the two agree.
  const place = { seed: 0, band: otherBays.length > 0 ? "small" : "solo" } as const;
  const stations = observatoryFixture(place.seed, place.band).stations.map(({ id, label, action, cell }) => {
    return { id, label, action, ...cellCenter(cell) };
  });
  const apparatus = relays.map((name) => {
    return { id: `relay-${name}`, label: `Attune ${name} apparatus`, action: "RELAY", x: 1000, y: 1000 };
  });
  // The stage follows the first bay alone: 2 once it is fitted, otherwise 0. That is why the rows
  // about the dome start from DONE.
  const encounter = {
    ...place,
    kind: "OBSERVATORY",
    closed: false,
    stage: "fitted" in bay && bay.fitted ? 2 : 0,
    bays: [bay, ...otherBays],
    finale: { ...IDLE, ...finale },
    effect: {},
  };
  // The maze is dropped and the quests are emptied, so that what the busy snapshot brings along
  // has no part in the step.
  const { tunnelMaze: _, ...rest } = game;
  return { ...rest, quests: undefined, encounter, targets: [...stations, ...apparatus] } as never;
}

/**
 * Held since 56,000 and latched until 69,000: at 60,000 the charge is complete and the latch has 9
 * seconds left.
 */
const charged = { holdAt: NOW - 4000, latchUntil: NOW + 9000 };

// biome-ignore format: a row a line
test.each<[string, Parameters<typeof hall>, string]>([
  ["an unread diagram",   [FRESH],                                   "Water intake star diagram · tap the apparatus"],
  ["a diagram that was read", [{ ...FRESH, revealed: true }],        "Study the star diagram above these switches."],
  ["an idle bay",         [ORDERED],                                 "Solo: use the ratchet, wait until charged"],
  ["a charging lever",    [{ ...ORDERED, holdAt: NOW - 1000 }],      "Charging · 2.0s"],
  ["a charged lever",     [{ ...ORDERED, ...charged }],              "Water intake bypass · tap the apparatus"],
  ["a lever in one's hand", [{ ...ORDERED, holdAt: NOW - 4000, operator: YOU }], "Alone, set the ratchet now."],
  ["an open bypass",      [{ ...ORDERED, ...charged, bypassAt: NOW - 500 }], "Water intake release brake · Synchronising · 1.5s"],
  ["a running bay",       [{ ...ORDERED, operated: true }],          "Water intake coupling cradle · tap the apparatus"],
  ["the dome",            [DONE],                                    "Dome lift ratchet · tap the apparatus"],
  ["the charged dome",    [DONE, charged],                           "Dome synchroniser · tap the apparatus"],
  ["an idle apparatus",   [DONE, { operated: true }, ["Gale"]],      "Attune Gale apparatus"],
  ["the star instrument", [DONE, { operated: true }],                "Wakeglass star instrument · tap the apparatus"],
])("at %s the tip names what to tap as it is called there", (_, state, words) => {
  // A part of the sentence is enough here, as a note about the lever may stand around it. The
  // countdowns follow from the rows: a hold that began 1000 ms ago has 2.0s to go, and a bypass
  // opened 500 ms ago has 1.5s.
  expect(observatoryStep(t, hall(...state), AT_FIRST, NOW)).toContain(words);
});

test("both friends read in whose hand a lever is", () => {
  const words = (operator: string) =>
    observatoryStep(t, hall({ ...ORDERED, holdAt: NOW - 4000, operator }), { x: 900, y: 900 }, NOW);
  // One's own hand brings the solo advice, while another's brings the name of the bypass, which is
  // what the second player has to tap.
  expect(words(YOU)).toMatch(/^You hold the lever\. Alone, set the ratchet now\./);
  expect(words("another")).toMatch(/ holds the lever\. Water intake bypass/);
});

test("from a bay that waits for another one it leads there", () => {
  // The player stands at the second bay, whose order is already set, while the first bay lags
  // behind.
  const atSecond = cellCenter(OBSERVATORY_BAY_CELLS[1]);
  expect(observatoryStep(t, hall(FRESH, {}, [], ORDERED), atSecond, NOW)).toBe(
    "Water intake star diagram · tap the apparatus",
  );
  // A diagram that has been read is still the goal as long as the order of the first bay is not
  // complete.
  expect(
    observatoryStep(t, hall({ ...FRESH, revealed: true, order: 1 }, {}, [], ORDERED), atSecond, NOW),
  ).toBe("Water intake star diagram · tap the apparatus");
  // With the first bay done nothing holds up the second, so the player is sent to the lever there.
  expect(observatoryStep(t, hall(DONE, {}, [], ORDERED), atSecond, NOW)).toContain(
    "Wind distributor pressure lever",
  );
});

test("before the door it leads inside", () => {
  // From this point there is no step in the hall yet, so the whole answer is the call to enter.
  expect(observatoryStep(t, hall(FRESH), { x: 272, y: 1552 }, NOW)).toBe("Enter Observatory");
});

/*
 * Checks which controls the guide points out for a given state of the hall. Each case changes a
 * few fields of an untouched bay, and the rows of the table follow one bay from the unread diagram
 * to the final controls. The order of the result counts too, as some cases look at the last entry
 * alone.
 */
import { expect, test } from "vitest";
import { type HallWorks, nextControls, partName } from "./hall-guide";

/**
 * Serves both a bay and the finale, which share these fields.
 */
const IDLE = { operated: false, holdAt: 0, bypassAt: 0, status: { progress: 0, stable: false } };
const FRESH = {
  ...IDLE,
  revealed: false,
  ordered: false,
  fitted: false,
  carrier: null,
  dependencies: [],
};
type Bay = HallWorks["bays"][number];
/**
 * Lays each partial bay over FRESH, so a case names just what differs.
 */
const works = (...bays: Partial<Bay>[]): HallWorks => ({
  bays: bays.map((bay) => ({ ...FRESH, ...bay })),
  finale: IDLE,
  closed: false,
  targets: [],
  band: "small",
});

const READ = { revealed: true };
const ORDERED = { ...READ, ordered: true };
/**
 * A progress of 1 is fully charged; at 0.9 the table still expects no control.
 */
const status = (progress: number, stable = false) => ({ progress, stable });

// biome-ignore format: a row a line
test.each<[string, Partial<Bay>, string[]]>([
  ["unread diagram",      {},                                                          ["clue-0"]],
  ["order to be pressed", READ,                                                        []],
  ["idle lever",          ORDERED,                                                     ["lever-0", "ratchet-0"]],
  ["lever that charges",  { ...ORDERED, holdAt: 1, status: status(0.9) },              []],
  ["charged lever",       { ...ORDERED, holdAt: 1, status: status(1) },                ["bypass-0"]],
  ["unstable mechanism",  { ...ORDERED, holdAt: 1, bypassAt: 2, status: status(1) },   ["release-0"]],
  ["stable mechanism",    { ...ORDERED, holdAt: 1, bypassAt: 2, status: status(1, true) }, ["release-0"]],
  ["running bay",         { ...ORDERED, operated: true },                              ["coupling-0"]],
  ["carried coupling",    { ...ORDERED, operated: true, carrier: "ada" },              ["socket-0"]],
  ["fitted bay",          { ...ORDERED, operated: true, fitted: true },                ["lever-final", "ratchet-final"]],
])("what is shown as next at an %s", (_, bay, next) => {
  // The door is taken out first, so a row lists just the other controls.
  expect(nextControls(works(bay)).filter((id) => id !== "observatory-door")).toEqual(next);
});

test("a bay that waits for another shows no lever", () => {
  // Bay 1 depends on bay 0, which has been read but not fitted.
  expect(nextControls(works(READ, { ...ORDERED, dependencies: [0] }))).not.toContain("lever-1");
});

test("one who is alone is sent to the ratchet, and under the open dome to the apparatus first", () => {
  const alone = { ...works(ORDERED), band: "solo" };
  expect(nextControls(alone).at(-1)).toBe("ratchet-0");
  const open = { ...works({ ...ORDERED, fitted: true }), finale: { ...IDLE, operated: true } };
  // The same open hall, now with two targets: the relay has to come last in the list in place of
  // the instrument.
  const left = { ...open, targets: [{ id: "relay-Glow" }, { id: "instrument" }] };
  expect([open, left].map((hall) => nextControls(hall).at(-1))).toEqual(["instrument", "relay-Glow"]);
});

test.each([
  ["Water intake · Shell", "Shell"],
  ["Water intake pressure lever", "Pressure lever"],
  ["Dome synchroniser", "Dome synchroniser"],
])("%s is called %s where it stands", (label, name) => {
  // The bay's name and the dot after it are dropped and the rest gets a capital; a label without
  // that name stays whole.
  expect(partName(label, "Water intake")).toBe(name);
});

/*
 * Checks which controls are pointed out as next while a bay goes from unread diagram to fitted
 * coupling, where the arrow to a far goal leads, and how a part is named beside its bay. The
 * frames are made by hand from `IDLE`, `FRESH` and `works`, so a case states only what differs
 * from an untouched bay.
 */
import { expect, test } from "vitest";
import type { FrameBay, ObservatoryFrame } from "../../records";
import { partName } from "./hallNames";
import { farGoal, nextControls } from "./nextControls";

const IDLE = { operated: false, holdAt: 0, bypassAt: 0, status: { text: "", progress: 0, stable: false } };
const FRESH = { ...IDLE, revealed: false, ordered: false, fitted: false, carrier: null, dependencies: [] };
/**
 * The cast hides the fields left out here. If the code under test begins to read another one, it
 * will find undefined, and the compiler will not warn.
 */
const works = (...bays: Partial<FrameBay>[]) =>
  ({
    bays: bays.map((bay) => ({ ...FRESH, ...bay })),
    finale: IDLE,
    closed: false,
    targets: [],
  }) as unknown as ObservatoryFrame;

const READ = { revealed: true };
const ORDERED = { ...READ, ordered: true };
const status = (progress: number, stable = false) => ({ text: "", progress, stable });

// biome-ignore format: a row a line
test.each<[string, Partial<FrameBay>, string[]]>([
  ["unread diagram",      {},                                                          ["clue-0"]],
  ["order to be pressed", READ,                                                        []],
  ["idle lever",          ORDERED,                                                     ["lever-0", "ratchet-0"]],
  ["lever that charges",  { ...ORDERED, holdAt: 1, status: status(0.9) },              []],
  ["charged lever",       { ...ORDERED, holdAt: 1, status: status(1) },                ["bypass-0"]],
  ["unstable mechanism",  { ...ORDERED, holdAt: 1, bypassAt: 2, status: status(1) },   []],
  ["stable mechanism",    { ...ORDERED, holdAt: 1, bypassAt: 2, status: status(1, true) }, ["release-0"]],
  ["running bay",         { ...ORDERED, operated: true },                              ["coupling-0"]],
  ["carried coupling",    { ...ORDERED, operated: true, carrier: "ada" },              ["socket-0"]],
  ["fitted bay",          { ...ORDERED, operated: true, fitted: true },                ["lever-final", "ratchet-final"]],
])("what is shown as next at an %s", (_, bay, next) => {
  // The door is taken out first, so these rows say nothing about it. The order of the remaining
  // ids counts.
  expect(nextControls(works(bay)).filter((id) => id !== "observatory-door")).toEqual(next);
});

test("a bay that waits for another shows no lever", () => {
  // Bay 1 has its order but depends on bay 0, which has only been read.
  expect(nextControls(works(READ, { ...ORDERED, dependencies: [0] }))).not.toContain("lever-1");
});

test("under the open dome the apparatus come first, then the instrument; arrows lead to what is out of sight", () => {
  const done = { ...ORDERED, operated: true, fitted: true, x: -20, z: -10 };
  const open = { ...works(done), finale: { ...IDLE, operated: true } } as ObservatoryFrame;
  const left = {
    ...open,
    targets: [{ id: "relay-Glow" }, { id: "instrument" }],
  } as unknown as ObservatoryFrame;
  // Only the last entry is compared: the instrument when no targets are left, the relay while it
  // is still among them.
  expect([open, left].map((frame) => nextControls(frame).at(-1))).toEqual(["instrument", "relay-Glow"]);
  const place = (id: string, x: number, z: number) => ({ id, x, z });
  const stations = [
    place("observatory-door", -48, 28),
    place("relay-Glow", 4, 16),
    place("instrument", 0, -20),
  ];
  const hall = { ...left, stations, room: { x: -32, z: -32, width: 32, height: 28 } } as never;
  // The relay is about 32 m from these feet and gets the arrow; from the next spot it is under 6 m
  // away and gets none.
  expect(farGoal(hall, nextControls(left), { x: 0, z: -16 })).toMatchObject({ id: "relay-Glow" });
  expect(farGoal(hall, nextControls(left), { x: 0, z: 12 })).toBeUndefined();
  // The door wins here although it is about 40 m away and the relay only 28, so the nearest goal
  // is not simply taken.
  expect(farGoal(hall, nextControls(left), { x: -10, z: 40 })).toMatchObject({ id: "observatory-door" });
});

test.each([
  ["Water intake · Shell", "Shell"],
  ["Water intake pressure lever", "Pressure lever"],
  ["Dome synchroniser", "Dome synchroniser"],
])("%s is called %s where it stands", (label, name) => {
  expect(partName(label, "Water intake")).toBe(name);
});

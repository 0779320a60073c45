/*
 * Checks the commands, the hold tracker, the power choices, the arrival state and the frame
 * against small hand-made states. One idle bay and one encounter are the base, and each test
 * spreads its own changes over them. The tracker tests pass their times in by hand, so no clock is
 * needed, and the order of their calls is part of what they check.
 */
import { GROUP_BANDS } from "@brindova/content/expeditions/types";
import { expect, test } from "vitest";
import type { BayState, ObservatoryEncounter, ObservatoryRenderRecord } from "../renderState";
import { buildControlCommand, homeWorksLabel, observatoryArrivalState } from "./controls";
import { buildObservatoryFrame } from "./frame";
import { HoldIntentTracker } from "./HoldIntentTracker";
import { type PowerSource, powerSourceChoices } from "./power";

const bay: BayState = {
  operated: false,
  revision: 4,
  operator: null,
  leaseUntil: 0,
  holdAt: 0,
  latchUntil: 0,
  bypassAt: 0,
  braces: [false, false],
  revealed: false,
  order: 0,
  ordered: false,
  carrier: null,
  fitted: false,
};
/**
 * One revision above the idle bay, because the tracker takes a hold for its own only when the
 * revision has passed that of the request.
 */
const held = { ...bay, operator: "me", holdAt: 100, revision: 5 };
const encounter: ObservatoryEncounter = {
  id: "e",
  contentVersion: 4,
  fixtureDigest: "",
  seed: 0,
  band: "solo",
  stage: 0,
  closed: false,
  bays: [bay],
  finale: bay,
  effect: { kind: "none", serial: 0, at: 0 },
};
/**
 * The same lever serves as bay 0 and as the finale, so both "lever-0" and "release-final" find it.
 */
const stateWith = (lever: BayState) => ({ you: { id: "me" }, encounter: { bays: [lever], finale: lever } });
const lever = { id: "lever-0", action: "HOLD" };

test("a control says what would happen to it, as the player saw it", () => {
  const operationOf = (target: { id: string; action: string }, state = bay) =>
    buildControlCommand(stateWith(state), target)?.operation;
  expect([
    operationOf(lever),
    operationOf(lever, held),
    operationOf({ id: "release-final", action: "RELEASE" }),
  ]).toEqual(["START", "STOP", "PRESS"]);
  // The id names bay 3, and the state has just bay 0.
  expect(buildControlCommand(stateWith(bay), { id: "switch-3-1", action: "PRESS" })).toBeUndefined();
});

test("whoever lets go before the server knows of the hold has its end sent once", () => {
  const tracker = new HoldIntentTracker();
  expect(tracker.request(stateWith(bay), lever, "START", 0)).toMatchObject({
    operation: "START",
    revision: 4,
  });
  // The server still shows revision 4 and no holder, so nothing can be sent yet; the tracker notes
  // the release.
  expect(tracker.request(stateWith(bay), lever, "STOP", 50)).toBeUndefined();
  const stop = tracker.reconcile(stateWith(held), 200)!;
  expect(stop).toEqual({ target_id: "lever-0", operation: "STOP", revision: 5 });
  // Marks revision 5 as ended. Without this call the next reconcile would answer the same STOP
  // again.
  tracker.queued(stop, true);
  expect(tracker.reconcile(stateWith(held), 220)).toBeUndefined();
  // The hold is the same, with holdAt 100, but a STOP for revision 5 no longer fits the bay, so
  // one for 6 is due.
  expect(tracker.reconcile(stateWith({ ...held, revision: 6 }), 240)).toMatchObject({ revision: 6 });
  // A hold that was seen and is now gone clears the intent, which lets the next request start
  // anew.
  tracker.reconcile(stateWith(bay), 260);
  expect(tracker.request(stateWith(bay), lever, undefined, 280)).toMatchObject({ operation: "START" });
});

test("a hold that was not sent, or that never shows, is forgotten", () => {
  const tracker = new HoldIntentTracker();
  const start = tracker.request(stateWith(bay), lever, "START", 0)!;
  // An intent is already waiting, so a second START gives no command.
  expect(tracker.request(stateWith(bay), lever, "START", 10)).toBeUndefined();
  tracker.queued(start, false);
  expect(tracker.request(stateWith(bay), lever, "START", 20)).toBeDefined();
  // The request was made at 20, so exactly 5000 ms have passed. The intent ends only after more
  // than that, and the START at 5021 is still refused.
  tracker.reconcile(stateWith(bay), 5020);
  expect(tracker.request(stateWith(bay), lever, "START", 5021)).toBeUndefined();
  // Now 5002 ms have passed and the intent is dropped.
  tracker.reconcile(stateWith(bay), 5022);
  expect(tracker.request(stateWith(bay), lever, "START", 5023)).toBeDefined();
});

test("the hold of another page can be ended here", () => {
  const tracker = new HoldIntentTracker();
  // The tracker has no intent of its own here. It makes one at revision 4, one below the bay's, so
  // that the hold at 5 counts as shown and the STOP comes at once.
  expect(tracker.request(stateWith(held), lever, undefined, 0)).toMatchObject({
    operation: "STOP",
    revision: 5,
  });
});

const source = (affinity: string, more: Partial<PowerSource> = {}): PowerSource => ({
  kind: "home",
  controllerId: "me",
  channel: 0,
  affinity,
  branch: "base",
  ...more,
});
const relay = (affinity: string) => source(affinity, { kind: "relay", controllerId: "friend" });

test.each([
  ["alone", [source("Grove")], {}, { apparatusRoles: ["Gale"], apparatusAvailable: false }],
  [
    "with a relay for the rest",
    [source("Grove"), relay("Gale")],
    {},
    { apparatusRoles: [], apparatusAvailable: true },
  ],
  [
    "at a specialist's place",
    [source("Grove")],
    { specialist: { family: "Grove", branch: "depth" } },
    { ownChoices: [] },
  ],
  [
    "over a channel lent for something else",
    [source("Grove", { channel: 1, permissionId: "p" })],
    {},
    { ownsHome: false },
  ],
])("somebody offers power %s", (_, powerSources, target, expected) => {
  // The permission is for "other" while the test asks about "instrument"; the last case depends on
  // that difference.
  const state = {
    you: { id: "me" },
    powerSources,
    contributionPermissions: [{ id: "p", targetId: "other" }],
  };
  const wanted = ["Grove", "Gale"];
  expect(powerSourceChoices(state, wanted, wanted, { id: "instrument", ...target })).toMatchObject(expected);
});

test("a crew that arrives on the terrace has begun nothing yet", () => {
  const tideFlow = { irrigation: 0, lift: 0, regulator: 0, irrigationBrace: false, liftBrace: false };
  // The terrace begins between 1535 and 1536: this point is on it, and the one below, a unit less,
  // is not.
  expect(observatoryArrivalState({ ...encounter, tideFlow }, { x: 0, y: 1536 })).toEqual({
    atArrivalTerrace: true,
    hasObservatoryProgress: false,
  });
  const moved = { ...encounter, tideFlow: { ...tideFlow, lift: 1 } };
  expect(observatoryArrivalState(moved, { x: 0, y: 1535 })).toEqual({
    atArrivalTerrace: false,
    hasObservatoryProgress: true,
  });
  // A closed encounter has no progress to give up, although its lift has moved. Without a position
  // the crew is not on the terrace either.
  expect(observatoryArrivalState({ ...moved, closed: true }).hasObservatoryProgress).toBe(false);
});

test("the works of a home are named", () => {
  const works = [
    { family: "Grove", branch: "base" },
    { family: "Glow", branch: "depth" },
  ];
  expect(homeWorksLabel({ homeWorks: works })).toBe("Grove + Glow depth fitted");
  // An empty list of works wins over the assembly; the heart is named only when the list is
  // absent.
  expect([
    homeWorksLabel({ homeWorks: [], assembly: { family: "Gale" } }),
    homeWorksLabel({ assembly: { family: "Gale" } }),
  ]).toEqual(["Home saved", "Gale heart"]);
});

const record: ObservatoryRenderRecord = {
  encounter,
  targets: [],
  activities: [],
  now: 50,
  reducedMotion: false,
  selectedTarget: "switch-0-1",
};

test("the observatory is told for every crew, with what is selected and pressed", () => {
  for (const band of GROUP_BANDS) {
    const frame = buildObservatoryFrame({ ...record, encounter: { ...encounter, band } });
    expect(frame.room).toMatchObject({ x: -32, z: -32, width: 32, height: 28 });
    expect(frame.stations.find(({ id }) => id === "relay-Glow")).toMatchObject({ x: 5, rootY: 0.55 });
  }
  const symbols = buildObservatoryFrame({
    ...record,
    encounter: { ...encounter, bays: [{ ...bay, revealed: true }] },
  });
  expect(symbols.bays[0].sequence.length).toBeGreaterThan(2);
  // The place of the symbol in this list is the number in the switch's id. With order 1, the first
  // switch of the sequence is the one pressed last.
  const first = ["Shell", "Wave", "Star"].indexOf(symbols.bays[0].sequence[0]);
  const id = `switch-0-${first}`;
  const pressed = buildObservatoryFrame({
    ...record,
    encounter: { ...encounter, bays: [{ ...bay, order: 1 }] },
    selectedTarget: id,
    targets: [
      { id, label: "Switch", x: 1024, y: 1040, action: "PRESS" },
      { id: "bench", x: 0, y: 0 },
    ],
  });
  // The pressed switch is aimed at lower: 1.407 - 0.04 * 2.8 = 1.295. The bench is no control of
  // the observatory and drops out.
  expect(pressed.targets).toEqual([
    {
      id,
      label: "Switch",
      action: "PRESS",
      x: 0,
      z: 1,
      selected: true,
      rootY: 1.12,
      modelScale: 2.8,
      pickY: expect.closeTo(1.295),
      pickZ: 0,
    },
  ]);
});

test("the lift raises its landing and what stands there", () => {
  const tideFlow = { irrigation: 0, lift: 2, regulator: 0, irrigationBrace: false, liftBrace: false };
  const frame = buildObservatoryFrame({
    ...record,
    encounter: { ...encounter, tideFlow },
    activities: [
      { targetId: "tide-lift:valve-1", status: "channeling" },
      { targetId: "tide-lift:crank", status: "waiting" },
    ],
    targets: [{ id: "tide-lift:return", x: 144, y: 1776 }],
  });
  // The valve loses its "-1", and the crank is left out because it is waiting, not channeling.
  expect(frame.tideFlow).toMatchObject({
    lift: 2,
    running: ["lift:valve"],
    controlPoints: { "lift:return": { y: 2.8 } },
  });
  // The raised ground at 2.8 plus 0.62 for the "return" part gives 3.42.
  expect(frame.targets[0]).toMatchObject({ rootY: 2.8, pickY: expect.closeTo(3.42) });
});

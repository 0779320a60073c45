/*
 * Checks what the guide reports and where the light stands, by playing alone on a made-up shore
 * and collecting what `onGuide` is given. The cases follow the order in which a subject is chosen:
 * the boat's goal under another's helm, then the selection, then the way asked for, then a
 * proposed door or boat. Some also press the use key or build the render state, to see that key,
 * light and guide agree.
 */
import { ANCHORAGES } from "@brindova/content/expeditions/passage";
import type { GameTarget } from "@brindova/protocol/gameState";
import { uuid } from "@brindova/protocol/testing/snapshots";
import { expect, test } from "vitest";
import { findCutterBerth } from "../../engine3d/frameRecords/cutter";
import type { GuideReport } from "../../scene/sceneModel";
import { SHORE, shoreSnapshot } from "../../scene/testing/shore";
import { pressUse } from "./atHand";
import { reportGuide } from "./guide";
import { buildRenderState } from "./renderState";
import { playAlone, targetAt } from "./testing/world";

const READY_TO_SAIL: object = {
  tutorial: { salvage: [0, 1, 2], relay: true, compass: true, complete: true },
  assembly: "Grove",
};

test("whoever can set out on a first voyage is shown to their boat, unless they look for something else", () => {
  const targets = [targetAt(640, { id: "coastal-skiff" }), targetAt(320, { id: "bench:1" })];
  // Starts a new world for each case, so that neither the time of the last report nor a remembered
  // place carries over.
  const shownTo = (you: object, selectedTarget: string | null = null) => {
    const { state, snapshot } = playAlone(shoreSnapshot({ game: { targets }, you }));
    const shown: unknown[] = [];
    Object.assign(state.model, {
      selectedTarget,
      onGuide: (guide: unknown) => shown.push(guide),
    });
    // Reports are made only when more than 200 ms have passed since the last, hence the time of
    // 1000.
    reportGuide(state, snapshot, snapshot.entities[0], 1000);
    return shown;
  };
  const tutorial = { salvage: [0, 1, 2], relay: true, compass: true, complete: true };
  const ready = { tutorial, assembly: "Grove" };
  // 640 units to the east come to 20 tiles, which is out of the boat's range.
  const toBoat = { id: "coastal-skiff", tiles: 20, near: false };
  expect(shownTo(ready)).toMatchObject([toBoat]);
  // A selection goes before the proposal, though the boat is still there to be proposed.
  expect(shownTo(ready, "bench:1")).toMatchObject([{ id: "bench:1" }]);
  // Both cases end the proposal, and with nothing selected the guide is given null, which is still
  // a report.
  expect(shownTo({ ...ready, observatoryLens: true })).toEqual([null]);
  expect(shownTo({ ...ready, tutorial: { ...tutorial, complete: false } })).toEqual([null]);
  // Nobody walks there from aboard.
  expect(shownTo({ skiff: SHORE }, "bench:1")).toMatchObject([{ travel: "Autopilot" }]);
});

/**
 * It never expires, so time plays no part in whether it can be crossed.
 */
const portalAt = (east: number) =>
  targetAt(east, { id: "home-portal:1:field", portal: { expiresAt: Infinity, approach: SHORE } as never });

// The boat lies 40 units away in each row. A bench at 20 is nearer and takes the key from it,
// unless the boat was chosen. A door at 50 takes the key although it is farther, because an open
// door at hand goes before what is merely proposed. A portal 100 away is still near for the guide,
// but it isn't crossed from there, chosen or not.
test.each<[string, { selectedTarget?: string }, GameTarget[], boolean]>([
  ["the boat alone", {}, [], true],
  ["the boat behind a bench", {}, [targetAt(20, { id: "bench:1" })], false],
  [
    "the chosen boat behind a bench",
    { selectedTarget: "coastal-skiff" },
    [targetAt(20, { id: "bench:1" })],
    true,
  ],
  ["the boat before a door", {}, [targetAt(50, { id: "world-cabin:1", action: "ENTER" })], false],
  ["the chosen portal right here", { selectedTarget: "home-portal:1:field" }, [portalAt(0)], true],
  [
    "the chosen portal some steps behind a bench",
    { selectedTarget: "home-portal:1:field" },
    [targetAt(20, { id: "bench:1" }), portalAt(100)],
    false,
  ],
])("the guide names the use key where that means what it shows: %s", (_, wish, others, isByKey) => {
  const tutorial = { salvage: [0, 1, 2], relay: true, compass: true, complete: true };
  const boat = targetAt(40, { id: "coastal-skiff", action: "BOARD_SKIFF" });
  const { state, snapshot, sent } = playAlone(
    shoreSnapshot({ game: { targets: [boat, ...others] }, you: { tutorial, assembly: "Grove" } as never }),
  );
  const shown: unknown[] = [];
  Object.assign(state.model, { ...wish, onGuide: (guide: unknown) => shown.push(guide) });
  reportGuide(state, snapshot, snapshot.entities[0], 1000);
  // Without a choice the guide proposes the boat, since this player can set out on a first voyage.
  const id = wish.selectedTarget ?? boat.id;
  expect(shown).toMatchObject([{ id, near: true, isByKey }]);
  // Presses the key for real: where the guide doesn't name it, the first of the others must be
  // what gets used.
  pressUse(state);
  expect(sent).toEqual([["INTERACT_START", { target_id: isByKey ? id : others[0].id }]]);
});

test("beside the landing the guide points at the boat on the water, not at the beach underfoot", () => {
  // One unit away the player all but stands on the boarding place, so a direction to it would tell
  // nothing.
  const boat = targetAt(1, { id: "coastal-skiff", action: "BOARD_SKIFF" });
  const { state, snapshot } = playAlone(shoreSnapshot({ game: { targets: [boat] }, you: READY_TO_SAIL }));
  const shown: GuideReport[] = [];
  Object.assign(state.model, { onGuide: (guide: GuideReport) => shown.push(guide) });
  const own = snapshot.entities[0];
  reportGuide(state, snapshot, own, 1000);
  // The distance is measured to the boarding place, but once near, the way leads to the berth. The
  // test needs a berth here, or it fails on reading its place.
  const berth = findCutterBerth(boat.x, boat.y)!;
  expect(shown).toMatchObject([{ near: true, way: { x: berth.x - own.x, y: berth.y - own.y } }]);
});

test("a passenger who has tapped one isle is shown to the one that the boat goes to", () => {
  const { OBSERVATORY: here, HANGING_GARDEN: there } = ANCHORAGES;
  // The label must be the anchorage's name, because the goal is found by comparing labels with the
  // isle that the helm names.
  const gate = (destination: keyof typeof ANCHORAGES) =>
    targetAt(0, {
      ...ANCHORAGES[destination],
      id: destination,
      label: ANCHORAGES[destination].name,
      destination,
    });
  const shownTo = (status: string) => {
    const autopilot = { status, targetX: there.x, targetY: there.y };
    const { state, snapshot } = playAlone(
      shoreSnapshot({
        game: {
          targets: [gate("OBSERVATORY"), gate("HANGING_GARDEN")],
          navigation: { permitted: false, operatorId: uuid(7), autopilot },
        } as never,
        you: { skiff: { x: here.x, y: here.y } } as never,
      }),
    );
    // The operator named in the navigation joins the flotilla, so that somebody other than the
    // player is at the helm.
    snapshot.game.flotillas[0].members.push({ accountId: uuid(7), username: "mira" } as never);
    const shown: unknown[] = [];
    const onGuide = (guide: unknown) => shown.push(guide);
    Object.assign(state.model, { selectedTarget: "OBSERVATORY", onGuide });
    reportGuide(state, snapshot, snapshot.entities[0], 1000);
    return shown;
  };
  // The tapped isle is `OBSERVATORY`, but under way the helm's goal replaces it.
  expect(shownTo("sailing")).toMatchObject([{ label: there.name }]);
  // Null and not the tapped isle: while another has the helm, the guide doesn't fall back on the
  // selection when no goal is found.
  expect(shownTo("arrived")).toEqual([null]);
});

test("whoever has a new house is shown to its door, to mount a heart there", () => {
  const wayOf = (assembly: string | null, away = 640) => {
    const door = targetAt(away, { id: `world-cabin:${uuid(1)}`, action: "ENTER" });
    // The door is looked up as `world-cabin:` with this `structureId`, so both must carry the same
    // id.
    const homeLocation = { x: door.x, y: door.y, structureId: uuid(1) };
    const you: object = { homeBuilt: true, homeLocation, assembly };
    const { state, snapshot } = playAlone(shoreSnapshot({ game: { targets: [door] }, you }));
    const shown: unknown[] = [];
    Object.assign(state.model, { onGuide: (guide: unknown) => shown.push(guide) });
    reportGuide(state, snapshot, snapshot.entities[0], 1000);
    const own = { point: SHORE, direction: { x: 0, y: 0 } };
    // Returns the guide's subject and the light's together, as both should lead to the same house.
    return [shown[0], buildRenderState(state, snapshot, own, 0).resourceFocusId];
  };
  // The guide keeps the door's full id, while the light takes the bare id of the building.
  expect(wayOf(null)).toMatchObject([{ id: `world-cabin:${uuid(1)}`, tiles: 20, near: false }, uuid(1)]);
  // At 48 units the player stands at the door already, and without an assembly no boat is proposed
  // in its place.
  expect(wayOf(null, 48)).toEqual([null, null]);
  expect(wayOf("Grove")).toEqual([null, null]);
});

test("the way that somebody asked for lasts while they tap other things, look away and visit a house", () => {
  const targets = [targetAt(640, { id: "coastal-skiff" }), targetAt(960, { id: "world-cabin:1" })];
  const { state, snapshot } = playAlone(shoreSnapshot({ game: { targets }, you: READY_TO_SAIL }));
  const shown: unknown[] = [];
  const house = "world-cabin:1";
  const onGuide = (guide: unknown) => shown.push(guide);
  Object.assign(state.model, { selectedTarget: house, guidedTo: house, onGuide });
  let time = 0;
  const shownNow = (game: object = {}) => {
    // Moves past the 200 ms between reports; otherwise `shown.at(-1)` would be the report before.
    time += 1000;
    const now = { ...snapshot, game: { ...snapshot.game, ...game } };
    reportGuide(state, now, snapshot.entities[0], time);
    return shown.at(-1);
  };
  const toHouse = { id: "world-cabin:1", tiles: 30 };
  // This report also stores the house as the remembered place, on which the next one depends.
  expect(shownNow()).toMatchObject(toHouse);
  // The house is gone from the targets, and the remembered place still goes before the boat that
  // could be proposed.
  expect(shownNow({ targets: [targets[0]] })).toMatchObject(toHouse);
  // Indoors the remembered place isn't used, but it isn't forgotten either.
  expect(shownNow({ targets: [], you: { ...snapshot.game.you, surface: {} } })).toBeNull();
  // A new selection is shown first and leaves `guidedTo` as it was, so clearing it brings the
  // house back.
  state.model.selectedTarget = "coastal-skiff";
  expect(shownNow()).toMatchObject({ id: "coastal-skiff" });
  state.model.selectedTarget = null;
  expect(shownNow()).toMatchObject(toHouse);
});

test("a light stands over what one looks for, or over the building that one is led to", () => {
  const { state, snapshot } = playAlone();
  const own = { point: SHORE, direction: { x: 0, y: 0 } };
  const litPlace = (asked: object) => {
    // Both fields are reset before each case, so that one case's light can't stay on in the next.
    Object.assign(state.model, { resourceFocusId: undefined, guidedTo: null, ...asked });
    return buildRenderState(state, snapshot, own, 0).resourceFocusId;
  };
  const [tree, shop] = ["coastal-salvage:3:1:2:0", uuid(1)];
  expect(litPlace({})).toBeNull();
  expect(litPlace({ guidedTo: tree })).toBe(tree);
  // A machine's id is cut down to that of the building it stands in, while the tree's id above is
  // used whole.
  expect(litPlace({ guidedTo: `machine:${shop}:SAW` })).toBe(shop);
  // What one looks for goes before where one is led.
  expect(litPlace({ guidedTo: shop, resourceFocusId: tree })).toBe(tree);

  const targets = [targetAt(640, { id: "coastal-skiff" })];
  const sailor = playAlone(shoreSnapshot({ game: { targets }, you: READY_TO_SAIL }));
  const lit = () => buildRenderState(sailor.state, sailor.snapshot, own, 0).resourceFocusId;
  // With nothing asked for, the light stands over the boat that the guide would propose.
  expect(lit()).toBe("coastal-skiff");
  // Closing the guide to a place puts out its light too.
  sailor.state.model.declinedPlaces = new Set(["coastal-skiff"]);
  expect(lit()).toBeNull();
});

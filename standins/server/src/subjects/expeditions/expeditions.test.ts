/*
 * Plays whole expeditions through the same commands a client sends and checks what each player
 * then sees. The helpers build on each other: a captain is made ready, a crew sails out or is put
 * straight into a site, and players are set beside a target before they use it. State lives in one
 * world per test, and results are read back from a player's own view more often than from the
 * record. Time stands still until a test moves it, so the order of actions and waits is part of
 * what is checked. Where a puzzle depends on a seed, the tests build the same fixture from the
 * seed in the view instead of fixing an answer.
 */
import { hangingGardenFixture } from "@brindova/content/expeditions/hanging-garden";
import { lanternShoalFixture } from "@brindova/content/expeditions/lantern-shoal";
import { observatoryFixture } from "@brindova/content/expeditions/observatory";
import {
  STONE_LANE_LAYOUTS,
  TIDE_LIFT_RETURN_CELL,
} from "@brindova/content/expeditions/observatory-controls";
import { ANCHORAGES } from "@brindova/content/expeditions/passage";
import type { CellPoint } from "@brindova/content/expeditions/types";
import type { Inventory } from "@brindova/content/items/types";
import { MILESTONE_SCROLLS } from "@brindova/content/scrolls/catalog";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import type { CommandResult } from "@brindova/protocol/messages";
import { clearOfAdventureSite } from "@brindova/rules/game/adventure-sites";
import { structureDoor } from "@brindova/rules/game/collision";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { act, ask, emptyWorld, join, pass, restarted, seen, stand } from "../../testing/worlds";
import { movePlayer } from "../../world/movement";
import type { LivePlayer } from "../../world/players";
import { snapshotFor } from "../../world/view";
import type { World } from "../../world/World";
import { joinCrew } from "../crew/crews";
import { fitHeart } from "../firstSteps/heart";
import { join as joinGuild, newGuild } from "../guilds/membership";
import { raise } from "../headStart";
import { advance, beginExpedition, freeSpot, keep } from "./expedition";

// With fake timers Date.now stands still too, so deadlines such as cooldownUntil can be compared
// exactly, and waits of several seconds are under the test's control.
beforeEach(() => {
  vi.useFakeTimers();
});
// Real timers come back even after a failed test, so the fake clock does not leak into the next
// one.
afterEach(() => {
  vi.useRealTimers();
});

/**
 * Every captain's record points to this one object, not to a copy. Code that changed it in place
 * would alter it for the other captains and for later tests.
 */
const COMPASS = { salvage: [0, 1, 2], relay: true, compass: true, complete: true };

/**
 * Joins a player, marks the tutorial as complete, raises them to "CABIN" and leaves them on the
 * spot of the skiff. The order counts, because the skiff is looked up in the player's view only
 * after both changes to their progress.
 */
function captain(world: World, name: string): LivePlayer {
  const player = join(world, name);
  player.record.tutorial = COMPASS;
  raise(world, player, "CABIN");
  const launch = seen(world, player).targets.find(({ id }) => id === "coastal-skiff");
  // If the skiff is not offered, the player lands at 0, 0 without an error here, and the fault
  // shows only when a later command is refused.
  player.record.position = { x: launch?.x ?? 0, y: launch?.y ?? 0 };
  return player;
}

/**
 * Only the status is compared, so other fields of the result, such as a message, may hold
 * anything.
 */
function done(result: CommandResult): void {
  expect(result).toMatchObject({ status: "ok" });
}

/** Out to the Observatory and through its door. */
function sailOut(world: World, crew: readonly LivePlayer[]): void {
  sailTo(world, crew, "OBSERVATORY");
  for (const mate of crew) done(use(world, mate, "observatory-door"));
}

/**
 * Brings a crew from the shore into the expedition's room. The first of the crew leads: they
 * steer, propose and make the transfer, while the others only board and say that they are ready.
 * Nobody is walked to the skiff here; captain has left each player on its spot.
 */
function sailTo(world: World, crew: readonly LivePlayer[], destination: keyof typeof ANCHORAGES): void {
  const [leader] = crew;
  for (const mate of crew) done(act(world, mate, "INTERACT_START", { target_id: "coastal-skiff" }));
  const { x, y } = ANCHORAGES[destination];
  // Called twice with the same arguments. The first call must fail because the skiff is still away
  // from the anchorage, and the second succeeds after the autopilot has arrived.
  const propose = () => act(world, leader, "DESTINATION_PROPOSE", { destination });
  expect(propose().code).toBe("OUT_OF_REACH");
  done(act(world, leader, "AUTOPILOT_SET", { target_x: x, target_y: y }));
  // The wait has to cover the trip to whichever anchorage is asked for. One that takes longer than
  // 10.5 seconds fails at the expectation below, not at the proposal.
  pass(world, 10_500);
  expect(seen(world, leader)).toMatchObject({
    you: { skiff: { x, y } },
    navigation: { autopilot: { status: "arrived" } },
  });
  done(propose());
  // The id comes from the leader's view after the proposal was accepted. For a crew of one the
  // loop below has no rounds, so the id goes unused.
  const proposal_id = seen(world, leader).flotillas[0].proposal?.id ?? "";
  for (const mate of crew.slice(1)) done(act(world, mate, "DESTINATION_READY", { proposal_id }));
  done(act(world, leader, "ROOM_TRANSFER", {}));
}

/**
 * Sets the position directly, without any movement in between. It throws when the target is not in
 * the player's view, and tests rely on that to show that something is no longer offered.
 */
function goTo(world: World, player: LivePlayer, id: string): void {
  const target = seen(world, player).targets.find((one) => one.id === id);
  if (!target) throw new Error(`${id} is not offered.`);
  player.record.position = { x: target.x, y: target.y };
}

function use(world: World, player: LivePlayer, target_id: string): CommandResult {
  goTo(world, player, target_id);
  return act(world, player, "INTERACT_START", { target_id });
}

/**
 * Sends an Observatory command with the revision of the lever it belongs to. The revision is read
 * just before sending, because an earlier press, also one by a friend, may have changed it.
 */
function control(
  world: World,
  player: LivePlayer,
  target_id: string,
  operation: "PRESS" | "START" | "STOP" = "PRESS",
): CommandResult {
  goTo(world, player, target_id);
  const { encounter } = seen(world, player);
  // The second part of the id is the bay: "switch-1-2" splits into "switch", "1" and "2", so
  // bays[1] is taken. An id such as "ratchet-final" has no number there and is caught first by its
  // ending.
  const lever = target_id.endsWith("-final")
    ? encounter?.finale
    : encounter?.bays[Number(target_id.split("-")[1])];
  return act(world, player, "OBSERVATORY_CONTROL", { target_id, operation, revision: lever?.revision ?? 0 });
}

/**
 * Solves the stars of one bay. The clue is read first, then the fixture for the same seed and band
 * gives the order: a sequence of 2, 0, 1 at bay 1 presses switch-1-2, switch-1-0 and switch-1-1.
 * Each press goes through control and so carries a fresh revision.
 */
function readStars(world: World, player: LivePlayer, bay: number): void {
  done(control(world, player, `clue-${bay}`));
  const { seed = 0, band = "" } = seen(world, player).encounter ?? {};
  for (const symbol of observatoryFixture(seed, band).sequences[bay]) {
    done(control(world, player, `switch-${bay}-${symbol}`));
  }
}

/** Alone, with the ratchet. */
function runLever(world: World, player: LivePlayer, name: number | "final"): void {
  // The ratchet stands in for a second player who would hold the lever. The bypass is refused
  // until the lever is charged, which 1000 ms are too short for and 3000 ms are enough, and the
  // release needs the bypass to have been open for a while. Swapping the steps or shortening the
  // waits makes one of them fail.
  done(control(world, player, `ratchet-${name}`));
  pass(world, 3000);
  done(control(world, player, `bypass-${name}`));
  pass(world, 2500);
  done(control(world, player, `release-${name}`));
}

test("one player opens the sky, comes home with the lens, and has a story to conclude", () => {
  const world = emptyWorld();
  const mara = captain(world, "mara");
  done(act(world, mara, "QUEST_ACCEPT", { quest_id: "closed-sky" }));
  // Holds the position object itself. goTo puts a new object in the record instead of changing the
  // old one, so the landing place can still be compared at the end.
  const shore = mara.record.position;
  sailOut(world, [mara]);
  // The stars of bay 0 are still unread, so its lever must refuse to move.
  expect(control(world, mara, "ratchet-0").message).toBe("Press the stars in their order first.");
  readStars(world, mara, 0);
  runLever(world, mara, 0);
  done(control(world, mara, "coupling-0"));
  done(control(world, mara, "socket-0"));
  // For a player alone, bay 0 is enough to reach stage 2, and the final lever can follow at once.
  expect(seen(world, mara).encounter?.stage).toBe(2);
  runLever(world, mara, "final");
  // Each apparatus gets its 2100 ms before the next is begun, since a second one is refused while
  // the first is still being attuned.
  for (const affinity of ["Grove", "Gale", "Glow"]) {
    done(use(world, mara, `relay-${affinity}`));
    pass(world, 2100);
  }
  goTo(world, mara, "instrument");
  // Plain numbers are copied out before the reward, so the later changes to charStats do not touch
  // them.
  const { level, coins } = mara.record.charStats;
  // With use_relay the three attuned apparatus supply the power, so nothing is missing and the
  // channeling starts without waiting for a friend.
  const wake = { target_id: "instrument", power: "Wakeglass", use_relay: true } as const;
  done(act(world, mara, "INTERACT_START", wake));
  expect(seen(world, mara).activities[0]).toMatchObject({ status: "channeling", missing: [] });
  pass(world, 3100);
  expect(seen(world, mara)).toMatchObject({
    encounter: { closed: true },
    you: {
      observatoryLens: true,
      cultivation: { patterns: ["coral-bell"] },
      knowledge: { milestoneScrollIds: ["OBSERVATORY_FIRST_COMPLETE"] },
    },
  });
  expect(mara.record.charStats.coins).toBe(coins + 100);
  expect(mara.record.charStats.level).toBeGreaterThan(level);
  done(act(world, mara, "EXPEDITION_LEAVE", {}));
  expect(mara.record.position).toEqual(shore);
  expect(world.record.expeditions).toEqual({});
  // The revision is asked for again on each call, so that conclude does not send the one from
  // before choose. It reads records[0] and therefore counts on the closed-sky quest being the
  // first record.
  const write = (action: "choose" | "conclude", line = {}) => {
    const { records } = ask<{ records: { revision: number }[] }>(world, mara, "GET /v1/quests");
    const expected_revision = records[0].revision;
    return act(world, mara, "QUEST_UPDATE", { quest_id: "closed-sky", action, expected_revision, ...line });
  };
  done(write("choose", { objective_id: "interpret-reading", choice_id: "people" }));
  done(write("conclude"));
});

test("a heart that waits at the star instrument is joined by the apparatus that a friend attunes", () => {
  const world = emptyWorld();
  const [mara, jonas] = [captain(world, "mara"), captain(world, "jonas")];
  const house = world.homeOf(mara.account.id)!;
  // Turns cells into position units at 32 to the cell. A house at cell 10, 5 gives x = 11.5 * 32 =
  // 368 and y = 9 * 32 = 288.
  mara.record.position = { x: (house.x + 1.5) * 32, y: (house.y + 4) * 32 };
  const heart = { template_id: "GROVE_HEART", cell_x: 6, cell_y: 1, rotation: 0 } as const;
  done(act(world, mara, "BUILD_PLACE", { ...heart, island_id: mara.record.homeId }));
  beginExpedition(world, [mara, jonas], "OBSERVATORY");
  const [site] = Object.values(world.record.expeditions);
  const { encounter } = site;
  // Marks the final lever as already operated, which spares the test the stars and levers. The
  // spreads keep the rest of the site and of the encounter as they were.
  keep(world, { ...site, encounter: { ...encounter, finale: { ...encounter.finale, operated: true } } });
  goTo(world, mara, "instrument");
  // Read after the heart was placed, so that the source names the assembly as it stands with the
  // heart in it.
  const { revision } = mara.record.assembly!;
  const source = { structure_id: house.id, channel: 0, revision } as const;
  done(act(world, mara, "INTERACT_START", { target_id: "instrument", power: "Wakeglass", source }));
  expect(jonas.notice?.text).toContain("waits for Gale and Glow");
  const activity = () => seen(world, jonas).activities[0];
  for (const affinity of ["Gale", "Glow"]) {
    // Holds in both rounds. After Gale alone is attuned the list still names Gale and Glow; it
    // becomes empty only when the second one is done as well.
    expect(activity()).toMatchObject({ status: "waiting", missing: ["Gale", "Glow"] });
    done(use(world, jonas, `relay-${affinity}`));
    pass(world, 2100);
  }
  expect(activity()).toMatchObject({ status: "channeling", missing: [] });
  pass(world, 3100);
  expect(seen(world, jonas)).toMatchObject({ encounter: { closed: true }, you: { observatoryLens: true } });
});

test("whoever has no line at the last moment is rewarded too, and what finds no room waits for them", () => {
  const world = emptyWorld();
  const [mara, jonas] = [captain(world, "mara"), captain(world, "jonas")];
  beginExpedition(world, [mara, jonas], "OBSERVATORY");
  const { bag, houseStorage } = jonas.record;
  // Returns a copy in which each slot holds a spyglass, so there is no slot left for a reward. The
  // number of slots stays that of the original.
  const full = <Kept extends { slots: Inventory["slots"] }>(kept: Kept) => {
    return { ...kept, slots: kept.slots.map(() => ({ itemId: "SPYGLASS", qty: 1 }) as const) };
  };
  Object.assign(jonas.record, { bag: full(bag), houseStorage: full(houseStorage) });
  // jonas has to be gone before the site is closed below, otherwise he would be rewarded with his
  // line open.
  world.leave(jonas.account.id);
  const [site] = Object.values(world.record.expeditions);
  advance(world, site, { encounter: { ...site.encounter, closed: true } });
  expect(seen(world, mara).you.observatoryLens).toBe(true);
  // The world is started anew before jonas returns, so his lens, the waiting scroll and the letter
  // must all have been kept in the record and not only in memory.
  const next = restarted(world);
  const { you } = seen(next, next.enter(jonas.account));
  expect(you).toMatchObject({
    observatoryLens: true,
    pendingClaims: [{ items: [{ itemId: MILESTONE_SCROLLS.OBSERVATORY_FIRST_COMPLETE, qty: 1 }] }],
  });
  const [letter] = next.record.mail;
  expect(letter).toMatchObject({ recipientId: jonas.account.id, body: expect.stringContaining("Pending") });
});

test("whose page is silent at the last moment hears of the reward once it is back, and nobody else does again", () => {
  const world = emptyWorld();
  const [mara, jonas, lio] = [captain(world, "mara"), captain(world, "jonas"), captain(world, "lio")];
  beginExpedition(world, [mara, jonas, lio], "LANTERN_SHOAL");
  const [site] = Object.values(world.record.expeditions);
  advance(world, site, { encounter: { ...site.encounter, closed: true } });
  // Only mara is active in the 11 seconds after the end. lio becomes active after them and must
  // get his news without entering again, while jonas stays silent until he is let in anew below.
  stand(world, mara, 11_000);
  // Put in place after the 11 seconds, so the spy counts only what lio is sent from here on.
  lio.send = vi.fn();
  stand(world, lio, 4000);
  expect(lio.send, "the line has only rested").toHaveBeenCalledOnce();
  const heard = [mara, jonas].map(({ account }) => {
    world.leave(account.id);
    const send = vi.fn();
    // The spy is set once enter has returned, so anything sent during the entering itself is not
    // counted. mara must then hear nothing more, and jonas must hear of the reward exactly once.
    world.enter(account).send = send;
    pass(world, 5000);
    return send.mock.calls.map(([{ summary }]) => summary);
  });
  expect(heard).toEqual([[], [expect.stringContaining("+500 XP, +100 Crowns")]]);
});

test("a second apparatus does not undo the one that is being attuned", () => {
  const world = emptyWorld();
  const mara = captain(world, "mara");
  sailOut(world, [mara]);
  done(use(world, mara, "relay-Grove"));
  expect(use(world, mara, "relay-Gale").message).toBe("Wait for the current action to finish.");
  pass(world, 2100);
  // The refused Gale must leave no trace: Grove finishes, and only Grove is in the list. Gale can
  // be begun right after that.
  expect(seen(world, mara).encounter?.relays).toEqual(["Grove"]);
  done(use(world, mara, "relay-Gale"));
});

test("whoever walks away from an apparatus hears that it is not attuned", () => {
  const world = emptyWorld();
  const mara = captain(world, "mara");
  sailOut(world, [mara]);
  done(use(world, mara, "relay-Grove"));
  const { room: room_id, acknowledgedInput } = mara;
  const step = { v: 1, type: "input", dx: 0, dy: 100, room_id, room_epoch: world.epoch } as const;
  // The step carries the next number after the last acknowledged input, together with the current
  // room and epoch, so it belongs to the running session.
  movePlayer(world, mara, { ...step, seq: acknowledgedInput + 1 });
  expect(mara.notice?.text).toContain("The attuning stopped.");
  // Waits out the full attuning time, to show that the stopped attuning does not finish later
  // after all.
  pass(world, 2100);
  expect(seen(world, mara).encounter?.relays).toEqual([]);
});

const apart = ({ record: { position: a } }: LivePlayer, { record: { position: b } }: LivePlayer) =>
  Math.hypot(a.x - b.x, a.y - b.y);

test("two at one lever: who lets go too early lets the pressure fall", () => {
  const world = emptyWorld();
  const [mara, jonas] = [captain(world, "mara"), captain(world, "jonas")];
  act(world, mara, "DOCK_INVITE", { account_id: jonas.account.id });
  // The two dock before they sail, so that one proposal by mara covers jonas too.
  done(act(world, jonas, "DOCK_ACCEPT", { invite_id: seen(world, jonas).invites[0].id }));
  sailTo(world, [mara, jonas], "OBSERVATORY");
  // Checked on arrival and again behind the door, so that a crew is not put on one spot in either
  // place.
  expect(apart(mara, jonas)).toBeGreaterThan(20);
  for (const mate of [mara, jonas]) done(use(world, mate, "observatory-door"));
  expect(apart(mara, jonas)).toBeGreaterThan(20);
  // Bay 1 is solved before bay 0 on purpose: its stars hold, but its lever must still wait for the
  // first bay, and the message has to name that bay.
  readStars(world, jonas, 1);
  const { seed = 0 } = seen(world, mara).encounter ?? {};
  const [first] = observatoryFixture(seed, "small").bayNames;
  const { reason } = seen(world, jonas).encounter?.effect ?? {};
  expect(reason, "no call to a lever that does not move yet").toBe(
    `The order holds. ${first} must run first.`,
  );
  expect(control(world, jonas, "ratchet-1").message).toBe(`${first} must run first.`);
  readStars(world, jonas, 0);
  const bay = () => seen(world, mara).encounter?.bays[0];
  done(control(world, mara, "lever-0", "START"));
  expect(seen(world, jonas).encounter?.effect.reason, "no name without news").toBe("");
  pass(world, 1000);
  expect(control(world, jonas, "bypass-0").message).toBe("Wait until the lever is charged.");
  pass(world, 2000);
  done(control(world, jonas, "bypass-0"));
  done(control(world, mara, "lever-0", "STOP"));
  // Letting go before the release sets both the hold and the bypass back to 0, so the next attempt
  // has to charge from the start.
  expect(bay()).toMatchObject({ holdAt: 0, bypassAt: 0, operated: false });

  done(control(world, mara, "lever-0", "START"));
  pass(world, 3000);
  // The ratchet is set while mara still holds the charged lever and keeps its pressure. That is
  // why jonas can open the bypass below without another 3000 ms.
  done(control(world, mara, "ratchet-0"));
  expect(bay()?.latchUntil, "the ratchet takes it over with its pressure").toBeGreaterThan(0);
  expect(control(world, jonas, "ratchet-0").message).toBe("Open the bypass first.");
  done(control(world, jonas, "bypass-0"));
  pass(world, 2100);
  done(control(world, jonas, "release-0"));
  expect(bay()?.operated).toBe(true);
  done(control(world, jonas, "coupling-0"));
  expect(bay()?.carrier).toBe(jonas.account.id);
  world.leave(jonas.account.id);
  // A lost connection does not free the load at once; the wait lets the world notice that the
  // carrier has gone.
  pass(world, 1100);
  expect(bay()?.carrier).toBeNull();
});

test("nobody undoes the stars of a friend, and who presses a wrong one is named at the same bay only", () => {
  const world = emptyWorld();
  const [mara, jonas] = [captain(world, "mara"), captain(world, "jonas")];
  beginExpedition(world, [mara, jonas], "OBSERVATORY");
  const reason = (player: LivePlayer) => seen(world, player).encounter?.effect.reason;
  done(control(world, mara, "clue-0"));
  const [first, second] = observatoryFixture(seen(world, mara).encounter!.seed, "small").sequences[0];
  const press = (player: LivePlayer, star: number) => done(control(world, player, `switch-0-${star}`));
  press(jonas, first);
  // A star that already shines is accepted as a press but changes nothing, whoever lit it.
  press(mara, first);
  expect(reason(mara)).toMatch(/shines already/);
  goTo(world, jonas, "clue-1");
  // The three stars are 0, 1 and 2 and add up to 3, so this gives the one that is neither first
  // nor second: with 2 and 0 it is 3 - 2 - 0 = 1.
  press(mara, 3 - first - second);
  expect([reason(mara), reason(jonas)]).toEqual([expect.stringMatching(/turn yet. The board/), ""]);
  goTo(world, jonas, "clue-0");
  expect(reason(jonas)).toBe(`mara · ${reason(mara)}`);
  // Neither the repeated star nor the wrong one moves the order, which still counts only the one
  // right press by jonas.
  expect(seen(world, mara).encounter?.bays[0].order).toBe(1);
});

test("whoever arrives where no ground is clear still arrives", () => {
  const world = emptyWorld();
  beginExpedition(world, [captain(world, "mara")], "OBSERVATORY");
  const [site] = Object.values(world.record.expeditions);
  // With no clear ground to be found, the centre of the wanted cell itself comes back, so an
  // arrival does not fail.
  expect(freeSpot(world, site, { x: 60, y: 4 })).toEqual(cellCenter({ x: 60, y: 4 }));
});

test("water is led and a span is laid stage by stage, until one can walk there", () => {
  const world = emptyWorld();
  const mara = captain(world, "mara");
  sailTo(world, [mara], "OBSERVATORY");
  const { socket } = STONE_LANE_LAYOUTS.wind;
  // Reads the encounter anew on each call, so the same function can show the cell closed before
  // the work and open after it.
  const isOpen = (cell: CellPoint) => clearOfAdventureSite(cellCenter(cell), seen(world, mara).encounter!);
  expect([isOpen(TIDE_LIFT_RETURN_CELL), isOpen(socket)]).toEqual([false, false]);
  done(use(world, mara, "tide-lift:brace"));
  expect(use(world, mara, "tide-lift:crank").message).toBe("Open the regulator further first.");
  // The regulator and the crank each come twice, because the lift is worked in stages and the
  // crank refuses while the regulator is not open far enough. Boarding comes last and carries the
  // player to the return cell.
  for (const part of ["regulator", "crank", "regulator", "brace", "crank", "board"]) {
    done(use(world, mara, `tide-lift:${part}`));
  }
  expect(mara.record.position).toEqual(cellCenter(TIDE_LIFT_RETURN_CELL));
  for (const part of ["brace", "winch", "pin", "socket"]) done(use(world, mara, `stone-wind:${part}`));
  expect([isOpen(TIDE_LIFT_RETURN_CELL), isOpen(socket)]).toEqual([true, true]);
  expect(seen(world, mara).encounter?.stoneSupport?.wind).toEqual({ state: "latched" });
});

test("whoever goes home with both keystones leaves both to the others", () => {
  const world = emptyWorld();
  const [mara, jonas] = [captain(world, "mara"), captain(world, "jonas")];
  beginExpedition(world, [mara, jonas], "OBSERVATORY");
  const pins = ["stone-wind:pin", "stone-root:pin"];
  for (const lane of ["wind", "root"]) {
    for (const part of ["brace", "winch", "pin"]) done(use(world, mara, `stone-${lane}:${part}`));
  }
  done(act(world, mara, "EXPEDITION_LEAVE", {}));
  // Other targets may be in the list as well; what matters is that both pins are offered again
  // once mara has gone.
  expect(seen(world, jonas).targets.map(({ id }) => id)).toEqual(expect.arrayContaining(pins));
});

/** By hand, which takes its time. */
function labour(world: World, player: LivePlayer, id: string): void {
  // Only the start of the work is checked. A search that ends in a miss passes here too, so the
  // caller has to look at the outcome.
  done(use(world, player, id));
  pass(world, 3100);
}

test("the creatures of the Lantern Shoal come out in the order of the tide-stone", () => {
  const world = emptyWorld();
  const mara = captain(world, "mara");
  sailTo(world, [mara], "LANTERN_SHOAL");
  const encounter = () => seen(world, mara).encounter!;
  const { clueOrder, creatures } = lanternShoalFixture(encounter().seed, "solo");
  // Lists the states by the order of the clue, not by index: a clueOrder of 2, 0, 1 gives the
  // states of creatures 2, 0 and 1.
  const statesInOrder = () => clueOrder.map((index) => encounter().creatures?.[index].state);
  const [first, second, third] = clueOrder.map((index) => creatures[index].socketId);
  labour(world, mara, second);
  expect(encounter().effect).toMatchObject({
    kind: "miss",
    reason: expect.stringContaining(`comes out after ${creatures[clueOrder[0]].name}. `),
  });
  expect(statesInOrder()).toEqual(["hidden", "hidden", "hidden"]);
  labour(world, mara, first);
  // The early search of the second socket was not in vain: once the first creature is found, the
  // second is spotted with it and needs no new search.
  expect(statesInOrder()).toEqual(["spotted", "spotted", "hidden"]);
  labour(world, mara, third);
  const isSearched = seen(world, mara).targets.some(({ action }) => action === "FARBEAM_SOCKET");
  expect(isSearched, "nobody is left to search for").toBe(false);
  for (const index of clueOrder) {
    const { checkpoints, refugeId } = creatures[index];
    for (const id of [...checkpoints, refugeId]) labour(world, mara, id);
  }
  expect(seen(world, mara)).toMatchObject({ encounter: { closed: true }, you: { lanternNest: true } });
});

test("a creature that is led by hand and by power at once goes one mark on, not two", () => {
  const world = emptyWorld();
  const mara = captain(world, "mara");
  const house = world.homeOf(mara.account.id)!;
  mara.record.position = structureDoor(house).door;
  fitHeart(world, mara, "GALE_HEART");
  sailTo(world, [mara], "LANTERN_SHOAL");
  const { clueOrder, creatures } = lanternShoalFixture(seen(world, mara).encounter!.seed, "solo");
  const { socketId, checkpoints, refugeId } = creatures[clueOrder[0]];
  labour(world, mara, socketId);
  const [target_id] = checkpoints;
  done(use(world, mara, target_id));
  // After 2000 ms the work by hand is still going on when the power starts at the same mark.
  // Another 2000 ms later both have had time to end.
  pass(world, 2000);
  const source = { structure_id: house.id, channel: 0 } as const;
  done(act(world, mara, "INTERACT_START", { target_id, power: "Gust", source }));
  pass(world, 2000);
  // goTo throws unless the refuge is still offered, so this step needs the creature to have
  // stopped at the mark before it.
  labour(world, mara, refugeId);
  const { encounter, you } = seen(world, mara);
  expect(encounter?.creatures?.[clueOrder[0]].state).toBe("rescued");
  // Entering anew must bring back the same cooldownUntil. The check for more than 0 keeps two
  // missing cooldowns from passing as equal.
  world.leave(mara.account.id);
  const rest = seen(world, world.enter(mara.account)).you.cooldownUntil;
  expect([rest > 0, rest], "the heart rests on when the page is loaded anew").toEqual([
    true,
    you.cooldownUntil,
  ]);
});

test("the heart rests also of whoever loses the connection while its power flows", () => {
  const world = emptyWorld();
  const mara = captain(world, "mara");
  const house = world.homeOf(mara.account.id)!;
  mara.record.position = structureDoor(house).door;
  fitHeart(world, mara, "GLOW_HEART");
  beginExpedition(world, [mara], "HANGING_GARDEN");
  goTo(world, mara, "reveal-bed-0");
  const source = { structure_id: house.id, channel: 0 } as const;
  done(act(world, mara, "INTERACT_START", { target_id: "reveal-bed-0", power: "Reveal", source }));
  // mara is gone as soon as the power begins, so both the revealed bed and the cooldown must come
  // about without her connection.
  world.leave(mara.account.id);
  pass(world, 1600);
  const { you, encounter } = seen(world, world.enter(mara.account));
  expect(encounter?.revealedBeds).toEqual(["bed-0"]);
  expect(you.cooldownUntil).toBeGreaterThan(Date.now());
});

test("a bed that matches no seed is news for whoever stands there, by hand and by power", () => {
  const world = emptyWorld();
  const [mara, jonas] = [captain(world, "mara"), captain(world, "jonas")];
  const house = world.homeOf(mara.account.id)!;
  mara.record.position = structureDoor(house).door;
  fitHeart(world, mara, "GLOW_HEART");
  beginExpedition(world, [mara, jonas], "HANGING_GARDEN");
  const { matchingBeds } = hangingGardenFixture(seen(world, mara).encounter!.seed, "small");
  // Drops the matching beds and keeps two others. If bed-1 and bed-3 match, byPower is
  // reveal-bed-0 and byHand is reveal-bed-2.
  const [byPower, byHand] = [0, 1, 2, 3]
    .filter((bed) => !matchingBeds.includes(`bed-${bed}`))
    .map((bed) => `reveal-bed-${bed}`);
  // Moves jonas first and reads both views afterwards, because what he is told depends on where he
  // stands.
  const told = (place: string) => {
    goTo(world, jonas, place);
    return [mara, jonas].map((player) => seen(world, player).encounter?.effect.reason);
  };
  goTo(world, mara, byPower);
  const source = { structure_id: house.id, channel: 0 } as const;
  done(act(world, mara, "INTERACT_START", { target_id: byPower, power: "Reveal", source }));
  pass(world, 1600);
  const word = expect.stringMatching(/^This bed matches no seed/);
  expect(told("seed-0")).toEqual([word, ""]);
  // A copy, so the two players do not share one position object.
  jonas.record.position = { ...mara.record.position };
  expect(seen(world, jonas).encounter?.effect.reason).toMatch(/^mara · This bed/);
  goTo(world, jonas, "seed-0");
  labour(world, mara, byHand);
  expect(told("seed-0")).toEqual([word, ""]);
});

test("nobody waits for a friend's heart where hands were quicker, and nobody is called where power flows", () => {
  const world = emptyWorld();
  const crew = [captain(world, "mara"), captain(world, "jonas")];
  const [mara, jonas] = crew;
  // Sources keep the order of the crew: index 0 is mara with Gale, index 1 is jonas with Glow.
  // give relies on the same index for the player and for their source.
  const sources = crew.map((player, index) => {
    const house = world.homeOf(player.account.id)!;
    player.record.position = structureDoor(house).door;
    fitHeart(world, player, (["GALE_HEART", "GLOW_HEART"] as const)[index]);
    return { structure_id: house.id, channel: 0 } as const;
  });
  const give = (index: number, target_id: string) => {
    goTo(world, crew[index], target_id);
    const gift = { target_id, power: "Farbeam", source: sources[index] } as const;
    done(act(world, crew[index], "INTERACT_START", gift));
  };
  beginExpedition(world, crew, "LANTERN_SHOAL");
  give(0, "socket-0");
  // Hands finish the socket while mara's power still waits for Glow, so her activity must end and
  // the call to jonas must be gone.
  labour(world, jonas, "socket-0");
  expect([seen(world, mara).activities, jonas.notice]).toEqual([[], null]);
  give(0, "socket-1");
  expect(jonas.notice?.text).toBe("mara waits for Glow: Sunken driftwood cove.");
  give(1, "socket-1");
  expect(jonas.notice).toBeNull();
});

test("whoever comes when all is done hears how to earn the reward", () => {
  const world = emptyWorld();
  const [mara, jonas] = [captain(world, "mara"), captain(world, "jonas")];
  joinCrew(world, jonas, mara);
  beginExpedition(world, [mara], "LANTERN_SHOAL");
  const [site] = Object.values(world.record.expeditions);
  advance(world, site, { encounter: { ...site.encounter, closed: true } });
  ask(world, jonas, "POST /v1/world/visit", { account_id: mara.account.id });
  expect(jonas.notice?.text).toContain("Sail out again");
  expect(seen(world, jonas).you.lanternNest).toBe(false);
  done(act(world, mara, "EXPEDITION_LEAVE", {}));
  // Clears whatever the leaving may have told her, so that only a notice from the visit could show
  // up below.
  mara.notice = null;
  ask(world, mara, "POST /v1/world/visit", { account_id: jonas.account.id });
  expect(mara.notice, "she has hers").toBeNull();
});

test("whoever goes home early is named to those who stay, and after the end they read of their reward", () => {
  const world = emptyWorld();
  const [mara, jonas, lio] = ["mara", "jonas", "lio"].map((name) => captain(world, name));
  beginExpedition(world, [mara, jonas, lio], "OBSERVATORY");
  done(act(world, mara, "EXPEDITION_LEAVE", {}));
  expect(seen(world, jonas).notice).toBe("mara has gone ashore.");
  const guild = newGuild(jonas, { name: "Reeds", tag: "REED", joinPolicy: "open" });
  world.record.guilds[guild.id] = guild;
  for (const player of [jonas, lio]) joinGuild(world, guild, player, "member");
  // Starts at 38 units, and the one closing below has to be enough for the renown. jonas and lio
  // finish it at the same moment, and the guild must then stand at exactly 150.
  guild.endeavors = [{ id: "nearly", templateId: "observatory", currentUnits: 38 }];
  const [site] = Object.values(world.record.expeditions);
  advance(world, site, { encounter: { ...site.encounter, closed: true } });
  expect(guild.renown).toBe(150);
  done(act(world, lio, "EXPEDITION_LEAVE", {}));
  // After the end, the news of the opened sky stays in place and is not replaced by lio's going
  // ashore.
  expect(seen(world, jonas).notice).toMatch(/^The sky is open/);
});

test("whoever left an expedition and sails back reads how to follow the others", () => {
  const world = emptyWorld();
  const [mara, jonas] = [captain(world, "mara"), captain(world, "jonas")];
  joinCrew(world, jonas, mara);
  sailTo(world, [mara, jonas], "OBSERVATORY");
  done(act(world, mara, "EXPEDITION_LEAVE", {}));
  done(use(world, mara, "coastal-skiff"));
  // Puts the skiff straight at the anchorage in place of a second trip by autopilot.
  mara.record.skiff = { ...mara.record.skiff, ...ANCHORAGES.OBSERVATORY };
  const { message } = act(world, mara, "DESTINATION_PROPOSE", { destination: "OBSERVATORY" });
  expect(message).toContain("choose Visit beside their name in Group to follow.");
  ask(world, mara, "POST /v1/world/visit", { account_id: jonas.account.id });
  expect(mara.room).toBe(jonas.room);
});

test("who lifts a seed is named to the others", () => {
  const world = emptyWorld();
  const [mara, jonas] = [captain(world, "mara"), captain(world, "jonas")];
  beginExpedition(world, [mara, jonas], "HANGING_GARDEN");
  done(use(world, mara, "seed-0"));
  const told = [mara, jonas].map((player) => seen(world, player).encounter?.effect.reason);
  // The one who acted reads the plain text, and the friend reads the same text with the name in
  // front.
  expect(told).toEqual([expect.stringMatching(/^Carrying the Sunseed/), `mara · ${told[0]}`]);
  world.leave(mara.account.id);
  const back = world.enter(mara.account);
  expect(seen(world, back).encounter?.effect.reason, "after a lost connection").toBe(told[0]);
});

test("whoever is taken out of the Group leaves what they carry to the others", () => {
  const world = emptyWorld();
  const [mara, jonas] = [captain(world, "mara"), captain(world, "jonas")];
  joinCrew(world, jonas, mara);
  beginExpedition(world, [mara, jonas], "HANGING_GARDEN");
  done(use(world, jonas, "seed-0"));
  // While jonas carries the seed it is missing from mara's targets, so the helper itself throws
  // before any command is sent.
  expect(() => use(world, mara, "seed-0")).toThrow("not offered");
  done(act(world, mara, "FLOTILLA_LEAVE", { account_id: jonas.account.id }));
  done(use(world, mara, "seed-0"));
});

test("of two who use one thing at once the later one hears what the friend did, and works on at nothing", () => {
  const world = emptyWorld();
  const [mara, jonas] = [captain(world, "mara"), captain(world, "jonas")];
  beginExpedition(world, [mara, jonas], "HANGING_GARDEN");
  // jonas must stand at the seed before mara lifts it, as goTo would throw afterwards. For the
  // same reason his late attempt goes through act and not through use.
  goTo(world, jonas, "seed-0");
  done(use(world, mara, "seed-0"));
  const late = act(world, jonas, "INTERACT_START", { target_id: "seed-0" });
  expect(late).toMatchObject({
    status: "error",
    message: expect.stringMatching(/^mara · Carrying the Sunseed/),
  });
  done(use(world, mara, "crossing-0"));
  pass(world, 1500);
  done(use(world, jonas, "crossing-0"));
  expect(seen(world, jonas).you.interaction).toBeDefined();
  const busy = snapshotFor(world, mara).entities.filter(({ pose }) => pose === "operate");
  expect(busy.map(({ id }) => id).sort(), "one sees who works").toEqual(
    [mara, jonas].map(({ account }) => account.id).sort(),
  );
  // mara has now worked 1500 + 1700 = 3200 ms and is done, while jonas has had only 1700 ms. His
  // work must end with hers, since nothing is left to do there.
  pass(world, 1700);
  expect(seen(world, jonas).you.interaction).toBeUndefined();
});

test("each of a crew reads the relief for themselves, also while a friend goes on", () => {
  const world = emptyWorld();
  const crew = [captain(world, "mara"), captain(world, "jonas")];
  beginExpedition(world, crew, "HANGING_GARDEN");
  const { seed } = seen(world, crew[0]).encounter!;
  const { clueText: message } = hangingGardenFixture(seed, "small");
  // jonas asks right after mara with no wait between them, and each reply must carry the full text
  // of the clue.
  const replies = crew.map((player) => use(world, player, "garden-clue-stone"));
  expect(replies).toEqual(
    crew.map(() => expect.objectContaining({ data: expect.objectContaining({ message }) })),
  );
});

test("the Hanging Garden blooms when both seeds stand in their beds, whichever is planted first", () => {
  const world = emptyWorld();
  const mara = captain(world, "mara");
  sailTo(world, [mara], "HANGING_GARDEN");
  const { seed } = seen(world, mara).encounter!;
  const { matchingBeds, crossings } = hangingGardenFixture(seed, "solo");
  for (const id of crossings) labour(world, mara, id);
  for (const bed of matchingBeds) labour(world, mara, `reveal-${bed}`);
  // Begins with the second seed and its bed, matchingBeds[1], and only then turns to the first
  // seed with matchingBeds[0].
  done(use(world, mara, "seed-1"));
  const beds = seen(world, mara).targets.filter(({ action }) => action === "BED_PLANT");
  expect(beds.map(({ id }) => id).sort()).toEqual(matchingBeds.map((bed) => `plant-${bed}`).sort());
  done(use(world, mara, `plant-${matchingBeds[1]}`));
  done(use(world, mara, "seed-0"));
  done(use(world, mara, `plant-${matchingBeds[0]}`));
  const left = seen(world, mara).targets.map(({ id }) => id);
  // The list is compared whole and in order, so a target for a bed or a seed that stayed behind
  // would fail here.
  expect(left, "nobody looks for a bed any more").toEqual(["garden-clue-stone", "bloom-anchor"]);
  labour(world, mara, "bloom-anchor");
  expect(seen(world, mara)).toMatchObject({ encounter: { closed: true }, you: { skyflower: true } });
});

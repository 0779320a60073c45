/*
 * Plays the fights through commands, as a page would, and checks what players then see and what
 * their records hold. Time stands still under fake timers until `pass` moves it on, so each wait
 * is chosen against a duration in the code: recovery, flight, warning or rest between blows. The
 * helpers `use`, `placeOf` and `muster` bring players to the right spot first, because reach and
 * sight are judged by position.
 */
import { BREAKER_ATTACK_PATTERNS, BREAKER_STATIONS, breakerVentPoints } from "@brindova/content/game/breaker";
import { NIBBLER_HOLLOW } from "@brindova/content/tunnel-maze/nibbler-hollow";
import type { Point } from "@brindova/content/world-geography/units";
import type { BreakerControl } from "@brindova/rules/creatures/breaker";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { act, emptyWorld, join, pass, seen } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { paceAt } from "./flights";

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

test("a stone flies as far as an arm throws, is gone from the bag, and the next one takes a breath", () => {
  const world = emptyWorld();
  const jonas = join(world, "jonas");
  let mara = join(world, "mara");
  const { x, y } = mara.record.position;
  // Reads `mara` anew at each call, which matters once she has left and entered again below. The
  // aim is 1000 away, far beyond the reach of the throw.
  const throwStone = () => act(world, mara, "RANGED_RELEASE", { action: "stone", x: x + 1000, y });
  expect(throwStone().message).toMatch(/^Out of ammunition/);
  mara.record.bag.slots[0] = { itemId: "SHORESTONE", qty: 2 };
  mara.record.stewardship = { ...mara.record.stewardship, boundCounts: { SHORESTONE: 2 } };
  // The refused throw before cost no breath: the rest begins only once the ammunition is taken.
  expect(throwStone().status).toBe("ok");
  expect(mara.record.stewardship.boundCounts, "no longer counts as bought").toEqual({ SHORESTONE: 1 });
  expect(mara.record.bag.slots[0]).toEqual({ itemId: "SHORESTONE", qty: 1 });
  // Aimed 1000 to the east, it comes down after 224, still on the same line.
  expect(seen(world, jonas).ranged?.flights).toMatchObject([{ action: "stone", to: { x: x + 224, y } }]);
  expect(throwStone().message).toMatch(/not ready/);
  world.leave(mara.account.id);
  // Entering gives a new player for the same account, and the rest hangs on the account.
  mara = world.enter(mara.account);
  expect(throwStone().message, "nobody gets their breath back by loading the page anew").toMatch(/not ready/);
  pass(world, 1200);
  expect(throwStone().status).toBe("ok");
});

/**
 * Moves the player before asking for the view, since the round's id is only seen from near by and
 * the control must be within reach.
 */
const use = (world: World, player: LivePlayer, control: BreakerControl, at: Point = placeOf(control)) => {
  player.record.position = { x: at.x, y: at.y };
  const round_id = seen(world, player).breaker?.roundId ?? "";
  return act(world, player, "BREAKER_USE", { control, round_id });
};

function placeOf(control: BreakerControl): Point {
  // The vents lie around the creature, which is in the middle whenever one of them is open. The
  // other controls have fixed stations.
  const vents = breakerVentPoints(BREAKER_STATIONS.center);
  return control === "port" || control === "starboard" ? vents[control] : BREAKER_STATIONS[control];
}

/**
 * Takes at most four, as there are four names. The fourth bell turns gathering into bracing.
 */
function muster(world: World, count: number): LivePlayer[] {
  const fighters = ["mara", "jonas", "edda", "wim"].slice(0, count).map((name) => join(world, name));
  for (const fighter of fighters) expect(use(world, fighter, "bell").status).toBe("ok");
  return fighters;
}

const phaseFor = (world: World, player: LivePlayer) => seen(world, player).breaker;

test("one alone waits for three others", () => {
  const world = emptyWorld();
  const [mara] = muster(world, 1);
  // Gathering has no deadline, so waiting neither starts the round nor ends it.
  pass(world, 5000);
  expect(phaseFor(world, mara)).toMatchObject({ phase: "gathering", joined: true, count: 1 });
});

test("four who hold, call, step aside and strike drive the Breaker off", () => {
  const world = emptyWorld();
  const [west, east, caller, striker] = muster(world, 4);
  // Ringing the bell has left the striker at the bell; this puts them out of the attack's way.
  striker.record.position = BREAKER_STATIONS.safe;
  use(world, west, "west");
  use(world, east, "east");
  for (const { lure, vents } of BREAKER_ATTACK_PATTERNS) {
    expect(phaseFor(world, striker)).toMatchObject({ phase: "bracing", west: true, east: true });
    expect(use(world, caller, lure).status).toBe("ok");
    // Out of the lane and out of the ring, and still at the post.
    const outward = lure === "north" ? -40 : 40;
    // 60 and 40 make about 72, which is within the 100 at which a post is let go.
    caller.record.position = { x: placeOf(lure).x + 60, y: placeOf(lure).y + outward };
    // The warning lasts 2600 ms, so by now a tick has judged the attack.
    pass(world, 2700);
    expect(phaseFor(world, striker)?.phase).toBe("exposed");
    for (const vent of vents) {
      // Four members less the two at the sluices make two blows for each vent.
      for (let blow = 0; blow < 2; blow++) {
        expect(use(world, striker, vent)).toMatchObject({ status: "ok" });
        // Longer than the 900 ms that an arm rests after a blow.
        pass(world, 1000);
      }
    }
    // The blows were struck close to the creature, where the next attack would catch the striker.
    striker.record.position = BREAKER_STATIONS.safe;
  }
  expect(phaseFor(world, striker)).toMatchObject({ phase: "resting", win: true });
  expect(striker.record.charStats.xp).toBeGreaterThan(0);
});

test("whoever stands in the lane is thrown aside, and an abandoned sluice closes the vent", () => {
  const world = emptyWorld();
  const [west, east, caller, striker] = muster(world, 4);
  use(world, west, "west");
  use(world, east, "east");
  // The caller stays at the post this time, right where the charge ends.
  use(world, caller, "north");
  const { hp } = caller.record.charStats;
  striker.record.position = BREAKER_STATIONS.safe;
  pass(world, 2700);
  expect(caller.record.charStats.hp).toBeLessThan(hp);
  // Being hit costs the caller health but no sluice, so the vent opens all the same.
  expect(phaseFor(world, striker)).toMatchObject({ phase: "exposed", west: true });
  // Far enough from the western post to let go of it. The next tick closes the vent and goes back
  // to bracing, while the east stays held.
  west.record.position = BREAKER_STATIONS.bell;
  pass(world, 200);
  expect(phaseFor(world, striker)).toMatchObject({ phase: "bracing", west: false, east: true });
});

test("a stone that comes down on the nibbler wounds it, and frost slows it", () => {
  const world = emptyWorld();
  const mara = join(world, "mara");
  mara.record.bag.slots[0] = { itemId: "SHORESTONE", qty: 9 };
  mara.record.position = NIBBLER_HOLLOW.safe;
  // Lets a tick go by before the creature's health is read.
  pass(world, 200);
  const creature = () => seen(world, mara).coastalEncounter?.creature;
  const hp = creature()?.hp ?? 0;
  const { x, y } = NIBBLER_HOLLOW.center;
  // 150 away, so the stone reaches the middle instead of falling short.
  mara.record.position = { x, y: y + 150 };
  act(world, mara, "RANGED_RELEASE", { action: "stone", x, y });
  // Long enough to land, yet within the 700 ms in which a landed throw is still shown.
  pass(world, 400);
  expect(creature()?.hp).toBe(hp - 1);
  expect(seen(world, mara).ranged?.flights).toMatchObject([{ impact: true }]);
  pass(world, 1000);
  act(world, mara, "RANGED_RELEASE", { action: "rime-pearl", x, y });
  pass(world, 500);
  // The frost covers the spot where the pearl came down, but does not reach 100 to the side.
  expect([paceAt(world, { x, y }), paceAt(world, { x: x + 100, y })]).toEqual([0.45, 1]);
});

/*
 * Checks whether one friend can come to another between land, cave, boat and expedition, and which
 * sentence they read if not. A fresh world with two friends is set up for each case, the players
 * are put in their places, and then the visit route or the steps of a meeting are called. The
 * answers depend on whether the two are of one Group, so the table runs each row both ways.
 */
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import type { Invitation, InvitationsDirectory } from "@brindova/protocol/rest/friends";
import { planeDistance } from "@brindova/rules/game/tiles";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { act, ask, emptyWorld, join, seen } from "../../testing/worlds";
import { type LivePlayer, outdoorPoint, relocate } from "../../world/players";
import type { World } from "../../world/World";
import { memberOf } from "../caves/runs";
import { joinCrew } from "../crew/crews";
import { beginExpedition } from "../expeditions/expedition";
import { goAboard } from "../voyages/skiff";
import { becomeFriends } from "./friendships";

// Starts each test at the same moment, with a clock that does not run on by itself.
beforeEach(() => vi.useFakeTimers({ now: 1_800_000_000_000 }));
afterEach(() => vi.useRealTimers());

const GO = {
  land: (_world: World, player: LivePlayer) => relocate(player, { ...player.record.position }),
  cave: enterCave,
  boat: goAboard,
  expedition: (world: World, player: LivePlayer) => beginExpedition(world, [player], "OBSERVATORY"),
} as const;

/**
 * Walks up to the entrance before going in. The check on the status makes a failed entry show
 * here, and not later as a puzzling message.
 */
function enterCave(world: World, player: LivePlayer, { id, x, y } = SEA_CAVE_ENTRANCES[0]): void {
  relocate(player, { x: x + 100, y });
  expect(act(world, player, "MAZE_ENTER", { entrance_id: id }).status).toBe("ok");
}

/**
 * The friendship is made directly, without request and answer. `visit` is mara going to jonas, and
 * it throws when the route refuses.
 */
function twoFriends() {
  const world = emptyWorld();
  const [mara, jonas] = ["mara", "jonas"].map((name) => join(world, name));
  becomeFriends(world, mara, jonas);
  const visit = () =>
    ask<{ message?: string }>(world, mara, "POST /v1/world/visit", { account_id: jonas.account.id });
  return { world, mara, jonas, visit };
}

const CAVE = SEA_CAVE_ENTRANCES[0].name;

// biome-ignore format: a pair of places a line
test.each<[from: keyof typeof GO, to: keyof typeof GO, ofGroup: string | RegExp, ofOthers: string | RegExp]>([
  ["land",       "land",       /with jonas/,                           /with jonas/],
  ["land",       "cave",       `labyrinth of ${CAVE}. Go in there`,    `labyrinth of ${CAVE}. Join one Group`],
  ["land",       "boat",       "jonas sets the course",                "at sea. Join one Group"],
  ["land",       "expedition", /with jonas/,                           "on an expedition. Join one Group"],
  ["cave",       "land",       "Leave the labyrinth first",            "Leave the labyrinth first"],
  ["boat",       "land",       /with jonas/,                           /with jonas/],
  ["boat",       "cave",       `labyrinth of ${CAVE}. Go in there`,    `labyrinth of ${CAVE}. Join one Group`],
  ["boat",       "boat",       "jonas is here with you",               "at sea. Join one Group"],
  ["expedition", "land",       "Leave the expedition first",           "Leave the expedition first"],
])("from %s a friend comes to %s, or reads why not", (from, to, ofGroup, ofOthers) => {
  // Outside a Group, visit goes on only if the host welcomes visits. Were jonas not to, the second
  // run would end there and never reach the obstacles of the table.
  for (const isGroup of [true, false]) {
    const { world, mara, jonas, visit } = twoFriends();
    ask(world, jonas, "POST /v1/social/preferences", { shareLocation: true });
    if (isGroup) joinCrew(world, mara, jonas);
    // Puts 3000 between jonas and his starting place, so that friends who meet on land have really
    // travelled.
    relocate(jonas, { x: jonas.record.position.x + 3000, y: jonas.record.position.y });
    GO[to](world, jonas);
    GO[from](world, mara);
    let answer: string | undefined;
    // A refusal is thrown, while a journey returns its message. Both end up in `answer`, so one
    // column of the table can hold either.
    try {
      answer = visit().message;
      expect(planeDistance(outdoorPoint(mara), outdoorPoint(jonas)) < 120 || mara.room === jonas.room).toBe(true);
    } catch (refusal) {
      answer = (refusal as Error).message;
    }
    expect(answer).toMatch(isGroup ? ofGroup : ofOthers);
    expect(seen(world, mara).you.id, "the page takes what it is told there").toBe(mara.account.id);
  }
});

test("whoever follows a friend to an expedition comes to them, however far they have gone", () => {
  const { world, mara, jonas, visit } = twoFriends();
  joinCrew(world, mara, jonas);
  beginExpedition(world, [jonas], "HANGING_GARDEN");
  // Jonas leaves the place where the expedition began, so mara passes only if she is brought to
  // him and not to the start.
  relocate(jonas, cellCenter({ x: 41, y: 25 }));
  expect(visit().message).toContain("with jonas");
  expect(planeDistance(mara.record.position, jonas.record.position)).toBeLessThan(100);
});

test("nobody comes too late for a strongbox", () => {
  const { world, mara, jonas, visit } = twoFriends();
  joinCrew(world, mara, jonas);
  enterCave(world, jonas);
  // Sets the end of the run by hand instead of playing the labyrinth through. There is a run to
  // change because enterCave has just succeeded.
  Object.assign(memberOf(jonas)!.run, { strongboxClaimed: true, escapeTriggered: true });
  expect(visit().message).toContain("on the way out");
});

test("an approved meeting says beforehand what stands in its way", () => {
  const { world, mara, jonas } = twoFriends();
  // Asks anew at each call, since the obstacle follows where the two are at that moment.
  const meeting = () => ask<InvitationsDirectory>(world, mara, "GET /v1/invitations").invitations[0];
  const account_id = jonas.account.id;
  const { id } = ask<Invitation>(world, mara, "POST /v1/friends/meet", {
    account_id,
    request_id: crypto.randomUUID(),
  });
  const step = (player: LivePlayer, action: string) =>
    ask(world, player, "POST /v1/invitations/action", { id, action });
  // Jonas is at sea before anybody asks, so the obstacle exists from the start and is merely kept
  // from mara until he approves.
  goAboard(world, jonas);
  step(mara, "request");
  expect(meeting().obstacle, "nobody learns where somebody is who has not agreed").toBeUndefined();
  step(jonas, "approve");
  expect(mara.notice?.text).toContain("Meeting approved. jonas is at sea");
  expect(meeting().obstacle).toContain("jonas is at sea");
  // Brings jonas ashore. The obstacle goes without another step in the meeting.
  act(world, jonas, "INTERACT_START", { target_id: "skiff-home" });
  expect(meeting().obstacle).toBeUndefined();
  // Now mara herself is what stands in the way: her own labyrinth is looked at before the
  // whereabouts of jonas.
  enterCave(world, mara);
  expect(meeting().obstacle).toContain("Leave the labyrinth first");
});

test("nobody hears that a friend has come who only waits before their cave", () => {
  const { world, mara, jonas } = twoFriends();
  const { id } = ask<Invitation>(world, mara, "POST /v1/friends/meet", {
    account_id: jonas.account.id,
    request_id: crypto.randomUUID(),
  });
  enterCave(world, jonas);
  const step = (player: LivePlayer, action: string) =>
    ask(world, player, "POST /v1/invitations/action", { id, action });
  step(mara, "request");
  step(jonas, "approve");
  // Replaced only now, so that messages about the request and the approval are not among those
  // checked.
  jonas.send = vi.fn();
  step(mara, "join");
  // Joining takes mara to the mouth of the labyrinth, not inside, so jonas gets a notice that she
  // waits instead of news that they met.
  expect(jonas.send).not.toHaveBeenCalledWith(expect.objectContaining({ kind: "met" }));
  expect(jonas.notice?.text).toBe("mara is waiting for you outside.");
});

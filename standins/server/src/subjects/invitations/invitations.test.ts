/*
 * Plays the invitations, referrals and visits through the same calls that a client makes, with two
 * players in an otherwise empty world. Each test gets its own world and helpers from twoPlayers,
 * so nothing carries over between tests. The date is faked, which lets a test jump over days and
 * keeps time from passing between two calls.
 */
import { REFERRAL_REWARD } from "@brindova/content/guilds";
import type { FriendCode, Invitation, InvitationsDirectory } from "@brindova/protocol/rest/friends";
import { planeDistance } from "@brindova/rules/game/tiles";
import { legacyResourceCounts } from "@brindova/rules/inventory/counts";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { act, ask, emptyWorld, join, pass, restarted, seen } from "../../testing/worlds";
import { type LivePlayer, relocate, takeAfield } from "../../world/players";

const TOKEN = "0a".repeat(32);
const WEEK_MS = 7 * 86_400_000;

// Just Date is replaced: real timers go on running, while expiry and budgets see a clock that the
// tests move.
beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

function twoPlayers() {
  const world = emptyWorld();
  const [host, guest] = ["mara", "jonas"].map((name) => join(world, name));
  const directory = (player: LivePlayer) => ask<InvitationsDirectory>(world, player, "GET /v1/invitations");
  // The default id is looked up at each call, as the newest invitation this player is shown. Where
  // the directory is empty or belongs to a stranger, the test has to pass the id itself.
  const step = (player: LivePlayer, action: string, id = directory(player).invitations[0]?.id) =>
    ask(world, player, "POST /v1/invitations/action", { id, action });
  // The call is the end of the path: empty creates an invitation, "/preview" and "/claim" use one.
  const withToken = (player: LivePlayer, call: string, token = TOKEN) =>
    ask<Invitation & { available: boolean }>(world, player, `POST /v1/invitations${call}`, { token });
  // Claims the code in capitals, to show that case does not matter, and returns it as it was
  // issued.
  const befriend = () => {
    const { code } = ask<FriendCode>(world, host, "POST /v1/friends/code", {});
    ask(world, guest, "POST /v1/friends/code/claim", { code: code.toUpperCase() });
    return code;
  };
  // Both refer and countPlay look at this flag: set before the claim it prevents a referral, set
  // afterwards it lets play count.
  const introduce = () => {
    guest.record.tutorial = { ...guest.record.tutorial, complete: true };
  };
  return { world, host, guest, directory, step, withToken, befriend, introduce };
}

test("an invited friend comes to the host once both have agreed, and each step is only for the one it belongs to", () => {
  const { world, host, guest, directory, step, withToken } = twoPlayers();
  const { id } = withToken(host, "");
  expect(withToken(host, "").id).toBe(id);
  expect(withToken(guest, "/preview")).toEqual({ available: true, from: host.account.characterName });
  expect(() => withToken(host, "/claim")).toThrow("your own");
  // Replaced only after the invitation exists, so the mock counts what the claims push and nothing
  // earlier.
  host.send = vi.fn();
  for (const _ of ["once", "again"]) withToken(guest, "/claim");
  // The second claim finds the guest already saved and returns the host without telling anybody
  // again.
  expect(host.send).toHaveBeenCalledExactlyOnceWith({ type: "invitation_changed" });
  expect(withToken(guest, "/preview")).toEqual({ available: false });
  expect(() => withToken(join(world, "edda"), "/claim")).toThrow("no longer available");

  // Far enough that being within 120 of the host at the end can only come from the journey.
  relocate(host, { x: host.record.position.x + 3000, y: host.record.position.y });
  // The invitation is merely claimed here. The host's approval and the guest's joining come too
  // early, and the other two steps belong to the other side.
  for (const [player, action] of [
    [host, "approve"],
    [guest, "approve"],
    [guest, "join"],
    [host, "request"],
  ] as const) {
    expect(() => step(player, action)).toThrow("changed");
  }
  const asked = expect.objectContaining({ kind: "meeting", account_id: guest.account.id });
  // The first request changes claimed to requested and is news without touching the budget. The
  // next two use up its two reminders, and the fourth finds none left, as the clock stands still:
  // three pushes for four requests.
  for (const _ of ["asks", "asks again", "once more", "and on"]) step(guest, "request");
  expect(vi.mocked(host.send).mock.calls.filter(([push]) => asked.asymmetricMatch(push))).toHaveLength(3);
  expect(directory(host).invitations).toMatchObject([
    { id, direction: "outgoing", state: "requested", username: "jonas" },
  ]);
  step(host, "approve");
  // The id is given because tom sees no invitation. He gets the same refusal as somebody who is
  // too late.
  expect(() => step(join(world, "tom"), "join", id)).toThrow("changed");
  // With the host afield the journey is refused. The step fails before the state changes, so the
  // invitation stays approved and the same join succeeds below.
  takeAfield(host, crypto.randomUUID(), { x: 0, y: 0 });
  expect(() => step(guest, "join")).toThrow("away from the land");
  host.record.room = undefined;
  host.record.position = host.record.outside ?? host.record.position;
  step(guest, "join");
  expect(planeDistance(guest.record.position, host.record.position)).toBeLessThan(120);
  expect(guest.notice?.text).toBe("You are with mara.");
  expect(directory(guest).invitations).toMatchObject([{ direction: "incoming", state: "met" }]);
  // Revoking works even after the meeting, and takes the invitation from both directories.
  step(host, "revoke");
  expect(directory(guest).invitations).toEqual([]);
});

test("an invitation ends after seven days, and a block hides it on both sides", () => {
  const { world, host, guest, directory, withToken, step } = twoPlayers();
  const { id } = withToken(host, "");
  withToken(guest, "/claim");
  ask(world, host, "POST /v1/blocks", { account_id: guest.account.id });
  // The invitation is still in the record, but a block on one side hides it from both.
  expect([host, guest].map((player) => directory(player).invitations)).toEqual([[], []]);
  expect(() => step(guest, "request", id)).toThrow("changed");
  const other = "0b".repeat(32);
  withToken(host, "", other);
  // An open invitation names no guest yet, so here the claim itself has to notice the block.
  expect(() => withToken(guest, "/claim", other)).toThrow("no longer available");
  // The date has stood still since the invitation was made, so with a lifetime of seven days this
  // is the exact millisecond of its end, which already counts as over.
  vi.setSystemTime(Date.now() + WEEK_MS);
  expect(withToken(guest, "/preview", other)).toEqual({ available: false });
  expect(directory(host).invitations).toEqual([]);
});

test("a newcomer who plays for five minutes brings both their rewards, once, also for an inviter who is away", () => {
  const { world, host, guest, directory, withToken, introduce } = twoPlayers();
  const held = () => [host, guest].map(({ record }) => legacyResourceCounts(record.bag));
  const [first, second] = held();
  withToken(host, "");
  withToken(guest, "/claim");
  // The inviter has to be found by account from here on, not among those who are playing.
  world.leave(host.account.id);
  const { activeMs, inviter, newcomer } = REFERRAL_REWARD;
  // Each round does one deed and then lets 59 seconds pass, just under the idle limit of a minute.
  // Seven rounds make 413 seconds, more than the five minutes needed.
  const play = () => {
    for (let minute = 0; minute < 7; minute++) {
      act(world, guest, "STORAGE_SORT", {});
      pass(world, 59_000);
    }
  };
  play();
  expect(directory(guest).referral, "before the introduction").toMatchObject({ activeMs: 0 });
  introduce();
  // Without a deed, the seconds with an idle time from 0 to 59 count, which makes 60,000 ms. That
  // is below a quarter of five minutes, 75,000 ms.
  pass(world, 10 * activeMs);
  const { referral } = directory(guest);
  expect(referral).toMatchObject({ state: "pending" });
  expect(referral?.activeMs, "nobody is paid for standing about").toBeLessThan(activeMs / 4);
  // With the minute from before, the goal is reached in the fifth round. The remaining rounds
  // would show a second payment in the bags, if there were one.
  play();
  expect(held()).toEqual([
    {
      ...first,
      Vurozore: first.Vurozore + inviter.Vurozore,
      Vudadorov: first.Vudadorov + inviter.Vudadorov,
    },
    {
      ...second,
      Vurozore: second.Vurozore + newcomer.Vurozore,
      Vudadorov: second.Vudadorov + newcomer.Vudadorov,
    },
  ]);
  expect(directory(guest).referral).toMatchObject({ state: "earned" });
  expect(directory(host)).toMatchObject({ earnedReferrals: 1 });
  // Reads the world as it is after a restart, to show that the referral was saved.
  expect(restarted(world).record.referrals).toHaveLength(1);
});

test("a welcome gift that found no room is not called added before it is collected", () => {
  const { world, host, guest, directory, withToken, introduce } = twoPlayers();
  withToken(host, "");
  withToken(guest, "/claim");
  introduce();
  const { bag } = guest.record;
  // Every slot is taken by something else, so the gift has to wait among the pending claims.
  guest.record.bag = { ...bag, slots: bag.slots.map(() => ({ itemId: "SPYGLASS", qty: 1 })) };
  // The counter starts at the goal, so the next second that counts pays the reward.
  world.record.referrals[0].activeMs = REFERRAL_REWARD.activeMs;
  pass(world, 1000);
  // The inviter's count follows the earned flag alone, whereas the newcomer's state also depends
  // on whether the gift still waits.
  expect(directory(host)).toMatchObject({ earnedReferrals: 1 });
  expect(directory(guest).referral).toMatchObject({ state: "pending" });
  guest.record.bag = bag;
  const [{ id: claim_id }] = guest.record.pendingClaims;
  expect(act(world, guest, "PENDING_CLAIM_COLLECT", { claim_id }).status).toBe("ok");
  expect(directory(guest).referral).toMatchObject({ state: "earned" });
});

test("whoever has finished the introduction brings no reward", () => {
  const { host, guest, directory, withToken, introduce } = twoPlayers();
  introduce();
  withToken(host, "");
  withToken(guest, "/claim");
  expect(directory(guest).referral).toBeUndefined();
});

test("a friend code makes one friend, and friends may ask for a meeting", () => {
  const { world, host, guest, directory, befriend } = twoPlayers();
  // Each call has a fresh request_id, so equal answers below mean that the same invitation was
  // found, not that a request was repeated.
  const meet = (player: LivePlayer, friend: LivePlayer) =>
    ask<{ id: string }>(world, player, "POST /v1/friends/meet", {
      account_id: friend.account.id,
      request_id: crypto.randomUUID(),
    });
  expect(() => meet(guest, host)).toThrow("only friends");
  const code = befriend();
  expect(directory(guest).friends).toMatchObject([{ state: "accepted", username: "mara" }]);
  const edda = join(world, "edda");
  expect(() => ask(world, edda, "POST /v1/friends/code/claim", { code })).toThrow("no longer valid");
  expect(meet(guest, host)).toEqual(meet(guest, host));
  // Though the guest asked, the friend counts as the host and sees the invitation as outgoing. It
  // starts as claimed, because its guest is known from the beginning.
  expect(directory(host).invitations).toMatchObject([{ direction: "outgoing", state: "claimed" }]);
});

test("only those are visited who let others come", () => {
  const { world, host, guest, directory, befriend } = twoPlayers();
  befriend();
  relocate(host, { x: host.record.position.x + 3000, y: host.record.position.y });
  const visit = () => ask(world, guest, "POST /v1/world/visit", { account_id: host.account.id });
  const set = (change: object) => ask(world, host, "POST /v1/social/preferences", change);
  // The offer appears in two places, the friends and the explorers online, and both must agree.
  const offers = () => [
    directory(guest).friends[0]?.canVisit,
    seen(world, guest).onlineExplorers?.[0]?.canVisit,
  ];
  expect(offers()).toEqual([false, false]);
  expect(visit).toThrow("does not take visits");
  set({ shareLocation: true });
  expect(offers()).toEqual([true, true]);
  expect(visit()).toEqual({ message: "You are with mara." });
  expect(planeDistance(guest.record.position, host.record.position)).toBeLessThan(120);
  // Asking not to be disturbed withdraws the offer even while the location is still shared.
  set({ presence: "dnd" });
  expect(offers()).toEqual([false, false]);
  ask(world, host, "POST /v1/blocks", { account_id: guest.account.id });
  // After a block the refusal says that the host is not here, and does not mention visits.
  expect(visit).toThrow("not here");
});

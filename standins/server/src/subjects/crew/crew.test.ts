/*
 * Tests how crews form, change their leader and come apart, mostly by sending commands as a player
 * and reading the game as another player sees it. Some tests call joinCrew, propose and markReady
 * directly where the invitation isn't the point. Those about waiting fake the timers and move the
 * world on with pass, so the spans given there add up within a test.
 */
import { expect, test, vi } from "vitest";
import { act, emptyWorld, join, pass } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import { gameFor } from "../../world/view";
import type { World } from "../../world/World";
import { joinCrew } from "./crews";
import { markReady, propose } from "./proposals";

/**
 * Gives the first invitation that the guest sees, so the guest should have no older one open.
 */
function invited(world: World, host: LivePlayer, guest: LivePlayer): string {
  expect(act(world, host, "DOCK_INVITE", { account_id: guest.account.id }).status).toBe("ok");
  return gameFor(world, guest).invites[0].id;
}

/**
 * Gives undefined if the player's own crew isn't among those shown to them.
 */
function crewNames(world: World, player: LivePlayer) {
  const { flotillas, you } = gameFor(world, player);
  return flotillas.find(({ id }) => id === you.flotillaId)?.members.map(({ username }) => username);
}

test("an invitation makes one crew of two, and who stays leads on", () => {
  const world = emptyWorld();
  const [mara, jonas, edda] = ["mara", "jonas", "edda"].map((name) => join(world, name));
  const invite_id = invited(world, mara, jonas);
  const { flotillas, invites } = gameFor(world, jonas);
  expect(flotillas.find(({ id }) => id === invites[0].flotillaId)?.captainId).toBe(mara.account.id);
  // An invitation is good only for the one it was sent to, and below only once.
  expect(act(world, edda, "DOCK_ACCEPT", { invite_id }).code).toBe("NOT_FOUND");
  expect(act(world, jonas, "DOCK_ACCEPT", { invite_id }).status).toBe("ok");
  expect(act(world, jonas, "DOCK_ACCEPT", { invite_id }).code).toBe("NOT_FOUND");
  expect(crewNames(world, mara)).toEqual(["mara", "jonas"]);
  expect(act(world, jonas, "DOCK_INVITE", { account_id: edda.account.id }).code).toBe("FORBIDDEN");
  expect(act(world, jonas, "FLOTILLA_LEAVE", { account_id: mara.account.id }).code).toBe("FORBIDDEN");

  act(world, edda, "DOCK_ACCEPT", { invite_id: invited(world, mara, edda) });
  act(world, mara, "FLOTILLA_LEAVE", {});
  // Jonas joined before Edda, so the lead falls to him. That is why he may send her away next,
  // which was forbidden to him while Mara led.
  expect([crewNames(world, mara), crewNames(world, jonas)]).toEqual([["mara"], ["jonas", "edda"]]);
  expect(act(world, jonas, "FLOTILLA_LEAVE", { account_id: edda.account.id }).status).toBe("ok");
  expect([crewNames(world, edda), crewNames(world, jonas)]).toEqual([["edda"], ["jonas"]]);
  expect(act(world, jonas, "FLOTILLA_LEAVE", {}).code).toBe("INVALID_STATE");
});

test("an invitation doesn't tell where the crew is, and is none for whom one of its members has blocked", () => {
  const world = emptyWorld();
  const [mara, jonas, edda] = ["mara", "jonas", "edda"].map((name) => join(world, name));
  joinCrew(world, edda, mara);
  invited(world, mara, jonas);
  // The zeros stand for a place that is withheld from those who aren't members.
  expect(gameFor(world, jonas).flotillas[1]).toMatchObject({ id: mara.record.crewId, x: 0, y: 0 });
  // The block is between Edda and Jonas, not Mara who invites; one member is enough to hide the
  // invitation and to refuse the joining.
  edda.record.blocked = [jonas.account.id];
  expect(gameFor(world, jonas).invites).toEqual([]);
  expect(() => joinCrew(world, jonas, mara)).toThrow("That Group is not open any more.");
  const { message } = act(world, mara, "DOCK_INVITE", { account_id: jonas.account.id });
  expect(message, "she is not told that one was sent").toBe("That explorer is not here just now.");
});

test("whoever leaves a crew is not ready for its journeys any more", () => {
  const world = emptyWorld();
  const [mara, jonas, edda] = ["mara", "jonas", "edda"].map((name) => join(world, name));
  for (const mate of [jonas, edda]) joinCrew(world, mate, mara);
  propose(world, mara, { destination: "HARBOUR", intent: "TRANSFER" });
  for (const mate of [jonas, edda]) markReady(world, mate);
  act(world, jonas, "FLOTILLA_LEAVE", {});
  // Mara counts as ready by having proposed, without a call to markReady.
  expect(gameFor(world, mara).flotillas[0].proposal?.ready).toEqual([mara.account.id, edda.account.id]);
});

test("whoever waited in vain for somebody who is away learns why their journey has not begun", () => {
  vi.useFakeTimers();
  const world = emptyWorld();
  const [mara, jonas, edda] = ["mara", "jonas", "edda"].map((name) => join(world, name));
  for (const guest of [jonas, edda]) joinCrew(world, guest, mara);
  // He stays a member while away, so the journey still waits for him.
  world.leave(jonas.account.id);
  propose(world, mara, { destination: "HARBOUR", intent: "TRANSFER" });
  pass(world, 119_000);
  // At 119 seconds the proposal still stands; 2 seconds later it has run out.
  expect(gameFor(world, mara).notice).toBeUndefined();
  pass(world, 2000);
  expect(gameFor(world, mara).notice).toContain("Not everybody in your Group is ready.");
  // Edda hadn't marked herself ready, so nothing is said to her.
  expect(gameFor(world, edda).notice, "she did not wait").toBeUndefined();

  world.players.set(jonas.account.id, jonas);
  propose(world, mara, { destination: "HARBOUR", intent: "TRANSFER" });
  for (const mate of [jonas, edda]) markReady(world, mate);
  pass(world, 121_000);
  // This time everybody was ready, so those who waited hear that it is over and not that somebody
  // was missing.
  expect(gameFor(world, edda).notice, "mara never set off").toBe("That travel proposal is over.");
  vi.useRealTimers();
});

test("an invitation runs out, and counts no more when its sender has joined another crew", () => {
  vi.useFakeTimers();
  const world = emptyWorld();
  const [mara, jonas, edda] = ["mara", "jonas", "edda"].map((name) => join(world, name));
  const late = invited(world, mara, jonas);
  pass(world, 61_000);
  expect(act(world, jonas, "DOCK_ACCEPT", { invite_id: late }).code).toBe("NOT_FOUND");
  const stale = invited(world, mara, jonas);
  // The inner call runs first: Edda invites Mara, and by accepting Mara leaves the crew that Jonas
  // was invited to.
  act(world, mara, "DOCK_ACCEPT", { invite_id: invited(world, edda, mara) });
  expect(act(world, jonas, "DOCK_ACCEPT", { invite_id: stale }).code).toBe("NOT_FOUND");
  vi.useRealTimers();
});

test("a crew lasts while somebody is away, passes on the lead, and ends with a deleted account", () => {
  vi.useFakeTimers();
  const world = emptyWorld();
  const [mara, jonas] = ["mara", "jonas"].map((name) => join(world, name));
  act(world, jonas, "DOCK_ACCEPT", { invite_id: invited(world, mara, jonas) });
  world.leave(jonas.account.id);
  expect(gameFor(world, mara).flotillas[0].members).toMatchObject([
    { connected: true },
    { connected: false },
  ]);
  world.leave(mara.account.id);
  world.players.set(jonas.account.id, jonas);
  pass(world, 2000);
  // The leader's absence is borne for 30 seconds. After 2 the lead is still hers; the further 31
  // carry it past that limit.
  expect(gameFor(world, jonas).flotillas[0].captainId, "she may come back").toBe(mara.account.id);
  pass(world, 31_000);
  expect(gameFor(world, jonas).flotillas[0].captainId).toBe(jonas.account.id);
  world.players.set(mara.account.id, mara);
  // Jonas leads by now, so this also shows that a crew survives the loss of its leader's account
  // for the one who remains.
  world.forget(jonas.account.id);
  expect(crewNames(world, mara)).toEqual(["mara"]);
  vi.useRealTimers();
});

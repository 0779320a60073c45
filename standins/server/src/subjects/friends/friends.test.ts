/*
 * Drives the friends routes with two players in one world, whose state carries over from step to
 * step, so their order matters: a request is made twice, answered wrongly, accepted, and at last
 * hidden by a block.
 */
import type { InvitationsDirectory } from "@brindova/protocol/rest/friends";
import { expect, test, vi } from "vitest";
import { ask, emptyWorld, join } from "../../testing/worlds";

test("two become friends when the one who was asked agrees, and a block hides each from the other", () => {
  const world = emptyWorld();
  const [mara, jonas] = ["mara", "jonas"].map((name) => join(world, name));
  jonas.send = vi.fn();
  const friends = (of = mara) => ask<InvitationsDirectory>(world, of, "GET /v1/invitations").friends;
  const change = (by: typeof mara, action: string, request_id?: string) => {
    const other = by === mara ? jonas : mara;
    return ask(world, by, "POST /v1/friends", { account_id: other.account.id, action, request_id });
  };

  // The second spelling meets the request that the first one made: same answer, but no second pair
  // of messages to jonas.
  for (const username of ["@Jonas", "jonas"]) {
    const answer = ask(world, mara, "POST /v1/friends/request-by-username", { username });
    expect(answer).toMatchObject({ status: "pending", username: "jonas" });
  }
  expect(
    vi
      .mocked(jonas.send)
      .mock.calls.flat()
      .map(({ type }) => type),
  ).toEqual(["friend_event", "invitation_changed"]);
  expect(friends()).toMatchObject([{ state: "pending", incoming: false, online: false }]);
  // While it waits, accept and decline belong to the one who was asked, and remove needs an
  // accepted friendship.
  for (const action of ["accept", "decline", "remove"]) expect(() => change(mara, action)).toThrow("over");
  // Even the right player is refused when the id is that of another request.
  expect(() => change(jonas, "accept", crypto.randomUUID())).toThrow("over");
  change(jonas, "accept", friends(jonas)[0].requestId);
  expect(friends()).toMatchObject([{ state: "accepted", online: true, presence: "friends" }]);
  expect(() => change(mara, "cancel")).toThrow("over");

  ask(world, jonas, "POST /v1/social/preferences", { presence: "invisible" });
  expect(friends()).toMatchObject([{ online: false }]);
  ask(world, jonas, "POST /v1/blocks", { account_id: mara.account.id });
  expect([friends(), friends(jonas)]).toEqual([[], []]);
  // The blocked one reads the same as for an unknown name; only the one who blocked learns the
  // reason.
  expect(() => change(mara, "request")).toThrow("No explorer");
  expect(() => change(jonas, "request")).toThrow("You blocked mara");
});

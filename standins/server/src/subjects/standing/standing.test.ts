/*
 * Checks what a standing decision keeps an account from, and how an appeal lifts it. Each test
 * adds seededDecision to the subjects, so that newcomers start with a decision against them. The
 * first two tests call commands and routes directly on a world, while the last goes through a
 * running server, because sign-in, cookies and status codes matter there.
 */
import { randomUUID } from "node:crypto";
import { CREATOR_BLUEPRINTS } from "@brindova/content/crafting/blueprints";
import { structureCentre } from "@brindova/content/machines";
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import type { ConversationView } from "@brindova/protocol/rest/conversation";
import type { ModerationStanding } from "@brindova/protocol/rest/standing";
import { nameOf } from "@brindova/rules/play/player";
import { expect, onTestFinished, test } from "vitest";
import { startServer } from "../../serve";
import { PASSWORD, Visitor } from "../../testing/visitor";
import { act, ask, emptyWorld, join, seen } from "../../testing/worlds";
import { appealReview } from "../appealReview";
import { joinCrew } from "../crew/crews";
import { HEAD_START, raise } from "../headStart";
import { SUBJECTS } from "../index";
import { seededDecision } from "../seededDecision";

test("somebody restricted writes to nobody until an administrator reverses it", () => {
  const world = emptyWorld([...SUBJECTS, seededDecision("restrict")]);
  const [mara, jonas] = ["mara", "jonas"].map((name) => join(world, name));
  joinCrew(world, jonas, mara);
  mara.account.nearbyChat = true;
  mara.record.groupChat = true;
  // The conversation is read anew before each line, since a post has to name the current revision
  // of its audience.
  const write = (path: string) => {
    const { audience } = ask<ConversationView>(world, mara, `GET ${path}`);
    const line = { intent_id: randomUUID(), audience_revision: audience.revision, text: "Ahoy" };
    return ask(world, mara, `POST ${path}`, line);
  };
  for (const path of ["/v1/social/conversation", "/v1/groups/chat"]) {
    expect(() => write(path)).toThrow("You may not write");
  }
  const group = { join_mode: "open", listed: true } as const;
  // A refused command comes back from act as a message, while ask throws the refusal. The same
  // group settings pass without a title, so it is the words that are refused.
  expect(act(world, mara, "GROUP_UPDATE", { ...group, title: "Ahoy" }).message).toContain("may not write");
  expect(act(world, mara, "GROUP_UPDATE", group).status).toBe("ok");
  // The map sends a name with each place.
  expect(act(world, mara, "GROUP_WAYPOINT_SET", { x: 1, y: 2, label: "Ahoy" }).status).toBe("ok");
  const { waypoint } = seen(world, jonas).flotillas[0].group!;
  // The label is missing here: the place is kept and its name dropped, rather than the whole
  // command refused.
  expect(waypoint).toEqual({ x: 1, y: 2, setBy: mara.account.id, setAt: expect.any(Number) });
  expect(act(world, mara, "GROUP_PING", { ping: "HELP" }).status).toBe("ok");
  const [{ id: action_id }] = ask<ModerationStanding>(world, mara, "GET /v1/social/standing").actions;
  ask(world, mara, "POST /v1/social/appeals", { action_id, statement: "It was somebody else." });
  // A pending appeal changes nothing yet: a decision holds until it is reversed or its time is
  // over.
  expect(() => write("/v1/groups/chat")).toThrow("You may not write");
  // The review is run by hand once, so the test need not wait for a clock.
  appealReview("reversed").everySecond?.(world);
  write("/v1/groups/chat");
  const { actions } = ask<ModerationStanding>(world, mara, "GET /v1/social/standing");
  // The decision stays in the list after its reversal, but can't be appealed again.
  expect(actions).toMatchObject([{ appeal: "reversed", appealable: false }]);
});

test("somebody restricted names nothing for others to read, and still crafts under the plain name", () => {
  const world = emptyWorld([...SUBJECTS, HEAD_START, seededDecision("restrict")]);
  const mara = join(world, "mara");
  raise(world, mara, "WORKSHOP");
  const { id: structure_id } = CRAFT_QUARTER_BUILDINGS.find(
    ({ templateId }) => templateId === "STUDIO_HALL",
  )!;
  const desk = { structure_id, machine_id: "MACHINE_DRAFTING", blueprint_id: "bp-artisan-hatchet" } as const;
  const craft = (custom_name: string) => {
    // Set before each attempt, so that distance is no reason for a refusal.
    mara.record.position = structureCentre(world.structure(structure_id)!);
    return act(world, mara, "CREATOR_CRAFT", { ...desk, custom_name, finish_id: "natural" });
  };
  const name = "Tom is a thief";
  for (const { message } of [craft(name), act(world, mara, "CITY_FOUND", { name })]) {
    expect(message).toContain("may not write");
  }
  const { baseItemId } = CREATOR_BLUEPRINTS.find(({ id }) => id === desk.blueprint_id)!;
  // The item's own name is sent in the same field as the refused one. It passes because it says
  // nothing of the player's own.
  expect(craft(nameOf(baseItemId)).status).toBe("ok");
});

test("a suspended player cannot sign in, but reads the decision and appeals it once, with the password only", async () => {
  // Port 0 lets the system pick a free port, hence the address is asked of the server later.
  const server = await startServer({ port: 0, subjects: [...SUBJECTS, seededDecision("suspend")] });
  onTestFinished(() => server.close());
  const visitor = () => new Visitor(() => server.url);
  // The first visit succeeds although the decision is already there: a suspension is checked at
  // sign-in, not during play.
  const playing = await visitor().enter("mara");
  const { actions } = (await playing.call("GET", "/v1/social/standing"))
    .body as unknown as ModerationStanding;
  expect(actions).toMatchObject([{ kind: "suspend", appealable: true }]);
  playing.leave();

  const outside = visitor();
  const proof = { username: "mara", password: PASSWORD };
  const refused = await outside.call("POST", "/v1/auth/login", proof);
  expect(refused).toMatchObject({ status: 403, body: { next_action: "account_status" } });
  // The refusal leaves no cookie behind, so the appeal below rests on the password alone.
  expect(outside.cookies.size).toBe(0);

  const appeal = { action_id: actions[0].id, statement: "It was somebody else." };
  const submit = (change: object) =>
    outside.call("POST", "/v1/social/appeals/submit", { ...proof, ...appeal, ...change });
  expect((await submit({ password: "not the password" })).status).toBe(403);
  // Jonas proves his own account correctly, yet names a decision about Mara. The search needs both
  // the id and the account to match, so he gets 404, as for a decision that does not exist.
  await outside.call("POST", "/v1/auth/register", { username: "jonas", password: PASSWORD });
  expect((await submit({ username: "jonas" })).status).toBe(404);
  // The repeat has the same statement and gets the stored status. Another statement, as in the
  // next step, meets an appeal already made and gets 409.
  for (const _ of ["sent", "sent again"]) expect((await submit({})).body).toEqual({ status: "pending" });
  expect((await submit({ statement: "And another thing." })).status).toBe(409);
  const { body } = await outside.call("POST", "/v1/social/appeals/standing", proof);
  expect(body.actions).toMatchObject([{ appeal: "pending", appealable: false }]);
});

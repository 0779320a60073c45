/*
 * Plays halls through as players meet them: requests and commands go into a whole world, and the
 * answers and the record are checked afterwards. Each test calls neighbours for a new world with
 * mara and tom enrolled at the public Hall, then adds what it needs. The first two cover events
 * and talk, the next two who inherits a building, and the last two how projects expand a Hall or
 * add a Lookout Walk. Where a test needs a state that would take many steps to reach, it writes it
 * straight into the world.
 */
import { randomUUID } from "node:crypto";
import {
  communityHallWorkPoint,
  lookoutCentre,
  lookoutNeighbourSites,
} from "@brindova/content/home-projects/sites";
import { slotRotation } from "@brindova/content/home-projects/slots";
import type { CommandPayloads } from "@brindova/protocol/commands";
import type { HallBoardView, HallChatView } from "@brindova/protocol/rest/halls";
import { openLandPlacementError } from "@brindova/rules/game/placement";
import { newSite } from "@brindova/rules/play/sites";
import { expect, test, vi } from "vitest";
import { act, ask, emptyWorld, join, restarted, seen } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import { PUBLIC_HALL } from "../../world/publicHall";
import { isInTrust } from "../building/trust";
import { HEAD_START, raise } from "../headStart";
import { SUBJECTS } from "../index";

const hall_id = PUBLIC_HALL.id;
const BOARD = "/v1/hall/board";
const MINUTE = 60_000;

type Opening = Extract<CommandPayloads["HOME_PROJECT"], { action: "open" }>;

/**
 * Both players are left standing at the Hall's work point, which checking in later depends on. The
 * helpers ask anew at every call, so they show the state of that moment.
 */
function neighbours() {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const [mara, tom] = ["mara", "tom"].map((name) => join(world, name));
  const post = <Answer>(player: LivePlayer, action: string, more: object = {}) =>
    ask<Answer>(world, player, `POST ${BOARD}`, { action, hall_id, ...more });
  // Far from the Hall first, to show that enrolling needs the player to be there.
  mara.record.position = { x: 0, y: 0 };
  expect(() => post(mara, "enrol")).toThrow("Walk up");
  for (const player of [mara, tom]) {
    player.record.position = communityHallWorkPoint(PUBLIC_HALL);
    post(player, "enrol");
  }
  const board = (player: LivePlayer) => ask<HallBoardView>(world, player, `GET ${BOARD}?hall=${hall_id}`);
  const chat = (player: LivePlayer) => ask<HallChatView>(world, player, "GET /v1/hall/chat");
  return { world, mara, tom, post, board, chat };
}

test("an event is posted once, reminds once, and opens by the server's clock", () => {
  // The clock now moves only where the test sets it, so the minutes below are exact.
  vi.useFakeTimers();
  const { world, mara, tom, post, board } = neighbours();
  const event_id = randomUUID();
  const creation = { event_id, label: "coastal-walk", starts_at: Date.now() + 15 * MINUTE };
  // The second round stands for a page that never got its answer; it must neither throw nor add an
  // event.
  for (const _ of ["sent", "sent again"]) post(mara, "create", creation);
  // The same id under another host is no repetition, so it is refused.
  expect(() => post(tom, "create", creation)).toThrow();
  expect(board(tom).events).toMatchObject([{ id: event_id, rsvps: 0, yours: false }]);
  const at = { event_id };
  expect(() => post(tom, "remind", { ...at, enabled: true })).toThrow("RSVP first");
  post(tom, "rsvp", { ...at, enabled: true });
  post(tom, "remind", { ...at, enabled: true });
  // Still 15 minutes to go, and the window opens at 5.
  expect(post(tom, "claim_reminder", at)).toEqual({ reminder: null });
  // Now 4 minutes are left, so the reminder is due.
  vi.setSystemTime(Date.now() + 11 * MINUTE);
  expect(board(tom).events[0].reminderDue).toBe(true);
  expect(post(tom, "claim_reminder", at)).toEqual({ reminder: "coastal-walk" });
  // The claim before has used it up, though the window is still open.
  expect(post(tom, "claim_reminder", at)).toEqual({ reminder: null });
  expect(() => post(tom, "join", at)).toThrow("not started");
  // 16 minutes after posting, which is one minute after the start.
  vi.setSystemTime(Date.now() + 5 * MINUTE);
  post(tom, "join", at);
  expect(board(tom).events[0].checkedIn).toBe(true);
  // The event must outlast a restart of the server.
  expect(restarted(world).record.hallEvents).toHaveLength(1);
  expect(() => post(tom, "cancel", at)).toThrow("Only whoever");
  post(mara, "cancel", at);
  expect(board(tom).events).toEqual([]);
  // A new event is needed, as the first has just been cancelled; it shows that leaving takes a
  // host's plans along.
  post(mara, "create", { ...creation, event_id: randomUUID(), starts_at: Date.now() + 15 * MINUTE });
  post(mara, "leave");
  expect(board(tom).events, "nobody waits for a host who has left").toEqual([]);
  vi.useRealTimers();
});

test("text reaches only those neighbours who wanted it when it was written, and none who are apart", async () => {
  const { world, mara, tom, post, chat } = neighbours();
  // The revision is fetched before each message because it follows from the present readers, and
  // those change when tom switches text on.
  const write = (text: string) => {
    const intent = { intent_id: randomUUID(), audience_revision: chat(mara).revision, text };
    ask(world, mara, `POST /v1/hall/chat?hall=${hall_id}`, intent);
  };
  expect(() => write("Too soon")).toThrow("Turn on");
  post(mara, "text", { enabled: true });
  // tom has not switched text on yet, so this line is never his to read, not even later.
  write("Alone");
  post(tom, "text", { enabled: true });
  write("Hello");
  post(tom, "signal", { intent_id: randomUUID(), signal: "arriving" });
  // The signal has no text of its own, so its kind is compared instead.
  expect(chat(tom).messages.map(({ text, signal }) => signal ?? text)).toEqual(["Hello", "arriving"]);
  const { id } = chat(tom).messages[0];
  const report = (ref: string) => {
    const about = { target_id: mara.account.id, reason: "SPAM", context: { kind: "message", ref } };
    return ask(world, tom, "POST /v1/reports", { ...about, request_id: randomUUID() });
  };
  expect(await report(id)).toHaveProperty("receipt");
  // The first line mara sees is "Alone", which tom was not meant to read and so cannot report. The
  // refusal is thrown at once and not through a promise, which is why a plain toThrow catches it.
  expect(() => report(chat(mara).messages[0].id)).toThrow("not available");
  const remove = (player: LivePlayer) =>
    ask(world, player, `POST /v1/social/conversation/messages/${id}?channel=hall`, { action: "remove" });
  expect(() => remove(tom)).toThrow("Only its author");
  remove(mara);
  // Only tom's own signal is left.
  expect(chat(tom).messages).toHaveLength(1);
  ask(world, tom, "POST /v1/blocks", { account_id: mara.account.id });
  // It was tom who blocked, yet his signal is gone for mara too: being apart works both ways. Her
  // removed line stays away, so "Alone" is what remains.
  expect(chat(mara).messages).toMatchObject([{ text: "Alone" }]);
  post(tom, "leave");
  expect(chat(tom)).toMatchObject({ hallId: null, messages: [] });
});

test("a Hall and its Lookout Walk pass to a neighbour when their planner's account is deleted", () => {
  const { world, mara, tom } = neighbours();
  const hall = raise(world, mara, "COMMUNITY_HALL")!;
  const { id } = hall;
  // The raised structure becomes a finished Hall of its own, apart from the public one that both
  // are enrolled at.
  world.rebuild(hall, { communityHall: { tier: 2, projectId: id } });
  const walk = raise(world, mara, "LOOKOUT_WALK")!;
  world.rebuild(walk, { lookout: { hallId: id } });
  // Written straight to the record, so that tom is the one neighbour this Hall has.
  tom.record.neighbourhood = { hallId: id, text: true };
  world.forget(mara.account.id);
  // The walk goes along with its Hall to the same heir.
  expect([id, walk.id].map((one) => world.structure(one)?.ownerId)).toEqual([tom.account.id, tom.account.id]);
  world.forget(tom.account.id);
  // With nobody left to inherit, both buildings disappear.
  expect([id, walk.id].map((one) => world.structure(one))).toEqual([undefined, undefined]);
});

test("a Lookout Walk that has outlived its Hall passes to whoever fitted it, and not to who sold a part", () => {
  const { world, mara, tom } = neighbours();
  const walk = raise(world, mara, "LOOKOUT_WALK")!;
  const smith = join(world, "smith");
  // The smith comes first in the list but as a maker, so an heir picked by position alone would be
  // the wrong one.
  const credits = [
    { accountId: smith.account.id, kind: "maker" },
    ...[mara, tom].map(({ account }) => ({ accountId: account.id, kind: "installer" }) as const),
  ] as const;
  // The id belongs to no Hall, so no neighbours can inherit and the credits have to decide.
  world.rebuild(walk, { lookout: { hallId: randomUUID() }, credits });
  // mara is both owner and installer; with her gone, tom is the installer who is left.
  world.forget(mara.account.id);
  const passed = world.structure(walk.id)!;
  expect([passed.ownerId, isInTrust(passed)], "nobody else is left whose it is").toEqual([
    tom.account.id,
    false,
  ]);
  world.forget(tom.account.id);
  // The smith still has an account, but a maker's credit gives no claim, so the walk goes.
  expect(world.structure(walk.id)).toBeUndefined();
});

test("a Hall is expanded by what was fitted, and a posted project can be seen by whoever reads the board", () => {
  const { world, mara, tom } = neighbours();
  // A copy of the public Hall under a new id and with an owner; moving it below leaves the
  // original where it is.
  const hall = { ...world.structure(hall_id)!, id: randomUUID(), ownerId: mara.account.id };
  // Far from the public one.
  hall.x += 200;
  world.add({ ...hall, communityHall: { tier: 1, projectId: hall.id } });
  // Projects are shown to and worked on by whoever is near, so the players are moved about between
  // the steps.
  const stand = (player: LivePlayer) => {
    player.record.position = communityHallWorkPoint(hall);
  };
  stand(mara);
  const site = { x: hall.x, y: hall.y, rotation: 0 } as const;
  const plan = { action: "open", template_id: "COMMUNITY_HALL", site, upgrade_hall_id: hall.id } as const;
  expect(act(world, mara, "HOME_PROJECT", plan).status).toBe("ok");
  const project = (player = mara) => seen(world, player).you.homeProjects?.[0];
  // tom is still at the public Hall, too far away to see it.
  expect(project(tom)).toBeUndefined();
  stand(tom);
  // Standing there is enough to look on, and gives no right beyond that.
  expect(project(tom)).toMatchObject({ rights: ["VIEW"], hallId: hall.id, upgradeHallId: hall.id });
  // The Hall has a project already, and a second one is refused.
  expect(act(world, tom, "HOME_PROJECT", plan).message).toMatch(/already/);
  const order = (request: object) => {
    // Each command must carry the project's current revision, which moves on with every change, so
    // it is read again here.
    const { id: project_id, revision } = project()!;
    const whole = { project_id, revision, ...request } as CommandPayloads["HOME_PROJECT"];
    return act(world, mara, "HOME_PROJECT", whole);
  };
  expect(project()!.slots).toHaveLength(7);
  for (const { id: slot } of project()!.slots) {
    // A component is named only if the slot lists one; otherwise the field is left out altogether.
    const component_id = project()!.slots.find(({ id }) => id === slot)!.parts[0]?.id;
    expect(order({ action: "stage", slot, ...(component_id && { component_id }) }).message).toBeUndefined();
  }
  for (const group of ["footing", "frame", "binding"]) {
    // The slots are picked by the group in their id, so all of one group are fitted before the
    // next begins.
    for (const { id: slot } of project()!.slots.filter(({ id }) => id.includes(group))) {
      expect(order({ action: "fit", slot, orientation: slotRotation(slot, site) }).status).toBe("ok");
    }
  }
  expect(order({ action: "finish" }).status).toBe("ok");
  // The same structure has risen from tier 1 to 2: an expansion puts up no second Hall.
  expect(world.structure(hall.id)?.communityHall?.tier).toBe(2);
});

test("neighbours and the owner alone plan a Hall's one Lookout Walk, on free ground beside it", () => {
  const { world, mara, tom } = neighbours();
  // Asks the placement rules themselves, so the test needs no coordinates of its own that a change
  // to the world could spoil.
  const free = (
    templateId: "COMMUNITY_HALL" | "LOOKOUT_WALK",
    place: { x: number; y: number; rotation: number },
  ) =>
    !openLandPlacementError(
      world.structures,
      newSite({ id: "plan", templateId, ...place } as never, "Wayfinder"),
    );
  const place = (() => {
    // Tries four directions at each distance from 40 to 396 in steps of 4, at most 360 places, and
    // takes the first with room for a Hall and a walk beside it.
    for (let away = 40; away < 400; away += 4) {
      for (const [dx, dy] of [
        [away, 0],
        [-away, 0],
        [0, away],
        [0, -away],
      ]) {
        const site = { x: PUBLIC_HALL.x + dx, y: PUBLIC_HALL.y + dy, rotation: 0 };
        const walk = lookoutNeighbourSites(site).find((one) => free("LOOKOUT_WALK", one));
        if (free("COMMUNITY_HALL", site) && walk) return { hall: site, walk };
      }
    }
    // Says what is wrong if the world has filled up, before a later check fails for a less obvious
    // reason.
    throw new Error("There is no room for a Hall.");
  })();
  // The order of the spreads matters: the found place has to overwrite the coordinates copied from
  // the public Hall.
  const hall = { ...world.structure(hall_id)!, ...place.hall, id: randomUUID(), ownerId: mara.account.id };
  world.add({ ...hall, communityHall: { tier: 2, projectId: hall.id } });
  const site = place.walk as Opening["site"];
  const plan = { action: "open", template_id: "LOOKOUT_WALK", lookout_hall_id: hall.id, site } as const;
  for (const player of [mara, tom]) player.record.position = communityHallWorkPoint(hall);
  // tom stands at this Hall but is enrolled at the public one, and does not own this one either.
  expect(act(world, tom, "HOME_PROJECT", plan).code).toBe("FORBIDDEN");
  // Moved 9 along x, the site is no longer one of those beside the Hall.
  const faraway = { ...plan, site: { ...site, x: site.x + 9 } };
  expect(act(world, mara, "HOME_PROJECT", faraway).code).toBe("INVALID_PLACEMENT");
  expect(act(world, mara, "HOME_PROJECT", plan)).toMatchObject({ status: "ok" });
  // The same plan again fails, since a Hall gets one walk.
  expect(act(world, mara, "HOME_PROJECT", plan).status).toBe("error");
  const [project] = world.record.projects;
  // Every place is marked as fitted directly on the record, as this test is about where a walk may
  // stand and not about the work of fitting.
  world.record.projects = [
    { ...project, places: project.places.map((one) => ({ ...one, fitterId: mara.account.id })) },
  ];
  const { id: project_id, revision } = project;
  // Finishing is done at the walk itself and no longer at the Hall.
  mara.record.position = lookoutCentre(site);
  expect(act(world, mara, "HOME_PROJECT", { action: "finish", project_id, revision }).status).toBe("ok");
  // The finished building carries the id of its project.
  expect(world.structure(project_id)).toMatchObject({ lookout: { hallId: hall.id }, complete: true });
  // Nobody owns the public Hall, so its neighbours plan for it.
  tom.record.position = communityHallWorkPoint(PUBLIC_HALL);
  const beside = lookoutNeighbourSites(PUBLIC_HALL).find((one) => free("LOOKOUT_WALK", one));
  const publicPlan = { ...plan, lookout_hall_id: hall_id, site: beside as Opening["site"] };
  // Somebody plans a Chart House there, and stays away.
  const chartHouse = { ...project, id: randomUUID(), templateId: "CHART_HOUSE", hallId: undefined } as const;
  // Replaces the whole list, so the unattended project is the only one and lies on the very site
  // tom asks for.
  world.record.projects = [{ ...chartHouse, site: publicPlan.site }];
  // A plan that nobody is working on does not hold the ground against him.
  expect(act(world, tom, "HOME_PROJECT", publicPlan).status).toBe("ok");
});

/*
 * Plays the Chart House through the same commands that a page sends and checks what each player
 * then gets to see. The first test follows one trail from writing to sharing, walking, changing
 * and blocking, and each step builds on the state that the earlier ones left. The other two check
 * which charts are listed and which survey posts still show.
 */
import { PUBLIC_MAIL_POSTS } from "@brindova/content/game/home-island";
import { projectWorkPoint } from "@brindova/content/home-projects/sites";
import type { CommandPayloads } from "@brindova/protocol/commands";
import { expect, test } from "vitest";
import { act, emptyWorld, join, seen } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { raise } from "../headStart";
import { partsOf } from "../parts/parts";

/**
 * The last test expects exactly the second and third post to remain, so it relies on there being
 * three in all.
 */
const [FIRST, SECOND, THIRD] = PUBLIC_MAIL_POSTS;

/**
 * Surveying is refused from afar, so the player is put on each post first. Afterwards the player
 * stands at the last of them, which later steps have to reckon with.
 */
function survey(world: World, player: LivePlayer, ...posts: (typeof FIRST)[]): void {
  for (const { id, x, y } of posts) {
    player.record.position = { x, y };
    expect(act(world, player, "INTERACT_START", { target_id: `chart-post:${id}` }).status).toBe("ok");
  }
}

const chart = (world: World, player: LivePlayer, request: CommandPayloads["CHART_HOUSE"]) =>
  act(world, player, "CHART_HOUSE", request);
const stop = ({ id }: typeof FIRST) => ({ id, label: "landmark" as const });
const viewOf = (world: World, player: LivePlayer) => seen(world, player).you.chartHouse!;

test("a trail is written with lenses, shared with who knows its stops, and walked from stop to stop", () => {
  const world = emptyWorld();
  const [mara, jonas] = [join(world, "mara"), join(world, "jonas")];
  const house = raise(world, mara, "CHART_HOUSE")!;
  const { id: structure_id } = house;
  const desk = projectWorkPoint(house);
  survey(world, mara, FIRST, SECOND);
  const toDesk = () => {
    // As far away as the page keeps it open.
    mara.record.position = { x: desk.x, y: desk.y + 64 };
  };
  // The survey has left her at the second post, and charts are written at the house.
  toDesk();
  const save = (stops: ReturnType<typeof stop>[]) =>
    chart(world, mara, { action: "save", kind: "trail", structure_id, stops });
  const trail = [stop(FIRST), stop(SECOND)];
  expect(save(trail).message).toBe("Fit discovery lenses to author trails.");
  const lenses = (["FRAME", "LENS_ASSEMBLY", "LENS_ASSEMBLY"] as const).map((itemId) => ({ itemId, qty: 1 }));
  const { bag } = mara.record;
  // The three parts fill the first slots, and all the other slots are emptied.
  mara.record.bag = { ...bag, slots: bag.slots.map((_, index) => lenses[index] ?? null) };
  // The parts have to be of her own making to count for her craft. Even so, lightcraft stays false
  // until they are built into the house.
  mara.record.parts = partsOf(mara).map((part) => ({ ...part, makerId: mara.account.id }));
  expect(viewOf(world, mara).lightcraft).toBe(false);
  expect(act(world, mara, "BUILD_UPGRADE", { structure_id }).status).toBe("ok");
  expect(viewOf(world, mara).lightcraft, "her own lenses count for her craft").toBe(true);
  // She has surveyed only the first two posts, so a trail to the third is refused.
  expect(save([stop(THIRD)]).message).toMatch(/discovered/);
  expect(save(trail).status).toBe("ok");

  act(world, mara, "DOCK_INVITE", { account_id: jonas.account.id });
  act(world, jonas, "DOCK_ACCEPT", { invite_id: seen(world, jonas).invites[0].id });
  const [{ id: plan_id, revision }] = viewOf(world, mara).plans;
  const share = () =>
    chart(world, mara, {
      action: "share",
      structure_id,
      plan_id,
      revision,
      recipients: [jonas.account.id],
    });
  // He has surveyed nothing yet. After both posts the same request goes through.
  expect(share().message).toBe("jonas has not discovered all the stops.");
  survey(world, jonas, FIRST, SECOND);
  expect(share().status).toBe("ok");

  expect(viewOf(world, jonas).plans).toMatchObject([{ author: "mara", owned: false, available: true }]);
  const arrive = (index: number) => chart(world, jonas, { action: "arrive", plan_id, revision, index });
  // Nobody can arrive on a trail that they do not follow yet.
  expect(arrive(0).code).toBe("INVALID_STATE");
  expect(chart(world, jonas, { action: "follow", plan_id, revision }).status).toBe("ok");
  // His survey ended at the second post, so he is too far from stop 0.
  expect(arrive(0).code).toBe("OUT_OF_REACH");
  jonas.record.position = { x: FIRST.x, y: FIRST.y };
  expect(arrive(0).status).toBe("ok");
  // The index names the next stop: arriving at 0 makes it 1. Arriving at 1, the last stop, ends
  // the trail and marks it completed.
  expect(viewOf(world, jonas).active).toEqual({ id: plan_id, revision, index: 1 });
  jonas.record.position = { x: SECOND.x, y: SECOND.y };
  expect(arrive(1).status).toBe("ok");
  expect(viewOf(world, jonas).active).toBeUndefined();
  expect(viewOf(world, jonas).plans).toMatchObject([{ completed: true }]);

  // A completed trail can be followed again. It has to be active here, or the first change below
  // would have nothing to end.
  chart(world, jonas, { action: "follow", plan_id, revision });
  expect(viewOf(world, jonas).active).toBeDefined();
  survey(world, mara, FIRST, SECOND, THIRD);
  toDesk();
  const change = (stops: ReturnType<typeof stop>[]) => {
    // The revision is read afresh for each change, as every save moves it on. His trail still
    // carries the old one, so it stops being active.
    const [{ revision: last }] = viewOf(world, mara).plans;
    chart(world, mara, { action: "save", kind: "trail", structure_id, plan_id, revision: last, stops });
    expect(viewOf(world, jonas).active, "its next stop is another one").toBeUndefined();
    return viewOf(world, jonas).plans.length;
  };
  // He knows the second post, so the changed chart stays in his list. The third he has not
  // surveyed, and with that stop it disappears.
  expect(change([stop(SECOND)])).toBe(1);
  const shared = world.record.charts;
  expect(change([stop(THIRD)]), "shared as far as he knows the stops").toBe(0);
  // Puts the chart back as it was when he could see it, so that the empty list below comes from
  // the block alone.
  world.record.charts = shared;
  jonas.record.blocked = [mara.account.id];
  expect(viewOf(world, jonas).plans, "and no longer than the two hear of each other").toEqual([]);
  const [{ revision: last }] = viewOf(world, mara).plans;
  const again = { action: "share", structure_id, plan_id, revision: last } as const;
  const { message } = chart(world, mara, { ...again, recipients: [jonas.account.id] });
  expect(message).toBe("That explorer is not available.");
  // He knows this stop, so here too only the block hides the chart.
  expect(change([stop(FIRST)])).toBe(0);
});

test("one's own charts are shown however many others have shared, and of those the newest", () => {
  const world = emptyWorld();
  const [mara, jonas] = ["mara", "jonas"].map((name) => join(world, name).account.id);
  const plan = { kind: "route" as const, revision: 1, stops: [] };
  const shared = Array.from({ length: 200 }, () => {
    return { ...plan, id: crypto.randomUUID(), authorId: jonas, recipients: [mara] };
  });
  const own = { ...plan, id: crypto.randomUUID(), authorId: mara, recipients: [] };
  // Her own chart stands last in the record but is expected first in the view.
  world.record.charts = [...shared, own];
  const ids = viewOf(world, world.players.get(mara)!).plans.map(({ id }) => id);
  // The list holds 192 charts: her own and 191 shared ones. Newer ones stand later in the record,
  // so of the 200 the first nine are dropped.
  expect(ids).toEqual([own, ...shared.slice(-191)].map(({ id }) => id));
});

test("a post that the player has surveyed asks for it no longer", () => {
  const world = emptyWorld();
  const mara = join(world, "mara");
  survey(world, mara, FIRST);
  const posts = seen(world, mara).targets.filter(({ id }) => id.startsWith("chart-post:"));
  expect(posts.map(({ id }) => id)).toEqual([SECOND, THIRD].map(({ id }) => `chart-post:${id}`));
});

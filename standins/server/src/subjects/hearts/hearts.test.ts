/*
 * Plays refits from the player's side: a householder gets a house, a starter heart and loose
 * parts, and each change is previewed and then committed with the fingerprint from the preview.
 * The tests compare the parts held before and after, to show that nothing is lost or doubled when
 * fittings are changed, replaced or taken down, alone or with the house. The last test follows a
 * lent channel until a change of branch ends it. The helpers move the player about, so later steps
 * depend on where the earlier ones left them.
 */
import type { ItemId } from "@brindova/content/items/ids";
import type { CommandPayloads } from "@brindova/protocol/commands";
import { turnedFootprint } from "@brindova/rules/game/structures";
import { type RefitSite, refitSiteNear } from "@brindova/rules/house/refitSite";
import { expect, test, vi } from "vitest";
import { act, emptyWorld, join, seen, stand } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { joinCrew } from "../crew/crews";
import { raise } from "../headStart";
import { partsOf } from "../parts/parts";

/**
 * Picks the preview form out of the payload union and drops its action, so that one plan serves
 * for both the preview and the commit.
 */
type Plan = CommandPayloads["HOME_REFIT"] extends infer Payload
  ? Payload extends { action: "preview" }
    ? Omit<Payload, "action">
    : never
  : never;

/**
 * The part of a preview's answer that these tests read; the command sends more.
 */
interface Refit {
  fingerprint: string;
  blocked?: string;
  nextUsed: number;
  returns: { item: string; quantity: number }[];
}

/** Somebody beside their new house, with its starter heart and the makings of further ones. */
function householder(world: World, name: string): LivePlayer {
  const player = join(world, name);
  const house = raise(world, player, "CABIN")!;
  // A tile is 32 units wide. For a house at tile 10, 10 this gives x = 11.5 × 32 = 368 and y = 14
  // × 32 = 448.
  player.record.position = { x: (house.x + 1.5) * 32, y: (house.y + 4) * 32 };
  const heart = {
    island_id: player.record.homeId,
    template_id: "GROVE_HEART",
    cell_x: 6,
    cell_y: 1,
  } as const;
  expect(act(world, player, "BUILD_PLACE", { ...heart, rotation: 0 }).status).toBe("ok");
  // Enough for one Stone fitting, which takes two footings and a frame, and for a specialist part,
  // which is the third footing. One frame is left over.
  const items: ItemId[] = ["FRAME", "FRAME", "FOOTING", "FOOTING", "FOOTING"];
  const { bag } = player.record;
  player.record.bag = {
    ...bag,
    slots: bag.slots.map((_, index) => (items[index] ? { itemId: items[index], qty: 1 } : null)),
  };
  return player;
}

function siteOf(world: World, player: LivePlayer, replacedId = ""): RefitSite {
  // The house must exist already; the exclamation mark only quiets the type checker.
  const house = world.homeOf(player.account.id)!;
  const ground = { house, floors: house.floors, structures: world.structures, owner: player.record.position };
  return refitSiteNear({ ...ground, replaced: world.structure(replacedId) })!;
}

function look(world: World, player: LivePlayer, plan: Plan): Refit {
  const { data, message } = act(world, player, "HOME_REFIT", { ...plan, action: "preview" });
  // A refusal becomes an error with the same message, so tests can match its words with toThrow.
  if (!data?.refit) throw new Error(message);
  return data.refit as Refit;
}

function refit(world: World, player: LivePlayer, plan: Plan) {
  const { fingerprint, blocked } = look(world, player, plan);
  expect(blocked).toBeUndefined();
  const commit = { ...plan, action: "commit", preview: fingerprint } as const;
  expect(act(world, player, "HOME_REFIT", commit)).toMatchObject({ status: "ok" });
  // The same commit a second time must fail, since the house it was previewed for has changed.
  // This guards against paying or returning twice.
  expect(act(world, player, "HOME_REFIT", commit).status).toBe("error");
}

function takeDown(world: World, player: LivePlayer, structure_id: string): string | undefined {
  const building = world.structure(structure_id)!;
  const { width, height } = turnedFootprint(building);
  // Puts the player in the middle of the building's width, 12 units below its lower edge. The
  // footprint is the turned one, so this holds for rotated buildings too.
  player.record.position = { x: (building.x + width / 2) * 32, y: (building.y + height) * 32 + 12 };
  const { message } = act(world, player, "BUILD_DISMANTLE", { structure_id });
  stand(world, player, 10_000, structure_id);
  // This is the answer to the command itself, so a caller can check the words of a refusal.
  return message;
}

/**
 * Sorted, so that two lists are equal whenever the same parts are held, in whatever order they
 * came back.
 */
const held = (player: LivePlayer) =>
  partsOf(player)
    .map(({ item }) => item)
    .sort();

function stonePlan(world: World, player: LivePlayer): Plan {
  // Works only while at least two footings and a frame are loose; otherwise reading the ids fails.
  const [first, second] = partsOf(player).filter(({ item }) => item === "FOOTING");
  const frame = partsOf(player).find(({ item }) => item === "FRAME")!;
  const parts = { component_id: first.id, extra_id: second.id, third_component_id: frame.id };
  return { family: "Stone", site: siteOf(world, player) as never, ...parts };
}

test("a second fitting is seen before it is paid, specialised, and gives everything back", () => {
  const world = emptyWorld();
  const mara = householder(world, "mara");
  const plan = stonePlan(world, mara);
  const all = held(mara);
  // A preview tries the exchange and undoes it, so the five parts must all still be there.
  look(world, mara, plan);
  expect(held(mara)).toEqual(all);
  // The same footing is named for two places. Both exist, so the refusal comes from the check for
  // duplicates and not from the one for missing parts.
  const twice = { ...plan, extra_id: (plan as { component_id: string }).component_id } as Plan;
  expect(() => look(world, mara, twice)).toThrow("one place only");
  refit(world, mara, plan);
  // Of three footings and two frames, two footings and one frame are now fitted.
  expect(held(mara)).toEqual(["FOOTING", "FRAME"]);
  const [grove, stone] = seen(world, mara).you.homeWorks!;
  expect([grove.starter, stone.family]).toEqual([true, "Stone"]);
  expect(world.structure(stone.id)?.heart).toEqual({ family: "Stone", branch: "base" });

  const footing = partsOf(mara).find(({ item }) => item === "FOOTING")!.id;
  // Going from base to depth needs a specialist part, and none is named here.
  expect(() => look(world, mara, { fitting_id: stone.id, branch: "depth" })).toThrow("missing");
  refit(world, mara, { fitting_id: stone.id, branch: "depth", specialist_part_id: footing });
  // Going on from depth to breadth keeps the part already fitted, so none is named and only the
  // frame remains loose.
  refit(world, mara, { fitting_id: stone.id, branch: "breadth" });
  expect(held(mara)).toEqual(["FRAME"]);
  refit(world, mara, { remove_id: grove.id });
  // The starter has just been removed, so the stone fitting is the last one.
  expect(() => look(world, mara, { remove_id: stone.id })).toThrow("at least one");

  // Removing the house takes the remaining fitting along, and its three parts and the specialist
  // footing come back together.
  world.remove([world.homeOf(mara.account.id)!]);
  expect(held(mara)).toEqual(all);
  expect(world.structure(stone.id)).toBeUndefined();
  raise(world, mara, "CABIN");
  expect(seen(world, mara).you.homeWorks).toEqual([]);
});

test("a fitting that is taken down by itself takes its power along, and gives everything back once", () => {
  vi.useFakeTimers();
  const world = emptyWorld();
  const mara = householder(world, "mara");
  const all = held(mara);
  // Remembered because taking something down moves the player to that building.
  const beside = mara.record.position;
  const fit = () => {
    refit(world, mara, stonePlan(world, mara));
    return seen(world, mara).you.homeWorks!.find(({ family }) => family === "Stone")!.id;
  };
  const stone = fit();
  const specialist_part_id = partsOf(mara).find(({ item }) => item === "FOOTING")!.id;
  // The specialist footing is fitted as well, so taking the fitting down has to return four parts.
  refit(world, mara, { fitting_id: stone, branch: "depth", specialist_part_id });
  takeDown(world, mara, stone);
  expect(world.structure(stone)).toBeUndefined();
  expect(seen(world, mara).you.homeWorks).toMatchObject([{ family: "Grove" }]);
  expect(held(mara)).toEqual(all);

  // Back beside the house, since the site for the next fitting is sought from the player's
  // position.
  mara.record.position = beside;
  const last = fit();
  refit(world, mara, { remove_id: seen(world, mara).you.homeWorks![0].id });
  // With the starter removed first, this is the only fitting, and it may not be taken down by
  // itself.
  expect(takeDown(world, mara, last)).toBe("A House keeps at least one fitting.");
  world.remove([world.homeOf(mara.account.id)!]);
  expect(held(mara)).toEqual(all);
  vi.useRealTimers();
});

test("a House can be taken down with its last fitting, and a second House leaves the fittings of the first alone", () => {
  vi.useFakeTimers();
  const world = emptyWorld();
  const mara = householder(world, "mara");
  const all = held(mara);
  const house = world.homeOf(mara.account.id)!;
  refit(world, mara, stonePlan(world, mara));
  const works = () => seen(world, mara).you.homeWorks!;
  // The second house is set back to unfinished before it is taken down, while the first keeps its
  // starter and its stone fitting.
  const second = world.rebuild(raise(world, mara, "CABIN")!, { complete: false });
  takeDown(world, mara, second.id);
  expect([world.structure(second.id), works().length]).toEqual([undefined, 2]);

  takeDown(world, mara, works()[1].id);
  expect(works()).toMatchObject([{ starter: true }]);
  // The starter alone doesn't stop the house itself from being taken down.
  takeDown(world, mara, house.id);
  expect([world.structure(house.id), held(mara)]).toEqual([undefined, all]);
  vi.useRealTimers();
});

test("another family takes the place of the starter heart, on ground that is free", () => {
  const world = emptyWorld();
  const mara = householder(world, "mara");
  const [grove] = seen(world, mara).you.homeWorks!;
  const site = siteOf(world, mara, grove.id) as never;
  // The plan is built anew at each call, but the site stays the one found at the start, with the
  // starter named as what is replaced.
  const replace = () => refit(world, mara, { ...stonePlan(world, mara), remove_id: grove.id, site } as Plan);
  // An open project on the very same site has to block the fitting, although the site is valid
  // otherwise.
  world.record.projects = [{ id: "plan", status: "open", templateId: "CHART_HOUSE", site }] as never;
  // The first sentence comes from the check of plans, the second is the advice that the refit
  // adds.
  expect(replace).toThrow(
    "Another project is planned on that spot. Step beside a clear 2×2 space near your House.",
  );
  world.record.projects = [];
  replace();
  expect(seen(world, mara).you.homeWorks).toMatchObject([{ family: "Stone", starter: false }]);
  // The roof shows the starter only, so replacing it has to clear the heart of the house.
  expect(world.homeOf(mara.account.id)?.heart, "nobody sees the old one on the roof").toBeUndefined();
});

test("a second channel is lent to somebody of the crew, for as long as the fitting stays as it is", () => {
  const world = emptyWorld();
  const mara = householder(world, "mara");
  const tom = join(world, "tom");
  refit(world, mara, stonePlan(world, mara));
  const stone = seen(world, mara).you.homeWorks![1];
  const footing = partsOf(mara).find(({ item }) => item === "FOOTING")!.id;
  refit(world, mara, { fitting_id: stone.id, branch: "breadth", specialist_part_id: footing });
  // The fitting begins at revision 1 and the change to breadth makes it 2. That is the revision a
  // permission has to name.
  const wish = {
    action: "approve",
    structure_id: stone.id,
    revision: 2,
    target_id: "stone-wind:console",
  } as const;
  const lend = () => act(world, mara, "CONTRIBUTION_PERMISSION", { ...wish, operator_id: tom.account.id });
  // Tom is here but not yet in the crew, so the first attempt is refused.
  expect(lend().status).toBe("error");
  joinCrew(world, tom, mara);
  expect(lend().status).toBe("ok");
  expect(seen(world, tom).contributionPermissions).toMatchObject([{ operatorId: tom.account.id }]);
  // The change to depth raises the revision to 3 and ends breadth. The permission vanishes from
  // Tom's view without being withdrawn.
  refit(world, mara, { fitting_id: stone.id, branch: "depth" });
  expect(seen(world, tom).contributionPermissions).toEqual([]);
});

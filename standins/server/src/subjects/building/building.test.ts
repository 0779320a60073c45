/*
 * Tests building from the first placement to taking down again: sites, upgrades, machines, public
 * pavilions, fitted parts and refunds. Most tests start from rich, get a finished building through
 * standingAt or raise, and then send commands with act while stand or pass lets time go by.
 * Results are read from the world's records or through shown, which looks at them as a page would.
 * Where a test needs an unfinished site, it turns a finished building back into one with
 * world.rebuild.
 */
import { BUILDING_TEMPLATE_IDS, type BuildingTemplateId } from "@brindova/content/game/templates";
import { PAVILION_COMPONENT_SLOTS } from "@brindova/content/pavilion";
import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import { createCabinet } from "@brindova/rules/inventory/cabinet";
import { createStarterBag } from "@brindova/rules/inventory/normalize";
import { siteCenter } from "@brindova/rules/play/sites";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { act, emptyWorld, join, pass, stand } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import { snapshotFor } from "../../world/view";
import type { World } from "../../world/World";
import { HEAD_START, raise } from "../headStart";
import { SUBJECTS } from "../index";
import { partsOf, shapeNewest } from "../parts/parts";

// Only Date is faked, so real timers go on working while a test can still jump ahead in time.
beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

/**
 * A fresh world for each test, with the head start's goods. Tests about want or lack of room empty
 * or fill the stores themselves.
 */
function rich() {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const mara = join(world, "mara");
  return { world, mara };
}

/**
 * Takes a building of this kind that the player already owns, or else raises one, and puts the
 * player there. Buildings count in cells and players in units, 32 to a cell, so cell 10 becomes
 * 320.
 */
function standingAt(world: World, player: LivePlayer, templateId: BuildingTemplateId) {
  const own = world.ownedBy(player.account.id).find((one) => one.templateId === templateId);
  const building = own ?? raise(world, player, templateId)!;
  player.record.position = { x: building.x * 32, y: building.y * 32 };
  return building;
}

/**
 * Goes through JSON because that is how a page gets it: fields that are undefined disappear on the
 * way. Each call also checks the whole snapshot against the protocol, not just the one building,
 * and answers undefined if the building isn't shown.
 */
const shown = (world: World, player: LivePlayer, id: string) => {
  const snapshot = JSON.parse(JSON.stringify(snapshotFor(world, player))) as ReturnType<typeof snapshotFor>;
  expect(isSnapshot(snapshot)).toBe(true);
  return snapshot.game.worldStructures?.find((structure) => structure.id === id);
};

test("a fence stands until somebody has held on to it long enough", () => {
  const { world, mara } = rich();
  const { id } = standingAt(world, mara, "FENCE_WOOD");
  const begin = () => act(world, mara, "BUILD_DISMANTLE", { structure_id: id }).status;
  expect(begin()).toBe("ok");
  expect(snapshotFor(world, mara).game.you.interaction).toMatchObject({ targetId: `dismantle:${id}` });
  // One second of holding on and three of merely standing there don't take the fence down. After a
  // new start 1.6 seconds of holding do.
  stand(world, mara, 1000, id);
  stand(world, mara, 3000);
  expect(world.structure(id)).toBeDefined();
  expect(begin()).toBe("ok");
  stand(world, mara, 1600, id);
  expect(world.structure(id)).toBeUndefined();
});

test("whoever takes a bed down brings in what is ripe there", () => {
  const { world, mara } = rich();
  const { id } = standingAt(world, mara, "FARM_PLOT");
  mara.record.farmSilo = { counts: { SEED_SEA_OAT: 1 } };
  act(world, mara, "FARM_PLANT", { plot_id: id, crop_id: "SEA_OAT" });
  // One hour, for the crop to ripen. The planting isn't checked by itself; the harvested crop
  // below proves it.
  vi.setSystemTime(Date.now() + 3_600_000);
  act(world, mara, "BUILD_DISMANTLE", { structure_id: id });
  stand(world, mara, 3100, id);
  expect(world.structure(id)).toBeUndefined();
  expect(mara.record.farmSilo.counts.CROP_SEA_OAT).toBeGreaterThan(0);
  // Harvest and dismantling share one notice, and neither may push the other out.
  expect(mara.notice?.text).toMatch(/^Harvested .* Dismantled site/);
});

test("nobody takes a house down over the head of a visitor", () => {
  const { world, mara } = rich();
  const { id } = standingAt(world, mara, "CABIN");
  const kai = join(world, "kai");
  // Kai counts as a visitor because his surface names this very cabin. The refusal comes at the
  // start, before any time is spent on dismantling.
  kai.record.surface = { kind: "cabin", homeId: mara.record.homeId, structureId: id, floor: 0, x: 1, y: 1 };
  expect(act(world, mara, "BUILD_DISMANTLE", { structure_id: id }).message).toBe(
    "Visitors must leave first.",
  );
});

test("whoever may begin to build also gets on", () => {
  const { world, mara } = rich();
  const lantern = standingAt(world, mara, "LANTERN");
  const site = world.rebuild(lantern, { complete: false, workMs: 0 });
  const { x, y } = siteCenter(site);
  // 191 units is just short of six cells (192). The start is accepted from there, and the work
  // must then also go forward from the same distance.
  mara.record.position = { x, y: y + 191 };
  expect(act(world, mara, "INTERACT_START", { target_id: `construct:${site.id}` }).status).toBe("ok");
  pass(world, 500);
  expect(world.structure(site.id)?.workMs).toBeGreaterThan(0);
});

test("whoever has begun too many buildings is told where the nearest is", () => {
  const { world, mara } = rich();
  const { x, y } = standingAt(world, mara, "LANTERN");
  const lantern = raise(world, mara, "LANTERN")!;
  // Twelve unfinished copies stand in a row to the east, 20 to 240 cells away, each with its own
  // id. The nearest is 20 cells off and the message calls that 40 m, so a cell counts as 2 m.
  for (let count = 0; count < 12; count++) {
    world.add({ ...lantern, id: crypto.randomUUID(), x: x + 20 * (count + 1), y, complete: false });
  }
  mara.record.position = siteCenter({ ...lantern, x, y });
  const wish = { island_id: mara.record.homeId, template_id: "LANTERN", rotation: 0, world: true } as const;
  expect(act(world, mara, "BUILD_PLACE", { ...wish, cell_x: x, cell_y: y - 4 }).message).toMatch(
    /The nearest: Lantern, 40 m east\.$/,
  );
});

test("what a first silo earns a builder without any room waits for them", () => {
  const { world, mara } = rich();
  const site = world.rebuild(standingAt(world, mara, "FARM_SILO"), { complete: false, workMs: 0 });
  mara.record.position = siteCenter(site);
  const { bag, houseStorage } = mara.record;
  // One hatchet in each slot leaves no empty slot and no stack that a scroll could join.
  const full = ({ slots }: Pick<typeof bag, "slots">) =>
    slots.map(() => ({ itemId: "STONE_HATCHET", qty: 1 }) as const);
  Object.assign(mara.record, {
    bag: { ...bag, slots: full(bag) },
    houseStorage: { slots: full(houseStorage) },
  });
  act(world, mara, "INTERACT_START", { target_id: `construct:${site.id}` });
  // The extra second makes sure that the site is finished, since the scroll is earned only then.
  stand(world, mara, site.buildTimeMs + 1000);
  expect(mara.record.pendingClaims[0]?.items).toEqual([{ itemId: "SCROLL_SKILL_GREEN_THUMB", qty: 1 }]);
  expect(mara.notice?.text).toMatch(/It is under Pending Material Claims/);
});

test("a site asks only for what it lacks", () => {
  const { world, mara } = rich();
  // Of 3 Vurozore 2 are paid and the one Shorestone is paid as well, so exactly 1 is lacking. The
  // message calls it Wood.
  const required = { Vurozore: 3, Shorestone: 1, Vudadorov: 0 };
  const lacking = { complete: false, required, paid: { Vurozore: 2, Vudadorov: 0 }, paidStone: 1 };
  const site = world.rebuild(standingAt(world, mara, "FARM_PLOT"), lacking);
  mara.record.position = siteCenter(site);
  mara.record.bag = createStarterBag();
  mara.record.houseStorage = createCabinet();
  const order = () => act(world, mara, "INTERACT_START", { target_id: `construct:${site.id}` }).message;
  expect(order()).toMatch(/^Farm plot at \d+%. Gather 1 Wood to continue.$/);
  // Wood in the cabinet doesn't pay for the site. The order is still refused, but now says where
  // the 40 are.
  mara.record.houseStorage.slots[0] = { itemId: "VUROZORE", qty: 40 };
  expect(order()).toMatch(/Gather 1 Wood to continue. In your cabinet: 40 Wood.$/);
});

test("a house is upgraded by its owner, and keeps the style that was chosen last", () => {
  const { world, mara } = rich();
  const { id } = standingAt(world, mara, "CABIN");
  expect(act(world, mara, "BUILD_UPGRADE", { structure_id: id }).status).toBe("ok");
  const look = { structure_id: id, style: "stone-crosswing", finish: "ochre" } as const;
  expect(act(world, mara, "HOUSE_APPEARANCE_SET", { ...look, revision: 0 }).status).toBe("ok");
  // The first change raised the revision from 0 to 1, so the same wish sent again refers to a look
  // that is no longer current.
  expect(act(world, mara, "HOUSE_APPEARANCE_SET", { ...look, revision: 0 }).code).toBe("STALE_VERSION");
  const { style, finish } = look;
  expect(shown(world, mara, id)).toMatchObject({ tier: 2, houseAppearance: { style, finish, revision: 1 } });
  const kai = join(world, "kai");
  expect(act(world, kai, "BUILD_UPGRADE", { structure_id: id }).code).toBe("FORBIDDEN");
});

test("a Workshop's Workbench is pooled by two, and then a Sawmill may be built", () => {
  const { world, mara } = rich();
  // Both the earlier commissions and the machines are cleared, or the Sawmill's requirement would
  // be met from the beginning.
  mara.record.commissioned = [];
  const workshop = world.rebuild(standingAt(world, mara, "WORKSHOP"), { machines: [] });
  const machine = { structure_id: workshop.id, machine_id: "MACHINE_WORKBENCH" } as const;
  const kai = join(world, "kai");
  kai.record.position = mara.record.position;
  const wood = [{ item_id: "VUROZORE", qty: 50 } as const];
  // Kai offers 50, but only 6 are booked as paid.
  expect(act(world, kai, "MACHINE_CONTRIBUTE", { ...machine, contributions: wood }).status).toBe("ok");
  expect(shown(world, mara, workshop.id)?.machineProgress?.[0]).toMatchObject({
    paid: { VUROZORE: 6 },
    contributorCount: 1,
  });
  // Aims at the Workshop's own cell, where nothing can be placed. The code thus tells how far the
  // wish got: REQUIREMENTS while the Workbench is lacking, INVALID_PLACEMENT once it stands.
  const sawmill = () => {
    const spot = { island_id: mara.record.homeId, rotation: 0, world: true, template_id: "SAWMILL" } as const;
    return act(world, mara, "BUILD_PLACE", { ...spot, cell_x: workshop.x, cell_y: workshop.y }).code;
  };
  expect(sawmill()).toBe("REQUIREMENTS");
  expect(act(world, mara, "MACHINE_BUILD", machine).status).toBe("ok");
  expect(sawmill()).toBe("INVALID_PLACEMENT");
  const { machines, upgradeProgress } = shown(world, mara, workshop.id)!;
  expect(machines).toEqual(["MACHINE_WORKBENCH"]);
  expect(upgradeProgress?.topContributors.map(({ name }) => name)).toEqual(["kai", "mara"]);
  // With the owner forgotten, the Workshop passes to the other contributor instead of vanishing.
  world.forget(mara.account.id);
  expect(world.structure(workshop.id)?.ownerId, "what he gave is not lost").toBe(kai.account.id);
});

test("what is given to the public pavilions outlives the server", () => {
  const { world, mara } = rich();
  // This mill is already there in a new world and isn't raised for Mara. Its pool is kept in the
  // world's record under the mill's id, and the page must show the same 3 planks.
  const mill = world.structures.find(({ templateId }) => templateId === "SAWMILL")!;
  mara.record.position = { x: mill.x * 32, y: mill.y * 32 };
  const contributions = [{ item_id: "SEASONED_PLANK", qty: 3 } as const];
  const give = { structure_id: mill.id, contributions };
  expect(act(world, mara, "BUILDING_UPGRADE_CONTRIBUTE", give).status).toBe("ok");
  expect(world.record.quarter?.[mill.id]).toMatchObject({ levelPool: { paid: { SEASONED_PLANK: 3 } } });
  expect(shown(world, mara, mill.id)?.upgradeProgress?.paid).toEqual({ SEASONED_PLANK: 3 });
});

test("a Wayboard gives back the Frames that were fitted, with their paint", () => {
  const { world, mara } = rich();
  const house = standingAt(world, mara, "CABIN");
  // Gives one Frame a look of its own, so that it can be told from the others when it comes back.
  shapeNewest(mara, "FRAME", 1, { variant: "bowed", finish: "moss" });
  const frames = partsOf(mara).filter(({ item }) => item === "FRAME");
  const [plain, canopy] = [frames[0], frames.at(-1)!];
  const spot = { island_id: mara.record.homeId, rotation: 0, world: true, template_id: "WAYBOARD" } as const;
  // Six columns by four rows make 24 cells around the house. Not all of them need to be free: the
  // first answer that carries data gives the board's id.
  const around = [-3, -2, -1, 3, 4, 5].flatMap((dx) => [-2, 0, 2, 4].map((dy) => [dx, dy]));
  const board = around
    .map(([dx, dy]) => {
      const cell = { cell_x: house.x + dx, cell_y: house.y + dy };
      return act(world, mara, "BUILD_PLACE", { ...spot, ...cell, wayboard_frame_id: plain.id }).data;
    })
    .find((data) => data)?.structure_id as string;
  stand(world, mara, 200);
  const { x, y } = world.structure(board)!;
  mara.record.position = { x: x * 32, y: y * 32 };
  const refit = { structure_id: board, socket: "canopy" } as const;
  // The plain Frame is already built into the board, so it can't be fitted a second time.
  expect(act(world, mara, "WAYBOARD_REFIT", { ...refit, frame_id: plain.id }).status).toBe("error");
  expect(act(world, mara, "WAYBOARD_REFIT", { ...refit, frame_id: canopy.id }).status).toBe("ok");
  expect(mara.record.deeds, "for the maker's story").toContain("maker.useful_work");
  expect(shown(world, mara, board)).toMatchObject({ wayboardFittings: { canopy: { finish: "moss" } } });
  // The head start gives three times as many parts as Frames, and two Frames are now in the board.
  expect(partsOf(mara)).toHaveLength(frames.length * 3 - 2);
  expect(act(world, mara, "BUILD_DISMANTLE", { structure_id: board }).status).toBe("ok");
  stand(world, mara, 1600, board);
  // Compares the whole part, so its id, variant and finish have to survive the fitting and the
  // return.
  expect(partsOf(mara)).toContainEqual(canopy);
});

/** Others are opened as a project, or belong to nobody. */
const PLANS = BUILDING_TEMPLATE_IDS.filter(
  (id) =>
    !["COMMUNITY_HALL", "HOME_LOOKOUT", "LOOKOUT_WALK", "HEART_WORK", "GUILD_CHAPTERHOUSE"].includes(id) &&
    id !== "WAYGATE_PORTAL",
);

/** Scrolls are earned by building. */
function goodsOf({ record: { bag, houseStorage, garden } }: LivePlayer): string[] {
  const stacks = [...bag.slots, ...houseStorage.slots].flatMap((slot) => slot ?? []);
  // Stacks are broken up into single units, because a refund may stack them differently: 4 and 1
  // count the same as 5. Sorting below does the same for their order.
  const units = stacks.flatMap(({ itemId, qty }) => Array<string>(qty).fill(itemId));
  const kept = [...garden.beds, ...garden.flowers].map(({ id }) => id);
  return [...units.filter((itemId) => !itemId.startsWith("SCROLL")), ...kept].sort();
}

test.each(PLANS)("a %s can be placed and finished, and gives back what it was made of", (template_id) => {
  const { world, mara } = rich();
  mara.record.monuments = ["observatoryLens", "lanternNest", "skyflower"];
  const bed = { id: crypto.randomUUID(), technique: "reed", inputs: {} } as const;
  const flower = { id: crypto.randomUUID(), kind: "sunfoil" } as const;
  mara.record.garden = { ...mara.record.garden, beds: [bed], flowers: [flower] };
  // Raised only to find a spot where this building fits. It is removed again so that the command
  // can place one there.
  const spot = raise(world, mara, template_id)!;
  world.remove([spot]);
  mara.record.position = { x: spot.x * 32 - 16, y: spot.y * 32 - 16 };
  const parts = [...partsOf(mara)];
  const pavilion_components = PAVILION_COMPONENT_SLOTS.map(({ item }) => {
    // Each part chosen is taken out of the copy, so two slots that want the same item get two
    // different parts.
    const at = parts.findIndex((part) => part.item === item);
    return parts.splice(at, 1)[0].id;
  });
  // Counted before anything is paid, as the refund is measured against it.
  const before = goodsOf(mara);
  const place = { island_id: mara.record.homeId, rotation: 0, world: true, template_id } as const;
  // Spreading false adds nothing, so the other plans are sent without these fields.
  const fitting = {
    ...(template_id === "PAVILION" && { pavilion_components }),
    ...(template_id === "WAYBOARD" && { wayboard_frame_id: partsOf(mara)[0].id }),
  };
  const placed = act(world, mara, "BUILD_PLACE", { ...place, cell_x: spot.x, cell_y: spot.y, ...fitting });
  expect(placed).toMatchObject({ status: "ok" });
  stand(world, mara, 25_000);
  const structure_id = placed.data?.structure_id as string;
  expect(shown(world, mara, structure_id)).toMatchObject({ complete: true });
  act(world, mara, "BUILD_DISMANTLE", { structure_id });
  stand(world, mara, 6100, structure_id);
  expect(world.structure(structure_id)).toBeUndefined();
  expect(mara.notice?.text).toBe("Dismantled site and refunded invested materials.");
  expect(goodsOf(mara)).toEqual(before);
});

test.each([
  ...(["LOOKOUT_WALK", "HEART_WORK", "GUILD_CHAPTERHOUSE", "WAYGATE_PORTAL"] as const),
  ...(["OBSERVATORY_LENS", "LANTERN_NEST", "SKYFLOWER"] as const),
])("nobody earns Crowns with a %s, which the catalogue doesn't offer them", (template_id) => {
  const { world, mara } = rich();
  // raise can set up what the catalogue doesn't offer. The spot is therefore known to fit, and the
  // refusal has to come from the plan itself.
  const { id, x, y } = raise(world, mara, template_id)!;
  world.remove([world.structure(id)!]);
  mara.record.position = { x: x * 32 - 16, y: y * 32 - 16 };
  const place = { island_id: mara.record.homeId, cell_x: x, cell_y: y, rotation: 0, world: true } as const;
  const { code } = act(world, mara, "BUILD_PLACE", { ...place, template_id });
  expect(code).toMatch(/^(UNAVAILABLE|REQUIREMENTS)$/);
});

test("a Pavilion is not built from the wrong parts", () => {
  const { world, mara } = rich();
  const { x, y } = standingAt(world, mara, "PAVILION");
  const ids = partsOf(mara).map(({ id }) => id);
  const spot = { island_id: mara.record.homeId, rotation: 0, world: true, template_id: "PAVILION" } as const;
  // Clears the place first, so that the parts are the only thing left to object to.
  world.remove(world.ownedBy(mara.account.id).filter(({ templateId }) => templateId === "PAVILION"));
  // The first five parts are sent in the order they are kept in, without regard to which slot
  // wants which item.
  const wish = { ...spot, cell_x: x, cell_y: y, pavilion_components: ids.slice(0, 5) };
  expect(act(world, mara, "BUILD_PLACE", wish).message).toBe("West footing: choose a smooth Footing.");
});

test("a workshop of others near the house opens the way to what needs one", () => {
  const { world, mara } = rich();
  const kai = join(world, "kai");
  // Asked afresh each time, because the answer depends on what stands near Kai's house at that
  // moment.
  const settled = () => snapshotFor(world, kai).game.you.homeInfrastructure;
  kai.record.commissioned = [];
  expect(settled()?.commissioned).not.toContain("WORKSHOP");
  standingAt(world, mara, "WORKSHOP");
  expect(settled()?.commissioned).toEqual(expect.arrayContaining(["WORKSHOP", "MACHINE_WORKBENCH"]));
  // Mara's Workshop unlocks things for Kai but isn't listed as his own installed building.
  expect(settled()?.installedBuildings).not.toContain("WORKSHOP");
});

/*
 * Checks fittings and farm plots by sending commands to a small world and reading back the
 * replies, the records and the snapshot. A shared helper puts Mara beside one raised structure and
 * hands out shortcuts bound to it. Crops and animals depend on time, so the tests move a faked
 * clock with `pass` between commands. Harvest, lifting and shooing depend on what came before, so
 * the order of the steps matters within a test.
 */
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import type { RegionalFittingId } from "@brindova/content/regional/fittings";
import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import { countBagItem } from "@brindova/rules/inventory/counts";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { act, emptyWorld, join, pass } from "../../testing/worlds";
import { snapshotFor } from "../../world/view";
import { HEAD_START, raise } from "../headStart";
import { SUBJECTS } from "../index";

// Just `Date` is faked. Timers such as `setTimeout` stay real, so nothing here may wait for one to
// fire with the faked clock.
beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

/** Mara stands at a thing of hers, with these fittings in her Backpack. */
function standingAt(templateId: BuildingTemplateId, ...fittings: RegionalFittingId[]) {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const mara = join(world, "mara");
  const thing = raise(world, mara, templateId)!;
  const { record } = mara;
  // Structures stand on tiles and players on pixels, 32 to a tile: a thing at tile 10 puts her at
  // pixel 320. Without this the reach checks would refuse her commands.
  record.position = { x: thing.x * 32, y: thing.y * 32 };
  // The fittings take the first slots and overwrite what lay there; the slots after them keep
  // their goods. Two fittings fill slots 0 and 1.
  const slots = record.bag.slots.map((slot, index) =>
    fittings[index] ? { itemId: fittings[index], qty: 1 } : slot,
  );
  record.bag = { ...record.bag, slots };
  const fit = (item_id: RegionalFittingId) =>
    act(world, mara, "REGIONAL_FIT", { structure_id: thing.id, item_id });
  // The trip through JSON drops undefined fields, as sending would, so the check sees what a page
  // would receive.
  const see = () => {
    const snapshot = JSON.parse(JSON.stringify(snapshotFor(world, mara))) as ReturnType<typeof snapshotFor>;
    expect(isSnapshot(snapshot)).toBe(true);
    return snapshot.game;
  };
  return { world, mara, thing, fit, see };
}

test("a cover waters the crop under it, and stays until the harvest", () => {
  const { world, mara, thing, fit, see } = standingAt("FARM_PLOT", "MARSH_CANOPY", "CLIFF_CANOPY");
  expect(fit("MARSH_CANOPY").status).toBe("ok");
  // A plot holds one fitting at a time, so the second cover is refused although it is in the
  // Backpack.
  expect(fit("CLIFF_CANOPY").message).toBe("Lift the other fitting first.");
  act(world, mara, "FARM_PLANT", { plot_id: thing.id, crop_id: "SEA_OAT" });
  // No watering command was sent: the cover alone makes the plot count as watered.
  expect(see().farmPlots?.find(({ structureId }) => structureId === thing.id)?.watered).toBe(true);
  const lift = () => act(world, mara, "REGIONAL_UNFIT", { structure_id: thing.id });
  expect(lift().message).toBe("Harvest before lifting the cover.");
  // Two minutes are enough for the crop to ripen. The harvest then empties the bed, and the same
  // lift that was refused above goes through.
  pass(world, 120_000);
  act(world, mara, "FARM_HARVEST", { plot_id: thing.id, to_silo: true });
  expect(lift().message).toBe("Lifted the Marsh Rain Canopy.");
});

test("a waymark shows on its owner's map, and comes back with what is taken down", () => {
  const { world, mara, thing, fit, see } = standingAt("PENNANT", "MARSH_WAYMARK");
  const { stewardship } = mara.record;
  // A high bound count makes each change visible: fitting one takes 9999 to 9998, and its return
  // brings back 9999.
  mara.record.stewardship = { ...stewardship, boundCounts: { MARSH_WAYMARK: 9999 } };
  const bound = () => mara.record.stewardship.boundCounts.MARSH_WAYMARK;
  fit("MARSH_WAYMARK");
  expect(bound()).toBe(9998);
  const mark = () => see().worldLandmarks?.find(({ id }) => id === thing.id)?.templateId;
  expect(mark()).toBe("PERSONAL_WAYMARK");
  const held = () => mara.record.bag.slots.some((slot) => slot?.itemId === "MARSH_WAYMARK");
  expect(held()).toBe(false);
  // `thing` was read before the waymark was fitted, so the structure is looked up again to pass
  // one that carries it.
  world.remove([world.structure(thing.id)!]);
  expect([held(), mark()]).toEqual([true, undefined]);
  expect(bound()).toBe(9999);
});

test("a lookout takes a bearing on what its optic knows, and on nothing else", () => {
  const { world, mara, thing, fit } = standingAt("TELESCOPE", "GRANITE_LOOKOUT");
  fit("GRANITE_LOOKOUT");
  const survey = (source_id: "cliff-cedar" | "sun-coral") =>
    act(world, mara, "REGIONAL_SURVEY", { structure_id: thing.id, source_id });
  expect(survey("cliff-cedar").data).toMatchObject({ source_id: "cliff-cedar" });
  // The same lookout with the same optic refuses a source that the optic doesn't cover, so the
  // refusal comes from the source and not from the place.
  expect(survey("sun-coral").status).toBe("error");
});

test("hungry animals find an open crop, and go when they are shooed", () => {
  const { world, mara, thing, see } = standingAt("FARM_PLOT");
  act(world, mara, "FARM_PLANT", { plot_id: thing.id, crop_id: "SEA_OAT" });
  // Seven seconds with the farmer standing by are enough for an animal to settle on an uncovered
  // crop.
  pass(world, 7000);
  const [critter] = see().farmCritters ?? [];
  expect(critter).toMatchObject({ targetPlotId: thing.id, state: "nibbling" });
  expect(see().notice).toBe("Hungry Shore Hare at your Sea-Oat Grain! Tap it to shoo it away.");
  pass(world, 7000);
  // Seven more seconds of nibbling have cost the crop 8 percent. The damage is kept on the plot's
  // record, not on the animal.
  expect(world.record.plots.find(({ structureId }) => structureId === thing.id)?.critterDamagePct).toBe(8);
  const shoo = () => act(world, mara, "FARM_SHOO_CRITTER", { critter_id: critter.id });
  const here = mara.record.position;
  // 600 pixels are nearly 19 tiles, too far to shoo. The refusal must leave the animal there,
  // since the next call from the old spot has to succeed.
  mara.record.position = { x: here.x + 600, y: here.y };
  expect(shoo().code).toBe("OUT_OF_REACH");
  mara.record.position = here;
  // The entries are evaluated from left to right: the first shoo succeeds, the second finds
  // nothing, and then the snapshot shows no animals.
  expect([shoo().status, shoo().code, see().farmCritters]).toEqual(["ok", "NOT_FOUND", []]);
});

test("an animal whose crop is gone can't be chased off any more", () => {
  const { world, mara, thing, see } = standingAt("FARM_PLOT");
  act(world, mara, "FARM_PLANT", { plot_id: thing.id, crop_id: "SEA_OAT" });
  pass(world, 7000);
  const [{ id: critter_id }] = see().farmCritters ?? [];
  const isShown = () => see().targets.some(({ id }) => id === critter_id);
  expect(isShown()).toBe(true);
  // The crop is cleared straight in the records, with no harvest command that could send the
  // animal away by itself. Target and command must both notice the empty plot.
  world.record.plots = world.record.plots.map((plot) => ({ ...plot, cropId: null }));
  expect([isShown(), act(world, mara, "FARM_SHOO_CRITTER", { critter_id }).code]).toEqual([
    false,
    "NOT_FOUND",
  ]);
});

test("a ripe bed fills the silo, and the pack once the silo can't take it all", () => {
  const { world, mara, thing } = standingAt("FARM_PLOT");
  // An empty pack has room for the overflow and holds no grain that would spoil the count.
  mara.record.bag = { ...mara.record.bag, slots: mara.record.bag.slots.map(() => null) };
  const harvest = () => {
    // Gives a seed where the silo has no entry for it. In the second round the entry of 100,000 is
    // there already and stays.
    mara.record.farmSilo.counts.SEED_SEA_OAT ??= 1;
    act(world, mara, "FARM_PLANT", { plot_id: thing.id, crop_id: "SEA_OAT" });
    pass(world, 60_000);
    const { message } = act(world, mara, "INTERACT_START", { target_id: `farm-plot:${thing.id}` });
    expect(message).toMatch(/^Harvested/);
    return countBagItem(mara.record.bag, "CROP_SEA_OAT");
  };
  expect(harvest()).toBe(0);
  // The silo is now stuffed with seeds, so the harvest that left the pack at 0 before must put
  // grain into it.
  mara.record.farmSilo = { counts: { SEED_SEA_OAT: 100_000 } };
  expect(harvest()).toBeGreaterThan(0);
});

test("nothing is eaten while the farmer is elsewhere, and a ripe bed is harvested by using it", () => {
  const { world, mara, thing, see } = standingAt("FARM_PLOT");
  act(world, mara, "FARM_PLANT", { plot_id: thing.id, crop_id: "SEA_OAT" });
  const home = mara.record.position;
  // 2000 pixels away for a whole minute, where seven seconds nearby would have brought an animal.
  mara.record.position = { x: home.x + 2000, y: home.y };
  pass(world, 60_000);
  expect(see().farmCritters).toEqual([]);
  mara.record.position = home;
  const target_id = `farm-plot:${thing.id}`;
  expect(see().targets.find(({ id }) => id === target_id)?.action).toBe("FARM_HARVEST");
  expect(act(world, mara, "INTERACT_START", { target_id }).message).toMatch(/^Harvested/);
  // The bed is empty after the harvest, so the same use now opens the plot's panel.
  expect(act(world, mara, "INTERACT_START", { target_id }).data).toMatchObject({ open_panel: "farm_plot" });
});

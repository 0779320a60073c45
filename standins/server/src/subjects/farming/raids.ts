/*
 * Sends animals to the plots of each player and lets that player chase them off. raidFarms picks
 * the players whose last look is long enough ago; raid gathers their nearby plots, has raidFarm
 * move things on, keeps the plots that changed and warns of a newcomer. The animals are held per
 * player outside the world record, while the damage goes into the recorded plots.
 */
import type { FarmCritter } from "@brindova/content/farming/critters";
import { CROP_CATALOG } from "@brindova/content/farming/crops";
import type { PlantedPlot } from "@brindova/content/farming/plots";
import { USUAL_REACH } from "@brindova/content/usables";
import { planeDistance } from "@brindova/rules/game/tiles";
import { shooCritter } from "@brindova/rules/play/farm";
import { hungryAt, RAID_EVERY_MS, type RaidedFarm, raidFarm } from "@brindova/rules/play/raids";
import { siteCenter } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import { isOutside, type LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import type { Command } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { farmerOf, keepPlots, plotOf } from "./plots";

/** Hungry animals come only while the farmer is about and can chase them off. */

const FARMER_IS_ABOUT = 900;
/** One that was chased off warns the others. */
const PEACE_MS = 45_000;
const WARNING_MS = 10_000;

interface Raiders {
  critters: readonly FarmCritter[];
  visits: number;
  /**
   * Time of the last look in milliseconds. It lies in the future after an animal was chased off,
   * which holds back the next raid.
   */
  lookedAt: number;
}

/**
 * Starting from the present gives a new player one full RAID_EVERY_MS before the first raid.
 */
const raidersOf = unsaved(
  (_player: LivePlayer): Raiders => ({ critters: [], visits: 0, lookedAt: Date.now() }),
);

/** The animals that still find something to eat. The others are not shown. */
export function crittersOf(world: World, player: LivePlayer): readonly FarmCritter[] {
  return hungryAt(raidersOf(player).critters, world.record.plots);
}

export function raidFarms(world: World): void {
  const now = Date.now();
  for (const player of world.players.values()) {
    const raiders = raidersOf(player);
    if (now - raiders.lookedAt >= RAID_EVERY_MS) raid(world, player, raiders, now);
  }
}

function raid(world: World, player: LivePlayer, raiders: Raiders, now: number): void {
  const buildings = world.builtBy(player.account.id);
  const plots = buildings.flatMap((bed): PlantedPlot[] => {
    // Distance is taken to each bed on its own, so part of a farm can be in range. Indoors no plot
    // counts at all.
    const isAbout =
      isOutside(player) && planeDistance(siteCenter(bed), player.record.position) <= FARMER_IS_ABOUT;
    const plot = isAbout ? plotOf(world, bed) : undefined;
    return plot ? [plot] : [];
  });
  const after = raidFarm({ ...raiders, plots }, buildings, now);
  // Plots are compared by identity: raidFarm must hand back an untouched plot as the same object,
  // or it is saved as eaten.
  const eaten = after.plots.filter((plot) => !plots.includes(plot));
  if (eaten.length > 0) {
    keepPlots(world, eaten);
    world.changed();
  }
  // The warning compares with the animals from before, so it must come before raiders is
  // overwritten in place.
  warn(world, player, after, raiders);
  Object.assign(raiders, { critters: after.critters, visits: after.visits, lookedAt: now });
}

/** Once for each crop, before anything of it is lost. */
function warn(world: World, player: LivePlayer, { critters, plots }: RaidedFarm, before: Raiders): void {
  const newcomer = critters.find(({ id }) => !before.critters.some((known) => known.id === id));
  const plot = plots.find(({ structureId }) => structureId === newcomer?.targetPlotId);
  // No warning unless the newcomer is already nibbling at a planted crop that has no damage yet.
  if (newcomer?.state !== "nibbling" || !plot?.cropId || plot.critterDamagePct > 0) return;
  const crop = CROP_CATALOG[plot.cropId].name;
  world.tell(player, `${newcomer.name} at your ${crop}! Tap it to shoo it away.`, WARNING_MS);
}

export const shooAway: Command<"FARM_SHOO_CRITTER"> = (world, player, { critter_id }) => {
  const raiders = raidersOf(player);
  // Only animals that still find food are searched, so one that is no longer shown counts as gone.
  const critter = crittersOf(world, player).find(({ id }) => id === critter_id);
  if (!critter) throw new Refusal("NOT_FOUND", "It is gone already.");
  requireReach(player, critter, USUAL_REACH, `Walk closer to the ${critter.name}.`);
  raiders.critters = raiders.critters.filter((other) => other !== critter);
  // Chased off at 100 000, the last look becomes 145 000, and the next raid waits RAID_EVERY_MS
  // from there.
  raiders.lookedAt = Date.now() + PEACE_MS;
  return { message: world.apply(player, shooCritter(farmerOf(world, player), critter)) };
};

import type { FarmCritter } from "@brindova/content/farming/critters";
import type { PlantedPlot } from "@brindova/content/farming/plots";
import { shooCritter } from "@brindova/rules/play/farm";
import { RAID_EVERY_MS, raidFarm } from "@brindova/rules/play/raids";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import type { Command } from "../subject";
import { farmerOf, keepPlots, plotOf } from "./plots";

/** Hungry animals come only while the farmer is in the world and can do something about it. */

interface Raiders {
  critters: readonly FarmCritter[];
  visits: number;
  lookedAt: number;
}

export const raidersOf = unsaved(
  (_player: LivePlayer): Raiders => ({ critters: [], visits: 0, lookedAt: Date.now() }),
);

export function raidFarms(world: World): void {
  const now = Date.now();
  for (const player of world.players.values()) {
    const raiders = raidersOf(player);
    if (now - raiders.lookedAt >= RAID_EVERY_MS) raid(world, player, raiders, now);
  }
}

function raid(world: World, { account }: LivePlayer, raiders: Raiders, now: number): void {
  const buildings = world.builtBy(account.id);
  const plots = buildings.flatMap((bed): PlantedPlot[] => {
    const plot = plotOf(world, bed);
    return plot ? [plot] : [];
  });
  const after = raidFarm({ ...raiders, plots }, buildings, now);
  const eaten = after.plots.filter((plot) => !plots.includes(plot));
  if (eaten.length > 0) {
    keepPlots(world, eaten);
    world.changed();
  }
  Object.assign(raiders, { critters: after.critters, visits: after.visits, lookedAt: now });
}

export const shooAway: Command<"FARM_SHOO_CRITTER"> = (world, player, { critter_id }) => {
  const raiders = raidersOf(player);
  const critter = raiders.critters.find(({ id }) => id === critter_id);
  if (!critter) throw new Refusal("NOT_FOUND", "It is gone already.");
  raiders.critters = raiders.critters.filter((other) => other !== critter);
  return { message: world.apply(player, shooCritter(farmerOf(world, player), critter)) };
};

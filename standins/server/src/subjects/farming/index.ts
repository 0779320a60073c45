/*
 * Registers farming with the world: its commands, the targets around a player, what the player is
 * shown and the raids that run each second. Work on a plot goes through tend, which finds the bed
 * and keeps the result, while silo transfers touch no plot and are settled directly.
 */
import type { PlantedPlot } from "@brindova/content/farming/plots";
import {
  depositInSilo,
  fertilizePlot,
  plantCrop,
  upgradePlot,
  waterCrop,
  withdrawFromSilo,
} from "@brindova/rules/play/farm";
import { settle } from "../../world/settle";
import type { Subject } from "../../world/subject";
import { farmerOf, tend } from "./plots";
import { crittersOf, raidFarms, shooAway } from "./raids";
import { plotsNear } from "./shown";
import { FARM_STATIONS, farmStations, harvest, processAtBarn } from "./stations";

/**
 * Adds plots to the shared record type; newWorld supplies the matching empty list.
 */
declare module "../../world/records" {
  interface WorldRecord {
    plots: PlantedPlot[];
  }
}

/** Crops, the silo and the barn. */
export const FARMING: Subject = {
  newWorld: () => ({ plots: [] }),
  commands: {
    // Planting also needs the crop and the time, hence the wrapper. The next three rules fit tend
    // as they are.
    FARM_PLANT: (world, player, { plot_id, crop_id }) =>
      tend(world, player, plot_id, (farmer, plot) => plantCrop(farmer, plot, crop_id, Date.now())),
    FARM_WATER: (world, player, { plot_id }) => tend(world, player, plot_id, waterCrop),
    FARM_FERTILIZE: (world, player, { plot_id }) => tend(world, player, plot_id, fertilizePlot),
    FARM_UPGRADE_PLOT: (world, player, { plot_id }) => tend(world, player, plot_id, upgradePlot),
    FARM_HARVEST: harvest,
    SILO_DEPOSIT: (world, player, { item_id, qty }) =>
      settle(world, player, depositInSilo(farmerOf(world, player), item_id, qty)),
    SILO_WITHDRAW: (world, player, { item_id, qty }) =>
      settle(world, player, withdrawFromSilo(farmerOf(world, player), item_id, qty)),
    BARN_PROCESS: processAtBarn,
    FARM_SHOO_CRITTER: shooAway,
  },
  around: farmStations,
  use: FARM_STATIONS,
  game: (world, player) => ({
    farmPlots: plotsNear(world, player),
    farmCritters: [...crittersOf(world, player)],
  }),
  everySecond: raidFarms,
  // The plot record shares its id with the bed, so it has to go when the bed does or it would stay
  // behind without one.
  removed: ({ record }, { id }) => {
    record.plots = record.plots.filter(({ structureId }) => structureId !== id);
  },
  you: (_world, { record }) => ({ farmSilo: { counts: record.farmSilo.counts as Record<string, number> } }),
};

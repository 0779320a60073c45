/*
 * Runs the commands for crops, silo and barn by handing a `Farmer` to the farming rules and their
 * outcome to `settle`. Whatever is done to a plot passes through `tend`, which finds the plot,
 * checks the distance, applies the work and then stores the new plot in the world's record. Silo
 * commands ask for no place, while the barn must be within reach.
 */
import type { PlantedPlot } from "@brindova/content/farming/plots";
import { siloCapacityWith } from "@brindova/content/farming/silo";
import {
  bareSoil,
  depositInSilo,
  type Farmer,
  fertilizePlot,
  type HarvestOutcome,
  harvestPlot,
  plantCrop,
  processInBarn,
  upgradePlot,
  waterCrop,
  withdrawFromSilo,
} from "@brindova/rules/play/farm";
import { siteCenter } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../players";
import type { World } from "../World";
import { isPublic } from "../World";
import { type Handlers, type Reply, settle } from "./handler";
import { requireReach } from "./reach";

const REACH = 200;

/** Crops, the silo and the barn. */
export const FARMING: Handlers = {
  FARM_PLANT: (world, player, { plot_id, crop_id }) =>
    tend(world, player, plot_id, (farmer, plot) => plantCrop(farmer, plot, crop_id, Date.now())),
  FARM_WATER: (world, player, { plot_id }) => tend(world, player, plot_id, waterCrop),
  FARM_FERTILIZE: (world, player, { plot_id }) => tend(world, player, plot_id, fertilizePlot),
  FARM_UPGRADE_PLOT: (world, player, { plot_id }) => tend(world, player, plot_id, upgradePlot),
  // The player's buildings go along to the rule, and the harvest is sent to the silo only on
  // request.
  FARM_HARVEST: (world, player, { plot_id, to_silo = false }) =>
    tend(world, player, plot_id, (farmer, plot) =>
      harvestPlot(farmer, plot, world.builtBy(player.account.id), to_silo, Date.now()),
    ),
  SILO_DEPOSIT: (world, player, { item_id, qty }) =>
    settle(world, player, depositInSilo(farmerOf(world, player), item_id, qty)),
  SILO_WITHDRAW: (world, player, { item_id, qty }) =>
    settle(world, player, withdrawFromSilo(farmerOf(world, player), item_id, qty)),
  BARN_PROCESS: (world, player, { recipe_id, structure_id, batch_qty }) => {
    const { id } = player.account;
    // Without a `structure_id` the first finished barn in the list that is public or the player's
    // own is taken, and the reach is measured to that one.
    const barn = world.structures.find((structure) => {
      const isUsable = isPublic(structure) || structure.ownerId === id;
      const isAsked = !structure_id || structure.id === structure_id;
      return structure.templateId === "FARM_BARN" && structure.complete && isUsable && isAsked;
    });
    requireReach(player, barn && siteCenter(barn), REACH, "Visit a finished barn first.");
    return settle(world, player, processInBarn(farmerOf(world, player), recipe_id, batch_qty));
  },
};

/** The plot of a finished bed. Its record is made when it is first used. */
export function plotOf(world: World, structureId: string): PlantedPlot | undefined {
  const site = world.structure(structureId);
  if (site?.templateId !== "FARM_PLOT" || !site.complete) return undefined;
  const { plots } = world.record;
  // Bare soil is only handed out here, not stored. It enters the record when `tend` keeps the plot
  // that the work returns, so merely looking at a bed changes nothing.
  return (
    plots.find((plot) => plot.structureId === structureId) ??
    bareSoil(site, { id: site.ownerId, name: site.ownerName })
  );
}

function tend(
  world: World,
  player: LivePlayer,
  plotId: string,
  work: (farmer: Farmer, plot: PlantedPlot) => HarvestOutcome | undefined,
): Reply {
  const site = world.structure(plotId);
  const plot = plotOf(world, plotId);
  if (!site || !plot) throw new Refusal("NOT_FOUND", "That farm plot is gone.", 404);
  requireReach(player, siteCenter(site), REACH, "Walk closer to the farm plot.");
  const tended = work(farmerOf(world, player), plot);
  // `settle` throws if the rule refused, so it has to come before the plot is replaced and goods
  // are laid down. Otherwise a refused harvest could still change the field.
  const reply = settle(world, player, tended);
  if (tended?.plot) {
    // The old record of this bed is left out and the new one appended. This keeps one record for
    // each bed, also on first use, when there is none to leave out.
    const others = world.record.plots.filter(({ structureId }) => structureId !== plotId);
    world.record.plots = [...others, tended.plot];
  }
  if (tended?.laid) world.layOnGround(tended.laid, player.record.position);
  return reply;
}

function farmerOf(world: World, player: LivePlayer): Farmer {
  const { id } = player.account;
  // The capacity is worked out from the player's buildings at each command, so a new silo counts
  // at once.
  return { ...world.goodsOf(player), id, siloCapacity: siloCapacityWith(world.builtBy(id)) };
}

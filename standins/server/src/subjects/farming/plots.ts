/*
 * Joins a placed bed with the saved state of its soil and runs farm work on it. tend takes the
 * plot from plotOf and the farmer from farmerOf, lets a rule work on both, charges the player and
 * then records the result. What plotOf returns is not recorded until it is passed to keepPlots.
 */
import type { PlantedPlot } from "@brindova/content/farming/plots";
import { siloCapacityWith } from "@brindova/content/farming/silo";
import { USUAL_REACH } from "@brindova/content/usables";
import { bareSoil, type Farmer, type Harvested } from "@brindova/rules/play/farm";
import type { Outcome } from "@brindova/rules/play/player";
import { siteCenter } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import { ownerNameOf } from "../../world/names";
import type { LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import type { PlacedStructure } from "../../world/records";
import { granted, spend } from "../../world/settle";
import type { Reply } from "../../world/subject";
import type { World } from "../../world/World";
import { noteHarvest } from "../gathering/discoveries";
import { layOnGround } from "../ground/things";

/** The plot of a finished bed. Its record is made when it is first used. */
export function plotOf({ record, nameOf }: World, bed: PlacedStructure | undefined): PlantedPlot | undefined {
  if (bed?.templateId !== "FARM_PLOT" || !bed.complete) return undefined;
  const known = record.plots.find(({ structureId }) => structureId === bed.id);
  const owner = { id: bed.ownerId, name: ownerNameOf(nameOf, bed) };
  // The bed may have been moved since, and its owner have another name.
  return known ? { ...known, x: bed.x, y: bed.y, ownerName: owner.name } : bareSoil(bed, owner);
}

export function tend(
  world: World,
  player: LivePlayer,
  plotId: string,
  work: (farmer: Farmer, plot: PlantedPlot) => Outcome<Harvested>,
): Reply {
  const site = world.structure(plotId);
  const plot = plotOf(world, site);
  if (!site || !plot) throw new Refusal("NOT_FOUND", "That farm plot is gone.", 404);
  requireReach(player, siteCenter(site), USUAL_REACH, "Walk closer to the farm plot.");
  // Cover belongs to the bed being worked, so it is added here and not in farmerOf.
  const farmer = { ...farmerOf(world, player), cover: site.regionalFitting };
  const tended = granted(work(farmer, plot));
  // The player is charged before the plot is kept. If charging throws, the recorded plot stays as
  // it was.
  const reply = spend(world, player, tended);
  keepPlots(world, [tended.plot]);
  if (tended.laid) layOnGround(world, tended.laid, player.record.position, player.account.id);
  if (tended.harvested) {
    const { crop, qty, destination } = tended.harvested;
    const { id: sourceId, minLevel: sourceLevel, harvestItemId: itemId } = crop;
    noteHarvest(world, player, { sourceId, sourceLevel, itemId, qty, destination });
  }
  return reply;
}

/**
 * Replaces plots by id and appends those not yet known, so the first use of a bed takes the same
 * path. With A, B, C recorded, a new B gives A, C, B. The argument must not hold the same id
 * twice, as both would be kept.
 */
export function keepPlots({ record }: World, plots: readonly PlantedPlot[]): void {
  const changed = new Set(plots.map(({ structureId }) => structureId));
  record.plots = [...record.plots.filter(({ structureId }) => !changed.has(structureId)), ...plots];
}

export function farmerOf(world: World, player: LivePlayer): Farmer {
  const { id } = player.account;
  const buildings = world.builtBy(id);
  return { ...world.goodsOf(player), id, buildings, siloCapacity: siloCapacityWith(buildings) };
}

import type { PlantedPlot } from "@brindova/content/farming/plots";
import { siloCapacityWith } from "@brindova/content/farming/silo";
import { bareSoil, type Farmer, type Harvested } from "@brindova/rules/play/farm";
import type { Outcome } from "@brindova/rules/play/player";
import { siteCenter } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import { granted, settle } from "../../world/settle";
import type { World } from "../../world/World";
import { layOnGround } from "../ground/things";
import type { Reply } from "../subject";

const REACH = 200;

/** The plot of a finished bed. Its record is made when it is first used. */
export function plotOf(world: World, structureId: string): PlantedPlot | undefined {
  const site = world.structure(structureId);
  if (site?.templateId !== "FARM_PLOT" || !site.complete) return undefined;
  const { plots } = world.record;
  return (
    plots.find((plot) => plot.structureId === structureId) ??
    bareSoil(site, { id: site.ownerId, name: site.ownerName })
  );
}

export function tend(
  world: World,
  player: LivePlayer,
  plotId: string,
  work: (farmer: Farmer, plot: PlantedPlot) => Outcome<Harvested>,
): Reply {
  const site = world.structure(plotId);
  const plot = plotOf(world, plotId);
  if (!site || !plot) throw new Refusal("NOT_FOUND", "That farm plot is gone.", 404);
  requireReach(player, siteCenter(site), REACH, "Walk closer to the farm plot.");
  const tended = granted(work(farmerOf(world, player), plot));
  const reply = settle(world, player, tended);
  const others = world.record.plots.filter(({ structureId }) => structureId !== plotId);
  world.record.plots = [...others, tended.plot];
  if (tended.laid) layOnGround(world, tended.laid, player.record.position);
  return reply;
}

export function farmerOf(world: World, player: LivePlayer): Farmer {
  const { id } = player.account;
  return { ...world.goodsOf(player), id, siloCapacity: siloCapacityWith(world.builtBy(id)) };
}

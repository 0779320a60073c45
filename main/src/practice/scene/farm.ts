import { farmSiloCapacity } from "@brindova/content/farming/silo";
import {
  depositInSilo,
  type Farmer,
  fertilizePlot,
  type Harvested,
  harvestPlot,
  plantCrop,
  processInBarn,
  shooCritter,
  upgradePlot,
  waterCrop,
  withdrawFromSilo,
} from "@brindova/rules/play/farm";
import { type Outcome, UNAVAILABLE } from "@brindova/rules/play/player";
import { type FarmAction, LOCAL_PLAYER_ID } from "../types";
import { apply, settle } from "./actions/apply";
import { dropPoint, layOnGround } from "./ground";
import { playerOf } from "./pack";
import type { PracticeState } from "./state";

export function handleFarmAction(scene: PracticeState, action: FarmAction, now: number): void {
  const farmer = farmerOf(scene);
  switch (action.kind) {
    case "farmShooCritter": {
      const critter = scene.farmCritters.get(action.critterId);
      if (!critter) return;
      scene.farmCritters.delete(critter.id);
      apply(scene, shooCritter(farmer, critter), now);
      return;
    }
    case "siloDeposit":
      settle(scene, depositInSilo(farmer, action.itemId, action.qty), now);
      return;
    case "siloWithdraw":
      settle(scene, withdrawFromSilo(farmer, action.itemId, action.qty), now);
      return;
    case "barnProcess":
      if (countBuilt(scene, "FARM_BARN") === 0) return;
      settle(scene, processInBarn(farmer, action.recipeId, action.batchQty), now);
      return;
    default:
      tendPlot(scene, farmer, action, now);
  }
}

type PlotAction = Extract<FarmAction, { plotId: string }>;

function tendPlot(scene: PracticeState, farmer: Farmer, action: PlotAction, now: number): void {
  const plot = scene.farmPlots.get(action.plotId);
  const tended = plot ? tend(scene, farmer, plot, action) : UNAVAILABLE;
  if (!settle(scene, tended, now)) return;
  scene.farmPlots.set(action.plotId, tended.plot);
  if (tended.laid) layOnGround(scene, tended.laid, dropPoint(scene));
  if (action.kind === "farmHarvest") dropCrittersOf(scene, action.plotId);
}

type Plot = Parameters<typeof plantCrop>[1];

function tend(scene: PracticeState, farmer: Farmer, plot: Plot, action: PlotAction): Outcome<Harvested> {
  const wallMs = Date.now();
  switch (action.kind) {
    case "farmPlant":
      return plantCrop(farmer, plot, action.cropId, wallMs);
    case "farmWater":
      return waterCrop(farmer, plot);
    case "farmFertilize":
      return fertilizePlot(farmer, plot);
    case "farmUpgradePlot":
      return upgradePlot(farmer, plot);
    case "farmHarvest":
      return harvestPlot(farmer, plot, scene.structures, action.toSilo, wallMs);
  }
}

function farmerOf(scene: PracticeState): Farmer {
  const siloCapacity = farmSiloCapacity(countBuilt(scene, "FARM_SILO"), countBuilt(scene, "FARM_BARN"));
  return { ...playerOf(scene), id: LOCAL_PLAYER_ID, siloCapacity, buildings: scene.structures };
}

function countBuilt({ structures }: PracticeState, wanted: string): number {
  return structures.filter(({ templateId, complete }) => complete && templateId === wanted).length;
}

function dropCrittersOf({ farmCritters }: PracticeState, plotId: string): void {
  for (const { id, targetPlotId } of [...farmCritters.values()]) {
    if (targetPlotId === plotId) farmCritters.delete(id);
  }
}

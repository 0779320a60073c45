/*
 * Carries out farm actions by handing the rules a farmer built from the current state and settling
 * what they answer. Shooing critters and the silo and barn actions are dealt with at once;
 * whatever is left concerns a plot and goes through one shared path, which harvestRipe uses too.
 * On that path the plot is looked up, the matching rule is chosen, and only a settled outcome
 * replaces the stored plot, lays goods on the ground and clears critters after a harvest.
 */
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

export function handleFarmAction(state: PracticeState, action: FarmAction, now: number): void {
  const farmer = farmerOf(state);
  switch (action.kind) {
    case "farmShooCritter": {
      // The critter is removed before its outcome is applied, so a repeated action for the same id
      // finds nothing and ends here.
      const critter = state.farmCritters.get(action.critterId);
      if (!critter) return;
      state.farmCritters.delete(critter.id);
      apply(state, shooCritter(farmer, critter), now);
      return;
    }
    case "siloDeposit":
      settle(state, depositInSilo(farmer, action.itemId, action.qty), now);
      return;
    case "siloWithdraw":
      settle(state, withdrawFromSilo(farmer, action.itemId, action.qty), now);
      return;
    case "barnProcess":
      // Without a finished barn the action ends silently, before any rule is asked.
      if (countBuilt(state, "FARM_BARN") === 0) return;
      settle(state, processInBarn(farmer, action.recipeId, action.batchQty), now);
      return;
    default:
      // With the kinds above ruled out, the compiler must be able to see a PlotAction here, so a
      // new kind without a `plotId` needs its own case.
      tendPlot(state, farmer, action, now);
  }
}

type PlotAction = Extract<FarmAction, { plotId: string }>;

/** For whoever takes the bed down. */
export function harvestRipe(state: PracticeState, plotId: string, now: number): Outcome<Harvested> {
  // With `toSilo` false the harvest is asked to bypass the silo. The outcome is returned so that
  // the caller can tell whether it went through.
  return tendPlot(state, farmerOf(state), { kind: "farmHarvest", plotId, toSilo: false }, now);
}

function tendPlot(state: PracticeState, farmer: Farmer, action: PlotAction, now: number): Outcome<Harvested> {
  const plot = state.farmPlots.get(action.plotId);
  // An unknown plot id becomes UNAVAILABLE and passes through settle like an answer from the
  // rules.
  const tended = plot ? tend(state, farmer, plot, action) : UNAVAILABLE;
  // Everything below depends on this check: it also narrows the type, so `plot` and `laid` can be
  // read.
  if (!settle(state, tended, now)) return tended;
  state.farmPlots.set(action.plotId, tended.plot);
  // dropPoint is worked out before layOnGround raises the drop counter, so place and id come from
  // successive counts.
  if (tended.laid) layOnGround(state, tended.laid, dropPoint(state));
  if (action.kind === "farmHarvest") dropCrittersOf(state, action.plotId);
  return tended;
}

/**
 * Taken from plantCrop's second parameter, so it follows the rules when their plot type changes.
 */
type Plot = Parameters<typeof plantCrop>[1];

function tend(state: PracticeState, farmer: Farmer, plot: Plot, action: PlotAction): Outcome<Harvested> {
  // Planting and harvesting use wall time, the clock in which furnishStart stamps `plantedAt`. The
  // frame time given to tendPlot must not be used here, or the two would not compare.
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
      return harvestPlot(farmer, plot, state.structures, action.toSilo, wallMs);
  }
}

/**
 * Built afresh for every action, so silo capacity follows the buildings that stand at that moment.
 */
function farmerOf(state: PracticeState): Farmer {
  const siloCapacity = farmSiloCapacity(countBuilt(state, "FARM_SILO"), countBuilt(state, "FARM_BARN"));
  return { ...playerOf(state), id: LOCAL_PLAYER_ID, siloCapacity, buildings: state.structures };
}

/**
 * Buildings still under construction do not count: two silos with one complete give 1.
 */
function countBuilt({ structures }: PracticeState, wanted: string): number {
  return structures.filter(({ templateId, complete }) => complete && templateId === wanted).length;
}

function dropCrittersOf({ farmCritters }: PracticeState, plotId: string): void {
  // Loops over a copy of the values, because entries are deleted from the map on the way.
  for (const { id, targetPlotId } of [...farmCritters.values()]) {
    if (targetPlotId === plotId) farmCritters.delete(id);
  }
}

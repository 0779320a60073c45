/*
 * Routes each action the page can ask for to the code that carries it out. Actions on the world,
 * such as drops, sites, farm work and labyrinths, go to scene modules that receive the state
 * itself. The others concern the player's goods: `playGoods` hands a player made from the state to
 * the shared rules, and `settle` takes over the outcome or tells why it was refused. The two
 * switches divide the action kinds between them, so a new kind needs a case in one of them.
 */
import {
  consumeItem,
  equipItem,
  moveItem,
  selectHotbar,
  sortItems,
  splitStack,
} from "@brindova/rules/play/bag";
import { craftBlueprint, craftRecipe } from "@brindova/rules/play/craft";
import { buyFromTrader, sellToTrader } from "@brindova/rules/play/market";
import { type Outcome, type Player, UNAVAILABLE } from "@brindova/rules/play/player";
import { learnScroll, scribeScroll } from "@brindova/rules/play/scrolls";
import {
  depositStored,
  moveStored,
  sleepInBed,
  sortStored,
  splitStored,
  transferStored,
} from "@brindova/rules/play/storage";
import type { FarmAction, HazardAction, PracticeAction } from "../../types";
import { nearestSite, placeSite, removeStructure, startConstruction } from "../construction";
import { handleFarmAction } from "../farm";
import { gatherSalvage, nearestSalvage } from "../gathering";
import { claimStarterPouch, dropFromPack, pickupGroundItem } from "../ground";
import { swatCoastalNpc } from "../hazards";
import { handleLocalMazeAction } from "../labyrinth";
import { distanceTo, nearestGroundItem, REACH } from "../nearby";
import { playerOf } from "../pack";
import type { PracticeState } from "../state";
import { settle } from "./apply";

/** Does at once what the page asked for. `now` is frame time. */
export function executeControlAction(state: PracticeState, action: PracticeAction, now: number): void {
  switch (action.kind) {
    case "claim_starter_pouch":
      claimStarterPouch(state, now);
      return;
    case "salvage": {
      const node = nearestSalvage(state);
      // If nothing is found to salvage, the action ends without a notice.
      if (node) gatherSalvage(state, node, now);
      return;
    }
    case "drop":
      dropFromPack(state, action, now);
      return;
    case "pickup": {
      // With an id that one item is looked up; without it the nearest is taken. An id no longer on
      // the ground gives undefined, and nothing happens.
      const item = action.id
        ? state.groundItems.find(({ id }) => id === action.id)
        : nearestGroundItem(state);
      // Measured for a named item too, since an id says nothing about distance. An item at exactly
      // `REACH.loot` can still be taken.
      if (item && distanceTo(state, item) <= REACH.loot) pickupGroundItem(state, item, now);
      return;
    }
    case "construct": {
      // `nearestSite` looks only within its reach, whereas a named site is found wherever it
      // stands. Finished ones are left out in both cases.
      const site = action.id
        ? state.structures.find(({ id, complete }) => id === action.id && !complete)
        : nearestSite(state);
      if (site) startConstruction(state, site, now);
      return;
    }
    case "place":
      placeSite(state, action, now);
      return;
    case "remove":
      removeStructure(state, action.id, now);
      return;
    case "farmPlant":
    case "farmWater":
    case "farmFertilize":
    case "farmUpgradePlot":
    case "farmHarvest":
    case "farmShooCritter":
    case "siloDeposit":
    case "siloWithdraw":
    case "barnProcess":
      handleFarmAction(state, action, now);
      return;
    case "coastalSwat":
      swatCoastalNpc(state, now, Date.now());
      return;
    case "mazeInteract":
    case "mazeSwat":
    case "mazeChalk":
    case "mazeDistract":
    case "mazeLeave":
    case "claimMazeQuest":
      // Gets both clocks: frame time in `now`, and the system clock.
      handleLocalMazeAction(state, action, now, Date.now());
      return;
    default: {
      // Passed on as a plain flag, which only the two trader actions read.
      const hasMarketStore = state.structures.some(
        ({ templateId, complete }) => templateId === "MARKET_STORE" && complete,
      );
      settle(state, playGoods(playerOf(state), action, hasMarketStore, Date.now()), now);
    }
  }
}

/**
 * Taking out the kinds handled above leaves what `playGoods` must answer. If a case above is
 * removed while its kind stays excluded here, the call in `default` no longer type-checks.
 */
type GoodsAction = Exclude<
  PracticeAction,
  | FarmAction
  | HazardAction
  | { kind: "claim_starter_pouch" | "salvage" | "drop" | "pickup" | "construct" | "place" | "remove" }
>;

/** What concerns only the player's own goods. */
function playGoods(player: Player, action: GoodsAction, hasMarketStore: boolean, wallMs: number): Outcome {
  // Each case returns an outcome instead of showing anything itself; notices, sounds and refusals
  // are left to `settle`.
  switch (action.kind) {
    case "move":
      return moveItem(player, action.from, action.to);
    case "split":
      return splitStack(player, action.from, action.to, action.qty);
    case "equip":
      return equipItem(player, action.ref);
    case "sort":
      return sortItems(player);
    case "selectHotbar":
      return selectHotbar(player, action.index);
    case "use":
      return consumeItem(player, action.ref, wallMs);
    case "learnScroll":
      return learnScroll(player, action.ref, wallMs);
    case "scribeScroll":
      return scribeScroll(player, action.scrollId);
    case "sleepBed":
      return sleepInBed(player, wallMs);
    case "storageTransfer":
      return moveStored(player, action.from, action.to);
    case "storageQuickTransfer":
      return transferStored(player, action.from, action.qty);
    case "storageSplit":
      return splitStored(player, action.index);
    case "storageSort":
      return sortStored(player);
    case "storageDeposit":
      return depositStored(player, action.mode);
    case "marketSellNpc":
      return sellToTrader(player, hasMarketStore, action.from, action.qty);
    case "marketBuyNpc":
      return buyFromTrader(player, hasMarketStore, action.itemId, action.qty, action.destination);
    case "craft":
      return craftRecipe(player, action.recipe, action.batchQty);
    case "creatorCraft":
      return craftBlueprint(player, action);
    default:
      // Compiles only while each goods action has a case above. A kind unknown at run time still
      // gets an outcome, not undefined.
      action satisfies never;
      return UNAVAILABLE;
  }
}

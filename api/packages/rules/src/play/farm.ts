/*
 * Takes a farm plot from bare soil through planting, tending and harvest, and moves farm goods
 * between pack, silo, barn and cabinet. An action on a plot checks its conditions, takes what it
 * costs and hands back the whole new plot with the changed parts of the player. The growing time
 * is stored on the plot and reckoned in one place; feeding and upgrading may shorten it but not
 * lengthen it. Goods are taken out before room is sought for new ones, and helpers that change
 * slots or counts in place must be given a bag or silo made for that.
 */
import { BARN_MAX_BATCH, BARN_RECIPES, type BarnRecipe } from "@brindova/content/farming/barn-recipes";
import { FARM_CRITTERS, type FarmCritter } from "@brindova/content/farming/critters";
import {
  CROP_CATALOG,
  type CropDefinition,
  type CropId,
  canPlantCrop,
} from "@brindova/content/farming/crops";
import {
  cropGrowDurationMs,
  hasItemInHandOrBag,
  isOwnedBy,
  type PlantedPlot,
  plotGrowthState,
  SHORTEST_GROWTH_MS,
  type TendedCrop,
} from "@brindova/content/farming/plots";
import { type FarmStructure, plotProtection } from "@brindova/content/farming/protection";
import { FARM_ITEM_IDS, type FarmItemId, type FarmSilo, siloTotal } from "@brindova/content/farming/silo";
import { nextSoilTier, PLOT_UPGRADE_SPECS, soilBed } from "@brindova/content/farming/soil";
import { plotSurroundings, withSurroundings } from "@brindova/content/farming/surroundings";
import { millOutputForTier } from "@brindova/content/farming/tiers";
import { coverEffect } from "@brindova/content/regional/fittings";
import { forDevelopers, ok, refuse } from "@brindova/content/result";
import { SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import { hasLearnedScroll, isScrollId, knowledgeBonuses } from "@brindova/content/scrolls/knowledge";
import { addItemWithinCarryCapacity } from "../inventory/add";
import { addToCabinet } from "../inventory/cabinet";
import { legacyResourceCounts, setLegacyResourceCounts } from "../inventory/counts";
import { without } from "../inventory/moves";
import { normalizeBag } from "../inventory/normalize";
import { type GroundGoods, goodsOf } from "./ground";
import { takeFromSilo, takeFromSlots, takeMaterials } from "./materials";
import {
  atLeastOne,
  carryCapacityOf,
  type Done,
  nameOf,
  type Outcome,
  type Player,
  packLoad,
  say,
  UNAVAILABLE,
  withXp,
} from "./player";

/** Growing, harvesting and what a silo and a barn do. Times are milliseconds since the epoch. */

export interface Farmer extends Player {
  id: string;
  /**
   * The most that the silo holds of all items together, compared with `siloTotal`, not a limit for
   * each kind.
   */
  siloCapacity: number;
  /** What is fitted over the bed at hand. */
  cover?: string;
  /** What the farmer has built: some of it helps the crops beside it. */
  buildings?: readonly FarmStructure[];
}

/**
 * The plot here is complete and takes the place of the old one; it is not a list of changes.
 */
export interface Tended {
  plot: PlantedPlot;
}

/** The bare soil of a plot that was just laid out. */
export function bareSoil(
  site: { id: string; x: number; y: number },
  owner: { id: string; name: string },
): PlantedPlot {
  // No crop goes with a planting time and a duration of 0, and a harvest brings the bed back to
  // the same three values.
  return {
    structureId: site.id,
    x: site.x,
    y: site.y,
    ownerId: owner.id,
    ownerName: owner.name,
    cropId: null,
    plantedAt: 0,
    growDurationMs: 0,
    watered: false,
    fertilized: false,
    upgradeTier: "NONE",
    critterDamagePct: 0,
    fenced: false,
    scarecrowProtected: false,
  };
}

export function plantCrop(farmer: Farmer, plot: PlantedPlot, cropId: string, now: number): Outcome<Tended> {
  if (!isOwnedBy(farmer.id, plot.ownerId)) {
    return refuse(
      "This farm plot belongs to another farmer. You can view their crops, but only the owner may tend or harvest them.",
      3200,
    );
  }
  const crop = cropOf(cropId);
  if (!crop) return refuse(forDevelopers("Requires Player Lv 1 to plant that crop."), 3000);
  if (!canPlantCrop(cropId, farmer.charStats.level)) {
    return refuse(`Requires Player Lv ${crop.minLevel} to plant ${crop.name}.`, 3000);
  }
  // The seed is taken last of the conditions, so that every refusal before it costs nothing.
  const taken = takeOne(farmer, crop.seedItemId);
  if (!taken) return refuse(`Need 1× ${nameOf(crop.seedItemId)} in your Backpack or Silo.`, 3000);
  // Any one of the three keeps the bed wet from the start: the soil itself, the cover over it or
  // what stands beside it.
  const watered =
    soilBed(plot.upgradeTier).autoWatered ||
    coverEffect(farmer.cover).waters ||
    plotSurroundings(plot, farmer.buildings).hydrated;
  // This must be complete before the growing time is reckoned, because water and fertilizer
  // shorten it. `fertilized` comes along from the plot, so soil that was fed while bare helps the
  // next crop.
  const tended = { ...plot, cropId: crop.id, watered, critterDamagePct: 0 };
  // The hoe takes 15% off, so 20,000 ms become 17,000. That it was used is kept nowhere but in the
  // stored duration.
  const toolFactor = hasItemInHandOrBag(farmer.bag, "FARMING_HOE") ? 0.85 : 1;
  const growDurationMs = growMs(farmer, tended, toolFactor);
  const seconds = Math.round(growDurationMs / 1000);
  return ok({
    plot: { ...tended, plantedAt: now, growDurationMs },
    changes: { ...taken, charStats: withXp(farmer, taken.bag, 12).stats },
    sound: "item-pickup",
    ...say(`Planted ${crop.name} (${seconds}s to harvest).`, 3200),
  });
}

export function waterCrop(farmer: Farmer, plot: PlantedPlot): Outcome<Tended> {
  const crop = ownCrop(farmer, plot);
  if (!crop) return UNAVAILABLE;
  const tended = { ...plot, cropId: crop.id, watered: true };
  // The can helps from the hand or from the pack, and takes 12% off: 10,000 ms become 8,800.
  const toolFactor = hasItemInHandOrBag(farmer.bag, "WATERING_CAN") ? 0.88 : 1;
  return ok({
    plot: { ...tended, growDurationMs: growMs(farmer, tended, toolFactor) },
    // Wet soil can be watered again, but teaches nothing.
    changes: plot.watered ? {} : { charStats: withXp(farmer, farmer.bag, 10).stats },
    ...say(`Watered ${crop.name} (+35% growth speed & +1 yield).`, 3000),
  });
}

/**
 * Bare soil may be fed too: `regrow` then leaves the duration alone and only the flag is kept. One
 * dose lasts until the harvest, and a second one is turned away before any fertilizer is taken.
 */
export function fertilizePlot(farmer: Farmer, plot: PlantedPlot): Outcome<Tended> {
  if (!isOwnedBy(farmer.id, plot.ownerId) || plot.fertilized) return UNAVAILABLE;
  const taken = takeOne(farmer, "FERTILIZER");
  if (!taken) return refuse("Need 1× Kelp & Straw Fertilizer in Backpack or Silo.", 3000);
  return ok({
    plot: regrow(farmer, { ...plot, fertilized: true }),
    changes: { ...taken, charStats: withXp(farmer, taken.bag, 15).stats },
    ...say("Enriched soil with Kelp & Straw Fertilizer (+25% speed & +1 yield).", 3000),
  });
}

export function upgradePlot(farmer: Farmer, plot: PlantedPlot): Outcome<Tended> {
  // Another farmer's plot and a plot of the highest tier both give null here and end in the same
  // answer.
  const tier = isOwnedBy(farmer.id, plot.ownerId) ? nextSoilTier(plot.upgradeTier) : null;
  if (!tier) return UNAVAILABLE;
  const { name, minLevel, cost, autoWatered, critterProof } = PLOT_UPGRADE_SPECS[tier];
  const carried = legacyResourceCounts(farmer.bag);
  // The rest is reckoned first and a negative one means too little: 5 carried at a cost of 8
  // leaves -3, and the upgrade is refused before the pack is touched.
  const left = {
    Vurozore: carried.Vurozore - cost.Vurozore,
    Shorestone: carried.Shorestone - cost.Shorestone,
    Vudadorov: carried.Vudadorov - cost.Vudadorov,
  };
  if (farmer.charStats.level < minLevel || Object.values(left).some((count) => count < 0)) {
    const price = `${cost.Vurozore}W ${cost.Shorestone}S ${cost.Vudadorov}G`;
    return refuse(`Need Lv ${minLevel} and ${price} to upgrade.`, 3000);
  }
  // `left` holds what shall remain of each resource, not what is to be taken away.
  const bag = setLegacyResourceCounts(farmer.bag, left);
  // An upgrade can wet the soil and undo critter damage, but it never dries a bed that was wet.
  // The new state has to be there before `regrow`, which reckons with it.
  const bed = {
    ...plot,
    upgradeTier: tier,
    watered: plot.watered || autoWatered,
    critterDamagePct: critterProof ? 0 : plot.critterDamagePct,
  };
  return ok({
    plot: regrow(farmer, bed),
    changes: { bag, charStats: withXp(farmer, bag, 35).stats },
    sound: "build-hammer",
    ...say(`Upgraded Farm Plot to ${name}!`, 3200),
  });
}

export interface Harvested extends Tended {
  /** What found no place. */
  laid?: GroundGoods;
  /**
   * `destination` tells where the crop went. The seeds may have gone elsewhere: with the crop in
   * the pack they can still end in the silo or on the ground.
   */
  harvested?: { crop: CropDefinition; qty: number; destination: "bag" | "silo" };
}

/** Nobody would look for it there, least of all without a silo: it waits for their first one. */
const IN_SILO = "Pack full: the harvest waits in your Storage Silo. Build one if you have none yet.";

export function harvestPlot(
  farmer: Farmer,
  plot: PlantedPlot,
  structures: readonly FarmStructure[],
  toSilo: boolean,
  now: number,
): Outcome<Harvested> {
  const crop = ownCrop(farmer, plot);
  if (!crop) return UNAVAILABLE;
  // Fence and scarecrow are worked out from what stands there now, and replace the flags stored on
  // the plot when the growth is judged.
  const { fenced, scarecrowProtected } = plotProtection(plot.x, plot.y, plot.upgradeTier, structures);
  const hasScythe = hasItemInHandOrBag(farmer.bag, "HARVEST_SCYTHE");
  const { stage, expectedYield } = withSurroundings(
    plotGrowthState({ ...plot, fenced, scarecrowProtected }, now, hasScythe),
    structures,
  );
  if (stage !== "ready") return UNAVAILABLE;
  // The time of planting serves as the die, so the result is settled at planting and trying again
  // does not change it. Beside the right surroundings, 1,000,004 divides by 4 and gives 2 seeds,
  // while 1,000,002 gives 1.
  const seeds = plotSurroundings(plot, structures).moreSeeds && plot.plantedAt % 4 === 0 ? 2 : 1;
  const stored = storeHarvest(farmer, crop, expectedYield, seeds, toSilo);
  if (!stored) return refuse(`Pack full (${packLoad(farmer)}) and Silo full.`, 3000);
  // `storeHarvest` names only what it changed; the rest falls back to what the farmer had.
  const { bag = farmer.bag, farmSilo = farmer.farmSilo, laid } = stored;
  // A pack in the result means that the crop itself is in it, even when `farmSilo` is there as
  // well for the seeds.
  const destination = stored.bag ? "bag" : "silo";
  const seed = nameOf(crop.seedItemId);
  const text = `Harvested ${expectedYield}× ${crop.name} + ${seeds}× ${seed} (+${crop.xpReward} XP)!`;
  // The soil keeps its tier, but fertilizer is used up, and water stays only where the tier brings
  // it by itself.
  return ok({
    plot: {
      ...plot,
      cropId: null,
      plantedAt: 0,
      growDurationMs: 0,
      fertilized: false,
      critterDamagePct: 0,
      watered: soilBed(plot.upgradeTier).autoWatered,
    },
    changes: { bag, farmSilo, charStats: withXp(farmer, bag, crop.xpReward).stats },
    laid,
    harvested: { crop, qty: expectedYield, destination },
    sound: "item-pickup",
    ...(destination === "silo" && !toSilo ? say(`${text} ${IN_SILO}`, 6000) : say(text, 3500)),
  });
}

/**
 * Nothing can be refused here, so it gives a plain `Done` and not an `Outcome`.
 */
export function shooCritter(farmer: Farmer, { kind, name }: Pick<FarmCritter, "kind" | "name">): Done {
  const { shooXp } = FARM_CRITTERS[kind];
  return {
    changes: { charStats: withXp(farmer, farmer.bag, shooXp).stats },
    ...say(`Shooed away ${name}! (+${shooXp} XP)`, 2800),
  };
}

export function depositInSilo(farmer: Farmer, itemId: string, wanted: number): Outcome {
  const free = farmer.siloCapacity - siloTotal(farmer.farmSilo);
  if (!isFarmItem(itemId) || free <= 0) return UNAVAILABLE;
  const bag = normalizeBag(farmer.bag);
  // A wish for 50 with room for 10 becomes 10, so the silo is not filled beyond its capacity.
  const asked = Math.min(atLeastOne(wanted), free);
  // `takeFromSlots` takes out of `bag` in place and returns what it did not find: of 10 asked with
  // 7 in the pack it returns 3, and 7 are stored.
  const stored = asked - takeFromSlots(bag.slots, itemId, asked);
  if (stored === 0) return UNAVAILABLE;
  const farmSilo = withCrop(farmer.farmSilo, itemId, stored);
  return ok({
    changes: { bag, farmSilo },
    ...say(`Stored ${stored}× ${nameOf(itemId)} in Storage Silo.`, 2600),
  });
}

export function withdrawFromSilo(farmer: Farmer, itemId: string, wanted: number): Outcome {
  // What is no farm item counts as none held, which also keeps foreign ids from being looked up in
  // the counts.
  const held = isFarmItem(itemId) ? (farmer.farmSilo.counts[itemId] ?? 0) : 0;
  if (held <= 0) return UNAVAILABLE;
  const asked = Math.min(atLeastOne(wanted), held);
  // A part is enough here: if 4 of 10 fit, those 4 move and 6 stay. Only `added` may leave the
  // silo, or goods would be lost.
  const { inventory, added } = addItemWithinCarryCapacity(farmer.bag, itemId, asked, carryCapacityOf(farmer));
  if (added === 0) return refuse(`Pack too full (${packLoad(farmer)}). Make room first.`, 2600);
  // The counts are copied because `takeFromSilo` lowers them in place, and the farmer's own silo
  // must stay as it was.
  const farmSilo: FarmSilo = { counts: { ...farmer.farmSilo.counts } };
  takeFromSilo(farmSilo, itemId, added);
  const text = `Withdrew ${added}× ${nameOf(itemId)} from Storage Silo.`;
  return ok({ changes: { bag: inventory, farmSilo }, ...say(text, 2600) });
}

/** A better mill gives more, but no part of a sack: that comes with the next ones of a batch. */
export function barnOutput({ outputQty }: Pick<BarnRecipe, "outputQty">, batch: number, tier?: number) {
  // It is rounded once for the whole batch: at a factor of 1.25 and one sack each, a batch of 3
  // gives 3 and a batch of 4 gives 5.
  return Math.floor(outputQty * batch * millOutputForTier(tier));
}

export function processInBarn(
  farmer: Farmer,
  recipeId: string,
  batchQty?: number,
  barnTier?: number,
): Outcome {
  const recipe = BARN_RECIPES.find(({ id }) => id === recipeId);
  if (!recipe || farmer.charStats.level < recipe.minLevel) return UNAVAILABLE;
  const { requiredScrollId } = recipe;
  if (requiredScrollId && !hasLearnedScroll(farmer.knowledge, requiredScrollId)) {
    const scroll = isScrollId(requiredScrollId) ? SCROLLS_BY_ID[requiredScrollId].name : requiredScrollId;
    return refuse(`Study ${scroll} first before preparing ${recipe.name}.`, 3000);
  }
  const batch = Math.min(BARN_MAX_BATCH, atLeastOne(batchQty));
  const inputs = recipe.inputs.map(({ itemId, qty }) => ({ itemId, qty: qty * batch }));
  // Unlike at the crafting bench, the silo is searched too, and so it comes back among the changed
  // stores.
  const taken = takeMaterials(farmer, inputs, { withSilo: true });
  if (!taken.ok) {
    const { itemId, qty } = taken.missing;
    const places = farmer.hasHome ? "Backpack, Silo, or House Cabinet" : "Backpack, Silo";
    return refuse(`Need ${qty}× ${nameOf(itemId)} in your ${places}.`, 2800);
  }
  // All three stores as they are without the ingredients. The product is placed into these, so it
  // can use the room that its own ingredients left.
  const stores = { bag: taken.bag, houseStorage: taken.houseStorage, farmSilo: taken.farmSilo };
  const output = { itemId: recipe.outputItemId, qty: barnOutput(recipe, batch, barnTier) };
  const stored = storeProduct({ ...farmer, ...stores }, output);
  if (!stored) return refuse("Backpack, Storage Silo, and House Cabinet are full.", 2800);
  const { place, ...changed } = stored;
  const xp = recipe.xpReward * batch;
  // The pack is in `changed` only if the product went there; otherwise the one without the
  // ingredients counts.
  const bag = changed.bag ?? stores.bag;
  const text = `Farm Barn produced ${output.qty}× ${nameOf(output.itemId)} (to ${place} · +${xp} XP)!`;
  // `changed` must follow `stores`, or the store that took the product would be overwritten by its
  // state before.
  return ok({
    changes: { ...stores, ...changed, charStats: withXp(farmer, bag, xp).stats },
    sound: "coin-trade",
    ...say(text, 3200),
  });
}

function cropOf(cropId: string): CropDefinition | undefined {
  // The id may be any string, so the cast makes the lookup admit that it can find nothing.
  return (CROP_CATALOG as Readonly<Record<string, CropDefinition | undefined>>)[cropId];
}

function ownCrop(
  farmer: Farmer,
  { ownerId, cropId }: PlantedPlot,
): (CropDefinition & { id: CropId }) | undefined {
  // An empty bed and another farmer's crop look the same to the callers: no crop, and nothing to
  // be done.
  return cropId && isOwnedBy(farmer.id, ownerId) ? CROP_CATALOG[cropId] : undefined;
}

/** After a change of the soil under a growing crop. Never slower than before: the tool of its planting still counts. */
function regrow(farmer: Farmer, plot: PlantedPlot): PlantedPlot {
  const { cropId, growDurationMs } = plot;
  if (!cropId) return plot;
  // Sea oats planted with a hoe take 21,250 ms instead of 25,000. Feeding reckons 20,000 without
  // the tool, which is shorter and wins; a change that leaves it at 25,000 keeps the 21,250.
  return { ...plot, growDurationMs: Math.min(growDurationMs, growMs(farmer, { ...plot, cropId })) };
}

/** What was studied about crops, the cover over them and the blossoms beside them count however they are tended. */
function growMs(
  { knowledge, cover, buildings }: Farmer,
  crop: TendedCrop & Pick<PlantedPlot, "x" | "y">,
  toolFactor = 1,
): number {
  const boost = knowledgeBonuses(knowledge).cropGrowthSpeedMultiplier;
  const { growth } = plotSurroundings(crop, buildings);
  // Tool and cover are factors on the time, so less is faster, while `growth` is a speed and
  // divides: at 1.25, 20,000 ms become 16,000. The lower limit comes last, so no sum of helps gets
  // below it.
  const grown = (cropGrowDurationMs(crop, boost) * toolFactor * coverEffect(cover).growth) / growth;
  return Math.max(SHORTEST_GROWTH_MS, Math.round(grown));
}

/** One of an item from the first slot that has it, else from the silo. */
function takeOne({ bag, farmSilo }: Player, itemId: string): Pick<Player, "bag" | "farmSilo"> | undefined {
  const inventory = normalizeBag(bag);
  // When no slot has the item the index is -1, the stack is undefined, and the search goes on in
  // the silo.
  const index = inventory.slots.findIndex((stack) => stack?.itemId === itemId);
  const stack = inventory.slots[index];
  if (stack) {
    inventory.slots[index] = without(stack, 1);
    return { bag: inventory, farmSilo };
  }
  const silo: FarmSilo = { counts: { ...farmSilo.counts } };
  // `takeFromSilo` returns what is still lacking, so 0 means that the one was found. It works on a
  // copy, and a failed try leaves the farmer's silo alone.
  return takeFromSilo(silo, itemId, 1) === 0 ? { bag, farmSilo: silo } : undefined;
}

function isFarmItem(itemId: string): itemId is FarmItemId {
  return FARM_ITEM_IDS.includes(itemId as FarmItemId);
}

/**
 * Does not look at the capacity or at the kind of item: whoever calls it decides that. An item
 * that the silo has never held starts from 0.
 */
function withCrop({ counts }: FarmSilo, itemId: string, qty: number): FarmSilo {
  const id = itemId as FarmItemId;
  return { counts: { ...counts, [id]: (counts[id] ?? 0) + qty } };
}

/** Crops and seeds go to the silo or the pack; seeds without a place are laid on the ground. */
function storeHarvest(
  farmer: Farmer,
  { harvestItemId, seedItemId }: CropDefinition,
  qty: number,
  seeds: number,
  toSilo: boolean,
): (Partial<Pick<Player, "bag" | "farmSilo">> & { laid?: GroundGoods }) | undefined {
  const { bag, farmSilo, siloCapacity } = farmer;
  const total = siloTotal(farmSilo);
  const inSilo = () => ({ farmSilo: withCrop(withCrop(farmSilo, harvestItemId, qty), seedItemId, seeds) });
  // Crop and seeds are counted together: with 190 of 200 in the silo, 8 and 2 just fit, while 8
  // and 3 do not.
  const siloTakesAll = total + qty + seeds <= siloCapacity;
  // Who asks for the silo gets the silo or a refusal; the pack is not tried instead.
  if (toSilo) return siloTakesAll ? inSilo() : undefined;
  const packed = addItemWithinCarryCapacity(bag, harvestItemId, qty, carryCapacityOf(farmer));
  // The crop is not split: if a part of it finds no room in the pack, crop and seeds go to the
  // silo together, or the harvest is refused and stays on the plot.
  if (packed.remainder > 0) return siloTakesAll ? inSilo() : undefined;
  const { inventory } = packed;
  // Room for the seeds is judged after the crop is in, by the weight and slots of the new pack.
  const more = addItemWithinCarryCapacity(inventory, seedItemId, seeds, carryCapacityOf(farmer, inventory));
  if (more.added === seeds) return { bag: more.inventory };
  // From here on the crop is safely in the pack, so seeds alone no longer stop a harvest: they try
  // the silo and then lie on the ground.
  if (total + seeds <= siloCapacity)
    return { bag: inventory, farmSilo: withCrop(farmSilo, seedItemId, seeds) };
  return { bag: inventory, laid: goodsOf(seedItemId, seeds) };
}

/** To the first place that takes all of it. Without a house the silo takes it in any case. */
function storeProduct(
  farmer: Farmer,
  { itemId, qty }: { itemId: string; qty: number },
): (Partial<Pick<Player, "bag" | "farmSilo" | "houseStorage">> & { place: string }) | undefined {
  const packed = addItemWithinCarryCapacity(farmer.bag, itemId, qty, carryCapacityOf(farmer));
  if (packed.remainder === 0) return { bag: packed.inventory, place: "Backpack" };
  const fitsSilo = isFarmItem(itemId) && siloTotal(farmer.farmSilo) + qty <= farmer.siloCapacity;
  if (fitsSilo || !farmer.hasHome) {
    return { farmSilo: withCrop(farmer.farmSilo, itemId, qty), place: "Storage Silo" };
  }
  // Only reached by someone with a house. It takes all or nothing, and without room the barn keeps
  // the ingredients untaken.
  const shelved = addToCabinet(farmer.houseStorage, itemId, qty);
  return shelved.remainder === 0 ? { houseStorage: shelved.storage, place: "House Cabinet" } : undefined;
}

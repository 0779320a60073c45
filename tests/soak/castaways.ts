/*
 * Plays the practice scene with seeded random deeds and checks the sum of goods around them. A
 * step picks a deed or a turn, runs it, then lets time pass in small ticks. Deeds that touch goods
 * go through `#change`, which counts before and after and throws when the difference is neither
 * the expected one nor zero. Turns and ticks alter the state outside that check. Two clocks are
 * shared by it all: `#now` for frame time and the mocked system time for the wall clock.
 */
import { DEFAULT_APPEARANCE } from "@brindova/content/characters";
import { CREATOR_BLUEPRINTS } from "@brindova/content/crafting/blueprints";
import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import { BARN_RECIPES } from "@brindova/content/farming/barn-recipes";
import { CROP_CATALOG, CROP_IDS } from "@brindova/content/farming/crops";
import { FARM_ITEM_IDS } from "@brindova/content/farming/silo";
import { nextSoilTier, PLOT_UPGRADE_SPECS } from "@brindova/content/farming/soil";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { ItemId } from "@brindova/content/items/ids";
import type { Slot, SlotRef } from "@brindova/content/items/types";
import { CRAFT_RECIPES, craftBatchLimit } from "@brindova/content/recipes/lookup";
import { resolveResourceSource } from "@brindova/content/resource-catalog/sources";
import { SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import { isScrollId } from "@brindova/content/scrolls/knowledge";
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { randomSpawnPoint } from "@brindova/content/shorelines";
import { NPC_MARKET_ITEM_IDS, npcBuyPrice } from "@brindova/content/stats/trader";
import type { Point } from "@brindova/content/world-geography/units";
import { PALETTE, previewRefusal, suggestSpot } from "@brindova/main/practice/Practice/blueprints";
import { createControl } from "@brindova/main/practice/Practice/control";
import { executeControlAction } from "@brindova/main/practice/scene/actions/index";
import { handleDragonInteract } from "@brindova/main/practice/scene/dragon";
import { furnishStart } from "@brindova/main/practice/scene/furnishStart";
import { gatherSalvage, refreshSalvageNodes } from "@brindova/main/practice/scene/gathering";
import { raidFarm, tickHollow } from "@brindova/main/practice/scene/hazards";
import { enterMaze, nearestCaveMouth, tickLabyrinth } from "@brindova/main/practice/scene/labyrinth";
import { recover } from "@brindova/main/practice/scene/movement";
import { cabinDoorTarget } from "@brindova/main/practice/scene/nearby";
import { lieDown, passDoor } from "@brindova/main/practice/scene/room";
import { buildSnapshot } from "@brindova/main/practice/scene/snapshot";
import { createPracticeState, isOutdoors } from "@brindova/main/practice/scene/state";
import { goOnBuilding, goOnGathering } from "@brindova/main/practice/scene/work";
import { LOCAL_PLAYER_ID, type PracticeAction } from "@brindova/main/practice/types";
import { isWalkable } from "@brindova/rules/game/collision";
import { usableBagSlots } from "@brindova/rules/inventory/slots";
import { mazeCellCentre } from "@brindova/rules/labyrinth/grid";
import { MAZE_TARGETS } from "@brindova/rules/labyrinth/targets";
import { mazeClearReward } from "@brindova/rules/play/caves";
import { groundItemId } from "@brindova/rules/play/ground";
import { siteCenter } from "@brindova/rules/play/sites";
import { counted } from "@brindova/server/testing/goods";
import { vi } from "vitest";
import { Chance } from "./lives";

/**
 * Keys are item ids, and also `Crowns` for coins. A missing key is read as 0.
 */
type Counts = Readonly<Record<string, number | undefined>>;
type Goods = readonly { itemId: string; qty: number }[];

const HOUR_MS = 3_600_000;
/** How long the page sleeps. A clock can be set back, too. */
const ABSENCES_MS = [HOUR_MS, 31 * 24 * HOUR_MS, -HOUR_MS];
const STOCK = ["VUROZORE", "SHORESTONE", "VUDADOROV", "COASTAL_FIBER"] as const;
/** Fills a pack. */
const JUNK = { itemId: "STONE_HATCHET", qty: 1 } as const;

/**
 * Somebody lives in the sample at random, with full packs and long absences, and does all that it offers. Each deed changes
 * all the goods that there are by what it says, or nothing.
 */
export class Castaway {
  readonly log: string[] = [];
  /**
   * Names whose expected change matched the count exactly. An expected change of nothing matches
   * too, so such a name gets in even when the action did nothing.
   */
  readonly done = new Set<string>();
  readonly #chance: Chance;
  readonly #state;
  /** Frame time. */
  #now = 1000;

  constructor(seed: number) {
    // Must come first, since `#landing` draws from it a few lines down. The seed covers these
    // draws only; the wall clock starts from `Date.now()`.
    this.#chance = new Chance(seed);
    const control = createControl({ characterId: "sailor", appearance: DEFAULT_APPEARANCE, reduced: false });
    const clocks = { nowMs: 0, wallMs: Date.now() };
    this.#state = createPracticeState(control, this.#landing(), { play() {} }, clocks);
    // Its news would take the place of what the first find says.
    this.#state.starterPouchReady = true;
    furnishStart(this.#state);
    // The first step picks its deed before any `#pass` has run, so the nodes have to be filled
    // here once.
    refreshSalvageNodes(this.#state);
  }

  step(): void {
    // A roll of 0.05 gives a turn, one of 0.5 a deed. The name is logged before it runs, so a
    // failure can show which deed led to it.
    const deeds = this.#chance.next() < 0.08 ? this.#turns : this.#deeds;
    // The pick depends on the order of the keys: adding, removing or moving an entry changes the
    // life that a seed plays.
    const deed = this.#chance.one(Object.keys(deeds));
    this.log.push(deed);
    deeds[deed]();
    this.#pass(this.#chance.one([200, 1000, 7000]));
    const { position, structures } = this.#state;
    // Position and structures are read after `#pass`, so this sees what the ticks left, too.
    // Indoors and in a maze the check does not apply.
    if (isOutdoors(this.#state) && !isWalkable(position, structures)) this.#fail("Stuck in a wall");
  }

  /**
   * Field initializers run before the constructor's body, when `#chance` and `#state` are still
   * unset. Whatever reads them has to stay inside these functions, which run later.
   */
  readonly #deeds: Readonly<Record<string, () => void>> = {
    gathers: () => {
      // The extra `undefined` gives an empty list something to pick and makes the deed now and
      // then do nothing. Other deeds use the same trick.
      const node = this.#chance.one([...this.#state.salvageNodes, undefined]);
      if (!node || !this.#standAt({ x: node.x + 30, y: node.y })) return;
      const { itemId } = resolveResourceSource(node);
      this.#change("gathers", () => {
        gatherSalvage(this.#state, node, this.#now);
        // Jumps to the end of the gathering so that `goOnGathering` can finish it at once. With
        // the clock at 5000 and an end at 8000 it becomes 8000; if no gathering began, the 0
        // leaves it at 5000. Frame time must not run back.
        this.#now = Math.max(this.#now, this.#state.activeGather?.endsAt ?? 0);
        goOnGathering(this.#state, false, this.#now);
        // The amount comes from the notice: one that starts with "+3" and ends in "gathered"
        // expects 3 more. So what the player reads is held against what was really added.
        return { [itemId]: this.#said(/^\+(\d+) .* gathered/) };
      });
    },
    "takes the pouch": () => this.#ask({ kind: "claim_starter_pouch" }, { DRIFTWOOD_POUCH: 1 }),
    // No change is expected, because goods on the ground are part of `#count`. Moving things
    // between slots, cabinet and silo leaves the sum alone for the same reason.
    drops: () => this.#ask({ kind: "drop", from: this.#carried(), qty: this.#some() }),
    "picks up": () => this.#ask({ kind: "pickup" }),
    "tidies up": () => {
      // Drawn separately, so either may be empty and both may be the same slot.
      const [from, to] = [this.#carried(), this.#carried()];
      const wishes: PracticeAction[] = [
        { kind: "move", from, to },
        { kind: "split", from },
        { kind: "equip", ref: from },
        { kind: "sort" },
      ];
      this.#ask(this.#chance.one(wishes));
    },
    eats: () => this.#useUp("use", (itemId) => ITEM_CATALOG[itemId].category === "consumable"),
    learns: () => this.#useUp("learnScroll", isScrollId),
    "copies a scroll": () => {
      const scrollId = this.#chance.one([...this.#state.knowledge.learnedScrollIds, undefined]);
      if (!scrollId || !isScrollId(scrollId)) return;
      const { materials } = SCROLLS_BY_ID[scrollId].scribeCost;
      // The price goes in as negative amounts and the copy as plus one, so a single sum describes
      // the whole deed.
      const price = materials.map(({ itemId, quantity }) => ({ itemId, qty: -quantity }));
      this.#ask({ kind: "scribeScroll", scrollId }, sumOf(price, [{ itemId: scrollId, qty: 1 }]));
    },
    "goes through the door": () => {
      const door = cabinDoorTarget(this.#state);
      if (!door || this.#state.mazeState) return;
      // Outdoors the castaway is put 8 units below the door, inside right on it. From there the
      // door has to open, or the run fails.
      this.#state.position = { x: door.x, y: door.y + (this.#state.inside ? 0 : 8) };
      if (!passDoor(this.#state)) this.#fail("No way through the door");
    },
    sleeps: () =>
      this.#change("sleeps", () => {
        lieDown(this.#state, this.#now);
        return {};
      }),
    "uses the cabinet": () => {
      // Each end may be the cabinet or something carried, so transfers run in either direction.
      // Where the castaway stands is not looked at first; an action that moves nothing passes.
      const [from, to] = [this.#owned(), this.#owned()];
      const wishes: PracticeAction[] = [
        { kind: "storageTransfer", from, to },
        { kind: "storageQuickTransfer", from, qty: this.#some() },
        { kind: "storageSplit", index: this.#chance.below(36) },
        { kind: "storageSort" },
        { kind: "storageDeposit", mode: this.#chance.one(["quick_stack", "materials"]) },
      ];
      this.#ask(this.#chance.one(wishes));
    },
    sells: () => {
      const from = this.#owned();
      // Read before the sale, as the slot may be empty afterwards and the expected change needs
      // the item's id.
      const itemId = this.#in(from);
      const sale = { kind: "marketSellNpc", from, qty: this.#some() } as const;
      if (!itemId) return;
      this.#change("marketSellNpc", () => {
        executeControlAction(this.#state, sale, this.#now);
        // A notice "Sold 3× … for 12 Crowns" expects 3 fewer of the item and 12 more Crowns. With
        // any other notice both numbers are 0, so the goods must not have moved.
        return { [itemId]: -this.#said(/^Sold (\d+)×/), Crowns: this.#said(/^Sold .* for (\d+) Crowns/) };
      });
    },
    buys: () => {
      const itemId = this.#chance.one(NPC_MARKET_ITEM_IDS);
      const qty = this.#chance.one([1, 5]);
      const destination = this.#chance.one(["bag", "storage"] as const);
      const price = npcBuyPrice(itemId) * qty;
      this.#ask({ kind: "marketBuyNpc", itemId, qty, destination }, { [itemId]: qty, Crowns: -price });
    },
    makes: () => {
      const recipe = this.#chance.one(CRAFT_RECIPES);
      // Capped before both the request and the expected amounts use it: a wish for 20 with a limit
      // of 10 makes 10 in both.
      const batchQty = Math.min(this.#chance.one([1, 2, 20]), craftBatchLimit(recipe));
      const made = { itemId: recipe.outputItemId, qty: recipe.outputQty * batchQty };
      // With 3 of an input and 1 output per batch, a batch of 2 expects 6 fewer and 2 more.
      this.#ask({ kind: "craft", recipe, batchQty }, sumOf([made], less(recipe.inputs, batchQty)));
    },
    designs: () => {
      const blueprint = this.#chance.one(CREATOR_BLUEPRINTS);
      const wish = { customName: "Sea Friend", finish: "gale-etched", listOnMarket: false, listPrice: 20 };
      const made = { itemId: blueprint.baseItemId, qty: 1 };
      this.#ask({ kind: "creatorCraft", blueprint, ...wish }, sumOf([made], less(blueprint.inputs)));
    },
    builds: () => {
      const { position, structures } = this.#state;
      const { id: templateId } = this.#chance.one(PALETTE);
      if (!isOutdoors(this.#state)) return;
      const preview = suggestSpot(templateId, position, structures);
      if (previewRefusal(structures, preview)) return;
      const { x: cellX, y: cellY, rotation } = preview;
      // Expects no change, since `#count` includes what a site has been paid. This deed is
      // recorded as `place`; the name `builds` comes from "builds on".
      this.#ask({ kind: "place", templateId, cellX, cellY, rotation });
    },
    "builds on": () => {
      const sites = this.#state.structures.filter(({ complete }) => !complete);
      const site = this.#chance.one([...sites, undefined]);
      if (!site || !this.#standAt({ x: siteCenter(site).x, y: siteCenter(site).y + 90 })) return;
      this.#ask({ kind: "construct", id: site.id });
      this.#change("builds", () => {
        // Ends only when `goOnBuilding` clears the active build, and is skipped if `construct`
        // started none. Just the frame clock moves here, by 500 ms a round.
        while (this.#state.activeBuildId) {
          this.#now += 500;
          goOnBuilding(this.#state, 500, this.#now, Date.now());
        }
        return { Crowns: this.#said(/complete \(\+(\d+) Crowns\)/) };
      });
    },
    "takes down": () => {
      const site = this.#chance.one([...this.#state.structures, undefined]);
      if (site && isOutdoors(this.#state) && this.#chance.next() < 0.3) {
        // Goes through `#harvest` because a plot may have a ripe crop on it. For a structure
        // without a crop the expected change is nothing: what was paid leaves the site and turns
        // up as goods.
        this.#harvest({ kind: "remove", id: site.id }, site.id);
      }
    },
    plants: () => {
      const { structureId: plotId, cropId: grows } = this.#plot() ?? {};
      const cropId = this.#chance.one(CROP_IDS);
      if (!plotId || grows) return;
      this.#ask({ kind: "farmPlant", plotId, cropId }, { [CROP_CATALOG[cropId].seedItemId]: -1 });
    },
    "tends a crop": () => {
      const { structureId: plotId, upgradeTier = "NONE" } = this.#plot() ?? {};
      const tier = nextSoilTier(upgradeTier);
      if (!plotId) return;
      this.#ask({ kind: "farmWater", plotId });
      this.#ask({ kind: "farmFertilize", plotId }, { FERTILIZER: -1 });
      // At the highest tier there is nothing to buy; otherwise three rolls in ten go on to the
      // upgrade.
      if (!tier || this.#chance.next() < 0.7) return;
      const { Vurozore, Shorestone, Vudadorov } = PLOT_UPGRADE_SPECS[tier].cost;
      // The cost table and the goods use different keys, hence the mapping. The price is expected
      // to be gone for good, so it must not also appear in the plot's `paid`, which `#count` adds.
      const price = { VUROZORE: -Vurozore, SHORESTONE: -Shorestone, VUDADOROV: -Vudadorov };
      this.#ask({ kind: "farmUpgradePlot", plotId }, price);
    },
    harvests: () => {
      const { structureId: plotId } = this.#plot() ?? {};
      const toSilo = this.#chance.one([true, false]);
      // The silo is counted like the pack, so the same change is expected wherever the harvest
      // goes.
      if (plotId) this.#harvest({ kind: "farmHarvest", plotId, toSilo }, plotId);
    },
    "uses the silo": () => {
      const kind = this.#chance.one(["siloDeposit", "siloWithdraw"] as const);
      this.#ask({ kind, itemId: this.#chance.one(FARM_ITEM_IDS), qty: this.#some() });
    },
    mills: () => {
      const { id: recipeId, inputs, outputItemId, outputQty } = this.#chance.one(BARN_RECIPES);
      const batchQty = this.#chance.one([1, 5]);
      const made = { itemId: outputItemId, qty: outputQty * batchQty };
      this.#ask({ kind: "barnProcess", recipeId, batchQty }, sumOf([made], less(inputs, batchQty)));
    },
    "visits Tideglow": () => {
      const { dragonStage, dragonPos } = this.#state;
      if (!this.#standAt(dragonPos)) return;
      const { Vurozore, Vudadorov } = STARTER_DRAGON.offeringCost;
      // Named after the stage before the visit, so each stage is recorded on its own.
      this.#change(`${dragonStage} of Tideglow`, () => {
        handleDragonInteract(this.#state, this.#now);
        // The offering is owed only if this very visit turned "met" into "befriended". The old
        // stage was read before the call and the new one is read after it.
        const isFed = dragonStage === "met" && this.#state.dragonStage === "befriended";
        return isFed ? { VUROZORE: -Vurozore, VUDADOROV: -Vudadorov } : {};
      });
    },
    "goes into a cave": () => {
      const cave = this.#chance.one(SEA_CAVE_ENTRANCES);
      if (!isOutdoors(this.#state)) return;
      this.#state.position = { x: cave.x, y: cave.y };
      enterMaze(this.#state, cave.id, this.#now, Date.now());
      const { run } = this.#state.mazeState ?? this.#fail(`No way into ${cave.name}`);
      const { seals, vault, entrance, decoy } = run.layout;
      // Does nothing once the castaway is out of the maze, so later calls in the same visit are
      // harmless. Otherwise it moves to the middle of the target's cell before it asks.
      const use = (targetId: string, { gx, gy }: { gx: number; gy: number }, change?: Counts) => {
        if (!this.#state.mazeState) return;
        this.#state.mazeState.position = mazeCellCentre(gx, gy);
        this.#ask({ kind: "mazeInteract", targetId }, change);
        // Whoever leaves without the strongbox is asked first.
        this.#pass(2600);
      };
      use(MAZE_TARGETS.decoy, decoy, { SEASALT_RATION: 1 });
      // The seals come before the vault. In the other visits the castaway leaves without the
      // strongbox, which tries the exit's question as well.
      if (this.#chance.next() < 0.7) {
        for (const seal of seals) use(MAZE_TARGETS.seal(seal.sealId), seal);
        use(MAZE_TARGETS.vault, vault);
      }
      // A reward that still waits is paid then.
      const waits = this.#state.mazeHistory.claimable && run.strongboxClaimed;
      // The second press answers that question. If the first one already led out, `use` returns at
      // once.
      for (let press = 0; press < 2; press++) use(MAZE_TARGETS.exit, entrance, waits ? this.#treasure() : {});
      if (this.#state.mazeState) this.#fail(`No way out of ${cave.name}`);
    },
    "takes the reward": () => this.#ask({ kind: "claimMazeQuest" }, this.#treasure()),
  };

  /** What happens now and then. */
  readonly #turns: Readonly<Record<string, () => void>> = {
    "fills the pack": () => this.#repack((slot) => slot ?? JUNK),
    "empties the pack": () => this.#repack((slot) => (slot?.itemId === JUNK.itemId ? null : slot)),
    "has gathered long": () =>
      this.#repack((slot, index) => {
        // Every fifth slot finds no item and stays as it was: index 7 gives 2, so `VUDADOROV`,
        // while index 9 gives 4, past the end of the list.
        const itemId = STOCK[index % (STOCK.length + 1)];
        return slot ?? (itemId ? { itemId, qty: 30 } : null);
      }),
    "has learned": () => {
      const { level, coins, ...stats } = this.#state.charStats;
      // The level stops at 50, so 48 becomes 50 and not 51. The coins arrive outside `#change` and
      // are not checked.
      this.#state.charStats = { ...stats, level: Math.min(50, level + 3), coins: coins + 300 };
    },
    "goes back to the cove": () => void this.#standAt(this.#landing()),
    "comes back later": () => void vi.setSystemTime(Date.now() + this.#chance.one(ABSENCES_MS)),
  };

  #landing(): Point {
    // `next` is handed over without its object, so it must work without `this`.
    return randomSpawnPoint(this.#chance.next);
  }

  /**
   * On false the position is untouched, and the deeds that need the spot give up.
   */
  #standAt({ x, y }: Point): boolean {
    if (!isOutdoors(this.#state) || !isWalkable({ x, y }, this.#state.structures)) return false;
    this.#state.position = { x, y };
    return true;
  }

  /** As far as the worn pack reaches. */
  #repack(change: (slot: Slot, index: number) => Slot): void {
    // Writes the bag directly, with no count around it. The next `#change` takes a fresh count, so
    // these goods do not disturb it.
    const { bag } = this.#state;
    const size = usableBagSlots(bag);
    const slots = bag.slots.map((slot, index) => (index < size ? change(slot, index) : slot));
    this.#state.bag = { ...bag, slots };
  }

  #some(): number {
    // Not fitted to what the slot holds; capping or refusing is left to the action.
    return this.#chance.one([1, 2, 10, 999]);
  }

  #carried(): SlotRef {
    return this.#chance.next() < 0.2
      ? { area: "equip", slot: this.#chance.one(["mainhand", "offhand", "pack"]) }
      : { area: "bag", index: this.#chance.below(20) };
  }

  /**
   * Half the picks are in the cabinet, four in ten in the bag and one in ten among the equipment.
   */
  #owned(): SlotRef {
    return this.#chance.next() < 0.5 ? this.#carried() : { area: "storage", index: this.#chance.below(36) };
  }

  /**
   * Gives `undefined` for an empty slot and for an index outside the list.
   */
  #in(ref: SlotRef): ItemId | undefined {
    const { bag, houseStorage } = this.#state;
    if (ref.area === "equip") return bag.equipment[ref.slot]?.itemId;
    return (ref.area === "bag" ? bag : houseStorage).slots[ref.index]?.itemId;
  }

  #useUp(kind: "use" | "learnScroll", isMeant: (itemId: ItemId) => boolean): void {
    // Finding nothing gives -1, for which `#in` returns `undefined`, so no action is sent.
    const index = this.#state.bag.slots.findIndex((slot) => slot && isMeant(slot.itemId));
    const ref = { area: "bag", index } as const;
    const itemId = this.#in(ref);
    if (itemId) this.#ask({ kind, ref }, { [itemId]: -1 });
  }

  /** One of the player's own. */
  #plot() {
    const own = this.#plots().filter(({ ownerId }) => ownerId === LOCAL_PLAYER_ID);
    return this.#chance.one([...own, undefined]);
  }

  /** As the page shows them. */
  #plots() {
    return buildSnapshot(this.#state, this.#now, Date.now()).farmPlots;
  }

  /** Brings in what is ripe there, if anything is. */
  #harvest(action: PracticeAction, plotId: string): void {
    // Has to be read before the action, which may clear the crop.
    const { cropId, expectedYield } = this.#plots().find((one) => one.structureId === plotId) ?? {};
    this.#change(action.kind, () => {
      executeControlAction(this.#state, action, this.#now);
      const seeds = this.#said(/^Harvested .* \+ (\d+)×/);
      // No crop, or a notice without seeds, means that nothing came in. With an expected yield of
      // 6 and "+ 2×" in the notice, 6 of the crop and 2 seeds are expected.
      if (!cropId || seeds === 0) return {};
      const { harvestItemId, seedItemId } = CROP_CATALOG[cropId];
      return { [harvestItemId]: expectedYield, [seedItemId]: seeds };
    });
  }

  #treasure(): Counts {
    const { mazeHistory, position } = this.#state;
    // During a maze visit this is still the position at the cave's mouth, as the maze keeps its
    // own. With no mouth within 600 units the first entrance lends its tier.
    const { tier } = nearestCaveMouth(position, 600) ?? SEA_CAVE_ENTRANCES[0];
    const { coins, resources, items } = mazeClearReward(mazeHistory.clearCount, tier);
    const { Vurozore, Shorestone, Vudadorov } = resources;
    const paid = { Crowns: coins, VUROZORE: Vurozore, SHORESTONE: Shorestone, VUDADOROV: Vudadorov };
    return sumOf(
      items,
      Object.entries(paid).map(([itemId, qty]) => ({ itemId, qty })),
    );
  }

  /** A number from what the player reads, or 0. */
  #said(pattern: RegExp): number {
    // Depends on the notice's wording. If that changes, the result is 0, and a deed that did move
    // goods then fails the run.
    return Number(pattern.exec(this.#state.noticeText ?? "")?.[1] ?? 0);
  }

  /**
   * The expected change is worked out before the action runs, so it rests on the state from
   * before. It fits deeds whose price is known; those that must read the notice call `#change`
   * themselves.
   */
  #ask(action: PracticeAction, change: Counts = {}): void {
    this.#change(action.kind, () => {
      executeControlAction(this.#state, action, this.#now);
      return change;
    });
  }

  /**
   * With 10 of an item and an expected change of -3, ending at 7 records the name, ending at 10
   * passes as a deed that did not happen, and ending at 8 throws. The deed runs before its
   * expected change is known, because some read it from the notice.
   */
  #change(name: string, deed: () => Counts): void {
    const before = this.#count();
    // Cleared so that `#said` cannot pick up a number from an earlier deed.
    this.#state.noticeText = undefined;
    const change = deed();
    const after = this.#count();
    this.log.push(`  ${name}: ${this.#state.noticeText ?? ""}`);
    // Keys from all three, so that an item which appears or vanishes unexpectedly is noticed as
    // well.
    const kinds = Object.keys({ ...before, ...after, ...change });
    const differs = (by: Counts) =>
      kinds.filter((what) => (after[what] ?? 0) !== (before[what] ?? 0) + (by[what] ?? 0));
    const wrong = differs(change);
    if (wrong.length === 0) this.done.add(name);
    else if (differs({}).length > 0) this.#fail(`${wrong} is wrong`);
  }

  #fail(what: string): never {
    // The log already holds the failing change and its notice, and the last 20 lines show what led
    // there. The `never` return lets callers use it after `??`.
    throw new Error(`${what}, after:\n${this.log.slice(-20).join("\n")}`);
  }

  #pass(ms: number): void {
    // Counts in ticks of 200 ms, so 7000 makes 35; a length between two multiples is rounded up.
    // Both clocks move together here, whereas an absence moves only the wall clock, and the next
    // tick meets the whole gap at once.
    for (let left = ms; left > 0; left -= 200) {
      this.#now += 200;
      const wallMs = Date.now() + 200;
      vi.setSystemTime(wallMs);
      recover(this.#state, wallMs);
      // What the ticks add or take is not checked, because they run between counts. `#pass`
      // therefore must not be called inside a deed given to `#change`.
      raidFarm(this.#state, wallMs);
      tickLabyrinth(this.#state, 200, this.#now, wallMs);
      tickHollow(this.#state, this.#now, wallMs);
      refreshSalvageNodes(this.#state);
    }
  }

  /** All goods that there are. What was built in comes back when it is taken down. */
  #count(): Counts {
    // Every place that can hold goods has to be listed here. If one were left out, moving goods
    // into it would look like a loss.
    const { bag, houseStorage, farmSilo, groundItems, structures, charStats } = this.#state;
    const slots = [...bag.slots, ...Object.values(bag.equipment), ...houseStorage.slots];
    return counted([
      ...slots.flatMap((slot) => (slot ? [{ what: slot.itemId, qty: slot.qty }] : [])),
      ...Object.entries(farmSilo.counts).map(([what, qty = 0]) => ({ what, qty })),
      ...groundItems.map((item) => ({ what: groundItemId(item), qty: item.qty })),
      ...structures.flatMap(({ paid, paidStone }) => [
        { what: "VUROZORE", qty: paid.Vurozore },
        { what: "SHORESTONE", qty: paidStone },
        { what: "VUDADOROV", qty: paid.Vudadorov },
      ]),
      { what: "Crowns", qty: charStats.coins },
    ]);
  }
}

/**
 * Turns a price into a loss: 3 with `times` 2 becomes -6. It stands below the class but is called
 * only from deeds, after the module has loaded.
 */
const less = (goods: Goods, times = 1): Goods =>
  goods.map(({ itemId, qty }) => ({ itemId, qty: -qty * times }));

/**
 * An item on several lists ends up with one net amount, so a recipe that uses 1 and returns 1
 * expects 0.
 */
function sumOf(...lists: readonly Goods[]): Counts {
  return counted(lists.flat().map(({ itemId, qty }) => ({ what: itemId, qty })));
}

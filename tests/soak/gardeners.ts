/*
 * Plays two neighbours at random in a test world and keeps a balance of goods around the commands
 * they send. A step draws a person and a deed, and most deeds work out from the content tables
 * what a yes should change, then hand that to #order. It counts the goods of the whole world,
 * sends the command, and lets #require compare a second count with the first. The deeds share the
 * world, the people and the log; a new start replaces the world and the people together.
 */
import {
  CULTIVATION_FLOWERS,
  CULTIVATION_HYBRIDS,
  CULTIVATION_LESSON_PROMPTS,
  type HybridFlower,
  PLANTER_BED_INPUTS,
  REED_BED_HARVEST,
  REED_BED_STEPS,
} from "@brindova/content/cultivation";
import { BARN_MAX_BATCH, BARN_RECIPES } from "@brindova/content/farming/barn-recipes";
import { CROP_CATALOG, CROP_IDS } from "@brindova/content/farming/crops";
import { FARM_ITEM_IDS } from "@brindova/content/farming/silo";
import { nextSoilTier, PLOT_UPGRADE_SPECS } from "@brindova/content/farming/soil";
import { GEM_IDS } from "@brindova/content/gems";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { CommandKind, CommandPayloads } from "@brindova/protocol/commands";
import { barnOutput } from "@brindova/rules/play/farm";
import { siteCenter } from "@brindova/rules/play/sites";
import { HEAD_START, raise } from "@brindova/server/subjects/headStart";
import { SUBJECTS } from "@brindova/server/subjects/index";
import { counted, goodsIn } from "@brindova/server/testing/goods";
import { act, emptyWorld, join, pass, restarted, seen, stand } from "@brindova/server/testing/worlds";
import type { LivePlayer } from "@brindova/server/world/players";
import type { PlacedStructure } from "@brindova/server/world/records";
import { vi } from "vitest";
import { Chance, repack } from "./lives";

const MONTH_MS = 31 * 86_400_000;
/** Fills a pack. */
const JUNK = { itemId: "STONE_HATCHET", qty: 1 } as const;
/** Found by luck, or earned. */
const WINDFALLS: ReadonlySet<string> = new Set([...GEM_IDS, "Crowns", JUNK.itemId]);

type Counts = Readonly<Record<string, number>>;
type Goods = readonly { itemId: string; qty: number }[];

/**
 * Two neighbours farm and garden at random, with full packs, through months and new starts of the server. Each answer changes
 * all the goods that there are by what it says, and a refusal changes nothing.
 */
export class Gardeners {
  readonly log: string[] = [];
  /**
   * Kinds of command that were answered with ok and whose change of goods was right.
   */
  readonly done = new Set<string>();
  readonly #chance: Chance;
  #world = emptyWorld([...SUBJECTS, HEAD_START]);
  /**
   * Field initialisers run from top to bottom and before the constructor's body. This one needs
   * #world above it, and must not draw at random, since #chance is not set yet.
   */
  #people = ["mara", "kai"].map((name) => {
    const player = join(this.#world, name);
    for (const templateId of ["FARM_PLOT", "FARM_BARN"] as const) raise(this.#world, player, templateId);
    player.record.garden = { ...player.record.garden, patterns: ["sunfoil"] };
    return player;
  });
  /**
   * Copied before the first step, because the record itself changes in play. Shopping gives parts
   * of it back to either neighbour.
   */
  readonly #stock = structuredClone(this.#people[0].record);

  constructor(seed: number) {
    this.#chance = new Chance(seed);
  }

  step(): void {
    const player = this.#chance.one(this.#people);
    // About 8 steps in 100 take one of the #turns, the others one of the #deeds.
    const deeds = this.#chance.next() < 0.08 ? this.#turns : this.#deeds;
    const deed = this.#chance.one(Object.keys(deeds));
    // Logged before the deed runs, so that an error thrown within it still shows whose deed it
    // was.
    this.log.push(`${player.account.username} ${deed}`);
    deeds[deed](player);
    pass(this.#world, this.#chance.one([1000, 10_000]));
    // The view is dropped, but if it can't be made for this player, the run ends here.
    seen(this.#world, player);
  }

  /**
   * A deed names the change that an ok must bring: a price is negative, and {} means that no total
   * may move.
   */
  readonly #deeds: Readonly<Record<string, (player: LivePlayer) => void>> = {
    plants: (player) => {
      const plot_id = this.#goTo(player, "FARM_PLOT").id;
      const crop_id = this.#chance.one(CROP_IDS);
      // Planting is ordered only where the page shows no crop.
      if (this.#plot(player, plot_id).cropId) return;
      this.#order(player, "FARM_PLANT", { plot_id, crop_id }, { [CROP_CATALOG[crop_id].seedItemId]: -1 });
    },
    fertilizes: (player) => this.#order(player, "FARM_FERTILIZE", this.#ownPlot(player), { FERTILIZER: -1 }),
    "betters the soil": (player) => {
      const { plot_id } = this.#ownPlot(player);
      // At the highest tier there is no next one, and the NONE entry supplies a price to read. The
      // order is sent all the same, and if it is refused, the goods must stay as they were.
      const tier = nextSoilTier(this.#plot(player, plot_id).upgradeTier) ?? "NONE";
      const { Vurozore, Shorestone, Vudadorov } = PLOT_UPGRADE_SPECS[tier].cost;
      // The cost table spells its keys differently from the item ids in the count, so each is
      // matched by hand.
      const price = { VUROZORE: -Vurozore, SHORESTONE: -Shorestone, VUDADOROV: -Vudadorov };
      this.#order(player, "FARM_UPGRADE_PLOT", { plot_id }, price);
    },
    harvests: (player) => {
      const { plot_id } = this.#ownPlot(player);
      // Taken from the page before the order, because the harvest is to be measured against the
      // yield that was shown.
      const { cropId, expectedYield, stage } = this.#plot(player, plot_id);
      // SEA_OAT only keeps the lookup from failing on an empty plot. What is read here counts only
      // at the stage "ready".
      const { harvestItemId, seedItemId } = CROP_CATALOG[cropId ?? "SEA_OAT"];
      const harvest = { [harvestItemId]: expectedYield, [seedItemId]: 1 };
      const target_id = `farm-plot:${plot_id}`;
      // Before it is ripe, the same opens its screen.
      this.#order(player, "INTERACT_START", { target_id }, stage === "ready" ? harvest : {});
    },
    "uses the silo": (player) => {
      const kind = this.#chance.one(["SILO_DEPOSIT", "SILO_WITHDRAW"] as const);
      // Between pack and silo goods only change places, so the total stays the same however many
      // of the 99 are moved.
      this.#order(player, kind, { item_id: this.#chance.one(FARM_ITEM_IDS), qty: 99 }, {});
    },
    mills: (player) => {
      const { id: structure_id, tier } = this.#goTo(player, "FARM_BARN");
      const recipe = this.#chance.one(BARN_RECIPES);
      const batch_qty = this.#chance.one([1, 3, BARN_MAX_BATCH]);
      // The output is already that of the whole batch at this barn's tier, whereas the inputs are
      // listed for one and are multiplied below.
      const made = { itemId: recipe.outputItemId, qty: barnOutput(recipe, batch_qty, tier) };
      const payload = { recipe_id: recipe.id, structure_id, batch_qty };
      this.#order(player, "BARN_PROCESS", payload, sumOf([made], less(recipe.inputs, batch_qty)));
    },
    eats: (player) => {
      const { slots } = player.record.bag;
      const index = slots.findIndex((slot) => slot && ITEM_CATALOG[slot.itemId].category === "consumable");
      // Without food in the pack, findIndex gives -1 and there is nothing to order.
      if (index < 0) return;
      const meal = { [slots[index]!.itemId]: -1 };
      this.#order(player, "INVENTORY_USE", { ref: { area: "bag", index } }, meal);
    },
    learns: (player) => {
      const [lesson, { answer }] = this.#chance.one(Object.entries(CULTIVATION_LESSON_PROMPTS));
      this.#garden(player, { action: "lesson", choice: `${lesson}:${answer}` }, {});
    },
    "prepares a bed": (player) => {
      const choice = this.#chance.one(["flowers", "reed"] as const);
      const bed = { itemId: "PLANTER_BED", qty: 1 };
      // What is gained and what is used go into one change, so a refused bed must cost nothing.
      this.#garden(player, { action: "prepare", choice }, sumOf([bed], less(PLANTER_BED_INPUTS[choice])));
    },
    "grows flowers": (player) => {
      const [flower, { layout }] = this.#chance.one(Object.entries(CULTIVATION_FLOWERS));
      const wish = { choice: `${flower}:${layout}`, batch_qty: this.#chance.one([1, 3]) };
      // Growing takes two commands. The review must change no goods, and its quote names the
      // price; the second command repeats the same wish with the id of that quote. An answer
      // without a quote ends the deed.
      const quote = this.#garden(player, { action: "review-grow", ...wish }, {})?.quote as
        | { id: string; lines: { itemId: string; needed: number }[] }
        | undefined;
      if (!quote) return;
      // A line that needs 4 of an item becomes -4 of it, beside the flowers that are gained.
      const price = quote.lines.map(({ itemId, needed }) => ({ itemId, qty: -needed }));
      const grown = sumOf([{ itemId: flower, qty: wish.batch_qty }], price);
      this.#garden(player, { action: "grow", ...wish, quote_id: quote.id }, grown);
    },
    "breeds flowers": (player) => {
      const choice = this.#chance.one(Object.keys(CULTIVATION_HYBRIDS) as HybridFlower[]);
      const { parents } = CULTIVATION_HYBRIDS[choice];
      // A parent that the player lacks is undefined here. The order still goes out without its id,
      // to see that a refusal changes nothing.
      const [one, other] = parents.map((kind) =>
        player.record.garden.flowers.find((flower) => flower.kind === kind),
      );
      const bred = { [choice]: 1, [parents[0]]: -1, [parents[1]]: -1 };
      this.#garden(player, { action: "breed", choice, item_id: one?.id, parent_id: other?.id }, bred);
    },
    "sets out what was grown": (player) => {
      const template_id = this.#chance.one(["GARDEN_BED", "CULTIVATED_FLOWER"] as const);
      // raise serves to find a place where the thing fits. It is removed at once, so that the
      // command can build on the same cell.
      const spot = raise(this.#world, player, template_id);
      if (!spot) return;
      this.#world.remove([spot]);
      const cell = { cell_x: spot.x, cell_y: spot.y, rotation: 0, world: true } as const;
      // No change is expected, because #count includes what stands in the world as well as what is
      // kept.
      this.#order(player, "BUILD_PLACE", { island_id: player.record.homeId, template_id, ...cell }, {});
      stand(this.#world, player, 5000);
    },
    "tends reeds": (player) => {
      // The undefined keeps one() from throwing when there is no bed. It can be drawn beside real
      // beds too, and then the deed ends.
      const bed = this.#chance.one([...this.#own(player, "GARDEN_BED"), undefined]);
      if (bed?.garden?.technique !== "reed") return;
      player.record.position = siteCenter(bed);
      // One pass more than there are steps, for the harvest. With 3 steps the passes would be
      // tend, tend, tend, harvest, if none is refused.
      for (let step = 0; step <= REED_BED_STEPS.length; step++) {
        // Read again in each pass, as the answer before may have begun a round or moved it on.
        const { round } = this.#world.structure(bed.id)!.garden!;
        const at = { structure_id: bed.id, item_id: round?.id, expected_step: round?.step ?? 0 };
        // Past the last step the table has no entry, and the missing choice is what leads to the
        // harvest.
        const choice = REED_BED_STEPS[at.expected_step]?.answer;
        if (choice) this.#order(player, "CULTIVATION", { ...at, action: "tend", choice }, {});
        else this.#order(player, "CULTIVATION", { ...at, action: "harvest" }, sumOf([REED_BED_HARVEST]));
      }
    },
    "takes up what was set out": (player) => {
      const planted = this.#world.ownedBy(player.account.id).filter((one) => one.planted);
      if (planted.length === 0) return;
      const site = this.#chance.one(planted);
      player.record.position = siteCenter(site);
      const before = this.#count();
      // This goes round #order, because the result is judged only after the player has stood there
      // for a while. The count before must therefore precede both calls.
      act(this.#world, player, "BUILD_DISMANTLE", { structure_id: site.id });
      stand(this.#world, player, 4000, site.id);
      // With what is ready there. Without room for that it stays.
      const isReady = site.garden?.round?.step === REED_BED_STEPS.length;
      // The world is asked by id, since the object in site is still at hand when the structure
      // itself is gone.
      const isGone = !this.#world.structure(site.id);
      this.#require(before, isReady && isGone ? sumOf([REED_BED_HARVEST]) : {});
    },
  };

  /** What happens now and then. */
  readonly #turns: Readonly<Record<string, (player: LivePlayer) => void>> = {
    "fills the pack": (player) => repack(player, (slot) => slot ?? JUNK),
    "empties the pack": (player) => repack(player, (slot) => (slot?.itemId === JUNK.itemId ? null : slot)),
    "goes shopping": ({ record }) => {
      // Cloned at each visit, or both neighbours and the stock would share the same objects. The
      // goods this adds need no check, as the next order counts afresh.
      const { farmSilo, houseStorage } = structuredClone(this.#stock);
      Object.assign(record, { farmSilo, houseStorage });
    },
    "waits a month": () => void vi.setSystemTime(Date.now() + MONTH_MS),
    "sees a new start": () => {
      const before = this.#count();
      this.#world = restarted(this.#world);
      // Players of the old world are of no use in the new one, so the accounts enter again, and
      // #world must be replaced before that.
      this.#people = this.#people.map(({ account }) => this.#world.enter(account));
      this.#require(before, {});
    },
  };

  #own({ account }: LivePlayer, templateId: string): PlacedStructure[] {
    return this.#world.builtBy(account.id).filter((one) => one.templateId === templateId);
  }

  #goTo(player: LivePlayer, templateId: string): PlacedStructure {
    // Whoever has no such structure ends the run here, because one() throws on an empty list and
    // nothing in this class catches it.
    const place = this.#chance.one(this.#own(player, templateId));
    player.record.position = siteCenter(place);
    return place;
  }

  #ownPlot(player: LivePlayer) {
    return { plot_id: this.#goTo(player, "FARM_PLOT").id };
  }

  /** As the page shows it. */
  #plot(player: LivePlayer, id: string) {
    return seen(this.#world, player).farmPlots!.find(({ structureId }) => structureId === id)!;
  }

  /** At the bench that is everybody's. */
  #garden(player: LivePlayer, work: Omit<CommandPayloads["CULTIVATION"], "structure_id">, change: Counts) {
    const bench = this.#world.structures.find(({ templateId }) => templateId === "GREENHOUSE")!;
    player.record.position = siteCenter(bench);
    return this.#order(player, "CULTIVATION", { structure_id: bench.id, ...work }, change);
  }

  #order<Kind extends CommandKind>(
    player: LivePlayer,
    kind: Kind,
    payload: CommandPayloads[Kind],
    change: Counts,
  ) {
    const before = this.#count();
    const { status, code, message = "", data } = act(this.#world, player, kind, payload);
    this.log.push(`  ${kind} ${JSON.stringify(payload)}: ${message}`);
    // This answer is not taken for a refusal: it ends the run, even if no goods have changed.
    if (code === "SERVER_BUSY")
      throw new Error(`A command failed, after:\n${this.log.slice(-20).join("\n")}`);
    this.#require(before, status === "ok" ? change : {});
    // Noted only after the balance held, as #require throws otherwise.
    if (status === "ok") this.done.add(kind);
    return data;
  }

  #require(before: Counts, change: Counts): void {
    const after = this.#count();
    // The keys of all three are joined, so goods that vanish, appear from nowhere or fail to come
    // are all noticed, with 0 for a missing one. With 5 seeds before and a change of -1, only 4
    // afterwards will pass.
    const wrong = Object.keys({ ...before, ...after, ...change }).filter(
      (what) => !WINDFALLS.has(what) && (after[what] ?? 0) !== (before[what] ?? 0) + (change[what] ?? 0),
    );
    if (wrong.length > 0) throw new Error(`${wrong} is wrong, after:\n${this.log.slice(-20).join("\n")}`);
  }

  /** All goods that there are, and all flowers by their kind. */
  #count(): Counts {
    const { record, structures } = this.#world;
    // Flowers that are set out are counted with those still kept, so planting one moves it from
    // one list to the other and leaves the sum alone.
    const shown = structures.flatMap(({ planted }) =>
      planted && "flower" in planted ? [planted.flower] : [],
    );
    const kept = Object.values(record.players).flatMap(({ garden }) => garden.flowers);
    const flowers = [...shown, ...kept].map(({ kind }) => ({ what: kind, qty: 1 }));
    return counted([...goodsIn(record), ...flowers]);
  }
}

/**
 * Turns a list of inputs into a price: 2 of an item, 3 times, gives -6.
 */
const less = (goods: Goods, times = 1): Goods =>
  goods.map(({ itemId, qty }) => ({ itemId, qty: -qty * times }));

/**
 * An item that stands in several lists ends as one net number: 1 gained and 3 used make -2.
 */
function sumOf(...lists: readonly Goods[]): Counts {
  return counted(lists.flat().map(({ itemId, qty }) => ({ what: itemId, qty })));
}

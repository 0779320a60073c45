/*
 * Carries out the CULTIVATION command. The action picks a handler, which reads the wish, asks the
 * garden rules for an outcome and hands it to one of three ways of settling: settleGarden for what
 * changes the player's garden, settleStation for what changes the place, and settleGift for what
 * is given towards a higher grade. Growing flowers takes two commands, since a review must first
 * name a quote that the grow command then repeats. Those quotes live in memory, beside the player
 * and not in the record.
 */
import { randomUUID } from "node:crypto";
import {
  type BaseFlower,
  CULTIVATION_FLOWERS,
  CULTIVATION_HYBRIDS,
  CULTIVATION_LESSONS,
  type CultivationAction,
  FLOWER_INPUTS,
  FLOWER_LAYOUT_LABELS,
  type FlowerLayout,
  type HybridFlower,
  REED_BED_STEPS,
} from "@brindova/content/cultivation";
import { forDevelopers } from "@brindova/content/result";
import type { CommandPayloads } from "@brindova/protocol/commands";
import { planInputs } from "@brindova/rules/play/craft";
import { makeGardenKit, prepareBed, refineGardenKit } from "@brindova/rules/play/garden/beds";
import {
  breedHybrid,
  type FlowerWish,
  flowerExpertise,
  flowerRefusal,
  growFlowers,
} from "@brindova/rules/play/garden/flowers";
import { answerLesson, type Garden, type GardenOutcome, reached } from "@brindova/rules/play/garden/record";
import {
  type GardenStation,
  type Given,
  giveBed,
  giveLenspane,
  harvestReeds,
  tendReeds,
} from "@brindova/rules/play/garden/stations";
import type { Outcome } from "@brindova/rules/play/player";
import { Refusal } from "../../refusal";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import { granted, spend } from "../../world/settle";
import type { Command, Reply } from "../../world/subject";
import type { World } from "../../world/World";
import { buildIn, type Gift, withGift } from "../building/gifts";
import { withMaker } from "../building/trust";
import { gardenAt } from "./stations";

const QUOTE_MS = 60_000;
const LENSPANE = { itemId: "LENSPANE", qty: 1 };

/** One piece of garden work, and where it is done. */
interface Work {
  world: World;
  player: LivePlayer;
  structure: PlacedStructure;
  station: GardenStation;
  wish: CommandPayloads["CULTIVATION"];
}

/**
 * gardenAt runs before any handler, so each of them can count on a station that is open to this
 * player. WORK is declared further down, which is fine because it is read only when a command
 * arrives.
 */
export const cultivate: Command<"CULTIVATION"> = (world, player, wish) =>
  WORK[wish.action]({ world, player, wish, ...gardenAt(world, player, wish.structure_id) });

const WORK: Readonly<Record<CultivationAction, (work: Work) => Reply>> = {
  lesson(work) {
    requireBench(work);
    const [lesson, answer] = choiceOf(work, CULTIVATION_LESSONS);
    return settleGarden(work, answerLesson(gardenOf(work), lesson, answer));
  },
  prepare(work) {
    requireBench(work);
    const [technique] = choiceOf(work, ["flowers", "reed"] as const);
    return settleGarden(work, prepareBed(goodsOf(work), gardenOf(work), technique, randomUUID()));
  },
  "review-grow": reviewFlowers,
  grow: grow,
  breed(work) {
    requireBench(work);
    const { item_id = "", parent_id = "" } = work.wish;
    const [hybrid] = choiceOf(work, Object.keys(CULTIVATION_HYBRIDS) as HybridFlower[]);
    return settleGarden(work, breedHybrid(gardenOf(work), hybrid, [item_id, parent_id], randomUUID()));
  },
  // No bench is required here or for the harvest: a planted bed has a technique but no grade, and
  // requireBench would turn it away.
  tend(work) {
    const { choice = "" } = work.wish;
    return settleStation(work, granted(tendReeds(work.station, choice, seenBy(work), randomUUID())));
  },
  harvest: (work) => settleStation(work, granted(harvestReeds(goodsOf(work), work.station, seenBy(work)))),
  upgrade(work) {
    const { player, station, wish } = work;
    const [part] = choiceOf(work, ["bed", "lenspane"] as const);
    const { id } = player.account;
    if (part === "lenspane") {
      const given = granted(giveLenspane(id, goodsOf(work), station));
      return settleGift(work, given, { materials: [LENSPANE] });
    }
    const { item_id: bedId = "" } = wish;
    // Looked up before the garden is replaced below, because the gift has to name the bed as it
    // was in the player's hands.
    const beds = gardenOf(work).beds.filter((bed) => bed.id === bedId);
    const given = granted(giveBed(id, gardenOf(work), station, bedId));
    // Has to be stored before settleGift. If this bed completes the grade, settleGift may mark
    // this same player's garden, and storing given.garden afterwards would wipe out that mark.
    player.record.garden = given.garden;
    return settleGift(work, given, { beds });
  },
  toolkit(work) {
    requireBench(work);
    return settleGarden(work, makeGardenKit(goodsOf(work), gardenOf(work), randomUUID()));
  },
  "fine-toolkit"(work) {
    requireBench(work);
    return settleGarden(work, refineGardenKit(gardenOf(work), work.wish.item_id ?? ""));
  },
};

const gardenOf = ({ player }: Work): Garden => player.record.garden;
const goodsOf = ({ world, player }: Work) => world.goodsOf(player);
/**
 * What the player had on screen when they chose. Without an expected step it counts as 0.
 */
const seenBy = ({ wish }: Work) => ({ step: wish.expected_step ?? 0, roundId: wish.item_id });

function requireBench({ station }: Work): void {
  // Beds and shown flowers are set out without a grade, so only greenhouses with a grade pass.
  if (!station.grade) throw new Refusal("INVALID_STATE", "That is done at a Cultivation bench.");
}

/** What stands before the colon, if it is one of these, and what follows. */
function choiceOf<Id extends string>({ wish }: Work, ids: readonly Id[]): [id: Id, more: string] {
  // "reed" gives ["reed", ""], and "lesson:answer" gives both halves. Anything after a second
  // colon is dropped.
  const [first, more = ""] = (wish.choice ?? "").split(":");
  const id = ids.find((known) => known === first);
  if (id) return [id, more];
  throw new Refusal("BAD_MESSAGE", forDevelopers("That choice could not be understood."));
}

/** For whoever takes the bed down. Answers what they read. */
export function harvestGrown(
  world: World,
  player: LivePlayer,
  { garden: station }: PlacedStructure,
): string | undefined {
  const { round } = station ?? {};
  // Only a round that has gone through all steps is harvested. No station, no round or an earlier
  // step gives undefined, and nothing is spent.
  if (!station || round?.step !== REED_BED_STEPS.length) return undefined;
  // No command comes with a step here, so the round is compared with its own step and id. The
  // station is not written back either, as the bed is coming down.
  const seen = { step: round.step, roundId: round.id };
  return spend(world, player, granted(harvestReeds(world.goodsOf(player), station, seen))).message;
}

function settleGarden({ world, player }: Work, outcome: GardenOutcome): Reply {
  // A refused outcome ends here, before goods or garden are touched. The garden is split off
  // because it is applied separately, after the goods are spent.
  const { garden, ...done } = granted(outcome);
  const reply = spend(world, player, done);
  world.apply(player, { changes: { garden } });
  return reply;
}

type Done<More> = Extract<Outcome<More & object>, { ok: true }>;

function settleStation({ world, player, structure }: Work, done: Done<{ station: GardenStation }>): Reply {
  // The station inside the outcome replaces the whole garden field of the structure, so the rules
  // must return it complete.
  world.rebuild(structure, { garden: done.station });
  return spend(world, player, done);
}

/** Whose beds are in a grade that is complete has used them for something greater. */
function settleGift(work: Work, given: Done<Given>, gift: Gift): Reply {
  // Runs only when this gift completes the grade. Givers who are no longer found are passed over,
  // and the others are marked with this structure's id.
  for (const accountId of given.completedBy ?? []) {
    const giver = work.world.playerWith(accountId);
    if (giver) giver.record.garden = reached(giver.record.garden, "second-purpose", work.structure.id);
  }
  const { structure, player, world } = work;
  const maker = makerOf(world, player);
  // The goods as they will be once the gift is spent. withGift gets both states, because the
  // spending itself happens only in settleStation at the end.
  const after = { ...maker, ...given.changes };
  const { gifts, stewardship } = withGift(structure.levelPool, maker, after, gift);
  player.record.stewardship = stewardship;
  // While the grade is incomplete, the gifts wait in levelPool. With the completing gift the pool
  // is emptied and its contents are built into the structure, so the next grade starts from
  // nothing.
  const shared = world.rebuild(structure, {
    // As in a pavilion: it goes on to them when its owner leaves.
    ...withMaker(structure, player.account.id, 1),
    ...(given.completedBy ? { levelPool: undefined, ...buildIn(structure, gifts) } : { levelPool: gifts }),
  });
  // The second rebuild starts from what the first one returned, so that pool and station end up on
  // the same structure.
  return settleStation({ ...work, structure: shared }, given);
}

/** The last price that was named to a gardener. */
const quotes = new WeakMap<LivePlayer, { id: string; wish: string; expiresAt: number }>();

/**
 * Ties a quote to place, choice and amount. A missing batch counts as 1, as in flowerWish, so
 * leaving it out and sending 1 give the same text.
 */
const textOf = ({ structure, wish }: Work) => [structure.id, wish.choice, wish.batch_qty ?? 1].join(" ");

function flowerWish(work: Work): FlowerWish {
  const [flower, layout] = choiceOf(work, Object.keys(CULTIVATION_FLOWERS) as BaseFlower[]);
  // Checks own keys only, so that an inherited name such as "toString" is no layout. A choice
  // without a colon arrives as an empty text and is refused too.
  if (!Object.hasOwn(FLOWER_LAYOUT_LABELS, layout)) {
    throw new Refusal("BAD_MESSAGE", forDevelopers("Choose a growing layout."));
  }
  // A private bed has no grade and grows as grade 1.
  const { grade = 1, technique } = work.station;
  if (technique === "reed") throw new Refusal("INVALID_STATE", "Only reeds grow in this bed.");
  return { flower, layout: layout as FlowerLayout, batch: work.wish.batch_qty ?? 1, grade };
}

function reviewFlowers(work: Work): Reply {
  const wish = flowerWish(work);
  const refused = flowerRefusal(gardenOf(work), wish);
  if (refused) throw new Refusal("INVALID_STATE", refused);
  const named = { id: randomUUID(), expiresAt: Date.now() + QUOTE_MS };
  // A new review replaces the player's earlier quote, even one for another place.
  quotes.set(work.player, { ...named, wish: textOf(work) });
  const { batch, grade } = wish;
  const expertise = flowerExpertise(gardenOf(work), grade);
  const { rank, rate } = expertise;
  const quote = {
    ...named,
    recipeId: "grow-flower",
    batch,
    outputQuantity: batch,
    lines: planInputs(goodsOf(work), FLOWER_INPUTS, batch, expertise),
    expertise: { rank, rate },
    destination: "garden",
  };
  return { data: { quote } };
}

function grow(work: Work): Reply {
  const { player, wish, structure } = work;
  const named = quotes.get(player);
  // With no quote and no quote_id the ids would match as undefined, but textOf is always a text,
  // so the second comparison fails and named is certain to exist below.
  const isQuoted = named?.id === wish.quote_id && named?.wish === textOf(work);
  // Exactly 60,000 ms after the review the quote still holds; one millisecond later it does not.
  if (!isQuoted || named.expiresAt < Date.now()) {
    throw new Refusal("QUOTE_EXPIRED", "Review the materials once more.");
  }
  // Worked out again instead of kept with the quote, since the station's grade is not part of the
  // quoted text and may have risen meanwhile.
  const flowers = flowerWish(work);
  const ids = Array.from({ length: flowers.batch }, () => randomUUID());
  const place = { ids, stationId: structure.id };
  const reply = settleGarden(work, growFlowers(goodsOf(work), gardenOf(work), flowers, place));
  // Dropped only after success: a refusal above leaves the quote usable until it expires, while a
  // second grow with the same quote is turned away.
  quotes.delete(player);
  return reply;
}

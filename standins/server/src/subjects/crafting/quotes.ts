/*
 * Names a price for a craft and then carries it out, in two commands that must come in that order.
 * Both work out the wish and the batch afresh from the request. The first leaves a quote in a map
 * with one place per player, and the second goes ahead only if the id, the content of the request
 * and the time still fit it. Toolkits and other goods are then made in separate ways, and the
 * quote is dropped once either has succeeded.
 */
import { randomUUID } from "node:crypto";
import { isModuleKind } from "@brindova/content/cabin";
import type { CraftExpertise } from "@brindova/content/crafting/practice";
import { craftBatchLimit } from "@brindova/content/recipes/lookup";
import { expertiseFor, practised } from "@brindova/rules/play/practice/practices";
import { makeToolkit, type Toolkit } from "@brindova/rules/play/practice/toolkits";
import { makeGoods, planGoods } from "@brindova/rules/play/trade/goods";
import { Refusal } from "../../refusal";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import { granted, settle, spend } from "../../world/settle";
import type { Command, Reply } from "../../world/subject";
import type { World } from "../../world/World";
import { shapeNewest, withoutParts } from "../parts/parts";
import { type CraftRequest, type Wish, wishOf } from "./wish";

const QUOTE_MS = 60_000;

/** The last price that was named to a player. */
interface Quote {
  id: string;
  /** What exactly it was named for. */
  wish: string;
  expiresAt: number;
}
/**
 * Keyed by the live player object, so a new quote replaces the one before, and an entry doesn't
 * keep that object alive.
 */
const quotes = new WeakMap<LivePlayer, Quote>();

export const quote: Command<"CRAFT_QUOTE"> = (world, player, request) => {
  const wish = wishOf(world, player, request);
  const { recipe, toolkit } = wish;
  const batch = batchOf(wish, request);
  const named = { id: randomUUID(), expiresAt: Date.now() + QUOTE_MS };
  quotes.set(player, { ...named, wish: textOf(request, batch) });
  const plan = planGoods(makerOf(world, player), recipe, batch, expertiseAt(player, wish), wish.station.tier);
  // A toolkit takes no room.
  const destination = toolkit ? "kept" : plan.destination;
  // The destination stands last so that it overrides the one in the plan.
  return { data: { quote: { ...named, recipeId: recipe.id, batch, ...plan, destination } } };
};

export const craft: Command<"CRAFT_ITEM"> = (world, player, request) => {
  const wish = wishOf(world, player, request);
  const batch = batchOf(wish, request);
  const named = quotes.get(player);
  // The batch is compared after its limit is applied: where the limit is 10, asking for 50 and
  // then for 40 still matches.
  const isQuoted = named?.id === request.quote_id && named?.wish === textOf(request, batch);
  if (!isQuoted || named.expiresAt < Date.now()) {
    throw new Refusal("QUOTE_EXPIRED", "Review the materials once more.");
  }
  const reply = wish.toolkit
    ? makeKit(world, player, wish.toolkit, wish)
    : make(world, player, request, wish, batch);
  // A refusal thrown while making leaves the quote usable until it expires; after a success the
  // same id can't be used again.
  quotes.delete(player);
  return reply;
};

function make(world: World, player: LivePlayer, request: CraftRequest, wish: Wish, batch: number): Reply {
  const { recipe, station } = wish;
  const { record, account } = player;
  // Frames that make up for ones taken apart give no experience. With 2 taken apart and a batch of
  // 5, again is 2 and the reward is multiplied by 1 - 2/5 = 0.6.
  const again = recipe.outputItemId === "FRAME" ? Math.min(record.framesTakenApart, batch) : 0;
  const taught = { ...recipe, xpReward: recipe.xpReward * (1 - again / batch) };
  const reply = settle(
    world,
    player,
    makeGoods(makerOf(world, player), taught, batch, expertiseAt(player, wish), station.tier),
  );
  // Counted down after settle has returned, so that a refusal there leaves the count as it was.
  record.framesTakenApart -= again;
  const { outputItemId, outputQty } = recipe;
  if (isModuleKind(outputItemId)) {
    const { shape, finish } = request.configuration ?? {};
    const look = { ...(shape && { variant: shape }), ...(finish && { finish }) };
    shapeNewest(player, outputItemId, outputQty * batch, { ...look, makerId: account.id });
  }
  record.practices = practised(record.practices, recipe.id, station.id, request.configuration);
  return reply;
}

/** The finer one uses up the part that was chosen. */
function makeKit(world: World, player: LivePlayer, toolkit: Toolkit, { part }: Wish): Reply {
  const { record } = player;
  const made = granted(makeToolkit(world.goodsOf(player), record.practices, toolkit, randomUUID()));
  const { parts, boundFitted: _, ...goods } = withoutParts(world, player, part ? [part.id] : []);
  // With a chosen part, the changes come from withoutParts and not from the toolkit. The record
  // gets its new parts and practices only once spend has returned.
  const reply = spend(world, player, { ...made, changes: part ? goods : made.changes });
  Object.assign(record, { parts, practices: made.practices });
  return reply;
}

function batchOf({ recipe, toolkit }: Wish, { batch_qty = 1 }: CraftRequest): number {
  return toolkit ? 1 : Math.min(craftBatchLimit(recipe), batch_qty);
}

function expertiseAt({ record }: LivePlayer, { recipe, station }: Wish): CraftExpertise | undefined {
  return expertiseFor(record.practices, recipe.id, station.tier ?? 1);
}

function textOf(request: CraftRequest, batch: number): string {
  const { structure_id, recipe_id, configuration, fitted_frame_id, fitted_part_id } = request;
  const { shape, finish } = configuration ?? {};
  // Missing fields become empty strings and keep their place, so a shape can't pass for a finish.
  // The machine is left out because wishOf accepts only the one that the recipe requires.
  return [structure_id, recipe_id, batch, shape, finish, fitted_frame_id, fitted_part_id].join(" ");
}

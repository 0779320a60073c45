/*
 * Lets a player post an order for an item to be made, withdraw it again, or make what somebody
 * else's order asks for. The rules package works out what each step changes, while the commands
 * check who may act, apply the outcome and keep the world's list of orders. An order stays in that
 * list from posting until it is cancelled or fulfilled. Checks come before changes, so a refused
 * wish leaves the list as it was.
 */
import { randomUUID } from "node:crypto";
import { forDevelopers } from "@brindova/content/result";
import { nameOf } from "@brindova/rules/play/player";
import {
  cancelWorkOrder,
  fulfilWorkOrder,
  postWorkOrder,
  type WorkOrder,
} from "@brindova/rules/play/trade/workOrders";
import { Refusal } from "../../refusal";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import { granted, settle } from "../../world/settle";
import type { Command } from "../../world/subject";
import type { World } from "../../world/World";
import { requireMachine } from "../crafting/machine";
import { tellOrWrite } from "../mail/post";
import { requireWords } from "../standing/decisions";
import { rememberOrder } from "../stories/facts";
import { deal } from "./deal";
import { isOffered } from "./offered";
import { requireStore } from "./stores";

declare module "../../world/records" {
  interface WorldRecord {
    /** What players want made, newest first. */
    workOrders: readonly WorkOrder[];
  }
}

export const post: Command<"WORK_ORDER_POST"> = (world, player, wish) => {
  requireStore(world, player);
  const { recipe_id: recipeId, qty, reward_coins: rewardCoins, source_mode: sourceMode } = wish;
  const { blueprint_id: blueprintId, custom_name: customName, finish_id: finishId } = wish;
  // The order goes into the world's list, and the rest of the granted result goes to the player
  // through world.apply.
  const { order, ...posted } = granted(
    postWorkOrder(
      makerOf(world, player),
      { recipeId, qty, rewardCoins, sourceMode, blueprintId, customName, finishId },
      { id: randomUUID(), now: Date.now() },
    ),
  );
  // Others read it on the market.
  if (order.customName && order.customName !== nameOf(order.outputItemId))
    requireWords(world, player.account.id);
  // Added only after the check on the custom name, which may throw. A new array replaces the old
  // one, with the newest order in front.
  world.record.workOrders = [order, ...world.record.workOrders];
  return { message: world.apply(player, posted) };
};

export const cancel: Command<"WORK_ORDER_CANCEL"> = (world, player, { order_id }) => {
  requireStore(world, player);
  const order = orderOf(world, player, order_id);
  // orderOf also finds orders of other buyers, so ownership needs its own check.
  if (order.buyerId !== player.account.id)
    throw new Refusal("FORBIDDEN", forDevelopers("That is not your order."), 403);
  const claim = { id: randomUUID(), now: Date.now() };
  const reply = settle(world, player, cancelWorkOrder(makerOf(world, player), order, claim));
  // Removed after settle has returned: if settle throws, the order is still listed.
  world.record.workOrders = without(world, order);
  return reply;
};

export const fulfil: Command<"WORK_ORDER_FULFILL"> = (world, player, terms) => {
  const { order_id, structure_id: stationId, machine_id: machineId } = terms;
  requireMachine(world, player, stationId, machineId);
  const order = orderOf(world, player, order_id);
  // Without accept_maker_inputs, an order in this mode is refused before anything is used up.
  if (order.sourceMode === "maker_supplied" && !terms.accept_maker_inputs) {
    throw new Refusal("INVALID_STATE", "This order takes materials of your own.");
  }
  const buyer = world.playerWith(order.buyerId);
  if (!buyer) throw GONE;
  // The reward and mode that the maker's page expected travel beside the order, so that
  // fulfilWorkOrder has both.
  const work = {
    id: randomUUID(),
    now: Date.now(),
    machineId,
    stationId,
    expectedReward: terms.expected_reward_coins,
    expectedMode: terms.expected_source_mode,
  };
  // The buyer is the first party of the deal and the maker the second, but fulfilWorkOrder takes
  // the maker first. The shortened list is handed over with the deal.
  const { message, news } = deal(
    world,
    buyer,
    player,
    (customer, maker) => fulfilWorkOrder(maker, customer, order, work),
    {
      workOrders: without(world, order),
    },
  );
  rememberOrder(world, player, order.outputItemId);
  const piece = order.customName ?? nameOf(order.outputItemId);
  tellOrWrite(world, buyer, `${piece} made to your order`, news);
  return { message };
};

const GONE = new Refusal("NOT_FOUND", "Somebody else has done that order, or it was withdrawn.", 404);

/**
 * An order that is not offered to this player gives the same refusal as an id that does not exist.
 */
function orderOf(world: World, player: LivePlayer, orderId: string): WorkOrder {
  const order = world.record.workOrders.find(({ id }) => id === orderId);
  if (!order || !isOffered(world, player, order.buyerId)) throw GONE;
  return order;
}

/**
 * Compares by identity, so the order must come from the current list. An equal copy would remove
 * nothing.
 */
const without = ({ record }: World, order: WorkOrder) => record.workOrders.filter((other) => other !== order);

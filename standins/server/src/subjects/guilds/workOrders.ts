/*
 * Runs the guild's order board: open and claimed orders lie on the guild's record, supplied goods
 * on the requester's own. Each change enters through changeWorkOrders, which checks station and
 * rank, takes one step, then books it and marks the guild as changed. The full price is taken at
 * posting, goes back on cancelling, and goes to the supplier on fulfilling. A fulfilled order
 * leaves the board and becomes a delivery under the same id, which shrinks with each collection
 * until nothing is left.
 */
import { randomUUID } from "node:crypto";
import { fairValuePriceBand } from "@brindova/content/stewardship";
import type {
  GuildDelivery,
  GuildWorkOrder,
  GuildWorkOrderAction,
  GuildWorkOrders,
} from "@brindova/protocol/rest/guilds";
import { addItemWithinCarryCapacity } from "@brindova/rules/inventory/add";
import { NO_WORK_ORDERS, WORK_ORDERS_FROM_RANK } from "@brindova/rules/play/guild-stations";
import { carryCapacityOf } from "@brindova/rules/play/player";
import { withCredit } from "@brindova/rules/play/trade/maker";
import { Refusal } from "../../refusal";
import { pay, refund } from "../../world/crowns";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import type { PlayerRecord } from "../../world/records";
import { settle, withoutOwn } from "../../world/settle";
import type { World } from "../../world/World";
import { bringSomeParts, partsGone, partsOf } from "../parts/parts";
import { rememberOrder } from "../stories/facts";
import { requireStation } from "./chapterhouse";
import { helpEndeavor } from "./endeavors";
import { book, changed, requireRole, type Standing } from "./guild";
import { receive } from "./stations";

/** Members ask each other for goods. The price waits with the order, and the goods until they are collected. */

const MOST_ORDERS = 60;
/**
 * Credited once for each fulfilled order, however many goods it asked for.
 */
const SUPPLY_CREDIT = 5;

/**
 * Cancelled and fulfilled orders leave the list without a trace, so an id that was once good and
 * one that never was get the same answer.
 */
const GONE = new Refusal("NOT_FOUND", "That order is over.", 404);

/**
 * Cancelling and fulfilling both reckon with this, and it must equal what post has charged: 3
 * goods at 20 each cost 60, so 60 come back or are paid out.
 */
const priceOf = ({ quantity, pricePerUnit }: Pick<GuildWorkOrder, "quantity" | "pricePerUnit">) =>
  quantity * pricePerUnit;

export function workOrdersFor({ record }: LivePlayer, { guild }: Standing): GuildWorkOrders {
  return { orders: guild.workOrders, deliveries: deliveriesFor(record) };
}

/**
 * The parts stay behind on the record, where collectDelivery needs them; the page gets the rest of
 * each delivery.
 */
export function deliveriesFor({ guildDeliveries }: PlayerRecord): GuildDelivery[] {
  return guildDeliveries.map(({ parts, ...delivery }) => delivery);
}

/**
 * A step that refuses throws, so nothing is booked and the guild is not marked as changed.
 * Collecting goes without orderOf, because the order has left the board by the time its delivery
 * exists.
 */
export function changeWorkOrders(
  world: World,
  player: LivePlayer,
  standing: Standing,
  wish: GuildWorkOrderAction,
): void {
  const { guild } = standing;
  requireStation(world, player, guild, "depot");
  if (guild.rank < WORK_ORDERS_FROM_RANK) throw new Refusal("REQUIREMENTS", NO_WORK_ORDERS, 409);
  if (wish.action === "post") post(world, player, standing, wish);
  else if (wish.action === "collect") collectDelivery(world, player, wish.orderId);
  else STEPS[wish.action](world, player, standing, orderOf(standing, wish.orderId));
  book(guild, player, `work_order_${wish.action}`);
  changed(world, guild);
}

type Step = (world: World, player: LivePlayer, standing: Standing, order: GuildWorkOrder) => void;

/**
 * Each step gets the very object that stands in guild.workOrders, which is why they can find it
 * again by comparing references.
 */
const STEPS: Readonly<Record<"cancel" | "claim" | "fulfill", Step>> = {
  cancel(world, player, { guild }, order) {
    // Only the requester is asked for, not the status: an order can be cancelled whether it is
    // open or claimed.
    if (order.requesterAccountId !== player.account.id) {
      throw new Refusal("FORBIDDEN", "That is somebody else's order.", 403);
    }
    refund(world, player, priceOf(order));
    guild.workOrders = guild.workOrders.filter((other) => other !== order);
  },
  claim(_world, player, standing, order) {
    requireRole(standing, "guildmaster", "steward", "artisan");
    const isOwn = order.requesterAccountId === player.account.id;
    if (isOwn || order.status !== "open") {
      throw new Refusal("INVALID_STATE", isOwn ? "That is your own order." : "Somebody claimed that.", 409);
    }
    const { guild } = standing;
    // The claimed order is a new object in the old one's place, so it keeps its position on the
    // board.
    const claimed = { ...order, status: "claimed", claimedByAccountId: player.account.id } as const;
    guild.workOrders = guild.workOrders.map((other) => (other === order ? claimed : other));
  },
  fulfill(world, player, { guild }, order) {
    const { itemId, quantity, requesterAccountId, claimedByAccountId } = order;
    // An order that nobody has claimed has no claimant to match, so it is refused here too.
    if (claimedByAccountId !== player.account.id) {
      throw new Refusal("FORBIDDEN", "Claim that order first.", 403);
    }
    const maker = makerOf(world, player);
    // What is left of bag and storage after the goods are taken out; it is written in the same
    // settle as the payment.
    const { bag, houseStorage } = withoutOwn(maker, [{ itemId, qty: quantity }]);
    const stewardship = withCredit(maker, SUPPLY_CREDIT);
    const coins = maker.charStats.coins + priceOf(order);
    // Has to be read before settle takes the goods away, since partsGone needs the earlier state
    // to tell which parts went with them.
    const held = partsOf(player);
    settle(world, player, {
      ok: true,
      changes: {
        bag,
        houseStorage,
        charStats: { ...maker.charStats, coins },
        stewardship: { ...stewardship, fulfilledOrders: stewardship.fulfilledOrders + 1 },
      },
    });
    // The goods go to the requester's own record, because the order that asked for them is removed
    // just below.
    const requester = world.record.players[requesterAccountId];
    const delivery = { _id: order._id, itemId, quantity, parts: partsGone(player, held) };
    requester.guildDeliveries = [...requester.guildDeliveries, delivery];
    guild.workOrders = guild.workOrders.filter((other) => other !== order);
    helpEndeavor(world, player, quantity, "commissions");
    rememberOrder(world, player, itemId);
  },
};

/**
 * The checks come before the payment, so a refused order costs nothing, and the order is added
 * after it, so none stands unpaid if paying throws.
 */
function post(
  world: World,
  player: LivePlayer,
  { guild }: Standing,
  { itemId, quantity, pricePerUnit }: Extract<GuildWorkOrderAction, { action: "post" }>,
): void {
  const { minPrice, maxPrice } = fairValuePriceBand(itemId);
  // Both ends of the band are allowed.
  if (pricePerUnit < minPrice || pricePerUnit > maxPrice) {
    throw new Refusal("INVALID_STATE", `A fair price is ${minPrice} to ${maxPrice} Crowns.`, 409);
  }
  // Claimed orders count as well, since they stay on the list until they are fulfilled or
  // cancelled.
  if (guild.workOrders.length >= MOST_ORDERS) {
    throw new Refusal("INVALID_STATE", "Your guild has enough open orders. Supply some first.", 409);
  }
  pay(world, player, quantity * pricePerUnit);
  const order = { itemId, quantity, pricePerUnit, status: "open", requesterAccountId: player.account.id };
  // The newest order comes first.
  guild.workOrders = [{ _id: randomUUID(), ...order } as GuildWorkOrder, ...guild.workOrders];
}

function orderOf({ guild }: Standing, orderId: string): GuildWorkOrder {
  const order = guild.workOrders.find(({ _id }) => _id === orderId);
  if (!order) throw GONE;
  return order;
}

/** As many as the pack takes: the rest waits on. Also for those who have left the guild since. */
export function collectDelivery(world: World, player: LivePlayer, deliveryId: string): void {
  const { record } = player;
  const delivery = record.guildDeliveries.find(({ _id }) => _id === deliveryId);
  if (!delivery) throw new Refusal("NOT_FOUND", "That delivery was collected already.", 404);
  const { itemId, quantity } = delivery;
  const capacity = carryCapacityOf(world.goodsOf(player));
  // Only the count is used here; handing over the goods is left to receive.
  const { added } = addItemWithinCarryCapacity(record.bag, itemId, quantity, capacity);
  // Without any room, this refuses one and says why.
  receive(world, player, itemId, Math.max(1, added));
  // With 10 waiting and room for 4, added is 4 and the delivery stays with 6. Without room the
  // call above has already thrown, so the delivery is untouched.
  const left = quantity - added;
  const parts = bringSomeParts(player, delivery.parts, [{ itemId, qty: left }]);
  const rest = { ...delivery, quantity: left, parts };
  // In one pass the other deliveries keep their places, while this one is replaced by its rest or,
  // at zero, dropped.
  record.guildDeliveries = record.guildDeliveries.flatMap((other) => {
    if (other !== delivery) return [other];
    return rest.quantity > 0 ? [rest] : [];
  });
}

/**
 * The sum is read and then cleared before it is paid out, so a second call has nothing left to
 * refund.
 */
export function recoverEscrow(world: World, player: LivePlayer): void {
  const { guildRefunds } = player.record;
  player.record.guildRefunds = 0;
  refund(world, player, guildRefunds);
}

/*
 * Lets a city order goods from its citizens. Posting sets the full price aside, each delivery pays
 * its part to whoever brings the goods, and what is still missing after thirty days is refunded. A
 * contract is therefore always covered, and no delivery has to look at the treasury.
 */
import { randomUUID } from "node:crypto";
import { fairValuePriceBand } from "@brindova/content/stewardship";
import { nameOf } from "@brindova/rules/play/player";
import { boundUnits, ownedUnits } from "@brindova/rules/play/trade/maker";
import { Refusal } from "../../refusal";
import { makerOf } from "../../world/makers";
import { withoutOwn } from "../../world/settle";
import type { Command } from "../../world/subject";
import type { World } from "../../world/World";
import { amend, type City, type Contract, ownCity } from "./city";

/** Goods that a city buys. Their price leaves the treasury when a contract is posted, so that whoever delivers is paid. */

const MOST_CONTRACTS = 32;
const OPEN_MS = 30 * 24 * 60 * 60_000;

export const postContract: Command<"CITY_CONTRACT_POST"> = (world, player, payload) => {
  const city = ownCity(world, player, payload.city_id);
  const { item_id: itemId, qty, unit_reward: unitReward } = payload;
  const { minPrice, maxPrice } = fairValuePriceBand(itemId);
  if (unitReward < minPrice || unitReward > maxPrice) {
    throw new Refusal("INVALID_STATE", `A fair price is ${minPrice} to ${maxPrice} Crowns each.`);
  }
  const price = qty * unitReward;
  if (city.treasuryCoins < price) {
    throw new Refusal("INVALID_STATE", `The treasury needs ${price} Crowns for that.`);
  }
  // Completed contracts are left out here, and the new list is built from the open ones. A
  // completed contract thus stays visible until the next one is posted.
  const open = city.contracts.filter(({ status }) => status === "open");
  if (open.length >= MOST_CONTRACTS) throw new Refusal("FULL", "Deliver one of the open contracts first.");
  const { id: posterId, characterName: postedByName } = player.account;
  const contract: Contract = {
    id: randomUUID(),
    itemId,
    qtyNeeded: qty,
    qtyDelivered: 0,
    unitReward,
    status: "open",
    posterId,
    postedByName,
    postedAt: Date.now(),
  };
  // The price leaves the treasury in the same change that adds the contract: 4 units at 3 Crowns
  // take 12.
  const changes = { treasuryCoins: city.treasuryCoins - price, contracts: [...open, contract] };
  amend(world, city, changes, player, `Asked for ${qty}× ${nameOf(itemId)}.`);
  return { message: `Contract posted for ${qty}× ${nameOf(itemId)}.` };
};

export const deliverContract: Command<"CITY_CONTRACT_DELIVER"> = (world, player, payload) => {
  const city = ownCity(world, player, payload.city_id);
  const contract = city.contracts.find(({ id }) => id === payload.contract_id);
  if (contract?.status !== "open") throw new Refusal("NOT_FOUND", "That contract is done.", 404);
  const { itemId, qtyNeeded, qtyDelivered, unitReward, posterId } = contract;
  if (posterId === player.account.id) {
    throw new Refusal("FORBIDDEN", "Another citizen delivers what you asked for.", 403);
  }
  const carrier = { ...makerOf(world, player), hasHome: false };
  // What came from others stays with them, and does not keep them from giving their own.
  const own = ownedUnits(carrier, itemId) - boundUnits(carrier, itemId);
  // The smallest of what is offered, what is still needed and what the player can give. An offer
  // of 500 with 3 needed and 1 of their own gives 1. With none of their own the quantity is still
  // 1, so withoutOwn is asked for a real unit and not for zero.
  const qty = Math.min(payload.qty, qtyNeeded - qtyDelivered, Math.max(1, own));
  const { bag } = withoutOwn(carrier, [{ itemId, qty }]);
  const { charStats } = player.record;
  const reward = qty * unitReward;
  // Goods and reward change hands in one step. The coins do not come off the treasury here, as
  // they left it on posting.
  world.apply(player, {
    changes: { bag, charStats: { ...charStats, coins: charStats.coins + reward } },
  });
  const delivered = qtyDelivered + qty;
  // The quantity was capped at what is needed, so the sum can reach qtyNeeded but not pass it.
  const status = delivered === qtyNeeded ? ("completed" as const) : ("open" as const);
  const next = { ...contract, qtyDelivered: delivered, status };
  const contracts = city.contracts.map((one) => (one === contract ? next : one));
  amend(world, city, { contracts }, player, `Delivered ${qty}× ${nameOf(itemId)}.`);
  return { message: `Delivered ${qty}× ${nameOf(itemId)} (+${reward} Crowns).` };
};

/** What nobody has delivered by then leaves the list, and its price goes back to the treasury. */
export function endOldContract(world: World, city: City): void {
  const now = Date.now();
  // Finds one contract at a time. It runs for each city every second, so several that expire
  // together end in successive seconds.
  const old = city.contracts.find(({ status, postedAt }) => status === "open" && postedAt + OPEN_MS <= now);
  if (!old) return;
  const { itemId, qtyNeeded, qtyDelivered, unitReward, posterId: id, postedByName: characterName } = old;
  // Only what is missing is refunded: with 1 of 4 delivered at 3 Crowns each, 9 go back.
  const missing = qtyNeeded - qtyDelivered;
  const treasuryCoins = city.treasuryCoins + missing * unitReward;
  const contracts = city.contracts.filter((one) => one !== old);
  const news = `Nobody delivered ${missing}× ${nameOf(itemId)}.`;
  // No player acts here, so the entry is written under the id and name stored with the contract.
  amend(world, city, { treasuryCoins, contracts }, { account: { id, characterName } }, news);
}

/*
 * Runs a gather in two halves, one when the player begins and one when the time is up. The first
 * checks level, node and pack and answers with a duration, a sound and a notice, changing nothing.
 * The second takes nothing over from the first: it checks pack and node again, then works out
 * yield, stamina and experience. The new bag, stats and node record come out together in one
 * outcome for the caller to store.
 */
import { resolveResourceSource } from "@brindova/content/resource-catalog/sources";
import type { ResourceNode } from "@brindova/content/resource-nodes";
import { ok, type Result, refuse } from "@brindova/content/result";
import type { SoundName } from "@brindova/content/sounds";
import { gainXp } from "@brindova/content/stats/record";
import { GATHER_STAMINA_COST, spendStamina } from "@brindova/content/stats/vitals";
import { addItemWithinCarryCapacity } from "../inventory/add";
import { gatherDurationMs } from "../inventory/speeds";
import { bagCarryWeight } from "../inventory/weight";
import {
  carryCapacityOf,
  hearthOf,
  type Notice,
  nameOf,
  type Outcome,
  type Player,
  packLoad,
  perksOf,
  say,
  whyNoRoom,
} from "./player";
import { harvestResourceNode, type ResourceNodeRecord, regrowthMessage, resourceNodeState } from "./regrowth";
import { gatherSkill } from "./skills";

/**
 * Resources not listed here fall back to the text about the bed replenishing.
 */
const FELLED_TEXTS: ReadonlyMap<string, string> = new Map([
  ["Vurozore", " · Tree felled! Stump will regrow."],
  ["Shorestone", " · Seam settling."],
]);

const SOUNDS: ReadonlyMap<string, SoundName> = new Map([
  ["Vurozore", "wood-chop"],
  ["Shorestone", "stone-chip"],
]);

/** A gather that has begun, or why it did not. Times are milliseconds since the epoch. */
export type GatherStart = Result<{ label: string; durationMs: number; sound: SoundName; notice: Notice }>;

export function startGather(
  player: Player,
  node: ResourceNode,
  record: ResourceNodeRecord | null | undefined,
  now: number,
): GatherStart {
  // The checks run from level to node to pack, and the first that fails gives the message.
  const source = resolveResourceSource(node);
  if (player.charStats.level < source.minLevel) {
    return refuse(`${source.name} requires Level ${source.minLevel}.`, 3200);
  }
  const state = resourceNodeState(node, record, now);
  if (!state.harvestable) return refuse(regrowthMessage(node, state, now), 3200);
  if (bagCarryWeight(player.bag) >= carryCapacityOf(player)) {
    return refuse(
      `Pack full (${packLoad(player)}). Drop resources/items or deposit materials into a construction site.`,
      3500,
    );
  }
  // A pack below its capacity can still have no room for this item, so this is asked separately
  // from the full pack above.
  const noRoom = whyNoRoom(player.bag, carryCapacityOf(player), source.itemId);
  if (noRoom) return refuse(noRoom, 3500);
  // The perk and the skill multiply each other into one rate.
  const rate = perksOf(player).channelSpeedMultiplier * gatherSkill(player, node.resource).speed;
  const durationMs = gatherDurationMs(node.resource, player.bag, rate, now);
  const label = `Gathering ${source.name}`;
  const text = `${label} (${(durationMs / 1000).toFixed(1)}s)...`;
  const sound = SOUNDS.get(node.resource) ?? "glass-pick";
  // The notice outlasts the work by 300 ms: a gather of 2500 ms reads "2.5s" and its notice stays
  // for 2800 ms, so it does not vanish before the gather ends.
  return ok({ label, durationMs, sound, notice: { text, forMs: durationMs + 300 } });
}

/** What a finished gather gave, and what became of the node. */
export interface Harvest {
  harvested: { record?: ResourceNodeRecord; itemId: string; qty: number; felled: boolean };
}

/** `luck` is a throw of the dice from 0 to 1, for those whose guild brings them some: the lower, the better. */
export function finishGather(
  player: Player,
  node: ResourceNode,
  record: ResourceNodeRecord | null | undefined,
  now: number,
  luck = 1,
): Outcome<Harvest> {
  const { bag, specialization } = player;
  const capacity = carryCapacityOf(player);
  // The bag may have filled since the gather began, so its weight is tested again.
  if (bagCarryWeight(bag) >= capacity) {
    return refuse(`Pack full (${packLoad(player)}). Drop something to carry more.`, 3500);
  }
  // The changed record leaves this function only with a success. A refusal for lack of room
  // further down returns no record to store.
  const harvest = harvestResourceNode(node, record, now);
  if (!harvest.ok) return refuse(harvest.reason || "This resource is regrowing.", 3200);
  const { itemId, xpReward, ...source } = resolveResourceSource(node);
  const { bonusYield, staminaSaved } = gatherSkill(player, node.resource);
  const { bonusYieldChance, workStamina } = hearthOf(player);
  // The throw must be strictly below the chance, so the default luck of 1 wins nothing at any
  // chance up to 1. A yield of 2 with a skill bonus of 1 and a luck of 0.05 against a chance of
  // 0.1 gives 4.
  const yieldQty = source.yieldQty + bonusYield + (luck < bonusYieldChance ? 1 : 0);
  const { salvageBonus, team } = perksOf(player);
  const packed = addItemWithinCarryCapacity(bag, itemId, yieldQty + salvageBonus, capacity);
  const noRoom = packed.added === 0 && whyNoRoom(bag, capacity, itemId);
  if (noRoom) return refuse(noRoom, 3500);

  const { inventory, added, remainder } = packed;
  // Stamina is worked out with the inventory as it is after packing. The experience below builds
  // on these tired stats; starting from the player's old ones would lose the stamina cost.
  const tired = spendStamina(
    player.charStats,
    specialization,
    inventory,
    GATHER_STAMINA_COST * workStamina,
    now,
    staminaSaved,
  );
  const { stats } = gainXp(tired, specialization, inventory, xpReward);
  // The group's share is already inside salvageBonus, so it is subtracted to show the two apart: 3
  // in all with 1 from the group reads as 2 and 1.
  const bonuses = [
    [salvageBonus - team.salvageBonus, "Tideseeker bonus"],
    [team.salvageBonus, "Group bonus"],
  ] as const;
  const gained = bonuses.flatMap(([qty, name]) => (qty > 0 ? [` + ${qty} ${name}`] : []));
  // The sum is shown only when everything fitted, since otherwise it would not match the amount
  // gathered. A yield of 4 with those bonuses reads "+7" and "(4 + 2 Tideseeker bonus + 1 Group
  // bonus)".
  const bonus = gained.length > 0 && remainder === 0 ? ` (${yieldQty}${gained.join("")})` : "";
  const { remaining, maxHarvests } = harvest.state;
  const left = node.resource === "Shorestone" ? "" : ` · ${remaining}/${maxHarvests} left`;
  const suffix = harvest.felledNow ? (FELLED_TEXTS.get(node.resource) ?? " · Bed replenishing.") : left;
  const load = `${bagCarryWeight(inventory)}/${capacity}`;
  // Here qty is what went into the pack, which can be less than the node gave.
  return ok({
    changes: { bag: inventory, charStats: stats },
    harvested: { record: harvest.record, itemId, qty: added, felled: harvest.felledNow },
    sound: "item-pickup",
    ...say(`+${added} ${nameOf(itemId)} gathered${bonus}${suffix} · Pack ${load}.`, 3500),
  });
}

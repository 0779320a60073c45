/*
 * Works out how much a resource node holds at a given moment, and what one harvest does to it. A
 * record follows one of two paths: with `felledAt` null it gains single units counted from the
 * last harvest, otherwise it passes through a timed regrowth counted from the felling. Harvesting
 * derives the current state, takes one unit, and returns a new record along with the state derived
 * from it. Nothing is stored here, so the caller has to keep the returned record and pass it in
 * next time.
 */
import type { ResourceNode } from "@brindova/content/resource-nodes";
import { table } from "@brindova/content/table";
import { hashCell } from "@brindova/content/world-geography/hash";

/** What players take from the land grows back. Nothing ticks: a node's state follows from its record and the time. */

export interface RegrowthRule {
  /**
   * Capacity lies between these two bounds, both included. Equal bounds give every node of the
   * resource the same capacity.
   */
  minHarvests: number;
  maxHarvests: number;
  /** One harvest comes back in this time. */
  passiveRechargeMs: number;
  /**
   * Counted from `felledAt`. The growth stages begin at fixed shares of this span, so changing it
   * moves all of them.
   */
  felledRegrowMs: number;
  depletedStage: "stump" | "depleted";
  /**
   * When false, the node stays in its depleted stage, with nothing to take, until the whole span
   * is over.
   */
  hasGrowthStages: boolean;
  youngHarvestableFraction: number;
  /** The share that is there at once when a felled node has regrown. */
  resetRestoreFraction: number;
  /**
   * Keeps a node from looking worn while it recharges unit by unit. A node just back from being
   * felled can still be worn.
   */
  nearlyInexhaustible: boolean;
}

// biome-ignore format: a resource a paragraph
export const RESOURCE_REGROWTH: Readonly<Record<string, RegrowthRule | undefined>> = table({
  CoastalFiber: {
    minHarvests: 8, maxHarvests: 10, passiveRechargeMs: 180_000, felledRegrowMs: 480_000, depletedStage: "depleted",
    hasGrowthStages: true, youngHarvestableFraction: 0.5, resetRestoreFraction: 1, nearlyInexhaustible: false,
  },
  Vurozore: {
    minHarvests: 12, maxHarvests: 16, passiveRechargeMs: 300_000, felledRegrowMs: 900_000, depletedStage: "stump",
    hasGrowthStages: true, youngHarvestableFraction: 0.5, resetRestoreFraction: 1, nearlyInexhaustible: false,
  },
  Shorestone: {
    minHarvests: 200, maxHarvests: 200, passiveRechargeMs: 45_000, felledRegrowMs: 120_000, depletedStage: "depleted",
    hasGrowthStages: false, youngHarvestableFraction: 0, resetRestoreFraction: 0.3, nearlyInexhaustible: true,
  },
  Vudadorov: {
    minHarvests: 6, maxHarvests: 8, passiveRechargeMs: 240_000, felledRegrowMs: 600_000, depletedStage: "depleted",
    hasGrowthStages: true, youngHarvestableFraction: 0.5, resetRestoreFraction: 1, nearlyInexhaustible: false,
  },
});

/** What has been taken from a node. Without a record it is whole. Times are milliseconds since the epoch. */
export interface ResourceNodeRecord {
  _id: string;
  resource: string;
  /**
   * Takes precedence over the computed capacity, so a change to the rules does not resize a node
   * that already has a record.
   */
  maxHarvests: number;
  /** At the last harvest. */
  remaining: number;
  /**
   * Null selects unit-by-unit recharge and a number selects felled regrowth. Zero is a valid time,
   * so test against null and not for truthiness.
   */
  felledAt: number | null;
  /**
   * Recharge counts from here and each harvest moves it to now, so time already spent towards the
   * next unit starts over.
   */
  lastHarvestAt: number;
}

export type NodeStage = "mature" | "worn" | "young" | "sapling" | "stump" | "depleted";

export interface ResourceNodeState {
  id: string;
  x: number;
  y: number;
  resource: string;
  amount: number;
  remaining: number;
  maxHarvests: number;
  stage: NodeStage;
  /**
   * Below 100 only while a felled node is regrowing. A worn node still reports 100.
   */
  regrowPercent: number;
  harvestable: boolean;
  /**
   * The end of the current stage while a felled node regrows, otherwise the time of the next
   * single unit. Null when the node is full.
   */
  nextRegenAt: number | null;
  fullyRestored: boolean;
}

export type Harvest =
  | { ok: true; state: ResourceNodeState; record?: ResourceNodeRecord; felledNow: boolean }
  | { ok: false; reason: string; state: ResourceNodeState; record?: ResourceNodeRecord; felledNow: false };

type Node = Pick<ResourceNode, "id" | "x" | "y" | "resource" | "amount">;

/**
 * This and the next are shares of `felledRegrowMs`, while `WORN_BELOW` is a share of capacity.
 */
const SPROUTS_AT = 0.25;
const YOUNG_AT = 0.55;
const WORN_BELOW = 0.4;

/**
 * A resource without a rule of its own falls back to the Vudadorov rule, so callers get a rule for
 * any string.
 */
function ruleOf(resource: string): RegrowthRule {
  return RESOURCE_REGROWTH[resource] ?? (RESOURCE_REGROWTH.Vudadorov as RegrowthRule);
}

/**
 * The same rounded position gives the same capacity on each call, so an untouched node needs no
 * record. Vurozore spans 12 to 16: a hash leaving remainder 3 modulo 5 gives 15.
 */
export function nodeMaxHarvests({ x, y, resource }: Pick<Node, "x" | "y" | "resource">): number {
  const { minHarvests, maxHarvests } = ruleOf(resource);
  if (minHarvests >= maxHarvests) return maxHarvests;
  return minHarvests + (hashCell(Math.round(x), Math.round(y), 97) % (maxHarvests - minHarvests + 1));
}

export function resourceNodeState(
  node: Node,
  record: ResourceNodeRecord | null | undefined,
  now: number,
): ResourceNodeState {
  const { id, x, y, resource, amount } = node;
  const rule = ruleOf(resource);
  const most = record?.maxHarvests ?? nodeMaxHarvests(node);
  const whole: ResourceNodeState = {
    id,
    x,
    y,
    resource,
    amount,
    remaining: most,
    maxHarvests: most,
    stage: "mature",
    regrowPercent: 100,
    harvestable: true,
    nextRegenAt: null,
    fullyRestored: true,
  };
  if (!record) return whole;
  if (record.felledAt !== null) return regrown(whole, rule, record.felledAt, now);

  // Only whole intervals count, and a clock behind the record counts as no time. For Vurozore,
  // 700,000 ms at 300,000 each gives 2 units, with the next due 900,000 ms after the last harvest.
  const recharges = Math.floor(Math.max(0, now - record.lastHarvestAt) / rule.passiveRechargeMs);
  const remaining = Math.min(most, Math.max(0, record.remaining) + recharges);
  // The comparison is strict and relative to capacity: of 12 harvests, 4 left is worn and 5 left
  // is mature.
  const isWorn = !rule.nearlyInexhaustible && remaining / most < WORN_BELOW;
  return {
    ...whole,
    remaining,
    stage: remaining === 0 ? rule.depletedStage : isWorn ? "worn" : "mature",
    harvestable: remaining > 0,
    ...next(remaining, most, record.lastHarvestAt + (recharges + 1) * rule.passiveRechargeMs),
  };
}

/** Whether all has grown back that was taken: then nobody needs to know of it any more. */
export function isRestored(record: ResourceNodeRecord, now: number): boolean {
  // The zero position does no harm, because the record brings its own capacity and the position is
  // not hashed.
  const node = { id: record._id, resource: record.resource, x: 0, y: 0, amount: 0 };
  return resourceNodeState(node, record, now).fullyRestored;
}

/** A node that was emptied: first nothing, then something young, then all or a part of it. */
function regrown(
  whole: ResourceNodeState,
  rule: RegrowthRule,
  felledAt: number,
  now: number,
): ResourceNodeState {
  const { maxHarvests, resource } = whole;
  const { felledRegrowMs, passiveRechargeMs, resetRestoreFraction } = rule;
  const elapsed = Math.max(0, now - felledAt);
  if (elapsed >= felledRegrowMs) {
    if (resetRestoreFraction >= 1) return whole;
    // Shorestone with 200 harvests, 210,000 ms after felling: 90,000 ms beyond the regrowth gives
    // 2 recharges on top of 60 restored, so 62 remain and the next is due at 255,000 ms.
    const recharges = Math.floor((elapsed - felledRegrowMs) / passiveRechargeMs);
    const restored = Math.max(1, Math.round(maxHarvests * resetRestoreFraction));
    const remaining = Math.min(maxHarvests, restored + recharges);
    const stage = remaining / maxHarvests < WORN_BELOW ? "worn" : "mature";
    const nextAt = felledAt + felledRegrowMs + (recharges + 1) * passiveRechargeMs;
    return { ...whole, remaining, stage, ...next(remaining, maxHarvests, nextAt) };
  }
  const share = elapsed / felledRegrowMs;
  // Capped at 99 because 100 belongs to nodes that are no longer in the felled span.
  const regrowPercent = Math.min(99, Math.floor(share * 100));
  // `until` is the share of the span at which the stage ends, which makes `nextRegenAt` the start
  // of the following stage and not the end of regrowth.
  const growing = (stage: NodeStage, until: number): ResourceNodeState => ({
    ...whole,
    remaining: 0,
    stage,
    regrowPercent,
    harvestable: false,
    fullyRestored: false,
    nextRegenAt: felledAt + Math.ceil(until * felledRegrowMs),
  });
  if (!rule.hasGrowthStages) return growing(rule.depletedStage, 1);
  if (share < SPROUTS_AT) return growing(rule.depletedStage, SPROUTS_AT);
  // Only Vurozore shows a sapling. Other staged resources stay depleted until they are young.
  if (share < YOUNG_AT) return growing(resource === "Vurozore" ? "sapling" : "depleted", YOUNG_AT);
  // A fixed amount for the rest of the span: 9 harvests at one half round up to 5. Harvesting a
  // young node without emptying it clears `felledAt`, so from then on it recharges unit by unit.
  const remaining = Math.max(1, Math.round(maxHarvests * rule.youngHarvestableFraction));
  return { ...growing("young", 1), remaining, harvestable: true };
}

/**
 * Both paths end here, so `fullyRestored` and a null `nextRegenAt` always go together.
 */
function next(remaining: number, most: number, at: number) {
  return remaining >= most
    ? { fullyRestored: true, nextRegenAt: null }
    : { fullyRestored: false, nextRegenAt: at };
}

export function harvestResourceNode(
  node: Node,
  record: ResourceNodeRecord | null | undefined,
  now: number,
): Harvest {
  const state = resourceNodeState(node, record, now);
  if (!state.harvestable || state.remaining <= 0) {
    const reason = regrowthMessage(node, state, now);
    return { ok: false, reason, state, record: record ?? undefined, felledNow: false };
  }
  // Counts from the derived state, not from the stored record, so units that came back since the
  // last harvest are included.
  const remaining = state.remaining - 1;
  const harvested: ResourceNodeRecord = {
    _id: node.id,
    resource: node.resource,
    maxHarvests: state.maxHarvests,
    remaining,
    felledAt: remaining === 0 ? now : null,
    lastHarvestAt: now,
  };
  // Derived again from the new record, so the stage and next time returned match what a later
  // reading of that record starts from.
  const after = resourceNodeState(node, harvested, now);
  return {
    ok: true,
    state: after,
    record: after.fullyRestored ? undefined : harvested,
    felledNow: remaining === 0,
  };
}

/** Why nothing can be taken now, and when to come back. */
export function regrowthMessage(
  { resource }: Pick<Node, "resource">,
  { stage, regrowPercent, nextRegenAt }: Pick<ResourceNodeState, "stage" | "regrowPercent" | "nextRegenAt">,
  now: number,
): string {
  const wait = nextRegenAt === null ? "shortly" : formatRegrowWait(nextRegenAt - now);
  if (resource === "CoastalFiber") {
    return `Cut stems recovering (${regrowPercent}%) — fresh fiber in ${wait}.`;
  }
  if (resource === "Vurozore") {
    if (stage === "stump") return `Tree stump regrowing — sapling sprouts in ${wait}.`;
    if (stage === "sapling")
      return `Young sapling growing (${regrowPercent}%) — ready to harvest in ${wait}.`;
    return "This tree is regrowing — try another tree nearby.";
  }
  if (resource === "Shorestone") {
    return `Stone seam settling after heavy quarrying — fresh rock exposes in ${wait}.`;
  }
  // Takes every resource not named above, in line with the fallback in `ruleOf`.
  return `Sea-glass bed replenishing with the tide (${regrowPercent}%) — shards return in ${wait}.`;
}

/**
 * Rounds up at both steps, so nobody is told to return too early: 61,000 ms becomes 2m. Zero and
 * negative waits read 1s.
 */
export function formatRegrowWait(ms: number): string {
  const seconds = Math.max(1, Math.ceil(ms / 1000));
  return seconds < 60 ? `${seconds}s` : `${Math.ceil(seconds / 60)}m`;
}

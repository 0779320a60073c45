/*
 * Keeps the charts that players write in one list on the world record, and decides who may read,
 * change, share or delete each of them. The save, share and delete handlers run all their checks
 * before they write, so a thrown Refusal leaves the list as it was. A write puts a new array in
 * place of the old one and then calls world.changed(). Reading goes through plansOf, which
 * trails.ts also uses to find the trail that somebody walks.
 */
import { randomUUID } from "node:crypto";
import {
  CHART_HOUSE_REACH,
  CHART_PLAN_LIMIT_FACTOR,
  CHART_ROUTE_MAX_STOPS,
  CHART_TRAIL_MAX_STOPS,
} from "@brindova/content/game/hearts-charts";
import { PUBLIC_MAIL_POSTS } from "@brindova/content/game/home-island";
import { projectWorkPoint } from "@brindova/content/home-projects/sites";
import { forDevelopers } from "@brindova/content/result";
import { findWaygate } from "@brindova/content/waygates/placed";
import type { CommandPayloads } from "@brindova/protocol/commands";
import type { ChartHouseView, ChartPlan } from "@brindova/protocol/families/voyage";
import { Refusal } from "../../refusal";
import { areApart } from "../../world/blocks";
import { crewmatesOf } from "../../world/crew";
import type { LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import type { PlayerRecord } from "../../world/records";
import type { Reply } from "../../world/subject";
import type { World } from "../../world/World";
import { ownStructure } from "../building/own";

/** What is written at the desk, and who may read it. */

export interface StoredPlan extends Pick<ChartPlan, "id" | "kind" | "revision" | "stops"> {
  authorId: string;
  /**
   * Account ids. An empty list means that the chart is private.
   */
  recipients: string[];
}

/**
 * Narrows the union of Chart House payloads to the one with this action, so that each handler sees
 * just its own fields.
 */
type Request<Action extends string> = Extract<CommandPayloads["CHART_HOUSE"], { action: Action }>;

const MOST_STOPS = { route: CHART_ROUTE_MAX_STOPS, trail: CHART_TRAIL_MAX_STOPS };

/**
 * Surveyed places and waygates are kept in two lists, and a stop may come from either. The same
 * test serves for the author when saving and for each reader when sharing.
 */
export function isKnown({ surveyed, waygates }: PlayerRecord, stopId: string): boolean {
  return surveyed.includes(stopId) || waygates.includes(stopId);
}

/**
 * Posts come first in catalogue order, then gates in the order of the player's record. A gate id
 * that findWaygate does not find yields an empty array and so drops out. isKnown accepts any
 * surveyed id, but only those of public mail posts get an entry here.
 */
export function knownTo({ record }: LivePlayer): ChartHouseView["known"] {
  const posts = PUBLIC_MAIL_POSTS.filter(({ id }) => record.surveyed.includes(id));
  const gates = record.waygates.flatMap((id) => findWaygate(id) ?? []);
  return [...posts, ...gates].map(({ id, name, x, y }) => ({ id, name, x, y }));
}

/** No page takes more. */
const MOST_PLANS = CHART_PLAN_LIMIT_FACTOR * 16;

/** The player's own, and then those that others have shared, unless a block stands between: of too many the newest. */
export function plansOf({ record }: World, player: LivePlayer): StoredPlan[] {
  const { id } = player.account;
  const own = record.charts.filter(({ authorId }) => authorId === id);
  const shared = record.charts.filter(({ recipients, authorId }) => {
    // An author without a record hides the chart, and so does a block. The recipients stay as they
    // are, so the chart shows again once the two are no longer apart.
    const { [authorId]: author } = record.players;
    return recipients.includes(id) && author && !areApart(author, player.record);
  });
  // savePlan admits at most CHART_PLAN_LIMIT_FACTOR own charts, so at least fifteen times that
  // many places remain for shared ones. The number must stay above zero, because slice(-0) would
  // return the whole list.
  return [...own, ...shared.slice(-(MOST_PLANS - own.length))];
}

/**
 * A plan_id means an update, which must name the current revision; without one a new chart starts
 * at revision 1. The limit on charts per author applies to new ones alone.
 */
export function savePlan(world: World, player: LivePlayer, request: Request<"save">): Reply {
  const { structure_id, kind, stops, plan_id, revision } = request;
  const { account, record } = player;
  requireDesk(world, player, structure_id, kind);
  if (stops.length > MOST_STOPS[kind]) throw new Refusal("INVALID_STATE", "That is too far for one chart.");
  // A Set drops repeats: the stops a, b, a give a size of 2 against a length of 3 and are refused.
  if (
    new Set(stops.map(({ id }) => id)).size < stops.length ||
    !stops.every(({ id }) => isKnown(record, id))
  ) {
    throw new Refusal("INVALID_STATE", "Choose stops that you have discovered, each once.");
  }
  if (plan_id) {
    const old = ownPlan(world, player, plan_id, revision);
    // New stops may be unknown to somebody who could read the old ones. Such readers are dropped
    // quietly instead of refusing the save.
    const recipients = old.recipients.filter((id) => canFollow(world, player, stops, id));
    // The higher revision makes older pages stale and also ends a walk in progress, since
    // trails.ts compares revisions.
    replace(world, old, { ...old, stops, revision: old.revision + 1, recipients });
    return { message: "Your chart is saved." };
  }
  const own = world.record.charts.filter(({ authorId }) => authorId === account.id);
  if (own.length >= CHART_PLAN_LIMIT_FACTOR) {
    throw new Refusal("INVALID_STATE", "Your desk is full. Delete a chart first.");
  }
  const plan = { id: randomUUID(), kind, revision: 1, stops, authorId: account.id, recipients: [] };
  world.record.charts = [...world.record.charts, plan];
  world.changed();
  return { message: "Your chart is saved." };
}

/** It stays shared with those to whom it could be given now. */
function canFollow(world: World, author: LivePlayer, stops: ChartPlan["stops"], readerId: string): boolean {
  const { [readerId]: reader } = world.record.players;
  // Membership is tested first, so the reader's record is looked into for crewmates only.
  const isMate = crewmatesOf(world, author).has(readerId) && !areApart(author.record, reader);
  return isMate && stops.every(({ id }) => isKnown(reader, id));
}

/**
 * The given list replaces the old one whole, so leaving somebody out withdraws the chart from
 * them. One unsuitable reader refuses the entire request. The revision stays, so sharing does not
 * interrupt anybody who is walking the trail.
 */
export function sharePlan(world: World, player: LivePlayer, request: Request<"share">): Reply {
  const { structure_id, plan_id, revision, recipients } = request;
  const plan = ownPlan(world, player, plan_id, revision);
  // Making a chart private asks for no more than a route does, so a trail can be withdrawn at a
  // house of the first tier.
  requireDesk(world, player, structure_id, recipients.length > 0 ? plan.kind : "route");
  const crewmates = crewmatesOf(world, player);
  for (const id of recipients) {
    const reader = crewmates.has(id) && id !== player.account.id ? world.playerWith(id) : undefined;
    if (!reader) throw new Refusal("FORBIDDEN", "Charts are shared within your Group.");
    if (areApart(player.record, reader.record))
      throw new Refusal("FORBIDDEN", "That explorer is not available.");
    if (!plan.stops.every((stop) => isKnown(reader.record, stop.id))) {
      const { characterName } = reader.account;
      throw new Refusal("INVALID_STATE", `${characterName} has not discovered all the stops.`);
    }
  }
  replace(world, plan, { ...plan, recipients });
  return { message: recipients.length > 0 ? "Your chart is shared." : "Your chart is private again." };
}

export function deletePlan(world: World, player: LivePlayer, request: Request<"delete">): Reply {
  const plan = ownPlan(world, player, request.plan_id, request.revision);
  requireDesk(world, player, request.structure_id, "route");
  // Compared by identity, which works because ownPlan returns the very object that is in the list.
  world.record.charts = world.record.charts.filter((one) => one !== plan);
  world.changed();
  return { message: "Your chart is deleted." };
}

function requireDesk(world: World, player: LivePlayer, structureId: string, kind: ChartPlan["kind"]): void {
  const house = ownStructure(world, player, structureId);
  if (house.templateId !== "CHART_HOUSE" || !house.complete) {
    throw new Refusal("INVALID_STATE", forDevelopers("Charts are written at a Chart House."));
  }
  // A step further than the page keeps the desk open.
  requireReach(player, projectWorkPoint(house), CHART_HOUSE_REACH + 16, "Walk up to the desk.");
  // A house without a tier counts as tier 1, which is enough for routes.
  if (kind === "trail" && (house.tier ?? 1) < 2) {
    throw new Refusal("INVALID_STATE", "Fit discovery lenses to author trails.");
  }
}

/**
 * Id and author are matched together, so somebody else's chart is reported as gone. A request
 * without a revision counts as stale, because undefined equals no number.
 */
function ownPlan({ record }: World, { account }: LivePlayer, id: string, revision?: number): StoredPlan {
  const plan = record.charts.find((one) => one.id === id && one.authorId === account.id);
  if (!plan) throw new Refusal("NOT_FOUND", "That chart is gone.");
  if (plan.revision !== revision) throw new Refusal("STALE_VERSION", "That chart has changed meanwhile.");
  return plan;
}

/**
 * The old plan must be the object that is in the list now, or nothing is replaced. The chart keeps
 * its place, so editing does not make it newer for plansOf.
 */
function replace(world: World, old: StoredPlan, plan: StoredPlan): void {
  world.record.charts = world.record.charts.map((one) => (one === old ? plan : one));
  world.changed();
}

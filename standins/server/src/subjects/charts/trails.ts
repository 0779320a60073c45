/*
 * Leads a player along a trail, one stop after another. Following puts the trail on the player's
 * record at index 0, each arrival moves the index on by one, and the last arrival clears it. Both
 * commands look the trail up again through trailOf, so one that was edited, withdrawn or hidden in
 * the meantime is refused halfway.
 */
import { CHART_STOP_ARRIVAL_RADIUS } from "@brindova/content/game/hearts-charts";
import type { CommandPayloads } from "@brindova/protocol/commands";
import type { ChartHouseView } from "@brindova/protocol/families/voyage";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import type { Reply } from "../../world/subject";
import type { World } from "../../world/World";
import { knownTo, plansOf, type StoredPlan } from "./plans";

/** From stop to stop, on foot. */

export type Trail = NonNullable<ChartHouseView["active"]>;

type Request<Action extends string> = Extract<CommandPayloads["CHART_HOUSE"], { action: Action }>;

export function follow(world: World, player: LivePlayer, request: Request<"follow">): Reply {
  const { id, revision } = trailOf(world, player, request);
  // This overwrites any walk in progress, so following the same trail again starts from its first
  // stop.
  player.record.trail = { id, revision, index: 0 };
  world.changed();
  return { message: "Walk to the first stop of your trail." };
}

export function arrive(world: World, player: LivePlayer, request: Request<"arrive">): Reply {
  const { record } = player;
  const { id, stops, revision } = trailOf(world, player, request);
  const { index } = request;
  // All three must match. Once index 0 is accepted the record holds 1, so sending the same arrival
  // twice is refused.
  if (record.trail?.id !== id || record.trail.revision !== revision || record.trail.index !== index) {
    throw new Refusal("INVALID_STATE", "That is not the next stop of your trail.");
  }
  // The stop is found, because trailOf has just required that knownTo lists every stop of the
  // plan.
  const stop = knownTo(player).find((place) => place.id === stops[index].id);
  // A step further than the page asks for, which is a moment behind.
  requireReach(player, stop, CHART_STOP_ARRIVAL_RADIUS + 16, "Walk up to the stop to check in.");
  const isLast = index + 1 === stops.length;
  // With three stops, index 2 is the last, as 2 + 1 equals the length.
  record.trail = isLast ? undefined : { id, revision, index: index + 1 };
  // A trail walked twice is still listed once.
  if (isLast && !record.finishedTrails.includes(id)) record.finishedTrails = [...record.finishedTrails, id];
  world.changed();
  return { message: isLast ? "You have walked the whole trail." : `${stop.name} is checked in.` };
}

function trailOf(world: World, player: LivePlayer, asked: { plan_id: string; revision: number }): StoredPlan {
  const plan = plansOf(world, player).find(({ id }) => id === asked.plan_id);
  const known = knownTo(player);
  const isOpen = plan?.stops.every((stop) => known.some(({ id }) => id === stop.id));
  // A missing plan fails the first comparison, since its kind is undefined, so one refusal covers
  // all the cases.
  if (plan?.kind !== "trail" || plan.revision !== asked.revision || !isOpen) {
    throw new Refusal("NOT_FOUND", "That trail can't be followed any more.");
  }
  return plan;
}

/*
 * Declares the commands for crews, groups, steering, travel and drawn routes, and the views of the
 * Chart House and of a crew's shared bonuses. Group limits are exported, because the crew in the
 * game state is checked against the same ones. Plans work by revision: the view gives each plan's
 * id and revision, and the later commands send both back. A plan's stops have the same shape in
 * the "save" command and in the view.
 */
import {
  CHART_PLAN_LIMIT_FACTOR,
  CHART_ROUTE_MAX_STOPS,
  CHART_TRAIL_MAX_STOPS,
  WAYMARK_KIND_LABELS,
} from "@brindova/content/game/hearts-charts";
import { PUBLIC_MAIL_POSTS } from "@brindova/content/game/home-island";
import {
  always,
  closed,
  distinct,
  either,
  flag,
  idsOf,
  list,
  matching,
  number,
  type Of,
  oneOf,
  optional,
  text,
  whole,
} from "../schema";
import {
  CourseX,
  CourseY,
  MAX_REVISION,
  NamedX,
  NamedY,
  NavigationAreaSchema,
  PlayerPace,
  SpecializationSchema,
  Uuid,
} from "../values";

/** Crews and groups, the helm, waygates, and routes drawn at a Chart House. */

export const JoinMode = oneOf(["invite", "open"]);
/**
 * May be empty, so an untitled group is written as "" and needs no separate case.
 */
export const GroupTitle = text(0, 60);
/**
 * From 2, since a group of one has nobody to join it; the top equals the most members that a
 * flotilla may list.
 */
export const GroupSize = whole(2, 16);
export const WaypointLabel = text(0, 48);

const PlanRevision = whole(1, MAX_REVISION);
const PlanKind = oneOf(["route", "trail"]);
/**
 * Lower-case letters, digits and hyphens, which admits both a short name and a UUID written in
 * lower case. Capitals and underscores are refused.
 */
const WaymarkId = matching(/^[a-z0-9-]{1,48}$/);
/**
 * `label` takes an id from the table of waymark kinds and not free wording, so a player can't put
 * text of their own on a stop.
 */
const Stop = closed({ id: WaymarkId, label: oneOf(idsOf(WAYMARK_KIND_LABELS)) });
/**
 * Counts from 0: in a trail of 3 stops, the last arrival is index 2. The bound knows only the
 * longest trail, not the length of the plan at hand.
 */
const TrailStopIndex = whole(0, CHART_TRAIL_MAX_STOPS - 1);

/**
 * Spread into each action on a saved plan. "save" doesn't use it, as there both fields are
 * optional to allow for a new plan.
 */
const plan = { plan_id: Uuid, revision: PlanRevision };
/**
 * Asking to join and joining directly take the same fields, so a client can switch between them by
 * the group's join mode.
 */
const joining = { group_id: Uuid, companion_lead: optional(Uuid) };

/**
 * Commands about the sender's own crew or helm carry no id of it, so the receiver has to find it
 * from the sender. In `CHART_HOUSE`, "save", "share" and "delete" name a structure, while
 * "follow", "arrive" and "stop" don't and can therefore be sent away from the house. `recipients`
 * may be empty, which is a valid way to share with nobody.
 */
export const VOYAGE_COMMANDS = {
  DOCK_INVITE: closed({ account_id: Uuid }),
  DOCK_ACCEPT: closed({ invite_id: Uuid }),
  DOCK_DECLINE: closed({ invite_id: Uuid }),
  /** With an account, that member is removed. */
  FLOTILLA_LEAVE: closed({ account_id: optional(Uuid) }),
  GROUP_CREATE: closed({
    title: optional(GroupTitle),
    join_mode: JoinMode,
    listed: optional(flag()),
    max_size: optional(GroupSize),
  }),
  GROUP_UPDATE: closed({
    title: optional(GroupTitle),
    join_mode: optional(JoinMode),
    listed: optional(flag()),
    max_size: optional(GroupSize),
  }),
  GROUP_JOIN_OPEN: closed(joining),
  GROUP_REQUEST_JOIN: closed(joining),
  GROUP_RESPOND_REQUEST: closed({ account_id: Uuid, accept: flag() }),
  GROUP_TRANSFER_LEADER: closed({ account_id: Uuid }),
  GROUP_DISBAND: closed({}),
  GROUP_WAYPOINT_SET: closed({ x: NamedX, y: NamedY, label: optional(WaypointLabel) }),
  GROUP_WAYPOINT_CLEAR: closed({}),
  GROUP_PING: closed({ ping: oneOf(["OMW", "HELP", "READY", "RALLY"]) }),
  HELM_REQUEST: closed({}),
  HELM_RELEASE: closed({}),
  AUTOPILOT_SET: closed({ target_x: CourseX, target_y: CourseY }),
  AUTOPILOT_STOP: closed({}),
  DESTINATION_PROPOSE: closed({ destination: NavigationAreaSchema }),
  DESTINATION_READY: closed({ proposal_id: Uuid }),
  DESTINATION_CANCEL: closed({}),
  ROOM_TRANSFER: closed({}),
  EXPEDITION_LEAVE: closed({}),
  PLAYER_INTENT: closed({ intent: PlayerPace }),
  SHORE_DOCK_RETRACT: closed({}),
  /** To a known waygate, or to a point in the world. */
  WAYGATE_TRAVEL: closed({
    target_waygate_id: optional(Uuid),
    target_x: optional(NamedX),
    target_y: optional(NamedY),
    label: optional(text(1, 64)),
  }),
  CHART_HOUSE: either([
    closed({
      action: always("save"),
      kind: PlanKind,
      structure_id: Uuid,
      /** With its revision when a plan is changed, without both for a new one. */
      plan_id: optional(Uuid),
      revision: optional(PlanRevision),
      stops: list(Stop, 1, CHART_ROUTE_MAX_STOPS),
    }),
    closed({ action: always("share"), structure_id: Uuid, ...plan, recipients: distinct(Uuid, 0, 15) }),
    closed({ action: always("delete"), structure_id: Uuid, ...plan }),
    closed({ action: always("follow"), ...plan }),
    closed({ action: always("arrive"), ...plan, index: TrailStopIndex }),
    closed({ action: always("stop") }),
  ]),
};

/**
 * Looser than the "save" command: a plan may be shown with no stops, though one can't be saved
 * that way. `recipients` and `completed` may be absent, so a reader must not take a missing list
 * for an empty one.
 */
const Plan = closed({
  id: Uuid,
  kind: PlanKind,
  revision: PlanRevision,
  author: text(0, 24),
  owned: flag(),
  available: flag(),
  stops: list(Stop, 0, CHART_ROUTE_MAX_STOPS),
  recipients: optional(list(Uuid, 0, 15)),
  completed: optional(flag()),
});

/**
 * Already optional in itself, so each of the three parts below may be missing on its own, as may
 * the whole `stock`.
 */
const stock = optional(whole(0, 10_000));

/**
 * The limit of `known` is the sum of its two sources, 64 waymarks of the player's own and every
 * public post, so a new post needs no change here. `active` points at a plan by id and revision
 * and adds the index of the stop, without copying the plan.
 */
export const ChartHouseSchema = closed({
  /** Waymarks: the player's own, and the public posts. */
  known: list(
    closed({ id: WaymarkId, name: text(0, 48), x: number(), y: number() }),
    0,
    64 + PUBLIC_MAIL_POSTS.length,
  ),
  plans: list(Plan, 0, CHART_PLAN_LIMIT_FACTOR * 16),
  active: optional(closed({ id: Uuid, revision: PlanRevision, index: TrailStopIndex })),
  stock: optional(closed({ FRAME: stock, FOOTING: stock, LENS_ASSEMBLY: stock })),
  lightcraft: optional(flag()),
});

/** What a crew gains from differing specializations. */
export const TeamSynergySchema = closed({
  distinctSpecializations: list(SpecializationSchema, 0, 3),
  distinctCount: whole(0, 3),
  tier: oneOf([1, 2, 3]),
  label: text(0, 64),
  moveMultiplier: number(1, 2),
  channelSpeedMultiplier: number(1, 2),
  buildDiscount: number(0, 0.75),
  salvageBonus: whole(0, 5),
  carryBonus: whole(0, 12),
});

/**
 * The exported names differ from the schemas' names; both types still follow the schemas by
 * derivation.
 */
export type ChartHouseView = Of<typeof ChartHouseSchema>;
export type ChartPlan = Of<typeof Plan>;

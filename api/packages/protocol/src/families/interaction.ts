/*
 * Declares the commands for using targets and refitting a home, and the state of the powers, heart
 * works and expedition devices behind them. A power's source is named briefly in a command by
 * `PowerSourceRef` and described in full in the state by `PowerSourceSchema`; both keep the rule
 * that a home's second channel comes with a permission. Changes to a home go through a preview
 * whose fingerprint has to accompany the commit. Device states carry a fixed version from the
 * content package, so a state of another version doesn't fit.
 */
import { MODULE_FINISH_BY_KIND, MODULE_KINDS } from "@brindova/content/cabin";
import {
  REPAIR_ROUTES_VERSION,
  STONE_SUPPORT_VERSION,
  TIDE_FLOW_LEVELS,
  TIDE_FLOW_VERSION,
} from "@brindova/content/expeditions/observatory-controls";
import type { TProperties } from "@sinclair/typebox";
import {
  always,
  closed,
  distinct,
  either,
  flag,
  list,
  matching,
  type Of,
  oneOf,
  optional,
  orNull,
  whole,
} from "../schema";
import {
  AffinitySchema,
  Digest,
  HeartBranch,
  HeartFamily,
  HeartTemplateIdSchema,
  PaintFinish,
  PowerName,
  TargetId,
  TileSite,
  Time,
  Uuid,
} from "../values";

/** Using what is in the world, and the powers that flow from a home's heart works. */

/** The home work that lends its power. The second channel needs its owner's permission. */
const PowerSourceRef = either([
  closed({ structure_id: Uuid, channel: always(0), revision: optional(whole(1)) }),
  closed({ structure_id: Uuid, channel: always(1), revision: whole(1), permission_id: Uuid }),
]);

/** A refit is looked at first; committing it sends back the fingerprint of what was seen. */
const previewed = <Fields extends TProperties>(fields: Fields) =>
  [
    closed({ action: always("preview"), ...fields }),
    closed({ action: always("commit"), preview: Digest, ...fields }),
  ] as const;

/**
 * Three refits, each as a preview and a commit, make six branches. No field names the refit: it is
 * known by which fields are present, `remove_id` alone, `fitting_id` with `branch`, or `family`
 * with `site`. New fields must keep the three distinguishable. A commit repeats all the fields of
 * its preview, so it can be understood without the earlier message.
 */
const HomeRefit = either([
  ...previewed({ remove_id: Uuid }),
  ...previewed({ fitting_id: Uuid, branch: HeartBranch, specialist_part_id: optional(Uuid) }),
  ...previewed({
    family: HeartFamily,
    remove_id: optional(Uuid),
    site: TileSite,
    component_id: optional(Uuid),
    extra_id: optional(Uuid),
    third_component_id: optional(Uuid),
  }),
]);

/**
 * `INTERACT_STOP` names no target, as a player's state holds at most one `interaction`.
 * `OBSERVATORY_CONTROL` accepts revision 0, unlike the revisions of home works and permissions,
 * which start at 1.
 */
export const INTERACTION_COMMANDS = {
  INTERACT_START: closed({
    target_id: TargetId,
    power: optional(PowerName),
    source: optional(PowerSourceRef),
    use_relay: optional(flag()),
  }),
  CONTRIBUTION_PERMISSION: either([
    closed({
      action: always("approve"),
      structure_id: Uuid,
      target_id: TargetId,
      operator_id: Uuid,
      revision: whole(1),
    }),
    closed({ action: always("revoke"), structure_id: Uuid }),
  ]),
  OBSERVATORY_CONTROL: closed({
    target_id: TargetId,
    operation: oneOf(["PRESS", "START", "STOP"]),
    revision: whole(0),
  }),
  INTERACT_STOP: closed({}),
  TOOL_USE: closed({ target_id: TargetId, power: PowerName }),
  HOME_REFIT: HomeRefit,
};

/**
 * The fields that both home channels have in common. `branch`, `channel` and `permissionId` are
 * left out because they are what tells the two apart.
 */
const homeSource = {
  kind: always("home"),
  accountId: Uuid,
  homeId: Uuid,
  structureId: Uuid,
  templateId: either([HeartTemplateIdSchema, always("HEART_WORK")]),
  contentVersion: always(1),
  revision: whole(1),
  affinity: HeartFamily,
  controllerId: Uuid,
};

/**
 * `channel` decides the rest for a home: channel 0 goes with any branch and has no permission,
 * channel 1 only with "breadth" and always with a `permissionId`. A relay has channel 0 alone, and
 * is tied to an encounter or a tutorial home instead of to a structure.
 */
export const PowerSourceSchema = either([
  closed({ ...homeSource, branch: HeartBranch, channel: always(0) }),
  closed({ ...homeSource, branch: always("breadth"), channel: always(1), permissionId: Uuid }),
  closed({
    kind: always("relay"),
    scopeKind: oneOf(["encounter", "tutorial-home"]),
    scopeId: Uuid,
    relayId: TargetId,
    affinity: AffinitySchema,
    channel: always(0),
    controllerId: Uuid,
  }),
]);

/**
 * The same bounded list serves the whole snapshot, a player's interaction and a shared activity,
 * so changing the limit affects all three.
 */
export const PowerSources = list(PowerSourceSchema, 0, 35);

/**
 * Lets one operator use one structure on one target until it expires. `revision` is part of the
 * record, as it is of the approving command, so consent belongs to a certain state of the work.
 */
export const ContributionPermissionSchema = closed({
  id: Uuid,
  structureId: Uuid,
  revision: whole(1),
  ownerId: Uuid,
  operatorId: Uuid,
  targetId: TargetId,
  expiresAt: Time,
});

/** A power that several players channel at one target. */
export const PowerActivitySchema = closed({
  id: Uuid,
  targetId: TargetId,
  power: PowerName,
  scopeId: Uuid,
  startedAt: Time,
  endsAt: Time,
  expiresAt: Time,
  sources: PowerSources,
  missing: distinct(HeartFamily, 0, 3),
  status: oneOf(["waiting", "channeling"]),
});

/** The heart that a home starts with. */
export const StarterHeart = orNull(
  closed({
    id: Uuid,
    templateId: HeartTemplateIdSchema,
    version: always(1),
    revision: whole(1),
    family: AffinitySchema,
    branch: always("base"),
    starter: always(true),
    paid: closed({ Vurozore: always(0), Vudadorov: always(0) }),
  }),
);

/**
 * The short form of a heart work, without its cost or template; `StarterHeart` has those for the
 * first one.
 */
export const HomeWork = closed({
  id: Uuid,
  family: HeartFamily,
  revision: whole(1),
  starter: flag(),
  branch: HeartBranch,
});

/** A fitted component and the variant that it was made in. */
export const fittedPart = {
  id: Uuid,
  item: oneOf(MODULE_KINDS),
  variant: oneOf(Object.values(MODULE_FINISH_BY_KIND)),
};

/**
 * Spreads `fittedPart` instead of nesting it, so `id`, `item` and `variant` lie on the same level
 * as the paint.
 */
export const HomeRefitPart = closed({ ...fittedPart, finish: optional(PaintFinish) });

export const Specialist = closed({ family: HeartFamily, branch: oneOf(["breadth", "depth"]) });

/**
 * Three families with two branches each give the six possible routes, such as "Gale:depth", which
 * is where the upper limit comes from. The pattern is anchored at both ends, so nothing may
 * precede or follow. There is at least one route, while `completed` may be empty.
 */
export const RepairSchema = closed({
  version: always(REPAIR_ROUTES_VERSION),
  routes: distinct(matching(/^(Grove|Gale|Glow):(breadth|depth)$/), 1, 6),
  completed: distinct(TargetId, 0, 12),
});

const level = oneOf(TIDE_FLOW_LEVELS);

/**
 * The three flows share one set of levels, but only `irrigation` and `lift` have a brace.
 */
export const TideFlowSchema = closed({
  version: always(TIDE_FLOW_VERSION),
  irrigation: level,
  lift: level,
  regulator: level,
  irrigationBrace: flag(),
  liftBrace: flag(),
});

/**
 * `carrier` and `expiresAt` are optional in every state, so a reader can't conclude from "braced"
 * alone that either is there.
 */
const Brace = closed({
  state: oneOf(["unbraced", "braced", "open", "latched"]),
  carrier: optional(Uuid),
  expiresAt: optional(Time),
});

export const StoneSupportSchema = closed({
  version: always(STONE_SUPPORT_VERSION),
  wind: Brace,
  root: Brace,
  depth: oneOf([0, 1, 2]),
});

export type PowerSource = Of<typeof PowerSourceSchema>;
export type PowerActivity = Of<typeof PowerActivitySchema>;

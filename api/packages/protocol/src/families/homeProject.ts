/*
 * Declares the one command through which shared building projects are run, and the view of a
 * project that a player gets back. The command is a union told apart by `action`, whose branches
 * are put together from the field groups `project`, `slot`, `job` and `sign`. The groups build on
 * each other, so that every action on an existing project names its id and the revision it was
 * based on. The view uses the same schemas for slots, materials, rights and signals, so a value
 * read from it can be sent back in a command.
 */
import { HALL_LABEL_MAX, HALL_PRESET_LABELS } from "@brindova/content/community-hall";
import { PROJECT_SLOT_IDS } from "@brindova/content/home-projects/slots";
import {
  FITTED_COMPONENT_ITEMS,
  PROJECT_BLUEPRINTS,
  PROJECT_JOB_MODES,
  PROJECT_MANIFEST_MATERIALS,
  PROJECT_MEMBER_LIMIT,
  PROJECT_RIGHTS,
  PROJECT_SCOPES,
  PROJECT_SLOT_LIMIT,
  PROJECT_SLOT_SIGNALS,
} from "@brindova/content/home-projects/vocabulary";
import {
  always,
  closed,
  distinct,
  either,
  flag,
  list,
  type Of,
  oneOf,
  optional,
  orNull,
  text,
  whole,
} from "../schema";
import { LongRevision, PaintFinish, Rotation, TileSite, Uuid } from "../values";

/** Buildings that several players put up together, slot by slot. */

const Slot = oneOf(PROJECT_SLOT_IDS);
/**
 * What may be deposited and what a quote may list. Finished components have their own schema, and
 * only a slot's `own` list takes both.
 */
const Material = oneOf(PROJECT_MANIFEST_MATERIALS);
export const FittedComponentSchema = oneOf(FITTED_COMPONENT_ITEMS);
const Quantity = whole(1, 100);
export const ProjectBlueprintSchema = oneOf(PROJECT_BLUEPRINTS);
/**
 * At least one right, none twice. Taking away the last right can't be written as an empty list; a
 * grant is ended by the "revoke" action.
 */
const Rights = distinct(oneOf(PROJECT_RIGHTS), 1, PROJECT_RIGHTS.length);
const JobMode = oneOf(PROJECT_JOB_MODES);
const SlotSignal = oneOf(PROJECT_SLOT_SIGNALS);
/**
 * Narrower than the general machine ids: only these two may be named for a project's job, so a
 * third needs adding here as well.
 */
const ProjectMachine = oneOf(["MACHINE_WORKBENCH", "MACHINE_OPTICS"]);
/**
 * Free wording, beside `PresetLabel`, which is picked from a fixed list.
 */
const Label = text(1, HALL_LABEL_MAX);
const PresetLabel = oneOf(HALL_PRESET_LABELS);

/**
 * Plain field records and not schemas, so that they can be spread into `closed`. The revision
 * travels with the id, which gives the receiver the means to notice that the project has changed
 * since.
 */
const project = { project_id: Uuid, revision: LongRevision };
const slot = { ...project, slot: Slot };
/**
 * Used by both "quote_job" and "prepare", so the second repeats the claim, structure and machine
 * of the first and adds the `quote_id` received in between.
 */
const job = { ...slot, claim_id: Uuid, structure_id: Uuid, machine_id: ProjectMachine };
/**
 * Both are optional, so a sign may carry its own wording, a preset, or neither; the shape doesn't
 * rule out both.
 */
const sign = { label: optional(Label), preset_label: optional(PresetLabel) };

/**
 * "open" is the only branch without `project`, since there is no id or revision yet. Actions that
 * need the same fields share a branch through `oneOf`. In "configure" the finish must be present
 * but may be null, which is different from leaving it out: a message without `finish` is refused.
 */
export const HOME_PROJECT_COMMANDS = {
  HOME_PROJECT: either([
    closed({
      action: always("open"),
      site: TileSite,
      template_id: optional(ProjectBlueprintSchema),
      upgrade_hall_id: optional(Uuid),
      lookout_hall_id: optional(Uuid),
      include_expansion: optional(always(true)),
      ...sign,
    }),
    closed({ action: always("grant"), ...project, account_id: Uuid, rights: Rights }),
    closed({ action: oneOf(["accept", "decline", "renew", "revoke"]), ...project, grant_id: Uuid }),
    closed({ action: always("propose"), ...project, site: TileSite }),
    closed({ action: oneOf(["approve_proposal", "dismiss_proposal"]), ...project, proposal_id: Uuid }),
    closed({ action: always("deposit"), ...slot, item_id: Material, qty: Quantity }),
    closed({ action: always("configure"), ...slot, finish: orNull(PaintFinish) }),
    closed({ action: always("stage"), ...slot, component_id: optional(Uuid) }),
    closed({ action: always("withdraw"), ...project, allocation_id: Uuid }),
    closed({ action: always("request_job"), ...slot, mode: JobMode }),
    closed({ action: oneOf(["claim_job", "leave_job", "cancel_job"]), ...slot, job_id: Uuid }),
    closed({ action: always("quote_job"), ...job }),
    closed({ action: always("prepare"), ...job, quote_id: Uuid }),
    closed({ action: always("fit"), ...slot, orientation: Rotation }),
    closed({ action: always("signal"), ...slot, signal: SlotSignal }),
    closed({ action: always("quiet"), ...project, quiet: flag() }),
    closed({ action: always("pin_board"), ...project, hall_id: Uuid, ...sign }),
    closed({ action: always("unpin_board"), ...project }),
    closed({ action: oneOf(["authorize", "finish", "cancel", "reopen"]), ...project }),
  ]),
};

/**
 * `qty` is what the job needs and starts at 1, while `backpack` and `cabinet` are what is at hand
 * and may be 0. With 6 needed, 4 in the backpack and 1 in the cabinet, the line is one short and
 * still valid.
 */
const JobQuote = closed({
  id: Uuid,
  expiresAt: whole(0),
  structureId: Uuid,
  machineId: ProjectMachine,
  /** With how much of each line the backpack and the house cabinet hold. */
  lines: list(closed({ itemId: Material, qty: Quantity, backpack: whole(0), cabinet: whole(0) }), 1, 7),
});

/**
 * A slot's supplies, parts and job are separate, so `ready` and `fitted` are flags sent by the
 * server and not worked out from the lists. Inside `job`, `claimId`, `expiresAt` and `quote` may
 * be missing in any state.
 */
const ProjectSlot = closed({
  id: Slot,
  ready: flag(),
  fitted: flag(),
  finish: optional(PaintFinish),
  supplied: list(closed({ itemId: Material, qty: Quantity }), 0, 7),
  own: list(closed({ id: Uuid, itemId: either([Material, FittedComponentSchema]), qty: Quantity }), 0, 7),
  parts: list(closed({ id: Uuid, item: FittedComponentSchema, finish: optional(PaintFinish) }), 0, 32),
  job: optional(
    closed({
      id: Uuid,
      mode: JobMode,
      state: oneOf(["open", "claimed", "ready"]),
      mine: flag(),
      claimId: optional(Uuid),
      expiresAt: optional(whole(0)),
      quote: optional(JobQuote),
    }),
  ),
});

/**
 * `accepted` separates an offer that still waits from one in force; both are in the same list and
 * both carry an expiry.
 */
const Grant = closed({
  id: Uuid,
  name: text(1, 32),
  rights: Rights,
  expiresAt: whole(0),
  accepted: flag(),
});

/**
 * The member limit counts the owner, who needs no grant, so one fewer can appear among the grants
 * and proposals.
 */
const OTHER_MEMBERS = PROJECT_MEMBER_LIMIT - 1;

/**
 * `rights` are those of the player who receives the view, and at least one is required, so a
 * project without any right for that player can't be sent. `notices` has room for each signal once
 * in each slot: with 3 signals and 10 slots, that would be 30.
 */
export const HomeProjectSchema = closed({
  id: Uuid,
  revision: LongRevision,
  site: TileSite,
  /** The player owns it. */
  owner: flag(),
  beneficiary: text(1, 32),
  templateId: optional(ProjectBlueprintSchema),
  beneficiaryKind: optional(oneOf(PROJECT_SCOPES)),
  label: optional(Label),
  presetLabel: optional(PresetLabel),
  /** The hall on whose board it is pinned. */
  hallId: optional(Uuid),
  upgradeHallId: optional(Uuid),
  includesExpansion: optional(always(true)),
  status: oneOf(["open", "complete", "cancelled"]),
  rights: Rights,
  authorized: flag(),
  quiet: flag(),
  /** A grant that waits for the player's answer. */
  invite: optional(Uuid),
  slots: list(ProjectSlot, 0, PROJECT_SLOT_LIMIT),
  grants: list(Grant, 0, OTHER_MEMBERS),
  proposals: list(closed({ id: Uuid, site: TileSite }), 0, OTHER_MEMBERS),
  notices: list(
    closed({ id: Uuid, slot: Slot, signal: SlotSignal }),
    0,
    PROJECT_SLOT_SIGNALS.length * PROJECT_SLOT_LIMIT,
  ),
});

/**
 * The bound is tied to the member limit, so raising that limit also lengthens this list.
 */
export const HomeProjects = list(HomeProjectSchema, 0, 2 * PROJECT_MEMBER_LIMIT);

export type HomeProject = Of<typeof HomeProjectSchema>;
export type HomeProjectSlot = Of<typeof ProjectSlot>;

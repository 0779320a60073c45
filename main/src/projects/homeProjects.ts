/*
 * Holds the common vocabulary of building projects, such as pictures, English fallback labels and
 * the order of slot groups, beside small helpers that read a project's slots. The tables are keyed
 * by types from the content package, so that a missing entry is a type error. For a station,
 * findStationProjectJobs goes through the slots of the given projects, and isWaitingFor decides
 * slot by slot whether there is work for its machine.
 */
import {
  type PROJECT_SLOTS,
  type ProjectSlotId,
  projectSlotInputs,
  resolveProjectSlot,
} from "@brindova/content/home-projects/slots";
import type { ProjectRight, ProjectSlotSignal } from "@brindova/content/home-projects/vocabulary";
import type { HomeProject, HomeProjectSlot } from "@brindova/protocol/families/homeProject";
import type { Translate } from "../i18n";
import { assetUrl } from "../page/assets";
import type { IconName } from "../ui/icons";

/** Small enough to come with the code. */
const LENS_PICTURE =
  "data:image/svg+xml,%3Csvg xmlns=%22http://www.w3.org/2000/svg%22 viewBox=%220 0 96 96%22%3E%3Ccircle cx=%2248%22 cy=%2244%22 r=%2232%22 fill=%22%23c69b58%22/%3E%3Ccircle cx=%2248%22 cy=%2244%22 r=%2225%22 fill=%22%23bfe3e0%22/%3E%3Cpath fill=%22%23fff%22 opacity=%22.7%22 d=%22M34 32q10-12 24-8-14 2-20 14z%22/%3E%3Cpath fill=%22%236b4526%22 d=%22M42 75h12v15H42z%22/%3E%3C/svg%3E";

/** How shared building projects are called, and what their slots still want. */

export const PROJECT_PIECE_ART = {
  foundation: assetUrl("/game/project-footing.svg"),
  frame: assetUrl("/game/project-frame.svg"),
  lens: LENS_PICTURE,
  house: assetUrl("/game/project-house.svg"),
};

// biome-ignore format: a slot a line
export const PROJECT_SLOT_LABELS: Readonly<Record<ProjectSlotId, string>> = {
  foundation: "Foundation",
  frame: "Frame",
  lens: "Chart lens",
  "footing-1": "Footing 1",
  "footing-2": "Footing 2",
  "footing-3": "Footing 3",
  "frame-1": "Frame 1",
  "frame-2": "Frame 2",
  "frame-3": "Frame 3",
  "frame-4": "Frame 4",
  "binding-1": "Reedbinding 1",
  "binding-2": "Reedbinding 2",
  "court-footing-1": "Expansion footing 1",
  "court-footing-2": "Expansion footing 2",
  "court-frame-1": "Expansion frame 1",
  "court-frame-2": "Expansion frame 2",
  "court-frame-3": "Expansion frame 3",
  "court-binding-1": "Expansion reedbinding 1",
  "court-binding-2": "Expansion reedbinding 2",
};

/**
 * Taken from the slot table itself, so a group that is added there has to be given an order and a
 * name below before the code compiles again.
 */
type SlotGroup = (typeof PROJECT_SLOTS)[ProjectSlotId]["group"];

/** Lens and binding come last, side by side. */
export const PROJECT_SLOT_ORDER: Readonly<Record<SlotGroup, number>> = {
  foundation: 0,
  frame: 1,
  lens: 2,
  binding: 2,
};

/**
 * Functions and not strings, because the words can be looked up only with the translator of
 * whoever shows them.
 */
export const PROJECT_PART_NAMES: Readonly<Record<SlotGroup, (t: Translate) => string>> = {
  foundation: (t) => t("project.footings", {}, "Footings"),
  frame: (t) => t("project.frames", {}, "Frames"),
  lens: (t) => t("project.lens", {}, "Lens"),
  binding: (t) => t("project.reedbinding", {}, "Reedbinding"),
};

export const PROJECT_ACTIVITY_LABELS: Readonly<Record<ProjectRight, { label: string; icon: IconName }>> = {
  VIEW: { label: "View", icon: "reveal" },
  SUGGEST: { label: "Suggest", icon: "atlas" },
  SUPPLY: { label: "Supply", icon: "bag" },
  WORK: { label: "Work", icon: "build" },
};

export const PROJECT_SIGNAL_LABELS: Readonly<Record<ProjectSlotSignal, string>> = {
  prepare: "Prepare this component",
  ready: "Parts ready",
  review: "Review fit",
};

/** Goes with every action, so that the server can refuse what was decided on an old view. */
export function projectRef({ id, revision }: Pick<HomeProject, "id" | "revision">) {
  // Spread into a request beside its action, as PostProject does for pinning and unpinning.
  return { project_id: id, revision };
}

/**
 * Sets each input that the slot takes, given its finish, beside what has been supplied of it. An
 * item with no supplied entry counts as 0: an input of 4 with 3 delivered gives qty 4 and supplied
 * 3, and the caller does the subtraction. Supplied items that aren't among the inputs don't
 * appear.
 */
export function slotRequirementProgress({ id, finish, supplied }: HomeProjectSlot) {
  return projectSlotInputs(id, finish).map((input) => ({
    ...input,
    supplied: supplied.find(({ itemId }) => itemId === input.itemId)?.qty ?? 0,
  }));
}

/**
 * Any other machine is turned away before a slot is looked at, as the test does with MACHINE_KILN.
 */
const PROJECT_MACHINES = ["MACHINE_WORKBENCH", "MACHINE_OPTICS"];

/** The jobs that were taken on and can be done at this station; nothing when there are none. */
export function findStationProjectJobs(
  projects: readonly HomeProject[] = [],
  structureId: string | null | undefined,
  machineId: string | null | undefined,
) {
  // Also narrows both ids to non-empty strings, which the station in the result relies on.
  if (!structureId || !machineId || !PROJECT_MACHINES.includes(machineId)) return null;
  // Each slot is kept together with its project, so that the caller needn't search for the project
  // a job belongs to.
  const jobs = projects.flatMap((project) =>
    project.slots.filter((slot) => isWaitingFor(slot, machineId)).map((slot) => ({ project, slot })),
  );
  // Null instead of an empty list lets the caller decide with one test whether the station has
  // anything to offer.
  return jobs.length > 0 ? { station: { structure_id: structureId, machine_id: machineId }, jobs } : null;
}

/**
 * A slot waits for work only while it isn't ready and its job has a claim. An open job that nobody
 * has taken on is not offered at a station.
 */
function isWaitingFor({ id, finish, ready, job }: HomeProjectSlot, machineId: string): boolean {
  if (ready || !job?.claimId) return false;
  // The recipe is looked up by slot and finish together, and the machine it requires has to be
  // this very one.
  return resolveProjectSlot(id, finish).recipe.requiredMachine === machineId;
}

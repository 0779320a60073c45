/*
 * Moves a quest record from acceptance to completion and derives which objectives count as done.
 * The functions that move a record hand back the same object when nothing changed, otherwise a
 * copy stamped by changed; what the caller passed in is not altered. Crediting rests on
 * resolveCompletedObjectives, which recomputation, choosing, concluding and the display of live
 * statuses go through. Player actions enter at applyQuestAction, which checks definition,
 * revision, time and status in that order. The time is handed in as now, no clock is read.
 */
import type { QuestDefinition, QuestFacts, QuestObjective } from "@brindova/content/quests/types";
import { evaluateQuestCondition } from "./conditions";

/** How a player's progress through a story moves: always by what they did, never by time. */

export type QuestStatus = "accepted" | "set_aside" | "ready_to_conclude" | "completed";

export interface QuestProgress {
  questId: string;
  /**
   * Has to equal the version of the definition in hand, otherwise recomputation leaves the record
   * alone and actions are refused.
   */
  definitionVersion: number;
  /** Rises by one with every change, so that nobody decides on an old state. */
  revision: number;
  status: QuestStatus;
  acceptedAt: number;
  updatedAt: number;
  /**
   * Written together with the completed status, when the story is concluded.
   */
  completedAt?: number;
  /** In the order of the story. */
  completedObjectiveIds: string[];
  /** By objective. What was chosen once never changes. */
  choices: Record<string, string>;
  receipts: string[];
  /**
   * An event objective is measured by the length of its list, so a receipt entered twice counts
   * twice.
   */
  objectiveEventReceipts: Record<string, string[]>;
}

export interface QuestAction {
  type: "set_aside" | "resume" | "conclude" | "choose";
  /** On which the player decided. */
  expectedRevision: number;
  /**
   * Read for a choose action only, as is choiceId.
   */
  objectiveId?: string;
  choiceId?: string;
}

export type QuestActionError =
  "definition_changed" | "stale_revision" | "invalid_state" | "invalid_choice" | "not_ready";

export type QuestActionResult =
  | { ok: true; progress: QuestProgress }
  | { ok: false; error: QuestActionError; message: string; progress: QuestProgress };

export interface ObjectiveStatus {
  definition: QuestObjective;
  status: "complete" | "available" | "locked";
  selectedChoiceId?: string;
}

export function isProgressForDefinition(definition: QuestDefinition, progress: QuestProgress): boolean {
  return progress.questId === definition.id && progress.definitionVersion === definition.version;
}

/**
 * The copy's lists and maps can be altered without touching the original; chosen relies on this
 * when it writes a choice.
 */
export function cloneQuestProgress(progress: QuestProgress): QuestProgress {
  const events = Object.entries(progress.objectiveEventReceipts).map(([id, receipts]) => [id, [...receipts]]);
  return {
    ...progress,
    completedObjectiveIds: [...progress.completedObjectiveIds],
    choices: { ...progress.choices },
    receipts: [...progress.receipts],
    objectiveEventReceipts: Object.fromEntries(events),
  };
}

/**
 * Order counts. The lengths are compared first because every alone would accept a list that is
 * merely the beginning of the other.
 */
export function sameIdList(a: readonly string[], b: readonly string[]): boolean {
  return a.length === b.length && a.every((id, index) => id === b[index]);
}

/** Goes round until no further step is credited, so that the order of the steps does not matter. */
export function resolveCompletedObjectives(
  { objectives }: QuestDefinition,
  progress: Pick<QuestProgress, "completedObjectiveIds" | "choices" | "objectiveEventReceipts">,
  facts: QuestFacts,
): Set<string> {
  const credited = new Set<string>();
  const before = new Set(progress.completedObjectiveIds);
  const isCredited = ({ id, credit, dependsOn }: QuestObjective) => {
    // A fact of scope "ever" that is already stored stays credited, even if its condition or its
    // dependencies no longer hold. Other facts are judged afresh and can be lost again.
    if (credit.kind === "fact" && credit.scope === "ever" && before.has(id)) return true;
    if (!dependsOn.every((dependency) => credited.has(dependency))) return false;
    if (credit.kind === "fact") return evaluateQuestCondition(credit.condition, facts);
    // A saved choice counts only while the definition still offers it.
    if (credit.kind === "choice")
      return credit.choices.some((choice) => choice.id === ownValue(progress.choices, id));
    // With no list the length is 0, and as count falls back to 1 the step stays open; a count of 3
    // needs three receipts.
    return (ownValue(progress.objectiveEventReceipts, id)?.length ?? 0) >= (credit.count ?? 1);
  };
  // Say B is listed before A and depends on it: round one credits A, round two B, round three adds
  // nothing and ends the loop. Credits are not withdrawn during a run, so it must end. Steps that
  // depend on each other in a circle stay open unless a stored "ever" fact breaks it.
  for (let grew = true; grew; ) {
    grew = false;
    for (const objective of objectives) {
      if (credited.has(objective.id) || !isCredited(objective)) continue;
      credited.add(objective.id);
      grew = true;
    }
  }
  return credited;
}

/** The given record itself when nothing changed. */
export function recomputeQuestProgress(
  definition: QuestDefinition,
  progress: QuestProgress,
  facts: QuestFacts,
  now: number,
): QuestProgress {
  const isOpen = isProgressForDefinition(definition, progress) && progress.status !== "completed";
  // A completed record is final, and a NaN or infinite time would otherwise end up in updatedAt.
  if (!isOpen || !Number.isFinite(now)) return progress;
  const credited = resolveCompletedObjectives(definition, progress, facts);
  // Taken in the order of the definition, not of crediting, so that the comparison with the stored
  // list below is meaningful.
  const completedObjectiveIds = definition.objectives.map(({ id }) => id).filter((id) => credited.has(id));
  const isWhole = completedObjectiveIds.length === definition.objectives.length;
  const open = isWhole ? "ready_to_conclude" : "accepted";
  // A story set aside still collects credit but keeps its status until resumed. An open one can
  // also fall back from ready_to_conclude to accepted when a fact lapses.
  const status = progress.status === "set_aside" ? "set_aside" : open;
  // Handing back the same object keeps the revision, so a recomputation without effect does not
  // make a player's expectedRevision stale.
  if (status === progress.status && sameIdList(completedObjectiveIds, progress.completedObjectiveIds)) {
    return progress;
  }
  return changed({ ...cloneQuestProgress(progress), completedObjectiveIds, status }, progress, now);
}

/** What was done before counts at once. The caller keeps one record for a story. */
export function acceptQuest(definition: QuestDefinition, facts: QuestFacts, now: number): QuestProgress {
  // There is no earlier record to give back here, so a bad time throws instead of being refused.
  if (!Number.isFinite(now) || now < 0) {
    throw new RangeError("Quest acceptance requires a valid authoritative timestamp.");
  }
  const fresh: QuestProgress = {
    questId: definition.id,
    definitionVersion: definition.version,
    revision: 1,
    status: "accepted",
    acceptedAt: now,
    updatedAt: now,
    completedObjectiveIds: [],
    choices: {},
    receipts: [],
    objectiveEventReceipts: {},
  };
  // Recomputation may credit steps at once and raise the revision to 2; a new record starts at 1
  // either way.
  return { ...recomputeQuestProgress(definition, fresh, facts, now), revision: 1 };
}

/** Does what the player decided, on the state that they saw. A refusal leaves the progress as it is. */
export function applyQuestAction(
  definition: QuestDefinition,
  progress: QuestProgress,
  action: QuestAction,
  facts: QuestFacts,
  now: number,
): QuestActionResult {
  const next = decided(definition, progress, action, facts, now);
  // Only a refusal has an error key, and that alone tells the two apart, so QuestProgress must not
  // gain a field of that name.
  return "error" in next ? { ok: false, ...next, progress } : { ok: true, progress: next };
}

type Refused = { error: QuestActionError; message: string };

const refused = (error: QuestActionError, message: string): Refused => ({ error, message });

function decided(
  definition: QuestDefinition,
  progress: QuestProgress,
  action: QuestAction,
  facts: QuestFacts,
  now: number,
): QuestProgress | Refused {
  if (!isProgressForDefinition(definition, progress)) {
    return refused(
      "definition_changed",
      "This story has changed. Refresh the Journal to recover your saved progress.",
    );
  }
  // Of two identical requests on revision 5 that both change something, the first makes it 6 and
  // the second is refused here.
  if (action.expectedRevision !== progress.revision) {
    return refused("stale_revision", "Your saved story changed. Refresh the Journal and try again.");
  }
  if (!Number.isFinite(now) || now < progress.acceptedAt) {
    return refused("invalid_state", "The story is waiting for a confirmed server update.");
  }
  // Concluding once more on the current revision gives the same record, with its first
  // completedAt.
  if (progress.status === "completed") {
    return action.type === "conclude"
      ? progress
      : refused("invalid_state", "This story is already complete. Its native activities remain available.");
  }
  const isAside = progress.status === "set_aside";
  if (action.type === "set_aside") {
    return isAside
      ? progress
      : changed({ ...cloneQuestProgress(progress), status: "set_aside" }, progress, now);
  }
  if (action.type === "resume") {
    if (!isAside) return recomputeQuestProgress(definition, progress, facts, now);
    // Recomputation would keep set_aside, so the status is switched beforehand. The step may raise
    // the revision itself, but changed counts from progress: 4 becomes 5, whatever was credited.
    const open = recomputeQuestProgress(definition, { ...progress, status: "accepted" }, facts, now);
    return changed(cloneQuestProgress(open), progress, now);
  }
  if (isAside) {
    return refused(
      "invalid_state",
      "Resume this story before choosing or concluding it. Your saved work is kept.",
    );
  }
  return action.type === "conclude"
    ? concluded(definition, progress, facts, now)
    : chosen(definition, progress, action, facts, now);
}

function concluded(
  definition: QuestDefinition,
  progress: QuestProgress,
  facts: QuestFacts,
  now: number,
): QuestProgress | Refused {
  // A stored ready_to_conclude is not enough, since a fact may have lapsed. On refusal this
  // recomputed record is dropped.
  const current = recomputeQuestProgress(definition, progress, facts, now);
  if (current.status !== "ready_to_conclude") {
    return refused(
      "not_ready",
      "There is still a discovery or personal choice to make. Review your current step.",
    );
  }
  return changed({ ...cloneQuestProgress(current), status: "completed", completedAt: now }, progress, now);
}

function chosen(
  definition: QuestDefinition,
  progress: QuestProgress,
  { objectiveId = "", choiceId = "" }: QuestAction,
  facts: QuestFacts,
  now: number,
): QuestProgress | Refused {
  const objective = definition.objectives.find(({ id }) => id === objectiveId);
  const credit = objective?.credit;
  if (!objective || credit?.kind !== "choice" || !credit.choices.some(({ id }) => id === choiceId)) {
    return refused(
      "invalid_choice",
      "That choice does not belong to the current story. Refresh the Journal.",
    );
  }
  const saved = ownValue(progress.choices, objectiveId);
  // Stands before the dependency check, so repeating a saved choice succeeds even if an earlier
  // step has lapsed.
  if (saved === choiceId) return progress;
  if (saved !== undefined)
    return refused("invalid_choice", "Your confirmed interpretation is already saved.");
  const current = recomputeQuestProgress(definition, progress, facts, now);
  if (!objective.dependsOn.every((id) => current.completedObjectiveIds.includes(id))) {
    return refused("not_ready", "Make the earlier observation before choosing what it means.");
  }
  const withChoice = cloneQuestProgress(current);
  withChoice.choices[objectiveId] = choiceId;
  // The choice can complete its step and unlock others, hence a second pass. From revision 7 the
  // two passes may reach 9; changed brings it to 8.
  const next = recomputeQuestProgress(definition, withChoice, facts, now);
  return changed(cloneQuestProgress(next), progress, now);
}

/** Without facts the stored list holds, and so it does for a concluded story. */
export function objectiveStatuses(
  definition: QuestDefinition,
  progress?: QuestProgress | null,
  facts?: QuestFacts | null,
): ObjectiveStatus[] {
  const isStored = !facts || progress?.status === "completed";
  // Without a record nothing is credited, so steps without dependencies show as available and the
  // rest as locked.
  const credited = !progress
    ? new Set<string>()
    : isStored
      ? new Set(progress.completedObjectiveIds)
      : resolveCompletedObjectives(definition, progress, facts);
  return definition.objectives.map((objective) => {
    const isOpen = objective.dependsOn.every((id) => credited.has(id));
    // Credit is asked first, because an "ever" fact can be complete while a step it depends on is
    // not.
    const status = credited.has(objective.id) ? "complete" : isOpen ? "available" : "locked";
    const selectedChoiceId = progress ? ownValue(progress.choices, objective.id) : undefined;
    return { definition: objective, status, ...(selectedChoiceId && { selectedChoiceId }) };
  });
}

export function nextAvailableObjective(
  definition: QuestDefinition,
  progress?: QuestProgress | null,
  facts?: QuestFacts | null,
): QuestObjective | undefined {
  // Holds even if the definition has objectives that the stored list lacks.
  if (progress?.status === "completed") return undefined;
  return objectiveStatuses(definition, progress, facts).find(({ status }) => status === "available")
    ?.definition;
}

/** One change over the record that was there before, however many steps it took. */
function changed(next: QuestProgress, before: QuestProgress, now: number): QuestProgress {
  // A now of 90 after an updatedAt of 100 leaves 100, so the time does not run backwards.
  return { ...next, revision: before.revision + 1, updatedAt: Math.max(now, before.updatedAt) };
}

/**
 * A plain lookup of an id like "constructor" would find what objects inherit and take it for a
 * stored value.
 */
function ownValue<Value>(record: Readonly<Record<string, Value>>, key: string): Value | undefined {
  return Object.hasOwn(record, key) ? record[key] : undefined;
}

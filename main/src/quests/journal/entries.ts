/*
 * Turns quest definitions, saved progress and known facts into the entries that the journal shows.
 * `buildJournalEntries` pairs each definition with its record and brings that up to date with the
 * facts; `entryOf` then draws texts, objectives, choices and places from it through the small
 * helpers below. The last two functions read finished entries for the views. No state is kept
 * here, so a change in progress, facts or place needs a new call.
 */
import { QUEST_DEFINITIONS } from "@brindova/content/quests/definitions";
import type { QuestDefinition, QuestFacts, QuestObjective } from "@brindova/content/quests/types";
import { REGION_PROGRESSION } from "@brindova/content/region-progression";
import type { SeaCaveEntrance } from "@brindova/content/sea-caves/entrances";
import {
  nextAvailableObjective,
  objectiveStatuses,
  type QuestProgress,
  type QuestStatus,
  recomputeQuestProgress,
} from "@brindova/rules/quests/progress";
import type { Translate } from "../../i18n";

/** One story as the journal shows it. */
export interface JournalEntry
  extends Pick<
    QuestDefinition,
    | "id"
    | "title"
    | "sourceLabel"
    | "summary"
    | "story"
    | "why"
    | "savedProgressText"
    | "rewardText"
    | "conclusionText"
  > {
  family: string;
  regionLabel: string;
  nextStep: string;
  where?: string;
  guidanceNote?: string;
  /**
   * Holds one line at most, and none once the objectives are done or a decision is due.
   */
  readiness: string[];
  rewardStatus?: string;
  /**
   * An "offer" is a story for which the player has no record; it is not a status that progress
   * itself can have.
   */
  status: QuestStatus | "offer";
  /** The one that the player follows. */
  tracked: boolean;
  /**
   * Locked objectives are left out, so what lies ahead is not given away.
   */
  objectives: { id: string; title: string; description: string; completed: boolean; current: boolean }[];
  choices: JournalChoice[];
  canShowOnMap: boolean;
  /** The view of the shore can be recorded here and now. */
  observeAvailable: boolean;
}

export interface JournalChoice {
  objectiveId: string;
  prompt: string;
  options: { id: string; label: string; description: string }[];
  /**
   * Undefined until the choice has been made.
   */
  selectedId?: string;
}

/** Where the player is, as far as it matters to a story. */
export interface JournalPlace {
  /** The one that stories lead to. */
  cave?: SeaCaveEntrance | null;
  /** Under the open sky. */
  exterior: boolean;
  /** No way leads from there to where the stories are told. */
  onHomeIslands?: boolean;
  mazeName?: string;
  /** A reward of the labyrinth waits to be collected. */
  hasMazeReward?: boolean;
  /**
   * Has to be true to count, whereas `hasBoat` has to be false to count.
   */
  canObserve?: boolean;
  /** False as long as there is none whose place a map could show. */
  hasBoat?: boolean;
}

const FAMILIES = {
  coastal_story: "Exploration story",
  maker_story: "Maker story",
  expedition: "Expedition",
};
/**
 * The label stands in for this region's id. Other regions pass on their id as the label.
 */
const HOME_REGION = { id: "driftline-cove", label: "Radiroziz Evez" };
const SHORE_STORY = "light-to-steer-by";

export function buildJournalEntries(
  records: readonly QuestProgress[],
  facts: QuestFacts,
  followedId: string | null,
  place: JournalPlace,
): JournalEntry[] {
  // Should two records name the same quest, the later one in the list wins.
  const byQuest = new Map(records.map((record) => [record.questId, record]));
  // The journal keeps the order of the definitions, and a record whose quest has no definition
  // does not appear.
  const told = QUEST_DEFINITIONS.filter(({ id }) => !place.onHomeIslands || byQuest.has(id));
  return told.map((definition) => {
    const record = byQuest.get(definition.id);
    // The record's own `updatedAt` is passed along, so that merely showing the journal brings in
    // no new time.
    const progress = record && recomputeQuestProgress(definition, record, facts, record.updatedAt);
    return entryOf(definition, progress, facts, followedId, place);
  });
}

function entryOf(
  definition: QuestDefinition,
  progress: QuestProgress | undefined,
  facts: QuestFacts,
  followedId: string | null,
  place: JournalPlace,
): JournalEntry {
  // Takes out what must not reach the entry as it is. The remaining texts are spread first below,
  // so that computed fields of the same name, such as `family` and `conclusionText`, replace them.
  const { id, regionId, offerText, readinessText, objectives: _, ...texts } = definition;
  const statuses = objectiveStatuses(definition, progress, facts);
  const current = nextAvailableObjective(definition, progress, facts);
  const guidance = current?.guidance;
  // Set only under the open sky and when the current objective points exactly at a cave entrance.
  // With null, the place and the note fall back on the objective's own texts.
  const cave =
    place.exterior && guidance?.mode === "exact" && guidance.target === "cave_entrance"
      ? (place.cave ?? null)
      : null;
  const status = progress?.status ?? "offer";
  // Includes ready_to_conclude, unlike the `isOver` of the detail page, which means completed
  // alone.
  const isOver = status === "completed" || status === "ready_to_conclude";
  const isDeciding = progress !== undefined && guidance?.mode === "decision";
  const isVoyage = guidance?.mode === "travel";
  // A voyage depends on the boat, other objectives on their mode. Without guidance the mode
  // becomes an empty string, which is not in the list, so there is nothing to show.
  const isOnMap = isVoyage ? place.hasBoat !== false : ["exact", "search"].includes(guidance?.mode ?? "");
  const isObserving = id === SHORE_STORY && status === "accepted" && current?.id === "observe-shore";
  return {
    ...texts,
    id,
    status,
    family: FAMILIES[definition.family],
    regionLabel: regionId === HOME_REGION.id ? HOME_REGION.label : regionId,
    nextStep: nextStepOf(status, offerText, current),
    where: whereOf(id, current, cave, place),
    guidanceNote: cave && current ? caveNote(current, cave) : current?.description,
    readiness: isOver || isDeciding ? [] : [readinessText],
    rewardStatus: rewardStatusOf(id, facts, place),
    tracked: id === followedId && progress !== undefined && !["completed", "set_aside"].includes(status),
    objectives: statuses
      .filter((objective) => objective.status !== "locked")
      .map((objective) => ({
        id: objective.definition.id,
        title: objective.definition.title,
        description: objective.definition.description,
        completed: objective.status === "complete",
        current: objective.definition === current,
      })),
    choices: progress ? statuses.flatMap(choicesOf) : [],
    conclusionText: [definition.conclusionText, ...statuses.flatMap(chosenConclusion)].join(" "),
    canShowOnMap: place.exterior && isOnMap,
    observeAvailable: isObserving && place.canObserve === true,
  };
}

/**
 * Derived from what `objectiveStatuses` returns, so it follows the rules when they change.
 */
type Status = ReturnType<typeof objectiveStatuses>[number];

/**
 * Gives a list of one or none, which lets `flatMap` drop objectives that are no choice. A choice
 * shows up when it becomes available and stays once an option is selected, so the player can still
 * read what they decided.
 */
function choicesOf({ definition, status, selectedChoiceId }: Status): JournalChoice[] {
  const { credit, id, title } = definition;
  if (credit.kind !== "choice" || (status !== "available" && !selectedChoiceId)) return [];
  const options = credit.choices.map(({ id: option, label, description }) => ({
    id: option,
    label,
    description,
  }));
  return [{ objectiveId: id, prompt: title, options, selectedId: selectedChoiceId }];
}

/**
 * `entryOf` appends these to the general conclusion, in the order of the objectives. With nothing
 * selected no option matches, and the conclusion stays as defined.
 */
function chosenConclusion({ definition: { credit }, selectedChoiceId }: Status): string[] {
  if (credit.kind !== "choice") return [];
  return credit.choices.filter(({ id }) => id === selectedChoiceId).map(({ conclusion }) => conclusion);
}

/**
 * A story set aside still names its current objective, under the caption for a return. The last
 * text is used when no objective is left.
 */
function nextStepOf(status: JournalEntry["status"], offerText: string, current?: QuestObjective): string {
  if (status === "offer") return offerText;
  if (status === "ready_to_conclude") return "Keep your account of what happened.";
  return current?.title ?? "Your personal account is saved.";
}

/**
 * The first that applies wins: the cave, then the name of the maze, then the label of the
 * guidance.
 */
function whereOf(
  id: string,
  current: QuestObjective | undefined,
  cave: SeaCaveEntrance | null,
  { mazeName }: JournalPlace,
): string | undefined {
  if (cave) {
    const { coveName } = REGION_PROGRESSION[cave.region];
    return `${cave.name} · ${coveName} · Recommended Lv ${cave.recommendedLevel}`;
  }
  if (id === "lost-strongbox" && mazeName) return mazeName;
  const guidance = current?.guidance;
  // Not each kind of guidance has a label, so its presence is tested first.
  return guidance && "label" in guidance ? guidance.label : undefined;
}

function caveNote({ description }: QuestObjective, cave: SeaCaveEntrance): string {
  return `${description} ${cave.description} Show place on map highlights this mouth. The minimap gives a walking bearing when its local land approach is clear.`;
}

/**
 * Speaks up only when the deed was already done. An uncleared labyrinth falls through to the last
 * line and gives undefined, as its id is not the one asked for there.
 */
function rewardStatusOf(id: string, facts: QuestFacts, { hasMazeReward }: JournalPlace): string | undefined {
  if (id === "lost-strongbox" && facts["labyrinth.cleared"]) {
    return hasMazeReward
      ? "Your labyrinth treasure is ready to collect through the adventure reward control. This story adds no second bundle."
      : "A previous labyrinth clear is already recorded. You do not need to repeat it for this story.";
  }
  return id === "closed-sky" && facts["observatory.completed"]
    ? "Your previous Observatory completion already counts. You do not need to repeat it for this story."
    : undefined;
}

/** The story goes on once the player has chosen. */
export function awaitsChoice({ status, choices }: Pick<JournalEntry, "status" | "choices">): boolean {
  // One open choice is enough. Locked choices are not in the list, so they do not hold anything
  // up. Without choices the answer is false.
  return status === "accepted" && choices.some(({ selectedId }) => !selectedId);
}

export function questStatusLabel(
  t: Translate,
  { status, tracked }: Pick<JournalEntry, "status" | "tracked">,
): string {
  // There is no default on purpose of type checking: with strict null checks, a status without a
  // case leaves a path that returns no string, and that does not compile. `tracked` matters only
  // for accepted.
  switch (status) {
    case "offer":
      return t("quest.status.offer", {}, "Known lead");
    case "set_aside":
      return t("quest.status.setAside", {}, "Set aside");
    case "ready_to_conclude":
      return t("quest.status.ready", {}, "Ready to conclude");
    case "completed":
      return t("quest.status.completed", {}, "Completed");
    case "accepted":
      return tracked
        ? t("quest.status.following", {}, "Following")
        : t("quest.status.underWay", {}, "In progress");
  }
}

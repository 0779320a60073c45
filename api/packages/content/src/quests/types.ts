/** Stories: what they ask, how a step is credited, and how the journal leads there. All of them are optional. */

export interface QuestDefinition {
  id: string;
  /** A progress record belongs to one version. */
  version: number;
  title: string;
  family: "coastal_story" | "maker_story" | "expedition";
  regionId: string;
  summary: string;
  story: string;
  sourceLabel: string;
  why: string;
  offerText: string;
  readinessText: string;
  savedProgressText: string;
  rewardText: string;
  conclusionText: string;
  acceptance: "journal";
  /** Concluding a story grants nothing: all rewards come from what was done for it. */
  rewardPolicy: "native_only";
  soloSupported: boolean;
  /** In the order of crediting and display. */
  objectives: readonly QuestObjective[];
}

export interface QuestObjective {
  id: string;
  title: string;
  description: string;
  /** Steps of the same story that must be credited first. */
  dependsOn: readonly string[];
  credit: QuestCredit;
  guidance: QuestGuidance;
}

/**
 * A fact credit of scope "ever" stays once it was given; one of scope "current" is judged afresh every time. An event
 * credit counts receipts.
 */
export type QuestCredit =
  | { kind: "fact"; scope: "ever" | "current"; condition: QuestCondition }
  | { kind: "choice"; choices: readonly QuestChoice[] }
  | { kind: "event"; count?: number };

export type QuestCondition =
  | { fact: string; atLeast?: number }
  | { all: readonly QuestCondition[] }
  | { any: readonly QuestCondition[] };

export interface QuestChoice {
  id: string;
  label: string;
  description: string;
  /** What the journal keeps once this option is chosen. */
  conclusion: string;
  /** Another story that the option points to. */
  leadQuestId?: string;
}

export type QuestGuidance =
  | { mode: "exact"; target: QuestTarget; label: string }
  | { mode: "travel"; target: "observatory_route"; label: string }
  | { mode: "search"; label: string }
  | { mode: "territory"; npcId: string; areaLabel: string; clueText: string; hints?: readonly string[] }
  | { mode: "decision"; text: string }
  | { mode: "clue"; text: string; hints?: readonly string[] };

export type QuestTarget =
  "shoreline_observation" | "starter_dragon" | "cave_entrance" | "own_machine" | "own_house";

/** What ordinary play has shown of a player, by fact key. */
export type QuestFacts = Readonly<Record<string, boolean | number | null | undefined>>;

export type StoryTexts = Pick<
  QuestDefinition,
  | "summary"
  | "story"
  | "why"
  | "offerText"
  | "readinessText"
  | "savedProgressText"
  | "rewardText"
  | "conclusionText"
>;

type StoryHead = Pick<QuestDefinition, "id" | "title" | "family" | "regionId" | "sourceLabel" | "objectives">;

export function story(head: StoryHead, texts: StoryTexts): QuestDefinition {
  const { id, title, family, regionId, sourceLabel, objectives } = head;
  const { summary, story: paragraph, why, ...later } = texts;
  return {
    id,
    version: 1,
    title,
    family,
    regionId,
    summary,
    story: paragraph,
    sourceLabel,
    why,
    ...later,
    acceptance: "journal",
    rewardPolicy: "native_only",
    soloSupported: true,
    objectives,
  };
}

import { QUEST_HINT_CANDIDATES, type QuestHintCandidate } from "@brindova/content/quests/hints";
import type { QuestObjective } from "@brindova/content/quests/types";
import { forDevelopers } from "@brindova/content/result";
import { NO_WAY_ASHORE, wayToBoat } from "@brindova/rules/play/wayToBoat";
import { nextAvailableObjective } from "@brindova/rules/quests/progress";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { isLivingAtSea } from "../formation/atlas";
import { journalOf, storyOf } from "./journal";

/** Answers a question about the step that comes next, with the hint that shares most words with it. */
export function hintFor(world: World, player: LivePlayer, questId: string, question: string) {
  const definition = storyOf(questId);
  const { records, facts } = journalOf(world, player);
  const progress = records.find((record) => record.questId === questId);
  const objective = nextAvailableObjective(definition, progress, facts);
  if (!objective) throw new Refusal("NOT_FOUND", forDevelopers("That story has no open step."), 404);
  if (isLivingAtSea(player)) return { objectiveId: objective.id, hint: NO_WAY_ASHORE };
  // Whoever left the Observatory before its end sails there again.
  const isVoyage = objective.guidance.mode === "travel" || objective.id === "read-instrument";
  const hint =
    isVoyage && player.record.room === undefined ? boatHint(world, player) : bestHint(objective, question);
  return { objectiveId: objective.id, hint };
}

/** Whatever somebody asks before a voyage: it begins with their boat. */
function boatHint(world: World, { account, record }: LivePlayer): string {
  const homeBuilt = world.homeOf(account.id) !== undefined;
  const hasLantern = world.builtBy(account.id).some(({ templateId }) => templateId === "LANTERN");
  const next = wayToBoat({ ...record, homeBuilt }, hasLantern);
  return record.tutorial.complete
    ? next
    : `${next} The whole way: House, heart, Harbor Lantern, relay, Compass, boat.`;
}

/** Without a shared word it is the first: where to go. */
function bestHint(objective: QuestObjective, question: string): string {
  const asked = wordsOf(question);
  const shared = ({ ask }: Pick<QuestHintCandidate, "ask">) =>
    wordsOf(ask).filter((word) => asked.includes(word)).length;
  const [first, ...others] = candidatesFor(objective);
  return others.reduce((best, other) => (shared(other) > shared(best) ? other : best), first).hint;
}

/** What was written for the questions of players, and last the step's own words: those stand above the question. */
function candidatesFor({
  id,
  title,
  description,
  guidance,
}: QuestObjective): Omit<QuestHintCandidate, "id">[] {
  const texts = "hints" in guidance ? (guidance.hints ?? []) : [];
  return [
    ...(QUEST_HINT_CANDIDATES[id] ?? []),
    ...texts.map((text) => ({ ask: text, hint: text })),
    { ask: `${title} ${description}`, hint: description },
  ];
}

/** They stand in every question. */
const FILLERS = ["the", "and", "for", "does", "how", "what", "can", "with", "this", "that", "you", "are"];

function wordsOf(text: string): string[] {
  const words = text.toLowerCase().match(/[\p{L}\p{N}]{3,}/gu) ?? [];
  return [...new Set(words)].filter((word) => !FILLERS.includes(word));
}

/*
 * Keeps the stories a player has accepted and moves them on. Facts are worked out afresh for each
 * request and given to the quest rules together with the stored progress and the time; what the
 * rules return replaces the old entry in the record. Accepting adds an entry, an update applies
 * one decision, and reading the journal recomputes them all.
 */
import { QUESTS_BY_ID } from "@brindova/content/quests/definitions";
import { forDevelopers } from "@brindova/content/result";
import type { QuestJournalReply } from "@brindova/protocol/rest/quests";
import { isTideLinePoint } from "@brindova/rules/game/reach";
import { acceptQuest, applyQuestAction, recomputeQuestProgress } from "@brindova/rules/quests/progress";
import { Refusal } from "../../refusal";
import { isOutside, type LivePlayer } from "../../world/players";
import type { Command } from "../../world/subject";
import type { World } from "../../world/World";
import { factsOf } from "./facts";

export const acceptStory: Command<"QUEST_ACCEPT"> = (world, player, { quest_id }) => {
  const definition = storyOf(quest_id);
  const { record } = player;
  // Accepting again keeps the progress already made instead of starting the story over.
  if (record.stories.some(({ questId }) => questId === quest_id)) return undefined;
  record.stories = [...record.stories, acceptQuest(definition, factsOf(world, player), Date.now())];
  return undefined;
};

export const updateStory: Command<"QUEST_UPDATE"> = (world, player, payload) => {
  const { quest_id, expected_revision, action, objective_id, choice_id } = payload;
  const definition = storyOf(quest_id);
  const { record } = player;
  // As it was last told: what the player did since raises no revision before their decision counts.
  const held = record.stories.find(({ questId }) => questId === quest_id);
  if (!held) throw new Refusal("NOT_FOUND", forDevelopers("You have not accepted that story."));
  const decision = {
    type: action,
    expectedRevision: expected_revision,
    objectiveId: objective_id,
    choiceId: choice_id,
  };
  const result = applyQuestAction(definition, held, decision, factsOf(world, player), Date.now());
  if (!result.ok) {
    // Only an outdated revision gets a code of its own. Either way the refusal comes before the
    // record is touched, so a failed decision leaves the story as it was.
    const code = result.error === "stale_revision" ? "STALE_VERSION" : "INVALID_STATE";
    throw new Refusal(code, result.message);
  }
  record.stories = record.stories.map((old) => (old.questId === quest_id ? result.progress : old));
  return undefined;
};

export const observeShore: Command<"QUEST_OBSERVE_SHORE"> = (_world, player) => {
  const { record } = player;
  if (!isOutside(player) || !isTideLinePoint(record.position)) {
    const message = "Stand on dry ground beside the tide line before recording this view.";
    throw new Refusal("OUT_OF_REACH", message);
  }
  // Nothing here sets it back, so the view also counts for a story accepted later.
  record.shoreObserved = true;
  return undefined;
};

/** The player's stories, brought up to date with what the player has done since. */
export function journalOf(world: World, player: LivePlayer): QuestJournalReply {
  const { record, account } = player;
  const facts = factsOf(world, player);
  // Stored as well as returned: the revision a player reads here is the one their next update is
  // compared with. A single stored story without a definition makes the whole journal fail in
  // storyOf.
  record.stories = record.stories.map((story) =>
    recomputeQuestProgress(storyOf(story.questId), story, facts, Date.now()),
  );
  return { accountId: account.id, records: record.stories, facts };
}

export function storyOf(questId: string) {
  const definition = QUESTS_BY_ID.get(questId);
  if (!definition) throw new Refusal("NOT_FOUND", forDevelopers("Nobody knows that story."), 404);
  return definition;
}

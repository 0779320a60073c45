/*
 * Checks which stories the journal lists and when it offers their place on the map. Progress is
 * made by the real quest rules, not written by hand.
 */
import { QUEST_DEFINITIONS } from "@brindova/content/quests/definitions";
import { acceptQuest, applyQuestAction, type QuestProgress } from "@brindova/rules/quests/progress";
import { expect, test } from "vitest";
import { buildJournalEntries } from "./entries";

const [shore] = QUEST_DEFINITIONS;
const SEEN = { "shoreline.observed": true };

/**
 * Plays the shore story to its end: accept, choose a bearing, conclude.
 */
function ended(choiceId: string): QuestProgress {
  const decide = (held: QuestProgress, action: object) => {
    // Each decision names the revision it builds on, so it must be made from the progress that the
    // previous one returned.
    const decision = { expectedRevision: held.revision, ...action } as Parameters<typeof applyQuestAction>[2];
    const result = applyQuestAction(shore, held, decision, SEEN, 1);
    // A refused step stops the test here, with the reason given by the rules.
    if (!result.ok) throw new Error(result.message);
    return result.progress;
  };
  const chosen = decide(acceptQuest(shore, SEEN, 0), {
    type: "choose",
    objectiveId: "choose-bearing",
    choiceId,
  });
  return decide(chosen, { type: "conclude" });
}

test("on the home islands no story is offered, and those that were begun are still told", () => {
  // Only the shore story has a record, so it alone passes the filter.
  const entries = buildJournalEntries([ended("cave")], SEEN, null, { exterior: false, onHomeIslands: true });
  expect(entries.map(({ id }) => id)).toEqual([shore.id]);
});

test("the place of a voyage is shown once there is a boat", () => {
  const sky = (place: object) =>
    buildJournalEntries([], {}, null, { exterior: true, ...place }).find(({ id }) => id === "closed-sky");
  expect(sky({ hasBoat: false })).toMatchObject({ canShowOnMap: false });
  // An unknown boat counts as one; only an explicit false hides the place.
  expect([sky({}), sky({ hasBoat: true })]).toMatchObject([{ canShowOnMap: true }, { canShowOnMap: true }]);
});

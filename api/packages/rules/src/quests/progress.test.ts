/*
 * Checks how conditions are judged and how a story's progress moves from acceptance to completion.
 * Most cases hand the progress returned by one step to the next, so revisions and statuses build
 * on each other within a test. A second story covers objectives whose facts come and go, and the
 * last test plays through every defined story, so it guards the content as well as the rules.
 */
import { QUEST_DEFINITIONS, QUESTS_BY_ID } from "@brindova/content/quests/definitions";
import { QUEST_FACT_KEYS } from "@brindova/content/quests/facts";
import type { QuestDefinition } from "@brindova/content/quests/types";
import { describe, expect, test } from "vitest";
import { evaluateQuestCondition } from "./conditions";
import {
  acceptQuest,
  applyQuestAction,
  nextAvailableObjective,
  objectiveStatuses,
  type QuestAction,
  type QuestProgress,
  recomputeQuestProgress,
} from "./progress";

/**
 * The cast hides a missing entry, so a mistyped id shows up only when the definition is used.
 */
const quest = (id: string) => QUESTS_BY_ID.get(id) as QuestDefinition;
const light = quest("light-to-steer-by");
const joint = quest("useful-joint");
/**
 * This fact alone completes observe-shore, which leaves the choice as the next thing to do.
 */
const seen = { [QUEST_FACT_KEYS.shorelineObserved]: true };
/**
 * Sends the progress's own revision, so these actions are never stale unless `more` overrides it.
 * The default time of 20 lies after the acceptance at 10.
 */
const act = (progress: QuestProgress, type: QuestAction["type"], more: Partial<QuestAction> = {}, now = 20) =>
  applyQuestAction(light, progress, { type, expectedRevision: progress.revision, ...more }, seen, now);
const choose = (choiceId: string) => ({ objectiveId: "choose-bearing", choiceId });

describe("conditions", () => {
  // The boundary rows matter most: 0 is not enough for a bare fact but meets atLeast 0, while true
  // does not. An empty `all` holds and an empty `any` fails.
  test.each([
    [{ fact: "a" }, { a: true }, true],
    [{ fact: "a" }, { a: 0 }, false],
    [{ fact: "a" }, {}, false],
    [{ fact: "toString" }, {}, false],
    [{ fact: "a", atLeast: 0 }, { a: 0 }, true],
    [{ fact: "a", atLeast: 0 }, { a: true }, false],
    [{ all: [] }, {}, true],
    [{ any: [] }, {}, false],
    [{ any: [{ fact: "a" }, { all: [{ fact: "b" }, { fact: "c" }] }] }, { b: 1, c: true }, true],
  ])("%j of %j: %s", (condition, facts, expected) => {
    expect(evaluateQuestCondition(condition, facts)).toBe(expected);
  });
});

describe("a story", () => {
  test("counts what was done before it was accepted", () => {
    expect(acceptQuest(light, {}, 10)).toMatchObject({
      revision: 1,
      status: "accepted",
      completedObjectiveIds: [],
    });
    expect(acceptQuest(light, seen, 10)).toMatchObject({
      revision: 1,
      completedObjectiveIds: ["observe-shore"],
    });
    // With this fact in place beforehand, the story skips the accepted status altogether.
    const cleared = { [QUEST_FACT_KEYS.labyrinthCleared]: true };
    expect(acceptQuest(quest("lost-strongbox"), cleared, 10).status).toBe("ready_to_conclude");
    expect(() => acceptQuest(light, {}, Number.NaN)).toThrow("valid authoritative timestamp");
  });

  test("is chosen, concluded and then left alone", () => {
    const accepted = acceptQuest(light, seen, 10);
    // The shore is already seen, so only the missing choice keeps the story from being concluded.
    const early = act(accepted, "conclude");
    expect(early).toMatchObject({ ok: false, error: "not_ready", progress: accepted });
    const chosen = act(accepted, "choose", choose("maker")).progress;
    expect(chosen).toMatchObject({
      revision: 2,
      status: "ready_to_conclude",
      choices: { "choose-bearing": "maker" },
    });
    // Choosing must return new progress and leave the object it was given as it was.
    expect(accepted.choices).toEqual({});
    // Repeating the same choice succeeds without a new revision; only a different choice is
    // refused.
    expect(act(chosen, "choose", choose("maker"))).toEqual({ ok: true, progress: chosen });
    expect(act(chosen, "choose", choose("cave"))).toMatchObject({ error: "invalid_choice" });
    const done = act(chosen, "conclude", {}, 30).progress;
    expect(done).toMatchObject({ revision: 3, status: "completed", completedAt: 30 });
    // toBe asks for the very same object, so concluding twice neither raises the revision nor
    // moves completedAt.
    expect(act(done, "conclude").progress).toBe(done);
    expect(act(done, "resume")).toMatchObject({ error: "invalid_state" });
    expect(nextAvailableObjective(light, done, {})).toBeUndefined();
  });

  test("can be set aside and taken up again, one revision at a time", () => {
    const accepted = acceptQuest(light, seen, 10);
    const aside = act(accepted, "set_aside").progress;
    expect(aside).toMatchObject({
      revision: 2,
      status: "set_aside",
      completedObjectiveIds: ["observe-shore"],
    });
    expect(act(aside, "set_aside").progress).toBe(aside);
    expect(act(aside, "choose", choose("maker"))).toMatchObject({ error: "invalid_state" });
    // Setting aside made revision 2 and resuming makes 3; the repeated and refused actions in
    // between added none.
    expect(act(aside, "resume").progress).toMatchObject({ revision: 3, status: "accepted" });
  });

  test("refuses what was decided on old progress, too early, or for another story", () => {
    const accepted = acceptQuest(light, {}, 10);
    // Starts from an action that fits revision 1, with no facts at all; each line below then
    // spoils something different.
    const refused = (action: Partial<QuestAction>, progress = accepted, now = 20) =>
      applyQuestAction(light, progress, { type: "choose", expectedRevision: 1, ...action }, {}, now);
    expect(refused({ expectedRevision: 0, type: "set_aside" })).toMatchObject({ error: "stale_revision" });
    expect(refused({}, { ...accepted, definitionVersion: 0 })).toMatchObject({ error: "definition_changed" });
    // Time 9 lies before the acceptance at 10.
    expect(refused({}, accepted, 9)).toMatchObject({ error: "invalid_state" });
    // A real choice comes too early while the shore is unseen, yet an unknown one is called
    // invalid in the same state.
    expect(refused(choose("maker"))).toMatchObject({ error: "not_ready" });
    expect(refused(choose("nowhere"))).toMatchObject({ error: "invalid_choice" });
    expect(refused({ objectiveId: "observe-shore", choiceId: "x" })).toMatchObject({
      error: "invalid_choice",
    });
  });

  test("keeps what happened once, and follows what only holds now", () => {
    const ready = {
      [QUEST_FACT_KEYS.houseBuilt]: true,
      [QUEST_FACT_KEYS.workshopBuilt]: true,
      [QUEST_FACT_KEYS.machineReady]: true,
    };
    const prepared = acceptQuest(joint, ready, 10);
    expect(prepared.completedObjectiveIds).toEqual(["prepare-workspace"]);
    // Without its facts the workspace objective is undone again, and that counts as a change worth
    // a revision.
    const lapsed = recomputeQuestProgress(joint, prepared, {}, 20);
    expect(lapsed).toMatchObject({ revision: 2, completedObjectiveIds: [] });
    // Nothing changed, so the same object comes back although the time moved on.
    expect(recomputeQuestProgress(joint, lapsed, {}, 30)).toBe(lapsed);
    const used = recomputeQuestProgress(joint, lapsed, { [QUEST_FACT_KEYS.usefulWork]: true }, 40);
    expect(used.status).toBe("ready_to_conclude");
    // Useful work stays credited once its fact is gone, but the workspace does not, so the story
    // falls back from ready to accepted.
    const later = recomputeQuestProgress(joint, used, {}, 50);
    expect(later).toMatchObject({ status: "accepted", completedObjectiveIds: ["put-work-to-use"] });
    expect(objectiveStatuses(joint, later, {}).map(({ status }) => status)).toEqual([
      "available",
      "complete",
    ]);
  });
});

test("every story can be finished, and its texts are all there", () => {
  // The number 3 satisfies a bare fact and any threshold up to 3; a story that asks for more would
  // fail here.
  const facts = Object.fromEntries(Object.values(QUEST_FACT_KEYS).map((key) => [key, 3]));
  for (const definition of QUEST_DEFINITIONS) {
    let progress = acceptQuest(definition, facts, 1);
    for (const { id, credit, description } of definition.objectives) {
      expect(description).not.toBe("");
      if (credit.kind !== "choice") continue;
      const lead = credit.choices.find(({ leadQuestId }) => leadQuestId)?.leadQuestId;
      if (lead) expect(QUESTS_BY_ID.has(lead)).toBe(true);
      const action = { type: "choose", objectiveId: id, choiceId: credit.choices[0].id } as const;
      // Read anew for each objective, since an earlier choice in the same story may have raised
      // the revision.
      const revision = { expectedRevision: progress.revision };
      progress = applyQuestAction(definition, progress, { ...action, ...revision }, facts, 2).progress;
    }
    // The id stands on both sides only so that a failure names the story.
    expect([definition.id, progress.status]).toEqual([definition.id, "ready_to_conclude"]);
    expect(Object.values(definition).every((text) => text !== "")).toBe(true);
  }
});

/*
 * Turns the dragon roster and the finished territory quests into hint lists keyed by step id. Two
 * generators return pairs of key and candidates, which Object.fromEntries merges, a later pair
 * replacing an earlier one with the same key. Both run while the module loads, after the quests
 * they read have been built.
 */
import { STARTER_ISLAND_DRAGONS } from "../dragons/roster";
import { deepFreeze } from "../table";
import { DRAGON_TERRITORY_QUESTS } from "./dragon-stories";

/** An answer of the hint service: a model question with the words that a player may use, and what to say. */
export interface QuestHintCandidate {
  /**
   * Repeats from step to step: each track list has a territory entry, so it identifies a candidate
   * only within its list.
   */
  id: string;
  ask: string;
  hint: string;
}

/** By the id of the step that a player asks about. */
export const QUEST_HINT_CANDIDATES: Readonly<Record<string, readonly QuestHintCandidate[]>> = deepFreeze(
  Object.fromEntries([...dragonHints(), ...reflectionHints()]),
);

function dragonHints(): [string, QuestHintCandidate[]][] {
  return STARTER_ISLAND_DRAGONS.flatMap(({ name, slug, epithet, territory, behavior }) => {
    const area = territory.areaLabel;
    const spoor = behavior.spoorLabel.toLowerCase();
    const track = [
      {
        id: "territory",
        ask: `Where can I find ${name}? ${slug} ${epithet.toLowerCase()} area region search track`,
        hint: `Search ${area}. Look for ${spoor} and listen for distant calls across its roaming ground.`,
      },
      {
        id: "spoor",
        ask: `What signs does ${name} leave behind? ${slug} tracks spoor clues trail`,
        hint: `Inspect ${spoor} in ${area} to read which way ${name} moved recently.`,
      },
    ];
    const approach = {
      id: "behavior",
      ask: `How do I approach ${name} without spooking or provoking it? ${slug} calm interact approach`,
      hint: behavior.approachHint,
    };
    // These keys must match the step ids that territorySteps builds, such as track-siltcoil.
    return [
      [`track-${slug}`, track],
      [`approach-${slug}`, [approach]],
    ];
  });
}

/**
 * Reads finished quests instead of the roster, because the id of a closing step is written by
 * hand, as in record-siltcoil-tarn. Steps credited by facts are filtered out.
 */
function reflectionHints(): [string, QuestHintCandidate[]][] {
  return DRAGON_TERRITORY_QUESTS.flatMap(({ id, title, objectives }) =>
    objectives
      .filter(({ credit }) => credit.kind === "choice")
      .map((objective): [string, QuestHintCandidate[]] => [
        objective.id,
        [
          {
            id: "reflection",
            ask: `How do I finish ${title}? journal reflection choice conclude ${id}`,
            hint: `Open ${title} in your Quest Journal and choose your personal reflection to conclude the story.`,
          },
        ],
      ]),
  );
}

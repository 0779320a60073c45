/*
 * Joins the quests of both story modules into one frozen list and indexes that list by id.
 */
import { COVE_QUESTS } from "./cove";
import { DRAGON_TERRITORY_QUESTS, TIDEGLOW_QUEST } from "./dragon-stories";
import type { QuestDefinition } from "./types";

/** All stories, as the journal lists them. */
export const QUEST_DEFINITIONS: readonly QuestDefinition[] = Object.freeze([
  ...COVE_QUESTS,
  TIDEGLOW_QUEST,
  ...DRAGON_TERRITORY_QUESTS,
]);

/**
 * For a duplicate id the later definition would win.
 */
export const QUESTS_BY_ID: ReadonlyMap<string, QuestDefinition> = new Map(
  QUEST_DEFINITIONS.map((definition) => [definition.id, definition]),
);

/*
 * Joins the stories to the server: what a new player starts with, three commands and two routes.
 * The commands change the player's record, and both routes go through journalOf, which brings the
 * stored progress up to date before anything is answered.
 */
import { QuestHintBody } from "@brindova/protocol/rest/quests";
import type { QuestProgress } from "@brindova/rules/quests/progress";
import { withBody } from "../../api/routes";
import type { Subject } from "../../world/subject";
import { hintFor } from "./hints";
import { acceptStory, journalOf, observeShore, updateStory } from "./journal";

declare module "../../world/records" {
  interface PlayerRecord {
    stories: QuestProgress[];
  }
}

/** The stories that players read, follow and decide. */
export const STORIES: Subject = {
  // The facts read deeds and shoreObserved without a fallback, so both must exist from the start.
  newPlayer: () => ({ stories: [], deeds: [], shoreObserved: false }),
  commands: { QUEST_ACCEPT: acceptStory, QUEST_UPDATE: updateStory, QUEST_OBSERVE_SHORE: observeShore },
  routes: {
    "GET /v1/quests": ({ world, player }) => journalOf(world, player),
    "POST /v1/quests/hint": withBody(QuestHintBody, ({ world, player }, { questId, query }) =>
      hintFor(world, player, questId, query),
    ),
  },
};

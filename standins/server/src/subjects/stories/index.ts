import { QuestHintBody } from "@brindova/protocol/rest/quests";
import type { QuestProgress } from "@brindova/rules/quests/progress";
import { withBody } from "../../api/routes";
import type { Subject } from "../subject";
import { acceptStory, hintFor, journalOf, observeShore, updateStory } from "./journal";

declare module "../../world/records" {
  interface PlayerRecord {
    stories: QuestProgress[];
    /** The player has stood at the tide line and looked. */
    shoreObserved: boolean;
  }
}

/** The stories that players read, follow and decide. */
export const STORIES: Subject = {
  newPlayer: () => ({ stories: [], shoreObserved: false }),
  commands: { QUEST_ACCEPT: acceptStory, QUEST_UPDATE: updateStory, QUEST_OBSERVE_SHORE: observeShore },
  routes: {
    "GET /v1/quests": ({ world, player }) => journalOf(world, player),
    "POST /v1/quests/hint": withBody(QuestHintBody, ({ world, player }, { questId }) =>
      hintFor(world, player, questId),
    ),
  },
};

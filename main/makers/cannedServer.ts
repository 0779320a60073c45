/*
 * Holds fixed answers for a few REST paths and replaces `window.fetch`, so that the screens get
 * them without a server. The answers are built once on load, the group chat from the members in
 * the busy sample. A request goes through the replaced fetch to a lookup by path, and the function
 * handed back undoes the replacement.
 */
import { QUEST_DEFINITIONS } from "@brindova/content/quests/definitions";
import { DEFAULT_SOCIAL_SETTINGS } from "@brindova/protocol/constants";
import type { InvitationsDirectory } from "@brindova/protocol/rest/friends";
import type { GroupChatView } from "@brindova/protocol/rest/groups";
import { busySnapshot, uuid } from "@brindova/protocol/testing/snapshots";
import { acceptQuest } from "@brindova/rules/quests/progress";

/** What a game server would say to the screens over the makers' world. */

const person = (index: number, username: string, characterName: string) => ({
  accountId: uuid(150 + index),
  username,
  characterName,
});
const DIRECTORY: InvitationsDirectory = {
  friends: [
    {
      ...person(1, "mira_of_the_reeds", "Mira of the Reeds"),
      state: "accepted",
      online: true,
      canVisit: true,
      unreadCount: 3,
    },
    { ...person(2, "edda", "Edda"), state: "accepted", online: false, canVisit: false },
    { ...person(3, "jonas", "Jonas"), state: "pending", incoming: true, online: true, canVisit: false },
    { ...person(4, "tove_lanternkeeper", "Tove"), state: "pending", online: true, canVisit: false },
  ],
  invitations: [],
};

const { game: BUSY } = busySnapshot();
/**
 * The first member says the short line and each other member the long one, so the chat shows both
 * lengths if the crew has at least two.
 */
const GROUP_CHAT: GroupChatView = {
  audience: { groupId: BUSY.you.flotillaId ?? "", revision: "1", eligibleCount: 1, consented: true },
  messages: BUSY.flotillas[0].members.map(({ accountId, username, characterName }, index) => ({
    event_id: uuid(400 + index),
    sequence: index + 1,
    account_id: accountId,
    username,
    character_name: characterName ?? username,
    text: index ? "The tide is out, come and look for glass! I wait at the old pier." : "Over here",
    at: BUSY.now,
  })),
};

/** The story of the high-water bearing waits for the player's decision. */
const FACTS = { "npc.brinecrest-bluff.met": true, "npc.brinecrest-bluff.stage": 2 };

const ANSWERS: Record<string, unknown> = {
  "/v1/invitations": DIRECTORY,
  "/v1/social/preferences": DEFAULT_SOCIAL_SETTINGS,
  "/v1/groups/chat": GROUP_CHAT,
  "/v1/groups/open": { groups: [] },
  "/v1/quests": {
    accountId: busySnapshot().you_id,
    records: QUEST_DEFINITIONS.map((story) => acceptQuest(story, FACTS, 0)),
    facts: FACTS,
  },
};

/** Answers in the page: what is not known here is not there. */
export function answerInPage(): () => void {
  // Kept in a local name, because calling `window.fetch` from the replacement would call the
  // replacement itself without end.
  const { fetch } = window;
  window.fetch = async (input, init) => {
    // The base makes relative addresses work, and `pathname` drops the query: `/v1/quests?page=2`
    // is looked up as `/v1/quests`. Host and method play no part.
    const { pathname } = new URL(input instanceof Request ? input.url : input, location.href);
    if (!pathname.startsWith("/v1/")) return fetch(input, init);
    const isKnown = Object.hasOwn(ANSWERS, pathname);
    return isKnown ? Response.json(ANSWERS[pathname]) : Response.json({ code: "NOT_FOUND" }, { status: 404 });
  };
  // Puts back the fetch found at the call, so overlapping calls must be undone in reverse order.
  return () => {
    window.fetch = fetch;
  };
}

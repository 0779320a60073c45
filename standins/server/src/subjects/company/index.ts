/*
 * Brings three test characters into a world and lets them react once a second to whoever plays
 * there. Pushes sent to them only leave a mark in asked; the replies come later, when the next
 * round of answers runs. Invitations, friend requests, letters and charters are instead looked up
 * in the world in each round. What a test player remembers between rounds lives on its TestPlayer
 * object, so companyIn has to give back the same objects for the same world.
 */
import { randomBytes, randomUUID } from "node:crypto";
import type { Account } from "../../accounts/records";
import { guarded } from "../../world/guarded";
import { guildOf } from "../../world/guild";
import type { LivePlayer } from "../../world/players";
import type { Subject } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { groupOf } from "../crew/crews";
import { accept, invitationsTo } from "../crew/invitations";
import { changeFriendship } from "../friends/friendships";
import { cosign, leaveGuild } from "../guilds/membership";
import { agreeToGroupChat, groupViewFor, writeToGroup } from "../talk/groupTalk";
import { chatOf } from "../talk/index";
import { agreeWith, viewWith, writeTo } from "../talk/letters";

const PEOPLE = [
  { id: "7e570000-0000-4000-8000-000000000001", username: "test_ada", characterName: "Ada (test)" },
  { id: "7e570000-0000-4000-8000-000000000002", username: "test_bo", characterName: "Bo (test)" },
  { id: "7e570000-0000-4000-8000-000000000003", username: "test_cleo", characterName: "Cleo (test)" },
];

interface TestPlayer {
  player: LivePlayer;
  /** Where somebody spoke who has no answer yet. */
  asked: Set<"nearby" | "group">;
  /** The last charter that they were shown. */
  charterId?: string;
}

/** Among themselves they would never end. */
const isOneOfUs = (accountId: string | undefined) => PEOPLE.some(({ id }) => id === accountId);

/**
 * Whoever the world does not admit is left out, and the others still come.
 */
const companyIn = unsaved((world: World) => PEOPLE.flatMap((person) => bringIn(world, person) ?? []));

/** A tool for makers, no part of the game: company for somebody who is alone. */
export const COMPANY: Subject = {
  everySecond(world) {
    for (const someone of companyIn(world)) {
      for (const answer of ANSWERS) {
        guarded("A test player", () => answer(world, someone));
      }
    }
  },
};

function bringIn(world: World, person: (typeof PEOPLE)[number]): TestPlayer | undefined {
  const player = world.admit(accountOf(person));
  if (!player) return undefined;
  const asked: TestPlayer["asked"] = new Set();
  // Nearby talk from another test player is dropped here by its account id. A group push is noted
  // whoever caused it, so answerGroup has to look at the author itself.
  player.send = (push) => {
    if (push.type === "group_text_changed") asked.add("group");
    else if (push.type === "chat" && push.channel !== "group" && !isOneOfUs(push.account_id))
      asked.add("nearby");
  };
  return { player, asked };
}

/** No password opens it: what is kept was made from none. */
function accountOf(person: (typeof PEOPLE)[number]): Account {
  const password = { salt: randomBytes(16).toString("hex"), hash: randomBytes(32).toString("hex") };
  return {
    ...person,
    password,
    createdAt: Date.now(),
    characterId: "sailor",
    nearbyChat: true,
    affinity: "Gale",
    specialization: "Wayfinder",
  };
}

function acceptInvitation(world: World, { player }: TestPlayer): void {
  // At most one invitation is accepted in a round, the last in the list.
  const invitation = invitationsTo(world, player.account.id).at(-1);
  if (invitation) accept(world, player, { invite_id: invitation.id });
}

function acceptFriends(world: World, { player }: TestPlayer): void {
  const { id } = player.account;
  // The loop runs over a copy, so accepting a friend may change the list without disturbing it.
  for (const { from, to, accepted } of [...world.record.friendships]) {
    if (to !== id || accepted) continue;
    changeFriendship(world, player, { account_id: from, action: "accept" });
    agreeWith(world, player, from, true);
  }
}

function answerLetters(world: World, { player }: TestPlayer): void {
  const { id } = player.account;
  const unread = world.record.letters.filter(({ to, read }) => to === id && !read);
  // Letters are marked before any reply goes out, so a reply that fails is not tried again every
  // second. Three letters from one sender get one reply.
  for (const letter of unread) letter.read = true;
  for (const from of new Set(unread.map((letter) => letter.from))) {
    const { revision } = viewWith(world, player, from).audience;
    writeTo(world, player, from, lineFor(revision, "Thank you for your letter!"));
  }
}

function answerAloud(world: World, { player, asked }: TestPlayer): void {
  // Deleting tells whether the mark was there and clears it in the same step. Several calls
  // between two rounds therefore get one answer.
  if (!asked.delete("nearby")) return;
  const { revision } = chatOf(world).viewFor(player).audience;
  chatOf(world).say(player, lineFor(revision, "Ahoy! I can hear you."));
}

function answerGroup(world: World, { player, asked }: TestPlayer): void {
  // Agreeing does not wait for a message, so it comes before the check of the mark.
  if (groupOf(world, player) && !player.record.groupChat) agreeToGroupChat(world, player, true);
  if (!asked.delete("group")) return;
  const { audience, messages } = groupViewFor(world, player);
  // When somebody writes to the group, the first test player answers; the next one finds that
  // answer as the last message and stays silent. Without this their own lines would keep them
  // talking.
  if (!messages.length || isOneOfUs(messages.at(-1)?.account_id)) return;
  writeToGroup(world, player, lineFor(audience.revision, "I am with you."));
}

/** A charter that still needs names gets theirs, whatever guild they were in. */
function signCharter(world: World, someone: TestPlayer): void {
  const { player, charterId } = someone;
  const charter = Object.values(world.record.guilds).find(({ status }) => status === "forming");
  const own = guildOf(world, player.record);
  if (!charter || charter === own || charter.id === charterId) return;
  // Whatever stands in the way now does so the next time too.
  someone.charterId = charter.id;
  if (own) leaveGuild(world, own, player);
  cosign(world, player, charter.id);
}

/**
 * The order counts within a round: an invitation is accepted before answerGroup looks for a group.
 */
const ANSWERS = [acceptInvitation, acceptFriends, answerLetters, answerAloud, answerGroup, signCharter];

const lineFor = (audience_revision: string, text: string) => ({
  intent_id: randomUUID(),
  audience_revision,
  text,
});

import { randomBytes, randomUUID } from "node:crypto";
import type { Account } from "../../accounts/records";
import { guarded } from "../../world/guarded";
import type { LivePlayer } from "../../world/players";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { accept, invitationsTo } from "../crew/invitations";
import { changeFriendship } from "../friends/friendships";
import type { Subject } from "../subject";
import { chatOf } from "../talk/index";
import { agreeWith, viewWith, writeTo } from "../talk/letters";

const PEOPLE = [
  { id: "7e570000-0000-4000-8000-000000000001", username: "test_ada", characterName: "Ada (test)" },
  { id: "7e570000-0000-4000-8000-000000000002", username: "test_bo", characterName: "Bo (test)" },
  { id: "7e570000-0000-4000-8000-000000000003", username: "test_cleo", characterName: "Cleo (test)" },
];

interface TestPlayer {
  player: LivePlayer;
  /** Somebody spoke nearby and has no answer yet. */
  isAsked: boolean;
}

const companyIn = unsaved((world: World) => PEOPLE.flatMap((person) => bringIn(world, person) ?? []));

/** A tool for makers, no part of the game: company for somebody who is alone. */
export const COMPANY: Subject = {
  everySecond(world) {
    for (const someone of companyIn(world)) {
      for (const answer of [acceptInvitation, acceptFriends, answerLetters, answerAloud]) {
        guarded("A test player", () => answer(world, someone));
      }
    }
  },
};

function bringIn(world: World, person: (typeof PEOPLE)[number]): TestPlayer | undefined {
  const player = world.admit(accountOf(person));
  if (!player) return undefined;
  const someone = { player, isAsked: false };
  player.send = (push) => {
    if (push.type !== "chat" || push.channel === "group") return;
    // Among themselves they would never end.
    if (!PEOPLE.some(({ id }) => id === push.account_id)) someone.isAsked = true;
  };
  return someone;
}

/** No password opens it: what is kept was made from none. */
function accountOf(person: (typeof PEOPLE)[number]): Account {
  const password = { salt: randomBytes(16).toString("hex"), hash: randomBytes(32).toString("hex") };
  return {
    ...person,
    ...{ password, createdAt: Date.now(), characterId: "sailor", nearbyChat: true },
    ...{ affinity: "Gale", specialization: "Wayfinder" },
  };
}

function acceptInvitation(world: World, { player }: TestPlayer): void {
  const invitation = invitationsTo(world, player.account.id).at(-1);
  if (invitation) accept(world, player, { invite_id: invitation.id });
}

function acceptFriends(world: World, { player }: TestPlayer): void {
  const { id } = player.account;
  for (const { from, to, accepted } of [...world.record.friendships]) {
    if (to !== id || accepted) continue;
    changeFriendship(world, player, { account_id: from, action: "accept" });
    agreeWith(world, player, from, true);
  }
}

function answerLetters(world: World, { player }: TestPlayer): void {
  const { id } = player.account;
  const unread = world.record.letters.filter(({ to, read }) => to === id && !read);
  for (const letter of unread) letter.read = true;
  for (const from of new Set(unread.map((letter) => letter.from))) {
    const { revision } = viewWith(world, player, from).audience;
    writeTo(world, player, from, lineFor(revision, "Thank you for your letter!"));
  }
}

function answerAloud(world: World, someone: TestPlayer): void {
  if (!someone.isAsked) return;
  someone.isAsked = false;
  const { revision } = chatOf(world).viewFor(someone.player).audience;
  chatOf(world).say(someone.player, lineFor(revision, "Ahoy! I can hear you."));
}

const lineFor = (audience_revision: string, text: string) => ({
  ...{ intent_id: randomUUID(), audience_revision, text },
});

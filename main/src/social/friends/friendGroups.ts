import type { FriendEntry } from "@brindova/protocol/rest/friends";

/** Whoever has just agreed to what the player asked. */
export function newFriend(
  before: readonly FriendEntry[],
  now: readonly FriendEntry[],
): FriendEntry | undefined {
  const asked = new Set(friendGroups(before).sent.map(({ accountId }) => accountId));
  return friendGroups(now).friends.find(({ accountId }) => asked.has(accountId));
}

/** Whoever has just asked the player. */
export function newRequest(
  before: readonly FriendEntry[],
  now: readonly FriendEntry[],
): FriendEntry | undefined {
  const known = new Set(before.map(({ accountId }) => accountId));
  return friendGroups(now).incoming.find(({ accountId }) => !known.has(accountId));
}

/** Those who ask the player no longer, whatever the answer was. */
export function endedRequests(
  before: readonly FriendEntry[],
  now: readonly FriendEntry[],
): readonly FriendEntry[] {
  const asking = new Set(friendGroups(now).incoming.map(({ accountId }) => accountId));
  return friendGroups(before).incoming.filter(({ accountId }) => !asking.has(accountId));
}

export function friendGroups(entries: readonly FriendEntry[]) {
  const friends = entries.filter(({ state }) => state === "accepted");
  const requests = entries.filter(({ state }) => state === "pending");
  return {
    friends,
    incoming: requests.filter(({ incoming }) => incoming),
    sent: requests.filter(({ incoming }) => !incoming),
    online: friends.filter(({ online }) => online).length,
  };
}

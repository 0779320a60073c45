import type { FriendEntry } from "@brindova/protocol/rest/friends";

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

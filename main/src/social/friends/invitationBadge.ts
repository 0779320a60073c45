/** What waits for the player's answer. The badge asks the server itself, unless an open directory does. */

export interface InvitationDirectory {
  invitations: readonly { direction: "outgoing" | "incoming"; state: string }[];
  friends: readonly { incoming?: boolean; state: string }[];
}

let pauses = 0;
const listeners = new Set<(count: number) => void>();

/** Whether the player is the one to take the next step towards a meeting. */
export function isPlayersTurn({ direction, state }: InvitationDirectory["invitations"][number]): boolean {
  return state === (direction === "outgoing" ? "requested" : "approved");
}

export function invitationBadgeCount({ invitations, friends }: InvitationDirectory): number {
  return (
    invitations.filter(isPlayersTurn).length +
    friends.filter(({ incoming, state }) => incoming && state === "pending").length
  );
}

export function pauseInvitationPolling(on: boolean): void {
  pauses = Math.max(0, pauses + (on ? 1 : -1));
}

export function isInvitationPollingPaused(): boolean {
  return pauses > 0;
}

export function publishInvitationCount(directory: InvitationDirectory): void {
  const count = invitationBadgeCount(directory);
  for (const listener of listeners) listener(count);
}

export function onInvitationCount(listener: (count: number) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

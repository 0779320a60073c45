import { messageOf } from "../../network/messageOf";
import { blockAccount, updateFriendship, visitExplorer } from "../../network/social";
import { nameOf } from "../scene/nameOf";
import { ownCrew } from "../scene/place";
import type { Shell } from "./shell";

/** What one can do about another player, from wherever they are shown. */

type Notices = Pick<Shell, "notices">;

/** Travels to them. `arrived` runs only when that worked; what the server says is shown either way. */
export async function visitPeer({ notices }: Notices, accountId: string, arrived: () => void): Promise<void> {
  try {
    const { message, data } = await visitExplorer(accountId);
    arrived();
    if (message) tellAnswer({ notices }, message, data);
  } catch (failure) {
    notices.notify(messageOf(failure, "Could not travel to explorer."));
  }
}

/** An answer about somebody who can be met only in the same Group stays until the player invites them or dismisses it. */
export function tellAnswer({ notices }: Notices, text: string, data: Record<string, unknown> = {}): void {
  const { invite_id: accountId, invite_name: name } = data;
  if (typeof accountId !== "string" || typeof name !== "string") notices.notify(text);
  else notices.ask({ text, about: "invite", accountId, name });
}

/**
 * Nobody can undo a block: asks first where it would end a friendship. Where rows move while one aims, it asks for a
 * `stranger` too, by the name that stood there.
 */
export function askToBlock(
  { store }: Pick<Shell, "store">,
  accountId: string,
  block: () => void,
  stranger?: string,
): void {
  const friend = store.get().friends.find((one) => one.accountId === accountId && one.state === "accepted");
  if (friend) store.set({ blocking: { name: nameOf(friend), block } });
  else if (stranger !== undefined) store.set({ blocking: { name: stranger, isStranger: true, block } });
  else block();
}

/** A Group outlasts a block: whoever is in one with them is told. */
export async function blockContact({ store }: Pick<Shell, "store">, accountId: string): Promise<void> {
  await blockAccount(accountId);
  const { snapshot } = store.get();
  const mate = snapshot && ownCrew(snapshot.game)?.members.find((member) => member.accountId === accountId);
  if (mate) store.set({ blockedMate: nameOf(mate) });
}

export function blockPeer(shell: Pick<Shell, "notices" | "store">, accountId: string): void {
  const { notices } = shell;
  askToBlock(shell, accountId, () => {
    blockContact(shell, accountId).then(
      () => notices.notify("Contact blocked. You can continue safely."),
      (failure: unknown) => notices.notify(messageOf(failure, "Please try again.")),
    );
  });
}

export async function askForFriendship(
  { notices, social }: Pick<Shell, "notices" | "social">,
  accountId: string,
  name: string,
): Promise<void> {
  try {
    await updateFriendship(accountId, "request");
    await social.refreshFriends(true);
    notices.notify(`Friend request sent to ${name}.`);
  } catch (failure) {
    notices.notify(messageOf(failure, "Could not send friend request."));
  }
}

import { blockAccount, updateFriendship, visitExplorer } from "../../network/social";
import type { Shell } from "./shell";

/** What one can do about another player, from wherever they are shown. */

type Notices = Pick<Shell, "notices">;

/** Travels to them. `arrived` runs only when that worked; what the server says is shown either way. */
export async function visitPeer({ notices }: Notices, accountId: string, arrived: () => void): Promise<void> {
  try {
    const { message } = await visitExplorer(accountId);
    arrived();
    if (message) notices.notify(message);
  } catch (failure) {
    notices.notify(textOf(failure) || "Could not travel to explorer.");
  }
}

export async function blockPeer({ notices }: Notices, accountId: string): Promise<void> {
  try {
    await blockAccount(accountId);
    notices.notify("Contact blocked. You can continue safely.");
  } catch (failure) {
    notices.notify(textOf(failure) || "Please try again.");
  }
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
    notices.notify(textOf(failure) || "Could not send friend request.");
  }
}

function textOf(failure: unknown): string {
  return failure instanceof Error ? failure.message : "";
}

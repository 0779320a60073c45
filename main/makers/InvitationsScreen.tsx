/*
 * Shows the friends dialog with three made-up friends, a welcome bonus under way and a row for
 * each kind of invitation. The rows come from crossing two directions with the five STATES, plus
 * one whose time has run out. Nothing is sent: the buttons get an empty function, and the store is
 * a fresh one made for this screen.
 */
import type { FriendEntry, Invitation } from "@brindova/protocol/rest/friends";
import { useState } from "react";
import { createShellStore, freshShellState, ShellStoreContext } from "../src/harbour/shell/store";
import { FriendActions } from "../src/social/friends/FriendActions";
import { FriendRow } from "../src/social/friends/FriendRow";
import { InvitationRow } from "../src/social/friends/InvitationRow";
import { WelcomeBonus } from "../src/social/friends/WelcomeBonus";
import { Dialog } from "../src/ui/Dialog";
import "../src/social/friends/friends.css";
import "../src/social/side-panel.css";

const DAY_MS = 86_400_000;
/**
 * The order counts: the expired sample below is picked by its index. `as const` keeps the literal
 * types that an Invitation needs.
 */
const STATES = ["open", "claimed", "requested", "approved", "met"] as const;
const nothing = () => {};

/**
 * The username doubles as the account id, which is also the React key of the row, so usernames
 * must differ.
 */
const friend = (username: string, change: Partial<FriendEntry>): FriendEntry => ({
  accountId: username,
  username,
  state: "accepted",
  online: true,
  canVisit: false,
  ...change,
});
const FRIENDS = [
  friend("mira_of_the_reeds", { characterName: "Mira of the Reeds", canVisit: true, unreadCount: 3 }),
  friend("jonas", { presence: "dnd" }),
  friend("edda", { online: false }),
];

/** Friends, and what both sides see of an invitation in each of its states. */
export function InvitationsScreen() {
  // Made in the initializer so that later renders keep the same store.
  const [store] = useState(() => createShellStore(freshShellState()));
  const now = Date.now();
  const expiresAt = new Date(now + 3 * DAY_MS).toISOString();
  // Gives ten entries, outgoing at 0 to 4 and incoming at 5 to 9, with ids such as `incoming-met`.
  // An open invitation carries no account, since nobody has taken it up yet.
  const invitations = (["outgoing", "incoming"] as const).flatMap((direction): Invitation[] =>
    STATES.map((state) => ({
      id: `${direction}-${state}`,
      direction,
      state,
      expiresAt,
      ...(state !== "open" && { accountId: "jonas", username: "jonas" }),
    })),
  );
  // Index 1 is `outgoing-claimed`. Its deadline equals `now` to the millisecond, so no time is
  // left. It needs an id of its own because the list uses ids as keys.
  const expired = { ...invitations[1], id: "expired", expiresAt: new Date(now).toISOString() };
  const deadline = new Intl.DateTimeFormat(undefined, { dateStyle: "medium", timeStyle: "short" });
  const rows = { now, deadline, busy: false, introduced: true, alreadyFriends: false };
  const verbs = { write: nothing, mail: nothing, meet: nothing, block: nothing, remove: nothing };
  return (
    <ShellStoreContext value={store}>
      <Dialog title="Friends" className="side-panel friends" onClose={nothing}>
        <ul className="hud-list">
          {FRIENDS.map((entry) => (
            <FriendRow key={entry.accountId} friend={entry} about="Online">
              <FriendActions friend={entry} introduced isBusy={false} {...verbs} />
            </FriendRow>
          ))}
        </ul>
        <WelcomeBonus state="pending" activeMs={130_000} requiredMs={300_000} />
        <ul className="hud-list">
          {[...invitations, expired].map((invite) => (
            <InvitationRow
              key={invite.id}
              invite={invite}
              {...rows}
              onAction={nothing}
              onStayFriends={nothing}
            />
          ))}
        </ul>
      </Dialog>
    </ShellStoreContext>
  );
}

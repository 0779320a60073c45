/*
 * Shows the friend list of the shell store, split into requests, friends and sent requests, with a
 * field to add somebody and the invitations below. Opening it asks for a fresh list, and each
 * change of the store's list is compared with the one before to announce a new friend or request.
 * Actions here and in the invitation panel share one busy flag and one status line. Removing a
 * friend first passes through a question.
 */
import { LONGEST_ADDRESS, SHORTEST_ADDRESS } from "@brindova/protocol/constants";
import type { FriendEntry } from "@brindova/protocol/rest/friends";
import { useEffect, useRef, useState } from "react";
import { nameOf } from "../../harbour/scene/nameOf";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useGame } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { Dialog } from "../../ui/Dialog";
import { HudButton } from "../../ui/HudButton";
import { AnswerLine } from "../../ui/StatusLine";
import { ChatActionDialog } from "../chat/ChatActionDialog";
import { AddForm } from "./AddForm";
import { FriendActions } from "./FriendActions";
import { FriendRow } from "./FriendRow";
import { friendGroups, newFriend, newRequest } from "./friendGroups";
import { InvitationPanel } from "./InvitationPanel";
import { presenceOf } from "./presence";
import { nowFriends, useFriendActions } from "./useFriendActions";
import "../side-panel.css";
import "./friends.css";
import { KeptList } from "../../ui/KeptList";

interface FriendsDrawerProps {
  close(): void;
  /**
   * May be left out. Pressing Message then has no effect.
   */
  writeTo?(friendId: string): void;
}

/** The player's friends, who wants to be one, and ways to find more. */
export default function FriendsDrawer({ close, writeTo }: FriendsDrawerProps) {
  const { t } = useI18n();
  const shell = useShellServices();
  const { social, account } = shell;
  // The whole list, with requests in both directions. The announcements and the invitation panel
  // use it unsplit.
  const entries = useShell((state) => state.friends);
  const { friends, incoming, sent, online } = friendGroups(entries);
  const { size: blocked } = social.hidden;
  const { you } = useGame();
  // Either one is enough: a player in the open world counts as introduced even with the tutorial
  // incomplete.
  const introduced = Boolean(you.openWorld || you.tutorial.complete);
  const [name, setName] = useState("");
  // What is not named here stays together in actions. That also keeps its add apart from the add
  // below, which wraps it.
  const { isBusy, status, setStatus, revision, readAnew, run, ...actions } = useFriendActions(close);
  // The list from the store is on show until this answers. The void keeps the promise from being
  // returned to React as a clean-up.
  useEffect(() => void social.refreshFriends(), [social]);
  // The friend whose removal is being asked about, or null while no question is open.
  const [leaving, askToRemove] = useState<FriendEntry | null>(null);
  // Starts with the list as it was at opening, so that those already in it are not announced. It
  // is a ref because remembering the list needs no new render.
  const known = useRef(entries);
  useEffect(() => {
    const friend = newFriend(known.current, entries);
    const request = newRequest(known.current, entries);
    // Moved on before anything is announced. When the effect runs again only because t has
    // changed, both lists are the same and nobody is announced twice.
    known.current = entries;
    // The status line holds one text. If a change brings both a new friend and a new request, the
    // friend is told of and the request is not.
    if (friend) setStatus(nowFriends(t, nameOf(friend)));
    else if (request)
      setStatus(t("friends.asksYou", { name: nameOf(request) }, "{{name}} wants to be friends"));
  }, [entries, setStatus, t]);

  // The name goes out trimmed, but the field is compared untrimmed: with " ann " typed, "ann" is
  // sent, and the callback empties the field only if it still reads " ann ". A name begun in the
  // meantime stays.
  const add = () => actions.add(name.trim(), () => setName((typed) => (typed === name ? "" : typed)));
  // Stands before the number of all friends: 2 of 5 online reads "2 online / 5".
  const onlineCount = t("hud.onlineCount", { count: online }, "{{count}} online");
  return (
    <Dialog
      icon="crew"
      title={t("hud.friends", {}, "Friends")}
      closeLabel={t("friends.close", {}, "Close friends")}
      className="side-panel friends"
      modal={false}
      onClose={close}
    >
      <p>{`${onlineCount} / ${friends.length}`}</p>
      <AnswerLine onClose={() => setStatus("")}>{status}</AnswerLine>
      <AddForm
        value={name}
        maxLength={LONGEST_ADDRESS}
        label={t("friends.addAria", {}, "Add friend by username")}
        placeholder={t("friends.addPlaceholder", {}, "Add friend by @username…")}
        icon="add"
        button={t("friends.add", {}, "Add")}
        disabled={isBusy || name.trim().length < SHORTEST_ADDRESS}
        onChange={setName}
        onSubmit={add}
      />

      <KeptList
        blocked={blocked}
        heading={`${t("friends.requests", {}, "Friend requests")} (${incoming.length})`}
        className="hud-list"
      >
        {incoming.map((friend) => (
          <FriendRow
            key={friend.accountId}
            friend={friend}
            about={t("friends.wantsFriends", {}, "wants to be friends")}
          >
            <HudButton
              look="primary"
              disabled={isBusy}
              onPress={() => actions.change(friend, "accept", nowFriends(t, nameOf(friend)))}
            >
              {t("guild.accept", {}, "Accept")}
            </HudButton>
            <HudButton
              disabled={isBusy}
              onPress={() =>
                actions.change(friend, "decline", t("friends.requestDeclined", {}, "Request declined."))
              }
            >
              {t("guild.decline", {}, "Decline")}
            </HudButton>
          </FriendRow>
        ))}
      </KeptList>

      <h3>{`${t("friends.yourFriends", {}, "Your friends")} (${online} / ${friends.length})`}</h3>
      <KeptList blocked={blocked} className="hud-list">
        {friends.map((friend) => (
          <FriendRow key={friend.accountId} friend={friend} about={presenceOf(t, friend)}>
            <FriendActions
              friend={friend}
              introduced={introduced}
              isBusy={isBusy}
              write={() => writeTo?.(friend.accountId)}
              mail={() => actions.mail(friend)}
              meet={() => actions.meet(friend)}
              block={() => actions.block(friend)}
              remove={() => askToRemove(friend)}
            />
          </FriendRow>
        ))}
      </KeptList>
      {friends.length === 0 && (
        <p>
          {t(
            "friends.empty",
            {},
            "No friends yet. Add someone by @username above or create an invite link below.",
          )}
        </p>
      )}

      <KeptList
        blocked={blocked}
        heading={t("friends.sentRequests", {}, "Sent requests")}
        className="hud-list"
      >
        {sent.map((friend) => (
          <FriendRow key={friend.accountId} friend={friend} about={t("friends.pending", {}, "pending")}>
            <HudButton
              disabled={isBusy}
              onPress={() =>
                actions.change(
                  friend,
                  "cancel",
                  t("friends.requestCancelled", {}, "Friend request cancelled."),
                )
              }
            >
              {t("common.cancel", {}, "Cancel")}
            </HudButton>
          </FriendRow>
        ))}
      </KeptList>

      <InvitationPanel
        username={account.username}
        introduced={introduced}
        revision={revision}
        friends={entries}
        busy={isBusy}
        runAction={run}
        setStatusMsg={setStatus}
        onRefreshFriends={readAnew}
        onSignOut={shell.signOut}
      />
      {leaving && (
        <ChatActionDialog
          title={t("friends.removeAsk", { name: nameOf(leaving) }, "End your friendship with {{name}}?")}
          actions={[
            {
              label: t("friends.remove", {}, "Remove friend"),
              icon: "crew",
              disabled: isBusy,
              // Uses the friend of this render, so the removal keeps its target even when close
              // has set leaving to null.
              run: () =>
                actions.change(
                  leaving,
                  "remove",
                  t("friends.removed", { name: nameOf(leaving) }, "Removed {{name}}."),
                ),
            },
            { label: t("common.cancel", {}, "Cancel"), icon: "back", run: () => {} },
          ]}
          close={() => askToRemove(null)}
        />
      )}
    </Dialog>
  );
}

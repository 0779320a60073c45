import type { FriendEntry, FriendshipAction } from "@brindova/protocol/rest/friends";
import { useState } from "react";
import { nameOf } from "../../harbour/scene/nameOf";
import { sendMailTo } from "../../harbour/shell/mail";
import { askToBlock, blockContact } from "../../harbour/shell/people";
import { useShellServices } from "../../harbour/shell/shell";
import { type Translate, useI18n } from "../../i18n";
import { messageOf } from "../../network/messageOf";
import { askToMeet, requestFriendByUsername, updateFriendship, visitExplorer } from "../../network/social";
import { useActions } from "../../ui/useActions";

/** What one can do about a friend or a request. `close` closes the list, where that leads away from it. */
export function useFriendActions(close: () => void) {
  const { t } = useI18n();
  const shell = useShellServices();
  const [revision, setRevision] = useState(0);
  const readAnew = () => shell.social.refreshFriends(true);
  const { isBusy, status, setStatus, run } = useActions(
    (failure) => messageOf(failure, t("friends.actionFailed", {}, "Action failed. Try again.")),
    async () => {
      await readAnew();
      setRevision((last) => last + 1);
    },
  );

  const add = (address: string, onSent: () => void) =>
    run(async () => {
      const { status: state, character_name, username } = await requestFriendByUsername(address);
      onSent();
      const name = `${character_name} (@${username})`;
      return state === "accepted"
        ? nowFriends(t, name)
        : t("social.friendRequestSent", { name }, "Friend request sent to {{name}}.");
    });
  const change = ({ accountId, requestId }: FriendEntry, action: FriendshipAction, done: string) =>
    run(async () => {
      await updateFriendship(accountId, action, requestId);
      return done;
    });
  const block = ({ accountId }: FriendEntry) =>
    askToBlock(shell, accountId, () =>
      run(async () => {
        await blockContact(shell, accountId);
        return t("social.contactBlocked", {}, "Contact blocked.");
      }),
    );
  const meet = (friend: FriendEntry) =>
    run(async () => {
      if (!friend.canVisit) {
        await askToMeet(friend.accountId);
        return t("friends.meetingAsked", { name: nameOf(friend) }, "Meeting request sent to {{name}}.");
      }
      const { message } = await visitExplorer(friend.accountId);
      close();
      if (message) shell.notices.notify(message);
      return "";
    });
  const mail = ({ username }: FriendEntry) => {
    close();
    sendMailTo(shell, username, "letter");
  };
  /** `revision` counts what was done. */
  return { isBusy, status, setStatus, revision, readAnew, run, add, change, block, meet, mail };
}

export function nowFriends(t: Translate, name: string): string {
  return t("friends.nowFriends", { name }, "You and {{name}} are now friends!");
}

/*
 * Shows what somebody asks of the player, with one button that acts on it and one that dismisses
 * it. The question lives in the shell store as asked; QuestionToast decides whether its text is
 * visible, and AnswerPerson picks the button's label and, on a press, has answer() do the step for
 * that kind of question. Only when that step ends without an error is the question handed back as
 * answered. On a failure it stays, so the player can press again.
 */
import { useState } from "react";
import { gatedSend } from "../harbour/shell/commands";
import { askForFriendship, visitPeer } from "../harbour/shell/people";
import { type Shell, useShellServices } from "../harbour/shell/shell";
import { type Asked, type Question, useShell } from "../harbour/shell/store";
import { openPanel } from "../harbour/shell/view";
import { usePending } from "../harbour/shell/world";
import { type Translate, useI18n } from "../i18n";
import { messageOf } from "../network/messageOf";
import { changeInvitation, fetchFriendsDirectory } from "../network/social";
import { isPlayersTurn } from "../social/friends/invitationBadge";
import { mayCome } from "../social/friends/invitationSteps";
import { HudButton } from "../ui/HudButton";
import { NewsLine } from "../ui/StatusLine";
import { useUntilSeen } from "../ui/useUntilSeen";

/** Somebody waits for the player. Other news come and go beside it, and neither move it nor take it away. */
export function QuestionToast({ isFree }: { isFree: boolean }) {
  const { t } = useI18n();
  const { notices } = useShellServices();
  // The selector returns plain text, empty for nothing to show. With the chat open, a "rally"
  // question still appears, while a "letters" one is held back until nothing is open.
  const text = useShell(({ asked, open }) => {
    // Beside the open chat nobody is asked to open it.
    const isShown = isFree || (open.chat && asked && !opensChat(asked));
    return (isShown && asked?.text) || "";
  });
  // The wrapper and its NewsLine stay mounted when the text is empty; only the buttons come and
  // go.
  return (
    <div className={text ? "hud-toast hud-question unasked" : "visually-hidden"}>
      <NewsLine>{text}</NewsLine>
      {text && (
        <>
          <AnswerPerson />
          <HudButton
            icon="close"
            look="quiet"
            aria-label={t("social.dismissNotice", {}, "Dismiss notice")}
            onPress={notices.dismissQuestion}
          />
        </>
      )}
    </div>
  );
}

/** Beside what somebody asks: the one button that brings the two together. */
export function AnswerPerson() {
  const { t } = useI18n();
  const shell = useShellServices();
  const asked = useShell((state) => state.asked);
  const isFriend = useShell(({ friends }) => friends.some(({ accountId }) => accountId === asked?.accountId));
  const [isPending, setPending] = useState(false);
  const isBusy = usePending();
  // The next step with the same person takes its place.
  const isUnread = useUntilSeen(false, asked?.text);
  // Once the two are friends, "befriend" has nothing left to do, so the button goes even if the
  // question still stands. The check comes after the hooks, which have to run on every render.
  if (!asked || (asked.about === "befriend" && isFriend)) return null;
  const { about } = asked;
  const press = async () => {
    setPending(true);
    try {
      await answer(shell, t, asked);
      shell.notices.answered(asked);
    } catch (failure) {
      const failed = t("social.contactActionError", {}, "Could not update this contact. Try again.");
      shell.notices.notify(messageOf(failure, failed));
    } finally {
      setPending(false);
    }
  };
  // An invitation is a command, and only one can be on its way.
  const mustWait = isPending || isUnread || (about === "invite" && isBusy);
  return (
    <HudButton look="primary" className="hud-answer" pending={mustWait} onPress={press}>
      {answerLabel(t, about)}
    </HudButton>
  );
}

/**
 * These kinds have to match the cases in answer() that open the chat tab.
 */
const opensChat = ({ about }: Asked) => ["talk", "group", "letters", "project"].includes(about);

/**
 * The kinds that merely open a panel share the label "Answer"; the others name what the press
 * does.
 */
function answerLabel(t: Translate, about: Question): string {
  switch (about) {
    case "approve":
      return t("invite.approveMeeting", {}, "Approve meeting");
    case "join":
      return t("invite.meetFriend", {}, "Meet friend");
    case "befriend":
      return t("invite.stayFriends", {}, "Stay friends");
    case "talk":
    case "group":
    case "letters":
    case "friendship":
    case "project":
      return t("hud.answerFriend", {}, "Answer");
    case "rally":
      return t("social.visit", {}, "Visit");
    case "invite":
      return t("guild.invite", {}, "Invite");
  }
}

/**
 * Throwing is how a step reports failure to press. A new kind of question without a case here
 * would do nothing and still count as answered.
 */
async function answer(shell: Shell, t: Translate, { about, accountId, name }: Asked): Promise<void> {
  const { notices } = shell;
  switch (about) {
    // The rules stand there, and the player can agree to them.
    case "talk":
      return openPanel(shell, { tab: "chat", talk: "nearby" });
    case "letters":
      return openPanel(shell, { tab: "chat", friendId: accountId });
    case "group":
      return openPanel(shell, { tab: "chat", talk: "group" });
    case "approve":
    case "join": {
      const { invitations } = await fetchFriendsDirectory();
      // The directory is fetched at the press, since the invitation may have changed after the
      // question appeared. If none awaits the player's move, the friends tab opens instead.
      const invitation = invitations.find((one) => one.accountId === accountId && isPlayersTurn(one));
      if (!invitation) return openPanel(shell, { tab: "friends" });
      await changeInvitation(invitation.id, about);
      if (about === "approve") notices.notify(mayCome(t, name));
      return;
    }
    case "befriend":
      return askForFriendship(shell, accountId, name);
    case "friendship":
      return openPanel(shell, { tab: "friends" });
    case "project":
      return openPanel(shell, { tab: "chat", talk: "projects" });
    case "rally":
      return visitPeer(shell, accountId, () => {});
    // This case doesn't wait for an outcome, so the question counts as answered once the command
    // is handed over.
    case "invite":
      gatedSend(shell, "DOCK_INVITE", { account_id: accountId });
  }
}

/*
 * Draws one member of a Group with portrait, name and whereabouts, and, for everybody but the
 * player, the buttons that act on that person. The row compares account ids to learn who is the
 * player and who leads, and hands the outcome down as canTrack and canLead. Connection, roster and
 * leadership then decide which buttons can be used. Handing over leadership is the one action that
 * first goes through a dialog.
 */
import type { CrewMember } from "@brindova/protocol/gameState";
import { useState } from "react";
import { nameOf } from "../../harbour/scene/nameOf";
import { sendMailTo } from "../../harbour/shell/mail";
import { visitPeer } from "../../harbour/shell/people";
import { type ExplorerRosterEntry, isTracking } from "../../harbour/shell/roster";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { guideTo } from "../../harbour/shell/view";
import { useGame, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { personId } from "../../scene/personId";
import { HudButton, RowSubject } from "../../ui/HudButton";
import { KeptRoom } from "../../ui/KeptRoom";
import { Pieces } from "../../ui/Pieces";
import { ChatActionDialog } from "../chat/ChatActionDialog";
import { AddFriendButton } from "../friends/AddFriendButton";
import { PersonPortrait } from "../PersonPortrait";
import { whereabouts } from "./groups";

interface MemberRowProps {
  /**
   * The member's own connected flag decides between online and offline, whether or not the roster
   * has an entry.
   */
  member: CrewMember;
  /** The same person on the list of those online. */
  seen: ExplorerRosterEntry | undefined;
  /**
   * Compared with the member for the star, and with the player for the right to lead.
   */
  captainId: string;
  /**
   * Called by visiting and mailing, which lead away from the list; the other buttons leave it
   * open.
   */
  close(): void;
}

/**
 * The name's id, member- and the account id, is repeated as the value of RowSubject around the
 * buttons. Both must change together, or the buttons lose the name they refer to.
 */
export function MemberRow({ member, seen, captainId, close }: MemberRowProps) {
  const { t } = useI18n();
  const { you } = useGame();
  const { accountId, username } = member;
  const isYou = accountId === you.id;
  // In the markup a false becomes undefined, which makes React leave data-leader out; a plain
  // false would be written as the text "false" and still match a selector for the attribute.
  const isLeader = accountId === captainId;
  return (
    <li data-leader={isLeader || undefined}>
      <PersonPortrait accountId={accountId} isOnline={member.connected} />
      <span>
        <b
          dir="auto"
          id={`member-${accountId}`}
        >{`${isLeader ? "★ " : ""}${nameOf(member)}${isYou ? ` (${t("guild.you", {}, "You")})` : ""}`}</b>
        <small>
          <Pieces of={[`@${username}`, whereabouts(t, member, seen)]} />
        </small>
      </span>
      {!isYou && (
        <RowSubject value={`member-${accountId}`}>
          <MemberActions
            member={member}
            close={close}
            canTrack={seen !== undefined}
            canLead={captainId === you.id}
          />
        </RowSubject>
      )}
    </li>
  );
}

interface MemberActionsProps extends Pick<MemberRowProps, "member" | "close"> {
  /** Nobody leads the way to somebody whose place is unknown. */
  canTrack: boolean;
  /**
   * True when the player is the captain. Removing needs only this, while handing over also needs
   * the member to be connected, so an offline member can be removed but not made leader.
   */
  canLead: boolean;
}

/**
 * Removing sends FLOTILLA_LEAVE with the member's account_id; the same command with an empty
 * payload is how the player leaves. Dropping the id here would therefore turn a removal into the
 * leader's own departure.
 */
function MemberActions({ member, canTrack, canLead, close }: MemberActionsProps) {
  const { t } = useI18n();
  const { accountId, username, connected } = member;
  // The dialog exists only while this is true. Pressing the button sends nothing yet;
  // GROUP_TRANSFER_LEADER goes out from the dialog's first action.
  const [isHandingOver, askToHandOver] = useState(false);
  const shell = useShellServices();
  const { you } = useGame();
  const pending = usePending();
  const send = useSend();
  // Read from the shell store, so the button shows the guide's real state even when tracking was
  // changed elsewhere. Pressing it while tracked passes null to guideTo instead of a person.
  const isTracked = useShell((state) => isTracking(state, accountId));
  const visit = () => {
    // The result is not waited for, so the close below follows at once, however the visit turns
    // out.
    void visitPeer(shell, accountId, () => {});
    close();
  };
  const mail = () => {
    // Here closing comes first, the other way round from visit, so that whatever sendMailTo brings
    // up follows the close.
    close();
    sendMailTo(shell, username, "letter");
  };
  // Shared by the button and the dialog's confirming action, so that both read the same.
  const makeLeader = t("group.makeLeader", {}, "Make Leader");
  return (
    <div className="groups-row">
      <HudButton
        pressed={isTracked}
        disabled={!canTrack}
        onPress={() => guideTo(shell, isTracked ? null : personId(accountId))}
      >
        {isTracked ? t("group.tracking", {}, "Tracking") : t("people.track", {}, "Track")}
      </HudButton>
      <KeptRoom shown={Boolean(you.openWorld && connected)}>
        <HudButton pending={pending} onPress={visit}>
          {t("social.visit", {}, "Visit")}
        </HudButton>
      </KeptRoom>
      <HudButton title={t("friends.mailHelp", {}, "Send Mail or Parcel via Mailbox")} onPress={mail}>
        {t("friends.mail", {}, "Mail")}
      </HudButton>
      <AddFriendButton accountId={accountId} name={nameOf(member)} />
      <KeptRoom shown={canLead && connected}>
        <HudButton
          title={t("group.makeLeaderHelp", {}, "Transfer Group leadership")}
          pending={pending}
          onPress={() => askToHandOver(true)}
        >
          {makeLeader}
        </HudButton>
      </KeptRoom>
      {canLead && (
        <HudButton
          title={t("group.removeHelp", {}, "Remove from Group")}
          pending={pending}
          onPress={() => send("FLOTILLA_LEAVE", { account_id: accountId })}
        >
          {t("guild.remove", {}, "Remove")}
        </HudButton>
      )}
      {isHandingOver && (
        <ChatActionDialog
          title={t("group.makeLeaderAsk", { name: nameOf(member) }, "Make {{name}} the leader?")}
          actions={[
            {
              label: makeLeader,
              icon: "crew",
              disabled: pending,
              // Neither action resets isHandingOver; that is left to the dialog's close callback.
              // Cancel thus has an empty run.
              run: () => send("GROUP_TRANSFER_LEADER", { account_id: accountId }),
            },
            { label: t("common.cancel", {}, "Cancel"), icon: "back", run: () => {} },
          ]}
          close={() => askToHandOver(false)}
        >
          <p>{t("group.makeLeaderLasts", {}, "The Group is then theirs: only they can give it back.")}</p>
        </ChatActionDialog>
      )}
    </div>
  );
}

/*
 * Draws the buttons for one friend and keeps no state of its own. Presses go to the callbacks of
 * the parent, except for a report, which is opened from here. Meeting is offered only once the
 * introduction is done and the friend is online.
 */
import type { FriendEntry } from "@brindova/protocol/rest/friends";
import { openReport } from "../../harbour/shell/reports";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";

interface FriendActionsProps {
  friend: FriendEntry;
  /** The player has finished the introduction. */
  introduced: boolean;
  /**
   * Holds back meeting, blocking, reporting and removing. Message and Mail stay usable meanwhile.
   */
  isBusy: boolean;
  write(): void;
  mail(): void;
  /** Travels to the friend, or asks for it. */
  meet(): void;
  block(): void;
  remove(): void;
}

export function FriendActions(props: FriendActionsProps) {
  const { friend, introduced, isBusy, write, mail, meet, block, remove } = props;
  const { t } = useI18n();
  // Only the words differ by canVisit. Either way the button calls the same meet.
  const meeting = friend.canVisit ? t("social.visit", {}, "Visit") : t("friends.askMeet", {}, "Ask to meet");
  const blocking = t("guild.block", {}, "Block");
  const reporting = t("guild.report", {}, "Report");
  const removing = t("friends.remove", {}, "Remove friend");
  // A profile has no reference apart from its player, so the account id serves as both id and ref.
  const report = () => {
    const { accountId: id, characterName: name } = friend;
    openReport({ id, ref: id, name, kind: "profile" });
  };
  // With an unreadCount of 0 the label still holds " (1)", marked with data-none, so the first
  // unread message takes no new room.
  return (
    <>
      <HudButton icon="chat" onPress={write}>
        <span>
          {t("guild.message", {}, "Message")}
          {/* Its room is there before it, so that the buttons beside it stay where they are. */}
          <span className="friends-unread" data-none={!friend.unreadCount || undefined}>
            {` (${friend.unreadCount || 1})`}
          </span>
        </span>
      </HudButton>
      <HudButton
        icon="mail"
        title={t("friends.mailHelp", {}, "Send Mail or Parcel via Mailbox")}
        onPress={mail}
      >
        {t("friends.mail", {}, "Mail")}
      </HudButton>
      {introduced && friend.online && (
        <HudButton icon="move" title={meeting} disabled={isBusy} onPress={meet}>
          {meeting}
        </HudButton>
      )}
      <div className="friends-parting">
        <HudButton look="quiet" title={blocking} disabled={isBusy} onPress={block}>
          {blocking}
        </HudButton>
        <HudButton look="quiet" title={reporting} disabled={isBusy} onPress={report}>
          {reporting}
        </HudButton>
        <HudButton look="danger" title={removing} aria-label={removing} disabled={isBusy} onPress={remove}>
          ×
        </HudButton>
      </div>
    </>
  );
}

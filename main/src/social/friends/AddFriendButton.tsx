import { askForFriendship } from "../../harbour/shell/people";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { usePending } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { KeptRoom } from "../../ui/KeptRoom";

/** Asks another player for friendship, unless they are friends already, and says that it has asked. */
export function AddFriendButton({ accountId, name }: { accountId: string; name: string }) {
  const { t } = useI18n();
  const shell = useShellServices();
  const friend = useShell(({ friends }) => friends.find((one) => one.accountId === accountId));
  const pending = usePending();
  const isAsked = friend?.state === "pending" && !friend.incoming;
  // Either button has the room of both, so that the ones beside it stay where they are.
  return (
    <KeptRoom shown={!friend || isAsked}>
      <span className="either">
        <span className="kept-room" data-empty={isAsked || undefined}>
          <HudButton pending={pending} onPress={() => void askForFriendship(shell, accountId, name)}>
            {t("friends.addShort", {}, "+ Friend")}
          </HudButton>
        </span>
        <span className="kept-room" data-empty={!isAsked || undefined}>
          <HudButton
            icon="check"
            look="quiet"
            disabled
            aria-label={t("friends.codeSent", {}, "Friend request sent.")}
          >
            {t("social.sent", {}, "Sent")}
          </HudButton>
        </span>
      </span>
    </KeptRoom>
  );
}

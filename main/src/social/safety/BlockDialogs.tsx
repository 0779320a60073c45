/*
 * Shows one of two dialogs, depending on two fields of the shell's store. One asks before a block
 * and runs the block that was stored with the question; the other tells that a blocked player is
 * still in the same Group and offers to leave it. Closing a dialog sets its field back to null,
 * which is what takes it off the screen.
 */
import { send } from "../../harbour/shell/commands";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useI18n } from "../../i18n";
import { ChatActionDialog } from "../chat/ChatActionDialog";

/** What a player should know before they block a friend, and after they have blocked somebody of their Group. */
export default function BlockDialogs() {
  const { t } = useI18n();
  const shell = useShellServices();
  const { store } = shell;
  const blocking = useShell((state) => state.blocking);
  const name = useShell((state) => state.blockedMate);
  // The question comes first when both fields are set; the notice then shows after the question is
  // closed. A stranger gets no text about friendship, since there is none to end.
  if (blocking) {
    return (
      <ChatActionDialog
        title={t("social.blockAsk", { name: blocking.name }, "Block {{name}}?")}
        actions={[
          { label: t("social.blockExplorer", {}, "Block explorer"), icon: "shield", run: blocking.block },
          { label: t("common.cancel", {}, "Cancel"), icon: "back", run: () => {} },
        ]}
        close={() => store.set({ blocking: null })}
      >
        {!blocking.isStranger && (
          <p>
            {t("social.blockLasts", {}, "This ends your friendship, and lasts: a block can’t be taken back.")}
          </p>
        )}
      </ChatActionDialog>
    );
  }
  // Covers null and also an empty name, which would leave a gap in the sentence.
  if (!name) return null;
  return (
    <ChatActionDialog
      title={t("social.contactBlocked", {}, "Contact blocked.")}
      actions={[
        {
          label: t("social.leaveGroup", {}, "Leave Group"),
          icon: "exit",
          // The promise is dropped on purpose: the dialog does not wait for the answer. The other
          // choice, to stay, changes nothing.
          run: () => void send(shell, "FLOTILLA_LEAVE", {}),
        },
        { label: t("social.stayInGroup", {}, "Stay"), icon: "check", run: () => {} },
      ]}
      close={() => store.set({ blockedMate: null })}
    >
      <p>{t("social.blockedMate", { name }, "You and {{name}} are still in one Group.")}</p>
    </ChatActionDialog>
  );
}

/*
 * Sends an invitation for one account and shows a note beside the button for a minute. `sentAt`
 * drives the note: 0 means none, and any other value starts the timer that sets it back. The note
 * is also hidden while the button is disabled.
 */
import { useEffect, useState } from "react";
import { usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";

const OPEN_MS = 60_000;

interface InviteButtonProps {
  accountId: string;
  label: string;
  disabled: boolean;
}

/** Asks somebody into the player's Group. It says on the spot that the invitation is out, as long as that is open. */
export function InviteButton({ accountId, label, disabled }: InviteButtonProps) {
  const { t } = useI18n();
  const pending = usePending();
  const send = useSend();
  const [sentAt, setSentAt] = useState(0);
  // Another invitation changes `sentAt`, which clears the old timer and gives the note its full 60
  // seconds again. Unmounting clears it too.
  useEffect(() => {
    if (!sentAt) return;
    const timer = setTimeout(() => setSentAt(0), OPEN_MS);
    return () => clearTimeout(timer);
  }, [sentAt]);
  const invite = () => send("DOCK_INVITE", { account_id: accountId }, () => setSentAt(Date.now()));
  return (
    <>
      <HudButton className="invite-button" pending={pending} disabled={disabled} onPress={invite}>
        {label}
      </HudButton>
      <small role="status" className="invite-sent" data-sent={(sentAt > 0 && !disabled) || undefined}>
        ✓ {t("hud.invited", {}, "Invitation sent")}
      </small>
    </>
  );
}

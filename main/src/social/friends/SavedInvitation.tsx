import { useEffect, useState } from "react";
import { useI18n } from "../../i18n";
import { clearInvitationToken, parseInvitationToken, storeInvitationToken } from "../../network/invitation";
import { claimInvitation, previewInvitation } from "../../network/social";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import { AddForm } from "./AddForm";
import type { InvitationPanelProps } from "./InvitationPanel";

const LONGEST_LINK = 256;

interface SavedInvitationProps
  extends Pick<InvitationPanelProps, "username" | "busy" | "runAction" | "setStatusMsg" | "onSignOut"> {
  token: string | null;
  setToken(token: string | null): void;
}

/** The invitation that this device keeps for the player, or a field for one that a friend has sent. */
export function SavedInvitation(props: SavedInvitationProps) {
  const { username, busy, runAction, setStatusMsg, onSignOut, token, setToken } = props;
  const { t } = useI18n();
  const [pasted, setPasted] = useState("");
  const sender = useSender(token);
  const forget = () => {
    clearInvitationToken();
    setToken(null);
  };
  const enter = () => {
    const found = parseInvitationToken(pasted);
    if (!found) {
      setStatusMsg(t("invite.pasteLink", {}, "Paste the full invitation link or its code."));
      return;
    }
    storeInvitationToken(found);
    setToken(found);
    setPasted("");
  };
  if (!token) {
    return (
      <Disclosure summary={t("invite.haveLink", {}, "Have an invitation?")}>
        <AddForm
          value={pasted}
          maxLength={LONGEST_LINK}
          label={t("invite.linkOrCode", {}, "Invitation link or code")}
          button={t("invite.continue", {}, "Continue")}
          disabled={busy}
          onChange={setPasted}
          onSubmit={enter}
        />
      </Disclosure>
    );
  }
  const save = () =>
    runAction(async () => {
      await claimInvitation(token);
      forget();
      return t("invite.savedNext", {}, "Invitation saved. Finish your introduction, then ask to meet.");
    });
  const saveLabel = t("invite.save", {}, "Save invitation");
  return (
    <div className="friends-box">
      <h4>{t("invite.savedLink", {}, "Your saved invitation")}</h4>
      {sender && (
        <p>
          <b>{t("invite.from", { name: `\u2068${sender}\u2069` }, "{{name}} invites you.")}</b>
        </p>
      )}
      <p>
        {t(
          "invite.acceptAs",
          // The marks keep a name in another script from turning the sentence around it.
          { name: `\u2068${username}\u2069` },
          "Accept as {{name}}? The invitation is saved to your account and your home stays where it is.",
        )}
      </p>
      <p>{t("invite.saveMeans", { button: saveLabel }, SAVE_MEANS)}</p>
      <div className="friends-actions">
        <HudButton look="primary" disabled={busy} onPress={save}>
          {saveLabel}
        </HudButton>
        <HudButton disabled={busy} onPress={onSignOut}>
          {t("invite.switchAccount", {}, "Use another account")}
        </HudButton>
        <HudButton onPress={forget}>{t("invite.dismiss", {}, "Dismiss")}</HudButton>
      </div>
    </div>
  );
}

const SAVE_MEANS = "“{{button}}” accepts it and tells your friend. Then you can ask to meet.";

function useSender(token: string | null): string | undefined {
  const [sender, setSender] = useState<string>();
  useEffect(() => {
    let isWanted = true;
    setSender(undefined);
    // Without the name the invitation can be accepted all the same.
    if (token) {
      previewInvitation(token).then(
        ({ from }) => isWanted && setSender(from),
        () => {},
      );
    }
    return () => {
      isWanted = false;
    };
  }, [token]);
  return sender;
}

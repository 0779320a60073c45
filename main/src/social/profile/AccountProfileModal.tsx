/*
 * Keeps the whole profile in one dialog and swaps its body by a single page name held in state.
 * The pages move by calling `open`, and the two editing forms hand their values back here, where
 * the request is made, the answer is passed up through `onChange` and the next page opens with a
 * notice. These requests, signing out and deletion share one `run`, so a single busy flag and a
 * single error serve them whichever page started them.
 */
import { useEffect, useRef, useState } from "react";
import { useI18n } from "../../i18n";
import { chooseCharacter, updateAccountEmail } from "../../network/account";
import { KeybindingEditor } from "../../scene/keybindings/KeybindingEditor";
import { Dialog } from "../../ui/Dialog";
import { StatusLine } from "../../ui/StatusLine";
import { AccountStanding } from "../safety/AccountStanding";
import { SocialPreferencesForm } from "../settings/SocialPreferencesForm";
import { SocialPresentationSettings } from "../settings/SocialPresentationSettings";
import { AccessPage } from "./AccessPage";
import { CharacterEditForm } from "./CharacterEditForm";
import { ControlsPage } from "./ControlsPage";
import { DeleteForm } from "./DeleteForm";
import { EmailForm } from "./EmailForm";
import { HomePage } from "./HomePage";
import { ProfileLink } from "./ProfileLink";
import { type ProfilePage, pageAbove, titleOf } from "./pages";
import type { AccountProfileProps } from "./props";
import { shownCharacter } from "./shownCharacter";
import { useAction } from "./useAction";
import "./profile.css";

/** Everything that the signed-in player may change about the account and this device, a page at a time. */
export default function AccountProfileModal(props: AccountProfileProps) {
  const { account, liveCharacter, device, onBindingsChange, onChange, onEndSession, onClose } = props;
  const { t } = useI18n();
  // Dialog receives this ref for its heading, and the effect below moves the focus there on the
  // first page and after each change of page.
  const title = useRef<HTMLHeadingElement>(null);
  const [page, setPage] = useState<ProfilePage>("home");
  const [notice, setNotice] = useState("");
  const { busy, error, run, forgetError } = useAction();
  // Worked out anew on each render, so the pages get the current name and figure after `onChange`
  // or a change in the world.
  const character = shownCharacter(account, liveCharacter);
  // Undefined on the home page, which leaves the dialog without a back action there. On
  // "quietHours" it is "privacy", and from there "home".
  const above = pageAbove(page);

  // biome-ignore lint/correctness/useExhaustiveDependencies: every page takes the focus anew
  useEffect(() => title.current?.focus(), [page]);

  // Clears the error and replaces the notice before the page changes, so neither follows the
  // player to a page it does not belong to. Links pass only a page, so `news` is empty and an
  // earlier "Character saved." goes away with the next step.
  const open = (next: ProfilePage, news = "") => {
    forgetError();
    setNotice(news);
    setPage(next);
  };
  return (
    <Dialog
      title={titleOf(page, t)}
      pages={{ name: titleOf("home", t), title, back: above && (() => open(above)) }}
      closeLabel={t("settings.closeAccount", {}, "Close account")}
      error={error}
      busy={busy}
      onClose={onClose}
      className="profile"
    >
      {page === "home" && <HomePage character={character} username={account.username} open={open} />}
      {page === "character" && (
        <CharacterEditForm
          {...character}
          busy={busy}
          reduced={device.reduced}
          cancel={() => open("home")}
          save={(character_id, character_name, appearance) =>
            run(async () => {
              // A rejection here skips the two lines below: the page stays "character", the form
              // stays mounted, and the player's entries are still there for another try.
              const saved = await chooseCharacter({ character_id, character_name, appearance });
              // An answer without an appearance would leave the account with no record of the
              // chosen look, so the one that was sent fills the gap.
              onChange({ ...saved, appearance: saved.appearance ?? appearance });
              // Leaving the page unmounts the form and drops its copy, so this comes after the
              // change has been handed on.
              open("home", t("settings.characterSaved", {}, "Character saved."));
            })
          }
        />
      )}
      {page === "controls" && <ControlsPage device={device} setDevice={props.setDevice} open={open} />}
      {page === "bindings" && <KeybindingEditor onChange={onBindingsChange} />}
      {page === "chatDisplay" && <SocialPresentationSettings section="display" />}
      {page === "quietHours" && <SocialPresentationSettings section="schedule" />}
      {page === "privacy" && (
        <>
          <SocialPreferencesForm settings={props.contact} inProfile />
          <ProfileLink icon="lantern" title={titleOf("quietHours", t)} open={() => open("quietHours")} />
        </>
      )}
      {page === "appeals" && <AccountStanding signedIn inProfile />}
      {page === "account" && (
        <AccessPage
          hasEmail={Boolean(account.email)}
          busy={busy}
          open={open}
          signOut={() => run(() => onEndSession())}
        />
      )}
      {page === "recovery" && (
        <EmailForm
          email={account.email}
          busy={busy}
          cancel={() => open("account")}
          save={(wanted, password) =>
            run(async () => {
              // The address comes from the server's answer and not from what was typed, so the
              // account holds what was stored. As with the character, a refusal leaves the form
              // open.
              const { email } = await updateAccountEmail(wanted, password);
              onChange({ email });
              open("account", t("settings.emailSaved", {}, "Recovery email saved."));
            })
          }
        />
      )}
      {page === "delete" && (
        <DeleteForm
          busy={busy}
          cancel={() => open("account")}
          remove={(password) => run(() => onEndSession(password))}
        />
      )}
      <StatusLine tone="good">{notice}</StatusLine>
    </Dialog>
  );
}

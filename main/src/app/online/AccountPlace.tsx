/*
 * Shows the player's account as a dialog over the game while the shell's `open.profile` flag is
 * set. Closing clears that flag and moves the keyboard focus to the account button; signing out
 * and changes to the account or device go to the callbacks in the props.
 */
import { ownEntity } from "../../harbour/scene/place";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useSocialSettings } from "../../social/settings/useSocialSettings";
import { lazy } from "../../ui/lazy";
import { OnDemand } from "../../ui/OnDemand";
import type { GameShellProps } from "./GameShell";

const AccountProfileModal = lazy(() => import("../../social/profile/AccountProfileModal"));

/** The player's account, and this device. */
export function AccountPlace(props: GameShellProps) {
  const { store } = useShellServices();
  const isOpen = useShell(({ open }) => open.profile);
  const close = () => {
    store.setOpen({ profile: false });
    // Waits a frame, so that the dialog can leave the page before the focus moves. Without the
    // button on the page nothing happens.
    requestAnimationFrame(() => document.querySelector<HTMLElement>("[data-account-button]")?.focus());
  };
  return (
    isOpen && (
      <OnDemand close={close}>
        <OpenAccount {...props} close={close} />
      </OnDemand>
    )
  );
}

function OpenAccount(props: GameShellProps & { close(): void }) {
  const { account, device, setDevice, endSession, changeAccount, close } = props;
  const { model } = useShellServices();
  const liveCharacter = useShell(({ snapshot }) => (snapshot ? ownEntity(snapshot) : undefined));
  const contact = useSocialSettings();
  return (
    <AccountProfileModal
      account={account}
      liveCharacter={liveCharacter}
      device={device}
      setDevice={setDevice}
      contact={contact}
      onBindingsChange={() => {
        // Counts from unset to 1, then 2, so that a reader of the model can tell that the bindings
        // have changed.
        model.keybindingsVersion = (model.keybindingsVersion ?? 0) + 1;
      }}
      onChange={changeAccount}
      onEndSession={endSession}
      onClose={close}
    />
  );
}

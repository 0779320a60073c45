import { lazy, Suspense } from "react";
import { ownEntity } from "../../harbour/scene/place";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useSocialSettings } from "../../social/settings/useSocialSettings";
import type { GameShellProps } from "./GameShell";

const AccountProfileModal = lazy(() => import("../../social/profile/AccountProfileModal"));

/** The player's account, and this device. */
export function AccountPlace(props: GameShellProps) {
  const isOpen = useShell(({ open }) => open.profile);
  return (
    isOpen && (
      <Suspense>
        <OpenAccount {...props} />
      </Suspense>
    )
  );
}

function OpenAccount({ account, device, setDevice, endSession, changeAccount }: GameShellProps) {
  const { store, model } = useShellServices();
  const liveCharacter = useShell(({ snapshot }) => (snapshot ? ownEntity(snapshot) : undefined));
  const contact = useSocialSettings();
  const close = () => {
    store.setOpen({ profile: false });
    requestAnimationFrame(() => document.querySelector<HTMLElement>("[data-account-button]")?.focus());
  };
  return (
    <AccountProfileModal
      {...{ account, liveCharacter, device, setDevice, contact }}
      onBindingsChange={() => {
        model.keybindingsVersion = (model.keybindingsVersion ?? 0) + 1;
      }}
      onChange={changeAccount}
      onEndSession={endSession}
      onClose={close}
    />
  );
}

/*
 * Shows the signed-in account's names, the language picker, the device switches, the key binding
 * editor and the button that ends the session. The device values are held by the caller: a
 * checkbox reports through `setDevice` and shows its new state once `device` comes back changed.
 * The menu's own state is just whether the player is on the way out.
 */
import { useState } from "react";
import { LanguagePicker, useI18n } from "../../i18n";
import { Dialog } from "../../ui/Dialog";
import { HudButton } from "../../ui/HudButton";
import { KeybindingEditor } from "../keybindings/KeybindingEditor";
import type { DevicePreferences } from "./devicePreferences";
import type { AccountProfileProps } from "./plugged";

/**
 * AccountPlace hands the two omitted props to the plugged-in profile instead, so they are not
 * asked for here.
 */
type AccountMenuProps = Omit<AccountProfileProps, "liveCharacter" | "onChange">;

/** Who is signed in, how this device plays, and the way out. */
export function AccountMenu(props: AccountMenuProps) {
  const { account, device, setDevice, onBindingsChange, onEndSession, onClose } = props;
  const { t } = useI18n();
  const [leaving, setLeaving] = useState(false);
  // The first element of each pair is both the key read from `device` and the name passed to
  // `setDevice`, so a further switch needs just one more row.
  const switches: [keyof DevicePreferences, string][] = [
    ["reduced", t("settings.reducedMotion", {}, "Reduced motion")],
    ["leftHand", t("settings.leftHanded", {}, "Left-handed controls")],
    ["music", t("settings.backgroundMusic", {}, "Background music")],
    ["muteEffects", t("settings.muteEffects", {}, "Mute sound effects")],
  ];
  const signOut = () => {
    // Set before the session ends, so the button shows at once that the press was heard.
    setLeaving(true);
    void onEndSession();
  };
  return (
    <Dialog
      title={t("hud.account", {}, "Account")}
      onClose={onClose}
      className="account-menu"
      actions={
        <HudButton icon="exit" pending={leaving} onPress={signOut}>
          {t("title.signOut", {}, "Sign out")}
        </HudButton>
      }
    >
      <p className="account-menu-who">
        <b dir="auto">{account.character_name || account.username}</b>
        <span dir="ltr">@{account.username}</span>
        <small>{t("settings.savedSummary", {}, "Your home and belongings are saved.")}</small>
      </p>
      <LanguagePicker />
      <fieldset className="device-switches" aria-label={t("hud.settings", {}, "Settings")}>
        {switches.map(([name, label]) => (
          <label key={name}>
            <input
              type="checkbox"
              checked={device[name]}
              onChange={(event) => setDevice(name, event.target.checked)}
            />
            {label}
          </label>
        ))}
      </fieldset>
      <KeybindingEditor onChange={onBindingsChange} />
    </Dialog>
  );
}

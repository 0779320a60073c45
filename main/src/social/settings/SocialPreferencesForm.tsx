/*
 * Lets the player change presence, location sharing and mutes, sending a choice as soon as it is
 * made. What is drawn is the settings from the handle with the change under way laid over them, so
 * a control answers at once. When the request ends the overlay is dropped and the handle's values
 * show again. Until settings are loaded, a button to load them stands in place of the controls.
 */
import type { Presence } from "@brindova/protocol/constants";
import type { SocialSettingsChange } from "@brindova/protocol/rest/social";
import { useState } from "react";
import { useI18n } from "../../i18n";
import { PickField, Switch } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { AnswerLine } from "../../ui/StatusLine";
import type { SocialSettingsHandle } from "./useSocialSettings";
import "./settings.css";

interface SocialPreferencesFormProps {
  settings: SocialSettingsHandle;
  /** The page's own title says already what this is. */
  inProfile?: boolean;
}

/** What others may see of the player, and what the player wants to hear. Each choice is sent by itself. */
export function SocialPreferencesForm({ settings, inProfile = false }: SocialPreferencesFormProps) {
  const { t } = useI18n();
  // Holds the one change being sent, or null. It also disables the whole fieldset, so a second
  // change cannot replace the first while that is under way.
  const [saving, setSaving] = useState<SocialSettingsChange | null>(null);
  const [message, setMessage] = useState("");
  // The change comes last and wins. With muteVoice stored as false and { muteVoice: true } being
  // sent, the switch already shows on.
  const shown = { ...settings.preferences, ...saving };
  const title = t("settings.socialPreferences", {}, "Social preferences");

  const save = async (change: SocialSettingsChange) => {
    setMessage("");
    setSaving(change);
    try {
      await settings.change(change);
    } catch {
      setMessage(t("settings.socialSaveError", {}, "Could not save social settings. Try again."));
    } finally {
      // Runs after success and failure alike. After a failure the control falls back to the stored
      // value, and the fieldset can be used again.
      setSaving(null);
    }
  };
  const load = async () => {
    setMessage("");
    try {
      await settings.refresh(true);
    } catch {
      setMessage(t("settings.socialLoadError", {}, "Could not load social settings. Try again."));
    }
  };
  const presences: { id: Presence; label: string }[] = [
    { id: "friends", label: t("settings.presenceFriends", {}, "Friends only") },
    { id: "invisible", label: t("settings.presenceInvisible", {}, "Invisible") },
    { id: "dnd", label: t("settings.presenceQuiet", {}, "Do not disturb") },
  ];
  // The names are keys of the settings, used both to read the shown value and to build the change.
  // The const assertion keeps them as exact keys rather than plain strings.
  const mutes = [
    ["muteText", t("settings.muteText", {}, "Mute chat text")],
    ["muteSignals", t("settings.muteOnlySignals", {}, "Mute signals")],
    ["muteVoice", t("settings.muteVoice", {}, "Mute Group voice")],
  ] as const;
  // In the profile the legend is left out, so the group gets its name from aria-label instead.
  return (
    <fieldset
      className="settings-group"
      disabled={saving !== null}
      aria-busy={saving !== null}
      aria-label={inProfile ? title : undefined}
    >
      {!inProfile && <legend>{title}</legend>}
      {settings.loaded ? (
        <>
          <PickField
            label={t("settings.presence", {}, "Presence")}
            options={presences}
            picked={shown.presence}
            pick={(presence) => void save({ presence: presence as Presence })}
          />
          <div className="switches">
            <Switch
              label={t("settings.shareExplorerLocation", {}, "Let explorers guide to and visit me")}
              on={shown.shareLocation}
              disabled={shown.presence !== "friends"}
              turn={(shareLocation) => void save({ shareLocation })}
            />
            {mutes.map(([name, label]) => (
              <Switch key={name} label={label} on={shown[name]} turn={(on) => void save({ [name]: on })} />
            ))}
          </div>
        </>
      ) : (
        <HudButton onPress={() => void load()}>
          {t("settings.socialRefresh", {}, "Load social settings")}
        </HudButton>
      )}
      <AnswerLine>{message}</AnswerLine>
    </fieldset>
  );
}

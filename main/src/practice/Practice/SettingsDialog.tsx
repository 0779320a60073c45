/*
 * Shows the sample's settings, the help on how to move, and the ways out to other pages. It keeps
 * no state: a choice goes out through `change`, and the dialog shows it once new `preferences`
 * come in. Language and key bindings are left to their own components, and of these only a change
 * of keys is reported to the owner.
 */
import { CharacterPicker } from "../../characters/CharacterPicker";
import { LanguagePicker, useI18n } from "../../i18n";
import { BUILD_VERSION } from "../../page/build-version";
import { isByTouch } from "../../page/isByTouch";
import { walkByTouch } from "../../scene/howToWalk";
import { KeybindingEditor } from "../../scene/keybindings/KeybindingEditor";
import { Switches } from "../../ui/choices";
import { Dialog } from "../../ui/Dialog";
import { HudButton } from "../../ui/HudButton";
import { type WayOut, WayOutLink } from "./Leaving";
import type { PracticePreferences } from "./preferences";

interface SettingsDialogProps {
  preferences: PracticePreferences;
  /**
   * Gets just the fields that were altered, such as `{ music: false }` for a switch turned off.
   * Whoever receives it has to keep the rest.
   */
  change(preferences: Partial<PracticePreferences>): void;
  /**
   * Says that some binding changed, not which one. The page answers by raising a number on the
   * control.
   */
  keysChanged(): void;
  /** Where there is something to lose. */
  askToLeave?(to: WayOut): void;
  /**
   * Called by the dialog's own close and by the resume button alike.
   */
  close(): void;
}

export function SettingsDialog(props: SettingsDialogProps) {
  const { preferences, change, keysChanged, askToLeave, close } = props;
  const { t } = useI18n();
  // The first word of each switch is a key of `preferences`: it is read through `on` and written
  // back as `{ [name]: on }`. A new switch therefore needs a boolean preference of exactly that
  // name. The help text is picked by kind of input, so touch players do not read about keys.
  return (
    <Dialog
      title={t("hud.settings", {}, "Settings")}
      closeLabel={t("common.close", {}, "Close")}
      onClose={close}
      className="practice-settings"
    >
      <LanguagePicker compact />
      <CharacterPicker
        value={preferences.characterId}
        onChange={(characterId) => change({ characterId })}
        appearance={preferences.appearance}
        onAppearanceChange={(appearance) => change({ appearance })}
        reducedMotion={preferences.reduced}
        alone
      />
      <Switches
        label={t("hud.settings", {}, "Settings")}
        switches={[
          ["reduced", t("settings.reducedMotion", {}, "Reduced motion")],
          ["leftHand", t("settings.leftHanded", {}, "Left-handed controls")],
          ["music", t("settings.backgroundMusic", {}, "Background music")],
        ]}
        on={preferences}
        turn={(name, on) => change({ [name]: on })}
      />
      {isByTouch() ? (
        <p>
          {walkByTouch(t)} {t("practice.gatherByTouch", {}, "Tap trees or rocks to gather Wood & Stone.")}
        </p>
      ) : (
        <p>
          {t(
            "practice.howToPlay",
            {},
            "Move with WASD, the arrow keys, or a touch hold. Hold Shift to sprint, press Space to jump, and press X to crouch. Double-click the ground, press NumLock, or press R to auto-run. Outdoors, drag with either mouse button or slide two fingers together to look around. Press 0 to recenter. Click trees or rocks (or press E) to gather Wood & Stone.",
          )}
        </p>
      )}
      <KeybindingEditor onChange={keysChanged} />
      <nav className="practice-ways-out">
        <WayOutLink to="#harbour" ask={askToLeave}>
          {t("practice.toOnline", {}, "Sign in · Online world")}
        </WayOutLink>
        <WayOutLink to="#title" ask={askToLeave}>
          {t("practice.toTitle", {}, "Title screen")}
        </WayOutLink>
        <HudButton look="primary" onPress={close}>
          {t("practice.resume", {}, "Resume sample")}
        </HudButton>
      </nav>
      <p>
        {t(
          "practice.whySignIn",
          {},
          "Sign in or create an account to save your home anywhere in the world and play with friends.",
        )}
      </p>
      <small>Build {BUILD_VERSION.code}</small>
    </Dialog>
  );
}

/*
 * Shows the device's switches, the ways to two deeper pages and the choice of language. A switch
 * goes straight to `setDevice`, so there is no form and no save step. A new language is also sent
 * to the account in the background; a failure of that request is swallowed, as the choice on the
 * device does not depend on it.
 */
import { LanguagePicker, useI18n } from "../../i18n";
import { keepAccountLocale } from "../../network/account";
import { Switches } from "../../ui/choices";
import { ProfileLink } from "./ProfileLink";
import { type OpenPage, titleOf } from "./pages";
import type { AccountProfileProps } from "./props";

/**
 * The first item of each switch pair has to be a key of `device`, since the same name looks up the
 * state and is handed to `setDevice` with the new value.
 */
interface ControlsPageProps extends Pick<AccountProfileProps, "device" | "setDevice"> {
  open: OpenPage;
}

/** How this device plays. */
export function ControlsPage({ device, setDevice, open }: ControlsPageProps) {
  const { t } = useI18n();
  return (
    <>
      <Switches
        label={titleOf("controls", t)}
        switches={[
          ["reduced", t("settings.reducedMotion", {}, "Reduced motion")],
          ["leftHand", t("settings.leftHanded", {}, "Left-handed controls")],
          ["music", t("settings.backgroundMusic", {}, "Background music")],
          ["muteEffects", t("settings.muteEffects", {}, "Mute sound effects")],
        ]}
        on={device}
        turn={setDevice}
      />
      <ProfileLink icon="move" title={titleOf("bindings", t)} open={() => open("bindings")} />
      <ProfileLink icon="chat" title={titleOf("chatDisplay", t)} open={() => open("chatDisplay")} />
      <LanguagePicker
        id="profile-language"
        compact
        onLocaleChange={(locale) => {
          // The device speaks the new language already; the account learns it at the next sign-in.
          keepAccountLocale(locale).catch(() => {});
        }}
      />
      <p className="profile-hint">
        {t(
          "settings.cameraHint",
          {},
          "Outdoors, right-drag or slide two fingers together to look around. Hold [ or ] to turn the camera. Press 0 to bring it behind you.",
        )}
      </p>
    </>
  );
}

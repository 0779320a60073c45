/*
 * Gathers the sign texts under fixed keys, detecting the language anew at each call. `GodotLoader`
 * therefore keeps the result for 30 frames and sends it along as `uiLabels`.
 */
import { detectInitialLocale, translate } from "../i18n";
import { told } from "../i18n/told";

/** The words on the 3D renderer's own signs, in the language of this device. */
export function godotUiLabels() {
  const locale = detectInitialLocale();
  // The name "skyOpen" is looked up as "godot.skyOpen", with its English text passed along.
  const text = (name: string, english: string) => translate(locale, `godot.${name}`, {}, english);
  return {
    observatoryAnchorage: text("observatoryAnchorage", "WAKEGLASS OBSERVATORY\nSafe skiff anchorage"),
    skyOpen: text("skyOpen", "THE SKY IS OPEN · REWARDS SAVED"),
    tideglowNameplate: text("tideglowNameplate", "Tideglow · Meadow Drake"),
    homeShore: told(locale, "Return to the home shore"),
    lanternShoal: told(locale, "Lantern Shoal"),
    hangingGarden: told(locale, "Hanging Garden"),
    stepOutside: told(locale, "Step outside"),
  };
}

/*
 * Shows a status badge while the shared voice state is `live`, and renders nothing in other states
 * or outside the voice provider.
 */
import { useI18n } from "../../i18n";
import { GameIcon } from "../../ui/GameIcon";
import { useVoice } from "./VoicePlace";
import "./voice.css";

/** Others hear the player now. */
export function LiveMicrophone() {
  const { t } = useI18n();
  return (
    useVoice()?.state === "live" && (
      <span role="status" className="live-microphone">
        <GameIcon name="signals" />
        {t("voice.state.live", {}, "Mic on")}
      </span>
    )
  );
}

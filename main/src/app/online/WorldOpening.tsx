/*
 * Shows a status line with the compass; `link` picks its words, and each value but "reconnecting"
 * reads as "Connecting".
 */
import { useShell } from "../../harbour/shell/store";
import { useI18n } from "../../i18n";
import { CompassEmblem } from "./account/CompassEmblem";

/** Until the world has told anything of itself. */
export function WorldOpening() {
  const { t } = useI18n();
  const link = useShell((state) => state.link);
  return (
    <p role="status" className="world-opening">
      <CompassEmblem />
      {link === "reconnecting"
        ? t("hud.reconnecting", {}, "Reconnecting")
        : t("hud.connecting", {}, "Connecting")}
    </p>
  );
}

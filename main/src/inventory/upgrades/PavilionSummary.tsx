/*
 * Shows a pavilion's level beside one of its machines, with a button that opens the levelling
 * view.
 */
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { useGoods } from "../goods";
import "./upgrades.css";

/** At a machine, one line on the building that it stands in. */
export function PavilionSummary() {
  const { pavilion, pending } = useGoods();
  const { t } = useI18n();
  // Without a pavilion in the goods context there is nothing to sum up. A missing tier is shown as
  // level 1.
  if (!pavilion) return null;
  return (
    <p className="pavilion-summary">
      <span>
        {t(
          "upgrade.summary",
          { level: `${pavilion.structure.tier ?? 1}/5` },
          "Public Pavilion · Level {{level}} · Free for everyone",
        )}
      </span>
      <HudButton pending={pending} onPress={() => pavilion.onOpen()}>
        {t("upgrade.open", {}, "Level Pavilion")}
      </HudButton>
    </p>
  );
}

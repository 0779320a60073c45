/*
 * Offers the next tier of the building whose view is open, with its cost and a button whose label
 * names what stands in the way. Everything comes from upgradeTarget in the goods context, and a
 * press sends back only the structure's id.
 */
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { HudButton } from "../../ui/HudButton";
import { useUntilSeen } from "../../ui/useUntilSeen";
import { useGoods } from "../goods";
import { HomeUnits } from "../HomeUnits";

/** What the building behind the open view could become. */
export function UpgradeBanner() {
  const { t, locale } = useI18n();
  const { upgradeTarget, onUpgradeBuilding, ...goods } = useGoods();
  // Once it is improved, the next tier is offered in the same place.
  const pending = useUntilSeen(goods.pending);
  // Comes after the hooks because React needs them called in the same order on each render, also
  // when there is nothing to offer.
  if (!upgradeTarget || !onUpgradeBuilding) return null;
  const { structureId, currentTier, nextTier, nextName, benefit, minLevel, cost } = upgradeTarget;
  const { levelMet, canAfford, capacityBlocker } = upgradeTarget;
  // Only the first obstacle is named: a player below the level who also lacks materials reads the
  // level. The upgrade label appears in just the case where the button is enabled, so both
  // conditions have to change together.
  const label = !levelMet
    ? t("upgrade.needLevel", { level: minLevel }, "Need Lv {{level}}")
    : capacityBlocker
      ? t("upgrade.homeFull", {}, "Home full")
      : canAfford
        ? t("upgrade.toTier", { tier: nextTier }, "Upgrade to Tier {{tier}}")
        : t("upgrade.needMaterials", {}, "Need materials");
  return (
    <section className="inv-upgrade">
      <div>
        <h3>
          {t(
            "upgrade.title",
            { now: currentTier, next: nextTier, name: told(locale, nextName) },
            "Tier {{now}} → Tier {{next}}: {{name}}",
          )}
        </h3>
        <p>
          {told(locale, benefit)} ·{" "}
          {t(
            "upgrade.cost",
            { level: minLevel, wood: cost.Vurozore, stone: cost.Shorestone },
            "Req Lv {{level}} · Wood {{wood}} · Stone {{stone}}",
          )}
          {cost.Vudadorov > 0 && ` · ${t("hud.glass", {}, "Glass")} ${cost.Vudadorov}`}
        </p>
        {capacityBlocker && <p className="loss">{told(locale, capacityBlocker)}</p>}
        {capacityBlocker && <HomeUnits />}
      </div>
      <HudButton
        pending={pending}
        disabled={!levelMet || !canAfford || Boolean(capacityBlocker)}
        onPress={() => onUpgradeBuilding(structureId)}
      >
        {label}
      </HudButton>
    </section>
  );
}

import { HudButton } from "../../ui/HudButton";
import { useGoods } from "../goods";
import { HomeUnits } from "../HomeUnits";

/** What the building behind the open view could become. */
export function UpgradeBanner() {
  const { upgradeTarget, onUpgradeBuilding, pending } = useGoods();
  if (!upgradeTarget || !onUpgradeBuilding) return null;
  const { structureId, currentTier, nextTier, nextName, benefit, minLevel, cost } = upgradeTarget;
  const { levelMet, canAfford, capacityBlocker } = upgradeTarget;
  const label = !levelMet
    ? `Need Lv ${minLevel}`
    : capacityBlocker
      ? "Home full"
      : canAfford
        ? `Upgrade to Tier ${nextTier}`
        : "Need materials";
  return (
    <section className="inv-upgrade">
      <div>
        <h3>
          Tier {currentTier} → Tier {nextTier}: {nextName}
        </h3>
        <p>
          {benefit} · Req Lv {minLevel} · Wood {cost.Vurozore} · Stone {cost.Shorestone}
          {cost.Vudadorov > 0 && ` · Glass ${cost.Vudadorov}`}
        </p>
        {capacityBlocker && <p className="loss">{capacityBlocker}</p>}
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

import { CROP_CATALOG, type CropId, canPlantCrop } from "@brindova/content/farming/crops";
import type { FarmPlot } from "@brindova/content/farming/plots";
import { nextSoilTier, PLOT_UPGRADE_SPECS, soilBed } from "@brindova/content/farming/soil";
import { isWindbreakFitting } from "@brindova/content/regional/fittings";
import { type Translate, useI18n } from "../../i18n";
import { cropName } from "../../i18n/content-names";
import { nameOfItem } from "../../i18n/item-names";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { Meter } from "../../ui/Meter";
import { FittingShelf } from "../fittings/FittingShelf";
import { type FarmGroup, levelOf, useGoods } from "../goods";
import { countBuilt, type FarmGoods } from "./farmGoods";

interface PlotCardProps {
  farm: FarmGroup;
  goods: FarmGoods;
  plot: FarmPlot;
  number: number;
  /** What would be planted. */
  cropId: CropId;
  toSilo: boolean;
}

export function PlotCard(props: PlotCardProps) {
  const { farm, plot, number } = props;
  const cover = useGoods().fitting?.target.regionalFitting;
  const { t } = useI18n();
  const isOpened = plot.structureId === farm.focusPlotId;
  const crop = plot.cropId ? CROP_CATALOG[plot.cropId] : null;
  const { name: soil, speedMultiplier, bonusYield } = soilBed(plot.upgradeTier);
  return (
    <li className="farm-plot">
      <header>
        <ItemArt itemId={crop?.harvestItemId ?? "FARMING_HOE"} size={40} />
        <div>
          <h4>
            Plot #{number} · {crop ? cropName(t, crop) : "Empty Tilled Bed"}
          </h4>
          <small>
            Tier: <b>{soil}</b> ({Math.round(speedMultiplier * 100)}% speed
            {bonusYield > 0 && `, +${bonusYield} yield`})
          </small>
        </div>
      </header>
      <p className="tags">
        <span className={plot.fenced || plot.scarecrowProtected ? "tag gain" : "tag loss"}>
          {isOpened && isWindbreakFitting(cover) ? "Windbreak (Critter-Proof)" : protectionOf(t, plot, farm)}
        </span>
        {plot.watered && <span className="tag">Watered</span>}
        {plot.fertilized && <span className="tag">Fertilized</span>}
      </p>
      {crop && (
        <>
          <p>
            Stage: <b>{plot.stage}</b> ({plot.growthPercent}%) · Expected Harvest:{" "}
            <b>
              {plot.expectedYield}× {cropName(t, crop)}
            </b>{" "}
            + 1 Seed
            {plot.critterDamagePct > 0 && ` (−${plot.critterDamagePct}% critter nibble)`}
          </p>
          <Meter
            label={`Plot #${number} growth`}
            value={plot.growthPercent}
            max={100}
            text={`${plot.growthPercent}%`}
            tone={plot.stage === "ready" ? "warning" : "good"}
          />
        </>
      )}
      <PlotWork {...props} />
      {isOpened && <FittingShelf />}
    </li>
  );
}

function protectionOf(
  t: Translate,
  { upgradeTier, fenced, scarecrowProtected }: FarmPlot,
  { farmBuildings }: FarmGroup,
): string {
  if (soilBed(upgradeTier).critterProof) return "Cloche Dome (Critter-Proof)";
  if (scarecrowProtected && !fenced && countBuilt(farmBuildings, "SCARECROW") === 0) {
    return t("farm.lanternWard", {}, "Lantern Ward");
  }
  if (fenced && scarecrowProtected) return "Fenced + Scarecrow Ward";
  if (fenced) return "Fenced Perimeter";
  return scarecrowProtected ? "Scarecrow Ward" : "Unfenced (Critter Risk)";
}

function PlotWork(props: PlotCardProps) {
  const { farm, plot, goods, cropId, toSilo } = props;
  const held = useGoods();
  const { pending } = held;
  const { t } = useI18n();
  const id = plot.structureId;
  const growing = plot.cropId ? CROP_CATALOG[plot.cropId] : null;
  const isReady = growing !== null && plot.stage === "ready";
  const fertilizer = goods.inPack("FERTILIZER") + goods.inSilo("FERTILIZER");
  const chosen = CROP_CATALOG[cropId];
  const seeds = goods.inPack(chosen.seedItemId) + goods.inSilo(chosen.seedItemId);
  const canPlant = canPlantCrop(cropId, levelOf(held));
  return (
    <div className="item-actions">
      {!growing && (
        <HudButton
          look="primary"
          pending={pending}
          disabled={!canPlant || seeds === 0}
          title={plantHint(t, chosen, canPlant, seeds)}
          onPress={() => farm.onFarmPlant(id, cropId)}
        >
          Plant {cropName(t, chosen)} ({seeds} seeds)
        </HudButton>
      )}
      {growing && !isReady && !plot.watered && (
        <HudButton pending={pending} onPress={() => farm.onFarmWater(id)}>
          Water Plot (+35% speed)
        </HudButton>
      )}
      {!plot.fertilized && (
        <HudButton pending={pending} disabled={fertilizer === 0} onPress={() => farm.onFarmFertilize(id)}>
          Fertilize ({fertilizer} avail)
        </HudButton>
      )}
      {isReady && (
        <HudButton look="primary" pending={pending} onPress={() => farm.onFarmHarvest(id, toSilo)}>
          Harvest {plot.expectedYield}× {cropName(t, growing)} {toSilo ? "→ Silo" : "→ Pack"}
        </HudButton>
      )}
      <SoilUpgrade {...props} />
    </div>
  );
}

function plantHint(t: Translate, crop: (typeof CROP_CATALOG)[CropId], can: boolean, seeds: number) {
  if (!can) return `Requires Player Lv ${crop.minLevel}`;
  return seeds === 0 ? `Need 1× ${nameOfItem(t, crop.seedItemId)}` : `Plant ${cropName(t, crop)}`;
}

function SoilUpgrade({ farm, plot }: PlotCardProps) {
  const { farmResources, focusPlotId, onFarmUpgradePlot } = farm;
  const held = useGoods();
  const { fitting, pending } = held;
  const next = nextSoilTier(plot.upgradeTier);
  const isCovered = fitting?.target.regionalFitting && plot.structureId === focusPlotId;
  if (!next || (isCovered && next === "GLASS_CLOCHE")) return null;
  const { name, minLevel, cost, summary } = PLOT_UPGRADE_SPECS[next];
  const has = farmResources ?? { Vurozore: 0, Shorestone: 0, Vudadorov: 0 };
  const canPay =
    has.Vurozore >= cost.Vurozore && has.Shorestone >= cost.Shorestone && has.Vudadorov >= cost.Vudadorov;
  return (
    <HudButton
      pending={pending}
      disabled={levelOf(held) < minLevel || !canPay}
      title={summary}
      onPress={() => onFarmUpgradePlot(plot.structureId)}
    >
      Upgrade: {name} (Lv {minLevel} · {cost.Vurozore}W {cost.Shorestone}S
      {cost.Vudadorov > 0 && ` ${cost.Vudadorov}G`})
    </HudButton>
  );
}

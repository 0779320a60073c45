/*
 * Shows one of the player's plots and the chores that can be done on it now. PlotCard draws the
 * state of soil, crop and protection, PlotWork chooses the buttons from that state, and
 * SoilUpgrade adds the next soil tier if there is one to offer. No plot is changed here: each
 * button calls a handler of the farm group with the plot's id, and the card changes when a new
 * plot comes in. The plot that has the focus also gets the fitting shelf.
 */
import { CROP_CATALOG, type CropId, canPlantCrop } from "@brindova/content/farming/crops";
import type { FarmPlot } from "@brindova/content/farming/plots";
import { nextSoilTier, PLOT_UPGRADE_SPECS, soilBed } from "@brindova/content/farming/soil";
import { isWindbreakFitting } from "@brindova/content/regional/fittings";
import { type Translate, useI18n } from "../../i18n";
import { cropName } from "../../i18n/content-names";
import { nameOfItem } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { Meter } from "../../ui/Meter";
import { useUntilSeen } from "../../ui/useUntilSeen";
import { FittingShelf } from "../fittings/FittingShelf";
import { type FarmGroup, levelOf, useGoods } from "../goods";
import { countBuilt, type FarmGoods } from "./farmGoods";

interface PlotCardProps {
  farm: FarmGroup;
  goods: FarmGoods;
  plot: FarmPlot;
  /**
   * Used for display only; the handlers go by plot.structureId.
   */
  number: number;
  /** What would be planted. */
  cropId: CropId;
  /**
   * Decided by the caller for the harvest. It is both the label of the button and the argument
   * sent with it, so the two cannot disagree.
   */
  toSilo: boolean;
}

export function PlotCard(props: PlotCardProps) {
  const { farm, plot, number } = props;
  // The fitting belongs to the focused structure, not to each card, so it is used below only
  // together with isOpened. Otherwise every plot in the list would claim the same windbreak.
  const cover = useGoods().fitting?.target.regionalFitting;
  const { t, locale } = useI18n();
  const isOpened = plot.structureId === farm.focusPlotId;
  const crop = plot.cropId ? CROP_CATALOG[plot.cropId] : null;
  // The multiplier is shown as a whole percentage, so 1.25 becomes "125% speed". The bonus yield
  // is mentioned only when it is above 0.
  const { name: soil, speedMultiplier, bonusYield } = soilBed(plot.upgradeTier);
  return (
    <li className="farm-plot">
      <header>
        <ItemArt itemId={crop?.harvestItemId ?? "FARMING_HOE"} size={40} />
        <div>
          <h4>
            {t(
              "farm.plotOf",
              { number, name: crop ? cropName(t, crop) : t("farm.emptyBed", {}, "Empty Tilled Bed") },
              "Plot #{{number}} · {{name}}",
            )}
          </h4>
          <small>
            {t("farm.tier", {}, "Tier:")} <b>{told(locale, soil)}</b> (
            {t("farm.speed", { percent: Math.round(speedMultiplier * 100) }, "{{percent}}% speed")}
            {bonusYield > 0 && `, ${t("farm.moreYield", { count: bonusYield }, "+{{count}} yield")}`})
          </small>
        </div>
      </header>
      <p className="tags">
        <span className={plot.fenced || plot.scarecrowProtected ? "tag gain" : "tag loss"}>
          {isOpened && isWindbreakFitting(cover)
            ? t("farm.windbreak", {}, "Windbreak (Critter-Proof)")
            : protectionOf(t, plot, farm)}
        </span>
        {plot.watered && <span className="tag">{t("farm.watered", {}, "Watered")}</span>}
        {plot.fertilized && <span className="tag">{t("farm.fertilized", {}, "Fertilized")}</span>}
      </p>
      {crop && (
        <>
          <p>
            {t("farm.stageIs", {}, "Stage:")} <b>{t(`farm.stage.${plot.stage}`, {}, plot.stage)}</b> (
            {plot.growthPercent}%) · {t("farm.expected", {}, "Expected Harvest:")}{" "}
            <b>
              {plot.expectedYield}× {cropName(t, crop)}
            </b>{" "}
            {t("farm.plusSeed", {}, "+ 1 Seed")}
            {plot.critterDamagePct > 0 &&
              ` (${t("farm.nibbled", { percent: plot.critterDamagePct }, "−{{percent}}% critter nibble")})`}
          </p>
          <Meter
            label={t("farm.growth", { number }, "Plot #{{number}} growth")}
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

/**
 * Puts the protection of a plot into one phrase. The order matters, because several kinds can hold
 * at once and the first match is the one shown.
 */
function protectionOf(
  t: Translate,
  { upgradeTier, fenced, scarecrowProtected }: FarmPlot,
  { farmBuildings }: FarmGroup,
): string {
  // Soil that keeps critters off by itself outranks fences and scarecrows, so a fenced plot with
  // such soil is still described by its dome.
  if (soilBed(upgradeTier).critterProof) return t("farm.cloche", {}, "Cloche Dome (Critter-Proof)");
  // The plot is marked as scarecrow protected although no scarecrow is among the farm's buildings,
  // so the ward is given the lantern's name. With one scarecrow built the same plot falls through
  // to "Scarecrow Ward", and with a fence to the combined text.
  if (scarecrowProtected && !fenced && countBuilt(farmBuildings, "SCARECROW") === 0) {
    return t("farm.lanternWard", {}, "Lantern Ward");
  }
  if (fenced && scarecrowProtected) return t("farm.fencedAndWard", {}, "Fenced + Scarecrow Ward");
  if (fenced) return t("farm.fenced", {}, "Fenced Perimeter");
  return scarecrowProtected
    ? t("farm.ward", {}, "Scarecrow Ward")
    : t("farm.unfenced", {}, "Unfenced (Critter Risk)");
}

/**
 * Offers the chores that fit the plot: planting on an empty bed, watering while a crop grows dry,
 * harvesting once it is ready. Fertilizing depends only on plot.fertilized, so it can appear
 * beside any of these.
 */
function PlotWork(props: PlotCardProps) {
  const { farm, plot, goods, cropId, toSilo } = props;
  const held = useGoods();
  // Each chore that is done gives its place to the next one.
  const pending = useUntilSeen(held.pending);
  const { t } = useI18n();
  const id = plot.structureId;
  const growing = plot.cropId ? CROP_CATALOG[plot.cropId] : null;
  // Both parts are needed: a stage of "ready" counts only while there is a crop to harvest.
  const isReady = growing !== null && plot.stage === "ready";
  // Pack and silo count, what lies at home does not, unlike in the barn. The seeds below are
  // counted the same way.
  const fertilizer = goods.inPack("FERTILIZER") + goods.inSilo("FERTILIZER");
  const chosen = CROP_CATALOG[cropId];
  const seeds = goods.inPack(chosen.seedItemId) + goods.inSilo(chosen.seedItemId);
  const canPlant = canPlantCrop(cropId, levelOf(held));
  // The crop name is empty on a bare bed, but the harvest button that uses it appears only when
  // isReady, which requires a crop.
  const harvest = { count: plot.expectedYield, crop: growing ? cropName(t, growing) : "" };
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
          {t(
            "farm.plantSeeds",
            { crop: cropName(t, chosen), count: seeds },
            "Plant {{crop}} ({{count}} seeds)",
          )}
        </HudButton>
      )}
      {growing && !isReady && !plot.watered && (
        <HudButton pending={pending} onPress={() => farm.onFarmWater(id)}>
          {t("farm.water", {}, "Water Plot (+35% speed)")}
        </HudButton>
      )}
      {!plot.fertilized && (
        <HudButton pending={pending} disabled={fertilizer === 0} onPress={() => farm.onFarmFertilize(id)}>
          {t("farm.fertilize", { count: fertilizer }, "Fertilize ({{count}} avail)")}
        </HudButton>
      )}
      {isReady && (
        <HudButton look="primary" pending={pending} onPress={() => farm.onFarmHarvest(id, toSilo)}>
          {toSilo
            ? t("farm.harvestSilo", harvest, "Harvest {{count}}× {{crop}} → Silo")
            : t("farm.harvestPack", harvest, "Harvest {{count}}× {{crop}} → Pack")}
        </HudButton>
      )}
      <SoilUpgrade {...props} pending={pending} />
    </div>
  );
}

/**
 * The level comes before the seeds, so a player who lacks both is told about the level first.
 * These are the same two conditions that disable the plant button.
 */
function plantHint(t: Translate, crop: (typeof CROP_CATALOG)[CropId], can: boolean, seeds: number) {
  if (!can) return t("farm.needLevel", { level: crop.minLevel }, "Requires Player Lv {{level}}");
  return seeds === 0
    ? t("farm.needSeed", { name: nameOfItem(t, crop.seedItemId) }, "Need 1× {{name}}")
    : t("farm.plant", { crop: cropName(t, crop) }, "Plant {{crop}}");
}

function SoilUpgrade({ farm, plot, pending }: PlotCardProps & { pending: boolean }) {
  const { farmResources, focusPlotId, onFarmUpgradePlot } = farm;
  const held = useGoods();
  const { t, locale } = useI18n();
  const { fitting } = held;
  const next = nextSoilTier(plot.upgradeTier);
  const isCovered = fitting?.target.regionalFitting && plot.structureId === focusPlotId;
  // Nothing is offered at the last tier. A plot in focus that has a regional fitting is not
  // offered the glass cloche either, while its other upgrades stay available.
  if (!next || (isCovered && next === "GLASS_CLOCHE")) return null;
  const { name, minLevel, cost, summary } = PLOT_UPGRADE_SPECS[next];
  // Unknown resources count as none, so only an upgrade that costs nothing could then be paid.
  const has = farmResources ?? { Vurozore: 0, Shorestone: 0, Vudadorov: 0 };
  // All three must suffice; a surplus of wood does not make up for missing stone.
  const canPay =
    has.Vurozore >= cost.Vurozore && has.Shorestone >= cost.Shorestone && has.Vudadorov >= cost.Vudadorov;
  // Glass is named only when it is needed, and the false it leaves otherwise is filtered out
  // before joining. A cost of 4 wood, 2 stone and no glass reads "4W 2S".
  const price = [
    t("farm.wood", { count: cost.Vurozore }, "{{count}}W"),
    t("farm.stone", { count: cost.Shorestone }, "{{count}}S"),
    cost.Vudadorov > 0 && t("farm.glass", { count: cost.Vudadorov }, "{{count}}G"),
  ];
  return (
    <HudButton
      pending={pending}
      disabled={levelOf(held) < minLevel || !canPay}
      title={told(locale, summary)}
      onPress={() => onFarmUpgradePlot(plot.structureId)}
    >
      {t(
        "farm.upgradeSoil",
        { name: told(locale, name), level: minLevel, cost: price.filter(Boolean).join(" ") },
        "Upgrade: {{name}} (Lv {{level}} · {{cost}})",
      )}
    </HudButton>
  );
}

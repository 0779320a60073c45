import { CROP_CATALOG, CROP_IDS, type CropId, canPlantCrop } from "@brindova/content/farming/crops";
import type { FarmPlot } from "@brindova/content/farming/plots";
import { useEffect, useState } from "react";
import { useI18n } from "../../i18n";
import { itemName } from "../../i18n/content-names";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { type FarmGroup, levelOf, useGoods } from "../goods";
import { countBuilt, type FarmGoods, type FarmTabProps } from "./farmGoods";
import { PlotCard } from "./PlotCard";

interface PlotsProps extends FarmTabProps {
  goods: FarmGoods;
  plots: readonly FarmPlot[];
}

interface Chore {
  kind: "water" | "harvest";
  plotId: string;
  toSilo: boolean;
}

/** The seeds to choose from, and the player's plots. */
export function Plots({ farm, goods, plots, lockedView }: PlotsProps) {
  const { t } = useI18n();
  const { pending = false } = useGoods();
  const [cropId, setCropId] = useState<CropId>("SEA_OAT");
  const [wantsSilo, setWantsSilo] = useState<boolean>();
  const hasSilo = countBuilt(farm.farmBuildings, "FARM_SILO") > 0;
  const toSilo = wantsSilo ?? hasSilo;
  // The silo takes a harvest whole, with up to two seeds, or not at all.
  const areStored = (harvests: readonly FarmPlot[]) =>
    toSilo && harvests.reduce((sum, plot) => sum + plot.expectedYield + 2, goods.stored) <= goods.capacity;
  const [chores, setChores] = useChores(farm, pending);
  const dry = plots.filter(({ cropId: planted, stage, watered }) => planted && stage !== "ready" && !watered);
  const ripe = plots.filter(({ cropId: planted, stage }) => planted && stage === "ready");
  const doAll = (kind: Chore["kind"], where: readonly FarmPlot[]) =>
    setChores(
      where.map(({ structureId: plotId }, index) => {
        return { kind, plotId, toSilo: areStored(where.slice(0, index + 1)) };
      }),
    );
  const isBusy = chores.length > 0;
  return (
    <div className="farm-panes">
      <Seeds goods={goods} chosen={cropId} choose={setCropId} />
      <section>
        <h3>{t("farm.yourPlots", { count: plots.length }, "Your Farm Plots ({{count}})")}</h3>
        <div className="pack-line">
          <span>
            {t(
              "farm.fertilizer",
              { count: goods.inPack("FERTILIZER") + goods.inSilo("FERTILIZER") },
              "Fertilizer: {{count}} avail",
            )}
          </span>
          <label className="craft-filter">
            <input
              type="checkbox"
              checked={toSilo}
              onChange={(event) => setWantsSilo(event.target.checked)}
            />
            {t("farm.autoStore", {}, "Auto-store harvests in Storage Silo")}
          </label>
          {toSilo && !hasSilo && lockedView && (
            <small className="loss">
              {t(
                "farm.noSiloYet",
                {},
                "You have no Storage Silo yet. What is stored there is kept, but you can take it out only when you have built one.",
              )}
            </small>
          )}
          {dry.length > 0 && (
            <HudButton pending={pending} disabled={isBusy} onPress={() => doAll("water", dry)}>
              {t("farm.waterAll", { count: dry.length }, "Water All ({{count}})")}
            </HudButton>
          )}
          {ripe.length > 0 && (
            <HudButton
              look="primary"
              pending={pending}
              disabled={isBusy}
              onPress={() => doAll("harvest", ripe)}
            >
              {t("farm.harvestAll", { count: ripe.length }, "Harvest All Ready ({{count}})")}
            </HudButton>
          )}
        </div>
        {plots.length === 0 && <NoPlots />}
        <ul className="farm-plots">
          {plots.map((plot, index) => (
            <PlotCard
              key={plot.structureId}
              farm={farm}
              goods={goods}
              plot={plot}
              cropId={cropId}
              toSilo={areStored([plot])}
              number={index + 1}
            />
          ))}
        </ul>
      </section>
    </div>
  );
}

/** Work on many plots goes out one by one, each when the one before is done. */
function useChores({ onFarmWater, onFarmHarvest }: FarmGroup, pending: boolean) {
  const [chores, setChores] = useState<readonly Chore[]>([]);
  useEffect(() => {
    const [chore, ...rest] = chores;
    if (pending || !chore) return;
    setChores(rest);
    if (chore.kind === "water") onFarmWater(chore.plotId);
    else onFarmHarvest(chore.plotId, chore.toSilo);
  }, [chores, pending, onFarmWater, onFarmHarvest]);
  return [chores, setChores] as const;
}

interface SeedsProps extends Pick<PlotsProps, "goods"> {
  chosen: CropId;
  choose(cropId: CropId): void;
}

function Seeds({ goods, chosen, choose }: SeedsProps) {
  const characterLevel = levelOf(useGoods());
  const { t } = useI18n();
  return (
    <section>
      <h3>
        {t("farm.cropTiers", {}, "Crop Tiers")} (
        {t("vitals.levelShort", { level: characterLevel }, "Lv {{level}}")})
      </h3>
      <p>{t("farm.selectSeed", {}, "Select Seed to Plant")}</p>
      <div className="farm-seeds">
        {CROP_IDS.map((id) => {
          const { name, minLevel, tier, growDurationMs, baseYield, xpReward, seedItemId, harvestItemId } =
            CROP_CATALOG[id];
          const [pack, silo] = [goods.inPack(seedItemId), goods.inSilo(seedItemId)];
          const canPlant = canPlantCrop(id, characterLevel);
          return (
            <HudButton
              key={id}
              className={canPlant ? "" : "is-dimmed"}
              pressed={id === chosen}
              onPress={() => choose(id)}
            >
              <ItemArt itemId={harvestItemId} size={32} />
              <span>
                {itemName(t, harvestItemId, name)}{" "}
                <span className={canPlant ? "tag gain" : "tag loss"}>
                  {t("farm.cropTier", { level: minLevel, tier }, "Lv {{level}}+ · Tier {{tier}}")}
                </span>
                <small>
                  {t(
                    "farm.seedFacts",
                    { seconds: Math.round(growDurationMs / 1000), count: baseYield, xp: xpReward },
                    "{{seconds}}s grow · Base yield {{count}} · +{{xp}} XP · Seeds:",
                  )}{" "}
                  <b>{pack + silo}</b> ({t("farm.seedPlaces", { pack, silo }, "{{pack}} pack, {{silo}} silo")}
                  )
                </small>
              </span>
            </HudButton>
          );
        })}
      </div>
    </section>
  );
}

function NoPlots() {
  const { t } = useI18n();
  return (
    <>
      <p>{t("farm.noPlots", {}, "No Farm Plots built yet on your homestead.")}</p>
      <p>
        {t(
          "farm.howToPlot",
          {},
          "Open Build on the coast and place a Farm Plot (4 Wood, 2 Stone), plus Wood/Stone Fences or a Scarecrow to protect your crops from hungry critters.",
        )}
      </p>
    </>
  );
}

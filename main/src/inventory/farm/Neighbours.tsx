/*
 * Lists the plots of other farmers for viewing, each with its crop, soil and protection, and
 * offers no action on them. The list is already sorted out by owner when it arrives from FarmTab;
 * here it is only turned into text, and an empty one brings up a hint to explore.
 */
import { CROP_CATALOG } from "@brindova/content/farming/crops";
import type { FarmPlot } from "@brindova/content/farming/plots";
import { soilBed } from "@brindova/content/farming/soil";
import { useI18n } from "../../i18n";
import { cropName } from "../../i18n/content-names";
import { told } from "../../i18n/told";
import { ItemArt } from "../../ui/ItemArt";

/** To be looked at only. */
export function Neighbours({ plots }: { plots: readonly FarmPlot[] }) {
  const { t, locale } = useI18n();
  return (
    <section aria-label={t("farm.visible", {}, "Neighbours' visible farm plots")}>
      <h3>
        {t(
          "farm.neighboursTitle",
          {},
          "Neighbours’ Planted Farm Plots (Publicly Viewable · Non-Interactable)",
        )}
      </h3>
      <p>
        {t(
          "farm.neighboursHelp",
          {},
          "You can admire what other farmers have planted across the coast, inspect their soil upgrades, and watch their crops ripen in real time—but only the plot owner can water, fertilize, upgrade, or harvest their plots.",
        )}
      </p>
      {plots.length === 0 && (
        <p>
          {t(
            "farm.noneVisible",
            {},
            "No neighbour farm plots are within sight right now. Explore along the coast to see other farmers’ homestead gardens!",
          )}
        </p>
      )}
      <ul className="farm-plots">
        {plots.map(({ structureId, ownerName, cropId, growthPercent, stage, ...plot }) => {
          // A plot without a cropId gives null, and everything about the crop hangs on that: the
          // picture falls back to the hoe and the text to fallow soil.
          const crop = cropId ? CROP_CATALOG[cropId] : null;
          // Growth and stage are shown only with a crop, as in "Sea Oat (40% · growing)" for a
          // crop of that name and a stage called growing. The stage serves twice, as the end of
          // the translation key and as the fallback text, so a stage without a translation shows
          // its raw value. Fence and scarecrow are reported separately, since a plot can have
          // both.
          return (
            <li
              key={structureId}
              className="farm-plot"
              aria-label={t("farm.spokenPlot", { name: ownerName }, "{{name}}'s farm plot (view only)")}
            >
              <header>
                <ItemArt itemId={crop?.harvestItemId ?? "FARMING_HOE"} size={40} />
                <div>
                  <h4>{t("farm.plotOwner", { name: ownerName }, "{{name}}’s Farm Plot")}</h4>
                  <small>
                    {crop
                      ? `${cropName(t, crop)} (${growthPercent}% · ${t(`farm.stage.${stage}`, {}, stage)})`
                      : t("farm.fallow", {}, "Fallow Tilled Soil")}
                  </small>
                </div>
                <span className="tag">{t("farm.viewOnly", {}, "View Only")}</span>
              </header>
              <small>
                {t("farm.soil", { name: told(locale, soilBed(plot.upgradeTier).name) }, "Soil: {{name}}")} ·{" "}
                {plot.fenced ? t("farm.closed", {}, "Fenced") : t("farm.open", {}, "Unfenced")}
                {plot.scarecrowProtected && ` · ${t("farm.ward", {}, "Scarecrow Ward")}`}
              </small>
            </li>
          );
        })}
      </ul>
    </section>
  );
}

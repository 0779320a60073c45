import { CROP_CATALOG } from "@brindova/content/farming/crops";
import type { FarmPlot } from "@brindova/content/farming/plots";
import { soilBed } from "@brindova/content/farming/soil";
import { ItemArt } from "../../ui/ItemArt";

/** To be looked at only. */
export function Neighbours({ plots }: { plots: readonly FarmPlot[] }) {
  return (
    <section aria-label="Neighbours' visible farm plots">
      <h3>Neighbours’ Planted Farm Plots (Publicly Viewable · Non-Interactable)</h3>
      <p>
        You can admire what other farmers have planted across the coast, inspect their soil upgrades, and
        watch their crops ripen in real time—but only the plot owner can water, fertilize, upgrade, or harvest
        their plots.
      </p>
      {plots.length === 0 && (
        <p>
          No neighbour farm plots are within sight right now. Explore along the coast to see other farmers’
          homestead gardens!
        </p>
      )}
      <ul className="farm-plots">
        {plots.map(({ structureId, ownerName, cropId, growthPercent, stage, ...plot }) => {
          const crop = cropId ? CROP_CATALOG[cropId] : null;
          return (
            <li key={structureId} className="farm-plot" aria-label={`${ownerName}'s farm plot (view only)`}>
              <header>
                <ItemArt itemId={crop?.harvestItemId ?? "FARMING_HOE"} size={40} />
                <div>
                  <h4>{ownerName}’s Farm Plot</h4>
                  <small>{crop ? `${crop.name} (${growthPercent}% · ${stage})` : "Fallow Tilled Soil"}</small>
                </div>
                <span className="tag">View Only</span>
              </header>
              <small>
                Soil: {soilBed(plot.upgradeTier).name} · {plot.fenced ? "Fenced" : "Unfenced"}
                {plot.scarecrowProtected && " · Scarecrow Ward"}
              </small>
            </li>
          );
        })}
      </ul>
    </section>
  );
}

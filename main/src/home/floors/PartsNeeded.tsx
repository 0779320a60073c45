import { BUILDING_DISPLAY_NAMES } from "@brindova/content/build-menu";
import { useShellServices } from "../../harbour/shell/shell";
import { useGame } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { buildingName } from "../../i18n/content-names";
import { nameOfItem } from "../../i18n/item-names";
import { lastMadeAt } from "../../inventory/crafting/workplace";
import { workshopsFor } from "../../inventory/workshops";
import { store as keep } from "../../page/readStored";
import { HudButton } from "../../ui/HudButton";
import { ComponentStockLine } from "../parts/ComponentStockLine";
import { type Bench, benchFor } from "./bench";

interface PartsNeededProps {
  stock: Readonly<Record<string, number | undefined>>;
  needs: Readonly<Record<string, number>>;
}

/** What a piece of the house is built of, and the way to where one makes what is missing. */
export function PartsNeeded({ stock, needs }: PartsNeededProps) {
  const { t } = useI18n();
  const game = useGame();
  const lead = useLeadToBench();
  const missing = Object.keys(needs).filter((itemId) => (stock[itemId] ?? 0) < (needs[itemId] ?? 0));
  const sources = workshopsFor(missing).map((workshop) => ({
    ...workshop,
    bench: benchFor(game, workshop.makes[0] ?? ""),
  }));
  const toBuild = new Set(sources.flatMap(({ bench }) => (bench && !bench.place ? bench.building : [])));
  return (
    <>
      <ComponentStockLine stock={stock} needs={needs} />
      {sources.map(({ name, makes, bench }) => (
        <p key={name} className="floor-source">
          <small>
            {t(
              "floors.madeAt",
              {
                parts: makes.map((itemId) => nameOfItem(t, itemId)).join(", "),
                place: name,
              },
              "{{parts}}: made at the {{place}}",
            )}
          </small>
          {bench?.place && (
            <HudButton look="quiet" onPress={() => lead(bench)}>
              {t("build.find", {}, "Find")}
            </HudButton>
          )}
        </p>
      ))}
      {[...toBuild].map((id) => (
        <p key={id}>
          <small>
            {t(
              "floors.workshopFirst",
              { name: buildingName(t, id, BUILDING_DISPLAY_NAMES[id] ?? id) },
              "Build this outside first: {{name}}",
            )}
          </small>
        </p>
      ))}
    </>
  );
}

/** The way begins at the door, and the bench lies open at what is missing. */
function useLeadToBench(): (bench: Bench) => void {
  const { t } = useI18n();
  const { store, notices } = useShellServices();
  return ({ place = null, machineId, recipeId }) => {
    keep(lastMadeAt(machineId), recipeId);
    store.set({ guidedOutside: place });
    store.setOpen({ floorBoard: false });
    notices.notify(t("floors.wayOutside", {}, "Step outside, and you are shown the way."));
  };
}

/*
 * Lists the parts that a piece needs beside the stock, then says for the missing ones where they
 * are made and which of those buildings the player has yet to put up. All of it is worked out anew
 * from the stock, the needs and the structures of the world at each render, and nothing is ordered
 * here.
 */
import { BUILDING_DISPLAY_NAMES } from "@brindova/content/build-menu";
import { getMachine } from "@brindova/content/machines";
import { recipeForOutput } from "@brindova/content/recipes/lookup";
import { useGame } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { buildingName } from "../../i18n/content-names";
import { nameOfItem } from "../../i18n/item-names";
import { workshopsFor } from "../../inventory/workshops";
import { ComponentStockLine } from "../parts/ComponentStockLine";

interface PartsNeededProps {
  stock: Readonly<Record<string, number | undefined>>;
  needs: Readonly<Record<string, number>>;
}

/** What a piece of the house is built of, and where one makes what is missing. */
export function PartsNeeded({ stock, needs }: PartsNeededProps) {
  const { t } = useI18n();
  const { worldStructures = [] } = useGame();
  // An item absent from the stock counts as none. With 2 of 3 it is missing, with 3 of 3 it is
  // not.
  const missing = Object.keys(needs).filter((itemId) => (stock[itemId] ?? 0) < (needs[itemId] ?? 0));
  // Only an explicit false marks a building site. A structure that says nothing of being complete
  // counts as built.
  const built = new Set<string>(
    worldStructures.filter(({ complete }) => complete !== false).map(({ templateId }) => templateId),
  );
  // A set, so two missing parts from the same building ask for it once.
  const toBuild = new Set(missing.flatMap(workshopOf).filter((building) => !built.has(building)));
  return (
    <>
      <ComponentStockLine stock={stock} needs={needs} />
      {workshopsFor(missing).map(({ name, makes }) => (
        <p key={name}>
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

/** The building with the machine that makes a part. */
function workshopOf(itemId: string): string[] {
  // A part without a recipe or a known machine gives an empty list, which flatMap drops: no
  // building is named for it.
  const machine = getMachine(recipeForOutput(itemId)?.requiredMachine ?? "");
  return machine ? [machine.building] : [];
}

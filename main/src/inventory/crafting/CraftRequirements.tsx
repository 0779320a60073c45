/*
 * Explains the levels behind a recipe in a fold-out. recipeLevelRequirements works them out, and
 * the code here only words them. An undefined level means that there is no such level, and each
 * has its own sentence instead of a number.
 */
import { type RecipeLike, recipeLevelRequirements } from "@brindova/content/crafting-access";
import { useI18n } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { Disclosure } from "../../ui/Disclosure";

/** From which level one can make something, and get all of it alone. */
export function CraftRequirements({ recipe }: { recipe: RecipeLike }) {
  const { t, locale } = useI18n();
  const needs = recipeLevelRequirements(recipe);
  const { knownLevel, operatorLevel, stationName, stationLevel, selfSupplyLevel, inputLevels } = needs;
  // The summary line always has a second half: either the level to make from or the notice that no
  // station is available.
  const makeFrom =
    operatorLevel === undefined
      ? t("craft.stationUnavailable", {}, "Station unavailable")
      : t("craft.makeFromLv", { level: operatorLevel }, "Make from Lv {{level}}");
  // Names only ingredients whose source comes later than the crafting itself. With an operator
  // level of 5, inputs of level 3, 8 and undefined leave the last two. Without an operator level 0
  // is assumed, so every input above level 0 is listed.
  const later = inputLevels.filter(({ level }) => level === undefined || level > (operatorLevel ?? 0));
  return (
    <Disclosure
      className="craft-needs"
      summary={`${t("craft.recipeLv", { level: knownLevel }, "Recipe Lv {{level}}")} · ${makeFrom}`}
    >
      <p>
        {stationName && told(locale, stationName)}
        {stationLevel !== undefined &&
          ` · ${t("craft.stationLv", { level: stationLevel }, "Station Lv {{level}}")}`}
        .
      </p>
      <p>
        {selfSupplyLevel === undefined
          ? t(
              "craft.noSelfSupply",
              {},
              "No guaranteed self-supply level: an ingredient has a rare or unavailable source.",
            )
          : t(
              "craft.selfSupplyFrom",
              { level: selfSupplyLevel },
              "Gather or grow your own ingredients from Lv {{level}}.",
            )}
      </p>
      {later.map(({ itemId, level }) => (
        <p key={itemId}>
          {nameOfItem(t, itemId)}:{" "}
          {level === undefined
            ? t("craft.rareSource", {}, "rare or unavailable source")
            : t("craft.lvSource", { level }, "Lv {{level}} source")}
          .
        </p>
      ))}
      <p>
        {t(
          "craft.useOwnIngredients",
          {},
          "Use ingredients you already own at the make level. Learn any required scroll, then stand beside the built station.",
        )}
      </p>
    </Disclosure>
  );
}

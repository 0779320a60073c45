/*
 * Shows in one line what takes up the home's infrastructure units, from the figures that
 * unitsInUse draws from the game. The heart and the farther places give false instead of a text
 * when they use none.
 */
import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { useGame } from "../harbour/shell/world";
import { useI18n } from "../i18n";
import { buildingName } from "../i18n/content-names";
import { Pieces } from "../ui/Pieces";
import { unitsInUse } from "./unitsInUse";

/** What uses the infrastructure units of the player's home, for whoever has none left. */
export function HomeUnits() {
  const { t } = useI18n();
  // Each templateId must be in BUILDING_HIERARCHY, since its English name is read there without a
  // check.
  const { heart, buildings, elsewhere } = unitsInUse(useGame());
  return (
    <small className="home-units">
      {t("build.unitsUsedBy", {}, "Used by:")}{" "}
      <Pieces
        of={[
          heart > 0 && t("build.unitsOfHeart", { units: heart }, "Starter heart {{units}} (stays)"),
          ...buildings.map(
            ({ templateId, units }) =>
              `${buildingName(t, templateId, BUILDING_HIERARCHY[templateId].name)} ${units}`,
          ),
          elsewhere > 0 && t("build.unitsElsewhere", { units: elsewhere }, "Farther away {{units}}"),
        ]}
      />
      . {t("build.unitsFreed", {}, "Taking a building down frees its units.")}
    </small>
  );
}

/*
 * Shows the Chart House plan with two ways forward: opening a shared project, or placing the
 * building at once from the component stock. Both buttons are disabled while the place is refused.
 * Beyond that, a project that is already open blocks the first one, and a stock short of the
 * requirements blocks the second.
 */
import { ComponentStockLine, componentStock } from "../../../home/parts/ComponentStockLine";
import { useI18n } from "../../../i18n";
import { meetsRequirements } from "../../../inventory/materials";
import { ProjectArtwork } from "../../../projects/ProjectArtwork";
import { HudButton } from "../../../ui/HudButton";
import { PlacementFrame } from "./PlacementFrame";
import type { Placement } from "./usePlacement";

/** Built together, or at once from parts that one has. */
export function ChartHousePlacement(placement: Placement) {
  const { you, refusal, pending, hasProject, place, openProject } = placement;
  const { t } = useI18n();
  // One reading of the stock feeds both the line shown to the player and the check on the second
  // button, so both start from the same counts.
  const stock = componentStock(you);
  const isBlocked = refusal !== undefined;
  return (
    <PlacementFrame
      {...placement}
      price={<ProjectArtwork piece="house" />}
      help={t("build.chartHouseHelp", {}, "Face the desk toward a clear path.")}
      confirm={
        <>
          <HudButton pending={pending} disabled={isBlocked || hasProject} onPress={() => openProject()}>
            {t("project.open", {}, "Open project")}
          </HudButton>
          <HudButton
            look="primary"
            pending={pending}
            disabled={isBlocked || !meetsRequirements(stock)}
            onPress={() => place()}
          >
            {t("build.fitChartHouse", {}, "Fit Chart House")}
          </HudButton>
        </>
      }
    >
      <ComponentStockLine stock={stock} />
    </PlacementFrame>
  );
}

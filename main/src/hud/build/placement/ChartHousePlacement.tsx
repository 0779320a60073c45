import { ComponentStockLine, componentStock } from "../../../home/parts/ComponentStockLine";
import { useI18n } from "../../../i18n";
import { meetsRequirements } from "../../../inventory/materials";
import { HudButton } from "../../../ui/HudButton";
import { Shelf } from "../../../ui/Shelf";
import type { Placement } from "./usePlacement";

/** Built together, or at once from parts that one has. */
export function ChartHousePlacement(placement: Placement) {
  const { title, you, refusal, pending, hasProject, turn, drop, place, openProject } = placement;
  const { t } = useI18n();
  const stock = componentStock(you);
  const isBlocked = refusal !== undefined;
  return (
    <Shelf
      corner
      label="Building placement"
      title={title}
      actions={
        <>
          <HudButton icon="rotate" onPress={turn}>
            Rotate
          </HudButton>
          <HudButton onPress={drop}>Cancel</HudButton>
          <HudButton pending={pending} disabled={isBlocked || hasProject} onPress={() => openProject()}>
            {t("project.open", {}, "Open project")}
          </HudButton>
          <HudButton
            look="primary"
            pending={pending}
            disabled={isBlocked || !meetsRequirements(stock)}
            onPress={() => place()}
          >
            Fit Chart House
          </HudButton>
        </>
      }
    >
      <p role="status" className={refusal && "loss"}>
        {refusal ?? "Face the desk toward a clear path."}
      </p>
      <ComponentStockLine stock={stock} />
    </Shelf>
  );
}

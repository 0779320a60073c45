import { HudButton } from "../../ui/HudButton";
import type { PavilionGroup } from "../InventoryScreen/props";
import "./upgrades.css";

/** At a machine, one line on the building that it stands in. */
export function PavilionSummary({ pavilion, pending }: { pavilion?: PavilionGroup; pending?: boolean }) {
  if (!pavilion) return null;
  return (
    <p className="pavilion-summary">
      <span>Public Pavilion · Level {pavilion.structure.tier ?? 1}/5 · Free for everyone</span>
      <HudButton pending={pending} onPress={() => pavilion.onOpen()}>
        Level Pavilion
      </HudButton>
    </p>
  );
}

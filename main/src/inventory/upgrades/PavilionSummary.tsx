import { HudButton } from "../../ui/HudButton";
import { useGoods } from "../goods";
import "./upgrades.css";

/** At a machine, one line on the building that it stands in. */
export function PavilionSummary() {
  const { pavilion, pending } = useGoods();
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

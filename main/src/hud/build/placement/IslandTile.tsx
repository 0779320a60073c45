/*
 * Offers two number fields that move the plan by writing its column and row into the shared
 * preview.
 */
import { HOME_ISLAND_TILES } from "@brindova/content/game/home-island";
import { useShellServices } from "../../../harbour/shell/shell";
import { useI18n } from "../../../i18n";
import type { PlacementPreview } from "../../../scene/sceneModel";

/** On one's own island a plan lies on a numbered tile. */
export function IslandTile({ preview }: { preview: PlacementPreview }) {
  const { t } = useI18n();
  const { store } = useShellServices();
  const put = (side: "x" | "y", text: string) => {
    // Text that isn't a number gives NaN, which || 0 turns into 0; the result is then clamped to
    // the island. So 3.7 becomes 3, -2 becomes 0, and anything too large becomes HOME_ISLAND_TILES
    // - 1.
    const tile = Math.min(HOME_ISLAND_TILES - 1, Math.max(0, Math.trunc(Number(text)) || 0));
    store.set({ preview: { ...preview, [side]: tile } });
  };
  return (
    <div className="island-tile">
      {(["x", "y"] as const).map((side) => (
        <label key={side} className="field">
          {side === "x" ? t("build.column", {}, "Column") : t("build.row", {}, "Row")}
          <input
            type="number"
            min={0}
            max={HOME_ISLAND_TILES - 1}
            value={preview[side]}
            onChange={(event) => put(side, event.target.value)}
          />
        </label>
      ))}
    </div>
  );
}

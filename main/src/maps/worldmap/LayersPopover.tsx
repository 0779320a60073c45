/*
 * Shows a checkbox for each kind of mark on the map, with a sample of the mark beside it, and the
 * group's waypoint controls where the caller provides them. It holds no state: a change hands a
 * whole new set of layers back to the caller.
 */
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import type { MapLayers } from "./relations";

interface LayersPopoverProps {
  layers: MapLayers;
  setLayers(layers: MapLayers): void;
  groupCount: number;
  /**
   * Counts are only displayed; a layer with zero can still be switched.
   */
  guildCount: number;
  /** Present while the player leads a group. */
  waypoint?: { isPlacing: boolean; togglePlacing?(): void; clear?(): void };
}

/** What is shown on the map, and what its marks mean. */
export function LayersPopover({ layers, setLayers, groupCount, guildCount, waypoint }: LayersPopoverProps) {
  const { t } = useI18n();
  // Rows appear in this order. The key also forms the class of the sample, as in
  // map-legend--guild, so renaming a layer means renaming its style.
  const rows: readonly [layer: keyof MapLayers, label: string][] = [
    ["group", `${t("hud.group", {}, "Group")} (${groupCount})`],
    ["guild", `${t("map.guildHouses", {}, "Guild & Houses")} (${guildCount})`],
    ["homes", t("map.homes", {}, "Your House & Homesteads")],
    ["waygates", t("map.waygates", {}, "Waygates")],
    ["others", t("map.others", {}, "Other Explorers")],
  ];
  return (
    <section className="map-popover" aria-label={t("map.legend", {}, "Map layers and legend")}>
      {rows.map(([layer, label]) => (
        <label key={layer} className="map-layer">
          <input
            type="checkbox"
            checked={layers[layer]}
            onChange={(event) => setLayers({ ...layers, [layer]: event.target.checked })}
          />
          <span className={`map-legend map-legend--${layer}`} aria-hidden="true" />
          {label}
        </label>
      ))}
      {waypoint?.togglePlacing && (
        <HudButton pressed={waypoint.isPlacing} onPress={waypoint.togglePlacing}>
          {waypoint.isPlacing
            ? t("map.placeWaypoint", {}, "Click map to place waypoint…")
            : t("map.setWaypoint", {}, "Set Group Waypoint")}
        </HudButton>
      )}
      {waypoint?.clear && (
        <HudButton onPress={waypoint.clear}>{t("map.clearWaypoint", {}, "Clear Waypoint")}</HudButton>
      )}
    </section>
  );
}

import type { Point } from "@brindova/content/world-geography/units";
import { type ReactNode, useState } from "react";
import { useI18n } from "../../i18n";
import { FoldMark } from "../../ui/FoldMark";
import { HudButton } from "../../ui/HudButton";
import { requestResourceFocus, useResourceSearch } from "../resource-search/focus";
import { ResourceSearchPicker } from "../resource-search/ResourceSearchPicker";
import { ChartsPanel } from "./ChartsPanel";
import type { ChartControls, useChartSelection } from "./charts";
import { TileIdLookup } from "./TileIdLookup";
import type { ShownMap } from "./useMapView";
import { closeView, focusMapOn } from "./view";

/** They open at the same place, one at a time. */
type Popover = "layers" | "tools" | "charts";

/** In pixels. On narrower maps they would cover what was found. */
const NARROW = 700;

interface MapToolsProps {
  map: ShownMap;
  player: Point;
  characterLevel: number;
  hasCircuits: boolean;
  charts: ReturnType<typeof useChartSelection>;
  chartControls?: ChartControls;
  /** What can be shown on the map and hidden. */
  layers: ReactNode;
}

/** What helps to find something on the map. */
export function MapTools(props: MapToolsProps) {
  const { map, player, characterLevel, hasCircuits, charts, chartControls, layers } = props;
  const { view, setView, setPin } = map;
  const { t } = useI18n();
  const [popover, setPopover] = useState<Popover | null>(null);
  const { focusId } = useResourceSearch();
  const toggle = (name: Popover) => {
    // What was only looked at goes with the charts; the trail that one follows stays on the map.
    if (popover === "charts") charts.select("");
    // On a phone it would lie over what opens.
    setPin(null);
    setPopover(popover === name ? null : name);
  };
  const goTo = (point: Point) => setView((old) => closeView(old, point));
  const find = (id: string | null) => {
    requestResourceFocus(id);
    setPin(null);
    const found = focusMapOn(view, id);
    setView(found);
    if (found !== view && view.width < NARROW) setPopover(null);
  };
  return (
    <div className="map-tools">
      {popover === "layers" && layers}
      {popover === "tools" && (
        <section className="map-popover" aria-label={t("map.tools", {}, "Atlas Tools")}>
          <TileIdLookup
            onPick={(tile) => {
              goTo({ x: tile.wx, y: tile.wy });
              setPin(tile);
              setPopover(null);
            }}
          />
          <ResourceSearchPicker
            focusId={focusId}
            characterLevel={characterLevel}
            playerX={player.x}
            playerY={player.y}
            hasCircuits={hasCircuits}
            onFindResource={find}
          />
        </section>
      )}
      <HudButton expanded={popover === "layers"} onPress={() => toggle("layers")}>
        {t("map.layers", {}, "Layers")} <FoldMark open={popover === "layers"} />
      </HudButton>
      <HudButton expanded={popover === "tools"} onPress={() => toggle("tools")}>
        {t("map.findResource", {}, "Find Resource")} <FoldMark open={popover === "tools"} />
      </HudButton>
      <ChartsPanel
        isOpen={popover === "charts"}
        toggle={() => toggle("charts")}
        controls={chartControls}
        selected={charts.selected}
        onSelect={charts.select}
        onSpot={(stop) => {
          setPin(null);
          goTo(stop);
        }}
      />
    </div>
  );
}

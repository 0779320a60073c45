/*
 * Moves the view of the map through buttons and keys that share the same functions, so both act
 * alike. The view itself belongs to the caller and is replaced through setView, while closing is
 * passed on.
 */
import type { Point } from "@brindova/content/world-geography/units";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { useMapKeys } from "./keys";
import type { ShownMap } from "./useMapView";
import { MAX_MAP_SPAN, MIN_MAP_SPAN, viewAround, wholeWorldView, zoomMapAt } from "./view";

/**
 * Factors for zoomMapAt. They are not exact inverses: 0.72 × 1.38 is 0.9936.
 */
const ZOOM_IN = 0.72;
const ZOOM_OUT = 1.38;

interface MapButtonsProps extends Pick<ShownMap, "view" | "setView"> {
  player: Point;
  close(): void;
}

/** Nearer, farther, back to the player, and away from the map: by button and by key. */
export function MapButtons({ view, setView, player, close }: MapButtonsProps) {
  const { t } = useI18n();
  // The span also decides when a zoom button is disabled: from 100 units before its limit, so that
  // no press is offered for a change too small to notice.
  const { spanX, width, height } = view;
  // Works from the old view that setView hands in, so quick presses add up. The middle of the map
  // is the fixed point.
  const zoom = (factor: number) => setView((old) => zoomMapAt(old, factor, old.width / 2, old.height / 2));
  const showPlayer = () => setView(viewAround(player, width, height));
  useMapKeys({
    zoomIn: () => zoom(ZOOM_IN),
    zoomOut: () => zoom(ZOOM_OUT),
    showWorld: () => setView(wholeWorldView(width, height)),
    showPlayer,
    close,
  });
  const closeLabel = `${t("common.close", {}, "Close")} (Esc)`;
  return (
    <div className="map-controls">
      <HudButton icon="close" className="map-close" aria-label={closeLabel} onPress={close}>
        <span>{closeLabel}</span>
      </HudButton>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset is for fields */}
      <div role="group" aria-label={t("map.zoom", {}, "Map zoom controls")} className="map-zoom">
        <HudButton
          title={`${t("map.zoomIn", {}, "Zoom in")} (+)`}
          aria-label={t("map.zoomIn", {}, "Zoom in")}
          disabled={spanX <= MIN_MAP_SPAN + 100}
          onPress={() => zoom(ZOOM_IN)}
        >
          +
        </HudButton>
        <HudButton
          title={`${t("map.zoomOut", {}, "Zoom out")} (-)`}
          aria-label={t("map.zoomOut", {}, "Zoom out")}
          disabled={spanX >= MAX_MAP_SPAN - 100}
          onPress={() => zoom(ZOOM_OUT)}
        >
          −
        </HudButton>
        <HudButton
          title={`${t("map.centre", {}, "Center on me")} (C)`}
          aria-label={t("map.centre", {}, "Center on me")}
          onPress={showPlayer}
        >
          ◎
        </HudButton>
      </div>
    </div>
  );
}

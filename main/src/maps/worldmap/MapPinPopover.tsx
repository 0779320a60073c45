/*
 * Shows a small panel next to the pinned point and offers what can be done there. The point is
 * turned from world units into screen pixels, and the panel is put above it, below it or at the
 * highest allowed place, depending on its measured height. That height is known only after a first
 * render, so a new pin may render twice. Actions run the caller's callback first and then close
 * the panel.
 */
import { tileAtPoint } from "@brindova/content/world-geography/tiles";
import { useLayoutEffect, useRef, useState } from "react";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import type { MapPin } from "./MapPin";
import type { MapPeer } from "./relations";
import { mapWorldToScreen, type WorldMapView } from "./view";

interface MapPinPopoverProps {
  pin: MapPin;
  view: WorldMapView;
  /** Whom the pin names. */
  peer: MapPeer | undefined;
  onClose(): void;
  onTrack(focusId: string): void;
  onGuidePeer?(peerId: string): void;
  onVisitPeer?(peerId: string): void;
}

const WIDTH = 256;
/** Of the way from the popover's upper edge to what it tells of. */
const ROOM_ABOVE = 92;
/** From there to its upper edge, where it hangs below. */
const ROOM_BELOW = 40;
/** Under the title of the map. */
const HIGHEST = 66;

/** What the player pointed at, and what can be done about it. */
export function MapPinPopover(props: MapPinPopoverProps) {
  const { pin, view, peer, onClose, onTrack, onGuidePeer, onVisitPeer } = props;
  const { t } = useI18n();
  const panel = useRef<HTMLDivElement>(null);
  // Stays 0 until the layout effect has measured the panel. The effect runs before the browser
  // paints, so the place worked out from the old height is not seen. scrollHeight counts the whole
  // content even where maxHeight cuts it off.
  const [height, setHeight] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another pin has another height
  useLayoutEffect(() => setHeight(panel.current?.scrollHeight ?? 0), [pin]);
  const anchor = mapWorldToScreen(view, pin.wx, pin.wy);
  // Centred on the point with 12 pixels left free at the sides: in a view 800 wide, a point at 700
  // gives 532 instead of 572. In a view too narrow for both margins the left one wins.
  const left = Math.max(12, Math.min(view.width - WIDTH - 12, anchor.x - WIDTH / 2));
  // What is too tall to end above its place grows upwards, or else hangs below it.
  const lowest = Math.min(view.height - 150, anchor.y - 110);
  // A panel up to 92 high starts 110 above the point. A taller one moves up by the excess, which
  // keeps its lower edge 18 above the point: at y 400 in a view 800 high, a height of 192 gives
  // 290 - 100 = 190.
  const above = lowest - Math.max(0, height - ROOM_ABOVE);
  const below = anchor.y + ROOM_BELOW;
  // Hangs only if there is no room above and all of it fits below; otherwise it stays at HIGHEST
  // and maxHeight limits it.
  const hangs = above < HIGHEST && below + height + 12 <= view.height;
  const top = hangs ? below : Math.max(HIGHEST, above);
  const { id: tileId } = tileAtPoint(pin.wx, pin.wy);
  // The id is bound at render, so closing the panel cannot change whom the action is for.
  const after = (act: (id: string) => void, id: string) => () => {
    act(id);
    onClose();
  };
  return (
    <>
      {pin.kind === "tile" && (
        <span className="map-pin-ring" style={{ left: anchor.x, top: anchor.y }} aria-hidden="true" />
      )}
      <div
        ref={panel}
        role="status"
        className="map-pin"
        data-tile-id={tileId}
        style={{ left, top, maxHeight: view.height - top - 12 }}
      >
        <strong>{pin.title}</strong>
        <HudButton look="quiet" aria-label={t("map.closePin", {}, "Dismiss pin details")} onPress={onClose}>
          ×
        </HudButton>
        {pin.subtitle && (
          <p>
            {pin.subtitle} · {t("map.tile", { id: tileId }, "Tile {{id}}")}
          </p>
        )}
        {pin.detail && <p>{pin.detail}</p>}
        <GuideOnMiniMapButton focusId={pin.circuitFocusId} onTrack={(focusId) => after(onTrack, focusId)()} />
        {peer && (onGuidePeer || onVisitPeer) && (
          <div className="map-pin-actions">
            {onGuidePeer && (
              <HudButton onPress={after(onGuidePeer, peer.id)}>{t("map.track", {}, "Track")}</HudButton>
            )}
            {onVisitPeer && peer.canVisit && (
              <HudButton look="primary" onPress={after(onVisitPeer, peer.id)}>
                {t("social.visit", {}, "Visit")}
              </HudButton>
            )}
          </div>
        )}
      </div>
    </>
  );
}

interface GuideOnMiniMapButtonProps {
  focusId: string | undefined;
  onTrack(focusId: string): void;
}

function GuideOnMiniMapButton({ focusId, onTrack }: GuideOnMiniMapButtonProps) {
  const { t } = useI18n();
  // An empty id counts as none, and then not even the wrapping row is rendered.
  if (!focusId) return null;
  return (
    <div className="map-pin-actions">
      <HudButton look="primary" onPress={() => onTrack(focusId)}>
        {t("map.guideOnMini", {}, "Guide on Mini-Map")}
      </HudButton>
    </div>
  );
}

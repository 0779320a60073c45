import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { regionAt } from "@brindova/content/world-geography/coast";
import type { Point } from "@brindova/content/world-geography/units";
import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from "react";
import { coversOf, keepInSight, resizeMap } from "./inSight";
import type { MapPin } from "./MapPin";
import { measureMapElement, observeMapSize } from "./measure";
import { cavePin } from "./pins";
import { closeView, mapTier, regionView, type WorldMapView } from "./view";

/** What the map opens for: the player, unless a cave or a meeting is given. */
export interface OpeningPlace {
  playerX: number;
  playerY: number;
  focusCaveId?: string | null;
  companionMeeting?: Point | null;
}

/** What part of the world the map in `dialog` shows, and what the player points at there. */
export function useMapView(place: OpeningPlace, dialog: RefObject<HTMLElement | null>) {
  const { playerX, playerY, focusCaveId, companionMeeting } = place;
  const [view, setView] = useState(() => openingView(place, null));
  const [hovered, setHovered] = useState<string | null>(null);
  const [pin, setPin] = useState<MapPin | null>(null);
  const [isPlacing, setPlacing] = useState(false);

  // The map opens anew when what it opened for is somewhere else.
  const playerRegion = regionAt(playerX, playerY);
  const openingFor = [playerRegion, focusCaveId, companionMeeting?.x, companionMeeting?.y].join();
  const newest = useRef(place);
  newest.current = place;
  // biome-ignore lint/correctness/useExhaustiveDependencies: of the properties, only these open the map anew
  useLayoutEffect(() => {
    const cave = focusCave(newest.current);
    const opening = openingView(newest.current, dialog.current);
    // Otherwise it shows the player, who must not be under a button.
    const isElsewhere = cave || companionMeeting;
    const covers = coversOf(dialog.current);
    setView(isElsewhere ? opening : keepInSight(opening, { x: playerX, y: playerY }, covers));
    setPin(cave ? cavePin(cave) : null);
    setHovered(null);
    setPlacing(false);
  }, [openingFor]);
  useEffect(() => {
    return observeMapSize(dialog.current, (width, height) => {
      const { playerX: x, playerY: y } = newest.current;
      const covers = coversOf(dialog.current);
      setView((old) => resizeMap(old, { width, height }, { x, y }, covers));
    });
  }, [dialog]);
  const tier = mapTier(view);
  useEffect(() => {
    if (tier === "world") setPin(null);
  }, [tier]);
  return {
    view,
    setView,
    tier,
    hoveredRegion: tier === "world" ? hovered : null,
    setHovered,
    pin,
    setPin,
    isPlacing,
    setPlacing,
  };
}

export type ShownMap = ReturnType<typeof useMapView>;

function focusCave({ focusCaveId }: OpeningPlace) {
  return SEA_CAVE_ENTRANCES.find(({ id }) => id === focusCaveId);
}

function openingView(place: OpeningPlace, map: HTMLElement | null): WorldMapView {
  const { width, height } = measureMapElement(map);
  const cave = focusCave(place);
  const region = regionView(cave?.region ?? regionAt(place.playerX, place.playerY), width, height);
  return place.companionMeeting && !cave ? closeView(region, place.companionMeeting) : region;
}

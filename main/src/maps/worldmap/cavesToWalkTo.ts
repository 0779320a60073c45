import { SEA_CAVE_ENTRANCES, type SeaCaveEntrance } from "@brindova/content/sea-caves/entrances";
import { type Point, pointDistance } from "@brindova/content/world-geography/units";
import { type MapPin, wayTo } from "./MapPin";
import { HIT_RADIUS } from "./pins";
import { mapWorldToScreen, type WorldMapView } from "./view";

/**
 * The other caves that whoever pressed there may have meant, the nearest to the player first. Those around the village
 * share one mark, which the player's own covers: whoever presses a cave that is too far learns of them, too.
 */
export function cavesToWalkTo(
  { kind, wx, wy }: MapPin,
  view: WorldMapView,
  player: Point,
): SeaCaveEntrance[] {
  const pressed = mapWorldToScreen(view, wx, wy);
  const isFarCave = kind === "cave" && !wayTo(player, { x: wx, y: wy });
  const isUnderPress = ({ x, y }: Point) => {
    const at = mapWorldToScreen(view, x, y);
    return Math.hypot(at.x - pressed.x, at.y - pressed.y) <= HIT_RADIUS;
  };
  return SEA_CAVE_ENTRANCES.filter(
    (cave) => wayTo(player, cave) && (cave.x !== wx || cave.y !== wy) && (isFarCave || isUnderPress(cave)),
  ).sort((one, other) => pointDistance(one, player) - pointDistance(other, player));
}

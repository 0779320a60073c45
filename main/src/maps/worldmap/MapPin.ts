import { type Point, pointDistance, TILE_SIZE } from "@brindova/content/world-geography/units";
import { t } from "../../i18n";
import { FARTHEST_WALK } from "../../scene/tapWalk";

/** What the player pointed at. */
export interface MapPin {
  kind: "peer" | "house" | "guild_hall" | "waygate" | "city" | "cave" | "story" | "tile";
  title: string;
  /** May be empty. */
  subtitle: string;
  detail?: string;
  /** In world units. */
  wx: number;
  wy: number;
  peerId?: string;
  circuitFocusId?: string;
  /** If one can walk there. */
  way?: Point & { id?: string };
}

/** Nobody sets out for days. */
export function wayTo(from: Point, { x, y }: Point): MapPin["way"] {
  return pointDistance(from, { x, y }) > FARTHEST_WALK ? undefined : { x, y };
}

export function tilesAway(from: Point, to: Point): string {
  const tiles = Math.max(1, Math.round(Math.hypot(to.x - from.x, to.y - from.y) / TILE_SIZE));
  return t("nav.tilesAway", { tiles }, "{{tiles}} tiles away");
}

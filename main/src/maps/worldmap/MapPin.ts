/*
 * Describes what a pin on the map stands for, and words the distance between two world points.
 */
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { t } from "../../i18n";

/** What the player pointed at. */
export interface MapPin {
  kind: "peer" | "house" | "guild_hall" | "waygate" | "city" | "cave" | "tile";
  title: string;
  /** May be empty. */
  subtitle: string;
  detail?: string;
  /** In world units. */
  wx: number;
  wy: number;
  peerId?: string;
  circuitFocusId?: string;
}

export function tilesAway(from: Point, to: Point): string {
  // A straight line in whole tiles, never under 1: 0.4 of a tile and even the same point read as
  // 1.
  const tiles = Math.max(1, Math.round(Math.hypot(to.x - from.x, to.y - from.y) / TILE_SIZE));
  return t("nav.tilesAway", { tiles }, "{{tiles}} tiles away");
}

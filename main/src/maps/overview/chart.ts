import { type Point, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import type { Home } from "@brindova/protocol/gameState";
import { type SceneView, unwrapNear } from "../../engine3d/sceneView";
import type { Pen } from "../cartography/shapes";
import type { Deck } from "./moorings";

/** What the painted chart shows, and where on the page it lies. */

const { width: WORLD_WIDTH, height: WORLD_HEIGHT } = WORLD_DIMENSIONS;

export type ChartHome = Pick<Home, "id" | "x" | "y" | "structures"> & { assembly?: Home["assembly"] };

export interface ChartCluster extends Point {
  count: number;
}

export interface ChartPlayer extends Point {
  id: string;
  characterId?: string;
  characterName?: string;
  username: string;
}

export interface ChartRoute {
  fromX: number;
  fromY: number;
  toX: number;
  toY: number;
  preview: boolean;
}

/** A bridge or a clearing by its corner in the world. */
export interface ChartDeck extends Point, Deck {}

/** A building that is only planned, by the corner of its island; `x` and `y` in it are cells. */
export interface ChartPlan {
  island: Point;
  structure: ChartHome["structures"][number];
  isAllowed: boolean;
}

/** What comes and goes around the islands. */
export interface ChartExtras {
  decks: readonly ChartDeck[];
  plan?: ChartPlan;
}

/** One drawing of the chart: where things are, in the pixels of the page. */
export interface Chart {
  pen: Pen;
  view: SceneView;
  width: number;
  height: number;
  /** Pixels for a world unit. */
  scale: number;
  x(worldX: number): number;
  y(worldY: number): number;
  /** The copy of a place that lies nearest to the middle of the view. */
  near<Place extends Point>(place: Place): Place;
}

export function chartOf(pen: Pen, view: SceneView, width: number, height: number): Chart {
  const scale = width / view.span;
  return {
    pen,
    view,
    width,
    height,
    scale,
    x: (worldX) => (worldX - view.x) * scale + width / 2,
    y: (worldY) => (worldY - view.y) * scale + height / 2,
    near: (place) => ({
      ...place,
      x: unwrapNear(place.x, view.x, WORLD_WIDTH),
      y: unwrapNear(place.y, view.y, WORLD_HEIGHT),
    }),
  };
}

export function isOnCanvas(
  { width, height }: Chart,
  x: number,
  y: number,
  marginX: number,
  marginY = marginX,
): boolean {
  return x >= -marginX && y >= -marginY && x <= width + marginX && y <= height + marginY;
}

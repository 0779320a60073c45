import { type Point, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import type { Home } from "@brindova/protocol/gameState";
import { type SceneView, unwrapNear } from "../../engine3d/sceneView";
import type { Pen } from "../cartography/shapes";
import type { Deck } from "../pictures/moorings";
import type { SailorDirection } from "../pictures/order";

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
  affinity?: string;
  /** Which way they look, and which step of a walk they take; standing, and to the south, where it isn't known. */
  facing?: SailorDirection;
  frame?: number;
}

/** Something that can be used, by its foot. */
export interface ChartThing extends Point {
  id: string;
  /** The key of its picture. */
  picture: string;
  label?: string;
  /** One sails there. */
  isGoal?: boolean;
  /** Of a doorway, by its middle. */
  door?: Point & { width: number; height: number };
}

/** A picture on the chart by its north-west corner, in world units. */
export interface ChartSprite extends Point {
  /** Its key. */
  picture: string;
  /** Of a sheet that has several. */
  frame?: number;
  width: number;
  height: number;
  depth: number;
  alpha?: number;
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
  things: readonly ChartThing[];
  /** Of the chosen thing. */
  selected?: string | null;
  /** The player's own id: what stands before them lets them shine through. */
  self?: string;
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
  /** The painted picture with this key. */
  picture(key: string, paint?: () => HTMLCanvasElement): CanvasImageSource;
  x(worldX: number): number;
  y(worldY: number): number;
  /** The copy of a place that lies nearest to the middle of the view. */
  near<Place extends Point>(place: Place): Place;
}

export function chartOf(
  pen: Pen,
  view: SceneView,
  width: number,
  height: number,
  picture: Chart["picture"],
): Chart {
  const scale = width / view.span;
  return {
    pen,
    view,
    width,
    height,
    scale,
    picture,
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

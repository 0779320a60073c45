import type { Point } from "@brindova/content/world-geography/units";
import type { Home } from "@brindova/protocol/gameState";
import type { SceneView } from "../../../engine3d/sceneView";
import type { ChartExtras } from "../../../maps/overview/OverviewMapRenderer";

/** What the server tells of the world from high above, and who paints it. */

/** Where a room lies in the world. */
export interface AtlasOrigin extends Point {
  roomId: string;
}

/** Some islands that lie close together. */
export interface AtlasCell extends Point {
  id: string;
  count: number;
}

/** By the corner of its square. */
export interface AtlasIsland extends Point {
  id: string;
  /** Rises when the island changes. */
  revision: number;
  name: string;
}

export interface AtlasPlayer extends Point {
  id: string;
  characterId: string;
  affinity: string;
  characterName: string;
  username: string;
}

export interface AtlasViewport {
  level: number;
  complete: boolean;
  cells: AtlasCell[];
  islands: AtlasIsland[];
  players: AtlasPlayer[];
}

export interface AtlasIslandDetail {
  id: string;
  revision: number;
  home: Home;
}

export interface AtlasRoute {
  fromX: number;
  fromY: number;
  toX: number;
  toY: number;
  preview: boolean;
}

/** Paints the world from high above, and asks to be called again when a picture has arrived. */
export interface OverviewMap {
  draw(
    canvas: HTMLCanvasElement,
    view: SceneView,
    width: number,
    height: number,
    homes: readonly Home[],
    cells: readonly AtlasCell[],
    players: readonly AtlasPlayer[],
    hiddenPlayers: ReadonlySet<string> | undefined,
    route: AtlasRoute | undefined,
    extras?: ChartExtras,
  ): void;
  dispose(): void;
}

import type { Point } from "@brindova/content/world-geography/units";
import type { Home } from "@brindova/protocol/gameState";
import type { OverviewMapRenderer } from "../../../maps/overview/OverviewMapRenderer";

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

/** Paints the world from high above, and asks to be called again when a picture has arrived. */
export type OverviewMap = Pick<OverviewMapRenderer, "draw" | "dispose">;

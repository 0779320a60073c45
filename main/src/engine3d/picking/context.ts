import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import type { Cover } from "@brindova/content/name-size";
import type { BreakerControl } from "@brindova/rules/creatures/breaker";
import type { CutterBerth } from "../frameRecords/cutter";
import type { Spot } from "../frameTypes";
import type { NpcRenderRecord, WorldRenderState } from "../renderState";
import { type PickRay, toLocalMetres, toWorldUnits, type WindowOrigin } from "../windowCoords";
import type { CameraPose, ViewRectangle } from "./projection";
import type { EyeGeometry, HostileBodies, SmallPlants, WildlifeAgents } from "./records";

/** What stands in a house, beside it or in a hall with nothing to do at it. */
export type IdlePiece = "compass" | "relay" | "hearth" | "sideTable" | "window" | "barrel" | "fireside";

/** What is under a pointer: a point of the scene in its units, and at most one thing there. */
export interface PickResult {
  wx: number;
  wy: number;
  breakerControl?: BreakerControl;
  /** The great beast of the encounter itself. */
  isBreaker?: true;
  observatoryTarget?: string;
  /** Only the name of that was met, which hangs over the floor, or the ground around it: a held finger walks there. */
  isName?: true;
  /** A part of the observatory at which nothing can be done now. */
  observatoryPart?: string;
  /** One of the `MAZE_TARGETS`. */
  mazeTarget?: string;
  hostileId?: string;
  interiorTarget?: string;
  /** Furniture of a house and its machine; a floor may have neither. */
  cabinTarget?: "door" | "bed" | "cabinet" | "table";
  machineId?: string;
  worldTarget?: string;
  structureId?: string;
  /** The crystal on the roof of that building. */
  isHeart?: true;
  seaCaveId?: string;
  npcId?: string;
  dragonId?: string;
  spoorId?: string;
  /** A creature or find of the renderer's own, with all four fields. */
  wildlifeId?: string;
  wildlifeKind?: string;
  wildlifeName?: string;
  wildlifeBonded?: boolean;
  actorId?: string;
  nodeId?: string;
  lootId?: string;
  critterId?: string;
  /** A tree, a rock or a thing of the house that only stands there. */
  isScenery?: true;
  /** What of a building's scenery it is. */
  idlePiece?: IdlePiece;
  /** The building that it stands at. */
  idleAt?: string;
  /** The post before the den beside the start, with its name. */
  isDenSign?: true;
  /** Of an open workplace. */
  isFloor?: true;
  /** The pointer met the ground just beside it. */
  isBeside?: true;
  /** It met the very edge of a House: that is meant, but nobody is led inside by it. */
  isEdge?: true;
  /** The dark before a room, a wall of it, or the sky over a plan: nothing to use and nowhere to go. */
  isOutside?: true;
  /** Seen through the player's own eyes. */
  eyeLevel?: true;
}

/** Everything that a pick looks at: the state that is on the screen, and what the renderer wrote about it. */
export interface PickContext {
  state: WorldRenderState;
  pose: CameraPose;
  /** Of the canvas on the page. */
  rectangle: ViewRectangle;
  /** What lies over it. */
  covers?: readonly Cover[];
  origin: WindowOrigin;
  /** Of the ground window, in metres. */
  halfSize: number;
  /** Under the camera's point, in metres. */
  groundY: number;
  heightAt: (wx: number, wy: number) => number;
  geometry: EyeGeometry | null;
  hostiles: HostileBodies | null;
  wildlife: WildlifeAgents | null;
  /** Dragons where they stood just before the press, the latest first: they move while one reaches for them. */
  lateNpcs?: readonly NpcRenderRecord[];
  plants?: SmallPlants | null;
  skiffBerth?: CutterBerth;
  /** A finger covers what it points at, and lands beside it. */
  byFinger?: boolean;
}

/** A pointer on the page, the ray through it, and how far one sees, in metres. */
export interface Pointer {
  clientX: number;
  clientY: number;
  ray: PickRay;
  reach: number;
}

export interface WorldPoint {
  x: number;
  y: number;
}

/** A point of the open world in metres of the frame, raised above its ground. */
export function spotAbove({ origin, heightAt }: PickContext, { x, y }: WorldPoint, aboveM = 0): Spot {
  const [east, south] = toLocalMetres(x, y, origin);
  return { x: east, y: heightAt(x, y) + aboveM, z: south };
}

/** The other way round, without the height. */
export function worldPointOf({ origin }: PickContext, { x, z }: { x: number; z: number }): WorldPoint {
  const [wx, wy] = toWorldUnits(x, z, origin);
  return { x: wx, y: wy };
}

export function at({ x, y }: WorldPoint): { wx: number; wy: number } {
  return { wx: x, wy: y };
}

export function meaningOfNpc(npc: WorldPoint & { id: string }): PickResult {
  return { ...at(npc), npcId: npc.id, dragonId: npc.id === STARTER_DRAGON.id ? npc.id : undefined };
}

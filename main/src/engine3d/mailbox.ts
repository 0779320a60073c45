import type { Cover } from "@brindova/content/name-size";
import type { TerrainWindowHeader } from "./frameTypes";

/**
 * The mailbox through which the page and the 3D renderer talk. Both run on one thread and never call each other: each
 * writes whole values and reads the other's once per display frame. Fields that end in `Json` hold one document as
 * text; an empty or broken text counts as absent.
 */
export interface GodotBridge {
  /** Written by the page: the offer that the renderer took last, and its header. */
  terrainSeq: number;
  terrainJson: string;
  /** Written by the page: the ground window that waits for an answer. */
  terrainOffer: TerrainOffer | null;
  /** Written by the renderer: the id of the offer that it takes, or minus the id of one that it refuses. */
  terrainReady: number;
  /** Written by the renderer: the `terrainSeq` whose window it shows. Until it follows, no frames come. */
  terrainApplied: number;
  /** The renderer's own notes; the page reads none of the three. */
  terrainWorkJson: string;
  terrainCommitMs: number;
  firstPresentedFrameSeq: number;

  /** Written by the page: the newest `SceneFrame`, and how many there were. */
  frameSeq: number;
  frameJson: string;
  /** Written by the renderer: the `structuresRevision` that it shows. */
  structuresAck: number;
  /** Written by the renderer: the signature of the labyrinth that it shows. The page empties it to have it resent. */
  mazeLayoutAck: string;

  /** Written by the renderer: `CameraPose`, `EyeGeometry`, `HostileBodies` and `WildlifeAgents`. */
  camJson: string;
  eyeGeometryJson: string;
  /** The `eyeGeometryRevision` that `eyeGeometryJson` was built for. */
  eyeGeometryAck: number;
  hostileJson: string;
  wildlifeJson: string;
  /** Written by a renderer that grows small plants of its own: `SmallPlants`. */
  plantsJson?: string;
  /** Written by the page: first the agent that the player turned to, then a higher number. */
  wildlifeInteractId: string;
  wildlifeInteractSeq: number;

  /** Written by the renderer: `SolidObstacles`, `CanopyNav` and the latest `PredatorEvent`. */
  solidObstaclesJson: string;
  canopyNavJson: string;
  predatorEventJson: string;

  /** The request of the studio's object preview; then its id and its picture as base64 PNG. */
  studioPreviewJson: string;
  studioPreviewResult: string;
  studioPreviewPng: string;
  /** Written by the world map: a `WorldMapRequest`. */
  worldMapJson: string;
  /** Written by the page: what lies over the world. Names stand beside it. */
  covers?: readonly Cover[];
  /** Written by the page: what draws here, as the browser names it. */
  graphics?: string;
  /** Present only while a character preview is shown. */
  characterPreview?: CharacterPreviewChannel;
}

export interface TerrainOffer {
  id: number;
  /** Offers of the same ground share it. */
  gridId: number;
  /** A `TerrainWindowHeader`. */
  header: string;
  /** The ground itself, handed over by reference. */
  buffer: ArrayBuffer;
  /** A list of `TerrainStructure`. */
  structures: string;
}

/** A building on the offered ground, in metres from the window's origin. */
export interface TerrainStructure {
  x: number;
  z: number;
  templateId: string;
  complete: boolean;
  watered: boolean;
}

export interface TerrainWindowPacket {
  buffer: ArrayBuffer;
  header: TerrainWindowHeader;
}

export interface StudioPreviewRequest {
  id: string;
  target: string;
  night: boolean;
  angle: number;
  /** Primary, accent and trim. */
  colors: readonly string[];
  strokes: readonly unknown[];
  /** A base64 PNG for each slot of the target, or an empty text. */
  textures: readonly string[];
}

/** What the world map shows, in legacy units. */
export type WorldMapRequest =
  | { open: false }
  | {
      open: true;
      centerX: number;
      centerY: number;
      spanX: number;
      /** Of the map's element, in CSS pixels. */
      width: number;
      height: number;
      hoveredRegion: string;
    };

export interface CharacterPreviewChannel {
  /** A `CharacterAppearance`. */
  appearance: string;
  facing: number;
  walking: boolean;
  width: number;
  height: number;
  present(base64Rgba: string, width: number, height: number): void;
}

declare global {
  interface Window {
    /** The mailbox of the newest 3D world. */
    __brindovaGodot?: GodotBridge;
    /** Set by the renderer once it has shown the world. */
    __brindovaGodotReady?: boolean;
  }
}

export function createGodotBridge(): GodotBridge {
  return {
    terrainSeq: 0,
    terrainJson: "",
    terrainOffer: null,
    terrainReady: 0,
    terrainApplied: 0,
    terrainWorkJson: "",
    terrainCommitMs: 0,
    frameSeq: 0,
    firstPresentedFrameSeq: 0,
    frameJson: "",
    structuresAck: 0,
    camJson: "",
    eyeGeometryAck: 0,
    eyeGeometryJson: "",
    hostileJson: "",
    wildlifeJson: "",
    wildlifeInteractSeq: 0,
    wildlifeInteractId: "",
    solidObstaclesJson: "",
    canopyNavJson: "",
    predatorEventJson: "",
    mazeLayoutAck: "",
    studioPreviewJson: "",
    studioPreviewResult: "",
    studioPreviewPng: "",
    worldMapJson: "",
  };
}

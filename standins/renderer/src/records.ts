/** The part of the page's mailbox and frames that the renderer reads. Positions are metres, y up. */

export interface GodotBridge {
  terrainSeq: number;
  terrainJson: string;
  terrainOffer: TerrainOffer | null;
  terrainReady: number;
  terrainApplied: number;
  terrainWorkJson: string;
  terrainCommitMs: number;
  frameSeq: number;
  firstPresentedFrameSeq: number;
  frameJson: string;
  structuresAck: number;
  camJson: string;
  eyeGeometryAck: number;
  eyeGeometryJson: string;
  hostileJson: string;
  wildlifeJson: string;
  wildlifeInteractSeq: number;
  wildlifeInteractId: string;
  solidObstaclesJson: string;
  canopyNavJson: string;
  predatorEventJson: string;
  mazeLayoutAck: string;
  studioPreviewJson: string;
  studioPreviewResult: string;
  studioPreviewPng: string;
  worldMapJson: string;
  characterPreview?: CharacterPreviewChannel;
}

export interface TerrainOffer {
  id: number;
  gridId: number;
  header: string;
  buffer: ArrayBuffer;
  structures: string;
}

export interface CharacterPreviewChannel {
  appearance: string;
  facing: number;
  walking: boolean;
  width: number;
  height: number;
  present(base64Rgba: string, width: number, height: number): void;
}

export interface Spot {
  x: number;
  y: number;
  z: number;
}

export interface SceneFrame {
  cssHeight: number;
  characterLevel: number;
  inCabin: boolean;
  inMaze: boolean;
  inObservatory: boolean;
  inPassage: boolean;
  cutterBerth: (Spot & { yaw: number }) | null;
  cutterReturn: (Spot & { halfWidthM: number }) | null;
  observatory?: ObservatoryFrame;
  interiorKind: string;
  interiorFloor: number;
  interiorRooms: readonly FrameRoom[];
  interiorStairs: readonly { id: string; x: number; y: number; label?: string }[];
  interiorUpperFurnishings: readonly {
    id: string;
    templateId: string;
    x: number;
    y: number;
    rotation: number;
  }[];
  interiorMachines: readonly string[];
  interiorStations: readonly string[];
  interiorTargets: readonly { id: string; x: number; y: number; label?: string }[];
  interiorCompass: boolean;
  originSeq: number;
  sceneSeq: number;
  eyeGeometryRevision: number;
  camX: number;
  camZ: number;
  followActor: string;
  cameraPerspective: "first-person" | "third-person";
  cameraYaw: number;
  cameraTilt: number;
  zoom: number;
  actors: readonly FrameActor[];
  preview: (Spot & { templateId: string; rotation: number; valid: boolean }) | null;
  homeProjectPlan: (Spot & { rotation: number; templateId: string; fitted: unknown }) | null;
  walkDest: Spot | null;
  worldTargets: readonly (Spot & { id: string; label: string })[];
  portalNow: number;
  portalReducedMotion: boolean;
  homePortals: readonly FramePortal[];
  resourceFocus: string;
  dragon?: FrameDragon;
  npcs?: readonly FrameNpc[];
  npcSpoor?: readonly (Spot & { id: string; kind: string; label: string; headingRad: number })[];
  worldPredators?: readonly FramePredator[];
  driftline?: DriftlineFrame;
  npcStrikes?: readonly (Spot & { at: number })[];
  coastalEncounterSign?: Spot & { name: string };
  combatScope?: string;
  hostileNpcs?: readonly (Spot & { id: string; species?: string })[];
  maze?: FrameMazeLayout;
  nodes?: readonly FrameNode[];
  structuresRevision?: number;
  structures?: readonly FrameStructure[];
  loot?: readonly (Spot & { id: string; kind: string; key: string })[];
  critters?: readonly (Spot & { id: string; kind: string })[];
  features?: readonly FrameFeature[];
  waterFeatures?: WaterFeatureSet;
  uiLabels?: Record<string, string>;
}

interface BayFrame {
  operated: boolean;
  holdAt: number;
  bypassAt: number;
}

interface CellArea {
  x: number;
  z: number;
  width: number;
  height: number;
}

export interface ObservatoryFrame {
  repairCompleted: readonly string[];
  targets: readonly { id: string; label: string; x: number; z: number; pickY: number; selected: boolean }[];
  stations: readonly { id: string; label: string; x: number; z: number; rootY: number; modelScale: number }[];
  room: CellArea;
  bays: readonly (BayFrame & {
    name: string;
    x: number;
    z: number;
    order: number;
    fitted: boolean;
    revealed: boolean;
    status: { text: string };
  })[];
  finale: BayFrame;
  tideFlow?: { lift: number; terrace: CellArea; landing: CellArea & { heightM: number } };
  stoneSupport?: {
    entry: CellArea;
    apron: CellArea;
    lanes: readonly { bridge: CellArea; landing: CellArea }[];
  };
}

export interface FrameRoom {
  id: string;
  x: number;
  y: number;
  doorways?: readonly { axis: "x" | "y"; coordinate: number; center: number }[];
}

export interface FrameActor {
  id: string;
  characterId: string;
  displayName: string;
  appearance: unknown;
  x: number;
  y: number;
  z: number;
  vz: number;
  yaw: number;
  gait: string;
  stance: string;
  emote: string;
  moving: boolean;
  interacting: boolean;
  pose: string;
  airM?: number;
  waterlineY?: number;
  resting?: boolean;
}

export interface FrameStructure extends Spot {
  id: string;
  templateId: string;
  rotation: number;
  complete: boolean;
  stage: number;
  tier: number;
  machines?: readonly string[];
  guildPalette?: string;
  houseAppearance?: { style: string; finish: string; revision: number };
  upperStoreys?: number;
  cropStage?: string;
  cropId?: string;
  watered?: boolean;
  waygateName?: string;
  waygateDiscovered?: boolean;
  hasUnread?: boolean;
  cloche?: boolean;
  lookoutPlanted?: boolean;
  waygateArchetype?: number;
  contribution?: string;
  wayboardFittings?: { signColour?: string; canopy?: { colour?: string } };
  pavilion?: { layout: PavilionLayout };
}

interface Offset {
  x: number;
  y: number;
}

export interface PavilionLayout {
  board?: Offset;
  bells?: readonly Offset[];
  mirrors?: readonly Offset[];
  lens?: Offset;
  lamps?: readonly Offset[];
}

export interface FrameNode extends Spot {
  id: string;
  resource: string;
  sourceName: string;
  variant: number;
  stage: string;
  harvestable: boolean;
}

export interface FrameFeature extends Spot {
  id: string;
  kind: string;
  variant: number;
  scale: number;
}

export interface WaterFeatureSet {
  sig: string;
  lakes: readonly { id: string; x: number; z: number; surfaceM: number; radiusM: number }[];
  waterfalls: readonly {
    id: string;
    lipX: number;
    lipZ: number;
    lipSurfaceM: number;
    lipRadiusM: number;
    poolX: number;
    poolZ: number;
    poolSurfaceM: number;
    poolRadiusM: number;
  }[];
  reaches: readonly {
    id: string;
    kind: string;
    points: readonly { x: number; z: number; surfaceM: number; halfWidthM: number }[];
  }[];
  vents: readonly { id: string; x: number; z: number; fx: string; scale: number; spurtIntervalSec: number }[];
}

export interface FramePortal extends Spot {
  id: string;
  label: string;
  angle: number;
  focused: boolean;
  labelVisible: boolean;
  crossing: number;
}

export interface FrameDragon extends Spot {
  id: string;
  perchX: number;
  perchY: number;
  perchZ: number;
  playerX: number;
  playerZ: number;
  playerDist: number;
  state: string;
  celebrateSeq: number;
  label: string;
}

export interface FrameNpc extends Spot {
  id: string;
  slug: string;
  groundY: number;
  altitudeM: number;
  yawRad: number;
  state: string;
  celebrateSeq: number;
  label: string;
  scale: number;
}

export interface FramePredator {
  id: string;
  species: string;
  name: string;
  model: string;
  x: number;
  z: number;
  scale: number;
  retreated: boolean;
}

export interface DriftlineFrame {
  now: number;
  breaker?: {
    phase: string;
    beast: Spot;
    controls: readonly (Spot & { control: string; label: string; active: boolean })[];
    tell?: { kind: string; from: Spot; to: Spot; width: number; inner: number; outer: number };
  };
  ranged?: {
    flights: readonly { action: string; from: Spot; to: Spot; at: number; flightMs: number; lift: number }[];
    rime: readonly (Spot & { until: number })[];
  };
}

export interface FrameMazeLayout {
  signature: string;
  width: number;
  height: number;
  cells: readonly number[];
  seals: readonly { sealId: string; gx: number; gy: number; pulled: boolean }[];
  vault: { gx: number; gy: number; unlocked: boolean; claimed: boolean };
  chalkMarks: readonly { gx: number; gy: number; symbol: string }[];
}

import type { HouseAppearance } from "@brindova/content/house-styles";
import type { SceneryLook } from "@brindova/content/scenery/looks";
import type { RegionId } from "@brindova/content/world-geography/regions";

/**
 * What the page tells the 3D renderer. Lengths are metres: x to the east, z to the south, y up. Outdoors they count
 * from the origin of the ground window, in rooms from the room's middle.
 */

export interface Spot {
  x: number;
  y: number;
  z: number;
}

export interface FlatSpot {
  x: number;
  z: number;
}

/** Says what a ground window's buffer holds. */
export interface TerrainWindowHeader {
  packetVersion: number;
  terrainVersion: number;
  /** Samples along a side. */
  gridSize: number;
  halfSize: number;
  region: RegionId;
  originSeq: number;
  /** World units. */
  originWX: number;
  originWY: number;
  protectCraftGrounds: boolean;
}

/**
 * One display frame. Of the lists further down an absent one is unchanged, and an empty one is empty; `structures` and
 * `maze` come until the renderer acknowledges them.
 */
export interface SceneFrame extends CombatExtras {
  /** Of the canvas, in CSS pixels. */
  cssHeight: number;
  characterLevel: number;
  inCabin: boolean;
  inMaze: boolean;
  inObservatory: boolean;
  inPassage: boolean;
  cutterBerth: (Spot & { yaw: number }) | null;
  cutterReturn: SkiffReturnPoint | null;
  observatory?: ObservatoryFrame;
  interiorKind: string;
  interiorFloor: number;
  interiorRooms: readonly InteriorRoom[];
  interiorStairs: readonly InteriorTarget[];
  interiorUpperFurnishings: readonly InteriorFurnishing[];
  interiorMachines: readonly string[];
  interiorStations: readonly string[];
  interiorTargets: readonly InteriorTarget[];
  interiorCompass: boolean;
  originSeq: number;
  sceneSeq: number;
  eyeGeometryRevision: number;
  camX: number;
  camZ: number;
  followActor: string;
  cameraPerspective: Perspective;
  cameraYaw: number;
  cameraTilt: number;
  zoom: number;
  actors: readonly FrameActor[];
  preview: FramePreview | null;
  homeProjectPlan: (Spot & HomeProjectFittings & { rotation: number; templateId: string }) | null;
  walkDest: Spot | null;
  worldTargets: readonly (Spot & { id: string; label: string })[];
  portalNow: number;
  portalReducedMotion: boolean;
  homePortals: readonly FramePortal[];
  resourceFocus: string;
  /** The view moves towards it, away from the followed actor. */
  newHouse?: string;
  dragon?: FrameDragon;
  npcs?: readonly FrameNpc[];
  npcSpoor?: readonly FrameSpoor[];
  worldPredators?: readonly FramePredator[];

  maze?: FrameMazeLayout;
  nodes?: readonly FrameNode[];
  structuresRevision?: number;
  structures?: readonly FrameStructure[];
  loot?: readonly FrameLoot[];
  critters?: readonly FrameCritter[];
  features?: readonly FrameFeature[];
  waterFeatures?: WaterFeatureSet;
  /** Three words of the renderer's own signs, in the player's language. */
  uiLabels?: Readonly<Record<string, string>>;
}

export type Perspective = "first-person" | "third-person";

/** In units of the house's plan. */
export interface InteriorRoom {
  id: string;
  x: number;
  y: number;
  doorways?: readonly { axis: "x" | "y"; coordinate: number; center: number }[];
}

export interface InteriorTarget {
  id: string;
  x: number;
  y: number;
  label?: string;
}

export interface InteriorFurnishing {
  id: string;
  templateId: string;
  x: number;
  y: number;
  rotation: number;
}

export interface FrameActor extends Spot {
  id: string;
  characterId: string;
  displayName: string;
  appearance?: unknown;
  /** Upwards, in metres a second. */
  vz: number;
  gait: string;
  stance: string;
  emote: string;
  affinity?: string;
  facing: string;
  /** Degrees: 0 south, 90 east. */
  yaw: number;
  moving: boolean;
  interacting: boolean;
  pose: string;
  /** Above the ground or the deck. */
  airM?: number;
  waterlineY?: number;
  deckY?: number;
  resting?: boolean;
  inCabin: boolean;
  inMaze?: boolean;
  inObservatory?: boolean;
  inPassage?: boolean;
  /** Told at sea and in the Observatory. */
  isSelf?: boolean;
}

export interface FramePreview extends Spot {
  templateId: string;
  rotation: number;
  valid: boolean;
  pavilion?: { layout: PavilionLayout; supports: readonly Offset[] };
}

export interface HomeProjectFittings {
  /** How many ordinary parts stand. */
  fitted: number;
  fittedExpansion?: readonly string[];
}

export interface FramePortal extends Spot {
  id: string;
  label: string;
  /** Radians: it faces (sin angle, cos angle). */
  angle: number;
  focused: boolean;
  labelVisible: boolean;
  /** How far somebody has come through it, 0 to 1. */
  crossing: number;
  access?: string;
  openedAt?: number;
  expiresAt?: number;
  side?: string;
  creator?: string;
  approach?: unknown;
  region?: string;
}

/** Where the player is, seen from a creature. */
interface PlayerBearing {
  playerX: number;
  playerZ: number;
  playerDist: number;
}

export interface FrameDragon extends Spot, PlayerBearing {
  id: string;
  perchX: number;
  perchY: number;
  perchZ: number;
  affinity: number;
  state: string;
  /** Rises with every celebration. */
  celebrateSeq: number;
  label: string;
}

export interface FrameNpc extends Spot, PlayerBearing {
  id: string;
  slug: string;
  kind: string;
  name: string;
  epithet: string;
  groundY: number;
  altitudeM: number;
  yawRad: number;
  perchX: number;
  perchY: number;
  perchZ: number;
  state: string;
  bondStage: number;
  maxBondStage: number;
  celebrateSeq: number;
  approachMet: boolean;
  label: string;
  modelPath: string;
  scale: number;
  shaderPreset: string;
  vfxPreset: string;
  lodDistancesM: readonly number[];
}

export interface FrameSpoor extends Spot {
  id: string;
  npcId: string;
  kind: string;
  label: string;
  headingRad: number;
}

export interface FramePredator extends FlatSpot {
  id: string;
  species: string;
  tier: number | string;
  name: string;
  model: string;
  scale: number;
  resolve: number;
  maxResolve: number;
  speedMps: number;
  aggroM: number;
  retreated: boolean;
}

export interface FrameMazeLayout {
  signature: string;
  /** Each cave has a look of its own. */
  entranceId: string;
  width: number;
  height: number;
  /** Row by row: 0 unseen, 1 floor, 2 rock, 3 rock with floor behind, 4 entrance, 5 vault, 6 cache, 7 sluice, 8 seam. */
  cells: readonly number[];
  seals: readonly MazeSeal[];
  vault: MazeVault;
  chalkMarks: readonly ChalkMark[];
  /** The cells, by their index, of caches and sluices that somebody has opened. */
  opened: readonly number[];
}

export interface MazeSeal {
  sealId: string;
  gx: number;
  gy: number;
  pulled: boolean;
}

export interface MazeVault {
  gx: number;
  gy: number;
  unlocked: boolean;
  claimed: boolean;
}

export interface ChalkMark {
  gx: number;
  gy: number;
  symbol: string;
}

export interface FrameNode extends Spot {
  id: string;
  resource: string;
  sourceId: string;
  sourceName: string;
  sourceLevel: number;
  harvestable: boolean;
  variant: number;
  stage: string;
  remaining?: number;
  maxHarvests?: number;
}

export interface FrameLoot extends Spot {
  id: string;
  kind: string;
  key: string;
}

export interface FrameCritter extends Spot {
  id: string;
  kind: string;
}

export interface FrameFeature extends Spot, SceneryLook {
  id: string;
}

export interface WaterFeatureSet {
  /** Changes with the content. */
  sig: string;
  lakes: readonly FrameLake[];
  waterfalls: readonly FrameWaterfall[];
  reaches: readonly FrameReach[];
  vents: readonly FrameVent[];
}

export interface FrameLake extends FlatSpot {
  id: string;
  surfaceM: number;
  radiusM: number;
}

export interface FrameWaterfall {
  id: string;
  lipX: number;
  lipZ: number;
  lipSurfaceM: number;
  lipRadiusM: number;
  poolX: number;
  poolZ: number;
  poolSurfaceM: number;
  poolRadiusM: number;
}

export interface FrameReach {
  id: string;
  kind: string;
  points: readonly (FlatSpot & { surfaceM: number; halfWidthM: number })[];
}

export interface FrameVent extends FlatSpot {
  id: string;
  fx: string;
  scale: number;
  spurtIntervalSec: number;
}

export interface FrameStructure extends Spot {
  id: string;
  templateId: string;
  /** Degrees: 0, 90, 180 or 270. */
  rotation: number;
  complete: boolean;
  /** Of the construction, 1 to 3. */
  stage: number;
  tier: number;
  publicCraft?: true;
  machines?: readonly string[];
  guildPalette: string;
  houseAppearance?: HouseAppearance;
  upperStoreys?: number;
  basementDepth?: number;
  contribution: string;
  contributionBranch: string;
  cropStage?: string;
  cropId?: string;
  watered?: true;
  cloche?: true;
  regionalFitting?: string;
  name?: string;
  waygateName?: string;
  waygateRegion?: string;
  waygateArchetype?: number;
  waygateSeed?: number;
  waygateDiscovered?: boolean;
  hasUnread?: true;
  cultivation?: unknown;
  lookoutPlanted?: unknown;
  pavilion?: FramePavilion;
  wayboardFittings?: FrameWayboard;
}

/** In world units from the middle of the building, before it is turned. */
export interface Offset {
  x: number;
  y: number;
}

export interface PavilionLayout {
  board: Offset;
  bells: readonly Offset[];
  mirrors: readonly Offset[];
  lens: Offset;
  lamps: readonly Offset[];
}

export interface FramePavilion {
  layout: PavilionLayout;
  tier: number;
  reducedMotion: boolean;
  /** The running round that the player has joined. */
  round: string;
  control: "b" | "m";
  /** Bells to ring now, and those rung, counted from 1. */
  cues: readonly number[];
  rung: readonly number[];
  aims: readonly (Offset | null)[];
  /** The way of the light. */
  light: readonly Offset[];
  /** Lamps lit, counted from 1. */
  lamps: readonly number[];
  complete: boolean;
}

export interface FrameWayboard {
  signColour?: string;
  canopy?: { colour?: string };
}

/** Where somebody on the skiff touches to go back. */
export interface SkiffReturnPoint extends Spot {
  halfWidthM: number;
}

export interface CombatExtras {
  driftline?: DriftlineFrame;
  /** The labyrinth run or the coastal den whose creatures these are. */
  combatScope?: string;
  combatReducedMotion?: boolean;
  hostileNpcs?: readonly (Spot & { id: string; species?: string; state?: string })[];
  npcStrikes?: readonly (Spot & { at: number })[];
  coastalEncounterSign?: Spot & { name: string; boundary: Spot };
}

export interface DriftlineFrame {
  now: number;
  breaker?: FrameBreaker;
  ranged?: {
    flights: readonly FrameFlight[];
    rime: readonly (Spot & { until: number })[];
  };
}

/** Itself it stands where its beast is. */
export interface FrameBreaker extends Spot {
  phase: string;
  beast: Spot;
  den: Spot;
  controls: readonly (Spot & { control: string; label: string; active: boolean })[];
  tell?: { kind: string; from: Spot; to: Spot; width: number; inner: number; outer: number };
}

export interface FrameFlight {
  action: string;
  from: Spot;
  to: Spot;
  at: number;
  flightMs: number;
  lift: number;
}

/** A rectangle of cells, each 2 m wide, by its corner in metres. */
export interface CellArea extends FlatSpot {
  width: number;
  height: number;
}

export interface ControlStatus {
  text: string;
  /** May exceed 1. */
  progress: number;
  stable: boolean;
}

/** Where a control stands and where it is picked, in metres above the floor. */
export interface ControlPose {
  rootY: number;
  modelScale: number;
  pickY: number;
  pickZ: number;
}

interface FrameLever {
  operated: boolean;
  holdAt: number;
  bypassAt: number;
  /** The name of whoever has it in their hand. */
  holder?: string;
  status: ControlStatus;
}

export interface FrameBay extends FrameLever, FlatSpot {
  name: string;
  /** How many of the sequence have been pressed, and whether that was all. */
  order: number;
  ordered: boolean;
  fitted: boolean;
  revealed: boolean;
  /** Who has its coupling in their hands. */
  carrier: string | null;
  /** Star symbols, once they are revealed. */
  sequence: readonly string[];
  dependencies: readonly number[];
}

export interface ObservatoryFrame {
  id: string;
  contentVersion: number;
  fixtureDigest: string;
  seed: number;
  band: string;
  stage: number;
  closed: boolean;
  routeTitle: string;
  repairCompleted: readonly string[];
  now: number;
  reducedMotion: boolean;
  targets: readonly (ControlPose &
    FlatSpot & { id: string; label: string; action: string; selected: boolean })[];
  tideFlow?: TideFlowFrame;
  stoneSupport?: StoneSupportFrame;
  stations: readonly (ControlPose &
    FlatSpot & { id: string; label: string; action: string; requires: readonly string[] })[];
  room: CellArea;
  /** Where this is no room but open ground. */
  site?: OpenSiteFrame;
  bays: readonly FrameBay[];
  finale: FrameLever;
  /** The latest; a bay or a creature of -1 is none. */
  effect: { kind: string; serial: number; at: number; age: number; bay?: number; creature?: number };
}

/** An expedition under the open sky, and what has been done there. */
export interface OpenSiteFrame {
  kind: "LANTERN_SHOAL" | "HANGING_GARDEN";
  /** What can't be reached yet is seen already. */
  grounds: readonly (CellArea & { kind: "reef" | "refuge" | "platform" | "bridge"; isOpen: boolean })[];
  lanterns: readonly (FlatSpot & { index: number; isSafe: boolean })[];
  seeds: readonly (FlatSpot & { index: number; carrier: string | null; isPlanted: boolean })[];
  revealed: readonly string[];
  isInBloom: boolean;
}

export interface TideFlowFrame {
  /** How far each is opened, 0 to 2. */
  irrigation: number;
  lift: number;
  regulator: number;
  irrigationBrace: boolean;
  liftBrace: boolean;
  terrace: CellArea;
  landing: CellArea & { heightM: number };
  controlPoints: Readonly<Record<string, Spot>>;
  targets: readonly { control: string; label: string; selected: boolean }[];
  running: readonly string[];
}

export interface StoneSupportFrame {
  version: number;
  depth: number;
  now: number;
  entry: CellArea;
  apron: CellArea;
  stops: readonly FlatSpot[];
  lanes: readonly {
    state: string;
    title: string;
    bridge: CellArea;
    landing: CellArea;
    points: Readonly<Record<string, FlatSpot>>;
  }[];
  targets: readonly { id: string; label: string; selected: boolean }[];
  operating: readonly string[];
}

import type { StoneSupportLanes } from "@brindova/content/expeditions/observatory-controls";
import type { SiteProgress } from "@brindova/content/expeditions/site";
import type { HouseAppearance } from "@brindova/content/house-styles";
import type { Point } from "@brindova/content/world-geography/units";
import type { BreakerSight } from "@brindova/rules/creatures/breaker";
import type {
  ChalkMark,
  HomeProjectFittings,
  InteriorFurnishing,
  InteriorRoom,
  InteriorTarget,
  MazeSeal,
  MazeVault,
} from "./frameTypes";

/**
 * What a world scene hands to the 3D world on every display frame. Positions are world units unless a line says
 * otherwise. The offline sample leaves out what it does not have.
 */
export interface WorldRenderState {
  /** What the camera follows. */
  cameraWX: number;
  cameraWY: number;
  zoom: number;
  reducedMotion?: boolean;
  characterLevel?: number;
  resourceFocusId?: string | null;
  /** The House that the player has just finished, as long as it is to be shown. */
  newHouseId?: string;
  selfId?: string;
  /** Another text starts a new scene. */
  sceneContext?: string;

  inCabin: boolean;
  interiorKind?: string;
  interiorFloor?: number;
  interiorRooms?: readonly InteriorRoom[];
  interiorStairs?: readonly InteriorTarget[];
  interiorUpperFurnishings?: readonly InteriorFurnishing[];
  interiorMachines?: readonly string[];
  interiorStations?: readonly string[];
  interiorTargets?: readonly InteriorTarget[];
  interiorCompass?: boolean;

  tunnelMaze?: MazeRenderRecord | null;
  observatory?: ObservatoryRenderRecord | null;
  passage?: PassageRenderRecord | null;

  coastalEncounter?: CoastalEncounterRecord | null;
  breaker?: BreakerRecord | null;
  ranged?: RangedRecord | null;

  dragon?: DragonRenderRecord | null;
  npcs?: readonly NpcRenderRecord[];
  npcSpoor?: readonly SpoorRenderRecord[];
  worldPredators?: readonly PredatorRenderRecord[];

  worldTargets?: readonly WorldTargetRecord[];
  pavilionTargets?: readonly TargetRecord[];
  /** Server time. */
  portalNow?: number;
  portalFocus?: string;
  /** Somebody is coming through a portal: how far, 0 to 1. */
  portalRipple?: { id: string; progress: number };

  actors: readonly ActorRenderRecord[];
  nodes: readonly NodeRenderRecord[];
  structures: readonly StructureRenderRecord[];
  loot: readonly LootRenderRecord[];
  critters?: readonly CritterRenderRecord[];
  /** Where something would be placed, by its middle. */
  preview?: PlacementRenderRecord | null;
  homeProjectPlan?: HomeProjectPlan | null;
  walkPath?: readonly Point[];
}

export type Facing = "north" | "south" | "east" | "west";

export interface ActorRenderRecord extends Point {
  id: string;
  characterId?: string;
  displayName?: string;
  appearance?: unknown;
  /** Above the ground, in metres. */
  zM?: number;
  vzMps?: number;
  gait?: string;
  stance?: string;
  emote?: string;
  affinity?: string;
  facing: Facing;
  /** Degrees: 0 south, 90 east. */
  yaw?: number;
  moving: boolean;
  interacting: boolean;
  inCabin?: boolean;
  /** Belongs to the player's crew. */
  inWing?: boolean;
  isSelf?: boolean;
  resting?: boolean;
  pose?: string;
}

export interface NodeRenderRecord extends Point {
  id: string;
  resource: string;
  sourceId?: string;
  variant: number;
  stage?: string;
  harvestable?: boolean;
  remaining?: number;
  maxHarvests?: number;
}

export interface LootRenderRecord extends Point {
  id: string;
  kind: string;
  key: string;
}

export interface CritterRenderRecord extends Point {
  id: string;
  kind: string;
}

export interface PlacementRenderRecord extends Point {
  templateId: string;
  rotation: number;
  valid: boolean;
}

export interface HomeProjectPlan extends Point, HomeProjectFittings {
  rotation: number;
  templateId?: string;
}

/** A building by the middle of its footprint. */
export interface StructureRenderRecord extends Point {
  id: string;
  templateId: string;
  rotation: number;
  complete: boolean;
  stage: number;
  tier?: number;
  publicCraft?: boolean;
  /** Of the town, or a World Gateway: they are shown however many others have built around. */
  isPublic?: boolean;
  machines?: readonly string[];
  guildPalette?: string;
  houseAppearance?: HouseAppearance;
  upperStoreys?: number;
  basementDepth?: number;
  contribution?: string;
  contributionBranch?: string;
  cropStage?: string;
  cropId?: string;
  watered?: boolean;
  cloche?: boolean;
  regionalFitting?: string;
  /** As players read it, of buildings that are there for more people than their owner. */
  name?: string;
  waygateName?: string;
  waygateRegion?: string;
  waygateArchetype?: number;
  waygateSeed?: number;
  waygateDiscovered?: boolean;
  hasUnread?: boolean;
  cultivation?: { grade?: unknown; technique?: unknown; round?: { step?: unknown } | null; flower?: unknown };
  lookoutPlanted?: unknown;
  pavilion?: PavilionState;
  wayboardFittings?: { signFinish?: string; canopy?: { finish?: string } };
}

export interface PavilionState {
  tier: number;
  round?: PavilionRound | null;
}

export interface PavilionRound {
  id: string;
  phase: string;
  activity: string;
  joined?: boolean;
  step: number;
  /** Of a bell round: those that were rung, counted from 1. */
  bells?: readonly number[];
  /** Of a mirror round. */
  variant?: string;
  angles?: readonly number[];
}

export interface TargetRecord extends Point {
  id: string;
  label?: string;
}

export interface WorldTargetRecord extends TargetRecord {
  portal?: PortalRecord;
}

export interface PortalRecord {
  access?: string;
  openedAt?: number;
  expiresAt: number;
  side?: string;
  creator?: string;
  /** Radians: it faces (sin angle, cos angle). */
  angle: number;
  approach?: unknown;
  region?: string;
}

/** Positions in it are units of the labyrinth, 32 a cell. */
export interface MazeRenderRecord extends Point {
  runId: string;
  entranceId: string;
  fogRev: number;
  /** In cells. */
  width: number;
  height: number;
  cellMask: string;
  seals: readonly MazeSeal[];
  vault: MazeVault;
  sluicesOpened: readonly string[];
  seamOpened: boolean;
  chalkMarks: readonly ChalkMark[];
  entranceCell: { gx: number; gy: number };
  /** The coffers, sluices and seams that one has seen and that are still closed. */
  unopened: readonly (Point & { id: string })[];
  critters: readonly HostileRecord[];
  strikes?: readonly StrikeRecord[];
}

export interface HostileRecord extends Point {
  id: string;
  species?: string;
  state?: string;
}

export interface StrikeRecord extends Point {
  at: number;
}

export interface CoastalEncounterRecord {
  creature?: HostileRecord | null;
  strikes?: readonly StrikeRecord[];
}

export interface BreakerRecord extends BreakerSight {
  tell?: {
    kind: string;
    from: Point;
    to: Point;
    width: number;
    inner: number;
    outer: number;
  } | null;
}

export interface RangedRecord {
  flights?: readonly { action: string; from: Point; to: Point; at: number }[];
  rime?: readonly { center: Point; until: number }[];
}

export interface DragonRenderRecord extends Point {
  id: string;
  perchX?: number;
  perchY?: number;
  affinity: number;
  state: string;
  celebrateSeq: number;
  label?: string;
}

export interface NpcRenderRecord extends Point {
  id: string;
  slug: string;
  kind: string;
  name: string;
  epithet: string;
  altitudeM: number;
  yawRad: number;
  perchX: number;
  perchY: number;
  state: string;
  bondStage: number;
  maxBondStage: number;
  celebrateSeq: number;
  approachMet: boolean;
  label?: string;
}

export interface SpoorRenderRecord extends Point {
  id: string;
  npcId: string;
  kind: string;
  label: string;
  headingRad: number;
}

export interface PredatorRenderRecord extends Point {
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
  retreatedUntilMs: number;
}

export interface PassageRenderRecord {
  targets: readonly TargetRecord[];
  /** The crew's accounts. */
  seatIds: readonly string[];
}

/** Positions in it are units of the observatory, 32 a cell. */
export interface ObservatoryRenderRecord {
  encounter: ObservatoryEncounter;
  targets: readonly ObservatoryTarget[];
  activities: readonly { targetId: string; status: string }[];
  /** Who is there, for whatever follows them or is in their hands. */
  people?: readonly (Point & { id: string; displayName?: string })[];
  now: number;
  reducedMotion: boolean;
  selectedTarget?: string;
}

export interface ObservatoryTarget extends TargetRecord {
  action?: string;
}

/** A lever that one player holds while another opens its bypass. Times are milliseconds, 0 when unset. */
export interface LeverState {
  operated: boolean;
  revision: number;
  operator: string | null;
  leaseUntil: number;
  holdAt: number;
  latchUntil: number;
  bypassAt: number;
  braces?: readonly boolean[];
}

export interface BayState extends LeverState {
  revealed: boolean;
  /** How many of its switches were pressed in the right order. */
  order: number;
  ordered: boolean;
  carrier: string | null;
  fitted: boolean;
}

export interface ObservatoryEncounter extends SiteProgress {
  id: string;
  contentVersion: number;
  fixtureDigest: string;
  stage: number;
  closed: boolean;
  bays: readonly BayState[];
  finale: LeverState;
  effect: { kind: string; serial: number; at: number; bay?: number; creature?: number };
  repair?: { routes: readonly string[]; completed: readonly string[] } | null;
  tideFlow?: TideFlowState | null;
  stoneSupport?: StoneSupportState | null;
}

export interface TideFlowState {
  irrigation: number;
  lift: number;
  regulator: number;
  irrigationBrace: boolean;
  liftBrace: boolean;
}

export interface StoneSupportState extends StoneSupportLanes {
  version: number;
  depth: number;
}

import { starterDragonHome } from "@brindova/content/dragons/starter-dragon";
import type { FarmCritter } from "@brindova/content/farming/critters";
import type { PlantedPlot } from "@brindova/content/farming/plots";
import { createDefaultSilo, type FarmSilo } from "@brindova/content/farming/silo";
import type { HouseCabinet, Inventory } from "@brindova/content/items/types";
import type { ResourceNode } from "@brindova/content/resource-nodes";
import type { ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import type { SpecializationId } from "@brindova/content/specializations";
import { type CharacterStats, createStarterStats } from "@brindova/content/stats/record";
import type { Point } from "@brindova/content/world-geography/units";
import type { CoastalEncounterState } from "@brindova/rules/creatures/coastal";
import { addItemIgnoringWeight } from "@brindova/rules/inventory/add";
import { createCabinet } from "@brindova/rules/inventory/cabinet";
import { createStarterBag } from "@brindova/rules/inventory/normalize";
import type { MazeMember } from "@brindova/rules/labyrinth/run";
import { createLocomotionState, type LocomotionState } from "@brindova/rules/locomotion/state";
import type { PaidBuilding } from "@brindova/rules/play/buildingPay";
import type { ResourceNodeRecord } from "@brindova/rules/play/regrowth";
import type { DragonStage } from "@brindova/rules/play/starter-dragon";
import type { Facing } from "../../engine3d/renderState";
import type { SoundEffects } from "../../scene/audio/SoundEffects";
import { StairsOut } from "../../scene/leaveCave";
import type { OneOf } from "../../scene/oneOf";
import { createSteering, type Steering } from "../../scene/steering";
import type { GroundItem, PracticeControl, PracticeStructure } from "../types";
import { loadMazeHistory, type MazeHistory } from "./mazeHistory";

/**
 * The whole world of the sample. Notices, gathering and building run on the frame time, in milliseconds of the page's own
 * clock; growth, vitals and critters on the wall clock, in milliseconds since the epoch.
 */
export interface PracticeState extends Steering {
  readonly control: PracticeControl;
  readonly sfx: Pick<SoundEffects, "play">;

  /** World units outdoors, interior units inside the house. */
  position: Point;
  /** Where the player comes out of the house. */
  outside: Point;
  inside: boolean;
  facing: Facing;
  /** Degrees: 0 south, 90 east. */
  yaw: number;
  loco: LocomotionState;
  charStats: CharacterStats;
  lastSpecialization: SpecializationId;
  simClockMs: number;
  sprintStaminaFrac: number;
  /** Wall clock, as is the next. */
  lastSprintExertAt: number;
  lastVitalsTick: number;
  objectPose: ObjectPose | null;
  /** Frame time until which the character looks busy. */
  interactionUntil: number;

  goal: Goal | null;

  bag: Inventory;
  knowledge: ScrollKnowledge;
  houseStorage: HouseCabinet;
  groundItems: GroundItem[];
  /** Numbers what lies on the ground. */
  dropCounter: number;
  starterPouchClaimed: boolean;
  starterPouchReady: boolean;
  starterPouchProgress: number;

  /** Another list whenever a structure comes or goes: what is derived from it is kept by the list. */
  structures: readonly PracticeStructure[];
  structCounter: number;
  homeCabin: PracticeStructure | null;
  /** The player has been inside a house of theirs. */
  homeEntered: boolean;
  activeBuildId: string | null;
  paidBuilding: PaidBuilding;
  lastHammerSfx: number;
  /** The nodes around the player. */
  salvageNodes: ResourceNode[];
  /** Of the nodes that were harvested. */
  resourceNodeRecords: Map<string, ResourceNodeRecord>;
  gatherCount: number;
  activeGather: ActiveGather | null;
  lastChunkKey: string;

  farmSilo: FarmSilo;
  /** By the id of the plot's structure. */
  farmPlots: Map<string, PlantedPlot>;
  farmCritters: Map<string, FarmCritter>;
  lastCritterTick: number;
  critterCounter: number;

  /** The creature of the Hollow, as long as the player is near it. */
  coastalCombat: CoastalEncounterState | null;
  /** The run through a labyrinth. Meanwhile `position` stays at the cave's mouth. */
  mazeState: MazeMember | null;
  mazeHistory: MazeHistory;
  readonly stairsOut: StairsOut;

  readonly dragonPerch: Readonly<Point>;
  dragonPos: Point;
  dragonRoamClockMs: number;
  dragonLastTickMs: number;
  dragonStage: DragonStage;
  dragonAnimState: "idle" | "greet" | "happy" | "talk";
  dragonAnimUntil: number;
  dragonCelebrateSeq: number;

  noticeText: string | undefined;
  noticeUntil: number;
  /** Frame time of the last snapshot; 0 asks for one at the next frame. */
  lastReport: number;
}

/** What the player walks up to. It is used on arrival. */
export type Goal = OneOf<{
  pendingInteractTarget: InteractTarget;
  /** The starter dragon, which roams on meanwhile. */
  pendingDragonInteract: true;
}>;

export interface InteractTarget {
  kind: "loot" | "salvage" | "site" | "hub" | "door" | "cave" | "maze";
  id: string;
}

/** To the 3D world, and among those whom creatures meet. */
export const PLAYER_ID = "player";

/** To whom the chalk marks of the sample belong. */
export const CHALK_OWNER_ID = "local";

/** In the open world: neither in the house nor in a labyrinth. */
export function isOutdoors({ inside, mazeState }: Pick<PracticeState, "inside" | "mazeState">): boolean {
  return !inside && !mazeState;
}

/** Where the player is, in the units of the place. */
export function playerPoint({ position, mazeState }: Pick<PracticeState, "position" | "mazeState">): Point {
  return mazeState?.position ?? position;
}

/** A piece of furniture that the player sits at or lies in. */
export interface ObjectPose {
  id: string;
  kind: "sit" | "lie";
  /** Shown as long as the pose is held; without one, the player reads what happened. */
  status?: string;
}

export interface ActiveGather {
  id: string;
  label: string;
  node: ResourceNode;
  /** Frame times. */
  startedAt: number;
  endsAt: number;
}

export interface PracticeClocks {
  /** The page's own clock. */
  nowMs: number;
  wallMs: number;
}

export function createPracticeState(
  control: PracticeControl,
  spawn: Point,
  sfx: PracticeState["sfx"],
  { nowMs, wallMs }: PracticeClocks = { nowMs: performance.now(), wallMs: Date.now() },
): PracticeState {
  const { specialization } = control;
  const point = () => ({ x: spawn.x, y: spawn.y });
  const dragonPerch = starterDragonHome();
  return {
    control,
    sfx,
    position: point(),
    outside: point(),
    inside: false,
    facing: "south",
    yaw: 0,
    loco: createLocomotionState(),
    charStats: createStarterStats(specialization),
    lastSpecialization: specialization,
    simClockMs: nowMs,
    sprintStaminaFrac: 0,
    lastSprintExertAt: 0,
    lastVitalsTick: wallMs,
    ...createSteering(),
    objectPose: null,
    interactionUntil: 0,
    goal: null,
    bag: addItemIgnoringWeight(createStarterBag(), "SCROLL_SKILL_CLEAN_FELLING", 1).inventory,
    knowledge: { learnedScrollIds: [], milestoneScrollIds: [] },
    houseStorage: createCabinet(),
    groundItems: [],
    dropCounter: 0,
    starterPouchClaimed: false,
    starterPouchReady: false,
    starterPouchProgress: 0,
    structures: [],
    structCounter: 0,
    homeCabin: null,
    homeEntered: false,
    activeBuildId: null,
    paidBuilding: {},
    lastHammerSfx: 0,
    salvageNodes: [],
    resourceNodeRecords: new Map(),
    gatherCount: 0,
    activeGather: null,
    lastChunkKey: "",
    farmSilo: createDefaultSilo(),
    farmPlots: new Map(),
    farmCritters: new Map(),
    lastCritterTick: wallMs,
    critterCounter: 0,
    coastalCombat: null,
    mazeState: null,
    stairsOut: new StairsOut(),
    mazeHistory: loadMazeHistory(),
    dragonPerch,
    dragonPos: { x: dragonPerch.x, y: dragonPerch.y },
    dragonRoamClockMs: 0,
    dragonLastTickMs: 0,
    dragonStage: "stranger",
    dragonAnimState: "idle",
    dragonAnimUntil: 0,
    dragonCelebrateSeq: 0,
    noticeText: undefined,
    noticeUntil: 0,
    lastReport: 0,
  };
}

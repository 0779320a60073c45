import type { CharacterAppearance } from "@brindova/content/characters";
import type { CreatorBlueprint } from "@brindova/content/crafting/blueprints";
import type { FarmCritter } from "@brindova/content/farming/critters";
import type { CropId } from "@brindova/content/farming/crops";
import type { FarmPlot } from "@brindova/content/farming/plots";
import type { FarmSilo } from "@brindova/content/farming/silo";
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import type { ItemId } from "@brindova/content/items/ids";
import type {
  HouseCabinet,
  Inventory,
  ItemStack,
  LegacyResource,
  LegacyResourceCounts,
  SlotRef,
} from "@brindova/content/items/types";
import type { Recipe } from "@brindova/content/recipes/types";
import type { ResourceNode } from "@brindova/content/resource-nodes";
import type { ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import type { SpecializationId } from "@brindova/content/specializations";
import type { CharacterStatsView } from "@brindova/content/stats/record";
import type { Point } from "@brindova/content/world-geography/units";
import type { CoastalEncounterView } from "@brindova/rules/creatures/coastal";
import type { MazeRunView } from "@brindova/rules/labyrinth/view";
import type { BuildingSite } from "@brindova/rules/play/sites";
import type { DragonStage } from "@brindova/rules/play/starter-dragon";
import type { SceneView, Size } from "../engine3d/sceneView";
import type { GazeWish } from "../scene/gaze";
import type { LocomotionControls } from "../scene/sceneModel";

/**
 * What the sample's page and its scene share. The page writes wishes into the `PracticeControl`, the scene takes them at
 * its next frame and answers with a `PracticeSnapshot`.
 */

/** The owner id of the local player. */
export const LOCAL_PLAYER_ID = "local-castaway";

export type Rotation = 0 | 90 | 180 | 270;

/** Where a building would be placed, in tiles. */
export interface PlacementPreview extends Point {
  templateId: BuildingTemplateId;
  rotation: Rotation;
}

export interface PracticeControl extends GazeWish {
  /** Added to the keys, each frame. */
  direction: Point;
  interact: boolean;
  specialization: SpecializationId;
  characterId: string;
  appearance: CharacterAppearance;
  preview: PlacementPreview | null;
  /** Taken first. A later one takes the place of one that still waits. */
  onAction: PracticeAction | null;
  /** All are applied, in order. */
  actionQueue?: PracticeAction[];
  reducedMotion: boolean;
  /** Something lies over the world. Actions still apply. */
  paused: boolean;
  onView?: (view: PracticeView) => void;
  onWorldView?: (view: PracticeWorldView) => void;
  /** A tap on the ground while there is a preview. */
  onPlaceRequest?: (tileX: number, tileY: number) => void;
  onOpenHub?: (tab: HubTab) => void;
  /** The node to highlight. */
  resourceFocusId?: string;
  /** Counts the changes of the key bindings. */
  keybindingsVersion?: number;

  /** From here on, the scene writes. */
  locomotion?: LocomotionControls;
  zoom?: number;
  /** The player zoomed: the scene no longer frames itself. */
  manualZoom?: boolean;
  resetView?: boolean;
  /** A request to go through the house door. */
  cabin?: boolean;
}

export type HubTab = "inventory" | "market" | "storage" | "craft" | "farm" | "studio";

export interface PracticeView {
  zoom: number;
  overview: boolean;
  interior: boolean;
}

export interface PracticeWorldView {
  mode: "follow";
  view: SceneView;
  zoom: number;
  interior: boolean;
  size: Size;
  /** Radians; absent while the camera follows nobody. */
  cameraYaw?: number;
  playerHeading: number;
}

/** A placed building. A site has `complete` false and takes materials and work. */
export interface PracticeStructure extends BuildingSite {
  templateId: BuildingTemplateId;
  rotation: Rotation;
}

interface OnTheGround extends Point {
  id: string;
  qty: number;
}

export type GroundItem =
  | (OnTheGround & { kind: "item"; itemId: ItemId })
  | (OnTheGround & { kind: "resource"; resource: LegacyResource });

/** The nearest building site. */
export interface ConstructionSiteSummary {
  id: string;
  templateId: BuildingTemplateId;
  label: string;
  percent: number;
  fundedPercent: number;
  paidWood: number;
  reqWood: number;
  paidStone: number;
  reqStone: number;
  paidGlass: number;
  reqGlass: number;
  workMs: number;
  buildTimeMs: number;
  remainingFundedWorkMs: number;
}

/** The page only reads it. `structures` is a new list of the scene's own records, which change in place. */
export interface PracticeSnapshot {
  resourceCandidates?: (ResourceNode & { harvestable: boolean })[];
  /** World units outdoors, interior units inside the house, the labyrinth's own in a run. */
  position: Point;
  cabin: boolean;
  nearCabin: boolean;
  homeBuilt: boolean;
  homeLocation?: Point;
  /** The player has been inside. */
  homeEntered: boolean;
  inventory: LegacyResourceCounts;
  items: ItemStack[];
  bag: Inventory;
  houseStorage: HouseCabinet;
  farmSilo: FarmSilo;
  farmPlots: FarmPlot[];
  farmCritters: FarmCritter[];
  characterStats: CharacterStatsView;
  knowledge: ScrollKnowledge;
  groundItems: GroundItem[];
  /** Nearest first. */
  nearbyGroundItems: GroundItem[];
  nearbyGroundItem: GroundItem | null;
  carryCapacity: number;
  carryUsed: number;
  structures: PracticeStructure[];
  salvageCount: number;
  starterPouchProgress: number;
  starterPouchReady: boolean;
  starterPouchClaimed: boolean;
  nearbySalvage: ResourceNode | null;
  nearbySite: ConstructionSiteSummary | null;
  coastalEncounter?: CoastalEncounterView;
  /** During a run through a labyrinth. */
  tunnelMaze?: MazeRunView;
  /** A reward waits for whoever brought out the strongbox. */
  mazeQuestClaimable?: boolean;
  mazeClearCount?: number;
  dragonStage?: DragonStage;
  /** It roams by the sample's own clock. */
  dragonPosition?: Point;
  activeGather?: { id: string; label: string; resource: string; percent: number };
  activeBuild?: { id: string; label: string; percent: number; working: true };
  notice?: string;
  /** What the held furniture pose says. */
  objectStatus?: string;
}

/** What a player can do to the sample's world. */
export type PracticeAction =
  | { kind: "claim_starter_pouch" }
  | { kind: "salvage" }
  | DropAction
  | { kind: "move"; from: SlotRef; to: SlotRef }
  | { kind: "split"; from: SlotRef; to?: SlotRef; qty?: number }
  | { kind: "equip"; ref: SlotRef }
  | { kind: "sort" }
  | { kind: "selectHotbar"; index: number }
  | { kind: "use"; ref: SlotRef }
  | { kind: "learnScroll"; ref: SlotRef }
  | { kind: "scribeScroll"; scrollId: string }
  | { kind: "sleepBed" }
  | { kind: "storageTransfer"; from: SlotRef; to: SlotRef }
  | { kind: "storageQuickTransfer"; from: SlotRef; qty?: number }
  | { kind: "storageSplit"; index: number }
  | { kind: "storageSort" }
  | { kind: "storageDeposit"; mode: "quick_stack" | "materials" }
  | { kind: "marketSellNpc"; from: SlotRef; qty: number }
  | { kind: "marketBuyNpc"; itemId: string; qty: number; destination: "bag" | "storage" }
  | { kind: "craft"; recipe: Recipe; batchQty?: number }
  | CreatorCraftAction
  | { kind: "pickup"; id?: string }
  | { kind: "construct"; id?: string }
  | { kind: "remove"; id: string }
  | { kind: "place"; templateId: BuildingTemplateId; cellX: number; cellY: number; rotation: Rotation }
  | FarmAction
  | HazardAction;

/** From a slot, or by the name of what is dropped. */
export interface DropAction {
  kind: "drop";
  from?: SlotRef;
  itemKind?: "resource" | "item";
  resource?: LegacyResource;
  itemId?: string;
  qty?: number;
}

export interface CreatorCraftAction {
  kind: "creatorCraft";
  blueprint: CreatorBlueprint;
  customName: string;
  finish: string;
  listOnMarket: boolean;
  listPrice: number;
}

export type FarmAction =
  | { kind: "farmPlant"; plotId: string; cropId: CropId }
  | { kind: "farmWater"; plotId: string }
  | { kind: "farmFertilize"; plotId: string }
  | { kind: "farmUpgradePlot"; plotId: string }
  | { kind: "farmHarvest"; plotId: string; toSilo: boolean }
  | { kind: "farmShooCritter"; critterId: string }
  | { kind: "siloDeposit"; itemId: string; qty: number }
  | { kind: "siloWithdraw"; itemId: string; qty: number }
  | { kind: "barnProcess"; recipeId: string; batchQty?: number };

/** At the Hollow and in the caves. */
export type HazardAction = { kind: "coastalSwat" } | MazeAction;

export type MazeAction =
  | { kind: "mazeInteract"; targetId?: string }
  | { kind: "mazeSwat"; critterId: string }
  | { kind: "mazeChalk"; symbol: string }
  | { kind: "mazeDistract" }
  | { kind: "mazeLeave" }
  | { kind: "claimMazeQuest" };

import { CHARACTER_PRESETS } from "@brindova/content/characters";
import { PAINT_FINISHES } from "@brindova/content/crafting/joinery";
import { CROP_IDS } from "@brindova/content/farming/crops";
import { HEART_ABILITIES } from "@brindova/content/game/hearts-charts";
import { BUILDING_TEMPLATES } from "@brindova/content/game/templates";
import { HEART_BRANCHES, HEART_FAMILIES } from "@brindova/content/heart-works";
import { ITEM_IDS, SCROLL_IDS } from "@brindova/content/items/ids";
import { CABINET_MAX_SLOTS, EQUIPMENT_SLOTS, MAX_BAG_SLOTS } from "@brindova/content/items/types";
import { MACHINE_IDS } from "@brindova/content/machines";
import { SPECIALIZATION_IDS } from "@brindova/content/specializations";
import { SUPPLY_MODES } from "@brindova/content/stewardship";
import {
  LEGACY_WORLD_DIMENSIONS,
  WORLD_DIMENSIONS,
  WORLD_TILE_COLUMNS,
  WORLD_TILE_ROWS,
} from "@brindova/content/world-geography/units";
import { closed, either, idsOf, matching, number, type Of, oneOf, text, whole } from "./schema";

/** What records and commands are made of. */

/** In either letter case. */
export const Uuid = matching(/^[0-9a-fA-F]{8}-[0-9a-fA-F]{4}-[0-9a-fA-F]{4}-[0-9a-fA-F]{4}-[0-9a-fA-F]{12}$/);

/** Names what has no UUID: things in the world, recipes, stories, critters. */
export const TargetId = matching(/^[A-Za-z0-9_:-]{1,80}$/);

/** A fingerprint, ticket or token of 32 bytes. */
export const Digest = matching(/^[0-9a-f]{64}$/);

/** In milliseconds since the epoch. */
export const Time = number(0);

export const MAX_EPOCH = 2_147_483_647;
export const MAX_REVISION = 2_147_483_647;

/** Revisions of what changes without end. */
export const LongRevision = whole(1, Number.MAX_SAFE_INTEGER);

export const Username = matching(/^[A-Za-z0-9_]{3,24}$/);
export const CharacterIdSchema = oneOf(CHARACTER_PRESETS.map(({ id }) => id));
export const CharacterName = text(1, 24);

export const WorldCoordinate = number(-67_108_864, 67_108_864);
export const Place = { x: WorldCoordinate, y: WorldCoordinate };

/** A point inside the world: the far edges are outside. */
export const PointInWorld = {
  x: number(0, WORLD_DIMENSIONS.width - 1),
  y: number(0, WORLD_DIMENSIONS.height - 1),
};
/** A point that a player may name: the far edges included. */
export const NamedX = number(0, WORLD_DIMENSIONS.width);
export const NamedY = number(0, WORLD_DIMENSIONS.height);

/** Where the autopilot can be sent: half the old world to either side. */
export const CourseX = number(-LEGACY_WORLD_DIMENSIONS.width / 2, LEGACY_WORLD_DIMENSIONS.width / 2);
export const CourseY = number(-LEGACY_WORLD_DIMENSIONS.height / 2, LEGACY_WORLD_DIMENSIONS.height / 2);

export const TileCellX = whole(0, WORLD_TILE_COLUMNS - 1);
export const TileCellY = whole(0, WORLD_TILE_ROWS - 1);
export const Rotation = oneOf([0, 90, 180, 270]);
export const TileSite = closed({ x: TileCellX, y: TileCellY, rotation: Rotation });

/** A column or row of the home's grid. */
export const SmallGridCoordinate = whole(0, 9);

export const ItemIdSchema = oneOf(ITEM_IDS);
export const ScrollIdSchema = oneOf(SCROLL_IDS);
export const CropIdSchema = oneOf(CROP_IDS);
export const MachineIdSchema = oneOf(MACHINE_IDS);
export const BuildingTemplateIdSchema = oneOf(idsOf(BUILDING_TEMPLATES));
export const HeartTemplateIdSchema = oneOf(["GROVE_HEART", "GALE_HEART", "GLOW_HEART"]);
export const PlaceableTemplateIdSchema = either([BuildingTemplateIdSchema, HeartTemplateIdSchema]);

export const ResourceNameSchema = oneOf(["Vurozore", "Shorestone", "Vudadorov"]);
export const PowerName = oneOf(idsOf(HEART_ABILITIES));
export const HeartFamily = oneOf(HEART_FAMILIES);
export const HeartBranch = oneOf(HEART_BRANCHES);
export const AffinitySchema = oneOf(["Grove", "Gale", "Glow"]);
export const SpecializationSchema = oneOf(SPECIALIZATION_IDS);
export const NavigationAreaSchema = oneOf([
  "HARBOUR",
  "OCEAN",
  "OBSERVATORY",
  "LANTERN_SHOAL",
  "HANGING_GARDEN",
]);
export const Passage = oneOf(["OBSERVATORY", "LANTERN_SHOAL", "HANGING_GARDEN"]);
export const PlayerPace = oneOf(["standard", "learning", "relaxed"]);
export const PortalAccess = oneOf(["private", "public"]);
export const SupplyModeSchema = oneOf(SUPPLY_MODES);
export const PaintFinish = oneOf(idsOf(PAINT_FINISHES));

/** Where bought, claimed and harvested goods go. */
export const GoodsPlace = oneOf(["bag", "storage"]);

const BagSlot = closed({ area: oneOf(["bag"]), index: whole(0, MAX_BAG_SLOTS - 1) });
const EquipmentSlot = closed({ area: oneOf(["equip"]), slot: oneOf(EQUIPMENT_SLOTS) });
const StorageSlot = closed({ area: oneOf(["storage"]), index: whole(0, CABINET_MAX_SLOTS - 1) });
export const CarriedSlotRef = either([BagSlot, EquipmentSlot]);
export const StorageSlotRef = either([BagSlot, EquipmentSlot, StorageSlot]);

export type Affinity = Of<typeof AffinitySchema>;
export type NavigationArea = Of<typeof NavigationAreaSchema>;

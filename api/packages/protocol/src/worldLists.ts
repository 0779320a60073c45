/*
 * Describes the records for nearby buildings, people, farms, goods and cities as runtime schemas.
 * Shared pieces such as upgrade progress come first, then the records, and last `worldLists` wraps
 * the records in optional lists with a size limit. The schemas judge one field at a time, so
 * whatever ties two fields together, such as what is paid and what is required, is up to the code
 * that fills them in. Positions come in two kinds: tile cells for structures and farm plots, world
 * coordinates from `Place` for the rest.
 */
import { FARM_CRITTER_KINDS, FARM_CRITTER_STATES } from "@brindova/content/farming/critters";
import { SOIL_TIER_IDS } from "@brindova/content/farming/soil";
import { HouseFinishSchema, HouseStyleSchema, RegionalFittingIdSchema } from "./families/build";
import { CityName, CivicProjectIdSchema, PavilionSchema } from "./families/civic";
import { ConfiguredCraftView, GemSettingView } from "./families/craft";
import { MaterialLedger, StructureCultivation } from "./families/cultivation";
import { UnitPrice, WorkOrderSchema } from "./families/goods";
import { always, closed, either, flag, list, type Of, oneOf, optional, orNull, text, whole } from "./schema";
import {
  BuildingTemplateIdSchema,
  CharacterIdSchema,
  CharacterName,
  CropIdSchema,
  HeartBranch,
  HeartFamily,
  ItemIdSchema,
  MAX_REVISION,
  MachineIdSchema,
  PaintFinish,
  Place,
  ResourceNameSchema,
  Rotation,
  ScrollIdSchema,
  SpecializationSchema,
  TargetId,
  TileCellX,
  TileCellY,
  Time,
  Uuid,
} from "./values";

/** What lies around the player in the open world. A list that is missing was not sent this time. */

const Contributors = whole(0, 100_000);

/**
 * The way to the next tier, which starts at 2 because a structure's own `tier` starts at 1.
 * `contributorCount` may be far above the length of `topContributors`: with 300 helpers the count
 * says 300 and the list names 20 at most, so don't derive one from the other.
 */
const StructureUpgrade = closed({
  targetTier: oneOf([2, 3, 4, 5]),
  paid: MaterialLedger,
  required: MaterialLedger,
  contributorCount: Contributors,
  topContributors: list(
    closed({ accountId: Uuid, name: text(0, 32), totalUnits: whole(0, 1_000_000) }),
    0,
    20,
  ),
});

/**
 * Progress towards one machine, told like an upgrade but without naming who paid. A structure
 * carries up to 8 of these beside up to 16 entries in `machines`.
 */
const MachineProgress = closed({
  machineId: MachineIdSchema,
  paid: MaterialLedger,
  required: MaterialLedger,
  contributorCount: Contributors,
});

/**
 * Already optional, so the fields that use it don't wrap it again. It counts storeys above or
 * below the ground floor: 2 in `upperStoreys` makes three floors from the ground up.
 */
const FloorsBeyondGround = optional(oneOf([0, 1, 2]));

/** A building or fitting that somebody has placed. */
export const WorldStructureSchema = closed({
  id: Uuid,
  templateId: BuildingTemplateIdSchema,
  version: whole(1),
  /** The tile of its anchor. */
  x: TileCellX,
  y: TileCellY,
  rotation: Rotation,
  paid: closed({ Vurozore: whole(0), Vudadorov: whole(0) }),
  ownerId: Uuid,
  ownerName: text(0, 24),
  lookout: optional(closed({ hallId: optional(Uuid), planted: optional(oneOf(["flowers", "reed"])) })),
  cultivation: optional(StructureCultivation),
  pavilion: optional(PavilionSchema),
  wayboardFittings: optional(
    closed({
      signFinish: optional(PaintFinish),
      canopy: optional(closed({ finish: optional(PaintFinish) })),
    }),
  ),
  communityHall: optional(closed({ tier: oneOf([1, 2]), projectId: Uuid, label: optional(text(1, 48)) })),
  guildPalette: optional(text(0, 10)),
  houseAppearance: optional(
    closed({ style: HouseStyleSchema, finish: HouseFinishSchema, revision: whole(0, MAX_REVISION) }),
  ),
  upperStoreys: FloorsBeyondGround,
  basementDepth: FloorsBeyondGround,
  contributionFamily: optional(HeartFamily),
  contributionBranch: optional(HeartBranch),
  isHome: optional(flag()),
  paidStone: optional(whole(0)),
  required: optional(closed({ Vurozore: whole(0), Shorestone: whole(0), Vudadorov: whole(0) })),
  /** Done, out of `buildTimeMs`. */
  workMs: optional(whole(0)),
  buildTimeMs: optional(whole(0)),
  complete: optional(flag()),
  tier: optional(whole(1, 5)),
  machines: optional(list(MachineIdSchema, 0, 16)),
  /** Open to makers who don't own it. */
  publicCraft: optional(flag()),
  publicTrust: optional(flag()),
  upgradeProgress: optional(StructureUpgrade),
  machineProgress: optional(list(MachineProgress, 0, 8)),
  regionalFitting: optional(RegionalFittingIdSchema),
  waygateName: optional(text(1, 48)),
  waygateRegion: optional(text(1, 32)),
  waygateArchetype: optional(whole(0, 5)),
  waygateSeed: optional(whole(1, 1000)),
  waygateDiscovered: optional(flag()),
});

/**
 * `x` and `y` are required through the spread, while `homeX` and `homeY` are optional one by one.
 * Check both before using them as a point.
 */
export const OnlineExplorerSchema = closed({
  accountId: Uuid,
  username: text(3, 24),
  characterName: CharacterName,
  characterId: CharacterIdSchema,
  guildId: optional(Uuid),
  guildTag: optional(text(0, 5)),
  specialization: optional(SpecializationSchema),
  level: whole(1, 50),
  regionId: text(1, 32),
  ...Place,
  homeX: optional(Place.x),
  homeY: optional(Place.y),
  inInterior: flag(),
  inWing: flag(),
  canVisit: optional(flag()),
});

/**
 * Unlike a structure, a landmark is placed by world coordinates, not by a tile cell. Convert
 * before comparing the two.
 */
export const WorldLandmarkSchema = closed({
  id: Uuid,
  templateId: oneOf([
    "CABIN",
    "MARKET_STORE",
    "WAYGATE_PORTAL",
    "GUILD_CHAPTERHOUSE",
    "CRAFT_QUARTER",
    "PERSONAL_WAYMARK",
  ]),
  ownerId: Uuid,
  ownerName: text(0, 40),
  guildId: optional(Uuid),
  guildTag: optional(text(0, 5)),
  tier: oneOf([1, 2, 3]),
  ...Place,
  regionId: text(1, 32),
});

/**
 * A plot has no id of its own and goes by its structure's. `cropId` must be present even on bare
 * soil, where it is null, and so must `plantedAt` and `growDurationMs`; read `cropId` or `stage`
 * before trusting the times to mean a growing crop.
 */
export const FarmPlotSchema = closed({
  structureId: Uuid,
  ownerId: Uuid,
  ownerName: text(0, 32),
  x: TileCellX,
  y: TileCellY,
  cropId: orNull(CropIdSchema),
  plantedAt: Time,
  growDurationMs: whole(0),
  watered: flag(),
  fertilized: flag(),
  upgradeTier: oneOf(SOIL_TIER_IDS),
  critterDamagePct: whole(0, 100),
  fenced: flag(),
  scarecrowProtected: flag(),
  growthPercent: whole(0, 100),
  stage: oneOf(["empty", "seedling", "growing", "ripening", "ready"]),
  expectedYield: whole(0, 99),
});

/**
 * The critter itself goes by a `TargetId`, which need not be a UUID, but the plot it is after and
 * that plot's owner are given by UUID.
 */
export const FarmCritterSchema = closed({
  id: TargetId,
  kind: oneOf(FARM_CRITTER_KINDS),
  name: text(0, 48),
  targetPlotId: Uuid,
  ownerId: Uuid,
  ...Place,
  state: oneOf(FARM_CRITTER_STATES),
  spawnedAt: Time,
});

/** Something to gather from. */
export const SalvageNodeSchema = closed({
  id: TargetId,
  ...Place,
  resource: either([ResourceNameSchema, always("CoastalFiber")]),
  amount: whole(1, 20),
  sourceId: optional(text(1, 64)),
  itemId: optional(ItemIdSchema),
  minLevel: optional(whole(1, 10_000)),
  /** Harvests left, out of `maxHarvests`. */
  remaining: optional(whole(0, 10_000)),
  maxHarvests: optional(whole(1, 10_000)),
  stage: optional(oneOf(["mature", "worn", "stump", "sapling", "young", "depleted"])),
  regrowPercent: optional(whole(0, 100)),
  harvestable: optional(flag()),
  nextRegenAt: optional(orNull(Time)),
});

/**
 * `kind` tells which of `resource` and `itemId` to read. Both are optional here, so a reader has
 * to cope with the matching one being absent. An emptied pile can't be sent with `qty` 0; it has
 * to leave the list.
 */
export const GroundItemSchema = closed({
  id: TargetId,
  kind: oneOf(["resource", "item"]),
  resource: optional(ResourceNameSchema),
  itemId: optional(ItemIdSchema),
  qty: whole(1, 100),
  ...Place,
});

/**
 * The quantity starts at 1, so a listing that is sold out has to be dropped instead of sent with
 * 0. The price is for one piece: 5 pieces at 20 cost 100.
 */
export const MarketListingSchema = closed({
  id: Uuid,
  sellerId: Uuid,
  sellerName: text(1, 32),
  itemId: ItemIdSchema,
  qty: whole(1, 100),
  unitPrice: UnitPrice,
  createdAt: Time,
  gemSetting: optional(GemSettingView),
  configuredCraft: optional(ConfiguredCraftView),
});

/**
 * `complete` is sent as a flag because the record holds only what was paid, not what the project
 * costs, so a reader can't work it out from these sums.
 */
const CityProject = closed({
  projectId: CivicProjectIdSchema,
  paidWood: whole(0),
  paidStone: whole(0),
  paidGlass: whole(0),
  contributors: list(Uuid, 0, 500),
  complete: flag(),
});

/**
 * The reward is for each unit: 30 still needed at 12 apiece are worth 360. What is left to deliver
 * is `qtyNeeded` less `qtyDelivered`, and both share the upper limit of 500.
 */
const SupplyContract = closed({
  id: Uuid,
  itemId: ItemIdSchema,
  qtyNeeded: whole(1, 500),
  qtyDelivered: whole(0, 500),
  unitReward: whole(1, 10_000),
  postedByName: text(1, 32),
  status: oneOf(["open", "completed"]),
});

/**
 * A city has at least one citizen. `completedProjects` holds bare ids, while `projects` carries
 * the payments and contributors of each one listed.
 */
export const CitySchema = closed({
  id: Uuid,
  founderId: Uuid,
  name: CityName,
  founderName: text(1, 32),
  ...Place,
  era: whole(1, 6),
  eraName: text(1, 48),
  citizenCount: whole(1),
  isCitizen: flag(),
  tradeDiversity: whole(0),
  treasuryCoins: whole(0),
  completedProjects: list(CivicProjectIdSchema, 0, 16),
  projects: list(CityProject, 0, 16),
  supplyContracts: list(SupplyContract, 0, 32),
  chronicle: list(closed({ at: Time, actorName: text(1, 32), summary: text(1, 240) }), 0, 64),
  archivedScrolls: optional(list(ScrollIdSchema, 0, 32)),
});

/**
 * A plain set of fields, not a schema of its own, so that it can be spread into a larger one as
 * `Place` is. An empty list says that there is nothing, which differs from a missing one. The
 * limits bind the sender: a 65th explorer would break the list, so it must be cut first, and
 * `onlineExplorerCount` may therefore exceed the names sent.
 */
export const worldLists = {
  worldStructures: optional(list(WorldStructureSchema, 0, 256)),
  /** In the whole world. */
  onlineExplorerCount: optional(whole(0)),
  onlineExplorers: optional(list(OnlineExplorerSchema, 0, 64)),
  worldLandmarks: optional(list(WorldLandmarkSchema, 0, 256)),
  farmPlots: optional(list(FarmPlotSchema, 0, 256)),
  farmCritters: optional(list(FarmCritterSchema, 0, 64)),
  salvageNodes: optional(list(SalvageNodeSchema, 0, 64)),
  groundItems: optional(list(GroundItemSchema, 0, 128)),
  marketListings: optional(list(MarketListingSchema, 0, 64)),
  workOrders: optional(list(WorkOrderSchema, 0, 64)),
  cities: optional(list(CitySchema, 0, 32)),
};

/**
 * Derived from the schemas, so a field changed above changes here as well and can't drift apart
 * from what is checked.
 */
export type WorldStructure = Of<typeof WorldStructureSchema>;
export type OnlineExplorer = Of<typeof OnlineExplorerSchema>;
export type WorldLandmark = Of<typeof WorldLandmarkSchema>;
export type FarmPlotView = Of<typeof FarmPlotSchema>;
export type SalvageNode = Of<typeof SalvageNodeSchema>;
export type GroundItem = Of<typeof GroundItemSchema>;
export type MarketListing = Of<typeof MarketListingSchema>;
export type City = Of<typeof CitySchema>;

/*
 * Puts together the snapshot that a player receives, from schemas declared here and from those of
 * the command families. Small schemas come first and `GameStateSchema` last, and since they are
 * constants evaluated in order, each must stand above its first use. `you` describes the receiving
 * player in detail, while homes, crews and targets hold what is known of the surroundings. Because
 * the snapshot is one schema, a single value out of range makes all of it fail, so limits here
 * must be at least as wide as what the server can produce. Optional fields may be missing, and
 * readers have to allow for that.
 */
import { GATHERING_CIRCUIT_IDS } from "@brindova/content/gathering-circuits/data";
import { GEM_IDS } from "@brindova/content/gems";
import { SCROLL_IDS, type ScrollId } from "@brindova/content/items/ids";
import {
  BASE_BAG_SLOTS,
  CABINET_MAX_SLOTS,
  CABINET_MIN_SLOTS,
  HOTBAR_SIZE,
  MAX_BAG_SLOTS,
} from "@brindova/content/items/types";
import type { TInteger, TOptional } from "@sinclair/typebox";
import {
  EncounterSchema,
  MazeQuestsSchema,
  NpcSpoorSchema,
  TunnelMazeSchema,
  WorldNpcSchema,
  WorldPredatorSchema,
} from "./encounter";
import { BreakerSchema, CoastalEncounterSchema, RangedSchema } from "./families/adventure";
import { HomeDecorations, HomeInfrastructure } from "./families/build";
import { PavilionComponents } from "./families/civic";
import {
  ConfiguredCrafts,
  CreatorEntitlementSchema,
  GemSettings,
  Joinery,
  KnowledgeSchema,
  TechnicalWorkshops,
} from "./families/craft";
import { CultivationProfileSchema } from "./families/cultivation";
import { CarriedItem, MaterialJournalEntrySchema, PendingClaimSchema } from "./families/goods";
import { Floor, InteriorTemplateId, VerticalHomeSchema } from "./families/home";
import { HomeProjects } from "./families/homeProject";
import {
  ContributionPermissionSchema,
  HomeRefitPart,
  HomeWork,
  PowerActivitySchema,
  PowerSources,
  Specialist,
  StarterHeart,
} from "./families/interaction";
import {
  ChartHouseSchema,
  GroupSize,
  GroupTitle,
  JoinMode,
  TeamSynergySchema,
  WaypointLabel,
} from "./families/voyage";
import {
  always,
  closed,
  distinct,
  flag,
  list,
  mapOf,
  matching,
  number,
  type Of,
  oneOf,
  optional,
  orNull,
  text,
  whole,
} from "./schema";
import {
  AffinitySchema,
  BuildingTemplateIdSchema,
  CharacterName,
  CourseX,
  CourseY,
  ItemIdSchema,
  MAX_EPOCH,
  NavigationAreaSchema,
  Passage,
  Place,
  PlayerPace,
  PortalAccess,
  PowerName,
  Rotation,
  SmallGridCoordinate,
  SpecializationSchema,
  TargetId,
  Time,
  Uuid,
} from "./values";
import { worldLists } from "./worldLists";

/** What the server tells a player about their world, whole, with every snapshot. The page never changes it. */

const AnyKey = /^[\s\S]*$/;

/**
 * `reason` is always present and has "READY" as the value for the good case, so a reader needn't
 * treat it as optional. `operatorId` is null when nobody steers. `autopilot` keeps its target
 * after the journey too, with the status "arrived" or "blocked".
 */
const NavigationSchema = closed({
  /** Whether the player may steer now; `reason` says why not. */
  permitted: flag(),
  area: NavigationAreaSchema,
  /** Who holds the helm. */
  operatorId: orNull(Uuid),
  reason: oneOf([
    "READY",
    "APPROACH_HELM",
    "NOT_CAPTAIN",
    "INSIDE_CABIN",
    "IN_ENCOUNTER",
    "CREW_CONSENT_REQUIRED",
    "OWNER_AWAY",
  ]),
  autopilot: optional(
    closed({ status: oneOf(["sailing", "arrived", "blocked"]), targetX: CourseX, targetY: CourseY }),
  ),
});

/**
 * `version` starts at 1 and `paid` at 0, so a structure that cost nothing still lists both
 * materials. `x` and `y` are grid coordinates, unlike the `x` and `y` that `Place` gives to a
 * home.
 */
const HomeStructureSchema = closed({
  id: Uuid,
  templateId: BuildingTemplateIdSchema,
  version: whole(1),
  x: SmallGridCoordinate,
  y: SmallGridCoordinate,
  rotation: Rotation,
  paid: closed({ Vurozore: whole(0), Vudadorov: whole(0) }),
});

/**
 * Shared by the player's own record and by every home in the snapshot, so both have the same
 * limit.
 */
const HomeStructures = list(HomeStructureSchema, 0, 64);

/**
 * An empty slot is null and never a quantity of 0. It keeps its position in the list, which
 * matters because commands refer to slots by index: [null, 5 reeds] means that the reeds are in
 * slot 1.
 */
const SlotContent = orNull(closed({ itemId: ItemIdSchema, qty: whole(1, 100) }));

/**
 * `slots` always has at least the basic number of entries, empty ones included, so its length
 * tells the size of the bag and not how full it is. Equipment is kept outside that list and has
 * three fixed places, each of which may be null. `selectedHotbar` is an index from 0.
 */
const BagSchema = closed({
  slots: list(SlotContent, BASE_BAG_SLOTS, MAX_BAG_SLOTS),
  equipment: closed({ mainhand: SlotContent, offhand: SlotContent, pack: SlotContent }),
  selectedHotbar: whole(0, HOTBAR_SIZE - 1),
  vigorUntil: optional(Time),
});

/**
 * `destination` tells where the harvest went, and the bonus gem has its own, since the two may end
 * up in different places: crops in the silo, say, and the gem on the ground. `bonus` must be
 * present and is null when there was none. The same schema serves the last harvest and the list of
 * recent discoveries.
 */
const HarvestSchema = closed({
  id: Uuid,
  sourceId: text(1, 64),
  sourceLevel: whole(1, 100),
  at: Time,
  itemId: ItemIdSchema,
  qty: whole(1, 1000),
  destination: oneOf(["bag", "silo"]),
  bonus: orNull(
    closed({ itemId: oneOf(GEM_IDS), qty: always(1), destination: oneOf(["bag", "cabinet", "ground"]) }),
  ),
});

/**
 * A circuit has exactly four nodes, numbered 0 to 3, and `claimedNodes` can't repeat one. With [0,
 * 2] claimed, two of four are done and nodes 1 and 3 remain. `totalNodes` is fixed at 4, so a
 * circuit of another length would need both it and the limits of `claimedNodes` changed.
 */
const CircuitRunSchema = closed({
  circuitId: oneOf(GATHERING_CIRCUIT_IDS),
  name: text(1, 80),
  itemId: oneOf(["VUROZORE", "VUDADOROV", "SHORESTONE", "REEDFIBER", "SEACLAY"]),
  runId: Uuid,
  claimedNodes: distinct(whole(0, 3), 0, 4),
  totalNodes: always(4),
  yieldPerNode: oneOf([1, 3]),
  anchor: closed(Place),
  atlasRouteHint: text(1, 240),
  downstreamUses: list(text(1, 120), 1, 6),
});

/**
 * An attribute is never below 1, while a bonus from gear may be 0, hence two schemas with the same
 * top.
 */
const Attribute = whole(1, 500);
const AttributeBonus = whole(0, 500);
/**
 * Used for both `attributes` and `baseAttributes`, so the two can be compared field by field.
 */
const Attributes = closed({
  str: Attribute,
  end: Attribute,
  agi: Attribute,
  crf: Attribute,
  per: Attribute,
});

/**
 * Limits are set for each field alone: nothing here demands that `hp` stay within `maxHp` or
 * `stamina` within `maxStamina`, so a bar drawn from them should not rely on it. `xpToNext` and
 * both maximums start at 1, which makes them usable as divisors. `wellRestedUntil` is a required
 * time and not a flag.
 */
const CharacterStatsSchema = closed({
  level: whole(1, 50),
  xp: whole(0),
  xpToNext: whole(1),
  hp: whole(0),
  maxHp: whole(1),
  stamina: whole(0),
  maxStamina: whole(1),
  coins: whole(0),
  wellRestedUntil: Time,
  specialization: SpecializationSchema,
  inSanctuary: flag(),
  fatigued: flag(),
  attributes: Attributes,
  baseAttributes: Attributes,
  gearBonuses: closed({
    str: AttributeBonus,
    end: AttributeBonus,
    agi: AttributeBonus,
    crf: AttributeBonus,
    per: AttributeBonus,
  }),
  barterBonusPct: whole(0, 100),
});

/**
 * `boundCounts` accepts any key, the empty one included, because `AnyKey` matches every string;
 * only the counts are limited.
 */
const StewardshipSchema = closed({
  makerCredit: whole(0),
  makerTitle: text(1, 48),
  completedSales: whole(0),
  fulfilledOrders: whole(0),
  boundCounts: mapOf(AnyKey, whole(0, 9999)),
});

/**
 * The id joins column and row by a hyphen, and the same numbers are given separately. "12-7" fits;
 * "0-7" and "012-7" don't, because each part must begin with 1 to 9. The lookahead limits the
 * whole id to 39 characters, enough for two numbers of 19 digits and the hyphen.
 */
const TileSchema = closed({
  /** Column and row, counted from 1. */
  id: matching(/^(?=.{1,39}$)[1-9][0-9]*-[1-9][0-9]*$/),
  key: text(0, 192),
  column: whole(1),
  row: whole(1),
});

/**
 * `name` and `tag` may be empty. The player's `guild` can be missing or null as well, so there are
 * two ways to have no guild and a reader must accept both.
 */
const GuildSchema = closed({
  id: Uuid,
  name: text(0, 40),
  tag: text(0, 5),
  rank: oneOf([1, 2, 3, 4, 5]),
  role: oneOf(["guildmaster", "steward", "artisan", "member", "initiate"]),
  harmony: oneOf([1, 2, 3]),
});

/** Scrolls that cost stamina to copy. */
const scribingCosts = Object.fromEntries(SCROLL_IDS.map((id) => [id, optional(whole(1))])) as Record<
  ScrollId,
  TOptional<TInteger>
>;

/**
 * Fields without `optional` are there in every snapshot, while larger parts such as `bag`,
 * `knowledge` or `chartHouse` may be left out; absence must not be read as empty. `surface` is
 * present only inside an interior, and its `x` and `y` belong to that interior, unlike
 * `worldLocation`. `scribingStaminaCosts` has one optional key for each scroll, so a scroll
 * without a cost is simply missing. `cooldownUntil` is a time to be compared with the snapshot's
 * `now`.
 */
const PlayerSchema = closed({
  id: Uuid,
  homeId: Uuid,
  flotillaId: Uuid,
  affinity: AffinitySchema,
  specialization: optional(SpecializationSchema),
  pace: optional(PlayerPace),
  tile: optional(TileSchema),
  guild: optional(orNull(GuildSchema)),

  mode: oneOf(["avatar", "helm"]),
  /** Changes each time the player is put elsewhere. Inputs and commands carry it back. */
  surfaceEpoch: whole(0, MAX_EPOCH),
  /** The interior the player stands in, and where in it. */
  surface: optional(
    closed({
      kind: always("cabin"),
      homeId: Uuid,
      floor: Floor,
      x: number(8, 1272),
      y: number(8, 952),
      structureId: optional(Uuid),
      buildingTemplate: optional(InteriorTemplateId),
    }),
  ),
  openWorld: optional(flag()),
  worldLocation: optional(closed(Place)),
  resting: optional(flag()),
  cooldownUntil: Time,
  interaction: optional(
    closed({ targetId: TargetId, power: text(0, 32), startedAt: Time, endsAt: Time, sources: PowerSources }),
  ),
  /** What carries the player to an expedition. */
  skiff: optional(
    closed({
      ...Place,
      anchorage: closed(Place),
      launch: closed(Place),
      passage: Passage,
      coastalLaunch: optional(flag()),
    }),
  ),
  tutorial: closed({
    salvage: distinct(whole(0, 2), 0, 3),
    relay: flag(),
    compass: flag(),
    complete: flag(),
  }),
  /** A power lent for the tutorial. */
  tutorialCrossing: optional(closed({ power: oneOf(["Skyvine", "Deeproot"]), expiresAt: Time })),

  inventory: closed({ Vurozore: whole(0), Vudadorov: whole(0), Stamp: whole(0) }),
  stone: optional(whole(0)),
  items: optional(list(CarriedItem, 0, 64)),
  bag: optional(BagSchema),
  carryCapacity: optional(whole(1)),
  carryUsed: optional(whole(0)),
  houseStorage: optional(closed({ slots: list(SlotContent, CABINET_MIN_SLOTS, CABINET_MAX_SLOTS) })),
  farmSilo: optional(closed({ counts: mapOf(AnyKey, whole(0, 9999)) })),
  pendingClaims: optional(list(PendingClaimSchema, 0, 64)),
  materialJournal: optional(list(MaterialJournalEntrySchema, 0, 32)),
  lastHarvest: optional(HarvestSchema),
  recentDiscoveries: optional(list(HarvestSchema, 0, 8)),
  gatheringCircuits: optional(list(CircuitRunSchema, 0, 8)),
  collectedSalvage: optional(list(TargetId, 0, 512)),
  discoveredWaygates: optional(list(Uuid, 0, 64)),

  characterStats: optional(CharacterStatsSchema),
  knowledge: optional(KnowledgeSchema),
  scribingStaminaCosts: optional(closed(scribingCosts)),
  stewardship: optional(StewardshipSchema),
  technicalWorkshops: optional(TechnicalWorkshops),
  joinery: optional(Joinery),
  gemSettings: optional(GemSettings),
  configuredCrafts: optional(ConfiguredCrafts),
  creatorEntitlements: optional(list(CreatorEntitlementSchema, 0, 64)),
  cultivation: optional(CultivationProfileSchema),
  chartHouse: optional(ChartHouseSchema),
  homeProjects: optional(HomeProjects),
  pavilionComponents: optional(PavilionComponents),

  plotClaimed: flag(),
  homeBuilt: optional(flag()),
  homeLocation: optional(closed({ ...Place, structureId: Uuid })),
  homePortal: optional(closed({ id: Uuid, access: PortalAccess, openedAt: Time, expiresAt: Time })),
  cabinOpen: flag(),
  structures: HomeStructures,
  assembly: StarterHeart,
  homeWorks: optional(list(HomeWork, 0, 2)),
  homeRefitParts: optional(list(HomeRefitPart, 0, 192)),
  homeInfrastructure: optional(HomeInfrastructure),
  homeDecorations: optional(HomeDecorations),
  /** Monuments of expeditions. */
  observatoryLens: flag(),
  lanternNest: optional(flag()),
  skyflower: optional(flag()),
  unreadMailCount: optional(whole(0)),
});

/**
 * A home as others see it, with far less than `PlayerSchema` tells its owner. `slot` runs from 0
 * to 15, which matches the limit of 16 homes in a snapshot. `characterName` may be missing,
 * whereas `username` is always there to fall back on.
 */
const HomeSchema = closed({
  id: Uuid,
  ownerId: Uuid,
  username: text(0, 24),
  characterName: optional(CharacterName),
  affinity: AffinitySchema,
  specialization: optional(SpecializationSchema),
  slot: whole(0, 15),
  ...Place,
  structures: HomeStructures,
  assembly: StarterHeart,
  cabinOpen: flag(),
});

const side = number(32, 2048);
/**
 * `Place` is a plain record of fields, so it is spread where a position is part of a larger thing
 * and wrapped in `closed` where it stands alone. Neither side can be 0, so a rectangle always has
 * an area.
 */
const Rectangle = closed({ ...Place, width: side, height: side });

/**
 * Members who lose their connection stay in the crew: `connected` says so, and `disconnectedAt`
 * may give the time. Code that counts who is present must look at the flag and not at the length
 * of the list.
 */
const CrewMemberSchema = closed({
  accountId: Uuid,
  username: text(0, 24),
  characterName: optional(CharacterName),
  affinity: AffinitySchema,
  specialization: optional(SpecializationSchema),
  pace: optional(PlayerPace),
  joined: Time,
  connected: flag(),
  disconnectedAt: optional(Time),
});

/** A destination that is put to the crew. */
const ProposalSchema = closed({
  waygateTarget: optional(closed({ x: number(), y: number(), waygateId: optional(Uuid) })),
  intent: oneOf(["NAVIGATE_CURRENT_WATERS", "TRANSFER"]),
  id: Uuid,
  destination: NavigationAreaSchema,
  expiresAt: Time,
  ready: distinct(Uuid, 0, 16),
});

/**
 * What a flotilla adds when it serves as a group. `active` is separate from the record being
 * there, so a group that is present may still be inactive. The title, join mode and size use the
 * schemas of the `GROUP_` commands. `waypoint` has plain numbers for its position, without the
 * named limits of the command that sets it.
 */
const GroupSchema = closed({
  active: flag(),
  title: GroupTitle,
  joinMode: JoinMode,
  listed: flag(),
  maxSize: GroupSize,
  createdAt: Time,
  waypoint: optional(
    closed({ x: number(), y: number(), label: optional(WaypointLabel), setBy: Uuid, setAt: Time }),
  ),
  joinRequests: optional(
    list(
      closed({ accountId: Uuid, username: text(0, 24), characterName: text(0, 24), requestedAt: Time }),
      0,
      16,
    ),
  ),
});

/** A crew, which is also a group of players on land. */
const FlotillaSchema = closed({
  id: Uuid,
  roomId: Uuid,
  version: whole(0),
  captainId: Uuid,
  members: list(CrewMemberSchema, 1, 16),
  destination: NavigationAreaSchema,
  ...Place,
  /** Where the boat lies at a shore. */
  shoreDock: optional(
    closed({
      landingId: TargetId,
      socket: oneOf(["north", "south", "east", "west"]),
      bridge: Rectangle,
      clearing: Rectangle,
    }),
  ),
  proposal: optional(ProposalSchema),
  group: optional(GroupSchema),
});

/**
 * `status` is free text of up to 16 characters and not a fixed set, so a reader should be ready
 * for a value it doesn't know. The names are optional and only there for display; the ids identify
 * both sides.
 */
const InviteSchema = closed({
  id: Uuid,
  from: Uuid,
  to: Uuid,
  flotillaId: Uuid,
  expiresAt: Time,
  status: text(0, 16),
  fromName: optional(text(0, 48)),
  groupTitle: optional(text(0, 48)),
});

/**
 * Describes one side of a portal as a target: `side` tells whether it is the end in the field or
 * at home. `angle` is a full turn in radians, with both 0 and 2π allowed although they point the
 * same way.
 */
const PortalSchema = closed({
  access: PortalAccess,
  openedAt: Time,
  expiresAt: Time,
  side: oneOf(["field", "home"]),
  creator: text(1, 48),
  angle: number(0, 2 * Math.PI),
  approach: closed(Place),
  region: text(0, 40),
});

/** Something that the player can use. */
const GameTargetSchema = closed({
  id: TargetId,
  label: text(0, 100),
  ...Place,
  /** What using it does. */
  action: text(0, 32),
  /** How to get there. */
  navigation: optional(oneOf(["sea", "walk"])),
  destination: optional(NavigationAreaSchema),
  /** From how far it can be used, in world units. */
  range: optional(number(0, 512)),
  power: optional(text(0, 20)),
  powers: optional(distinct(PowerName, 0, 7)),
  state: optional(text(0, 160)),
  portal: optional(PortalSchema),
  specialist: optional(Specialist),
});

/**
 * Times in the snapshot are to be measured against `now`, since a player's own clock may differ.
 * Lists without `optional`, such as `homes` and `targets`, are sent even when empty. `worldLists`
 * is spread in among the other fields, so its keys must not repeat a name used here: the later of
 * two equal keys would silently replace the earlier.
 */
export const GameStateSchema = closed({
  /** The server's clock. */
  now: Time,
  navigation: NavigationSchema,
  you: PlayerSchema,
  powerSources: PowerSources,
  contributionPermissions: optional(list(ContributionPermissionSchema, 0, 16)),
  activities: list(PowerActivitySchema, 0, 64),
  homes: list(HomeSchema, 0, 16),
  flotillas: list(FlotillaSchema, 0, 16),
  invites: list(InviteSchema, 0, 16),
  targets: list(GameTargetSchema, 0, 96),
  encounter: optional(EncounterSchema),
  notice: optional(text(0, 240)),
  ...worldLists,
  teamSynergy: optional(TeamSynergySchema),
  tunnelMaze: optional(TunnelMazeSchema),
  coastalEncounter: optional(CoastalEncounterSchema),
  breaker: optional(BreakerSchema),
  ranged: optional(RangedSchema),
  npcs: optional(list(WorldNpcSchema, 0, 16)),
  npcSpoor: optional(list(NpcSpoorSchema, 0, 48)),
  worldPredators: optional(list(WorldPredatorSchema, 0, 24)),
  quests: optional(MazeQuestsSchema),
  verticalHome: optional(VerticalHomeSchema),
});

/**
 * Types for readers of the snapshot, derived so that a change to a schema shows up as a type error
 * wherever a field is used differently. Only the parts that are passed around alone have a name
 * here; the others can be reached through `GameState`.
 */
export type GameState = Of<typeof GameStateSchema>;
export type Navigation = Of<typeof NavigationSchema>;
export type Player = Of<typeof PlayerSchema>;
export type HomeStructure = Of<typeof HomeStructureSchema>;
export type Harvest = Of<typeof HarvestSchema>;
export type CircuitRun = Of<typeof CircuitRunSchema>;
export type CharacterStatsView = Of<typeof CharacterStatsSchema>;
export type Home = Of<typeof HomeSchema>;
export type CrewMember = Of<typeof CrewMemberSchema>;
export type Flotilla = Of<typeof FlotillaSchema>;
export type FlotillaInvite = Of<typeof InviteSchema>;
export type Portal = Of<typeof PortalSchema>;
export type GameTarget = Of<typeof GameTargetSchema>;

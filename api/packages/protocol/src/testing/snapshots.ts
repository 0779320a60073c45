/*
 * Builds fixed game states in two sizes from literals and small builder functions. plainSnapshot
 * wraps plainGame; busySnapshot spreads that plain result and lays fuller values over it, with
 * busyGame, busyPlayer and busyCrew each extending its plain counterpart and the other builders
 * filling the lists. No clock or random source is read, so two calls give equal data. Numbers tie
 * the parts together: the same number given to uuid in two places makes a reference, and a number
 * given to around makes a place. Lists take runs of numbers from a chosen start, so a list made
 * longer can reach ids already used elsewhere.
 */
import { ITEM_IDS, SCROLL_IDS } from "@brindova/content/items/ids";
import { DRIFTLINE_ANCHOR } from "@brindova/content/world-geography/units";
import type { Encounter, MazeCritter, Strike, TunnelMazeView } from "../encounter";
import type { ConfiguredCraft, GemSetting } from "../families/craft";
import type { PendingClaim, WorkOrder } from "../families/goods";
import type { HomeProject } from "../families/homeProject";
import type { PowerSource } from "../families/interaction";
import type {
  CircuitRun,
  Flotilla,
  GameState,
  GameTarget,
  Harvest,
  Home,
  HomeStructure,
  Player,
} from "../gameState";
import type { PlayerEntity, Snapshot } from "../messages";
import type { City, FarmPlotView, MarketListing, WorldStructure } from "../worldLists";

/** Snapshots for tests and benchmarks. Each call makes a new one, which the caller may change. */

const NOW = 1_800_000_000_000;
/**
 * One minute after NOW. Both snapshots report NOW as game.now, so whatever ends at LATER has
 * 60,000 ms left by the snapshot's own clock. Compare these times with game.now, not with the
 * clock of the machine that runs the test.
 */
const LATER = NOW + 60_000;
/**
 * 16 hex digits four times over, 64 in all. It is a constant and is not worked out from the
 * encounter that carries it, so a changed encounter keeps the same digest.
 */
const DIGEST = "0123456789abcdef".repeat(4);

/** The same id for the same number. */
export const uuid = (count: number) => `5eaf00d5-0000-4000-8000-${count.toString(16).padStart(12, "0")}`;

/**
 * The viewing player. you_id, game.you.id and one entry of entities must all hold this id, in the
 * plain and in the busy snapshot, or the viewer can't be found among the entities.
 */
const YOU = uuid(1);
/**
 * The viewer's home: the island_id of the viewer's entity, the homeId of the player, and the home
 * that the cabin surface, the vertical home and the home power sources point to.
 */
const HOME = uuid(2);
/**
 * Joins the player's flotillaId to the one flotilla in the list. busyPlayer and busyCrew don't set
 * it again; they keep it through their spread of the plain values.
 */
const CREW = uuid(3);
/**
 * Stands both in the snapshot's room_id and in the crew's roomId, so the crew belongs to the room
 * that the snapshot describes.
 */
const ROOM = uuid(4);

/**
 * Calls itemAt once for each index from 0 to count - 1, so every element is built separately; a
 * count of 0 gives an empty array. Only the index is passed on, which lets builders such as entity
 * or target be handed over by name.
 */
const times = <Item>(count: number, itemAt: (index: number) => Item) =>
  Array.from({ length: count }, (_, index) => itemAt(index));

/** Places around the start, never twice the same. */
const around = (index: number) => ({
  x: DRIFTLINE_ANCHOR.x + Math.round(40 * index ** 0.5 * Math.cos(index * 2.4) * 1000) / 1000,
  y: DRIFTLINE_ANCHOR.y + Math.round(40 * index ** 0.5 * Math.sin(index * 2.4) * 1000) / 1000,
});
/**
 * Gives whole tile numbers for things placed on the grid, where around gives finer coordinates.
 * World structures, farm plots and the home project's site use it.
 */
const tileAround = (index: number) => {
  // Taking every ninth place spreads the results out: the distance from the anchor is 40 * sqrt(9
  // * index), or 120 * sqrt(index). Index 1 lies 120 units out and index 4 lies 240.
  const { x, y } = around(index * 9);
  // A tile is 32 units wide here, so 70 falls in tile 2. Math.floor also rounds negative values
  // down: -1 gives tile -1, where cutting off the fraction would put it in tile 0 together with
  // the places just above zero.
  return { x: Math.floor(x / 32), y: Math.floor(y / 32) };
};

/** A newcomer alone at the start, with what every snapshot must hold and no more. */
export function plainSnapshot(): Snapshot {
  // The single entity carries YOU, matching you_id. around(0) has a radius of 0, so it is exactly
  // the anchor, and the crew in plainGame stands at the same spot.
  return {
    v: 1,
    type: "snapshot",
    snapshot_seq: 1,
    room_id: ROOM,
    room_epoch: 1,
    server_tick: 1,
    acknowledged_input_seq: 0,
    state_version: 1,
    you_id: YOU,
    entities: [{ id: YOU, username: "newcomer", island_id: HOME, slot: 0, affinity: "Gale", ...around(0) }],
    game: plainGame(),
  };
}

/**
 * Also usable by itself, for tests that need a game state without the message around it.
 * busySnapshot reaches it through plainSnapshot and passes the result to busyGame.
 */
export function plainGame(): GameState {
  // The lists are empty except flotillas, which must hold one crew: the player's flotillaId refers
  // to it, and busyGame reads flotillas[0] as the base of its own crew. With that entry gone, the
  // busy crew would lose its id, room, version and captain.
  return {
    now: NOW,
    navigation: { permitted: false, area: "HARBOUR", operatorId: null, reason: "APPROACH_HELM" },
    you: {
      id: YOU,
      homeId: HOME,
      flotillaId: CREW,
      affinity: "Gale",
      inventory: { Vurozore: 0, Vudadorov: 0, Stamp: 0 },
      structures: [],
      assembly: null,
      observatoryLens: false,
      plotClaimed: false,
      tutorial: { salvage: [], relay: false, compass: false, complete: false },
      mode: "avatar",
      cooldownUntil: 0,
      surfaceEpoch: 0,
      cabinOpen: false,
    },
    powerSources: [],
    activities: [],
    homes: [],
    flotillas: [
      {
        id: CREW,
        roomId: ROOM,
        version: 0,
        captainId: YOU,
        members: [{ accountId: YOU, username: "newcomer", affinity: "Gale", joined: NOW, connected: true }],
        destination: "HARBOUR",
        ...around(0),
      },
    ],
    invites: [],
    targets: [],
  };
}

/** A crowded market place seen by an old hand: 32 players, 96 targets, 88 structures, and some of everything. */
export function busySnapshot(): Snapshot {
  // Made once, so that the envelope and the game below it start from the same plain values.
  const plain = plainSnapshot();
  // The spread comes first because later keys win; placed last, it would put the plain counters,
  // entities and game back. Version, type, room, epoch and you_id are kept from the plain
  // snapshot. Since entities is replaced as a whole, entity(0) has to supply the viewer again.
  return {
    ...plain,
    snapshot_seq: 48_211,
    server_tick: 9_002_117,
    acknowledged_input_seq: 1204,
    state_version: 311,
    entities: times(32, entity),
    game: busyGame(plain.game),
  };
}

/**
 * Index 0 is the viewer, with YOU, HOME and the place at the anchor. The others get uuid(100 +
 * index) as id and uuid(200 + index) as island, so explorer_1 is uuid(101), the id used elsewhere
 * for invites, orders and listings. From 100 players on, the player ids would run into the island
 * ids.
 */
function entity(index: number): PlayerEntity {
  // The conditional spread leaves guild_tag out altogether instead of setting it to undefined.
  // Indexes 0, 3, 6 and so on to 30 have it, 11 of the 32. Slots wrap at 16, so entities 0 and 16
  // both have slot 0.
  return {
    ...(index % 3 === 0 ? { guild_tag: "TIDE" } : {}),
    id: index === 0 ? YOU : uuid(100 + index),
    username: `explorer_${index}`,
    character_id: "mapmaker",
    character_name: `Ellis ${index}`,
    appearance: {
      sex: "female",
      skinTone: "tan",
      hairStyle: "buns",
      hairColor: "silver",
      weight: "average",
      outfit: "wizard",
      facialHair: "none",
    },
    island_id: index === 0 ? HOME : uuid(200 + index),
    slot: index % 16,
    affinity: "Grove",
    ...around(index),
    in_interior: false,
    z: 3.25,
    vz: 0,
    gait: "jog",
    stance: "stand",
    pose: "idle",
    emote: "none",
  };
}

/**
 * Extends the plain game rather than starting afresh, so the viewer and crew keep their ids.
 * References across the parts are made by equal numbers: permission uuid(300) is named by some of
 * the power sources, farm critter target uuid(460) is the first farm plot, and invite sender
 * uuid(101) is explorer_1.
 */
function busyGame(plain: GameState): GameState {
  // A spread copies one level only, so navigation is spread again below; without that, setting
  // autopilot would drop permitted, area, operatorId and reason. The plain player and crew go
  // through their own builders for the same reason. Of the plain top-level values, now alone
  // passes through untouched.
  return {
    ...plain,
    notice: "The market is open.",
    navigation: {
      ...plain.navigation,
      autopilot: { status: "sailing", targetX: -1200.5, targetY: 400 },
    },
    you: busyPlayer(plain.you),
    powerSources: times(6, powerSource),
    contributionPermissions: [
      {
        id: uuid(300),
        structureId: uuid(301),
        revision: 2,
        ownerId: YOU,
        operatorId: uuid(101),
        targetId: "relay:west",
        expiresAt: LATER,
      },
    ],
    activities: [
      {
        id: uuid(310),
        targetId: "relay:west",
        power: "Skyvine",
        scopeId: uuid(311),
        startedAt: NOW,
        endsAt: LATER,
        expiresAt: LATER,
        sources: [powerSource(0)],
        missing: ["Gale"],
        status: "waiting",
      },
    ],
    homes: times(4, home),
    flotillas: [busyCrew(plain.flotillas[0])],
    invites: [
      {
        id: uuid(320),
        from: uuid(101),
        to: YOU,
        flotillaId: uuid(321),
        expiresAt: LATER,
        status: "pending",
        fromName: "Ellis 1",
        groupTitle: "Quarry walk",
      },
    ],
    targets: times(96, target),
    encounter: encounter(),
    worldStructures: times(88, worldStructure),
    onlineExplorerCount: 214,
    onlineExplorers: times(12, (index) => ({
      accountId: uuid(400 + index),
      username: `far_${index}`,
      characterName: `Kai ${index}`,
      characterId: "surveyor" as const,
      guildId: uuid(9),
      guildTag: "TIDE",
      specialization: "Shipwright" as const,
      level: 12,
      regionId: "driftline",
      ...around(900 + index),
      homeX: around(950 + index).x,
      homeY: around(950 + index).y,
      inInterior: false,
      inWing: false,
      canVisit: true,
    })),
    worldLandmarks: times(16, (index) => ({
      id: uuid(420 + index),
      templateId: "MARKET_STORE" as const,
      ownerId: uuid(440),
      ownerName: "Craft Quarter",
      guildId: uuid(9),
      guildTag: "TIDE",
      tier: 2 as const,
      ...around(800 + index),
      regionId: "driftline",
    })),
    farmPlots: times(8, farmPlot),
    farmCritters: [
      {
        id: "critter:1",
        kind: "SHORE_HARE",
        name: "Hungry Shore Hare",
        targetPlotId: uuid(460),
        ownerId: YOU,
        ...around(70),
        state: "nibbling",
        spawnedAt: NOW,
      },
    ],
    salvageNodes: times(24, (index) => ({
      id: `coastal-salvage:${index}`,
      ...around(300 + index),
      resource: "CoastalFiber" as const,
      amount: 3,
      sourceId: "reed-bank",
      itemId: "REEDFIBER" as const,
      minLevel: 1,
      remaining: 4,
      maxHarvests: 6,
      stage: "worn" as const,
      regrowPercent: 20,
      harvestable: true,
      nextRegenAt: null,
    })),
    groundItems: times(8, (index) => ({
      id: `ground:${index}`,
      kind: "item" as const,
      resource: "Shorestone" as const,
      itemId: "BRICK" as const,
      qty: 3,
      ...around(500 + index),
    })),
    marketListings: times(8, marketListing),
    workOrders: [workOrder()],
    cities: [city()],
    teamSynergy: {
      distinctSpecializations: ["Wayfinder", "Shipwright"],
      distinctCount: 2,
      tier: 2,
      label: "Well matched",
      moveMultiplier: 1.05,
      channelSpeedMultiplier: 1.1,
      buildDiscount: 0.1,
      salvageBonus: 1,
      carryBonus: 4,
    },
    tunnelMaze: maze(),
    coastalEncounter: {
      creature: critter(0),
      visitId: uuid(500),
      cooldownUntil: NOW,
      strikes: [strike()],
    },
    breaker: {
      id: "driftline-breaker",
      phase: "tell",
      beat: 1,
      roundId: uuid(510),
      count: 5,
      joined: true,
      west: true,
      east: false,
      yourBrace: "west",
      yourLure: false,
      dueAt: LATER,
      win: false,
      beast: { x: 10, y: 20.5 },
      tell: {
        kind: "charge",
        from: { x: 10, y: 20 },
        to: { x: 200, y: 20 },
        width: 60,
        inner: 0,
        outer: 190,
        until: LATER,
      },
      vent: "port",
      strikes: 2,
      needed: 4,
    },
    ranged: {
      cooldownUntil: NOW,
      flights: [
        { id: uuid(520), action: "bow", from: { x: 1, y: 2 }, to: { x: 30, y: 40 }, at: NOW, impact: false },
      ],
      rime: [{ id: uuid(521), at: NOW, until: LATER, center: { x: 30, y: 40 } }],
    },
    npcs: times(3, (index) => ({
      id: `dragon:${index}`,
      slug: "saltwing",
      kind: "dragon" as const,
      name: "Saltwing",
      epithet: "Keeper of the Shoal",
      ...around(600 + index),
      perchX: around(601).x,
      perchY: around(601).y,
      altitudeM: 12.5,
      yawRad: -3.1,
      state: "roam_flight" as const,
      bondStage: 2,
      maxBondStage: 5,
      celebrateSeq: 0,
      approachMet: true,
      label: "Greet Saltwing",
    })),
    npcSpoor: [
      {
        id: "spoor:1",
        npcId: "dragon:0",
        kind: "smoldering_char_ring",
        label: "A ring of char",
        ...around(610),
        headingRad: 0.4,
        createdAt: NOW,
        expiresAt: LATER,
      },
    ],
    worldPredators: times(4, (index) => ({
      id: `pred:${index}`,
      species: "shore_wolf",
      tier: "adult" as const,
      name: "Shore Wolf",
      model: "wolf" as const,
      ...around(620 + index),
      scale: 1.2,
      resolve: 8,
      maxResolve: 10,
      speedMps: 5,
      aggroM: 18,
      retreatedUntilMs: 0,
    })),
    quests: {
      activeQuests: [
        {
          questId: "maze-1",
          title: "Below the cairns",
          step: "DELVE",
          sealsPulled: 1,
          sealsTotal: 3,
          vaultClaimed: false,
          claimable: false,
        },
      ],
      completedQuestIds: ["maze-0"],
      claimableRewardQuestIds: ["maze-0"],
      mazeClearCount: 4,
      recentFingerprintsCount: 3,
    },
    verticalHome: {
      homeId: HOME,
      ownerId: YOU,
      revision: 3,
      floors: ["floor0", "floor1"],
      rooms: [{ id: uuid(530), floor: 1, x: 0, y: 0 }],
      stairs: [{ id: uuid(531), fromFloor: 0, toFloor: 1, x: 0, y: 0, rotation: 90 }],
      furnishings: [],
      migratedFromGround: true,
    },
  };
}

/**
 * Takes the plain player for its identity and overrides nearly all the rest. What still comes from
 * plain is id, homeId, flotillaId, affinity, mode, cooldownUntil and cabinOpen; a change to those
 * in plainGame shows up here too.
 */
function busyPlayer(plain: Player): Player {
  // Several values agree only because they were typed to agree. Each attribute is its base plus
  // its gear bonus (str 11 + 1 = 12, agi 13 + 2 = 15), a journal delta of -6 matches 6 paid, the
  // active chart names plan uuid(780) at its revision 2, and uuid(10) is the building both of the
  // surface and of homeLocation. The bag leaves every third slot null, 32 of 48 filled, and house
  // storage every second one, 36 of 72. SCROLL_IDS needs at least four entries for index 3 to
  // exist.
  return {
    ...plain,
    specialization: "Wayfinder",
    pace: "relaxed",
    tile: { id: "12-7", key: "driftline/12-7", column: 12, row: 7 },
    guild: { id: uuid(9), name: "Tidewrights", tag: "TIDE", rank: 3, role: "artisan", harmony: 2 },
    surfaceEpoch: 7,
    surface: {
      kind: "cabin",
      homeId: HOME,
      floor: 0,
      x: 128,
      y: 96.5,
      structureId: uuid(10),
      buildingTemplate: "CABIN",
    },
    openWorld: true,
    worldLocation: around(0),
    resting: false,
    interaction: {
      targetId: "coastal-salvage:1",
      power: "SALVAGE",
      startedAt: NOW,
      endsAt: LATER,
      sources: [],
    },
    skiff: {
      ...around(20),
      anchorage: around(21),
      launch: around(22),
      passage: "OBSERVATORY",
      coastalLaunch: true,
    },
    tutorial: { salvage: [0, 2], relay: true, compass: true, complete: true },
    tutorialCrossing: { power: "Skyvine", expiresAt: LATER },
    inventory: { Vurozore: 40, Vudadorov: 12, Stamp: 3 },
    stone: 25,
    items: [{ itemId: "BRICK", qty: 9 }],
    bag: {
      slots: times(48, (index) => (index % 3 === 2 ? null : stack(index))),
      equipment: { mainhand: stack(50), offhand: null, pack: null },
      selectedHotbar: 2,
      vigorUntil: LATER,
    },
    carryCapacity: 60,
    carryUsed: 41,
    houseStorage: { slots: times(72, (index) => (index % 2 ? null : stack(index))) },
    farmSilo: { counts: { CROP_SEA_OAT: 120, CROP_CLIFF_ROOT: 4 } },
    pendingClaims: [pendingClaim()],
    materialJournal: times(16, (index) => ({
      id: uuid(700 + index),
      resource: "Vurozore",
      delta: -6,
      reason: "Built a workbench",
      entryKind: "SPEND" as const,
      sourceKey: `structure:${index}`,
      instanceRef: uuid(720),
      receiptRef: uuid(721),
      actualPaidInputs: { Vurozore: 6 },
      createdAt: NOW,
    })),
    lastHarvest: harvest(),
    recentDiscoveries: [harvest()],
    gatheringCircuits: [circuitRun()],
    collectedSalvage: times(40, (index) => `coastal-salvage:${index + 500}`),
    discoveredWaygates: times(6, (index) => uuid(740 + index)),
    characterStats: {
      level: 14,
      xp: 320,
      xpToNext: 900,
      hp: 96,
      maxHp: 120,
      stamina: 80,
      maxStamina: 110,
      coins: 842,
      wellRestedUntil: LATER,
      specialization: "Wayfinder",
      inSanctuary: true,
      fatigued: false,
      attributes: { str: 12, end: 11, agi: 15, crf: 9, per: 13 },
      baseAttributes: { str: 11, end: 11, agi: 13, crf: 9, per: 12 },
      gearBonuses: { str: 1, end: 0, agi: 2, crf: 0, per: 1 },
      barterBonusPct: 4,
    },
    knowledge: {
      learnedScrollIds: [SCROLL_IDS[0], SCROLL_IDS[3]],
      milestoneScrollIds: ["FIRST_HOUSE_COMPLETE"],
      lastLearnedAt: null,
    },
    scribingStaminaCosts: { SCROLL_RECIPE_CARPENTER_MALLET: 12 },
    stewardship: {
      makerCredit: 70,
      makerTitle: "Trusted Artisan",
      completedSales: 12,
      fulfilledOrders: 3,
      boundCounts: { BRICK: 2 },
    },
    technicalWorkshops: {
      masonry: {
        accomplishments: ["first-preparation", "first-component"],
        rank: 1,
        toolkit: { id: uuid(750), cap: 2 },
      },
      lightcraft: { accomplishments: [], rank: 0 },
    },
    joinery: {
      accomplishments: ["first-preparation"],
      rank: 2,
      lessons: ["bowed", "painted"],
      configuredFrames: [{ id: uuid(751), shape: "bowed", finish: "indigo" }],
    },
    gemSettings: [gemSetting()],
    configuredCrafts: [configuredCraft()],
    creatorEntitlements: [
      {
        id: uuid(760),
        productId: uuid(761),
        licensorId: null,
        licensorName: "Mara",
        targetId: "LANTERN",
        title: "Seafoam",
        accountWide: true,
        grantedAt: NOW,
        updatedAt: NOW,
      },
    ],
    cultivation: {
      lessons: ["planting", "hybrids"],
      patterns: ["sea-aster", "sunfoil"],
      accomplishments: { "lasting-place": uuid(770) },
      beds: [{ id: uuid(771), technique: "flowers", inputs: { REEDFIBER: 2 } }],
      flowers: [{ id: uuid(772), kind: "sun-aster", parents: [uuid(773), uuid(774)] }],
      placedCount: 3,
      expertise: { rank: 1, accomplishments: ["lasting-place"], toolkit: { id: uuid(775), cap: 3 } },
    },
    chartHouse: {
      known: [{ id: "driftline-craft-post", name: "Driftline Craft Quarter", ...around(30) }],
      plans: [
        {
          id: uuid(780),
          kind: "trail",
          revision: 2,
          author: "explorer_1",
          owned: false,
          available: true,
          stops: [{ id: "driftline-craft-post", label: "meeting" }],
          recipients: [uuid(101)],
          completed: false,
        },
      ],
      active: { id: uuid(780), revision: 2, index: 0 },
      stock: { FRAME: 2, FOOTING: 1, LENS_ASSEMBLY: 0 },
      lightcraft: true,
    },
    homeProjects: [homeProject()],
    pavilionComponents: [{ id: uuid(790), item: "FOOTING", variant: "smooth" }],
    plotClaimed: true,
    homeBuilt: true,
    homeLocation: { ...around(40), structureId: uuid(10) },
    homePortal: { id: uuid(791), access: "private", openedAt: NOW, expiresAt: LATER },
    structures: times(12, homeStructure),
    assembly: starterHeart(),
    homeWorks: [{ id: uuid(792), family: "Tide", revision: 1, starter: false, branch: "depth" }],
    homeRefitParts: [{ id: uuid(793), item: "FRAME", variant: "straight", finish: "ochre" }],
    homeInfrastructure: {
      used: 4,
      limit: 10,
      commissioned: ["WORKSHOP"],
      installedBuildings: ["CABIN", "WORKSHOP"],
      installedMachines: ["MACHINE_WORKBENCH"],
    },
    homeDecorations: { used: 12, limit: 64 },
    observatoryLens: true,
    lanternNest: true,
    skyflower: false,
    unreadMailCount: 2,
  };
}

/**
 * Both parts wrap, so any index from 0 up works: the item starts again after the last id in
 * ITEM_IDS, and the quantity runs from 1 to 20. Index 19 gives 20, index 20 gives 1 again, and
 * index 50, the main hand, gives 11. ITEM_IDS must not be empty, since a remainder by 0 is NaN and
 * would find no item.
 */
const stack = (index: number) => ({ itemId: ITEM_IDS[index % ITEM_IDS.length], qty: 1 + (index % 20) });

/**
 * The id depends on the index alone, so the player's 12 structures and the 6 of each home share
 * uuid(800) to uuid(805). Look a structure up within its home, not by id across the whole
 * snapshot.
 */
function homeStructure(index: number): HomeStructure {
  // x repeats after ten while y stays 9, so index 10 stands at the same x and y as index 0; tell
  // the structures of one list apart by id. More than 20 of them would reach uuid(820), the id of
  // the assembly.
  return {
    id: uuid(800 + index),
    templateId: "FENCE_WOOD",
    version: 1,
    x: index % 10,
    y: 9,
    rotation: 90,
    paid: { Vurozore: 2, Vudadorov: 0 },
  };
}

/**
 * Returns the player's field type, which also allows null, as in plainGame; here it is an object
 * each time. The busy player and all four homes call it, so each has its own copy, under the same
 * id.
 */
function starterHeart(): Player["assembly"] {
  // Both paid amounts are 0 and starter is true, so code that adds up what was paid gets nothing
  // from this one.
  return {
    id: uuid(820),
    templateId: "GALE_HEART",
    version: 1,
    revision: 1,
    family: "Gale",
    branch: "base",
    starter: true,
    paid: { Vurozore: 0, Vudadorov: 0 },
  };
}

/**
 * Owner ids use the same base of 100 as entity, so homes 1 to 3 belong to explorer_1 to
 * explorer_3, with matching names.
 */
function home(index: number): Home {
  // Homes stand at around(40) to around(43). The viewer's homeLocation is around(40) as well, the
  // same place as the home at index 0.
  return {
    id: uuid(830 + index),
    ownerId: uuid(100 + index),
    username: `explorer_${index}`,
    characterName: `Ellis ${index}`,
    affinity: "Glow",
    specialization: "Tideseeker",
    slot: index,
    ...around(40 + index),
    structures: times(6, homeStructure),
    assembly: starterHeart(),
    cabinOpen: true,
  };
}

/**
 * Keeps id, roomId, version, captainId, destination and place from the plain crew, and replaces
 * its single member with four. Since captainId is still YOU, member 0 must be YOU, or the captain
 * would not be among the members.
 */
function busyCrew(plain: Flotilla): Flotilla {
  // One object serves as both bridge and clearing below, so a test that alters one of them alters
  // the other too. Give each its own object where they need to differ.
  const side = { ...around(50), width: 64, height: 128 };
  // Members 1 to 3 are the same people as entities 1 to 3. Index 3 is the one not connected, while
  // disconnectedAt is set on all four, so it is connected that tells who is away. The proposal's
  // gate, uuid(740), is the first of the player's discovered waygates, and the join request comes
  // from entity 30.
  return {
    ...plain,
    members: times(4, (index) => ({
      accountId: index === 0 ? YOU : uuid(100 + index),
      username: `explorer_${index}`,
      characterName: `Ellis ${index}`,
      affinity: "Gale" as const,
      specialization: "Wayfinder" as const,
      pace: "standard" as const,
      joined: NOW,
      connected: index !== 3,
      disconnectedAt: NOW,
    })),
    shoreDock: { landingId: "landing:driftline", socket: "north", bridge: side, clearing: side },
    proposal: {
      waygateTarget: { ...around(60), waygateId: uuid(740) },
      intent: "TRANSFER",
      id: uuid(850),
      destination: "OBSERVATORY",
      expiresAt: LATER,
      ready: [YOU],
    },
    group: {
      active: true,
      title: "Quarry walk",
      joinMode: "open",
      listed: true,
      maxSize: 8,
      createdAt: NOW,
      waypoint: { ...around(61), label: "Meet here", setBy: YOU, setAt: NOW },
      joinRequests: [
        { accountId: uuid(130), username: "explorer_30", characterName: "Ellis 30", requestedAt: NOW },
      ],
    },
  };
}

/**
 * Cycles through three shapes by index % 3: 0 is a home source with branch base, 1 a home source
 * used under a permission, 2 a relay. The six sources in busyGame thus hold two of each. The
 * activity takes powerSource(0), a home source.
 */
function powerSource(index: number): PowerSource {
  // Relays are returned first because they share few fields with the home kind; past this point
  // the remainder can only be 0 or 1.
  if (index % 3 === 2) {
    return {
      kind: "relay",
      scopeKind: "encounter",
      scopeId: uuid(860),
      relayId: `relay:${index}`,
      affinity: "Glow",
      channel: 0,
      controllerId: YOU,
    };
  }
  // The const assertions keep the literal types. This object is held in a variable without a
  // declared type, so "home" would otherwise widen to string and 1 to number, and the spreads
  // below would no longer fit PowerSource.
  const work = {
    kind: "home" as const,
    accountId: YOU,
    homeId: HOME,
    structureId: uuid(870 + index),
    templateId: "HEART_WORK" as const,
    contentVersion: 1 as const,
    revision: 2,
    affinity: "Stone" as const,
    controllerId: YOU,
  };
  // A remainder of 1 counts as true and gives the permitted form, 0 the plain one. permissionId
  // must stay equal to the id in contributionPermissions, uuid(300), for the source to lead back
  // to its permission.
  return index % 3
    ? { ...work, branch: "breadth", channel: 1, permissionId: uuid(300) }
    : { ...work, branch: "base", channel: 0 };
}

/**
 * The first four targets are waygates with every nested part filled in, and the rest are short
 * machine targets: 4 and 92 of the 96 in busyGame. That mix decides much of the size of the list.
 */
function target(index: number): GameTarget {
  // Shared by both shapes. Places start at around(100), past the numbers 0 to 31 that the entities
  // take, so no target is given the same place number as a player.
  const place = { id: `machine:${uuid(1000 + index)}`, label: "Timber Workbench", ...around(100 + index) };
  // Indexes 4 and up stop here, with only the fields a machine needs.
  if (index > 3) return { ...place, action: "USE_MACHINE", navigation: "walk", range: 112 };
  // The single power is also the first entry of powers; keep the two in step when changing either.
  // The angle is a full turn, 2 * Math.PI, not 0, and all four gates share the approach at
  // around(200).
  return {
    ...place,
    action: "WAYGATE",
    navigation: "sea",
    destination: "OCEAN",
    range: 96.5,
    power: "Anchor",
    powers: ["Anchor", "Gust"],
    state: "Waits for a second power",
    portal: {
      access: "public",
      openedAt: NOW,
      expiresAt: LATER,
      side: "field",
      creator: "Mara",
      angle: 2 * Math.PI,
      approach: around(200),
      region: "Driftline",
    },
    specialist: { family: "Tide", branch: "breadth" },
  };
}

/**
 * A function rather than a constant, so that the finale gets an object of its own and a test can
 * change it without touching other levers. The bays spread the result into theirs. The lease ends
 * at LATER, so it still runs at game.now.
 */
const lever = () => ({
  operated: true,
  revision: 3,
  operator: YOU,
  leaseUntil: LATER,
  holdAt: NOW,
  latchUntil: 0,
  bypassAt: 0,
});

/**
 * Fills one encounter with its nested parts, mixing set and unset values: carriers are null on
 * bays and vessels but YOU on the wind support, and crossing 0 is not grown while 1 and 2 are.
 */
function encounter(): Encounter {
  // Indexes link the lists: effect.bay 1 points at the second of the four bays, spottedSockets
  // names the socket of creature 1, and both vessels name the bed listed in revealedBeds. The cast
  // on braces keeps it a pair instead of an array of any length.
  return {
    kind: "OBSERVATORY",
    id: uuid(900),
    seed: 1,
    stage: 2,
    contentVersion: 4,
    fixtureDigest: DIGEST,
    band: "small",
    bays: times(4, (index) => ({
      ...lever(),
      braces: [true, false] as [boolean, boolean],
      revealed: true,
      order: index,
      ordered: false,
      carrier: null,
      fitted: false,
    })),
    finale: lever(),
    effect: { serial: 8, at: NOW, bay: 1, creature: -1, kind: "beat", reason: "" },
    relays: ["Grove", "Gale"],
    closed: false,
    spottedSockets: ["socket:1"],
    creatures: times(3, (index) => ({
      index,
      socketId: `socket:${index}`,
      state: "guiding" as const,
      checkpoint: 1,
      operator: null,
      leaseUntil: 0,
    })),
    crossings: times(3, (index) => ({ id: `crossing:${index}`, grown: index > 0 })),
    revealedBeds: ["bed:1"],
    vessels: times(2, (index) => ({ index, carrier: null, planted: false, bedId: "bed:1" })),
    bloomAnchored: false,
    repair: { version: 1, routes: ["Grove:breadth", "Glow:depth"], completed: ["repair:1"] },
    tideFlow: {
      version: 1,
      irrigation: 1,
      lift: 0,
      regulator: 2,
      irrigationBrace: true,
      liftBrace: false,
    },
    stoneSupport: {
      version: 1,
      wind: { state: "braced", carrier: YOU, expiresAt: LATER },
      root: { state: "open" },
      depth: 1,
    },
  };
}

/**
 * Used for the six critters of the maze and for the creature of the coastal encounter. That one is
 * critter(0), so it has the same id, nibbler:0, as the first critter in the maze.
 */
function critter(index: number): MazeCritter {
  // windupUntil is LATER, so the windup state still has a minute to run at game.now.
  return {
    id: `nibbler:${index}`,
    species: "TUNNEL_NIBBLER",
    ...around(640 + index),
    hp: 3,
    maxHp: 4,
    state: "windup",
    windupUntil: LATER,
  };
}

/**
 * One hit by the viewer on nibbler:0, the id critter(0) makes. The maze and the coastal encounter
 * each call this and get separate objects with the same strike id.
 */
function strike(): Strike {
  // The figures follow on from critter(0): 3 hp less 2 damage leaves the 1 given here, out of the
  // same maxHp of 4. Nothing computes this, so change both builders together. With 1 hp left,
  // defeated is false.
  return {
    id: uuid(910),
    actorId: YOU,
    targetId: "nibbler:0",
    ...around(650),
    at: NOW,
    damage: 2,
    hp: 1,
    maxHp: 4,
    interrupted: true,
    defeated: false,
  };
}

/**
 * Cells are counted within width 21 and height 35, so gx stays within 0 to 20 and gy within 0 to
 * 34; the vault at 19, 33 is close to the far corner. Keep the entrance, seals, vault and chalk
 * marks inside when changing the size.
 */
function maze(): TunnelMazeView {
  // The star among the chalk marks is one character but three bytes in UTF-8, so for a snapshot
  // holding this maze the length of the JSON string and its size in bytes differ.
  return {
    runId: uuid(920),
    entranceId: "cairn-cave",
    entranceName: "Cairn Cave",
    tier: "TIER_2",
    width: 21,
    height: 35,
    ...around(660),
    entranceCell: { gx: 1, gy: 0 },
    seals: [{ sealId: "TIDE", gx: 4, gy: 9, pulled: false }],
    vault: { gx: 19, gy: 33, unlocked: false, claimed: false },
    sluicesOpened: ["sluice:1"],
    seamOpened: false,
    escapeTriggered: false,
    fogRev: 12,
    cellMask: "EBEQ".repeat(245),
    chalkMarks: [{ gx: 2, gy: 2, symbol: "★", ownerId: YOU }],
    critters: times(6, critter),
    distractCooldownUntil: 0,
    swatCooldownUntil: NOW,
    invulnUntil: 0,
    partyCount: 2,
    strikes: [strike()],
    notice: "Something stirs.",
  };
}

/**
 * Makes four variants by index. Of the 88 in busyGame, 22 are workshops with machines (0, 4, 8 and
 * so on), 11 are cabins with an appearance (1, 9, 17 and so on), index 2 carries all the
 * dressings, and the other 54 are bare cabins.
 */
function worldStructure(index: number): WorldStructure {
  // The part all variants share. Paid amounts equal the required ones, 40, 20 and 4, in keeping
  // with complete being true. Owners repeat every 32, so structures 1 and 33 both belong to
  // uuid(101), explorer_1. The ids start at uuid(100), so none of these structures has YOU as
  // owner.
  const placed: WorldStructure = {
    id: uuid(1200 + index),
    templateId: index % 4 ? "CABIN" : "WORKSHOP",
    version: 1,
    ...tileAround(index),
    rotation: 180,
    paid: { Vurozore: 40, Vudadorov: 4 },
    ownerId: uuid(100 + (index % 32)),
    ownerName: `explorer_${index % 32}`,
    guildPalette: "teal",
    isHome: index % 4 > 0,
    paidStone: 20,
    required: { Vurozore: 40, Shorestone: 20, Vudadorov: 4 },
    workMs: 60_000,
    buildTimeMs: 60_000,
    complete: true,
    tier: 2,
  };
  // The same test that chose WORKSHOP above, so only workshops get machines and progress, and
  // isHome is false on each of them.
  if (index % 4 === 0) {
    // Progress is left half done on purpose of shape: 4 of 12 BRICK with TIMBER missing from paid
    // altogether, so a reader has to treat an absent key as nothing paid. The 4 units of the top
    // contributor equal the 4 paid.
    return {
      ...placed,
      machines: ["MACHINE_WORKBENCH", "MACHINE_LOOM"],
      publicCraft: true,
      publicTrust: false,
      upgradeProgress: {
        targetTier: 3,
        paid: { BRICK: 4 },
        required: { BRICK: 12, TIMBER: 8 },
        contributorCount: 2,
        topContributors: [{ accountId: uuid(101), name: "Ellis 1", totalUnits: 4 }],
      },
      machineProgress: [
        {
          machineId: "MACHINE_SAW",
          paid: { Vurozore: 2 },
          required: { Vurozore: 10 },
          contributorCount: 1,
        },
      ],
      regionalFitting: "MARSH_CANOPY",
    };
  }
  // No index passes both this test and the one above: a remainder of 1 by 8 is also 1 by 4. Index
  // 9 is caught here, while 5 and 13 go on to the plain return.
  if (index % 8 === 1) {
    // basementDepth is a real 0 here and is missing on the plain cabins, so readers meet both a
    // zero and an absent value.
    return {
      ...placed,
      houseAppearance: { style: "timber-gable", finish: "ochre", revision: 1 },
      upperStoreys: 1,
      basementDepth: 0,
      contributionFamily: "Tide",
      contributionBranch: "base",
    };
  }
  // Index 2 gets here since 2 % 4 and 2 % 8 are both 2. Keeping the dressings on one structure
  // means a list shorter than three has none of them.
  return index === 2 ? { ...placed, ...allDressings() } : placed;
}

/** What differing kinds of structures carry, on one of them. */
function allDressings(): Partial<WorldStructure> {
  // None of these keys occurs in the shared part, so the spread adds fields and replaces nothing.
  // The pavilion round ends at LATER and so is still open at game.now.
  return {
    lookout: { hallId: uuid(930), planted: "reed" },
    cultivation: {
      grade: 2,
      technique: "flowers",
      flower: "sea-aster",
      round: { id: uuid(931), step: 2 },
      upgrade: { beds: 1, lenspanes: 0, contributors: 1 },
    },
    pavilion: {
      tier: 1,
      round: {
        id: uuid(932),
        activity: "mirrors",
        variant: "relay",
        phase: "active",
        step: 1,
        deadline: LATER,
        cooperative: true,
        joined: true,
        canJoin: false,
        participants: 3,
        bells: [2, 3],
        angles: [2, 0, 1],
      },
    },
    wayboardFittings: { signFinish: "moss", canopy: { finish: "whitewash" } },
    communityHall: { tier: 1, projectId: uuid(933), label: "Harbour Hall" },
    waygateName: "Driftline Gate",
    waygateRegion: "driftline",
    waygateArchetype: 3,
    waygateSeed: 77,
    waygateDiscovered: true,
  };
}

/**
 * Ids start at uuid(460), the plot the farm critter targets. All plots belong to YOU, so a test of
 * someone else's plot has to change ownerId.
 */
function farmPlot(index: number): FarmPlotView {
  // Index 0 is falsy, so the first plot has a null cropId and the other seven grow SEA_OAT.
  // tileAround(100 + index) puts the plots at least 1,200 units from the anchor before rounding
  // down to tiles.
  return {
    structureId: uuid(460 + index),
    ownerId: YOU,
    ownerName: "explorer_0",
    ...tileAround(100 + index),
    cropId: index ? "SEA_OAT" : null,
    plantedAt: NOW,
    growDurationMs: 900_000,
    watered: true,
    fertilized: false,
    upgradeTier: "RICH_COMPOST",
    critterDamagePct: 8,
    fenced: false,
    scarecrowProtected: false,
    growthPercent: 40,
    stage: "growing",
    expectedYield: 5,
  };
}

/**
 * The full record, as the owner sees it in the player's gemSettings. marketListing calls it again
 * and copies part of it, so both show uuid(940).
 */
function gemSetting(): GemSetting {
  // finish and gemId are both RUBY, and marketListing hands on both; change them together to keep
  // the finish in line with the gem.
  return {
    id: uuid(940),
    baseItemId: "CAMP_LANTERN",
    finish: "RUBY",
    gemId: "RUBY",
    gemQty: 1,
    cut: "compass",
    motif: "reef",
    ownerId: YOU,
    baseBuyerBound: false,
    gemBuyerBound: false,
    buyerBound: false,
    status: "mounted",
    equipped: true,
    listingId: uuid(941),
    stationId: uuid(942),
    updatedAt: NOW,
  };
}

/**
 * The full record for the player's configuredCrafts. Its id, uuid(950), is also named by the work
 * order and by the second market listing.
 */
function configuredCraft(): ConfiguredCraft {
  // The licensor appears twice, here and within licensedAppearance, with equal id and name.
  // Product uuid(761) is the same one as in the player's creatorEntitlements and in the work
  // order.
  return {
    id: uuid(950),
    blueprintId: "custom-hatchet",
    recipeRevision: 1,
    baseItemId: "CAMP_LANTERN",
    customName: "Harbour Light",
    finishId: "gale-etched",
    preparingMakerId: YOU,
    preparingMakerName: "Ellis 0",
    installerId: null,
    beneficiaryId: YOU,
    licensorId: uuid(951),
    licensorName: "Mara",
    licensedAppearance: {
      productId: uuid(761),
      version: 1,
      licensorId: uuid(951),
      licensorName: "Mara",
      targetId: "LANTERN",
      title: "Seafoam",
    },
    buyerBound: false,
    sourceMode: "personal",
    status: "owned",
    equipped: false,
    listingId: uuid(952),
    workOrderId: uuid(953),
    installedStructureId: uuid(954),
    stationId: uuid(955),
    immediateInputs: [{ itemId: "TIMBER", qty: 2, buyerBound: false }],
    updatedAt: NOW,
  };
}

/**
 * Listing 0 carries a gem setting, listing 1 a configured craft, and the rest neither, so a list
 * of two already covers both extras. Ids start at uuid(960); an eleventh listing would take
 * uuid(970), the id of the pending claim.
 */
function marketListing(index: number): MarketListing {
  // All are sold by explorer_1, not by the viewer. CAMP_LANTERN is also the baseItemId of the gem
  // setting and of the craft, so the extras below describe the item that is listed.
  const listing: MarketListing = {
    id: uuid(960 + index),
    sellerId: uuid(101),
    sellerName: "Ellis 1",
    itemId: "CAMP_LANTERN",
    qty: 1,
    unitPrice: 48,
    createdAt: NOW,
  };
  // The extra has to be added on a copy, as the bare listing is what the other indexes return.
  if (index === 0) {
    // Picks the seven fields a listing shows. Owner, status, buyer flags, station and the rest of
    // the full record stay out of the listing.
    const { id, baseItemId, finish, gemId, gemQty, cut, motif } = gemSetting();
    return { ...listing, gemSetting: { id, baseItemId, finish, gemId, gemQty, cut, motif } };
  }
  // Works like the gem case, with six fields of the craft; the maker, licensor and inputs are left
  // behind.
  if (index === 1) {
    const { id, blueprintId, recipeRevision, baseItemId, customName, finishId } = configuredCraft();
    return {
      ...listing,
      configuredCraft: { id, blueprintId, recipeRevision, baseItemId, customName, finishId },
    };
  }
  // Reached from index 2 on. The two optional keys are absent here, not undefined.
  return listing;
}

/**
 * The player's one claim still pending. Its item has an instanceRef, unlike the entries in the
 * player's items list, which hold an id and quantity only.
 */
function pendingClaim(): PendingClaim {
  return {
    id: uuid(970),
    sourceKey: "market:1",
    reason: "Your bag was full",
    status: "pending",
    items: [{ itemId: "BRICK", qty: 4, instanceRef: uuid(971) }],
    actualPaidInputs: { Crowns: 20 },
    projectId: uuid(972),
    beneficiaryKind: "HOME",
    createdAt: NOW,
  };
}

/**
 * Called for lastHarvest and again for recentDiscoveries, which gives two equal but separate
 * objects: changing one in a test leaves the other as it was.
 */
function harvest(): Harvest {
  // The main yield goes to the bag and the bonus to the cabinet, so one harvest covers two
  // destinations.
  return {
    id: uuid(980),
    sourceId: "granite-slab",
    sourceLevel: 8,
    at: NOW,
    itemId: "SHORESTONE",
    qty: 6,
    destination: "bag",
    bonus: { itemId: "EMERALD", qty: 1, destination: "cabinet" },
  };
}

/**
 * A run half done: nodes 0 and 1 are claimed out of 4, which leaves 2. Node numbers count from 0
 * and stay below totalNodes.
 */
function circuitRun(): CircuitRun {
  return {
    circuitId: "reedfiber-marsh",
    name: "Reedfiber Marsh",
    itemId: "REEDFIBER",
    runId: uuid(990),
    claimedNodes: [0, 1],
    totalNodes: 4,
    yieldPerNode: 3,
    anchor: around(670),
    atlasRouteHint: "South along the bank",
    downstreamUses: ["Reed lashings"],
  };
}

/**
 * An order placed by explorer_1 with the viewer as fulfiller. Its craft uuid(950) and product
 * uuid(761) are those of configuredCraft, so the three records can be followed from one to
 * another.
 */
function workOrder(): WorkOrder {
  return {
    id: uuid(1700),
    buyerId: uuid(101),
    buyerName: "Ellis 1",
    recipeId: "craft-camp-lantern",
    outputItemId: "CAMP_LANTERN",
    qty: 2,
    rewardCoins: 90,
    status: "open",
    fulfilledBy: YOU,
    fulfilledByName: "Ellis 0",
    sourceMode: "maker_supplied",
    blueprintId: "custom-lantern",
    recipeRevision: 1,
    customName: "Harbour Light",
    finishId: "natural",
    licensedProductId: uuid(761),
    configuredCraftId: uuid(950),
    pinnedInputs: [{ itemId: "TIMBER", qty: 2 }],
    createdAt: NOW,
  };
}

/**
 * A city founded by explorer_1 in which the viewer is a citizen and a contributor to the
 * unfinished project.
 */
function city(): City {
  // The supply contract has 8 of 50 delivered, so 42 remain. The archived scroll is the first of
  // SCROLL_IDS, which the busy player has also learned.
  return {
    id: uuid(1710),
    founderId: uuid(101),
    name: "Driftmouth",
    founderName: "Ellis 1",
    ...around(680),
    era: 2,
    eraName: "Harbour Town",
    citizenCount: 14,
    isCitizen: true,
    tradeDiversity: 3,
    treasuryCoins: 1200,
    completedProjects: ["TOWN_HALL"],
    projects: [
      {
        projectId: "LIGHTHOUSE",
        paidWood: 20,
        paidStone: 40,
        paidGlass: 2,
        contributors: [YOU, uuid(101)],
        complete: false,
      },
    ],
    supplyContracts: [
      {
        id: uuid(1711),
        itemId: "BRICK",
        qtyNeeded: 50,
        qtyDelivered: 8,
        unitReward: 5,
        postedByName: "Ellis 1",
        status: "open",
      },
    ],
    chronicle: [{ at: NOW, actorName: "Ellis 1", summary: "Founded the city." }],
    archivedScrolls: [SCROLL_IDS[0]],
  };
}

/**
 * A project owned by the viewer with one slot, frame-1. The notice refers to that slot by name, so
 * renaming the slot means changing the notice as well.
 */
function homeProject(): HomeProject {
  // The project and its proposal hold this same object, so a change to one site shows in the
  // other. The const assertion keeps rotation as the literal 0 instead of widening it to number.
  const site = { ...tileAround(200), rotation: 0 as const };
  // The quote must add up: 3 TIMBER is 2 from the backpack and 1 from the cabinet. Claim, quote
  // and grant all end at LATER, so they are still valid at game.now.
  return {
    id: uuid(1720),
    revision: 5,
    site,
    owner: true,
    beneficiary: "Ellis 0",
    templateId: "CHART_HOUSE",
    beneficiaryKind: "HOME",
    label: "My charts",
    presetLabel: "coastal-build",
    hallId: uuid(1721),
    upgradeHallId: uuid(1722),
    includesExpansion: true,
    status: "open",
    rights: ["VIEW", "SUPPLY", "WORK"],
    authorized: false,
    quiet: false,
    invite: uuid(1723),
    slots: [
      {
        id: "frame-1",
        ready: false,
        fitted: false,
        finish: "ochre",
        supplied: [{ itemId: "TIMBER", qty: 3 }],
        own: [{ id: uuid(1724), itemId: "FRAME", qty: 1 }],
        parts: [{ id: uuid(1725), item: "FRAME", finish: "ochre" }],
        job: {
          id: uuid(1726),
          mode: "volunteer",
          state: "claimed",
          mine: true,
          claimId: uuid(1727),
          expiresAt: LATER,
          quote: {
            id: uuid(1728),
            expiresAt: LATER,
            structureId: uuid(1729),
            machineId: "MACHINE_WORKBENCH",
            lines: [{ itemId: "TIMBER", qty: 3, backpack: 2, cabinet: 1 }],
          },
        },
      },
    ],
    grants: [{ id: uuid(1730), name: "Mara", rights: ["VIEW"], expiresAt: LATER, accepted: true }],
    proposals: [{ id: uuid(1731), site }],
    notices: [{ id: uuid(1732), slot: "frame-1", signal: "prepare" }],
  };
}

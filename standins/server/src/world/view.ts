import { STARTER_ISLAND_DRAGONS } from "@brindova/content/dragons/roster";
import { hasItemInHandOrBag, plotGrowthState } from "@brindova/content/farming/plots";
import { plotProtection } from "@brindova/content/farming/protection";
import { machinesOfBuilding } from "@brindova/content/machines";
import { PUBLIC_OWNER_ID } from "@brindova/content/open-land";
import { resolveResourceSource } from "@brindova/content/resource-catalog/sources";
import { resourceNodesAround } from "@brindova/content/resource-nodes";
import { computeCharacterStatsView } from "@brindova/content/stats/record";
import { regionAt } from "@brindova/content/world-geography/coast";
import type { Point } from "@brindova/content/world-geography/units";
import type { WorldNpc } from "@brindova/protocol/encounter";
import type { GameState, Player } from "@brindova/protocol/gameState";
import type { PlayerEntity, Snapshot } from "@brindova/protocol/messages";
import type {
  FarmPlotView,
  OnlineExplorer,
  SalvageNode,
  WorldStructure,
} from "@brindova/protocol/worldLists";
import { structureDoor } from "@brindova/rules/game/collision";
import { planeDistance } from "@brindova/rules/game/tiles";
import { bagCarryWeight, carriedItemSummary, normalizeBag } from "@brindova/rules/inventory/index";
import { carryCapacityOf } from "@brindova/rules/play/player";
import { resourceNodeState } from "@brindova/rules/play/regrowth";
import { siteCenter } from "@brindova/rules/play/sites";
import { plotOf } from "./commands/farming";
import { dragonPlace } from "./commands/wild";
import type { LivePlayer } from "./players";
import type { PlacedStructure } from "./records";
import { targetsFor } from "./targets";
import { ROOM_ID, type World } from "./World";

/** What one player is told of the world: only what is near, and never more than the lists take. */

const SIGHT = 3000;
const DRAGON_SIGHT = 3800;
const MOST = { plots: 256, entities: 32, structures: 200, nodes: 64, groundItems: 100, explorers: 64 };

export function snapshotFor(world: World, player: LivePlayer): Snapshot {
  const { account, record } = player;
  return {
    v: 1,
    type: "snapshot",
    snapshot_seq: world.tick + 1,
    room_id: ROOM_ID,
    room_epoch: world.epoch,
    server_tick: world.tick,
    acknowledged_input_seq: player.acknowledgedInput,
    state_version: record.stateVersion,
    you_id: account.id,
    entities: entitiesFor(world, player),
    game: gameFor(world, player),
  };
}

function entitiesFor(world: World, player: LivePlayer): PlayerEntity[] {
  const place = player.record.surface?.structureId;
  const others = [...world.players.values()].filter(
    (other) =>
      other !== player &&
      other.record.surface?.structureId === place &&
      planeDistance(other.record.position, player.record.position) <= SIGHT,
  );
  return [player, ...others.slice(0, MOST.entities - 1)].map(entityOf);
}

function entityOf({ account, record, loco }: LivePlayer): PlayerEntity {
  const { x, y } = record.position;
  return {
    ...{
      id: account.id,
      username: account.username,
      island_id: record.homeId,
      slot: 0,
      affinity: account.affinity,
    },
    character_id: account.characterId as PlayerEntity["character_id"],
    character_name: account.characterName,
    ...(account.appearance && { appearance: account.appearance as PlayerEntity["appearance"] }),
    ...{ x, y, in_interior: Boolean(record.surface), z: loco.zM, vz: loco.vzMps },
    ...{ gait: loco.gait, stance: loco.stance, emote: loco.emote },
  };
}

export function gameFor(world: World, player: LivePlayer): GameState {
  const { account, record, notice } = player;
  const now = Date.now();
  const { username, affinity, specialization, characterName } = account;
  const member = { accountId: account.id, username, characterName, affinity, specialization };
  const isOutdoors = !record.surface;
  return {
    now,
    navigation: { permitted: false, area: "HARBOUR", operatorId: null, reason: "APPROACH_HELM" },
    you: youFor(world, player),
    ...{ powerSources: [], activities: [], homes: [], invites: [] },
    flotillas: [
      {
        ...{ id: record.crewId, roomId: ROOM_ID, version: 0, captainId: account.id, destination: "HARBOUR" },
        members: [{ ...member, joined: account.createdAt, connected: true }],
        ...(record.outside ?? record.position),
      },
    ],
    targets: targetsFor(world, player),
    worldStructures: nearest(world.structures, outdoorPoint(player), siteCenter, MOST.structures).map(
      (structure) => structureView(structure, account.id),
    ),
    onlineExplorerCount: world.players.size,
    onlineExplorers: isOutdoors ? explorersFor(world, player) : [],
    salvageNodes: isOutdoors ? nodesFor(world, record.position, now) : [],
    groundItems: isOutdoors
      ? nearest(world.record.groundItems, record.position, (item) => item, MOST.groundItems).map((item) => ({
          ...item,
          qty: Math.min(100, item.qty),
        }))
      : [],
    farmPlots: plotsFor(world, player, now),
    npcs: isOutdoors ? dragonsFor(player) : [],
    ...(notice && notice.until > now && { notice: notice.text.slice(0, 240) }),
  };
}

/** Others who play, also those out of sight. */
function explorersFor(world: World, player: LivePlayer): OnlineExplorer[] {
  const others = [...world.players.values()].filter((other) => other !== player);
  return others.slice(0, MOST.explorers).map((other) => {
    const { account, record } = other;
    const { id, username, characterName, specialization } = account;
    const { x, y } = outdoorPoint(other);
    return {
      ...{ accountId: id, username, characterName, specialization, x, y },
      characterId: account.characterId as OnlineExplorer["characterId"],
      level: record.charStats.level,
      regionId: regionAt(x, y),
      ...{ inInterior: Boolean(record.surface), inWing: false },
    };
  });
}

/** Where the player is on the map, also while inside a house. */
export function outdoorPoint({ record }: LivePlayer): Point {
  return record.surface ? (record.outside ?? record.position) : record.position;
}

function plotsFor(world: World, player: LivePlayer, now: number): FarmPlotView[] {
  const hasScythe = hasItemInHandOrBag(player.record.bag, "HARVEST_SCYTHE");
  const beds = world.structures.filter(({ templateId, complete }) => templateId === "FARM_PLOT" && complete);
  return nearest(beds, outdoorPoint(player), siteCenter, MOST.plots).flatMap(({ id, ownerId }) => {
    const plot = plotOf(world, id);
    if (!plot) return [];
    const { fenced, scarecrowProtected } = plotProtection(
      plot.x,
      plot.y,
      plot.upgradeTier,
      world.builtBy(ownerId),
    );
    return [plotGrowthState({ ...plot, fenced, scarecrowProtected }, now, hasScythe)];
  });
}

function dragonsFor({ record }: LivePlayer): WorldNpc[] {
  return STARTER_ISLAND_DRAGONS.flatMap((dragon) => {
    const place = dragonPlace(dragon.id);
    if (!place || planeDistance(place, record.position) > DRAGON_SIGHT) return [];
    const isMet = record.metDragons.includes(dragon.id);
    const { id, slug, kind, name, epithet, maxBondStage, territory } = dragon;
    return [
      {
        ...{ id, slug, kind, name, epithet, x: place.x, y: place.y, perchX: place.x, perchY: place.y },
        ...{ altitudeM: territory.altitudeBandM.min, yawRad: 0, state: "roam_ground" as const },
        ...{ bondStage: isMet ? 1 : 0, maxBondStage, celebrateSeq: 0, approachMet: true },
      },
    ];
  });
}

function youFor(world: World, player: LivePlayer): Player {
  const { account, record, work } = player;
  const { vigorSpeed, ...bag } = normalizeBag(record.bag);
  const { surface, knowledge, charStats, tutorial, assembly } = record;
  const home = world.homeOf(account.id);
  const portal = world.portals.of(account.id);
  const { Vurozore, Shorestone, Vudadorov } = world.countsOf(player);
  const { specialization } = account;
  const stats = computeCharacterStatsView(charStats, specialization, bag, {
    inSanctuary: Boolean(surface),
    knowledge,
  });
  return {
    ...{
      id: account.id,
      homeId: record.homeId,
      flotillaId: record.crewId,
      affinity: account.affinity,
      specialization,
    },
    ...{ mode: "avatar", surfaceEpoch: record.surfaceEpoch, openWorld: true, cooldownUntil: 0 },
    ...(surface && { surface: { ...surface, x: record.position.x, y: record.position.y } }),
    worldLocation: outdoorPoint(player),
    ...(work && {
      interaction: {
        ...{ targetId: work.targetId, power: work.power, startedAt: work.startedAt, endsAt: work.endsAt },
        sources: [],
      },
    }),
    ...{ tutorial, assembly },
    ...{ inventory: { Vurozore, Vudadorov, Stamp: 0 }, stone: Shorestone, bag },
    items: carriedItemSummary(bag).slice(0, 64) as Player["items"],
    carryCapacity: Math.round(carryCapacityOf(world.goodsOf(player))),
    carryUsed: Math.ceil(bagCarryWeight(bag)),
    houseStorage: record.houseStorage,
    farmSilo: { counts: record.farmSilo.counts as Record<string, number> },
    ...(record.harvests.length > 0 && {
      lastHarvest: record.harvests[0],
      recentDiscoveries: record.harvests,
    }),
    characterStats: stats,
    knowledge,
    ...(portal && {
      homePortal: {
        id: portal.id,
        access: portal.access,
        openedAt: portal.openedAt,
        expiresAt: portal.expiresAt,
      },
    }),
    ...{ plotClaimed: home !== undefined, homeBuilt: home !== undefined, cabinOpen: true },
    ...(home && { homeLocation: { ...structureDoor(home).door, structureId: home.id } }),
    ...{ structures: [], observatoryLens: false },
  };
}

function structureView(structure: PlacedStructure, viewerId: string): WorldStructure {
  const isPublic = structure.ownerId === PUBLIC_OWNER_ID;
  const { id, templateId, version, x, y, rotation, ownerId, ownerName, paid, paidStone } = structure;
  const { required, workMs, buildTimeMs, complete } = structure;
  return {
    ...{ id, version, x, y, ownerId, ownerName, paid, paidStone, required, buildTimeMs, complete },
    templateId: templateId as WorldStructure["templateId"],
    rotation: rotation as WorldStructure["rotation"],
    workMs: Math.floor(workMs),
    ...(templateId === "CABIN" && ownerId === viewerId && complete && { isHome: true }),
    ...(isPublic && {
      machines: machinesOfBuilding(templateId).map((machine) => machine.id),
      publicCraft: true,
    }),
  } as WorldStructure;
}

function nodesFor(world: World, position: Point, now: number): SalvageNode[] {
  return nearest(resourceNodesAround(position.x, position.y, 2), position, (node) => node, MOST.nodes).map(
    (node) => {
      const { id, x, y, resource, amount, sourceId } = node;
      const { itemId, minLevel } = resolveResourceSource(node);
      const state = resourceNodeState(node, world.nodeRecord(id), now);
      const { remaining, maxHarvests, stage, regrowPercent, harvestable, nextRegenAt } = state;
      return {
        ...{ id, x, y, resource, amount, sourceId, itemId, minLevel },
        ...{ remaining, maxHarvests, stage, regrowPercent, harvestable, nextRegenAt },
      } as SalvageNode;
    },
  );
}

export function nearest<Item>(
  items: readonly Item[],
  from: Point,
  placeOf: (item: Item) => Point,
  most: number,
): Item[] {
  return items
    .map((item) => ({ item, distance: planeDistance(placeOf(item), from) }))
    .filter(({ distance }) => distance <= SIGHT)
    .sort((a, b) => a.distance - b.distance)
    .slice(0, most)
    .map(({ item }) => item);
}

import { regionAt } from "@brindova/content/world-geography/coast";
import type { GameState, Player } from "@brindova/protocol/gameState";
import type { PlayerEntity, Snapshot } from "@brindova/protocol/messages";
import type { OnlineExplorer, WorldStructure } from "@brindova/protocol/worldLists";
import { planeDistance } from "@brindova/rules/game/tiles";
import { siteCenter } from "@brindova/rules/play/sites";
import { machinesIn } from "./buildings";
import { guarded } from "./guarded";
import { nearest, SIGHT } from "./nearest";
import { areTogether, type LivePlayer, outdoorPoint } from "./players";
import type { PlacedStructure } from "./records";
import { targetsFor } from "./targets";
import { isPublic, type World } from "./World";

/** What one player is told of the world: only what is near, and never more than the lists take. */

const MOST = { entities: 32, structures: 200, explorers: 64 };

export function snapshotFor(world: World, player: LivePlayer): Snapshot {
  const { account, record } = player;
  return {
    v: 1,
    type: "snapshot",
    snapshot_seq: world.tick + 1,
    room_id: player.room,
    room_epoch: world.epoch,
    server_tick: world.tick,
    acknowledged_input_seq: player.acknowledgedInput,
    state_version: record.stateVersion,
    you_id: account.id,
    entities: entitiesFor(world, player),
    game: gameFor(world, player),
  };
}

/** The slices of the subjects are laid over what holds without them. */
export function gameFor(world: World, player: LivePlayer): GameState {
  const { account, notice } = player;
  const now = Date.now();
  const game: GameState = {
    now,
    navigation: { permitted: false, area: "HARBOUR", operatorId: null, reason: "APPROACH_HELM" },
    you: youFor(world, player),
    ...{ powerSources: [], activities: [], homes: [], flotillas: [], invites: [] },
    targets: targetsFor(world, player),
    worldStructures: nearest(world.structures, outdoorPoint(player), siteCenter, MOST.structures).map(
      (structure) => structureView(structure, account.id),
    ),
    onlineExplorerCount: world.players.size,
    onlineExplorers: player.record.surface ? [] : explorersFor(world, player),
    ...(notice && notice.until > now && { notice: notice.text.slice(0, 240) }),
  };
  for (const subject of world.offers.subjects) {
    Object.assign(
      game,
      guarded("A view", () => subject.game?.(world, player)),
    );
  }
  return game;
}

function youFor(world: World, player: LivePlayer): Player {
  const { account, record, work } = player;
  const { id, affinity, specialization } = account;
  const { surface, position } = record;
  const you: Player = {
    ...{ id, homeId: record.homeId, flotillaId: record.crewId, affinity, specialization },
    ...{ mode: "avatar", surfaceEpoch: record.surfaceEpoch, openWorld: true, cooldownUntil: 0 },
    ...(surface && { surface: { ...surface, x: position.x, y: position.y } }),
    worldLocation: outdoorPoint(player),
    ...(work && {
      interaction: {
        ...{ targetId: work.targetId, power: work.power, startedAt: work.startedAt, endsAt: work.endsAt },
        sources: [],
      },
    }),
    tutorial: { salvage: [], relay: false, compass: false, complete: false },
    ...{ inventory: { Vurozore: 0, Vudadorov: 0, Stamp: 0 }, assembly: null, structures: [] },
    ...{ plotClaimed: false, cabinOpen: true, observatoryLens: false },
  };
  for (const subject of world.offers.subjects) {
    Object.assign(
      you,
      guarded("A view", () => subject.you?.(world, player)),
    );
  }
  return you;
}

function entitiesFor(world: World, player: LivePlayer): PlayerEntity[] {
  const others = [...world.players.values()].filter(
    (other) =>
      other !== player &&
      areTogether(other, player) &&
      planeDistance(other.record.position, player.record.position) <= SIGHT,
  );
  return [player, ...others.slice(0, MOST.entities - 1)].map(entityOf);
}

function entityOf({ account, record, loco }: LivePlayer): PlayerEntity {
  const { x, y } = record.position;
  return {
    ...{ id: account.id, username: account.username, island_id: record.homeId, slot: 0 },
    affinity: account.affinity,
    character_id: account.characterId as PlayerEntity["character_id"],
    character_name: account.characterName,
    ...(account.appearance && { appearance: account.appearance as PlayerEntity["appearance"] }),
    ...{ x, y, in_interior: Boolean(record.surface), z: loco.zM, vz: loco.vzMps },
    ...{ gait: loco.gait, stance: loco.stance, emote: loco.emote },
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

function structureView(structure: PlacedStructure, viewerId: string): WorldStructure {
  const { id, templateId, version, x, y, rotation, ownerId, ownerName, paid, paidStone } = structure;
  const { required, workMs, buildTimeMs, complete, tier = 1 } = structure;
  return {
    ...{ id, version, x, y, ownerId, ownerName, paid, paidStone, required, buildTimeMs, complete, tier },
    templateId: templateId as WorldStructure["templateId"],
    rotation: rotation as WorldStructure["rotation"],
    workMs: Math.floor(workMs),
    ...(templateId === "CABIN" && ownerId === viewerId && complete && { isHome: true }),
    ...(complete && { machines: machinesIn(structure) }),
    ...(isPublic(structure) && { publicCraft: true }),
  } as WorldStructure;
}

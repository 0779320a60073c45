/*
 * Puts together what one player is told of the world at one moment. A snapshot wraps the game
 * state, which starts from plain values and the lists of targets, buildings, landmarks and people.
 * Then each subject lays its own fields over that, and the player's own part is built in the same
 * way. Whoever asks for a single player gets a fresh `world.moment`, while a round for many sets
 * it once beforehand and shares it.
 */
import type { GameState, Player } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import type { WorldLandmark } from "@brindova/protocol/worldLists";
import { buildingsFor } from "./buildings";
import { guarded } from "./guarded";
import { nearest } from "./nearest";
import { entitiesFor, explorersFor } from "./people";
import { type LivePlayer, outdoorPoint } from "./players";
import { targetsFor } from "./targets";
import type { World } from "./World";

const MOST_LANDMARKS = 256;

/** What one player is told of the world: only what is near, and never more than the lists take. */

export function snapshotSeq({ tick }: World): number {
  // One above the tick, so tick 41 gives 42, and two snapshots within one tick bear the same
  // number.
  return tick + 1;
}

export function snapshotFor(world: World, player: LivePlayer): Snapshot {
  // What `unsaved` keeps is found by the object itself, so a new moment makes sure that nothing
  // made for an earlier one is taken for current.
  world.moment = { world };
  return snapshotNow(world, player);
}

/** The same for one of many, who share what was made at this moment. */
export function snapshotNow(world: World, player: LivePlayer): Snapshot {
  const { account, record } = player;
  return {
    v: 1,
    type: "snapshot",
    snapshot_seq: snapshotSeq(world),
    room_id: player.room,
    room_epoch: world.epoch,
    server_tick: world.tick,
    acknowledged_input_seq: player.acknowledgedInput,
    state_version: record.stateVersion,
    you_id: account.id,
    entities: entitiesFor(world, player),
    game: gameNow(world, player),
  };
}

export function gameFor(world: World, player: LivePlayer): GameState {
  world.moment = { world };
  return gameNow(world, player);
}

/** The slices of the subjects are laid over what holds without them. */
function gameNow(world: World, player: LivePlayer): GameState {
  const { notice } = player;
  // One reading of the clock serves both the field and the notice, and a notice that ends at
  // exactly this millisecond is already left out.
  const now = Date.now();
  const game: GameState = {
    now,
    navigation: { permitted: false, area: "HARBOUR", operatorId: null, reason: "APPROACH_HELM" },
    you: youFor(world, player),
    powerSources: [],
    activities: [],
    homes: [],
    flotillas: [],
    invites: [],
    targets: targetsFor(world, player),
    worldStructures: buildingsFor(world, player),
    worldLandmarks: landmarksFor(world, player),
    onlineExplorerCount: world.players.size,
    onlineExplorers: player.record.surface || player.record.room ? [] : explorersFor(world, player),
    ...(notice && notice.until > now && { notice: notice.text.slice(0, 240) }),
  };
  // The order of the subjects counts: a later one replaces a field of the same name whole, without
  // merging what is inside. A subject that answers `undefined` changes nothing.
  for (const subject of world.offers.subjects) {
    Object.assign(
      game,
      guarded("A view", () => subject.game?.(world, player)),
    );
  }
  return game;
}

/** Of too many houses of others the nearest: they hide nothing of one's own, and no way to travel. */
function landmarksFor(world: World, player: LivePlayer): WorldLandmark[] {
  const marks = world.offers.subjects.flatMap(
    ({ landmarks }) => guarded("Landmarks", () => landmarks?.(world, player)) ?? [],
  );
  if (marks.length <= MOST_LANDMARKS) return marks;
  const isOfOthers = ({ templateId, ownerId }: WorldLandmark) =>
    templateId === "CABIN" && ownerId !== player.account.id;
  const others = marks.filter(isOfOthers);
  // With one boat and 301 cabins of others, 302 marks in all, 256 - 1 leaves room for the 255
  // nearest cabins. The room never falls below one, and the slice at the end holds the limit.
  const room = Math.max(1, MOST_LANDMARKS - (marks.length - others.length));
  const shown = new Set(nearest(others, outdoorPoint(player), (mark) => mark, room, Infinity));
  // The first list is filtered again, so the marks keep the order of the subjects and not that of
  // distance. The set knows them by identity.
  return marks.filter((mark) => !isOfOthers(mark) || shown.has(mark)).slice(0, MOST_LANDMARKS);
}

function youFor(world: World, player: LivePlayer): Player {
  const { account, record, work } = player;
  const { id, affinity, specialization } = account;
  const { surface, position } = record;
  const you: Player = {
    id,
    homeId: record.homeId,
    flotillaId: record.crewId,
    affinity,
    specialization,
    mode: "avatar",
    surfaceEpoch: record.surfaceEpoch,
    openWorld: true,
    cooldownUntil: 0,
    worldLocation: outdoorPoint(player),
    tutorial: { salvage: [], relay: false, compass: false, complete: false },
    inventory: { Vurozore: 0, Vudadorov: 0, Stamp: 0 },
    assembly: null,
    structures: [],
    plotClaimed: false,
    cabinOpen: true,
    observatoryLens: false,
  };
  // The position in the record is the one that counts, so it is laid over the copy last.
  if (surface) you.surface = { ...surface, x: position.x, y: position.y };
  if (work) {
    const { targetId, power, startedAt, endsAt } = work;
    you.interaction = { targetId, power, startedAt, endsAt, sources: [] };
  }
  for (const subject of world.offers.subjects) {
    Object.assign(
      you,
      guarded("A view", () => subject.you?.(world, player)),
    );
  }
  return you;
}

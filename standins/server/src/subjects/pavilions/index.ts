/*
 * Runs rounds of bells or mirrors at a pavilion's board, and fits the upgrade that mirrors need.
 * Rounds are held outside the world's records, one for each pavilion, and a change puts a new
 * object in place of the old through `keep`, which also sets the view that each player gets.
 * Controls are offered as targets only to members of an active round, and a use is checked against
 * those same targets before it reaches `ring` or `turn`.
 */
import { homeInfrastructureBlocker } from "@brindova/content/guilds";
import {
  PAVILION_BELL_OFFSETS,
  PAVILION_BOARD_OFFSET,
  PAVILION_MIRROR_NAMES,
  PAVILION_MIRROR_OFFSETS,
  PAVILION_OPTICS_SLOTS,
  PAVILION_PARTICIPANT_LIMIT,
  PAVILION_REACH,
  pavilionBoardTargetId,
  pavilionPointToWorld,
} from "@brindova/content/pavilion";
import type { UsableId } from "@brindova/content/usables";
import type { PavilionRound } from "@brindova/protocol/families/civic";
import type { GameTarget } from "@brindova/protocol/gameState";
import { Refusal } from "../../refusal";
import { personalViewsOf } from "../../world/buildings";
import type { LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import type { PlacedStructure } from "../../world/records";
import { granted } from "../../world/settle";
import type { Command, Reply, Subject, Use } from "../../world/subject";
import { target } from "../../world/targets";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { infrastructureOf } from "../building/infrastructure";
import { ownStructure } from "../building/own";
import { chosenParts, withoutParts } from "../parts/parts";
import { newRound, pass, type Round, ring, turn } from "./rounds";

/** By their pavilions. A finished one stays until the next begins. */
const roundsOf = unsaved((_world: World) => new Map<string, Round>());

/** Short games at a pavilion's board, alone or with whoever is near. */
export const PAVILIONS: Subject = {
  commands: {
    PAVILION_START: (world, player, { structure_id, ...wish }) => {
      const pavilion = ownStructure(world, player, structure_id);
      requireBoard(player, pavilion);
      if (wish.activity === "mirrors" && tierOf(pavilion) < 2) {
        throw new Refusal("INVALID_STATE", "Fit the Mirror Upgrade first.");
      }
      // A finished round doesn't stand in the way: the new one takes its place under the same key.
      if (roundsOf(world).get(structure_id)?.phase === "active") {
        throw new Refusal("INVALID_STATE", "A round is underway.");
      }
      keep(world, structure_id, newRound(wish, player.account.id, Date.now()));
      return {};
    },
    PAVILION_MEMBER: (world, player, request) => takePart(world, player, request),
    PAVILION_UPGRADE: (world, player, request) => fitMirrors(world, player, request),
  },
  around: (world, player) =>
    world.structures.filter(isPavilion).flatMap((one) => targetsAt(world, player, one)),
  use: { pav: (...asked) => useTarget(...asked) },
  building: (structure) => (isPavilion(structure) ? { pavilion: { tier: tierOf(structure) } } : {}),
  removed: (world, { id }) => {
    // The view holds its own reference to the round, so both entries must go together.
    roundsOf(world).delete(id);
    personalViewsOf(world).delete(id);
  },
  everySecond: (world) => {
    for (const [id, round] of roundsOf(world)) {
      const next = pass(round, Date.now());
      // An unchanged round comes back as the same object and needs no new view. Storing during the
      // loop is fine, as `keep` sets a key that the map already has and so adds no entry to visit.
      if (next !== round) keep(world, id, next);
    }
  },
};

function isPavilion({ templateId, complete }: PlacedStructure): boolean {
  return templateId === "PAVILION" && complete;
}

function tierOf({ tier = 1 }: PlacedStructure): 1 | 2 {
  return tier > 1 ? 2 : 1;
}

/**
 * A missing, unfinished or different building gives no board point. The assertion then rests on
 * `requireReach` throwing for undefined, since nothing else here checks the pavilion.
 */
function requireBoard(player: LivePlayer, pavilion: PlacedStructure | undefined): asserts pavilion {
  const board =
    pavilion && isPavilion(pavilion) ? pavilionPointToWorld(pavilion, PAVILION_BOARD_OFFSET) : undefined;
  requireReach(player, board, PAVILION_REACH, "Stand beside the Pavilion board.");
}

function targetsAt(world: World, { account }: LivePlayer, pavilion: PlacedStructure): GameTarget[] {
  const { id } = pavilion;
  const at = (targetId: UsableId, label: string, offset: { x: number; y: number }): GameTarget => ({
    ...target(targetId, label, pavilionPointToWorld(pavilion, offset)),
    range: PAVILION_REACH,
  });
  const board = at(pavilionBoardTargetId(id), "Pavilion board", PAVILION_BOARD_OFFSET);
  const round = roundsOf(world).get(id);
  if (round?.phase !== "active" || !round.members.includes(account.id)) return [board];
  const controls =
    round.activity === "bells"
      ? PAVILION_BELL_OFFSETS.map((offset, index) => ({
          name: `b${index + 1}`,
          label: `Bell ${index + 1}`,
          offset,
        }))
      : PAVILION_MIRROR_OFFSETS.map((offset, index) => {
          return { name: `m${index + 1}`, label: `Turn the ${PAVILION_MIRROR_NAMES[index]}`, offset };
        });
  // The round's id is part of each control's id, so a tap meant for an earlier round matches
  // nothing in the next.
  return [
    ...controls.map(({ name, label, offset }) => at(`pav:${id}:${round.id}:${name}`, label, offset)),
    board,
  ];
}

function useTarget(...[world, player, id]: Parameters<Use>): Reply {
  // The leading `pav:` is already gone here: `p1:r7:b3` gives pavilion p1, round r7 and control
  // b3. Neither id may contain a colon.
  const [structureId, roundId, control] = id.split(":");
  const pavilion = world.structure(structureId);
  if (roundId === "board") {
    requireBoard(player, pavilion);
    return { data: { open_panel: "pavilion", structure_id: structureId } };
  }
  const round = roundsOf(world).get(structureId);
  // Of a quick run of taps some come after the one that has completed the round: that stays the news.
  if (round?.id === roundId && round.phase === "complete") return {};
  // Looking among the player's present targets rules out several cases at once: another round, no
  // membership, or a bell in a round of mirrors. It also gives the point from which reach is
  // measured.
  const place = pavilion && targetsAt(world, player, pavilion).find((one) => one.id === `pav:${id}`);
  if (!round || !place) throw new Refusal("INVALID_STATE", "That round is over.");
  requireReach(player, place, PAVILION_REACH, "Walk closer to use that.");
  const number = Number(control.slice(1));
  const isBell = control.startsWith("b");
  // Bells are passed by their number from 1, mirrors by their index from 0: `b3` rings 3, `m3`
  // turns 2.
  const next = granted(isBell ? ring(round, number, Date.now()) : turn(round, number - 1)).round;
  keep(world, structureId, next);
  return isBell ? { data: { pavilion_note: number } } : {};
}

const takePart: Command<"PAVILION_MEMBER"> = (world, player, { structure_id, round_id, action }) => {
  const round = roundsOf(world).get(structure_id);
  const { id } = player.account;
  if (round?.id !== round_id || round.phase !== "active") {
    throw new Refusal("INVALID_STATE", "That round is over.");
  }
  // Leaving asks for no reach, so one can go from anywhere. The round goes on, even when nobody is
  // left in it.
  if (action === "leave") {
    keep(world, structure_id, { ...round, members: round.members.filter((member) => member !== id) });
    return {};
  }
  const pavilion = world.structure(structure_id);
  requireBoard(player, pavilion);
  if (action === "cancel") {
    // Called only for its check, before anything is deleted; joining has no such condition.
    ownStructure(world, player, structure_id);
    roundsOf(world).delete(structure_id);
    personalViewsOf(world).delete(structure_id);
    return {};
  }
  if (!canJoin(round, id)) throw new Refusal("INVALID_STATE", "This round takes nobody else.");
  keep(world, structure_id, { ...round, members: [...round.members, id] });
  return {};
};

/**
 * The command and the view share this test, so the page offers what is accepted, apart from reach.
 * The phase matters for the view, which also shows finished rounds.
 */
function canJoin({ cooperative, members, phase }: Round, playerId: string): boolean {
  const hasRoom = members.length < PAVILION_PARTICIPANT_LIMIT;
  return cooperative && phase === "active" && hasRoom && !members.includes(playerId);
}

const fitMirrors: Command<"PAVILION_UPGRADE"> = (world, player, { structure_id, components }) => {
  const pavilion = ownStructure(world, player, structure_id);
  requireBoard(player, pavilion);
  if (tierOf(pavilion) === 2) throw new Refusal("INVALID_STATE", "The mirrors are fitted.");
  const blocker = homeInfrastructureBlocker(infrastructureOf(world, player).used, 1);
  if (blocker) throw new Refusal("INVALID_STATE", blocker);
  // Looked up before the next line takes the parts out of the record. One part named for two alike
  // places would pass here, but `withoutParts` refuses it because ids and parts then differ in
  // number. Both throw before anything is taken.
  const fitted = chosenParts(player, PAVILION_OPTICS_SLOTS, components);
  Object.assign(player.record, withoutParts(world, player, components));
  player.record.stateVersion++;
  world.rebuild(pavilion, { tier: 2, parts: [...(pavilion.parts ?? []), ...fitted] });
  return { message: "The mirrors are fitted." };
};

/** Everybody sees the round, and each whether they take part. */
function keep(world: World, structureId: string, round: Round): void {
  roundsOf(world).set(structureId, round);
  // The view closes over this very round and is worked out for each account. A round stored
  // without `keep` would leave players looking at the old one.
  personalViewsOf(world).set(structureId, ({ account }, { pavilion }) => ({
    pavilion: pavilion && { ...pavilion, round: viewOf(round, account.id) },
  }));
}

/**
 * Members go out as a count and a flag for the player who looks, not as a list of ids.
 */
function viewOf(round: Round, playerId: string): PavilionRound {
  const { id, activity, variant, phase, step, deadline, cooperative, members, bells, angles } = round;
  return {
    id,
    activity,
    phase,
    step,
    deadline,
    cooperative,
    bells: [...bells],
    angles,
    ...(variant && { variant }),
    joined: members.includes(playerId),
    canJoin: canJoin(round, playerId),
    participants: members.length,
  };
}

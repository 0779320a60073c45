/*
 * Turns one input message into one 50 ms step and writes the result back to the player and the
 * record. A message for an outdated surface is only acknowledged. Otherwise the shared rules get
 * the player's state, the scene around them and the guards of structures and scenery, and answer
 * with a new place and gait. Work that the step interrupts ends after that, then stamina is
 * charged and the world is told that it changed.
 */
import type { InputMessage } from "@brindova/protocol/messages";
import { type Crew, type MovementScene, stepPlayer } from "@brindova/rules/locomotion/context-step";
import { chargeStep } from "@brindova/rules/locomotion/exertion";
import { sceneryGuards } from "@brindova/rules/locomotion/scenery-guards";
import { harmonyOf, matesOf } from "./crew";
import { isFelled } from "./felled";
import { hearthFor } from "./guild";
import type { LivePlayer } from "./players";
import type { Ground } from "./subject";
import type { World } from "./World";

/** One input is one step, by the very rules with which the page predicts it. */

const INPUT_MS = 50;

export function movePlayer(world: World, player: LivePlayer, input: InputMessage): void {
  player.acknowledgedInput = input.seq;
  const { record } = player;
  // relocate raises the record's epoch, so steps sent for the old place arrive with a lower number
  // and move nobody. An input that names no epoch is let through.
  if (input.surface_epoch !== undefined && input.surface_epoch !== record.surfaceEpoch) return;
  player.simClockMs += INPUT_MS;
  // The page sends hundredths: a dy of 100 becomes 1, a full step south.
  const direction = { x: input.dx / 100, y: input.dy / 100 };
  if (direction.x !== 0 || direction.y !== 0) player.facing = direction;
  const meta = { gait: input.gait, stance: input.stance, emote: input.emote, jumpSeq: input.jump_seq };
  // restingLegs leaves -1 here. Taking over the page's own count first keeps jumps made before the
  // move from counting as new ones.
  if (player.loco.lastJumpSeq < 0) {
    player.loco = { ...player.loco, lastJumpSeq: input.jump_seq ?? 0 };
  }
  const { stamina } = record.charStats;
  const afield = (record.room && world.groundOf(player)) || {};
  // On the home islands steps count from the formation's corner.
  const origin = afield.islands?.origin ?? { x: 0, y: 0 };
  // The origin is taken off before the step and added again after it, so the record keeps its own
  // units.
  const avatar = { x: record.position.x - origin.x, y: record.position.y - origin.y };
  const before = { avatar, crew: origin, loco: player.loco };
  const situation = { nowMs: player.simClockMs, stamina, guards: guardsIn(world) };
  const { player: after, locomotion } = stepPlayer(
    before,
    direction,
    INPUT_MS,
    movementScene(world, player, afield),
    meta,
    situation,
  );
  record.position = { x: after.avatar.x + origin.x, y: after.avatar.y + origin.y };
  player.loco = after.loco;
  // Work with a held structure lasts only while each input names that structure; leaving the id
  // out is letting go.
  const hasLetGo = player.work?.held !== undefined && player.work.held !== input.dismantle_structure_id;
  if (direction.x !== 0 || direction.y !== 0 || locomotion.jumped || hasLetGo) {
    // Must come before work is cleared, since the message is part of it.
    if (player.work?.brokenOff) world.tell(player, player.work.brokenOff);
    player.work = null;
  }

  if (locomotion.sprintActive) player.lastSprintAt = Date.now();
  const { sprintStaminaFrac } = player;
  const { travelStamina } = hearthFor(world.record, record);
  // Charges the locomotion that the step has just left behind, so this has to follow the
  // assignment of player.loco above.
  const left = chargeStep({ stamina, sprintStaminaFrac }, player.loco, locomotion, INPUT_MS, travelStamina);
  player.sprintStaminaFrac = left.sprintStaminaFrac;
  player.loco = left.loco;
  if (left.stamina !== stamina) record.charStats = { ...record.charStats, stamina: left.stamina };
  world.changed();
}

const guardsIn = (world: World) => sceneryGuards(world.structures, (node) => isFelled(world, node));

function movementScene(world: World, player: LivePlayer, afield: Partial<Ground>): MovementScene {
  const { account, record, work } = player;
  const teamSynergy = harmonyOf(world, record);
  return {
    now: Date.now(),
    you: {
      id: account.id,
      affinity: account.affinity,
      specialization: account.specialization,
      flotillaId: record.crewId,
      openWorld: !afield.islands,
      surface: record.surface,
      interaction: work,
      characterStats: record.charStats,
      knowledge: record.knowledge,
      skiff: afield.skiff,
    },
    encounter: afield.encounter,
    tunnelMaze: afield.tunnelMaze,
    flotillas: [afield.islands?.crew ?? tradesAround(world, player)],
    teamSynergy,
    homes: afield.islands?.homes ?? [],
    worldStructures: world.structures,
    verticalHome: record.surface && world.structure(record.surface.structureId ?? "")?.floors,
  };
}

/** Off the islands a step asks a crew for its trades alone, and too often to look up who is away. */
function tradesAround(world: World, player: LivePlayer): Crew {
  const { record, room } = player;
  const members = [player, ...matesOf(world, player)].map(({ account: { id, specialization } }) => {
    return { accountId: id, specialization, connected: true };
  });
  return { id: record.crewId, roomId: room, ...record.position, members };
}

/*
 * Runs one creature's encounter for the players who stand near it. A tick gathers the guests by
 * position and either drops the encounter or moves it on; bites dealt in that step come back
 * through a callback that changes the bitten player at once. Players answer with the swat command
 * or with blows passed to `struck`, and both pay out when the creature is defeated. The encounter
 * hangs on the world through `unsaved`, so whatever reads it must cope with its absence.
 */
import { randomUUID } from "node:crypto";
import { NIBBLER_HOLLOW } from "@brindova/content/tunnel-maze/nibbler-hollow";
import {
  type CoastalEncounterState,
  coastalEncounterView,
  hitAtDen,
  inCoastalEncounterView,
  structuresNearCoastalEncounter,
  swatAtDen,
  tickCoastalEncounter,
} from "@brindova/rules/creatures/coastal";
import { SWAT_REFUSALS } from "@brindova/rules/creatures/swat";
import { takeBite } from "@brindova/rules/play/bites";
import { driveOff } from "@brindova/rules/play/caves";
import { Refusal } from "../../refusal";
import { isOutside, type LivePlayer, relocate, SHARED_ROOM } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import { granted, settle } from "../../world/settle";
import type { Reply, Subject } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { paceAt } from "../fights/flights";

/** The creature of Nibbler Hollow, while somebody is near. */
const denOf = unsaved((_world: World): { encounter?: CoastalEncounterState } => ({}));

/**
 * Kept by the array itself, so the answer holds for as long as the world has the same one.
 */
const isBuiltUp = unsaved((structures: readonly PlacedStructure[]) => ({
  near: structuresNearCoastalEncounter(structures),
}));

/** A den beside the start. Where people build, its creature stays away. */
export const DEN: Subject = {
  commands: {
    COASTAL_SWAT: (world, player, { critter_id, visit_id }) => swat(world, player, critter_id, visit_id),
  },
  game: (world, player) => {
    const { encounter } = denOf(world);
    if (!encounter || !isNear(player)) return {};
    return { coastalEncounter: coastalEncounterView(encounter, guestOf(player), Date.now()) };
  },
  everyTick(world) {
    const den = denOf(world);
    const guests = [...world.players.values()].filter(isNear).map(guestOf);
    const isQuiet = guests.length === 0 || isBuiltUp(world.structures).near;
    const bite = (id: string, damage: number) => suffer(world, id, damage);
    // Dropping the encounter also forgets its members and their visit ids: the next guest starts
    // from undefined, and a swat sent for the old visit is refused.
    den.encounter = isQuiet
      ? undefined
      : tickCoastalEncounter(den.encounter, guests, Date.now(), randomUUID, bite, (creature) =>
          paceAt(world, creature),
        );
  },
  struck: (world, player, blow) => {
    const { encounter } = denOf(world);
    const strike = encounter && hitAtDen(encounter, guestOf(player), blow, randomUUID(), Date.now());
    if (strike?.defeated)
      world.apply(player, granted(driveOff(world.goodsOf(player), encounter!.creature.species)));
    // A blow that does not defeat the creature counts as well. Without an encounter the answer is
    // false.
    return strike !== undefined;
  },
};

function isNear(player: LivePlayer): boolean {
  return player.room === SHARED_ROOM && isOutside(player) && inCoastalEncounterView(player.record.position);
}

function guestOf({ account, record }: LivePlayer) {
  return { id: account.id, x: record.position.x, y: record.position.y };
}

function suffer(world: World, accountId: string, damage: number): void {
  const player = world.players.get(accountId);
  if (!player) return;
  const { charStats, recoveredHp } = takeBite(world.goodsOf(player), damage);
  world.apply(player, { changes: { charStats } });
  // Any recovered HP, even 0, means that the bite was too much and the player is moved to the safe
  // place. Without it they stay where they are.
  if (recoveredHp === undefined) {
    world.tell(player, `Hollow Nibbler bit you for ${damage} HP.`, 2500);
    return;
  }
  relocate(player, NIBBLER_HOLLOW.safe);
  world.tell(player, "You recovered at the Hollow trail with your gear and pack intact.", 6000);
}

function swat(world: World, player: LivePlayer, critterId: string, visitId: string): Reply {
  const { encounter } = denOf(world);
  const member = encounter?.members.get(player.account.id);
  // Creature and visit must both match, so a swat meant for an earlier one cannot hit its
  // successor.
  const isThere = member?.visitId === visitId && encounter?.creature.id === critterId && isNear(player);
  if (!encounter || !isThere) throw new Refusal("INVALID_STATE", SWAT_REFUSALS.unavailable);
  const tool = player.record.bag.equipment.mainhand?.itemId;
  const swatted = swatAtDen(encounter, guestOf(player), randomUUID(), Date.now(), tool);
  if (!swatted.ok) throw new Refusal("INVALID_STATE", SWAT_REFUSALS[swatted.reason]);
  // The creature is still there, so nothing is paid yet.
  if (!swatted.impact.defeated) return {};
  return settle(world, player, driveOff(world.goodsOf(player), encounter.creature.species));
}

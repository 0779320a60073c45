/*
 * Keeps each player's membership on their own record, so that a player belongs to one hall at most
 * and the neighbours of a hall are found by searching the records. The guards throw a Refusal, and
 * the commands call them before they change anything. A change goes through the function that
 * writes the record and informs that player, after which the connected neighbours are told to read
 * again. When an account is deleted, its halls and lookouts pass to somebody else who has a part
 * in them.
 */
import { withinCommunityHallReach } from "@brindova/rules/game/beside";
import { Refusal } from "../../refusal";
import { isOutside, type LivePlayer } from "../../world/players";
import type { PlacedStructure, PlayerRecord } from "../../world/records";
import type { World } from "../../world/World";
import { passParts } from "../building/boundMaterials";
import { creditsOf } from "../credits/works";

/** Who belongs to which Community Hall. */

declare module "../../world/records" {
  // Adds the field to the shared record type from here, so the type of the records themselves
  // needs no knowledge of halls.
  interface PlayerRecord {
    /** Missing for whoever belongs to no hall. */
    neighbourhood?: { hallId: string /** Reads and writes text there. */; text: boolean };
  }
}

/** A hall that stands. */
export function hallWith(world: World, hallId: string): PlacedStructure {
  const hall = world.structure(hallId);
  // A hall still being built is refused just like one that doesn't exist.
  if (!hall?.communityHall || !hall.complete) {
    throw new Refusal("NOT_FOUND", "That Community Hall is gone.", 404);
  }
  return hall;
}

export function isAtHall(player: LivePlayer, hall: PlacedStructure): boolean {
  return isOutside(player) && withinCommunityHallReach(player.record.position, hall);
}

export function requireAtHall(player: LivePlayer, hall: PlacedStructure): void {
  if (!isAtHall(player, hall)) throw new Refusal("OUT_OF_REACH", "Walk up to the Community Hall.");
}

export function isNeighbour({ record }: LivePlayer, hallId: string): boolean {
  return record.neighbourhood?.hallId === hallId;
}

export function requireNeighbour(player: LivePlayer, hallId: string): void {
  if (!isNeighbour(player, hallId)) throw new Refusal("FORBIDDEN", "Join this neighbourhood first.", 403);
}

export function neighboursOf({ record }: World, hallId: string): PlayerRecord[] {
  // This reads the records and not the connected players, so neighbours who are away are counted
  // as well.
  return Object.values(record.players).filter(({ neighbourhood }) => neighbourhood?.hallId === hallId);
}

/** What players have built together stays theirs when the account is deleted that planned it. */
export function passOn(world: World, accountId: string): void {
  for (const building of world.ownedBy(accountId)) {
    const { communityHall, lookout } = building;
    // Other buildings of the account are left alone here. A lookout counts only if it names a
    // hall.
    if (!communityHall && !lookout?.hallId) continue;
    // A Walk may have outlived its Hall.
    const hall = world.structure(lookout?.hallId ?? "") ?? building;
    // For a hall itself this owner is the very account being deleted, and the filter below drops
    // it. For a lookout it can be somebody else, who then comes after the neighbours as an heir.
    const { [hall.ownerId]: owner } = world.record.players;
    const isOther = (one?: PlayerRecord) => one && one.accountId !== accountId;
    const heirs = [...neighboursOf(world, hall.id), owner].filter(isOther);
    // Before it is expanded, a Hall has no neighbours.
    const heir =
      heirs.find((one) => world.players.has(one.accountId)) ??
      heirs[0] ??
      buildersOf(world, building).find(isOther);
    // With nobody to take it over, the building keeps its owner as far as this function goes.
    if (!heir) continue;
    // The parts are passed on while the building still names its old owner; the owner changes only
    // afterwards.
    passParts(world, building, heir.accountId);
    world.rebuild(building, { ownerId: heir.accountId });
  }
}

/** Those who fitted it. Who made its parts may only have sold them. */
function buildersOf({ record }: World, building: PlacedStructure): PlayerRecord[] {
  // A fitter whose record no longer exists yields an empty list and so drops out.
  const fitters = creditsOf(building).filter(({ kind }) => kind === "installer");
  return fitters.flatMap(({ accountId }) => record.players[accountId] ?? []);
}

/** Lets the neighbours who are here read again. */
export function tellNeighbours(world: World, hallId: string): void {
  world.changed();
  for (const { accountId } of neighboursOf(world, hallId)) {
    world.players.get(accountId)?.send({ type: "hall_changed" });
  }
}

/**
 * Joining the same hall again ends quietly before the other checks, so it neither needs the player
 * to be near nor resets their choice about text. Moving from another hall is refused until they
 * have left it.
 */
export function enrol(world: World, player: LivePlayer, hallId: string): void {
  const hall = hallWith(world, hallId);
  if (isNeighbour(player, hallId)) return;
  if (player.record.neighbourhood) {
    throw new Refusal("INVALID_STATE", "Leave your current neighbourhood first.");
  }
  if (hall.communityHall?.tier !== 2)
    throw new Refusal("REQUIREMENTS", "This Hall has to be expanded first.");
  requireAtHall(player, hall);
  // Text starts switched off. The move comes before the neighbours are told, so the newcomer is
  // told as well.
  move(world, player, { hallId, text: false });
  tellNeighbours(world, hallId);
}

export function setText(world: World, player: LivePlayer, hallId: string, text: boolean): void {
  requireNeighbour(player, hallId);
  move(world, player, { hallId, text });
  tellNeighbours(world, hallId);
}

/**
 * Replaces the whole membership, so a caller must pass the hall along even if only the text
 * setting changes. It informs this player alone; telling the others is left to the caller.
 */
export function move(world: World, player: LivePlayer, neighbourhood: PlayerRecord["neighbourhood"]): void {
  player.record.neighbourhood = neighbourhood;
  world.changed();
  player.send({ type: "hall_access_changed" });
}

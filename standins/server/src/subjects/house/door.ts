/*
 * Lets players through the doors of houses and lets owners pause or resume visits. Entry is tested
 * for a finished house, then for distance, then for what closedTo says, and each failed test
 * throws, so goIn runs only when all have passed. goIn and standInside test nothing themselves, so
 * their callers must have settled the question. Pausing flips visitsPaused on the owner's record,
 * which closedTo reads at the next attempt.
 */
import { CABIN_INTERIOR_LAYOUT } from "@brindova/content/interiors";
import { structureDoor } from "@brindova/rules/game/collision";
import { planeDistance } from "@brindova/rules/game/tiles";
import { Refusal } from "../../refusal";
import { arriveInside, comeOut, doorstepOf } from "../../world/aside";
import { isOutside, type LivePlayer } from "../../world/players";
import type { PlacedStructure, PlayerRecord } from "../../world/records";
import type { Use } from "../../world/subject";
import type { World } from "../../world/World";
import { houseAround } from "../floors/home";
import { closedTo } from "./visitors";

const REACH = 80;

export const enterHouse: Use = (world, player, houseId) => {
  const house = world.structure(houseId);
  if (house?.templateId !== "CABIN" || !house.complete) {
    throw new Refusal("FORBIDDEN", "That door is closed to you.", 403);
  }
  // A distance of exactly 80 still counts as at the door; 81 is refused.
  if (!isOutside(player) || planeDistance(structureDoor(house).door, player.record.position) > REACH) {
    throw new Refusal("OUT_OF_REACH", "Walk up to the door.");
  }
  const reason = closedTo(world, player, house);
  if (reason) throw new Refusal("FORBIDDEN", reason, 403);
  goIn(world, player, house);
  return {};
};

/** Afterwards one comes out at the door, wherever one came from. */
export function goIn(world: World, player: LivePlayer, house: PlacedStructure): void {
  player.record.outside = doorstepOf(world, house);
  // The homeId is the owner's, whoever walks in, so a guest is not placed in their own home.
  const { homeId } = world.record.players[house.ownerId];
  standInside(world, player, { homeId, structureId: house.id, buildingTemplate: "CABIN" });
}

/**
 * What differs from house to house. The rest is filled in by standInside and is the same for each.
 */
type Inside = Omit<NonNullable<PlayerRecord["surface"]>, "kind" | "floor" | "x" | "y">;

/** Behind the door of any house. */
export function standInside(world: World, player: LivePlayer, inside: Inside): void {
  const { entrance } = CABIN_INTERIOR_LAYOUT;
  arriveInside(world, player, { ...inside, kind: "cabin", floor: 0, ...entrance }, entrance);
}

export const leaveHouse: Use = (world, player) => {
  const { record } = player;
  if (!record.surface) throw new Refusal("INVALID_STATE", "You are outside.");
  if (record.surface.floor !== 0) throw new Refusal("OUT_OF_REACH", "The door is on the ground floor.");
  comeOut(world, player);
  return {};
};

/** The owner opens the house to visitors, or closes it for a while. */
export const pauseVisits: Use = (world, player) => {
  const { record } = player;
  const house = houseAround(world, player);
  // Outdoors there is no house, and undefined never equals an account id, so that is refused here
  // too.
  if (house?.ownerId !== player.account.id) {
    throw new Refusal("FORBIDDEN", "Only the owner decides about visits.", 403);
  }
  record.visitsPaused = !record.visitsPaused;
  record.stateVersion++;
  world.changed();
  return { message: record.visitsPaused ? "Visits are paused." : "Visitors may come again." };
};

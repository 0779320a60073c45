import { CABIN_INTERIOR_LAYOUT } from "@brindova/content/interiors";
import { structureDoor } from "@brindova/rules/game/collision";
import { planeDistance } from "@brindova/rules/game/tiles";
import { Refusal } from "../../refusal";
import { isOutside, relocate } from "../../world/players";
import { houseAround } from "../floors/home";
import type { Use } from "../subject";
import { mayEnter } from "./visitors";

const REACH = 80;

export const enterHouse: Use = (world, player, houseId) => {
  const { record } = player;
  const house = world.structure(houseId);
  if (house?.templateId !== "CABIN" || !house.complete || !mayEnter(world, player, house)) {
    throw new Refusal("FORBIDDEN", "That door is closed to you.", 403);
  }
  if (!isOutside(player) || planeDistance(structureDoor(house).door, record.position) > REACH) {
    throw new Refusal("OUT_OF_REACH", "Walk up to the door.");
  }
  record.outside = record.position;
  const { entrance } = CABIN_INTERIOR_LAYOUT;
  const { homeId } = world.record.players[house.ownerId];
  const surface = { kind: "cabin", homeId, floor: 0, ...entrance } as const;
  relocate(player, entrance, { ...surface, structureId: house.id, buildingTemplate: "CABIN" });
  return {};
};

export const leaveHouse: Use = (_world, player) => {
  const { record } = player;
  if (!record.surface) throw new Refusal("INVALID_STATE", "You are outside.");
  if (record.surface.floor !== 0) throw new Refusal("OUT_OF_REACH", "The door is on the ground floor.");
  relocate(player, record.outside ?? record.position);
  return {};
};

/** The owner opens the house to visitors, or closes it for a while. */
export const pauseVisits: Use = (world, player) => {
  const { record } = player;
  const house = houseAround(world, player);
  if (house?.ownerId !== player.account.id) {
    throw new Refusal("FORBIDDEN", "Only the owner decides about visits.", 403);
  }
  record.visitsPaused = !record.visitsPaused;
  record.stateVersion++;
  world.changed();
  return { message: record.visitsPaused ? "Visits are paused." : "Visitors may come again." };
};

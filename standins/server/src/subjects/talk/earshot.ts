import { NEARBY_CHAT_RANGE } from "@brindova/protocol/constants";
import { planeDistance } from "@brindova/rules/game/tiles";
import { areApart } from "../../world/blocks";
import { areTogether, type LivePlayer } from "../../world/players";
import type { World } from "../../world/World";

/** Near enough, with no wall, no ceiling and no block between. */
export function canHear(listener: LivePlayer, speaker: LivePlayer): boolean {
  const distance = planeDistance(listener.record.position, speaker.record.position);
  const isNear = areTogether(listener, speaker) && distance <= NEARBY_CHAT_RANGE;
  const isOnOneFloor = listener.record.surface?.floor === speaker.record.surface?.floor;
  return isNear && isOnOneFloor && !areApart(listener.record, speaker.record);
}

export function peopleNear(world: World, player: LivePlayer): LivePlayer[] {
  return [...world.players.values()].filter((other) => other !== player && canHear(other, player));
}

/** The others who read what a player writes: those near who have turned the chat on as well. */
export function readersOf(world: World, writer: LivePlayer): LivePlayer[] {
  return peopleNear(world, writer).filter(({ account }) => account.nearbyChat);
}

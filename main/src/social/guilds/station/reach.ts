/*
 * Narrows loose data to a known station of a house, and decides from the game state whether the
 * player is near enough to use it. The result of the first function is what the second one takes;
 * the second finds the station among the current targets and measures the distance to it.
 */
import {
  GUILD_COURTYARD_REACH,
  GUILD_STATION_REACH,
  GUILD_STATIONS,
  type GuildStationId,
} from "@brindova/content/guilds";
import type { GameState } from "@brindova/protocol/gameState";
import { planeDistance } from "@brindova/rules/game/tiles";

/** A station of a Chapterhouse, as the server names it when somebody uses it. */
export interface ChosenStation {
  structure_id: string;
  station: GuildStationId;
}

export function chosenStation(
  data: Partial<Record<string, unknown>> | null | undefined,
): ChosenStation | null {
  const { structure_id, station } = data ?? {};
  // `find` returns the id with its own type, so no cast is needed. An unknown name such as "attic"
  // gives null.
  const known = GUILD_STATIONS.find((id) => id === station);
  return known && typeof structure_id === "string" ? { structure_id, station: known } : null;
}

export function isAtGuildStation(
  { you, targets }: GameState,
  { structure_id, station }: ChosenStation,
): boolean {
  const { surface, worldLocation } = you;
  // The waygate is measured outdoors by `worldLocation`, the other stations indoors by `surface`.
  // Somebody inside is therefore never at the waygate, however near its courtyard lies.
  const isOutdoors = station === "waygate";
  const id = isOutdoors ? `guild-courtyard:${structure_id}` : `guild-station:${structure_id}:${station}`;
  const target = targets.find((one) => one.id === id);
  if (!target) return false;
  if (isOutdoors) {
    return (
      !surface && worldLocation !== undefined && planeDistance(worldLocation, target) <= GUILD_COURTYARD_REACH
    );
  }
  // Without a `surface` the first comparison fails, and no distance is measured. The house is
  // compared too, as positions in two houses may be alike.
  return surface?.structureId === structure_id && planeDistance(surface, target) <= GUILD_STATION_REACH;
}

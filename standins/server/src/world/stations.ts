import { hasMachines } from "@brindova/content/machines";
import { USUAL_REACH } from "@brindova/content/usables";
import type { Point } from "@brindova/content/world-geography/units";
import { siteCenter } from "@brindova/rules/play/sites";
import { Refusal } from "../refusal";
import type { LivePlayer } from "./players";
import { requireReach } from "./reach";
import type { PlacedStructure } from "./records";
import { isPublic, type World } from "./World";

/** Finished buildings in which something is done. */

/** Crafting pavilions serve everybody, whoever built them. */
export function isFreeFor(structure: PlacedStructure, accountId: string): boolean {
  return isPublic(structure) || structure.ownerId === accountId || hasMachines(structure.templateId);
}

/** The finished station that somebody uses, if it is one of these and near. */
export function stationAt(
  world: World,
  player: LivePlayer,
  id: string,
  templates: readonly string[],
  placeIn: (station: PlacedStructure) => Point = siteCenter,
): PlacedStructure {
  const structure = world.structure(id);
  const station = structure?.complete && templates.includes(structure.templateId) ? structure : undefined;
  requireReach(player, station && placeIn(station), USUAL_REACH, "Walk closer to use that.");
  return station!;
}

/** The same, for stations that are only for their owners, or public. */
export function ownStationAt(...asked: Parameters<typeof stationAt>): PlacedStructure {
  const [, player] = asked;
  const station = stationAt(...asked);
  if (isFreeFor(station, player.account.id)) return station;
  throw new Refusal("FORBIDDEN", "That belongs to somebody else.", 403);
}

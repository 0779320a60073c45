import { type UsableId, usableOf } from "@brindova/content/usables";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameTarget } from "@brindova/protocol/gameState";
import { planeDistance } from "@brindova/rules/game/tiles";
import { guarded } from "./guarded";
import { hearthFor } from "./guild";
import type { LivePlayer } from "./players";
import type { World } from "./World";

/**
 * The things around a player that can be used, by the ids with which they are used. What tells how one gets there is
 * seen from everywhere.
 */

const MOST_TARGETS = 96;
/** From how far one is told what can be used, in world units. */
export const SIGHT = 900;

export function targetsFor(world: World, player: LivePlayer): GameTarget[] {
  const { subjects } = world.offers;
  const { position, surface, room } = player.record;
  if (room) {
    return subjects
      .flatMap(({ afield }) => guarded("Targets", () => afield?.(world, player)) ?? [])
      .slice(0, MOST_TARGETS);
  }
  if (surface) {
    return subjects
      .flatMap(({ indoors }) => guarded("Targets", () => indoors?.(world, player)) ?? [])
      .slice(0, MOST_TARGETS);
  }
  const sight = SIGHT * hearthFor(world.record, player.record).awareness;
  const seen = subjects
    .flatMap(({ around }) => guarded("Targets", () => around?.(world, player)) ?? [])
    .map((entry) => ({ entry, distance: planeDistance(entry, position) }))
    .filter(({ entry, distance }) => distance <= sight || entry.navigation)
    .sort((a, b) => a.distance - b.distance)
    .map(({ entry }) => entry);
  // However much there is in a village, its people find their boats and building sites.
  const isWay = ({ navigation }: GameTarget) => navigation === "walk";
  let others = MOST_TARGETS - seen.filter(isWay).length;
  return seen.filter((entry) => isWay(entry) || others-- > 0).slice(0, MOST_TARGETS);
}

/** What using it does, its kind says. */
export function target(id: UsableId, label: string, { x, y }: Readonly<Point>): GameTarget {
  return { id, label, x, y, action: usableOf(id)?.action ?? "" };
}

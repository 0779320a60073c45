import type { SpecializationId } from "@brindova/content/specializations";
import type { Flotilla } from "@brindova/protocol/gameState";
import { resolveSpecializationHarmony, type SpecializationHarmony } from "@brindova/rules/specializations";
import type { LivePlayer } from "./players";
import type { PlayerRecord } from "./records";
import type { World } from "./World";

/** Who is in a crew with whom. */

declare module "./records" {
  interface WorldRecord {
    /** Those of several players, and those opened to others, by their ids. Everybody else is alone in their own. */
    crews: Record<string, Crew>;
  }
}

export interface Crew {
  captainId: string;
  /** In the order in which they came. */
  members: { accountId: string; joined: number }[];
  group?: GroupRecord;
}

/** What the leader has settled for all. An active one lasts while a single member is left. */
export type GroupRecord = Omit<NonNullable<Flotilla["group"]>, "joinRequests"> & {
  /** Who asked to join, and when. */
  requests: { accountId: string; requestedAt: number }[];
};

export function crewOf(world: World, { crewId, accountId }: PlayerRecord): Crew {
  return world.record.crews[crewId] ?? { captainId: accountId, members: [{ accountId, joined: 0 }] };
}

/** The accounts of those who are in a crew with the player, and the player's own. */
export function crewmatesOf(world: World, { record }: LivePlayer): Set<string> {
  return new Set(crewOf(world, record).members.map(({ accountId }) => accountId));
}

/** The others of a player's crew who play now. */
export function matesOf(world: World, player: LivePlayer): LivePlayer[] {
  const mates = [...crewmatesOf(world, player)].flatMap((accountId) => world.players.get(accountId) ?? []);
  return mates.filter((mate) => mate !== player);
}

/** The specializations of all in a player's crew who play now: different ones help each other. */
export function teamOf(world: World, record: PlayerRecord): SpecializationId[] {
  return crewOf(world, record).members.flatMap(
    ({ accountId }) => world.players.get(accountId)?.account.specialization ?? [],
  );
}

/** What they add up to; nothing for whoever is alone. */
export function harmonyOf(world: World, record: PlayerRecord): SpecializationHarmony | undefined {
  const team = teamOf(world, record);
  return team.length > 1 ? resolveSpecializationHarmony(team) : undefined;
}

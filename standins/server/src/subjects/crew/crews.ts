import { randomUUID } from "node:crypto";
import type { CrewMember, Flotilla } from "@brindova/protocol/gameState";
import { Refusal } from "../../refusal";
import { type LivePlayer, outdoorPoint } from "../../world/players";
import type { PlayerRecord } from "../../world/records";
import type { World } from "../../world/World";

declare module "../../world/records" {
  interface WorldRecord {
    /** Those of several players, by their ids. Everybody else is alone in a crew of their own. */
    crews: Record<string, Crew>;
  }
}

export interface Crew {
  captainId: string;
  /** In the order in which they came. */
  members: { accountId: string; joined: number }[];
}

export const MOST_MEMBERS = 16;

export function crewOf(world: World, { crewId, accountId }: PlayerRecord): Crew {
  return world.record.crews[crewId] ?? { captainId: accountId, members: [{ accountId, joined: 0 }] };
}

/** The accounts of those who are in a crew with the player, and the player's own. */
export function crewmatesOf(world: World, { record }: LivePlayer): Set<string> {
  return new Set(crewOf(world, record).members.map(({ accountId }) => accountId));
}

export function joinCrew(world: World, player: LivePlayer, captain: LivePlayer): void {
  const { crewId } = captain.record;
  const crew = crewOf(world, captain.record);
  if (crew.members.length >= MOST_MEMBERS) throw new Refusal("INVALID_STATE", "That Group is full.");
  leaveCrew(world, player.record);
  const members = [...crew.members, { accountId: player.account.id, joined: Date.now() }];
  world.record.crews = { ...world.record.crews, [crewId]: { ...crew, members } };
  player.record.crewId = crewId;
  world.changed();
}

/** Whoever leaves is alone again. The eldest of those who stay leads on, if possible one who is here. */
export function leaveCrew(world: World, record: PlayerRecord): void {
  const { crewId, accountId } = record;
  const { [crewId]: crew, ...others } = world.record.crews;
  if (!crew) return;
  record.crewId = randomUUID();
  const members = crew.members.filter((member) => member.accountId !== accountId);
  const isLed = members.some((member) => member.accountId === crew.captainId);
  const heir = members.find((member) => world.players.has(member.accountId)) ?? members[0];
  const captainId = isLed ? crew.captainId : heir?.accountId;
  world.record.crews = members.length > 1 ? { ...others, [crewId]: { captainId, members } } : others;
  world.changed();
}

/** What a player is told of a crew. */
export function flotillaOf(world: World, player: LivePlayer): Flotilla {
  const { record, room } = player;
  const crew = crewOf(world, record);
  return {
    ...{ id: record.crewId, roomId: room, version: 0, captainId: crew.captainId, destination: "HARBOUR" },
    members: crew.members.flatMap(({ accountId, joined }) => memberOf(world, accountId, joined) ?? []),
    ...(record.room ? record.position : outdoorPoint(player)),
  };
}

function memberOf(world: World, accountId: string, joined: number): CrewMember | undefined {
  const { account } = world.players.get(accountId) ?? world.playerWith(accountId) ?? {};
  if (!account) return undefined;
  const { username, affinity, specialization, characterName, createdAt } = account;
  const person = { accountId, username, characterName, affinity, specialization };
  return { ...person, joined: joined || createdAt, connected: world.players.has(accountId) };
}

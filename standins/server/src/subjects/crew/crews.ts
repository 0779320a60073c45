import { randomUUID } from "node:crypto";
import type { CrewMember, Flotilla } from "@brindova/protocol/gameState";
import { Refusal } from "../../refusal";
import { areApart } from "../../world/blocks";
import { type Crew, crewmatesOf, crewOf, type GroupRecord } from "../../world/crew";
import { type LivePlayer, outdoorPoint, type Push } from "../../world/players";
import type { PlayerRecord } from "../../world/records";
import type { World } from "../../world/World";

const MOST_MEMBERS = 16;
/** The most requests that a page is told of. */
export const MOST_REQUESTS = 16;

export function capacityOf({ group }: Crew): number {
  return group?.maxSize ?? MOST_MEMBERS;
}

/** No way leads from the home islands to the open land. */
export function liveApart(one: PlayerRecord, other: PlayerRecord): boolean {
  return (one.island === undefined) !== (other.island === undefined);
}

/** Those of a crew whom the player can meet, and the player. */
export function companionsOf(world: World, record: PlayerRecord): PlayerRecord[] {
  const members = crewOf(world, record).members.flatMap(({ accountId }) => {
    return world.record.players[accountId] ?? [];
  });
  return members.filter((member) => !liveApart(member, record));
}

/** Who leads them on their ways: the leader of the crew, or the eldest who is here where that one lives apart. */
export function guideOf(world: World, record: PlayerRecord): PlayerRecord {
  const companions = companionsOf(world, record);
  const { captainId } = crewOf(world, record);
  const leader = companions.find(({ accountId }) => accountId === captainId);
  return leader ?? companions.find(({ accountId }) => world.players.has(accountId)) ?? record;
}

/** The crew hears its own wherever they are. Gives the accounts that do. */
export function tellCrew(world: World, player: LivePlayer, event: Push): string[] {
  return [...crewmatesOf(world, player)].filter((id) => {
    const mate = world.players.get(id);
    if (!mate || areApart(mate.record, player.record)) return false;
    mate.send(event);
    return true;
  });
}

/** The player's Group with its id, for what only its members share. Whoever is alone has none, unless they opened one. */
export function groupOf(world: World, { record }: LivePlayer): (Crew & { id: string }) | undefined {
  const crew = crewOf(world, record);
  return crew.members.length > 1 || crew.group?.active ? { ...crew, id: record.crewId } : undefined;
}

/** Whether a block stands between somebody and one of the crew. */
export function isApartFrom({ record }: World, crew: Crew, someone: PlayerRecord): boolean {
  return crew.members.some(({ accountId }) => {
    const member = record.players[accountId];
    return member !== undefined && areApart(member, someone);
  });
}

export function changeCrew(world: World, { crewId }: Pick<PlayerRecord, "crewId">, crew: Crew): void {
  world.record.crews = { ...world.record.crews, [crewId]: crew };
  world.changed();
}

export function joinCrew(world: World, player: LivePlayer, captain: LivePlayer): void {
  const { crewId } = captain.record;
  const crew = crewOf(world, captain.record);
  if (player.record.crewId === crewId) throw new Refusal("INVALID_STATE", "You are in one Group already.");
  if (crew.members.length >= capacityOf(crew)) throw new Refusal("INVALID_STATE", "That Group is full.");
  // Whoever leads it may not know that a block stands between two of them.
  if (isApartFrom(world, crew, player.record))
    throw new Refusal("NOT_FOUND", "That Group is not open any more.");
  leaveCrew(world, player.record);
  for (const { account } of [player, captain]) forgetRequests(world, account.id);
  const members = [...crew.members, { accountId: player.account.id, joined: Date.now() }];
  changeCrew(world, { crewId }, { ...crewOf(world, captain.record), members });
  player.record.crewId = crewId;
}

/** Whoever has found company asks nobody else any more. */
export function forgetRequests({ record }: World, accountId: string): void {
  for (const { group } of Object.values(record.crews)) {
    if (group) group.requests = group.requests.filter((request) => request.accountId !== accountId);
  }
}

/** Everybody is alone again. */
export function endCrew(world: World, { crewId }: PlayerRecord): void {
  for (const { accountId } of world.record.crews[crewId]?.members ?? []) {
    const member = world.record.players[accountId];
    if (member) member.crewId = randomUUID();
  }
  const { [crewId]: _, ...others } = world.record.crews;
  world.record.crews = others;
  world.changed();
}

/** Whoever leaves is alone again. The eldest of those who stay leads on, if possible one who is here. */
export function leaveCrew(world: World, record: PlayerRecord): void {
  const { crewId, accountId } = record;
  const { [crewId]: crew, ...otherCrews } = world.record.crews;
  if (!crew) return;
  record.crewId = randomUUID();
  const members = crew.members.filter((member) => member.accountId !== accountId);
  const isLed = members.some((member) => member.accountId === crew.captainId);
  const heir = members.find((member) => world.players.has(member.accountId)) ?? members[0];
  const captainId = isLed ? crew.captainId : heir?.accountId;
  const lasts = members.length > 1 || (members.length === 1 && crew.group?.active);
  world.record.crews = lasts ? { ...otherCrews, [crewId]: { ...crew, captainId, members } } : otherCrews;
  const others = members.flatMap((member) => world.record.players[member.accountId] ?? []);
  for (const { parted } of world.offers.subjects) parted?.(world, record, others);
  world.changed();
}

/** What somebody is told of a player's crew. */
export function flotillaOf(world: World, player: LivePlayer, viewerId: string): Flotilla {
  const { record, room } = player;
  const crew = crewOf(world, record);
  const guide = guideOf(world, record);
  const islands = guide.island;
  const place = islands ? islands.sea : record.room ? record.position : outdoorPoint(player);
  const isMember = crew.members.some(({ accountId }) => accountId === viewerId);
  return {
    id: record.crewId,
    roomId: room,
    version: 0,
    captainId: guide.accountId,
    destination: "HARBOUR",
    members: crew.members.flatMap(({ accountId, joined }) => memberOf(world, accountId, joined) ?? []),
    // Whoever is only invited need not know where they are.
    ...(isMember ? place : { x: 0, y: 0 }),
    ...(isMember && islands?.shoreDock && { shoreDock: islands.shoreDock }),
    ...(crew.group && { group: groupFor(world, crew, crew.group, viewerId) }),
  };
}

/** Only members know where it goes, and only its leader who asks to join. */
function groupFor(world: World, crew: Crew, group: GroupRecord, viewerId: string): Flotilla["group"] {
  const { requests, waypoint, ...open } = group;
  const isMember = crew.members.some(({ accountId }) => accountId === viewerId);
  if (!isMember) return open;
  return {
    ...open,
    ...(waypoint && { waypoint }),
    ...(crew.captainId === viewerId && {
      joinRequests: askersOf(world, crew, requests).slice(0, MOST_REQUESTS),
    }),
  };
}

/** Without those whom a block keeps apart from the crew: they take nobody's place. */
export function askersOf(world: World, crew: Crew, requests: GroupRecord["requests"]) {
  return requests.flatMap(({ accountId, requestedAt }) => {
    const asker = world.playerWith(accountId);
    if (!asker || isApartFrom(world, crew, asker.record)) return [];
    const { username, characterName } = asker.account;
    return { accountId, username, characterName, requestedAt };
  });
}

function memberOf(world: World, accountId: string, joined: number): CrewMember | undefined {
  const { account } = world.playerWith(accountId) ?? {};
  if (!account) return undefined;
  const { username, affinity, specialization, characterName, createdAt } = account;
  const person = { accountId, username, characterName, affinity, specialization };
  return { ...person, joined: joined || createdAt, connected: world.players.has(accountId) };
}

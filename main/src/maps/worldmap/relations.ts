/*
 * Describes the explorers, cities and buildings of the map and decides what each is to the player.
 * The player's ids and group are gathered once into relations; the role of an explorer or a house
 * is then read from them, and the layers decide by role who is shown.
 */
import type { Point } from "@brindova/content/world-geography/units";
import type { WorldLandmark } from "@brindova/protocol/worldLists";

/** Who and what is on the map, and what they are to the player. */

export interface MapPeer extends Point {
  id: string;
  name?: string;
  username?: string;
  guildId?: string;
  guildTag?: string;
  level?: number;
  regionId?: string;
  /** In the player's group. */
  inWing?: boolean;
  canVisit?: boolean;
  isGroupLeader?: boolean;
  isFriend?: boolean;
}

export interface MapCity extends Point {
  id: string;
  name: string;
  era: number;
  eraName: string;
  citizenCount: number;
}

export interface MapStructure extends Point {
  templateId: string;
  /** Missing where nobody else builds. */
  ownerId?: string;
}

export interface MapRelations {
  playerId?: string;
  playerGuildId?: string;
  playerGuildTag?: string;
  groupMemberIds: ReadonlySet<string>;
}

export type PeerRole = "other" | "friend" | "guild" | "group" | "leader";
export type HouseRelation = "self" | "guild" | "other";

/** Higher ones are drawn on top. */
export const MAP_ROLE_ORDER = Object.freeze({ other: 0, friend: 1, guild: 2, group: 3, leader: 4, self: 5 });

export function mapRelations(
  { playerId, playerGuildId, playerGuildTag }: Omit<MapRelations, "groupMemberIds">,
  peers: readonly MapPeer[],
): MapRelations {
  // A leader counts as a member even when not marked as in the group.
  const members = peers.filter(({ inWing, isGroupLeader }) => inWing || isGroupLeader).map(({ id }) => id);
  // The player's own id belongs to the group as soon as it is known.
  const groupMemberIds = new Set(playerId ? [playerId, ...members] : members);
  return { playerId, playerGuildId, playerGuildTag, groupMemberIds };
}

export function peerMapRole(peer: MapPeer, relations: MapRelations): PeerRole {
  // The first match wins, so a friend who is also in the guild has the role "guild", and one in
  // the group has "group".
  if (peer.isGroupLeader) return "leader";
  if (peer.inWing || relations.groupMemberIds.has(peer.id)) return "group";
  if (isOwnGuild(peer, relations)) return "guild";
  return peer.isFriend ? "friend" : "other";
}

export function houseRelation(
  landmark: Pick<WorldLandmark, "ownerId" | "guildId" | "guildTag">,
  relations: MapRelations,
): HouseRelation {
  // Without the check for an id, a house with no owner would seem to belong to a player whose id
  // is unknown.
  if (relations.playerId && relations.playerId === landmark.ownerId) return "self";
  return isOwnGuild(landmark, relations) ? "guild" : "other";
}

export function isOwnHouse({ templateId, ownerId }: MapStructure, { playerId }: MapRelations): boolean {
  // Unlike in houseRelation, two missing ids match here: a cabin without an owner is the player's
  // own while the player has no id either.
  return templateId === "CABIN" && ownerId === playerId;
}

/** The tag counts only while the guild's id is not known. */
function isOwnGuild(
  { guildId, guildTag }: { guildId?: string; guildTag?: string },
  { playerGuildId, playerGuildTag }: MapRelations,
): boolean {
  // Once the id is known, a peer that brings only a matching tag is not counted. Boolean keeps two
  // missing tags from passing as the same guild.
  return playerGuildId ? guildId === playerGuildId : Boolean(playerGuildTag) && guildTag === playerGuildTag;
}

/** What the player wants to see. */
export interface MapLayers {
  group: boolean;
  guild: boolean;
  homes: boolean;
  waygates: boolean;
  others: boolean;
}

export function isPeerShown(role: PeerRole, layers: MapLayers): boolean {
  if (role === "leader" || role === "group") return layers.group;
  // Friends have no layer of their own and are hidden together with the others.
  return role === "guild" ? layers.guild : layers.others;
}

export function tagged(tag: string | undefined, name: string): string {
  // The tag "REED" and the name "Tove" give "[REED] Tove"; without a tag the name stays bare.
  return tag ? `[${tag}] ${name}` : name;
}

export interface RegionCount {
  group: number;
  guild: number;
}

import { REGION_PROGRESSION } from "@brindova/content/region-progression";
import { regionAt } from "@brindova/content/world-geography/coast";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { NEARBY_CHAT_RANGE } from "@brindova/protocol/constants";
import type { Flotilla, GameState } from "@brindova/protocol/gameState";
import type { PlayerEntity, Snapshot } from "@brindova/protocol/messages";
import type { OnlineExplorer } from "@brindova/protocol/worldLists";
import { toldHere } from "../../i18n/told";
import { type Bearing, bearingTo } from "../../maps/compass";
import { personId } from "../../scene/personId";
import { isInOpenWorld } from "../../scene/whereabouts";
import { ownCrew, ownEntity } from "../scene/place";
import type { ShellState } from "./store";

/** Who and what else there is, as lists for screens and maps. */

export interface ExplorerRosterEntry extends Point {
  accountId: string;
  username: string;
  characterName: string;
  guildId?: string;
  guildTag?: string;
  specialization?: string;
  level?: number;
  regionId: string;
  regionTitle: string;
  /** In the player's crew. */
  inWing: boolean;
  inInterior: boolean;
  canVisit: boolean;
  /** Near enough to be waved to. */
  canSignal: boolean;
  isFriend: boolean;
  distanceTiles: number;
  direction: Bearing;
}

/** More than the player alone, or opened to others. */
export function isCrewActive(crew: Flotilla | undefined): crew is Flotilla {
  return crew !== undefined && (crew.members.length > 1 || Boolean(crew.group?.active));
}

/** The nearest first. Without the list of everybody online, only those in sight. */
export function explorerRoster(snapshot: Snapshot, friends: ReadonlySet<string>): ExplorerRosterEntry[] {
  const self = ownEntity(snapshot);
  if (!self) return [];
  const { game, entities, you_id } = snapshot;
  const crewIds = new Set(ownCrew(game)?.members.map(({ accountId }) => accountId));
  const entry = (entity: PlayerEntity | undefined, explorer: OnlineExplorer | undefined) =>
    rosterEntry(self, entity, explorer, crewIds, friends);
  const { onlineExplorers: explorers = [] } = game;
  // On land an empty list means nobody: whoever a block hides is still among the entities.
  const isListed = explorers.length > 0 || (game.onlineExplorers && isInOpenWorld(game));
  const people = isListed
    ? explorers
        .filter(({ accountId }) => accountId !== you_id)
        .map((explorer) =>
          entry(
            entities.find(({ id }) => id === explorer.accountId),
            explorer,
          ),
        )
    : entities.filter(({ id }) => id !== you_id).map((entity) => entry(entity, undefined));
  return people.flatMap((person) => person ?? []).sort((a, b) => a.distanceTiles - b.distanceTiles);
}

function rosterEntry(
  self: PlayerEntity,
  entity: PlayerEntity | undefined,
  explorer: OnlineExplorer | undefined,
  crewIds: ReadonlySet<string>,
  friends: ReadonlySet<string>,
): ExplorerRosterEntry | null {
  const place = entity ?? explorer;
  if (!place) return null;
  const accountId = explorer?.accountId ?? entity?.id ?? "";
  const username = explorer?.username ?? entity?.username ?? "";
  const dx = place.x - self.x;
  const dy = place.y - self.y;
  const distance = Math.hypot(dx, dy);
  const regionId = explorer?.regionId ?? regionAt(place.x, place.y);
  return {
    accountId,
    username,
    characterName: explorer?.characterName || entity?.character_name || username,
    guildId: explorer?.guildId,
    guildTag: explorer?.guildTag ?? entity?.guild_tag,
    specialization: explorer?.specialization,
    level: explorer?.level,
    regionId,
    regionTitle: toldHere(regionTitle(regionId)),
    inWing: explorer?.inWing || crewIds.has(accountId),
    inInterior: explorer?.inInterior ?? entity?.in_interior ?? false,
    canVisit: explorer?.canVisit ?? false,
    canSignal: entity !== undefined && isInEarshot(self, entity),
    isFriend: friends.has(accountId),
    x: place.x,
    y: place.y,
    distanceTiles: Math.max(1, Math.round(distance / TILE_SIZE)),
    direction: bearingTo(dx, dy),
  };
}

/** Whoever is in the same place with the player is among the entities; those behind a wall are not. */
function isInEarshot(self: Readonly<Point>, other: Readonly<Point>): boolean {
  return Math.hypot(other.x - self.x, other.y - self.y) <= NEARBY_CHAT_RANGE;
}

/** Those who would hear the player, if they turned the chat on. */
export function listenersOf(snapshot: Snapshot | null): PlayerEntity[] {
  const self = snapshot && ownEntity(snapshot);
  return self ? snapshot.entities.filter((other) => other !== self && isInEarshot(self, other)) : [];
}

function regionTitle(id: string): string {
  return Object.hasOwn(REGION_PROGRESSION, id)
    ? REGION_PROGRESSION[id as keyof typeof REGION_PROGRESSION].coveName
    : id;
}

export type Tracking = Pick<ShellState, "selected" | "guidedTo">;

/** The chosen person is tracked, and so is the one to whom the way leads. */
export function isTracking({ selected, guidedTo }: Tracking, accountId: string): boolean {
  return [selected, guidedTo].includes(personId(accountId));
}

/** For the maps. `origin` is where the player's room lies in the world. */
export function mapPeers(
  people: ExplorerRosterEntry[],
  crew: Flotilla | undefined,
  tracking: Tracking,
  origin: Readonly<Point>,
) {
  return people.map((person) => ({
    id: person.accountId,
    x: origin.x + person.x,
    y: origin.y + person.y,
    name: person.characterName,
    username: person.username,
    guildId: person.guildId,
    guildTag: person.guildTag,
    level: person.level,
    specialization: person.specialization,
    regionId: person.regionId,
    inWing: person.inWing,
    canVisit: person.canVisit,
    isGroupLeader: person.inWing && person.accountId === crew?.captainId,
    isFriend: person.isFriend,
    isTracked: isTracking(tracking, person.accountId),
  }));
}

export interface CrewArrowMember extends Point {
  accountId: string;
  label: string;
  distanceTiles: number;
  isLeader: boolean;
  isTracked: boolean;
}

export function crewArrowMembers(
  people: ExplorerRosterEntry[],
  crew: Flotilla | undefined,
  tracking: Tracking,
): CrewArrowMember[] {
  if (!isCrewActive(crew)) return [];
  return people
    .filter(({ inWing }) => inWing)
    .map(({ accountId, characterName, x, y, distanceTiles }) => ({
      accountId,
      label: characterName,
      x,
      y,
      distanceTiles,
      isLeader: accountId === crew.captainId,
      isTracked: isTracking(tracking, accountId),
    }));
}

/** Home buildings at their corner, the others at the middle of their first tile. Unfound Waygates stay secret. */
export function mapStructures({ homes, worldStructures = [] }: GameState, origin: Readonly<Point>) {
  const atHome = homes.flatMap((home) =>
    home.structures.map(({ templateId, x, y }) => ({
      templateId,
      ownerId: home.ownerId,
      x: origin.x + home.x + x * TILE_SIZE,
      y: origin.y + home.y + y * TILE_SIZE,
    })),
  );
  const inWorld = worldStructures
    .filter(({ templateId, waygateDiscovered }) => templateId !== "WAYGATE_PORTAL" || waygateDiscovered)
    .map(({ templateId, ownerId, x, y }) => ({
      templateId,
      ownerId,
      x: x * TILE_SIZE + TILE_SIZE / 2,
      y: y * TILE_SIZE + TILE_SIZE / 2,
    }));
  return [...atHome, ...inWorld];
}

/** At sea positions count from the shore that one has left: nothing on land has its place there, only the isles. */
export function mapIsles({ targets }: GameState) {
  const isles = targets.filter(({ destination }) => destination);
  return isles.map(({ x, y }) => ({ x, y, templateId: "ISLE" }));
}

export function mapCities({ cities = [] }: GameState) {
  return cities.map(({ id, name, era, eraName, citizenCount, x, y }) => {
    return { id, name, era, eraName, citizenCount, x, y };
  });
}

export function onlineCount(snapshot: Snapshot | null): number {
  if (!snapshot) return 1;
  const { game, entities } = snapshot;
  return game.onlineExplorerCount ?? Math.max(entities.length || 1, game.onlineExplorers?.length ?? 0);
}

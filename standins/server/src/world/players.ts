import { randomUUID } from "node:crypto";
import { createDefaultSilo } from "@brindova/content/farming/silo";
import { randomSpawnPoint } from "@brindova/content/shorelines";
import { createStarterStats } from "@brindova/content/stats/record";
import type { Point } from "@brindova/content/world-geography/units";
import type { ChatEvent, FriendEvent, SignalEvent } from "@brindova/protocol/messages";
import type { ServerPush } from "@brindova/protocol/pushes";
import { planeDistance } from "@brindova/rules/game/tiles";
import { createCabinet } from "@brindova/rules/inventory/cabinet";
import { createStarterBag } from "@brindova/rules/inventory/normalize";
import { createLocomotionState, type LocomotionState } from "@brindova/rules/locomotion/state";
import type { Player as GoodsPlayer } from "@brindova/rules/play/player";
import type { Account } from "../accounts/records";
import type { PlayerRecord } from "./records";
import type { Subject } from "./subject";

/** The room in which everybody is who is nowhere else. */
export const SHARED_ROOM = "b5d52f4e-9b7c-4f0e-8a25-6d1f0c9e7a11";

export type Push = ServerPush | ChatEvent | SignalEvent | FriendEvent;

/** Somebody who is in the world now. What must outlive the visit is in the record. */
export interface LivePlayer {
  readonly account: Account;
  readonly record: PlayerRecord;
  /** Tells the player's page something at once, and nobody who is away. */
  send: (push: Push) => void;
  /** Players meet only in the same room. After a new start they are in their record's, or else in the shared one. */
  room: string;
  loco: LocomotionState;
  /** The clock of the player's steps. */
  simClockMs: number;
  sprintStaminaFrac: number;
  lastSprintAt: number;
  /** Where the last step went: east and south. */
  facing: Point;
  acknowledgedInput: number;
  /** Something that takes time, and what is done when it has passed. */
  work: TimedWork | null;
  notice: { text: string; until: number } | null;
}

export interface TimedWork {
  targetId: string;
  power: "SALVAGE" | "CONSTRUCT" | "DISMANTLE" | "Attuning" | "By hand";
  startedAt: number;
  endsAt: number;
  /** Called for every tick with the milliseconds that passed; answers whether the work is over. */
  advance(ms: number): boolean;
  /** Where the player must stay. */
  place: { x: number; y: number };
  reach: number;
  /** The structure that the player's steps must name, or the work is over. */
  held?: string;
  /** Told to whoever breaks it off, where nothing else shows that it was not done. */
  brokenOff?: string;
}

/** The search for a landing takes its time: whoever is somewhere already brings the place along. */
export function newPlayerRecord(
  account: Account,
  subjects: readonly Subject[],
  { x, y }: Point = randomSpawnPoint(),
): PlayerRecord {
  const core = {
    accountId: account.id,
    homeId: randomUUID(),
    crewId: randomUUID(),
    position: { x, y },
    surfaceEpoch: 0,
    stateVersion: 1,
    bag: createStarterBag(),
    houseStorage: createCabinet(),
    farmSilo: createDefaultSilo(),
    charStats: createStarterStats(account.specialization),
    knowledge: { learnedScrollIds: [], milestoneScrollIds: [] },
    receipts: [],
  } satisfies Partial<PlayerRecord>;
  return Object.assign(core, ...subjects.map(({ newPlayer }) => newPlayer?.(account)));
}

export function livePlayer(account: Account, record: PlayerRecord): LivePlayer {
  return {
    account,
    record,
    send: () => {},
    room: record.room ?? SHARED_ROOM,
    loco: restingLegs(),
    simClockMs: 0,
    sprintStaminaFrac: 0,
    lastSprintAt: 0,
    facing: { x: 0, y: 1 },
    acknowledgedInput: 0,
    work: null,
    notice: null,
  };
}

/** At rest in a new place. How often the page has jumped by then, its next step tells. */
export function restingLegs(): LocomotionState {
  return { ...createLocomotionState(), lastJumpSeq: -1 };
}

/** In the same room, and in the same house or both outside. */
export function areTogether(one: LivePlayer, other: LivePlayer): boolean {
  const isSameHouse = one.record.surface?.structureId === other.record.surface?.structureId;
  return one.room === other.room && isSameHouse;
}

/** Where somebody who comes does not stand in one of the others. Where all is taken, the first place has to do. */
export function freePlace(places: readonly Point[], others: readonly LivePlayer[], elbowRoom: number): Point {
  const isFree = (place: Point) =>
    others.every(({ record }) => planeDistance(record.position, place) >= elbowRoom);
  return places.find(isFree) ?? places[0];
}

/** On land: neither in a house, nor at sea or in a place of its own. */
export function isOutside({ record }: LivePlayer): boolean {
  return !record.surface && !record.room;
}

/** Where the player is on the map, also while inside a house or on a voyage. */
export function outdoorPoint({ record }: LivePlayer): Point {
  return record.surface || record.room ? (record.outside ?? record.position) : record.position;
}

/** Takes somebody to a place off the map, to meet those who are in the same room. */
export function takeAfield(player: LivePlayer, room: string, place: Point): void {
  const { record } = player;
  if (!record.room) record.outside = outdoorPoint(player);
  record.room = room;
  player.room = room;
  relocate(player, place);
}

/** Back to where the player left the land. */
export function takeAshore(player: LivePlayer): void {
  const { record } = player;
  record.room = undefined;
  player.room = SHARED_ROOM;
  relocate(player, record.outside ?? record.position);
}

/** The player as the shared rules of goods see one. */
export function goodsOf({ account, record }: LivePlayer, hasHome: boolean): GoodsPlayer {
  const { bag, houseStorage, farmSilo, charStats, knowledge, surface } = record;
  const { specialization } = account;
  return {
    bag,
    houseStorage,
    farmSilo,
    charStats,
    knowledge,
    specialization,
    inside: Boolean(surface),
    hasHome,
    arrangesAll: true,
  };
}

/** Puts somebody elsewhere. Steps that were taken for the old place no longer count. */
export function relocate(
  player: LivePlayer,
  position: { x: number; y: number },
  surface?: PlayerRecord["surface"],
) {
  const { record } = player;
  record.position = { x: position.x, y: position.y };
  record.surface = surface;
  record.surfaceEpoch++;
  player.work = null;
  player.loco = restingLegs();
}

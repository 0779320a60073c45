import type { Point } from "@brindova/content/world-geography/units";
import type { Flotilla, Home, HomeStructure } from "@brindova/protocol/gameState";
import { clearOfHomeFormation, homeSlotOffset } from "@brindova/rules/game/formation";
import { homeGround } from "@brindova/rules/locomotion/context-step";
import { type LivePlayer, relocate } from "../../world/players";
import type { PlayerRecord } from "../../world/records";
import type { World } from "../../world/World";
import { companionsOf, flotillaOf, guideOf } from "../crew/crews";

/**
 * A home island that floats on the sea. Those of a crew lie side by side and sail together, in a room of their own: its
 * middle is the plot of the leader, and all places in it count from there.
 */

declare module "../../world/records" {
  interface PlayerRecord {
    /** Whoever has one lives in the closed formation, and not on the open land. */
    island?: Island;
  }
}

export interface Island {
  /** Where its room lies in the world. */
  plot: Point;
  isClaimed: boolean;
  /** Its player has not seen it yet. */
  isNew?: boolean;
  /** A new plot is a new room: the page asks for a room's place only once. */
  room: string;
  structures: HomeStructure[];
  /** Rises with every change of what stands there. */
  revision: number;
  /** Of the formation that the player leads. */
  sea: Point;
  course?: { to: Point; status: "sailing" | "arrived" };
  shoreDock?: NonNullable<Flotilla["shoreDock"]>;
  /** What was gathered ashore, and when it can be gathered again. */
  gathered?: Record<string, number>;
}

export type Islander = PlayerRecord & { island: Island };

export function isIslander(record: PlayerRecord | undefined): record is Islander {
  return record?.island !== undefined;
}

/** Who leads the formation in which the player's island lies. */
export function leaderOf(world: World, record: Islander): Islander {
  const leader = guideOf(world, record);
  return isIslander(leader) ? leader : record;
}

/** Where another one led before, all islands stay where they lie: the two exchange their places on the sea. */
export function takeOver(world: World, leader: Islander): void {
  const before = neighboursOf(world, leader).find((record) => record.island.room === leader.room);
  if (before && before !== leader) exchangePlaces(world, leader, before);
}

/** Whoever led the others and leaves them goes alone: those who stay keep the place, and the shore beside it. */
export function leavePlace(world: World, leaver: PlayerRecord, others: readonly PlayerRecord[]): void {
  const heir = others.find(isIslander);
  if (!heir || !isIslander(leaver)) return;
  const leader = leaderOf(world, heir);
  if (leader.room === leaver.island.room) exchangePlaces(world, leader, leaver);
}

function exchangePlaces(world: World, one: Islander, other: Islander): void {
  const [place, own] = [placeOf(other.island), placeOf(one.island)];
  Object.assign(one.island, place);
  Object.assign(other.island, own);
  world.changed();
}

function placeOf({ plot, room, sea, course, shoreDock }: Island) {
  return { plot, room, sea, course, shoreDock };
}

/** Everybody whose island is in the same formation, in the order of their places. */
export function neighboursOf(world: World, record: Islander): Islander[] {
  return companionsOf(world, record).filter(isIslander);
}

/** All of the formation, with their places in the room. */
export function homesOf(world: World, player: LivePlayer & { record: Islander }): Home[] {
  const { sea } = leaderOf(world, player.record).island;
  return neighboursOf(world, player.record).flatMap((record, slot) => {
    const { account } = world.playerWith(record.accountId) ?? {};
    if (!account) return [];
    const { username, characterName, affinity, specialization } = account;
    const offset = homeSlotOffset(slot);
    return {
      id: record.homeId,
      ownerId: account.id,
      username,
      characterName,
      affinity,
      specialization,
      slot,
      x: sea.x + offset.x,
      y: sea.y + offset.y,
      structures: record.island.structures,
      assembly: record.assembly,
      cabinOpen: false,
    };
  });
}

/** On the crossing of one's own paths, in the room. */
export function doorstepOf(world: World, record: Islander): Point {
  const { sea } = leaderOf(world, record).island;
  const slot = Math.max(0, neighboursOf(world, record).indexOf(record));
  const offset = homeSlotOffset(slot);
  return { x: sea.x + offset.x + 160, y: sea.y + offset.y + 176 };
}

/**
 * Whoever stands where no ground is any more could never walk again: another's island has left, or something was built
 * right there.
 */
export function keepOnGround(world: World, player: LivePlayer & { record: Islander }): void {
  const { account, record } = player;
  const leader = leaderOf(world, record);
  takeOver(world, leader);
  const { sea } = leader.island;
  const you = { id: account.id, flotillaId: record.crewId };
  const scene = { you, homes: homesOf(world, player), now: Date.now() };
  const { surfaces, extraRects } = homeGround(scene, flotillaOf(world, player, account.id));
  const place = { x: record.position.x - sea.x, y: record.position.y - sea.y };
  if (!clearOfHomeFormation(place, surfaces, extraRects)) relocate(player, doorstepOf(world, record));
}

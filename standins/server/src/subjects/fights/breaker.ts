/*
 * Keeps one round of the Breaker for each world and ties it to the players there. A command, a
 * thrown thing and the tick each ask the functions of `./round` for the next round, which come
 * back as new objects, and all three hand the result to `keep`. That is the one place where a
 * round is stored and a win is paid out, so a change that went past it would lose the reward. The
 * view only reads the same round.
 */
import { BREAKER_ARENA_RADIUS, BREAKER_CENTER, BREAKER_NAME } from "@brindova/content/game/breaker";
import type { Point } from "@brindova/content/world-geography/units";
import type { BreakerView } from "@brindova/protocol/families/adventure";
import { planeDistance } from "@brindova/rules/game/tiles";
import { withXp } from "@brindova/rules/play/player";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import { granted } from "../../world/settle";
import type { Command } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import {
  advance,
  type Fighter,
  hitsVent,
  newRound,
  type Round,
  sightOf,
  strike,
  strikesNeeded,
  useControl,
} from "./round";

/** The round that goes on in the clearing, and who is in it. */

const SIGHT = 800;
/**
 * 160 wider than the content's radius. Whoever goes beyond it in a running round is dropped from
 * the members at the next tick.
 */
const ARENA = BREAKER_ARENA_RADIUS + 160;
const DAMAGE = 14;
const WIN_XP = 60;

const arenaOf = unsaved((_world: World): { round: Round } => ({ round: newRound() }));

/**
 * Everybody in the arena, members or not: `advance` itself looks at who belongs to the round.
 */
function fightersIn(world: World): Fighter[] {
  return [...world.players.values()].filter(isInArena).map(fighterOf);
}

function isInArena({ record }: LivePlayer): boolean {
  return !record.surface && !record.room && planeDistance(record.position, BREAKER_CENTER) <= ARENA;
}

function fighterOf({ account, record }: LivePlayer): Fighter {
  return { id: account.id, x: record.position.x, y: record.position.y };
}

export const useBreaker: Command<"BREAKER_USE"> = (world, player, { control, round_id }) => {
  const arena = arenaOf(world);
  // Each new round and each rest draws a fresh id, so a click meant for the round before is
  // refused here.
  if (arena.round.id !== round_id || !isInArena(player)) {
    throw new Refusal("INVALID_STATE", "That round is over.");
  }
  keep(world, granted(useControl(arena.round, control, fighterOf(player), Date.now())).round);
  return {};
};

export function fightOn(world: World): void {
  const { round } = arenaOf(world);
  // With nobody mustered there is no deadline to watch, so the tick can stop here.
  const isIdle = round.phase === "gathering" && round.members.length === 0;
  if (isIdle) return;
  const { round: next, hurt } = advance(round, fightersIn(world), Date.now());
  for (const id of hurt) hurtBy(world, id);
  keep(world, next);
}

/** Something thrown by one of them counts like a blow. */
export function struckVent(world: World, { account }: LivePlayer, point: Readonly<Point>): boolean {
  const { round } = arenaOf(world);
  // False also when the thrower's arm still rests: then the throw counts as a miss, and other
  // subjects may be asked about it.
  if (!round.members.includes(account.id) || !hitsVent(round, point)) return false;
  const blow = strike(round, account.id, Date.now());
  if (blow.ok) keep(world, blow.round);
  return blow.ok;
}

function keep(world: World, round: Round): void {
  const arena = arenaOf(world);
  // Compared before the new round is stored. `win` stays true all through the rest, and only the
  // step from false to true may pay.
  const isWon = round.win && !arena.round.win;
  arena.round = round;
  if (!isWon) return;
  // A won round still carries its members, though it is otherwise fresh. Whoever has left the
  // world by now gets nothing.
  for (const id of round.members) {
    const player = world.players.get(id);
    if (!player) continue;
    const goods = world.goodsOf(player);
    player.record.charStats = withXp(goods, goods.bag, WIN_XP).stats;
    player.record.stateVersion++;
    world.tell(player, `${BREAKER_NAME} is driven off. · +${WIN_XP} XP`, 6000);
  }
  world.changed();
}

function hurtBy(world: World, id: string): void {
  const player = world.players.get(id);
  if (!player) return;
  const { charStats } = player.record;
  // A blow never kills: 50 becomes 36, but 10 becomes 1.
  player.record.charStats = { ...charStats, hp: Math.max(1, charStats.hp - DAMAGE) };
  player.record.stateVersion++;
  world.tell(player, `${BREAKER_NAME} throws you aside. · −${DAMAGE} HP`);
}

/**
 * Seen from 800 away, by members and passers-by alike; `sightOf` adds what concerns this player
 * alone. Indoors or farther off there is no view at all.
 */
export function breakerView(world: World, { account, record }: LivePlayer): BreakerView | undefined {
  if (record.surface || record.room || planeDistance(record.position, BREAKER_CENTER) > SIGHT)
    return undefined;
  const { round } = arenaOf(world);
  const { id: roundId, members, dueAt, win, tell, strikes } = round;
  return {
    id: "driftline-breaker",
    roundId,
    count: members.length,
    dueAt,
    win,
    strikes,
    needed: strikesNeeded(round),
    ...sightOf(round, account.id),
    ...(tell && { tell }),
  };
}

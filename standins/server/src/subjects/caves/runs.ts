import { randomInt, randomUUID } from "node:crypto";
import { nearestSeaCave, type SeaCaveEntrance } from "@brindova/content/sea-caves/entrances";
import { MAZE_CELL_SIZE } from "@brindova/content/tunnel-maze/cells";
import { MAZE_FINGERPRINT_HISTORY } from "@brindova/content/tunnel-maze/tables";
import type { Point } from "@brindova/content/world-geography/units";
import { tellAllInMaze } from "@brindova/rules/labyrinth/deeds";
import { generateTunnelMaze } from "@brindova/rules/labyrinth/generate";
import { isMazeCellPassable, mazeCellCentre } from "@brindova/rules/labyrinth/grid";
import {
  canJoinMazeRun,
  comeIntoMaze,
  createMazeRun,
  isMazeFull,
  joinMazeRun,
  type MazeMember,
  type MazeRun,
  moveMazeMember,
  tellMazeMember,
  tickMazeRunCritters,
} from "@brindova/rules/labyrinth/run";
import { takeBite } from "@brindova/rules/play/bites";
import { comeAshore, placeBeside } from "../../world/aside";
import { crewmatesOf } from "../../world/crew";
import { freePlace, type LivePlayer, takeAfield } from "../../world/players";
import type { Ground, Reply } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { leads } from "../crew/invitations";

/** How long bites leave newcomers to read what to do there. */
const ADVICE_MS = 5000;

/** The labyrinths in which somebody is. */
const runsOf = unsaved((_world: World) => new Set<MazeRun>());

/** Those who lost the connection in a labyrinth, until they go back in there. It waits for nobody else. */
const cutOff = unsaved((_world: World) => new Set<MazeMember>());
/** As many as wait for one player: each takes up room. One with a strongbox that is still to be brought out goes last. */
const MOST_WAITING = 4;

/** Belongs to one visit to the world: whoever comes back is in no labyrinth. */
const stays = unsaved((_player: LivePlayer): { member?: MazeMember } => ({}));

/** The player's part in a run, standing where the player stands. */
export function memberOf(player: LivePlayer): MazeMember | undefined {
  const { member } = stays(player);
  if (!member || player.record.room !== member.run.runId) return undefined;
  moveMazeMember(member, player.record.position);
  return member;
}

/**
 * Tells a player how to meet somebody in a labyrinth. Nothing if the other one is in none. Players who may invite them to
 * their Group get a button for that.
 */
export function wayToMeet(world: World, player: LivePlayer, other: LivePlayer): Reply | undefined {
  const { run } = memberOf(other) ?? {};
  if (!run) return undefined;
  const { id, characterName, username } = other.account;
  const where = `the labyrinth of ${run.entrance.name}`;
  const left = cutOffFrom(world, player, run.entrance);
  const isAwaited = left.some((member) => member.run === run);
  const own = left.find((member) => member.run.strongboxClaimed);
  if (own && own.run !== run)
    return {
      message: `${characterName} is in ${where}. Bring out your own strongbox first, then you can meet.`,
    };
  if (!isAwaited && !canJoinMazeRun(run))
    return { message: `${characterName} is on the way out of ${where}. Wait before it.` };
  if (crewmatesOf(world, player).has(id))
    return { message: `${characterName} is in ${where}. Go in there too and you meet.` };
  // The name by which one invites them.
  const invited = `${characterName} (@${username})`;
  return {
    message: `${invited} is in ${where}. Join one Group, then go in there and you meet.`,
    ...(leads(world, player) && { data: { invite_id: id, invite_name: characterName } }),
  };
}

/** Unexplored cells are rock, here as on the player's page. */
export function mazeGround(player: LivePlayer): Partial<Ground> | undefined {
  const member = memberOf(player);
  if (!member) return undefined;
  const { run, cellMask } = member;
  const { layout, seamOpened, sluicesOpened, vaultUnlocked } = run;
  const { width, height } = layout;
  const gates = { seamOpened, sluicesOpened: [...sluicesOpened], vault: { unlocked: vaultUnlocked } };
  return { tunnelMaze: { width, height, cellMask, ...gates } };
}

/**
 * To the crew, if some of it is in there, then back to where the line was cut, and else into a labyrinth that the player has
 * not seen lately. But a strongbox that was taken there already is brought out first.
 */
export function goIn(world: World, player: LivePlayer, entrance: SeaCaveEntrance): void {
  const { account, record } = player;
  record.position = placeBeside(world, entrance);
  const waiting = cutOffFrom(world, player, entrance);
  const run =
    waiting.find((one) => one.run.strongboxClaimed)?.run ??
    runOfCrew(world, player, entrance) ??
    waiting.at(-1)?.run ??
    newRun(player, entrance);
  const left = waiting.find((one) => one.run === run);
  runsOf(world).add(run);
  tellAllInMaze(run, `${account.characterName} has come to meet you.`);
  const member = left ? comeIntoMaze(left, Date.now()) : joinMazeRun(run, account.id, Date.now());
  if (left) cutOff(world).delete(left);
  // The answer to coming in is read first.
  member.notice = undefined;
  member.noticeMs = ADVICE_MS;
  stays(player).member = member;
  takeAfield(player, run.runId, freeSpot(world, run));
  // What was said outside no longer holds.
  player.notice = null;
  world.changed();
}

/** For somebody who comes back after their line was cut in a labyrinth. */
export function wordOnReturn(world: World, { account, record }: LivePlayer): string {
  const cave = nearestSeaCave(record.position);
  // The next tick misses those who were away for no longer than that.
  const waits =
    [...cutOff(world)].some(({ id }) => id === account.id) ||
    [...runsOf(world)].some(({ members }) => members.has(account.id));
  const news = `You are outside ${cave?.name} again: nobody stays in a labyrinth while away.`;
  return waits ? `${news} The same labyrinth waits for you.` : news;
}

/** Their parts in the runs that they lost the connection in, the last one at the end, with all that they have seen there. */
function cutOffFrom(world: World, { account }: LivePlayer, entrance: SeaCaveEntrance): MazeMember[] {
  return [...cutOff(world)].filter(
    ({ id, run }) => id === account.id && run.entrance === entrance && !isMazeFull(run),
  );
}

function runOfCrew(world: World, player: LivePlayer, entrance: SeaCaveEntrance): MazeRun | undefined {
  const crewmates = crewmatesOf(world, player);
  return [...runsOf(world)].find(
    (run) =>
      run.entrance === entrance &&
      canJoinMazeRun(run) &&
      [...run.members.keys()].some((id) => crewmates.has(id)),
  );
}

/** At the foot of the ladder, and beside whoever still stands there. */
function freeSpot(world: World, { runId, layout }: MazeRun): Point {
  const { spawn, entrance } = layout;
  const around = [
    [0, 0],
    [1, 0],
    [0, 1],
    [-1, 0],
    [0, -1],
  ].map(([x, y]) => ({ gx: spawn.gx + x, gy: spawn.gy + y }));
  const places = around
    .filter(({ gx, gy }) => isMazeCellPassable(layout, gx, gy) && !(gx === entrance.gx && gy === entrance.gy))
    .map(({ gx, gy }) => mazeCellCentre(gx, gy));
  const there = [...world.players.values()].filter(({ record }) => record.room === runId);
  return freePlace(places, there, MAZE_CELL_SIZE / 2);
}

function newRun({ record }: LivePlayer, entrance: SeaCaveEntrance): MazeRun {
  const { recentMazes } = record.caves;
  const layout = generateTunnelMaze(randomInt(2 ** 32), entrance.tier, entrance.id, new Set(recentMazes));
  const recent = [...recentMazes.filter((one) => one !== layout.fingerprint), layout.fingerprint];
  record.caves = { ...record.caves, recentMazes: recent.slice(-MAZE_FINGERPRINT_HISTORY) };
  return createMazeRun(randomUUID(), entrance, layout);
}

export function comeOut(world: World, player: LivePlayer, member: MazeMember): void {
  partFrom(world, member);
  comeAshore(world, player);
}

function partFrom(world: World, { id, run }: MazeMember): void {
  run.members.delete(id);
  const { characterName } = world.playerWith(id)?.account ?? {};
  if (characterName) tellAllInMaze(run, `${characterName} has gone.`);
}

export function tickRuns(world: World, ms: number): void {
  for (const run of runsOf(world)) {
    for (const member of run.members.values()) missAbsent(world, member);
    if (run.members.size === 0) runsOf(world).delete(run);
    else tickMazeRunCritters(run, ms, Date.now(), (...bite) => suffer(world, ...bite));
  }
}

/** Their line was cut, or something else took them away. */
function missAbsent(world: World, member: MazeMember): void {
  const player = world.players.get(member.id);
  if (player && memberOf(player) === member) return;
  partFrom(world, member);
  if (player && stays(player).member === member) return;
  const waiting = cutOff(world).add(member);
  const theirs = [...waiting].filter(({ id }) => id === member.id);
  if (theirs.length <= MOST_WAITING) return;
  waiting.delete(theirs.find(({ run }) => !run.strongboxClaimed) ?? theirs[0]);
}

function suffer(world: World, member: MazeMember, damage: number, name: string): void {
  const player = world.players.get(member.id);
  if (!player) return;
  const { charStats, recoveredHp } = takeBite(world.goodsOf(player), damage);
  world.apply(player, { changes: { charStats } });
  if (recoveredHp === undefined) {
    const readsAdvice = !member.notice && (member.noticeMs ?? 0) > 0;
    if (!readsAdvice) tellMazeMember(member, `${name} nibbled you for ${damage} HP!`);
    return;
  }
  comeOut(world, player, member);
  const text = `Overwhelmed by ${name}! Pulled safely outside with gear intact (${recoveredHp} HP).`;
  world.tell(player, text, 6000);
}

/*
 * Answers what the chart asks: where a player's room lies in the world, what a view contains, and
 * details of chosen islands. Homes and people have positions relative to their formation, and
 * inWorld adds the leader's plot to them before anything is compared with a view. Only players in
 * world.players who live on an island are considered. The level of the view decides whether their
 * homes come back singly or counted in cells.
 */
import { type Point, WORLD_DIMENSIONS, wrapWorldPoint } from "@brindova/content/world-geography/units";
import type { Home } from "@brindova/protocol/gameState";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { homesOf, type Islander, isIslander, leaderOf } from "./island";

/** What the chart from above shows of the home islands. */

/** From this level on they are shown one by one, before it as groups. */
const ISLANDS_FROM = 6;

/**
 * In world units, with all four edges belonging to it.
 */
interface Rectangle {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/**
 * Everybody in a formation gets the leader's plot, since they share its coordinates. Who has no
 * island gets 0, 0.
 */
export function originOf(world: World, player: LivePlayer) {
  const { record, room } = player;
  const { x, y } = isIslander(record) ? leaderOf(world, record).island.plot : { x: 0, y: 0 };
  return { roomId: room, x, y };
}

/**
 * Homes are tested against a box widened to the left and top, people against the box as it was
 * asked for.
 */
export function viewportOf(world: World, body: unknown) {
  const { level, ...box } = readRequest(body);
  const people = [...world.players.values()].filter(isLivingAtSea);
  const homes = people.map((player) => ({ player, home: ownHome(world, player) }));
  const seen = homes.flatMap(({ player, home }) =>
    home && isIn(islandsBeside(box), home) ? [{ player, home }] : [],
  );
  const players = people.map((player) => playerAt(world, player)).filter((place) => isIn(box, place));
  const answer = { level, complete: true, cells: [] as object[], islands: [] as object[], players };
  // Either cells or islands is filled, never both: level 2 gives cells, level 9 islands.
  if (level < ISLANDS_FROM)
    return {
      ...answer,
      cells: groups(
        seen.map(({ home }) => home),
        level,
      ),
    };
  const islands = seen.map(({ player: { record }, home: { id, x, y, username, characterName } }) => {
    return { id, x, y, revision: record.island.revision, name: characterName ?? username };
  });
  return { ...answer, islands };
}

/**
 * Looks at no more than 32 ids. Anything but an array finds nothing, unknown ids are passed over,
 * and the answer follows the order of the players, not that of the request.
 */
export function islandDetails(world: World, body: unknown) {
  const { ids } = (body ?? {}) as { ids?: unknown };
  const wanted = new Set(Array.isArray(ids) ? ids.slice(0, 32) : []);
  return [...world.players.values()].filter(isLivingAtSea).flatMap((player) => {
    const home = ownHome(world, player);
    return home && wanted.has(home.id)
      ? [{ id: home.id, revision: player.record.island.revision, home }]
      : [];
  });
}

type IslandPlayer = LivePlayer & { record: Islander };

/**
 * Narrows the whole player, so that after the filter the island can be read without another check.
 */
export function isLivingAtSea(player: LivePlayer): player is IslandPlayer {
  return isIslander(player.record);
}

/** With its place in the world. */
function ownHome(world: World, player: IslandPlayer): Home | undefined {
  // World coordinates are spread last, because they must replace the relative x and y of the home.
  const home = homesOf(world, player).find(({ ownerId }) => ownerId === player.account.id);
  return home && { ...home, ...inWorld(world, player, home) };
}

function inWorld(world: World, player: IslandPlayer, { x, y }: Readonly<Point>): Point {
  const { plot } = leaderOf(world, player.record).island;
  return wrapWorldPoint(plot.x + x, plot.y + y);
}

function playerAt(world: World, player: IslandPlayer) {
  const { id, username, characterId, characterName, affinity } = player.account;
  return {
    id,
    username,
    characterId,
    characterName,
    affinity,
    ...inWorld(world, player, player.record.position),
  };
}

/**
 * Cells are squares whose side halves with each level: an eighth of the world's width at level 0,
 * a 256th at level 5. A cell takes the place of the first home found in it, not its own middle.
 */
function groups(homes: readonly Home[], level: number): object[] {
  const side = WORLD_DIMENSIONS.width / 2 ** (level + 3);
  const cells = new Map<string, Point & { id: string; count: number }>();
  for (const { x, y } of homes) {
    const id = `${Math.floor(x / side)}:${Math.floor(y / side)}`;
    const cell = cells.get(id);
    if (cell) cell.count++;
    else cells.set(id, { id, x, y, count: 1 });
  }
  return [...cells.values()];
}

/** An island is named by its north-west corner, and still seen when that has left the view. */
function islandsBeside({ left, right, top, bottom }: Rectangle): Rectangle {
  // With left at 4,000,100 the search begins at 3,999,700, so an island whose corner is at
  // 4,000,000 is still found.
  return { left: left - 400, right, top: top - 400, bottom };
}

function isIn({ left, right, top, bottom }: Rectangle, { x, y }: Readonly<Point>): boolean {
  return x >= left && x <= right && y >= top && y <= bottom;
}

/**
 * What is missing or not a finite number falls back to the whole world at level 0. The level is
 * rounded down and kept from 0 to 12, so 9.7 becomes 9 and -3 becomes 0.
 */
function readRequest(body: unknown): Rectangle & { level: number } {
  const given = (body ?? {}) as Record<string, unknown>;
  const read = (name: string, otherwise: number) =>
    typeof given[name] === "number" && Number.isFinite(given[name]) ? (given[name] as number) : otherwise;
  const { width, height } = WORLD_DIMENSIONS;
  return {
    left: read("left", 0),
    right: read("right", width),
    top: read("top", 0),
    bottom: read("bottom", height),
    level: Math.min(12, Math.max(0, Math.floor(read("level", 0)))),
  };
}

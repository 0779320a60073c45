import { HARBOUR_SHORE_LANDINGS } from "@brindova/content/shore-landings";
import { type Point, WORLD_DIMENSIONS, wrapWorldPoint } from "@brindova/content/world-geography/units";
import { sampleTerrain } from "@brindova/content/world-terrain/sampler";
import type { GameState, Home } from "@brindova/protocol/gameState";
import type { PlayerEntity } from "@brindova/protocol/messages";
import {
  crewFormationBounds,
  homeFormationBridges,
  tutorialCrossingRects,
} from "@brindova/rules/game/formation";
import { landingGround } from "@brindova/rules/game/landing";
import { ROUTE_BOUND } from "@brindova/rules/game/routing";
import type { Rect } from "@brindova/rules/game/tiles";
import { unwrapNear } from "../../../engine3d/sceneView";
import type { ChartDeck, ChartExtras, ChartPlayer, ChartRoute } from "../../../maps/overview/chart";
import { ISLAND_SKIFF } from "../../../maps/overview/homes";
import { HOME_DECOR_LAYOUT } from "../../../maps/pictures/island";
import { previewRefusal, previewStructure } from "../../../scene/buildings/placement";
import type { ActorStep, PlacementPreview } from "../../../scene/sceneModel";
import { ownCrew } from "../../scene/place";
import type { AutopilotPrompt } from "../../shell/store";
import type { AtlasPlaceInView } from "./isAtlasActive";
import type { AtlasIsland, AtlasIslandDetail, AtlasOrigin, AtlasPlayer, AtlasViewport } from "./records";
import { chartThings } from "./things";

/** The arithmetic of the map that shows when one looks from high above. */

export const ISLAND_SIZE = 320;
const MAX_LEVEL = 12;
const MOST_CELLS = 256;
const MOST_ISLANDS = 512;

/** Pixels for a world unit. */
export function atlasScale({ view, size }: AtlasPlaceInView): number {
  return size.width / Math.max(1, view.span);
}

export function toScreen({ x, y }: Readonly<Point>, place: AtlasPlaceInView): Point {
  const { view, size } = place;
  const scale = atlasScale(place);
  return {
    x: (unwrapNear(x, view.x, WORLD_DIMENSIONS.width) - view.x) * scale + size.width / 2,
    y: (unwrapNear(y, view.y, WORLD_DIMENSIONS.height) - view.y) * scale + size.height / 2,
  };
}

export function atlasLevel(span: number): number {
  const level = Math.ceil(Math.log2(WORLD_DIMENSIONS.width / (span / 6)));
  return Math.max(0, Math.min(MAX_LEVEL, level));
}

/** Too much to show; the next level up has less. */
export function isCrowded(answers: readonly AtlasViewport[]): boolean {
  const count = (list: "cells" | "islands") => answers.reduce((sum, answer) => sum + answer[list].length, 0);
  return count("cells") > MOST_CELLS || count("islands") > MOST_ISLANDS;
}

/** Rectangles on both sides of the world's seam may tell of the same island. */
export function mergeAnswers(answers: readonly AtlasViewport[]): AtlasViewport {
  const byId = <Item extends { id: string }>(lists: Item[][]) => [
    ...new Map(lists.flat().map((item) => [item.id, item])).values(),
  ];
  return {
    level: Math.min(...answers.map(({ level }) => level)),
    complete: answers.every(({ complete }) => complete),
    cells: byId(answers.map(({ cells }) => cells)),
    islands: byId(answers.map(({ islands }) => islands)),
    players: byId(answers.map(({ players }) => players)),
  };
}

/** Those of the islands, by what the room or an answer of the same revision knows of them. */
export function atlasHomes(
  islands: readonly AtlasIsland[],
  roomHomes: readonly Home[],
  details: ReadonlyMap<string, AtlasIslandDetail>,
): Home[] {
  return islands.flatMap(({ id, revision, x, y }) => {
    const detail = details.get(id);
    const home =
      roomHomes.find((candidate) => candidate.id === id) ??
      (detail?.revision === revision ? detail.home : undefined);
    return home ? { ...home, x, y } : [];
  });
}

/**
 * Without those that stand in the room where the chart has them: for a view that shows the room by itself. The chart of
 * the home islands is the only picture of them, and keeps them all.
 */
export function withoutRoomHomes(
  homes: readonly Home[],
  roomHomes: readonly Home[],
  origin: Readonly<Point> | null,
): readonly Home[] {
  if (!origin) return homes;
  return homes.filter((home) => {
    const inRoom = roomHomes.find(({ id }) => id === home.id);
    if (!inRoom) return true;
    const place = wrapWorldPoint(origin.x + inRoom.x, origin.y + inRoom.y);
    return place.x !== home.x || place.y !== home.y;
  });
}

/** Those of the room as they stand now, the others as the last answer knew them. */
export function atlasPlayers(
  known: readonly AtlasPlayer[],
  entities: readonly PlayerEntity[],
  origin: AtlasOrigin | null,
  stepOf: (id: string) => ActorStep | undefined = () => undefined,
): readonly ChartPlayer[] {
  if (!origin) return known;
  const here = entities.map((entity) => {
    const { id, affinity, username, character_id, character_name } = entity;
    const { point = entity, facing, frame } = stepOf(id) ?? {};
    return {
      id,
      affinity,
      username,
      characterId: character_id ?? "",
      characterName: character_name ?? "",
      facing,
      frame,
      ...wrapWorldPoint(origin.x + point.x, origin.y + point.y),
    };
  });
  return [...here, ...known.filter(({ id }) => !here.some((player) => player.id === id))];
}

/** From the middle of the crew's islands to the middle of where they will lie. */
export function sailingRoute(
  game: GameState,
  origin: AtlasOrigin | null,
  preview: { targetX: number; targetY: number } | null,
): ChartRoute | undefined {
  const crew = ownCrew(game);
  const { autopilot } = game.navigation;
  const target = autopilot?.status === "sailing" ? autopilot : preview;
  if (!origin || !crew || !target) return undefined;
  const { width, height } = crewFormationBounds(crew.members, game.homes);
  const x = origin.x + width / 2;
  const y = origin.y + height / 2;
  return {
    fromX: x + crew.x,
    fromY: y + crew.y,
    toX: x + target.targetX,
    toY: y + target.targetY,
    preview: target === preview,
  };
}

/** The coves, what joins the crew's islands to them and to each other, and what the player is about to build. */
export function chartExtras(
  game: GameState,
  origin: AtlasOrigin | null,
  preview: PlacementPreview | null,
): ChartExtras {
  const { you, homes, now } = game;
  const crew = ownCrew(game);
  if (you.openWorld || !origin || !crew) return { decks: [], things: [] };
  const corner = { x: origin.x + crew.x, y: origin.y + crew.y };
  const laid = (
    kind: ChartDeck["kind"],
    { x, y, width, height }: Rect,
    landingId?: string,
    from: Readonly<Point> = corner,
  ): ChartDeck => ({
    kind,
    width,
    height,
    landingId,
    ...wrapWorldPoint(from.x + x, from.y + y),
  });
  const slots = crew.members.flatMap(({ accountId }) => {
    const slot = homes.find(({ ownerId }) => ownerId === accountId)?.slot;
    return slot === undefined ? [] : [slot];
  });
  const { shoreDock } = crew;
  const crossing = you.tutorial?.complete ? [] : tutorialCrossingRects(you.tutorialCrossing, now);
  const own = homes.find(({ id }) => id === you.homeId);
  return {
    things: chartThings(game, origin),
    self: you.id,
    decks: [
      ...HARBOUR_SHORE_LANDINGS.filter(({ id }) => id !== shoreDock?.landingId).map((landing) =>
        laid("clearing", landingGround(landing), landing.id, origin),
      ),
      ...(shoreDock
        ? [laid("clearing", shoreDock.clearing, shoreDock.landingId), laid("gangplank", shoreDock.bridge)]
        : []),
      ...homeFormationBridges([...new Set(slots)]).map((bridge) => laid("bridge", bridge)),
      ...crossing.map((strip) => laid("gangplank", strip)),
    ],
    ...(preview &&
      own && {
        plan: {
          island: wrapWorldPoint(origin.x + own.x, origin.y + own.y),
          structure: previewStructure(preview),
          isAllowed: !previewRefusal(game, preview),
        },
      }),
  };
}

const [CABIN] = HOME_DECOR_LAYOUT;
/** By their middles, from the corner of an island. */
const ISLAND_PARTS = {
  house: { ...CABIN, y: CABIN.y - CABIN.height / 2 },
  skiff: ISLAND_SKIFF,
} as const;
const FINGER_PX = 12;

/** What every island has, and what is only looked at. */
export function islandPartUnder(
  tap: Readonly<Point>,
  homes: readonly Readonly<Point>[],
  place: AtlasPlaceInView,
): keyof typeof ISLAND_PARTS | undefined {
  const scale = atlasScale(place);
  for (const home of homes) {
    const corner = toScreen(home, place);
    for (const part of ["house", "skiff"] as const) {
      const { x, y, width, height } = ISLAND_PARTS[part];
      const isAcross = Math.abs(tap.x - corner.x - x * scale) <= (width / 2) * scale + FINGER_PX;
      if (isAcross && Math.abs(tap.y - corner.y - y * scale) <= (height / 2) * scale + FINGER_PX) return part;
    }
  }
  return undefined;
}

/** Whether there are islands under a point of the room, or what joins the crew's to a shore: there one walks. */
function isOnIslands({ x, y }: Readonly<Point>, game: GameState): boolean {
  const crew = ownCrew(game);
  const { bridge, clearing } = crew?.shoreDock ?? {};
  const ashore = [bridge, clearing].flatMap((deck) =>
    crew && deck ? { ...deck, x: crew.x + deck.x, y: crew.y + deck.y } : [],
  );
  const islands = game.homes.map((home) => ({
    x: home.x,
    y: home.y,
    width: ISLAND_SIZE,
    height: ISLAND_SIZE,
  }));
  return [...islands, ...ashore].some(
    (ground) => x >= ground.x && x < ground.x + ground.width && y >= ground.y && y < ground.y + ground.height,
  );
}

/** What a long press on the water proposes; nothing on land. */
export function proposeVoyage(
  press: { screen: Point; roomPoint: Point },
  game: GameState,
  origin: AtlasOrigin | null,
  place: AtlasPlaceInView,
): AutopilotPrompt | null {
  const { screen, roomPoint } = press;
  if (isOnIslands(roomPoint, game)) return null;
  const formation = crewFormationBounds(ownCrew(game)?.members ?? [], game.homes);
  const scale = atlasScale(place);
  const point = origin
    ? { x: origin.x + roomPoint.x, y: origin.y + roomPoint.y }
    : {
        x: place.view.x + (screen.x - place.size.width / 2) / scale,
        y: place.view.y + (screen.y - place.size.height / 2) / scale,
      };
  const world = wrapWorldPoint(point.x, point.y);
  if (sampleTerrain(world.x, world.y).coastDist >= 0) return null;

  const wanted = { x: roomPoint.x - formation.width / 2, y: roomPoint.y - formation.height / 2 };
  const farthest = ROUTE_BOUND - formation.width;
  const shortened = Math.min(1, farthest / Math.max(1, Math.hypot(wanted.x, wanted.y)));
  const target = { x: wanted.x * shortened, y: wanted.y * shortened };
  const isBeyond = (value: number, size: number) => value < -ROUTE_BOUND || value > ROUTE_BOUND - size;
  return {
    screenX: screen.x,
    screenY: screen.y,
    targetX: tenths(target.x),
    targetY: tenths(target.y),
    worldX: tenths(world.x),
    worldY: tenths(world.y),
    outOfBounds: isBeyond(target.x, formation.width) || isBeyond(target.y, formation.height),
  };
}

function tenths(value: number): number {
  return Math.round(value * 10) / 10;
}

/*
 * Turns homes, buildings, players and shore obstacles into sprites measured in world units, and
 * paints them along with the island grounds, the decks and a planned building. Functions that
 * return sprites decide place, size and depth; drawSprites alone turns those into page pixels and
 * paints them from north to south. It sorts within the list it is given and no further, so sprites
 * that may cover each other belong in one call. Grounds and decks have no depth and lie wherever
 * the order of calls puts them.
 */
import { BUILDING_TEMPLATES } from "@brindova/content/game/templates";
import { HARBOUR_SHORE_LANDINGS } from "@brindova/content/shore-landings";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { turnedFootprint } from "@brindova/rules/game/structures";
import { structureAnchor } from "../../scene/structureAnchor";
import { disc } from "../cartography/shapes";
import { PAINT_SCALE } from "../pictures/brush";
import { AVATAR_SIZE, setAvatarTexture } from "../pictures/characterSheets";
import { FIXTURE_FOOT, HOME_DECOR_LAYOUT } from "../pictures/island";
import { DECK_MARGINS, paintShoreClearing } from "../pictures/moorings";
import { depthForY } from "../pictures/order";
import type { RegionPlates } from "../pictures/RegionPlates";
import {
  type Chart,
  type ChartDeck,
  type ChartHome,
  type ChartPlan,
  type ChartPlayer,
  type ChartSprite,
  isOnCanvas,
} from "./chart";
import { playerAvatarSource } from "./portraits";

/** The home islands on the chart, with what joins them, what stands on them and who walks there. */

const ISLAND = 320;
/** In pixels: smaller islands show nothing of this. */
const LEAST_ISLAND = 12;

/**
 * The limit is reached at a scale of 12 / 320 = 0.0375 pixels for a unit.
 */
export function isIslandInDetail({ scale }: Chart): boolean {
  return ISLAND * scale >= LEAST_ISLAND;
}

/** Homes that stand on real land bring no ground of their own. */
function hasOwnIsland({ id }: Pick<ChartHome, "id">): boolean {
  // Such homes get no ground, decor or skiff, but homeSprites still gives them their buildings.
  return id !== "castaway-home" && !id.startsWith("coast-");
}

export function drawHomeGrounds(chart: Chart, homes: readonly ChartHome[]): void {
  const { pen, scale, width, height } = chart;
  for (const home of homes.filter(hasOwnIsland)) {
    const [x, y] = [chart.x(home.x), chart.y(home.y)];
    // The pictures below reach from 48 units before the corner to 368 east and 400 south of it,
    // and these margins just enclose that. A larger picture needs larger margins, or islands
    // vanish while their edge is still in view.
    if (x + 370 * scale < 0 || y + 400 * scale < 0 || x - 60 * scale > width || y - 60 * scale > height)
      continue;
    // Below a scale of 5 / 320 = 0.015625 the island becomes a dot whose size is in pixels, so it
    // doesn't shrink away when one zooms out further.
    if (ISLAND * scale < 5) disc(pen, x, y, 2.5, { fill: "#e5d5a1" });
    else {
      // Two pictures of the same size lie on each other: the shore first, then the ground of the
      // home's family over it.
      for (const ground of ["shore", home.assembly?.family ?? "unfitted"]) {
        const picture = chart.picture(`home-${ground}`);
        pen.drawImage(picture, x - 48 * scale, y - 48 * scale, 416 * scale, 448 * scale);
      }
    }
  }
}

/** What stands further south covers what stands behind it. */
export function drawSprites(chart: Chart, sprites: readonly ChartSprite[], invalidate: () => void): void {
  const { pen, scale } = chart;
  // Sorting a copy leaves the caller's list as it was. Sprites of equal depth keep their order in
  // the list.
  for (const sprite of [...sprites].sort((a, b) => a.depth - b.depth)) {
    const { source, sx, sy, sw, sh } = sourceOf(chart, sprite, invalidate);
    const [width, height] = [sprite.width * scale, sprite.height * scale];
    pen.globalAlpha = sprite.alpha ?? 1;
    pen.drawImage(source, sx, sy, sw, sh, chart.x(sprite.x), chart.y(sprite.y), width, height);
  }
  // The pen isn't saved here, so without this the alpha of the last sprite would fade whatever is
  // drawn next.
  pen.globalAlpha = 1;
}

/**
 * A frame marks a sprite cut from a sheet, and frame 0 counts too, hence the test against
 * undefined. Other sprites use their whole picture, and `invalidate` plays no part for them.
 */
function sourceOf(chart: Chart, sprite: ChartSprite, invalidate: () => void) {
  if (sprite.frame !== undefined) return playerAvatarSource(chart, sprite, invalidate);
  const source = chart.picture(sprite.picture) as HTMLCanvasElement;
  return { source, sx: 0, sy: 0, sw: source.width, sh: source.height };
}

/** `own` is where the player stands. */
export function homeSprites(
  chart: Chart,
  homes: readonly ChartHome[],
  own: Readonly<Point> | undefined,
): ChartSprite[] {
  const { scale, width, height } = chart;
  return homes.flatMap((home) => {
    const [x, y] = [chart.x(home.x), chart.y(home.y)];
    const isPast = x > width + 400 * scale || y > height + 400 * scale;
    // The margin is wider to the west and north because a home stretches east and south from its
    // corner: one whose corner is 600 units off the left edge is still kept.
    if (isPast || x < -700 * scale || y < -700 * scale) return [];
    const decor = hasOwnIsland(home) ? [...decorOf(home, own), skiffOf(home)] : [];
    return [...decor, ...buildingsOf(chart, home)];
  });
}

/** Whoever stands behind a tree or the cabin shines through. */
const SHINING_THROUGH = 0.48;

/**
 * `own` and the home are compared by plain subtraction, so both must be given in the same copy of
 * the wrapping world. Without `own` nothing fades.
 */
export function decorOf(home: Pick<ChartHome, "x" | "y" | "assembly">, own?: Readonly<Point>): ChartSprite[] {
  return HOME_DECOR_LAYOUT.map(({ key, width, height, ...offset }) => {
    const foot = { x: home.x + offset.x, y: home.y + offset.y };
    const name = key === "heart" ? (home.assembly?.family ?? "Unfitted") : key;
    // The feet must be north of the foot line, less than one picture height away, and within 0.46
    // of the width to either side. For a cabin with its foot at y 128 and 130 high, 127 fades it,
    // while 128 counts as standing before it.
    const isBefore =
      own && foot.y - height < own.y && own.y < foot.y && Math.abs(own.x - foot.x) < 0.46 * width;
    // The corner is worked back from the foot, but the depth comes from the foot itself. A tall
    // picture is thus sorted by where it touches the ground, not by its top.
    return {
      picture: `fixture-${name}`,
      x: foot.x - width / 2,
      y: foot.y - height * FIXTURE_FOOT,
      width,
      height,
      depth: depthForY(foot.y),
      alpha: isBefore ? SHINING_THROUGH : 1,
    };
  });
}

/** By its middle, from the corner of the island. */
export const ISLAND_SKIFF = { x: 196, y: 422, width: 54, height: 34 };

/**
 * Its upper edge is 422 - 17 = 405 units below the island's corner, just south of the 400 that the
 * ground pictures reach.
 */
function skiffOf({ x, y }: Readonly<Point>): ChartSprite {
  const middle = { x: x + ISLAND_SKIFF.x, y: y + ISLAND_SKIFF.y };
  const { width, height } = ISLAND_SKIFF;
  return {
    picture: "coastal-skiff",
    x: middle.x - width / 2,
    y: middle.y - height / 2,
    width,
    height,
    depth: depthForY(middle.y),
  };
}

function buildingsOf(chart: Chart, home: Pick<ChartHome, "x" | "y" | "structures">): ChartSprite[] {
  // Structures of an unknown template are left out. An own-property check also turns away
  // inherited names such as "constructor", which `in` would let through.
  return home.structures.flatMap((structure) =>
    Object.hasOwn(BUILDING_TEMPLATES, structure.templateId) ? buildingOf(chart, home, structure) : [],
  );
}

function buildingOf(
  { picture }: Chart,
  home: Readonly<Point>,
  structure: ChartHome["structures"][number],
): ChartSprite {
  const { templateId, rotation } = structure;
  const anchor = structureAnchor(structure);
  const key = `prop-${templateId}-${rotation}`;
  const prop = picture(key) as HTMLCanvasElement;
  // The size comes from the painted picture, not from the footprint: a canvas holds PAINT_SCALE
  // pixels for a unit. The rotation is part of the key, so a turned building may have other
  // measures.
  const [width, height] = [prop.width / PAINT_SCALE, prop.height / PAINT_SCALE];
  return {
    picture: key,
    x: home.x + anchor.x - width / 2,
    y: home.y + anchor.y - height / 2,
    width,
    height,
    depth: depthForY(home.y + anchor.depth),
  };
}

export function playerSprites(chart: Chart, players: readonly ChartPlayer[]): ChartSprite[] {
  return players
    .filter(({ x, y }) => isOnCanvas(chart, chart.x(x), chart.y(y), 64))
    .map(({ x, y, characterId, affinity = "Grove", facing = "south", frame = 0 }) => {
      // `x` and `y` of a player are the feet: the picture is centred on them and begins 37 units
      // above, while the depth uses them unchanged. Picture and size are blank here and left to
      // setAvatarTexture.
      const sprite: ChartSprite = {
        picture: "",
        x: x - AVATAR_SIZE / 2,
        y: y - 37,
        width: 0,
        height: 0,
        depth: depthForY(y),
      };
      setAvatarTexture(sprite, characterId, affinity, facing, frame);
      return sprite;
    });
}

/** Bridges between islands, and the way ashore while they are moored. */
export function drawDecks(chart: Chart, decks: readonly ChartDeck[], plates: RegionPlates): void {
  const { pen, scale } = chart;
  for (const deck of decks) {
    const margin = DECK_MARGINS[deck.kind];
    // The pictures include their margins, so the box starts outside the deck's own corner and is
    // larger than the deck.
    const [x, y] = [chart.x(deck.x - margin.left), chart.y(deck.y - margin.top)];
    // Testing the middle of this box with half its size as the margin keeps a deck as long as any
    // part of it touches the canvas.
    const [width, height] = [(deck.width + margin.width) * scale, (deck.height + margin.height) * scale];
    // Its picture is put together only for whoever sees it.
    if (!isOnCanvas(chart, x + width / 2, y + height / 2, width / 2, height / 2)) continue;
    // The path ashore is painted from the west. Where the islands moor to the east, it begins there.
    const isTurned = deck.kind === "clearing" && landingWith(deck.landingId)?.socket === "west";
    // To mirror a picture, the origin moves to the right edge and the x axis is flipped, so it
    // fills the same box. With x 100 and width 50, its left edge lands at 150 and its right edge
    // at 100. Without the restore, later decks would be mirrored too.
    pen.save();
    pen.translate(isTurned ? x + width : x, y);
    pen.scale(isTurned ? -1 : 1, 1);
    pen.drawImage(deckPicture(chart, deck, plates), 0, 0, width, height);
    pen.restore();
  }
}

function deckPicture({ picture }: Chart, deck: ChartDeck, plates: RegionPlates): CanvasImageSource {
  const { kind, width, height, landingId = "" } = deck;
  if (kind === "bridge") return picture(`bridge-${width > height}`);
  if (kind === "gangplank") return picture(`shore-gangplank-tex:${width}x${height}`);
  const ground = plates.ensureTerrain(landingWith(landingId)?.region);
  // Whether the terrain is there is part of the key. A clearing painted before it arrived is
  // therefore not reused afterwards, but painted again with the ground.
  const key = `shore-clearing-tex:${landingId}:${width}x${height}:${Boolean(ground)}`;
  return picture(key, () => paintShoreClearing(landingId, width, height, ground));
}

/**
 * Undefined for an id that is missing or unknown; callers then go without region, socket or
 * obstacles.
 */
const landingWith = (landingId: string | undefined) =>
  HARBOUR_SHORE_LANDINGS.find(({ id }) => id === landingId);

/** The trees and boulders ashore that one walks around. */
export function obstacleSprites(decks: readonly ChartDeck[]): ChartSprite[] {
  return decks.flatMap(({ x, y, landingId = "" }) =>
    (landingWith(landingId)?.obstacles ?? []).map(({ dx, dy, width, height, kind }) => {
      // The picture is 1.2 times as wide as the obstacle, with a tenth over on each side, and 1.3
      // times as high. The foot lies 6 units above the obstacle's lower edge: with a height of 50
      // it is at dy + 44, and the picture is 65 high.
      const shownHeight = 1.3 * height;
      const foot = y + dy + height - 6;
      return {
        picture: kind === "tree" ? "fixture-tree" : "fixture-shrub",
        x: x + dx - 0.1 * width,
        y: foot - shownHeight * FIXTURE_FOOT,
        width: 1.2 * width,
        height: shownHeight,
        depth: depthForY(foot),
      };
    }),
  );
}

/** Green where it may stand, red where it may not. */
export function drawPlan(chart: Chart, { island, structure, isAllowed }: ChartPlan): void {
  const { pen, scale } = chart;
  // Footprint and building both use this copy of the island, so they stay together across the edge
  // of the world.
  const home = chart.near(island);
  const { width, height } = turnedFootprint(structure);
  const ground = [
    chart.x(home.x + structure.x * TILE_SIZE),
    chart.y(home.y + structure.y * TILE_SIZE),
    width * TILE_SIZE * scale,
    height * TILE_SIZE * scale,
  ] as const;
  pen.save();
  pen.fillStyle = isAllowed ? "rgba(143, 240, 164, 0.45)" : "rgba(240, 96, 74, 0.5)";
  pen.strokeStyle = isAllowed ? "#e9ffe9" : "#ffd9cf";
  pen.lineWidth = 2;
  pen.fillRect(...ground);
  pen.strokeRect(...ground);
  pen.restore();
  // The callback can be empty, since a building has no frame and so sourceOf never passes it on.
  drawSprites(chart, [{ ...buildingOf(chart, home, structure), alpha: 0.8 }], () => {});
}

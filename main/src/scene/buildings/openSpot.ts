import { BUILDING_TEMPLATES, type BuildingTemplateId } from "@brindova/content/game/templates";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";

const RINGS = 6;

type TileTest = (tile: Point) => boolean;

/**
 * The nearest tile on which a building may stand as the first of the wishes has it, or else as the next, or else where it
 * may stand at all, or else the one before the player, whose refusal then shows.
 */
export function findOpenSpotNear(
  player: Readonly<Point>,
  templateId: BuildingTemplateId,
  isFree: TileTest,
  wishes: readonly TileTest[] = [],
): Point {
  const px = Math.max(0, Math.floor(player.x / TILE_SIZE));
  const py = Math.max(0, Math.floor(player.y / TILE_SIZE));
  const { width, height } = BUILDING_TEMPLATES[templateId].footprint;
  const [middleX, middleY] = [px - Math.floor(width / 2), py - Math.floor(height / 2)];
  const spots = Array.from({ length: RINGS }, (_, index) => index + 1).flatMap((ring) => {
    const [east, south] = [px + ring, py + ring];
    const [west, north] = [px - width - ring + 1, py - height - ring + 1];
    return [
      ...[at(middleX, south), at(middleX, north), at(east, middleY), at(west, middleY)],
      ...[at(east, south), at(west, south), at(east, north), at(west, north)],
    ];
  });
  const inWorld = spots.filter(({ x, y }) => x >= 0 && y >= 0);
  for (const isWished of wishes) {
    // What is wished for is told quickly; what is free takes many looks at the ground.
    const spot = inWorld.find((tile) => isWished(tile) && isFree(tile));
    if (spot) return spot;
  }
  return inWorld.find(isFree) ?? at(Math.max(0, middleX), py + 1);
}

const at = (x: number, y: number): Point => ({ x, y });

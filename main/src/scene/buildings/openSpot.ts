import { BUILDING_TEMPLATES, type BuildingTemplateId } from "@brindova/content/game/templates";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";

const RINGS = 6;

/** The nearest tile on which a building may stand, or else the one before the player, whose refusal then shows. */
export function findOpenSpotNear(
  { x, y }: Readonly<Point>,
  templateId: BuildingTemplateId,
  isFree: (tile: Point) => boolean,
): Point {
  const px = Math.max(0, Math.floor(x / TILE_SIZE));
  const py = Math.max(0, Math.floor(y / TILE_SIZE));
  const { width, height } = BUILDING_TEMPLATES[templateId].footprint;
  const [middleX, middleY] = [px - Math.floor(width / 2), py - Math.floor(height / 2)];
  for (let ring = 1; ring <= RINGS; ring++) {
    const [east, south] = [px + ring, py + ring];
    const [west, north] = [px - width - ring + 1, py - height - ring + 1];
    const corners = [
      ...[at(middleX, south), at(middleX, north), at(east, middleY), at(west, middleY)],
      ...[at(east, south), at(west, south), at(east, north), at(west, north)],
    ];
    const free = corners.find((corner) => corner.x >= 0 && corner.y >= 0 && isFree(corner));
    if (free) return free;
  }
  return at(Math.max(0, middleX), py + 1);
}

const at = (x: number, y: number): Point => ({ x, y });

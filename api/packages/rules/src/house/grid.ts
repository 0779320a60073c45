import { HOME_ISLAND_TILES } from "@brindova/content/game/home-island";
import type { Point } from "@brindova/content/world-geography/units";
import { footprintCells, type WorldStructure } from "../game/structures";

/** The grounds of a house in the open world: ten cells square, and turned with the house. */

const LAST = HOME_ISLAND_TILES - 1;
/** The cells that the house itself covers. */
const HOUSE_CORNERS = [
  { x: 1, y: 1 },
  { x: 3, y: 3 },
];

export function rotateHomeCell({ x, y }: Readonly<Point>, rotation: number): Point {
  if (rotation === 90) return { x: LAST - y, y: x };
  if (rotation === 180) return { x: LAST - x, y: LAST - y };
  return rotation === 270 ? { x: y, y: LAST - x } : { x, y };
}

export type PlacedStructure = Pick<WorldStructure, "templateId" | "x" | "y" | "rotation">;

export interface HouseGridFrame {
  /** From a cell of the grounds to a tile of the world. */
  toWorld(cell: Readonly<Point>): Point;
  toLocal(tile: Readonly<Point>): Point;
  /** A structure by the cell of its corner; nothing when it stands wholly outside. */
  localStructure<Structure extends PlacedStructure>(structure: Structure): Structure | undefined;
}

export function houseGridFrame(house: Pick<PlacedStructure, "x" | "y" | "rotation">): HouseGridFrame {
  const corners = HOUSE_CORNERS.map((corner) => rotateHomeCell(corner, house.rotation));
  const origin = {
    x: house.x - Math.min(...corners.map(({ x }) => x)),
    y: house.y - Math.min(...corners.map(({ y }) => y)),
  };
  const inverse = (360 - house.rotation) % 360;
  const toLocal = ({ x, y }: Readonly<Point>) =>
    rotateHomeCell({ x: x - origin.x, y: y - origin.y }, inverse);
  return {
    toWorld(cell) {
      const { x, y } = rotateHomeCell(cell, house.rotation);
      return { x: origin.x + x, y: origin.y + y };
    },
    toLocal,
    localStructure(structure) {
      const cells = footprintCells(structure).map(toLocal);
      if (!cells.some(isOnGrounds)) return undefined;
      return {
        ...structure,
        x: Math.min(...cells.map(({ x }) => x)),
        y: Math.min(...cells.map(({ y }) => y)),
        rotation: (structure.rotation + inverse) % 360,
      };
    },
  };
}

function isOnGrounds({ x, y }: Readonly<Point>): boolean {
  return x >= 0 && y >= 0 && x <= LAST && y <= LAST;
}

/** Whether a structure stands wholly on a house's grounds. */
export function fitsHouseGrounds(
  house: Pick<PlacedStructure, "x" | "y" | "rotation">,
  structure: PlacedStructure,
): boolean {
  const { toLocal } = houseGridFrame(house);
  return footprintCells(structure).map(toLocal).every(isOnGrounds);
}

import { HOME_ISLAND_TILES } from "@brindova/content/game/home-island";
import { HEART_WORK_TEMPLATE } from "@brindova/content/heart-works";
import type { Point } from "@brindova/content/world-geography/units";
import { withinBuildingReach } from "../game/beside";
import { isWalkable } from "../game/collision";
import { openLandPlacementError } from "../game/placement";
import { footprintCells, type WorldStructure } from "../game/structures";
import { siteCenter } from "../play/sites";
import { houseGridFrame } from "./grid";
import { cellsOf, supportCells } from "./growth";
import type { VerticalHomeLayout } from "./rooms";

/** Where a contribution fitting can stand on the grounds of a house. */

type House = Pick<WorldStructure, "x" | "y" | "rotation">;

type Floors = Pick<VerticalHomeLayout, "rooms" | "stairs">;

export interface RefitSite extends Point {
  rotation: number;
}

const keyOf = ({ x, y }: Readonly<Point>) => `${x}:${y}`;

/** The tiles on which the upper rooms and the stairs of a house rest. */
export function homeSupportCells(house: House, floors: Floors | undefined): Set<string> {
  if (!floors) return new Set();
  const { toWorld } = houseGridFrame(house);
  const cells = [...floors.rooms.flatMap(supportCells), ...floors.stairs.flatMap(cellsOf)];
  return new Set(cells.map((cell) => keyOf(toWorld(cell))));
}

export interface RefitGround {
  house: House;
  floors: Floors | undefined;
  structures: readonly WorldStructure[];
  /** Where the owner stands. */
  owner: Readonly<Point>;
  /** The fitting whose place may be taken. */
  replaced?: WorldStructure;
}

const fittingAt = ({ x, y, rotation }: RefitSite): WorldStructure => ({
  id: "refit-preview",
  templateId: HEART_WORK_TEMPLATE,
  version: 1,
  x,
  y,
  rotation,
});

/** All but the dear look at the ground. */
function isFree(site: RefitSite, owner: Readonly<Point>, supports: ReadonlySet<string>): boolean {
  const fitting = fittingAt(site);
  return (
    withinBuildingReach(owner, fitting) &&
    isWalkable(owner, [fitting]) &&
    !footprintCells(fitting).some((cell) => supports.has(keyOf(cell)))
  );
}

/** The nearest place beside the owner, or that of the fitting which is replaced. */
export function refitSiteNear({
  house,
  floors,
  structures,
  owner,
  replaced,
}: RefitGround): RefitSite | undefined {
  // A starter heart is named after the house that it stands on, and that stays.
  const cleared = replaced?.templateId === HEART_WORK_TEMPLATE ? replaced : undefined;
  if (cleared && withinBuildingReach(owner, cleared)) {
    const { x, y, rotation } = cleared;
    return { x, y, rotation };
  }
  const supports = homeSupportCells(house, floors);
  const free = sitesOf(house).filter((site) => isFree(site, owner, supports));
  const distance = (site: RefitSite) => {
    const { x, y } = siteCenter(fittingAt(site));
    return Math.hypot(x - owner.x, y - owner.y);
  };
  return free
    .toSorted((a, b) => distance(a) - distance(b))
    .find((site) => !openLandPlacementError(structures, fittingAt(site), cleared?.id));
}

/** Whether the owner may have a fitting there: the same rules, for one place. */
export function isRefitSite(ground: RefitGround, site: RefitSite): boolean {
  const { house, floors, structures, owner, replaced } = ground;
  const isSame = replaced?.x === site.x && replaced.y === site.y && replaced.rotation === site.rotation;
  if (isSame && withinBuildingReach(owner, replaced)) return true;
  return (
    sitesOf(house).some(({ x, y, rotation }) => x === site.x && y === site.y && rotation === site.rotation) &&
    isFree(site, owner, homeSupportCells(house, floors)) &&
    !openLandPlacementError(structures, fittingAt(site), replaced?.id)
  );
}

function sitesOf(house: House): RefitSite[] {
  const { toWorld } = houseGridFrame(house);
  const along = HOME_ISLAND_TILES - 1;
  return Array.from({ length: along ** 2 }, (_, index) => {
    const [column, row] = [index % along, Math.floor(index / along)];
    const a = toWorld({ x: column, y: row });
    const b = toWorld({ x: column + 1, y: row + 1 });
    return { x: Math.min(a.x, b.x), y: Math.min(a.y, b.y), rotation: house.rotation };
  });
}

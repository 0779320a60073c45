import {
  COMMUNITY_HALL_REACH,
  communityHallWorkPoint,
  PROJECT_SITE_REACH,
  type ProjectSite,
  projectWorkPoint,
} from "@brindova/content/home-projects/sites";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { turnedFootprint } from "./structures";

/** Whether the player stands near enough to work at a building. Distances are world units. */

export const BUILDING_REACH = 36;

type Footprint = ProjectSite & { templateId: string };

/** 0 on the footprint itself. */
export function distanceToFootprint({ x, y }: Readonly<Point>, structure: Readonly<Footprint>): number {
  const { width, height } = turnedFootprint(structure);
  const beyond = (offset: number, tiles: number) => Math.max(0, -offset, offset - tiles * TILE_SIZE);
  return Math.hypot(beyond(x - structure.x * TILE_SIZE, width), beyond(y - structure.y * TILE_SIZE, height));
}

export function withinBuildingReach(point: Readonly<Point>, structure: Readonly<Footprint>): boolean {
  return distanceToFootprint(point, structure) <= BUILDING_REACH;
}

/** At the work point of a shared project, or at its site. */
export function withinChartHouseReach(
  point: Readonly<Point>,
  site: Readonly<ProjectSite>,
  templateId = "CHART_HOUSE",
): boolean {
  const work = projectWorkPoint(site, templateId);
  const isAtWork = Math.hypot(point.x - work.x, point.y - work.y) <= PROJECT_SITE_REACH;
  return isAtWork || withinBuildingReach(point, { ...site, templateId });
}

export function withinCommunityHallReach(point: Readonly<Point>, hall: Readonly<ProjectSite>): boolean {
  const work = communityHallWorkPoint(hall);
  const isAtWork = Math.hypot(point.x - work.x, point.y - work.y) <= COMMUNITY_HALL_REACH;
  return isAtWork || withinBuildingReach(point, { ...hall, templateId: "COMMUNITY_HALL" });
}

/** Why what is fitted together from parts may not be begun there: its builder holds them in hand. */
export function fittingPlaceError(
  builder: Readonly<Point> | undefined,
  structure: Readonly<Footprint>,
): string | undefined {
  if (structure.templateId !== "CHART_HOUSE" && structure.templateId !== "COMMUNITY_HALL") return undefined;
  const isBeside = builder && withinBuildingReach(builder, structure);
  return isBeside ? undefined : "Stand beside this footprint to fit its components.";
}

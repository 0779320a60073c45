import { homeDoorPoint } from "../game/home-island";
import { rotateOffset } from "../machines";
import { deepFreeze } from "../table";
import { type Point, TILE_SIZE } from "../world-geography/units";

/** Where a shared building project stands: the tile of its corner, and how it is turned. */
export interface ProjectSite {
  x: number;
  y: number;
  rotation: number;
}

/** In world units, around the point where a project is worked on. */
export const PROJECT_SITE_REACH = 96;
export const COMMUNITY_HALL_REACH = 76;
export const LOOKOUT_REACH = 96;

export const LOOKOUT_PARTS = deepFreeze({ FRAME: 2, FOOTING: 2, LENS_ASSEMBLY: 1 });

export function isLookout(templateId: string | undefined): boolean {
  return templateId === "LOOKOUT_WALK" || templateId === "HOME_LOOKOUT";
}

export function lookoutName(templateId: string): string {
  return templateId === "LOOKOUT_WALK" ? "Lookout Walk" : "Home Lookout";
}

export function projectBlueprintName(templateId?: string): string {
  if (templateId && isLookout(templateId)) return lookoutName(templateId);
  return templateId === "COMMUNITY_HALL" ? "Community Hall" : "Chart House";
}

/** A Lookout is four tiles long and two wide. */
export function lookoutCentre({ x, y, rotation }: ProjectSite): Point {
  const lies = rotation % 180 === 0;
  return { x: x * TILE_SIZE + (lies ? 64 : 32), y: y * TILE_SIZE + (lies ? 32 : 64) };
}

/** Where one steps onto a Lookout: half a tile beyond either short end. */
export function lookoutWalkEnds(site: ProjectSite): [Point, Point] {
  const { x, y } = lookoutCentre(site);
  if (site.rotation % 180 === 0)
    return [
      { x: x - 80, y },
      { x: x + 80, y },
    ];
  return [
    { x, y: y - 80 },
    { x, y: y + 80 },
  ];
}

/** The four places for a Lookout Walk around a Community Hall, the one in front of it first. */
export function lookoutNeighbourSites({ x, y, rotation }: ProjectSite): ProjectSite[] {
  const around = [
    { x, y: y - 3, rotation: 0 },
    { x: x + 5, y, rotation: 90 },
    { x, y: y + 5, rotation: 180 },
    { x: x - 3, y, rotation: 270 },
  ];
  const first = rotation / 90;
  return [...around.slice(first), ...around.slice(0, first)];
}

export function communityHallWorkPoint({ x, y, rotation }: ProjectSite): Point {
  const { dx, dy } = rotateOffset(0, 72, rotation);
  return { x: x * TILE_SIZE + 64 + dx, y: y * TILE_SIZE + 64 + dy };
}

export function projectWorkPoint(site: ProjectSite, templateId = "CHART_HOUSE"): Point {
  if (isLookout(templateId)) return lookoutCentre(site);
  return templateId === "COMMUNITY_HALL" ? communityHallWorkPoint(site) : homeDoorPoint(site);
}

export function projectSlotTarget(projectId: string, site: ProjectSite, templateId = "CHART_HOUSE") {
  return {
    id: `home-project:${projectId}`,
    ...projectWorkPoint(site, templateId),
    label: `${projectBlueprintName(templateId)} project`,
    action: "USE_MACHINE",
    navigation: "walk",
    range: PROJECT_SITE_REACH,
  } as const;
}

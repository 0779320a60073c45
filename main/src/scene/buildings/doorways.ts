import { TILE_SIZE, UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import { structureDoor } from "@brindova/rules/game/collision";
import { turnedFootprint, type WorldStructure } from "@brindova/rules/game/structures";
import { isClearOfScenery } from "@brindova/rules/locomotion/scenery-guards";
import { siteCenter } from "@brindova/rules/play/sites";

const WITH_DOOR: ReadonlySet<string> = new Set(["CABIN", "CHART_HOUSE", "COMMUNITY_HALL"]);

/** In world units: so much of the ground before a door is its owner's way out and their view. */
const FORECOURT = 160;
/** To either side of the middle of the door. */
const ASIDE = 48;

export const hasDoor = (templateId: string): boolean => WITH_DOOR.has(templateId);

/** Whether a plan lies where nothing grows. What grows makes room for a building, but not for its plan. */
export function isInTheOpen(plan: WorldStructure, structures: readonly WorldStructure[]): boolean {
  const { width, height } = turnedFootprint(plan);
  const radiusM = (Math.max(width, height) * TILE_SIZE) / 2 / UNITS_PER_METRE;
  return isClearOfScenery(structures, siteCenter(plan), radiusM);
}

/** Whether a plan lies right before somebody's door. One may build there, but it is no place to propose. */
export function liesBeforeDoor(plan: WorldStructure, structures: readonly WorldStructure[]): boolean {
  const { width, height } = turnedFootprint(plan);
  const [left, top] = [plan.x * TILE_SIZE, plan.y * TILE_SIZE];
  const [right, bottom] = [left + width * TILE_SIZE, top + height * TILE_SIZE];
  return structures.some((structure) => {
    if (!hasDoor(structure.templateId)) return false;
    const { door, outward } = structureDoor(structure);
    const end = { x: door.x + outward.x * FORECOURT, y: door.y + outward.y * FORECOURT };
    const [sideX, sideY] = outward.x === 0 ? [ASIDE, 0] : [0, ASIDE];
    return (
      left < Math.max(door.x, end.x) + sideX &&
      right > Math.min(door.x, end.x) - sideX &&
      top < Math.max(door.y, end.y) + sideY &&
      bottom > Math.min(door.y, end.y) - sideY
    );
  });
}

import { isInCaveRock, nearestSeaCave } from "@brindova/content/sea-caves/entrances";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { distanceToFootprint } from "@brindova/rules/game/beside";
import { structureDoor } from "@brindova/rules/game/collision";
import { turnedFootprint, type WorldStructure } from "@brindova/rules/game/structures";
import { planeDistance } from "@brindova/rules/game/tiles";

const WITH_DOOR: ReadonlySet<string> = new Set(["CABIN", "CHART_HOUSE", "COMMUNITY_HALL"]);

/** In world units: so much of the ground before a door is its owner's way out and their view. */
const FORECOURT = 160;
/** To either side of the middle of the door. */
const ASIDE = 48;

/** How far before the door one stands: in the door itself nobody would see them. */
const DOORSTEP = 20;

export function doorstepOf(house: Pick<WorldStructure, "x" | "y" | "rotation">): Point {
  const { door, outward } = structureDoor(house);
  return { x: door.x + outward.x * DOORSTEP, y: door.y + outward.y * DOORSTEP };
}

/** How far before the mouth of a cave one sees it, and whoever comes out stands there. */
const BEFORE_MOUTH = 44;
/** From its middle to the middle of the rocks at its sides: what lies further out is beside the cave. */
const CAVE_SIDE = 48;

/** Where one stops who was led to a point: in a House and its door, or in a cave and its mouth, it is the step before that. */
export function stopBeforeDoor(goal: Readonly<Point>, structures: readonly WorldStructure[]): Point {
  const cave = isInCaveRock(goal) ? nearestSeaCave(goal) : null;
  if (cave && Math.abs(goal.x - cave.x) < CAVE_SIDE) return { x: cave.x, y: cave.y + BEFORE_MOUTH };
  const house = structures.find(
    (structure) =>
      structure.templateId === "CABIN" &&
      (distanceToFootprint(goal, structure) === 0 ||
        planeDistance(structureDoor(structure).door, goal) < DOORSTEP),
  );
  return house ? doorstepOf(house) : { x: goal.x, y: goal.y };
}

const hasDoor = (templateId: string): boolean => WITH_DOOR.has(templateId);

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

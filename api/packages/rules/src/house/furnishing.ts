/*
 * Decides whether a furnishing may be put into a room away from the ground floor, and answers with
 * the first reason against it. The checks run from the room and the template over the decoration
 * limit to the position, and only then look at doorways, stair landings and other furnishings.
 * Positions are centres, measured from the corner of the room; only the doorways are compared in
 * coordinates of the whole house. Nothing here changes the layout.
 */
import {
  ROOM_FURNISHINGS,
  ROOM_LAYOUT,
  type RoomFurnishing,
  roomGridToPixels,
} from "@brindova/content/cabin";
import {
  type DecorationUsage,
  decorationLimitError,
  HOUSE_LAYOUT_LIMIT,
} from "@brindova/content/game/home-island";
import { forDevelopers } from "@brindova/content/result";
import { planeDistance } from "../game/tiles";
import {
  type HouseFurnishing,
  type HouseRoom,
  isDeepStair,
  roomDoorways,
  roomForStair,
  type VerticalHomeLayout,
} from "./rooms";

/**
 * The gap that the footprint keeps from each side of the room, in the units of the placement.
 */
const WALL = 8;
/**
 * Depth is measured away from the wall, half width along it, both from the middle of the doorway.
 */
const DOORWAY_DEPTH = 28;
const DOORWAY_HALF_WIDTH = 34;

/** Why a furnishing may not stand in a room of an upper or lower floor; nothing when it may. */
export function roomFurnishingPlacementError(
  layout: VerticalHomeLayout,
  decorations: number | DecorationUsage,
  placement: HouseFurnishing,
): string | undefined {
  if (placement.floor === 0) return forDevelopers("Use standard home placement on the ground floor.");
  // Both must match: a room id on another floor does not count.
  const room = layout.rooms.find(({ id, floor }) => id === placement.moduleId && floor === placement.floor);
  if (!room) return forDevelopers("Target room module does not exist on that floor.");
  const template = furnishingOf(placement);
  if (!template) return forDevelopers("Unknown room furnishing template.");
  // A bare number leaves out the furnishings of this layout, so they are added: 10 with one
  // furnishing here makes 11. A usage object is taken as already complete.
  const limitError = decorationLimitError(
    typeof decorations === "number"
      ? { used: decorations + layout.furnishings.length, limit: HOUSE_LAYOUT_LIMIT }
      : decorations,
  );
  if (limitError) return limitError;

  const { x, y } = placement;
  const { minX, maxX, minY, maxY } = ROOM_LAYOUT.furnishBounds;
  // Written as a negation so that NaN, which fails every comparison, is turned away too.
  if (!(x >= minX && x <= maxX && y >= minY && y <= maxY)) {
    return "Place furnishings inside the room interior bounds.";
  }
  const { width, height } = turned(template, placement.rotation);
  // The bounds above hold only the centre. At x 30, a piece wider than 44 passes them and still
  // fails here, as 30 - 22 is exactly 8.
  const isWhole =
    x - width / 2 >= WALL &&
    x + width / 2 <= ROOM_LAYOUT.width - WALL &&
    y - height / 2 >= WALL &&
    y + height / 2 <= ROOM_LAYOUT.height - WALL;
  if (!isWhole) return "Keep the whole furnishing within the room.";
  // What can be walked on blocks nobody, so it may lie in doorways, on landings and under other
  // furnishings.
  if (template.walkable) return undefined;

  return blockedWay(layout, room, placement, template) ?? overlap(layout, placement, { width, height });
}

/** Doors and stairs stay clear of its longer side, however it is turned. */
function blockedWay(
  layout: VerticalHomeLayout,
  room: HouseRoom,
  placement: HouseFurnishing,
  { width, height }: RoomFurnishing,
): string | undefined {
  const halfLonger = Math.max(width, height) / 2;
  // Doorways are given in house coordinates, so the placement is shifted by the room's corner. The
  // landings below are relative to the room and take it unshifted.
  const corner = roomGridToPixels(room);
  const at = { x: corner.x + placement.x, y: corner.y + placement.y };
  const isInDoorway = roomDoorways(room, layout.rooms).some(
    ({ axis, along, coordinate, center }) =>
      Math.abs(at[axis] - coordinate) < DOORWAY_DEPTH + halfLonger &&
      Math.abs(at[along] - center) < DOORWAY_HALF_WIDTH + halfLonger,
  );
  if (isInDoorway) return "Keep the shared doorway clear.";
  const clearance = ROOM_LAYOUT.stairClearanceRadius + halfLonger;
  if (planeDistance(placement, ROOM_LAYOUT.upperStairLanding) < clearance) {
    return "Keep the stair landing clear so visitors can ascend and descend safely.";
  }
  // The first landing is kept clear in every room, this one only in the room from which a stair
  // leads farther from the ground.
  const goesOn = layout.stairs.some(
    (stair) => isDeepStair(stair, room.floor) && roomForStair(stair, room.floor, layout)?.id === room.id,
  );
  return goesOn && planeDistance(placement, ROOM_LAYOUT.onwardStairLanding) < clearance
    ? "Keep the onward stair landing clear so visitors can reach the next level safely."
    : undefined;
}

function overlap(
  { furnishings }: VerticalHomeLayout,
  { x, y, moduleId, floor }: HouseFurnishing,
  { width, height }: { width: number; height: number },
): string | undefined {
  // The placement itself is not left out, so the layout must not hold it yet.
  const overlaps = furnishings.some((other) => {
    const template = furnishingOf(other);
    if (other.moduleId !== moduleId || other.floor !== floor || !template || template.walkable) return false;
    const size = turned(template, other.rotation);
    // Both distances must fall short of half the summed sizes. Widths of 48 and 32 with centres 40
    // apart only touch, which is allowed.
    return (
      Math.abs(other.x - x) < (size.width + width) / 2 && Math.abs(other.y - y) < (size.height + height) / 2
    );
  });
  return overlaps ? "That space in the room already holds another furnishing." : undefined;
}

/**
 * Template ids are plain strings, so the table is read as one that may have no entry.
 */
function furnishingOf({ templateId }: Pick<HouseFurnishing, "templateId">): RoomFurnishing | undefined {
  return (ROOM_FURNISHINGS as Readonly<Record<string, RoomFurnishing | undefined>>)[templateId];
}

function turned({ width, height }: RoomFurnishing, rotation: number): { width: number; height: number } {
  return rotation % 180 === 0 ? { width, height } : { width: height, height: width };
}

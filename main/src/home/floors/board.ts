/*
 * Works out what can be shown and done on one floor of a house, without keeping any state.
 * planFloor combines the layout, which says what stands, with the survey, which says where more
 * may be built; with no survey the legal places are empty but the rest still holds. The other
 * functions place furnishings and translate between the cells of the drawn grounds and the places
 * for rooms. Rules on support, removal and furnishing come from the house rules and are only asked
 * here.
 */
import {
  floorLabel,
  floorModuleCost,
  type ModuleCost,
  ROOM_FURNISHING_IDS,
  ROOM_FURNISHINGS,
  type RoomFurnishingId,
} from "@brindova/content/cabin";
import type { DecorationUsage } from "@brindova/content/game/home-island";
import { HOME_ISLAND_TILES } from "@brindova/content/game/home-island";
import type { Point } from "@brindova/content/world-geography/units";
import { orderedClearSteps } from "@brindova/rules/house/clearing";
import { floorBefore, roomsOn } from "@brindova/rules/house/floors";
import { roomFurnishingPlacementError } from "@brindova/rules/house/furnishing";
import type { RoomPlace, StairPlace } from "@brindova/rules/house/growth";
import { type DismantleStep, verticalRemovalBlocker } from "@brindova/rules/house/removal";
import type { HouseRoom, VerticalHomeLayout } from "@brindova/rules/house/rooms";
import type { Translate } from "../../i18n";
import { buildingName } from "../../i18n/content-names";

/** What the board of a house's floors offers, worked out from the layout and the last survey. */

export interface VerticalSurvey {
  /**
   * Of the layout that was surveyed. The board drops the survey when this differs from the
   * layout's own.
   */
  revision: number;
  legalRooms: readonly RoomPlace[];
  legalStairs: readonly StairPlace[];
  /**
   * Only colours the plan. Which rooms are legal is read from legalRooms, not worked out from
   * these.
   */
  protectedColumns: readonly Point[];
}

export interface FloorPlan {
  floor: number;
  /**
   * The neighbouring floor on the way to the ground, which has to carry this one.
   */
  inner: number;
  rooms: readonly HouseRoom[];
  /** Something carries this floor. */
  isSupported: boolean;
  roomCost: ModuleCost;
  stair: VerticalHomeLayout["stairs"][number] | undefined;
  legalRooms: readonly RoomPlace[];
  legalStairs: readonly StairPlace[];
  targets: readonly DismantleTarget[];
  clearing: readonly DismantleStep[];
}

export interface DismantleTarget extends DismantleStep {
  label: string;
  /**
   * Why it cannot be removed now; undefined when it can.
   */
  blocker: string | undefined;
}

/** As it stands in a sentence. */
export function floorName(t: Translate, floor: number): string {
  return t(`floors.name.${floor}`, {}, floorLabel(floor).toLowerCase());
}

export function planFloor(
  t: Translate,
  layout: VerticalHomeLayout,
  survey: VerticalSurvey | null,
  floor: number,
): FloorPlan {
  const inner = floorBefore(floor);
  const rooms = roomsOn(layout, floor);
  // A standing stair may be stored in either direction, so both are tried. The legal stairs below
  // are taken only from the inner floor to this one.
  const stair = layout.stairs.find(
    ({ fromFloor, toFloor }) =>
      (fromFloor === inner && toFloor === floor) || (fromFloor === floor && toFloor === inner),
  );
  // The ground always carries. Otherwise a single room on the inner floor is enough: with inner 1,
  // floor 2 is supported once floor 1 has a room.
  return {
    floor,
    inner,
    rooms,
    stair,
    isSupported: inner === 0 || roomsOn(layout, inner).length > 0,
    roomCost: floorModuleCost(floor),
    legalRooms: survey?.legalRooms.filter((place) => place.floor === floor) ?? [],
    legalStairs:
      survey?.legalStairs.filter(({ fromFloor, toFloor }) => fromFloor === inner && toFloor === floor) ?? [],
    targets: dismantleTargets(t, layout, floor, stair),
    clearing: orderedClearSteps(layout, floor),
  };
}

function dismantleTargets(
  t: Translate,
  layout: VerticalHomeLayout,
  floor: number,
  stair: FloorPlan["stair"],
): DismantleTarget[] {
  // Rounds for the label alone: 47.6 and 40.2 read "(48, 40)".
  const at = ({ x, y }: Point) => `(${Math.round(x)}, ${Math.round(y)})`;
  const targets = [
    ...layout.furnishings
      .filter((furnishing) => furnishing.floor === floor)
      .map((furnishing) => {
        const { id = "", templateId } = furnishing;
        // A template that is not in the table keeps its raw id as its name, so the entry can still
        // be listed and removed.
        const english = ROOM_FURNISHINGS[templateId as RoomFurnishingId]?.name ?? templateId;
        const name = buildingName(t, templateId, english);
        return { kind: "furnishing" as const, id, label: `${name} ${at(furnishing)}` };
      }),
    ...roomsOn(layout, floor).map((room) => ({
      kind: "room" as const,
      id: room.id,
      label: t("floors.roomAt", { floor: floorName(t, floor), at: at(room) }, "{{floor}} room {{at}}"),
    })),
    ...(stair
      ? [
          {
            kind: "stair" as const,
            id: stair.id,
            label: t("floors.stairs", { inner: floorBefore(floor), floor }, "Stairs {{inner}}↔{{floor}}"),
          },
        ]
      : []),
  ];
  // Asked of the whole layout, not of this floor alone, since what stands on another floor can
  // hold a piece in place.
  return targets.map((target) => ({ ...target, blocker: verticalRemovalBlocker(layout, target) }));
}

/**
 * The spots tried in a room, 4 rows by 5 columns, so 20 at most.
 */
const ROWS = [40, 68, 96, 132];
const COLUMNS = [48, 84, 128, 172, 210];

/** The first spot of a room where a furnishing may stand; nothing when there is none. */
export function furnishingSpot(
  layout: VerticalHomeLayout,
  decorations: DecorationUsage | undefined,
  room: HouseRoom,
  templateId: RoomFurnishingId,
): Point | undefined {
  // Row by row: (48, 40), (84, 40) and so on to (210, 40), then (48, 68). The order decides which
  // spot is found first.
  const points = ROWS.flatMap((y) => COLUMNS.map((x) => ({ x, y })));
  const here = layout.furnishings.filter(({ moduleId }) => moduleId === room.id);
  return points.find((point) => {
    // Passes over a spot that is taken exactly, whatever the placement rules say of it.
    if (here.some(({ x, y }) => x === point.x && y === point.y)) return false;
    // Has the rotation 0 that the furnishing order sends as well; the two must stay alike.
    const candidate = { moduleId: room.id, floor: room.floor, templateId, ...point, rotation: 0 };
    return roomFurnishingPlacementError(layout, decorations ?? 0, candidate) === undefined;
  });
}

export type CellState = "built" | "selected" | "protected" | "free";

/** The grounds of the house from above, row by row. */
export function groundCells(
  { rooms }: Pick<FloorPlan, "rooms">,
  chosen: Point | undefined,
  survey: VerticalSurvey | null,
): CellState[] {
  // One cell for each tile of a square, in the order in which the grid draws them.
  return Array.from({ length: HOME_ISLAND_TILES ** 2 }, (_, index) => {
    const cell = cellAt(index);
    // The first match wins: a room hides the choice, and the choice hides a protected column.
    if (rooms.some((room) => covers(room, cell))) return "built";
    if (chosen && covers(chosen, cell)) return "selected";
    const isProtected = survey?.protectedColumns.some(({ x, y }) => x === cell.x && y === cell.y);
    return isProtected ? "protected" : "free";
  });
}

/** The place for a room that a cell of the grounds means: the one that begins there, or else one that covers it. */
export function roomPlaceAt(
  { legalRooms }: Pick<FloorPlan, "legalRooms">,
  index: number,
): RoomPlace | undefined {
  // Places can overlap. With places at (2, 2) and (3, 2), the cell (3, 2) lies in both but means
  // the second, as that one begins there; the cell (2, 3) can only mean the first.
  const cell = cellAt(index);
  return (
    legalRooms.find(({ x, y }) => x === cell.x && y === cell.y) ??
    legalRooms.find((place) => covers(place, cell))
  );
}

/**
 * Counts to the right, then down: the first index after a full row gives x 0, y 1. groundCells and
 * roomPlaceAt both rely on it, so a tap finds the cell that was drawn.
 */
function cellAt(index: number): Point {
  return { x: index % HOME_ISLAND_TILES, y: Math.floor(index / HOME_ISLAND_TILES) };
}

/**
 * A room takes 2 by 2 cells from its corner: one at (3, 4) covers x 3 and 4 and y 4 and 5, but not
 * (5, 4).
 */
function covers(room: Point, { x, y }: Point): boolean {
  return x >= room.x && x < room.x + 2 && y >= room.y && y < room.y + 2;
}

/**
 * The labels are the English names; Works passes them to buildingName together with the id.
 */
export const FURNISHING_OPTIONS = ROOM_FURNISHING_IDS.map((id) => ({ id, label: ROOM_FURNISHINGS[id].name }));

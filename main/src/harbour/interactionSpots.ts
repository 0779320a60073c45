import { CABIN_INTERIOR_LAYOUT, type InteriorPiece } from "@brindova/content/interiors";
import type { Point } from "@brindova/content/world-geography/units";
import type { Facing } from "../engine3d/renderState";

/** A place where a character rests or uses something. */
export interface InteractionSpot {
  id: string;
  kind: "lie" | "sit" | "use";
  /** What the player is offered. */
  label: string;
  /** Shown as long as the pose is held. */
  status: string;
  /** Where the character is put. */
  anchor: Point;
  facing: Facing;
  /** The player must stand this near to it. */
  reachCenter: Point;
  reachRadius: number;
}

type Furniture = Omit<InteractionSpot, "anchor"> & { anchor?: Point };

/** Above a piece of furniture it is seen too, for it stands upright. */
const HEIGHT = 12;
const LEAST_MARGIN = 8;
/** In pixels. */
const FINGER = 16;

const SEAT = {
  kind: "sit",
  label: "Sit at table",
  status: "Sitting at the dining table · move or click again to stand up",
  anchor: { x: 210, y: 118 },
  facing: "north",
  reachCenter: { x: 210, y: 85 },
  reachRadius: 120,
} as const;

const FURNITURE: ReadonlyMap<string, Furniture> = new Map<string, Furniture>([
  [
    "bed",
    {
      id: "cabin:bed",
      kind: "lie",
      label: "Rest in bed",
      status: "Resting in bed · click bed again to get up",
      anchor: { x: 48, y: 55.68 },
      facing: "south",
      reachCenter: { x: 48, y: 48 },
      reachRadius: 120,
    },
  ],
  ["desk", { id: "cabin:desk", ...SEAT }],
  [
    "cupboard",
    {
      id: "cabin:cupboard",
      kind: "use",
      label: "Open storage cabinet",
      status: "Opening 36-slot House Cabinet storage",
      facing: "west",
      reachCenter: { x: 32, y: 136 },
      reachRadius: 112,
    },
  ],
  ["table", { id: "cabin:table", ...SEAT }],
]);

/** The furniture under a tap inside the house, in interior units. */
export function cabinFurnitureSpots(
  point: Readonly<Point>,
  player: Readonly<Point>,
  zoom = 1,
): InteractionSpot | null {
  const margin = Math.max(LEAST_MARGIN, FINGER / zoom);
  const piece = CABIN_INTERIOR_LAYOUT.furniture.find((candidate) => covers(candidate, point, margin));
  const spot = piece && FURNITURE.get(piece.id);
  return spot ? { ...spot, anchor: spot.anchor ?? { x: player.x, y: player.y } } : null;
}

function covers({ x, y, width, height }: InteriorPiece, point: Readonly<Point>, margin: number): boolean {
  const isAcross = point.x >= x - margin && point.x <= x + width + margin;
  return isAcross && point.y >= y - HEIGHT - margin && point.y <= y + height + margin;
}

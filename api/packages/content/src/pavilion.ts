import { rotateOffset } from "./machines";
import { deepFreeze } from "./table";
import type { UsableId } from "./usables";
import { type Point, TILE_SIZE } from "./world-geography/units";

/** A Pavilion's fixed geometry, in world units from its centre and before it is turned, and its two puzzles. */

/** From the board, for whoever starts, joins or ends a round. */
export const PAVILION_REACH = 52;
export const PAVILION_PARTICIPANT_LIMIT = 16;
export const PAVILION_PUZZLES = deepFreeze(["bells", "mirrors"] as const);
export const PAVILION_FOOTPRINT_TILES = 3;

export interface PavilionSlot extends Point {
  label: string;
  item: "FOOTING" | "FRAME" | "LENS_ASSEMBLY";
  /** The finish that the part must have. */
  variant: "smooth" | "straight" | "focused";
}

// biome-ignore format: a slot a line
export const PAVILION_COMPONENT_SLOTS: readonly PavilionSlot[] = deepFreeze([
  { label: "West footing", item: "FOOTING", variant: "smooth",   x: -34, y: 22 },
  { label: "East footing", item: "FOOTING", variant: "smooth",   x: 34,  y: 22 },
  { label: "West frame",   item: "FRAME",   variant: "straight", x: -34, y: -16 },
  { label: "Cross frame",  item: "FRAME",   variant: "straight", x: 0,   y: -30 },
  { label: "East frame",   item: "FRAME",   variant: "straight", x: 34,  y: -16 },
]);

/** The parts of the Mirror Upgrade. */
// biome-ignore format: a slot a line
export const PAVILION_OPTICS_SLOTS: readonly PavilionSlot[] = deepFreeze([
  { label: "Optics footing",       item: "FOOTING",       variant: "smooth",   x: -36, y: 30 },
  { label: "West mirror frame",    item: "FRAME",         variant: "straight", x: -28, y: 12 },
  { label: "East mirror frame",    item: "FRAME",         variant: "straight", x: 28,  y: 12 },
  { label: "Focused lens cradle",  item: "LENS_ASSEMBLY", variant: "focused",  x: -36, y: 30 },
]);

const at = (x: number, y: number): Point => ({ x, y });

export const PAVILION_BOARD_OFFSET: Readonly<Point> = deepFreeze(at(0, 36));
export const PAVILION_BELL_OFFSETS = deepFreeze([at(-28, -19), at(0, -30), at(28, -19)]);
/** West, middle, east. */
export const PAVILION_MIRROR_OFFSETS = deepFreeze([at(-28, 12), at(0, 0), at(28, 12)]);
/** Where the light comes from. */
export const PAVILION_LENS_OFFSET: Readonly<Point> = deepFreeze(at(-36, 30));
/** West, north, east. */
export const PAVILION_LAMP_OFFSETS = deepFreeze([at(-13, -39), at(14, -40), at(39, -36)]);
export const PAVILION_MIRROR_NAMES = deepFreeze(["west mirror", "middle mirror", "east mirror"]);
export const PAVILION_LAMP_NAMES = deepFreeze(["west lamp", "north lamp", "east lamp"]);

/** The bells, numbered from 1, to ring at each step of a round. */
export const PAVILION_BELL_CUES: readonly (readonly number[])[] = deepFreeze([[1], [2, 3], [3], [1, 2]]);

/** What a mirror round asks for: the lamps to light, numbered from 1, in their order. */
export const PAVILION_MIRROR_VARIANTS = deepFreeze([
  { id: "direct", label: "West Lamp", receivers: [1], clue: "Aim the west mirror at the west lamp." },
  {
    id: "relay",
    label: "North Relay",
    receivers: [2],
    clue: "Pass the light through the west and middle mirrors to the north lamp.",
  },
  {
    id: "two-lamps",
    label: "Two Lamps",
    receivers: [2, 3],
    clue: "Light the north lamp first, then relay through the east mirror to the east lamp.",
  },
] as const);

type MirrorLink = { lamp: number } | { mirror: number } | null;

/** What each aim of each mirror points at; the first aim is parked. */
const PAVILION_MIRROR_LINKS: readonly (readonly MirrorLink[])[] = deepFreeze([
  [null, { lamp: 1 }, { mirror: 1 }],
  [null, { lamp: 2 }, { mirror: 2 }],
  [null, { lamp: 3 }],
]);

export interface MirrorAim {
  label: string;
  /** Absent when parked. */
  point?: Readonly<Point>;
}

export function mirrorAimTarget(mirror: number, angle: number): MirrorAim {
  const link = PAVILION_MIRROR_LINKS[mirror]?.[angle];
  if (!link) return { label: "Parked" };
  if ("mirror" in link) {
    return { label: PAVILION_MIRROR_NAMES[link.mirror], point: PAVILION_MIRROR_OFFSETS[link.mirror] };
  }
  return { label: PAVILION_LAMP_NAMES[link.lamp - 1], point: PAVILION_LAMP_OFFSETS[link.lamp - 1] };
}

export interface MirrorTrace {
  /** From the lens on. */
  path: Readonly<Point>[];
  /** The lamp that the light reaches. */
  receiver?: number;
}

/** Follows the light from the lens through the mirrors. Links lead onwards only, so it ends. */
export function traceMirrorLight(angles: readonly number[]): MirrorTrace {
  const path: Readonly<Point>[] = [PAVILION_LENS_OFFSET];
  let mirror = 0;
  for (;;) {
    path.push(PAVILION_MIRROR_OFFSETS[mirror]);
    const link = PAVILION_MIRROR_LINKS[mirror][angles[mirror]];
    if (!link) return { path };
    if ("lamp" in link) return { path: [...path, PAVILION_LAMP_OFFSETS[link.lamp - 1]], receiver: link.lamp };
    mirror = link.mirror;
  }
}

export function pavilionPointToWorld(
  structure: { x: number; y: number; rotation: number },
  offset: Readonly<Point>,
): Point {
  const { dx, dy } = rotateOffset(offset.x, offset.y, structure.rotation);
  const half = (PAVILION_FOOTPRINT_TILES * TILE_SIZE) / 2;
  return { x: structure.x * TILE_SIZE + half + dx, y: structure.y * TILE_SIZE + half + dy };
}

export function pavilionBoardTargetId(structureId: string): UsableId {
  return `pav:${structureId}:board`;
}

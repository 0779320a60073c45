/*
 * Finds what a tap means in places where a character can lie, sit or use something, inside the
 * cabin and around the homes. A tap is tested against shapes widened by a margin that grows as the
 * view zooms out, and the first hit becomes a spot with its pose, texts and anchor. Around a home,
 * placed structures are tried before the fixed places of the island. Whether the player is near
 * enough is not tested here: the spot only carries the centre and radius of its reach.
 */
import { isBuildingTemplateId } from "@brindova/content/game/templates";
import { CABIN_INTERIOR_LAYOUT, type InteriorPiece } from "@brindova/content/interiors";
import type { Point } from "@brindova/content/world-geography/units";
import { turnedFootprint } from "@brindova/rules/game/structures";
import { planeDistance } from "@brindova/rules/game/tiles";
import type { Facing } from "../engine3d/renderState";
import { PROP_INTERACTIONS } from "./propInteractions";
import { structureAnchor } from "./structureAnchor";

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

/**
 * The anchor may be left out, as with the cupboard, which is used from wherever the player stands.
 */
type Furniture = Omit<InteractionSpot, "anchor"> & { anchor?: Point };

/** Above a piece of furniture it is seen too, for it stands upright. */
const HEIGHT = 12;
/**
 * Keeps the margin from shrinking away when zoomed in: at zoom 4 a finger is 16 / 4 = 4 units, and
 * 8 is taken.
 */
const LEAST_MARGIN = 8;
/** In pixels. */
const FINGER = 16;

/** At the dining table, which has a piece of furniture on either side. */
export const TABLE_SEAT: Readonly<InteractionSpot> = Object.freeze({
  id: "cabin:table",
  kind: "sit",
  label: "Sit at table",
  status: "Sitting at the dining table · move or click again to stand up",
  anchor: { x: 210, y: 118 },
  facing: "north",
  reachCenter: { x: 210, y: 85 },
  reachRadius: 120,
});

/**
 * The keys must be the ids of pieces in the interior layout. A piece without an entry cannot be
 * used.
 */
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
  ["desk", { ...TABLE_SEAT, id: "cabin:desk" }],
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
  ["table", TABLE_SEAT],
]);

/** The furniture under a tap inside the house, in interior units. */
export function cabinFurnitureSpots(
  point: Readonly<Point>,
  player: Readonly<Point>,
  zoom = 1,
): InteractionSpot | null {
  const margin = Math.max(LEAST_MARGIN, FINGER / zoom);
  // The first piece that covers the point decides. If it has no entry in FURNITURE the answer is
  // null, even where a usable piece further on in the layout covers the point too.
  const piece = CABIN_INTERIOR_LAYOUT.furniture.find((candidate) => covers(candidate, point, margin));
  const spot = piece && FURNITURE.get(piece.id);
  // The spot is a fresh object, and the player's position is copied into it, so a later move of
  // the player does not shift the anchor.
  return spot ? { ...spot, anchor: spot.anchor ?? { x: player.x, y: player.y } } : null;
}

/**
 * Y grows downwards, so the extra height is taken off the upper edge only. At zoom 1 the margin is
 * 16, and a piece is hit from 28 units above its top to 16 below its bottom.
 */
function covers({ x, y, width, height }: InteriorPiece, point: Readonly<Point>, margin: number): boolean {
  const isAcross = point.x >= x - margin && point.x <= x + width + margin;
  return isAcross && point.y >= y - HEIGHT - margin && point.y <= y + height + margin;
}

/** A home on its island, in world units. */
export interface Homestead extends Point {
  id: string;
  structures: readonly HomesteadStructure[];
  assembly?: { family: string } | null;
}

interface HomesteadStructure extends Point {
  id: string;
  templateId: string;
  rotation: number;
}

const HOME_MARGIN = 24;
const HOME_REACH = 88;
/**
 * Rotations that are not listed, 0 among them, face south.
 */
const BENCH_FACINGS: ReadonlyMap<number, Facing> = new Map([
  [90, "east"],
  [180, "north"],
  [270, "west"],
]);

/** A place to rest or to look at under a tap around the homes: what stands there first, then what grew there. */
export function homesteadSpots(
  point: Readonly<Point>,
  homes: readonly Homestead[],
  zoom = 1,
): InteractionSpot | null {
  // Zooming in never makes this less than 24, while zooming out widens it: 48 at zoom 0.5.
  const margin = Math.max(HOME_MARGIN, HOME_MARGIN / zoom);
  // The order of the homes counts: where the margins of two overlap, the earlier one gets the tap.
  for (const home of homes) {
    const spot = propSpot(point, home, margin) ?? islandSpot(point, home, margin);
    if (spot) return spot;
  }
  return null;
}

function propSpot(point: Readonly<Point>, home: Homestead, margin: number): InteractionSpot | undefined {
  for (const structure of home.structures) {
    const { id, templateId, rotation } = structure;
    // Besides skipping unknown templates, this narrows the type, so that the id can be used to
    // look up PROP_INTERACTIONS.
    if (!isBuildingTemplateId(templateId)) continue;
    const prop = PROP_INTERACTIONS[templateId];
    const foot = structureAnchor({ ...structure, templateId });
    const place = { x: home.x + foot.x, y: home.y + foot.y };
    const { width, height } = turnedFootprint(structure);
    // The hit area is a circle around the foot, sized by the longer side. A footprint of 2 by 1 at
    // zoom 1 gives 24 + 12 * 2 = 48 units.
    const isHit = planeDistance(point, place) <= margin + 12 * Math.max(width, height);
    // A structure with no interaction does not swallow the tap: the search goes on to the next
    // one, and then to the island's own places.
    if (!prop || !isHit) continue;
    const isBench = templateId === "BENCH";
    // How far below the foot, on the y axis, the character is put: nearest for a bench, farthest
    // for a pond.
    const before = isBench ? 8 : templateId === "POND" ? 26 : 18;
    return {
      id: `prop:${id}`,
      kind: prop.kind,
      label: isBench ? "Sit on bench" : `Use ${templateId.toLowerCase()}`,
      status: prop.status,
      anchor: { x: place.x, y: place.y + before },
      facing: isBench ? (BENCH_FACINGS.get(rotation) ?? "south") : "north",
      reachCenter: place,
      reachRadius: HOME_REACH,
    };
  }
  return undefined;
}

/**
 * Shrine, pier and spring lie at fixed offsets from the home's own point. Their circles are apart
 * at zoom 1, but they can overlap when zoomed far out, and then the one tested first wins.
 */
function islandSpot(point: Readonly<Point>, home: Homestead, margin: number): InteractionSpot | undefined {
  const at = (x: number, y: number) => ({ x: home.x + x, y: home.y + y });
  const isHit = (x: number, y: number, radius: number) => planeDistance(point, at(x, y)) <= margin + radius;
  if (isHit(224, 64, 16)) {
    // A home with no assembly, or with an empty family name, still offers the shrine, but with the
    // general texts.
    const family = home.assembly?.family;
    return {
      id: `heart:${home.id}`,
      kind: "use",
      label: family ? `${family} heart shrine` : "Heart shrine dais",
      status: family
        ? `Attuned to the living ${family} heart shrine`
        : "An open stone shrine dais ready for a starter heart in Build",
      anchor: at(224, 112),
      facing: "north",
      reachCenter: at(224, 80),
      reachRadius: 92,
    };
  }
  if (isHit(160, 306, 14)) {
    return {
      id: `dock:${home.id}`,
      kind: "sit",
      label: "Rest on dock pier",
      status: "Sitting by the southern dock pier · move or tap to stand up",
      anchor: at(160, 302),
      facing: "south",
      reachCenter: at(160, 292),
      reachRadius: HOME_REACH,
    };
  }
  if (!isHit(28, 148, 14)) return undefined;
  return {
    id: `spring:${home.id}`,
    kind: "sit",
    label: "Rest by spring pool",
    status: "Resting beside the cliffside spring pool · move or tap to stand up",
    anchor: at(34, 148),
    facing: "west",
    reachCenter: at(42, 148),
    reachRadius: HOME_REACH,
  };
}

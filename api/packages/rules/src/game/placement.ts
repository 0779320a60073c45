/*
 * Decides whether a building may stand on open land and returns the first refusal as text, or
 * undefined when there is none. The checks run from the candidate alone to its surroundings: its
 * form, the world's limits, the ground under each tile, overlap with others, then approaches, mail
 * posts and public duplicates. Later checks rely on earlier ones, for instance on a known template
 * and whole tile numbers. Portals are not part of that chain and have to be asked about
 * separately.
 */
import { buildingDefinition } from "@brindova/content/buildings/requirements";
import { PUBLIC_MAIL_POSTS } from "@brindova/content/game/home-island";
import { BUILDING_TEMPLATES, isBuildingTemplateId, isPathTemplate } from "@brindova/content/game/templates";
import { hasMachines, structureCentre } from "@brindova/content/machines";
import { CRAFT_QUARTER_BOUNDS, isBuildableAt } from "@brindova/content/open-land";
import { forDevelopers } from "@brindova/content/result";
import { freshWaterDepthM } from "@brindova/content/scenery/fresh-water";
import { isGreatTreeGround } from "@brindova/content/scenery/great-trees";
import { isInCaveRock } from "@brindova/content/sea-caves/entrances";
import { type Point, pointDistance, TILE_SIZE } from "@brindova/content/world-geography/units";
import {
  hasDoorwayApproach,
  hasPavilionApproach,
  lookoutApproachError,
  touchesBreakerClearing,
} from "./approaches";
import { distanceToFootprint } from "./beside";
import { isWalkable, structureCollisionBox, WORLD_TILES } from "./collision";
import { footprintCells, shareGround, type WorldStructure } from "./structures";
import { planeDistance } from "./tiles";

/** Why a building may not stand somewhere, in the words that the player reads; nothing when it may. */

/** In world units, between the centres of two public buildings of a kind. */
export const PUBLIC_DUPLICATE_RANGE = 1024;
/**
 * In tiles along each axis, between the x and y of two structures. Approaches of buildings farther
 * off are not looked at.
 */
const NEIGHBOURHOOD_TILES = 10;
const MAIL_POST_CLEARANCE = 150;
/** The radius of the stone on which a portal stands. */
const PORTAL_STONE = 34;
/**
 * Offsets within a tile of 32 units: combined on both axes they give four points, each 4 units in
 * from the edges.
 */
const PATH_CORNERS = [4, 28];

/**
 * A rule that works both ways: `missing` is the answer when the candidate's own approach is not
 * clear, `blocked` when the candidate would shut that of a neighbour.
 */
interface Approach {
  templateId: string;
  isClear: (structure: WorldStructure, structures: readonly WorldStructure[]) => boolean;
  missing: string;
  blocked: string;
}

const DOORWAYS: readonly Approach[] = [
  {
    templateId: "CABIN",
    isClear: hasDoorwayApproach,
    missing: "Leave a clear dry approach in front of the House doorway.",
    blocked: "This would block the approach to a House doorway.",
  },
  {
    templateId: "CHART_HOUSE",
    isClear: hasDoorwayApproach,
    missing: "Leave a clear dry approach to the Chart House desk.",
    blocked: "This would block the approach to a Chart House desk.",
  },
  {
    templateId: "COMMUNITY_HALL",
    isClear: hasDoorwayApproach,
    missing: "Leave a clear dry approach to the Community Hall project board.",
    blocked: "This would block the approach to a Community Hall project board.",
  },
];

/**
 * Kept apart from the doorways because it is asked after the mail posts, and the first refusal is
 * the one returned.
 */
const PAVILION_WAY: Approach = {
  templateId: "PAVILION",
  isClear: hasPavilionApproach,
  missing: "Leave a walkable approach to the Pavilion and its controls.",
  blocked: "This would block the walkable approach to a Pavilion.",
};

/** `movedId` names the structure that is being moved: it is in nobody's way. */
export function openLandPlacementError(
  structures: readonly WorldStructure[],
  candidate: WorldStructure,
  movedId?: string | null,
): string | undefined {
  // Comes first because the footprint and template lookups below need a known template and whole
  // coordinates.
  const formError = placementFormError(candidate);
  if (formError) return formError;
  const { x, y } = candidate;
  // This tests the corner tile alone. The rest of the footprint is held against the far edges in
  // openGroundError.
  if (x < 0 || y < 0 || x >= WORLD_TILES.width || y >= WORLD_TILES.height) {
    return "Choose a location within the world.";
  }
  const groundError = openGroundError(candidate);
  if (groundError) return groundError;

  // Without this a building moved by one tile would collide with its own old place. With no
  // `movedId`, nothing is left out.
  const others = structures.filter(({ id }) => id !== movedId);
  if (others.some((other) => shareGround(candidate, other))) {
    return isPathTemplate(candidate.templateId)
      ? "Keep existing structures and laid paths clear."
      : "Another structure already stands on that spot.";
  }
  return surroundingsError(candidate, others);
}

/** For the open portals, by the middles of their arches. */
export function portalPlacementError(
  arches: readonly Readonly<Point>[],
  candidate: Pick<WorldStructure, "templateId" | "rotation" | "x" | "y">,
): string | undefined {
  // Exactly 34 units away is already far enough.
  return arches.some((arch) => distanceToFootprint(arch, candidate) < PORTAL_STONE)
    ? "Another structure already stands on that spot."
    : undefined;
}

/** What every placement must have, wherever it is. */
export function placementFormError({
  id,
  templateId,
  version,
  x,
  y,
  rotation,
}: WorldStructure): string | undefined {
  // The template must be known before its version is looked up, so the order of the two conditions
  // matters.
  if (!isBuildingTemplateId(templateId) || BUILDING_TEMPLATES[templateId].version !== version) {
    return forDevelopers("Unsupported structure version.");
  }
  // Number.isInteger also turns away NaN and the infinities, which the range comparisons for the
  // world would let through in the case of NaN.
  const isOnGrid = Number.isInteger(x) && Number.isInteger(y) && [0, 90, 180, 270].includes(rotation);
  return id && isOnGrid ? undefined : forDevelopers("Invalid placement.");
}

function openGroundError(candidate: WorldStructure): string | undefined {
  const isPath = isPathTemplate(candidate.templateId);
  for (const tile of footprintCells(candidate)) {
    if (tile.x >= WORLD_TILES.width || tile.y >= WORLD_TILES.height) {
      return "The footprint must stay inside the world.";
    }
    // The Craft Quarter is tested by tile number, the other grounds by world units: tile 3 has its
    // corner at 96 and its centre at 112.
    const corner = { x: tile.x * TILE_SIZE, y: tile.y * TILE_SIZE };
    const centre = { x: corner.x + TILE_SIZE / 2, y: corner.y + TILE_SIZE / 2 };
    if (isInCraftQuarter(tile)) return "Keep the public Craft Quarter and its paths clear.";
    // Paths may cross the clearing; everything else has to keep out.
    if (!isPath && touchesBreakerClearing(centre)) {
      return "Keep the Driftline Breaker clearing and rescue trail open.";
    }
    if (isGreatTreeGround(centre.x, centre.y)) return "Leave the great tree and its root free.";
    if (isInCaveRock(centre)) return "Leave the rock and the mouth of the sea-cave free.";
    if (!isBuildableAt(centre.x, centre.y) || freshWaterDepthM(centre.x, centre.y) > 0) {
      return "Build on solid land above the waterline.";
    }
    // A function, so that the four extra samples are taken for paths alone. For a corner at 96
    // they lie at 100 and 124 on each axis.
    const isWhole = () =>
      PATH_CORNERS.every((east) =>
        PATH_CORNERS.every((south) => isBuildableAt(corner.x + east, corner.y + south)),
      );
    if (isPath && !isWhole()) return "The entire path tile needs solid, walkable dry land.";
  }
  return undefined;
}

function surroundingsError(candidate: WorldStructure, others: readonly WorldStructure[]): string | undefined {
  const nearby = others.filter(
    ({ x, y }) =>
      Math.abs(x - candidate.x) <= NEIGHBOURHOOD_TILES && Math.abs(y - candidate.y) <= NEIGHBOURHOOD_TILES,
  );
  const withCandidate = [...nearby, candidate];
  // Something without a collision box cannot shut a neighbour's approach, though it may still need
  // one of its own.
  const blocks = structureCollisionBox(candidate) !== undefined;
  const approachError = ({ templateId, isClear, missing, blocked }: Approach) => {
    if (candidate.templateId === templateId && !isClear(candidate, withCandidate)) return missing;
    // Compares before and after, so an approach that was already shut is not held against the
    // candidate.
    const isShut = (other: WorldStructure) => isClear(other, nearby) && !isClear(other, withCandidate);
    const neighbours = nearby.filter((other) => other.templateId === templateId);
    return blocks && neighbours.some(isShut) ? blocked : undefined;
  };

  const lookoutError = lookoutApproachError(candidate, nearby);
  if (lookoutError) return lookoutError;
  for (const doorway of DOORWAYS) {
    const error = approachError(doorway);
    if (error) return error;
  }
  const centre = structureCentre(candidate);
  // Both must hold: the post is less than 150 from the centre and cannot be walked on with the
  // candidate in place.
  const hidesPost = (post: Readonly<Point>) =>
    planeDistance(post, centre) < MAIL_POST_CLEARANCE && !isWalkable(post, [candidate]);
  if (PUBLIC_MAIL_POSTS.some(hidesPost)) return "Keep the coastal survey post clear.";
  // Duplicates are sought among all others, not just the nearby ones: their range of 1024 units is
  // 32 tiles, far more than the neighbourhood of 10.
  return approachError(PAVILION_WAY) ?? duplicateError(candidate, others);
}

/** Around a house, in world units: where one looks for a place for one's own workplaces. */
const YARD = 256;

/** Whether a finished public workplace stands for one's own: in the yard of such a house a second one would be refused. */
export function servesHome(
  station: Pick<WorldStructure, "templateId" | "rotation" | "x" | "y" | "complete">,
  home: Readonly<Point>,
): boolean {
  // A missing `complete` counts as finished. The limit is 1024 + 256 = 1280 units, so a station
  // beyond the duplicate range of the house itself can still serve it.
  return (
    station.complete !== false &&
    hasMachines(station.templateId) &&
    pointDistance(structureCentre(station), home) < PUBLIC_DUPLICATE_RANGE + YARD
  );
}

function duplicateError(candidate: WorldStructure, others: readonly WorldStructure[]): string | undefined {
  const { templateId } = candidate;
  if (!["GREENHOUSE", "COMMUNITY_HALL"].includes(templateId) && !hasMachines(templateId)) return undefined;
  const centre = structureCentre(candidate);
  // Nobody but its owner and their friends can finish a site, and nobody can use it.
  const isSiteOfOther = ({ complete, ownerId }: WorldStructure) =>
    complete === false && ownerId !== undefined && ownerId !== candidate.ownerId;
  const distances = others
    .filter((other) => other.templateId === templateId && !isSiteOfOther(other))
    .map((other) => pointDistance(centre, structureCentre(other)));
  // The first match in list order supplies the distance for the text.
  const distance = distances.find((away) => away < PUBLIC_DUPLICATE_RANGE);
  if (distance === undefined) return undefined;
  // At least 1, so that the text does not speak of 0 tiles. A distance of 192 units reads as 6.
  const tiles = Math.max(1, Math.round(distance / TILE_SIZE));
  const name = buildingDefinition(templateId)?.name ?? templateId;
  return `A public ${name} is already ${tiles} tiles away — walk over to use or help level it instead of building a duplicate.`;
}

/**
 * Takes tile numbers, and the bounds belong to the quarter on all sides.
 */
function isInCraftQuarter({ x, y }: Readonly<Point>): boolean {
  const { minX, minY, maxX, maxY } = CRAFT_QUARTER_BOUNDS;
  return x >= minX && x <= maxX && y >= minY && y <= maxY;
}

import type { FrameStructure } from "../records";

type HeightAt = (x: number, z: number) => number;

/** How far the foundations of all buildings reach into the ground, in metres. */
const FOUNDATION_M = 1.2;
/** Of those with a door: where it looks uphill, the house stands on a high foundation, and not in the hill. */
export const DOOR_FOUNDATION_M = 5;
const WITH_DOOR: ReadonlySet<string> = new Set(["CABIN", "GUILD_CHAPTERHOUSE", "CHART_HOUSE", "FARM_BARN"]);
/** How far before its wall, and to either side of its middle, the way to a door is looked at. */
const DOORWAY_M = { before: [0.5, 1.2], aside: [-0.7, 0, 0.7] };
/** Feet rise to a floor, and sink from it, over so many metres beside it. */
const STEP_M = 0.45;

/** Width and depth at rotation 0, and the height of its top above the foot of the building, in metres. */
type Floor = readonly [width: number, depth: number, up: number];

// biome-ignore format: a building a line
const FLOORS: Readonly<Record<string, Floor | undefined>> = {
  CABIN:              [5.1, 4.7, 0.3],
  GUILD_CHAPTERHOUSE: [8.8, 5.8, 0.3],
  COMMUNITY_HALL:     [7.4, 7.4, 0.4],
  CHART_HOUSE:        [4.8, 4.8, 0.4],
  MARKET_STORE:       [3.5, 3.1, 0.25],
  WORKSHOP:           [6.9, 5.9, 0.28],
  SAWMILL:            [7.1, 5.3, 0.28],
  BLACKSMITH:         [7.1, 5.9, 0.29],
  FOUNDRY:            [7, 6.6, 0.25],
  BOATHOUSE:          [7, 7, 0.2],
  STUDIO_HALL:        [7, 6.4, 0.28],
  PAVILION:           [5.4, 5.4, 0.3],
  GREENHOUSE:         [5.5, 5.3, 0.6],
  FARM_BARN:          [4.8, 5.4, 0.35],
  FARM_SILO:          [3, 3, 0.4],
  FARM_PLOT:          [3.7, 3.7, 0.16],
};

/** Points along each side of a floor that are looked at: the ground is level between them, or nearly. */
const SAMPLES = 5;

/**
 * The height on which a building stands, and from which its parts are measured: that of the highest ground under its
 * floor, but no higher than its foundation reaches, and never so low that the ground buries its door. What has no floor
 * stands on the ground of its middle, but no mouth of a cave lies under water.
 */
export function footOf(
  { templateId, rotation, x, z }: Pick<FrameStructure, "templateId" | "rotation" | "x" | "z">,
  heightAt: HeightAt,
): number {
  const floor = FLOORS[templateId];
  if (!floor) return isCave({ templateId }) ? Math.max(0, heightAt(x, z)) : heightAt(x, z);
  const [halfX, halfZ] = halvesOf(floor, rotation);
  let [lowest, highest] = [Number.POSITIVE_INFINITY, Number.NEGATIVE_INFINITY];
  for (let row = 0; row < SAMPLES; row++) {
    for (let column = 0; column < SAMPLES; column++) {
      const across = (column / (SAMPLES - 1)) * 2 - 1;
      const down = (row / (SAMPLES - 1)) * 2 - 1;
      const height = heightAt(x + across * halfX, z + down * halfZ);
      lowest = Math.min(lowest, height);
      highest = Math.max(highest, height);
    }
  }
  const foot = Math.min(highest, lowest + FOUNDATION_M);
  if (!WITH_DOOR.has(templateId)) return foot;
  return Math.max(
    foot,
    Math.min(groundBeforeDoor(floor, { rotation, x, z }, heightAt), lowest + DOOR_FOUNDATION_M),
  );
}

/** At rotation 0 a door looks south, at 90 west. */
function groundBeforeDoor(
  [, depth]: Floor,
  { rotation, x, z }: Pick<FrameStructure, "rotation" | "x" | "z">,
  heightAt: HeightAt,
): number {
  const turn = (rotation * Math.PI) / 180;
  const [east, south] = [-Math.sin(turn), Math.cos(turn)];
  const heights = DOORWAY_M.before.flatMap((before) =>
    DOORWAY_M.aside.map((aside) => {
      const ahead = depth / 2 + before;
      return heightAt(x + ahead * east + aside * south, z + ahead * south - aside * east);
    }),
  );
  return Math.max(...heights);
}

/** What can be lifted off somebody's head: over all that has a floor but grows nothing on it. */
export const hasRoof = ({ templateId, complete }: FrameStructure): boolean =>
  complete && templateId !== "FARM_PLOT" && templateId in FLOORS;

/** Too slender or too low to hide anybody. */
const SLIGHT: ReadonlySet<string> = new Set([
  ...["SKYFLOWER", "CULTIVATED_FLOWER", "GARDEN_BED", "FLOWERBOX", "SCARECROW", "FENCE_WOOD", "BENCH"],
  ...["LANTERN", "LANTERN_NEST", "OBSERVATORY_LENS", "TELESCOPE", "PENNANT", "MAILBOX"],
]);

export const isCave = ({ templateId }: Pick<FrameStructure, "templateId">): boolean =>
  templateId === "SEA_CAVE";

/** A lantern without its head would look broken. */
export const staysWhole = ({ templateId }: Pick<FrameStructure, "templateId">): boolean =>
  SLIGHT.has(templateId);

/** A floor that can be stepped on. */
export interface Deck {
  x: number;
  z: number;
  halfX: number;
  halfZ: number;
  top: number;
}

export function deckOf(structure: FrameStructure, foot: number): Deck | undefined {
  const floor = FLOORS[structure.templateId];
  if (!floor || !structure.complete) return undefined;
  const [halfX, halfZ] = halvesOf(floor, structure.rotation);
  return { x: structure.x, z: structure.z, halfX, halfZ, top: foot + floor[2] };
}

/** Where feet are: on the ground, on a floor, or on the step between them. */
export function onDecks(decks: readonly Deck[], x: number, z: number, ground: number): number {
  let height = ground;
  for (const deck of decks) {
    const beside = Math.max(Math.abs(x - deck.x) - deck.halfX, Math.abs(z - deck.z) - deck.halfZ, 0);
    if (beside < STEP_M) height = Math.max(height, deck.top + ((ground - deck.top) * beside) / STEP_M);
  }
  return height;
}

const halvesOf = ([width, depth]: Floor, rotation: number): readonly [number, number] =>
  rotation % 180 === 0 ? [width / 2, depth / 2] : [depth / 2, width / 2];

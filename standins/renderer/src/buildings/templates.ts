/*
 * Turns a building's record into a shape and gives templates their size. A finished building comes
 * from its template's own builder and then gets its additions in a set order; an unfinished one is
 * drawn from size and stage alone. Both lie around the middle of their ground, unrotated.
 */
import { groundSize } from "@brindova/content/scenery/clearing";
import type { FrameStructure } from "../records";
import { Sculpture } from "../shapes/Sculpture";
import { FARM } from "./farm";
import { cellar, FITTINGS, openToMakers } from "./fittings";
import { DOOR_FOUNDATION_M } from "./floors";
import { GARDEN } from "./garden";
import { HOMES, STOREY_M } from "./homes";
import { INK } from "./parts";
import { TIERS } from "./tiers";
import { WONDERS } from "./wonders";
import { WORKS } from "./works";

/**
 * A key that occurs in two groups is taken from the later one.
 */
const BUILDINGS: Readonly<Record<string, (structure: FrameStructure) => Sculpture>> = {
  ...HOMES,
  ...WORKS,
  ...FARM,
  ...GARDEN,
  ...WONDERS,
};

/** A finished building: its own shape, what its tiers have brought, and what was fitted to it. */
export function buildingShape(structure: FrameStructure): Sculpture | undefined {
  const { templateId, tier, regionalFitting = "", basementDepth = 0, publicCraft } = structure;
  const building = BUILDINGS[templateId]?.(structure);
  // A template without a builder ends here, so callers must be ready for undefined.
  if (!building) return undefined;
  // The additions draw into `building` itself. A template without tiers, or a fitting that is not
  // in the table, adds nothing.
  TIERS[templateId]?.(building, tier);
  const fittings: Readonly<Record<string, ((thing: Sculpture) => void) | undefined>> = FITTINGS;
  fittings[regionalFitting]?.(building);
  const [width, depth] = sizeOf(templateId);
  if (basementDepth > 0) building.with(cellar(basementDepth, width / 2 - 0.55));
  if (publicCraft) building.with(openToMakers([width, depth]));
  return building;
}

/** In metres, of what stands higher than a person. */
const HEIGHTS: Record<string, number> = {
  GUILD_CHAPTERHOUSE: 7,
  CABIN: 5.2,
  WORKSHOP: 5,
  SAWMILL: 5,
  BLACKSMITH: 5.2,
  FOUNDRY: 5,
  BOATHOUSE: 5.4,
  STUDIO_HALL: 4.6,
  COMMUNITY_HALL: 6.4,
  CHART_HOUSE: 7,
  FARM_BARN: 5,
  GREENHOUSE: 4,
  PAVILION: 4.6,
  LOOKOUT_WALK: 3.4,
  HOME_LOOKOUT: 5.6,
  MARKET_STORE: 3,
  FARM_SILO: 6,
  WAYGATE_PORTAL: 3.8,
  HEART_WORK: 2.5,
  FARM_PLOT: 0.4,
  POND: 0.3,
  BENCH: 1,
  GARDEN_BED: 1,
  SEA_CAVE: 5,
  STONE_PATH: 0.1,
  TIMBER_PATH: 0.1,
};

/** Width and depth at rotation 0, and height, in metres. */
export function sizeOf(templateId: string): readonly [width: number, depth: number, height: number] {
  // A template without an entry counts as 1.8 high, so a taller new one needs its line in HEIGHTS.
  return [...groundSize(templateId), HEIGHTS[templateId] ?? 1.8];
}

/** In metres, with the floors that were built on top. */
export const heightOf = ({ templateId, upperStoreys = 0 }: FrameStructure): number =>
  sizeOf(templateId)[2] + upperStoreys * STOREY_M;

/** A site with its stakes; stage 2 has a frame, stage 3 half its walls. */
export function buildingSite({ templateId, stage }: Pick<FrameStructure, "templateId" | "stage">): Sculpture {
  const [width, depth, high] = sizeOf(templateId);
  const site = new Sculpture();
  // The frame is kept between 0.6 and 3: a height of 5.2 gives 2.86, 7 would give 3.85 and is cut
  // to 3, and a path of 0.1 is raised to 0.6.
  const height = Math.max(0.6, Math.min(high * 0.55, 3));
  // Down into the ground: on a slope nothing hangs in the air.
  site.box([width * 0.92, DOOR_FOUNDATION_M + 0.1, depth * 0.92], [0, -DOOR_FOUNDATION_M, 0], INK.soil, {
    grain: 0.14,
  });
  site.box([width * 0.8, 0.5, depth * 0.8], [0, -0.2, 0], INK.stone, { grain: 0.16 });
  for (const x of [-1, 1]) {
    for (const z of [-1, 1]) {
      site.box([0.09, 0.8, 0.09], [x * width * 0.47, 0, z * depth * 0.47], INK.paleTimber);
      // Stages add up: stage 3 keeps this frame and puts its walls against it.
      if (stage >= 2) site.box([0.18, height, 0.18], [x * width * 0.38, 0.2, z * depth * 0.38], INK.timber);
    }
    // Cords run from stake to stake: 0.94 of the side is twice the stakes' 0.47.
    site.box([0.03, 0.03, depth * 0.94], [x * width * 0.47, 0.68, 0], INK.coral);
  }
  for (const z of [-1, 1]) {
    site.box([width * 0.94, 0.03, 0.03], [0, 0.68, z * depth * 0.47], INK.coral);
    // The posts end at `height` + 0.2, so the beam lies within their tops.
    if (stage >= 2) site.box([width * 0.8, 0.16, 0.14], [0, height + 0.1, z * depth * 0.38], INK.timber);
  }
  // Only the back and one side get walls, which leaves the site open to the front.
  if (stage >= 3) {
    site.box([width * 0.74, height * 0.6, 0.12], [0, 0.25, -depth * 0.38], INK.plaster);
    site.box([0.12, height * 0.6, depth * 0.7], [-width * 0.38, 0.25, 0], INK.plaster);
  }
  // A loose stack: the planks alternate between two heights and each is turned 0.1 further than
  // the last.
  for (let plank = 0; plank < 4; plank++)
    site.box(
      [Math.min(2.2, width * 0.5), 0.09, 0.2],
      [0, 0.3 + (plank % 2) * 0.1, depth * 0.16 + plank * 0.12],
      INK.paleTimber,
      { turn: [0, 0.1 * plank, 0] },
    );
  return site;
}

import type { FrameStructure } from "../records";
import { Sculpture } from "../shapes/Sculpture";
import { FARM } from "./farm";
import { GARDEN } from "./garden";
import { HOMES } from "./homes";
import { INK } from "./parts";
import { WONDERS } from "./wonders";
import { WORKS } from "./works";

export const BUILDINGS: Record<string, (structure: FrameStructure) => Sculpture> = {
  ...HOMES,
  ...WORKS,
  ...FARM,
  ...GARDEN,
  ...WONDERS,
};

/** Width and depth in metres at rotation 0, and height, of what is taller or wider than a post. */
// biome-ignore format: a row a line
const SIZES: Record<string, readonly [width: number, depth: number, height: number]> = {
  GUILD_CHAPTERHOUSE: [10, 8, 7],
  CABIN:              [6, 6, 5.2],
  WORKSHOP:           [8, 8, 5],
  SAWMILL:            [8, 8, 5],
  BLACKSMITH:         [8, 8, 5.2],
  FOUNDRY:            [8, 8, 5],
  BOATHOUSE:          [8, 8, 5.4],
  STUDIO_HALL:        [8, 8, 4.6],
  COMMUNITY_HALL:     [8, 8, 6.4],
  CHART_HOUSE:        [6, 6, 7],
  FARM_BARN:          [6, 6, 5],
  GREENHOUSE:         [6, 6, 4],
  PAVILION:           [6, 6, 4.6],
  LOOKOUT_WALK:       [8, 4, 3.4],
  HOME_LOOKOUT:       [8, 4, 5.6],
  MARKET_STORE:       [4, 4, 3],
  FARM_SILO:          [4, 4, 6],
  WAYGATE_PORTAL:     [4, 4, 3.8],
  HEART_WORK:         [4, 4, 2.5],
  FARM_PLOT:          [4, 4, 0.8],
  POND:               [4, 4, 0.5],
  BENCH:              [4, 2, 1],
  GARDEN_BED:         [4, 2, 1],
  SEA_CAVE:           [7, 4, 5],
  STONE_PATH:         [2, 2, 0.1],
  TIMBER_PATH:        [2, 2, 0.1],
};

export const sizeOf = (templateId: string): readonly [width: number, depth: number, height: number] =>
  SIZES[templateId] ?? [2, 2, 1.8];

/** A site with its stakes; stage 2 has a frame, stage 3 half its walls. */
export function buildingSite({ templateId, stage }: Pick<FrameStructure, "templateId" | "stage">): Sculpture {
  const [width, depth, high] = sizeOf(templateId);
  const site = new Sculpture();
  const height = Math.max(0.6, Math.min(high * 0.55, 3));
  site.box([width * 0.92, 0.6, depth * 0.92], [0, -0.5, 0], INK.soil, { grain: 0.14 });
  site.box([width * 0.8, 0.5, depth * 0.8], [0, -0.2, 0], INK.stone, { grain: 0.16 });
  for (const x of [-1, 1]) {
    for (const z of [-1, 1]) {
      site.box([0.09, 0.8, 0.09], [x * width * 0.47, 0, z * depth * 0.47], INK.paleTimber);
      if (stage >= 2) site.box([0.18, height, 0.18], [x * width * 0.38, 0.2, z * depth * 0.38], INK.timber);
    }
    site.box([0.03, 0.03, depth * 0.94], [x * width * 0.47, 0.68, 0], INK.coral);
  }
  for (const z of [-1, 1]) {
    site.box([width * 0.94, 0.03, 0.03], [0, 0.68, z * depth * 0.47], INK.coral);
    if (stage >= 2) site.box([width * 0.8, 0.16, 0.14], [0, height + 0.1, z * depth * 0.38], INK.timber);
  }
  if (stage >= 3) {
    site.box([width * 0.74, height * 0.6, 0.12], [0, 0.25, -depth * 0.38], INK.plaster);
    site.box([0.12, height * 0.6, depth * 0.7], [-width * 0.38, 0.25, 0], INK.plaster);
  }
  for (let plank = 0; plank < 4; plank++)
    site.box(
      [Math.min(2.2, width * 0.5), 0.09, 0.2],
      [0, 0.3 + (plank % 2) * 0.1, depth * 0.16 + plank * 0.12],
      INK.paleTimber,
      { turn: [0, 0.1 * plank, 0] },
    );
  return site;
}

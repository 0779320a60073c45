import { BUILDING_TEMPLATES } from "@brindova/content/game/templates";
import { CRAFT_QUARTER_BOUNDS } from "@brindova/content/open-land";

const id = "712ddc10-5a52-4474-9af5-245f12221001";

/**
 * The Community Hall of the Craft Quarter. It is expanded, so that newcomers find neighbours at once, and stands before the
 * Quarter, in which nobody builds: its neighbours need ground for their Lookout Walk.
 */
export const PUBLIC_HALL = {
  id,
  templateId: "COMMUNITY_HALL",
  version: BUILDING_TEMPLATES.COMMUNITY_HALL.version,
  x: CRAFT_QUARTER_BOUNDS.minX + 15,
  y: CRAFT_QUARTER_BOUNDS.maxY + 2,
  rotation: 0,
  communityHall: { tier: 2, projectId: id },
} as const;

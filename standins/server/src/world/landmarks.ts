import { regionAt } from "@brindova/content/world-geography/coast";
import type { WorldLandmark } from "@brindova/protocol/worldLists";
import { siteCenter } from "@brindova/rules/play/sites";
import type { PlacedStructure } from "./records";
import { unsaved } from "./unsaved";

/** What the world map says of every building alike. As what it stands there, each subject adds. */
export const markOf = unsaved((structure: PlacedStructure): Omit<WorldLandmark, "templateId"> => {
  const { id, ownerId, ownerName, tier = 1 } = structure;
  const { x, y } = siteCenter(structure);
  return { id, ownerId, ownerName, tier: tier as WorldLandmark["tier"], x, y, regionId: regionAt(x, y) };
});

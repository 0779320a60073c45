import { regionAt } from "@brindova/content/world-geography/coast";
import type { WorldLandmark } from "@brindova/protocol/worldLists";
import { siteCenter } from "@brindova/rules/play/sites";
import { type Names, ownerNameOf } from "./names";
import type { PlacedStructure } from "./records";
import { unsaved } from "./unsaved";

/** What the world map says of every building alike. As what it stands there, each subject adds. */
export function markOf(nameOf: Names, structure: PlacedStructure): Omit<WorldLandmark, "templateId"> {
  return marks(nameOf)(structure);
}

const marks = unsaved((nameOf: Names) =>
  unsaved((structure: PlacedStructure) => {
    const { id, ownerId, tier = 1 } = structure;
    const { x, y } = siteCenter(structure);
    const ownerName = ownerNameOf(nameOf, structure);
    return { id, ownerId, ownerName, tier: tier as WorldLandmark["tier"], x, y, regionId: regionAt(x, y) };
  }),
);

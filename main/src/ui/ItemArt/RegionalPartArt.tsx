import { DrawingGroup } from "./DrawingGroup";
import { REGIONAL_PART_DRAWINGS } from "./drawings/fittings";

/** A fitting of the reef or the shoals; draws nothing for any other item. */
export function RegionalPartArt({ itemId }: { itemId: string }) {
  if (!Object.hasOwn(REGIONAL_PART_DRAWINGS, itemId)) return null;
  return <DrawingGroup drawing={REGIONAL_PART_DRAWINGS[itemId]} />;
}

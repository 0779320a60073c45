/*
 * Draws an item's picture as one svg on a 48 by 48 grid, choosing between two branches by id. If
 * materialPicture gives a result, MaterialArt draws it, and a badged item gets its base from a
 * nested ItemArt at size 48, so that both grids coincide. Otherwise DrawnItem lays the other kinds
 * of drawing over each other. Each ItemArt makes its own `picture` id, which keeps gradients of
 * several pictures on a page apart.
 */
import { REGIONAL_MATERIAL_IDS } from "@brindova/content/regional/ids";
import { SCROLL_FAMILY_STYLES, SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import { isScrollId } from "@brindova/content/scrolls/knowledge";
import { memo, useId } from "react";
import { BuildingPartArt } from "./BuildingPartArt";
import { DrawingGroup } from "./DrawingGroup";
import { FITTING_DRAWINGS } from "./drawings/fittings";
import { FOOD_DRAWINGS } from "./drawings/food";
import { MATERIAL_DRAWINGS } from "./drawings/materials";
import { scrollDrawing } from "./drawings/parts";
import { RANGED_DRAWINGS } from "./drawings/ranged";
import { GEAR_DRAWINGS, TOOL_DRAWINGS } from "./drawings/tools";
import { SharedGradients } from "./gradients";
import { MaterialArt, materialPicture } from "./material";
import { RegionalPartArt } from "./RegionalPartArt";
import type { Drawing } from "./shapes";

export { BuildingPartArt } from "./BuildingPartArt";
export { EquipmentSlotGhost } from "./EquipmentSlotGhost";

/**
 * The tables are spread in this order, so for an id that stands in two of them the later one wins.
 */
const DRAWINGS: ReadonlyMap<string, Drawing> = new Map([
  ...Object.entries(MATERIAL_DRAWINGS),
  ...Object.entries(TOOL_DRAWINGS),
  ...Object.entries(GEAR_DRAWINGS),
  ...Object.entries(RANGED_DRAWINGS),
  ...Object.entries(FOOD_DRAWINGS),
  ...Object.entries(FITTING_DRAWINGS),
]);

/**
 * The cast lets `includes` take any string, not just the listed ids.
 */
const isRegionalMaterial = (id: string) => (REGIONAL_MATERIAL_IDS as readonly string[]).includes(id);

interface ItemArtProps {
  itemId: string;
  /** In pixels. */
  size?: number;
}

/** The picture of an item by its id; an unknown id keeps the room of one. */
export const ItemArt = memo(function ItemArt({ itemId, size = 38 }: ItemArtProps) {
  // Ids of gradients hold no signs that would need escaping in a reference.
  const picture = useId().replace(/[^\w-]/g, "");
  // Null sends the item to DrawnItem and also leaves out the data-resource-item attribute.
  const material = materialPicture(itemId, isRegionalMaterial);
  return (
    <svg
      className="inv-item-art"
      width={size}
      height={size}
      viewBox="0 0 48 48"
      aria-hidden="true"
      data-resource-item={material ? itemId : undefined}
    >
      {material ? (
        <MaterialArt
          itemId={itemId}
          picture={picture}
          material={material}
          base={material.base && <ItemArt itemId={material.base} size={48} />}
        />
      ) : (
        <DrawnItem itemId={itemId} picture={picture} />
      )}
    </svg>
  );
});

function DrawnItem({ itemId, picture }: { itemId: string; picture: string }) {
  // Undefined for an id in none of the tables. The parts for buildings, regions and scrolls are
  // still tried, and the svg keeps its size even if nothing is drawn.
  const drawing = DRAWINGS.get(itemId);
  return (
    <>
      <SharedGradients itemId={itemId} picture={picture} />
      <BuildingPartArt itemId={itemId} />
      {drawing && <DrawingGroup drawing={drawing} picture={picture} />}
      <RegionalPartArt itemId={itemId} />
      {isScrollId(itemId) && <ScrollArt scrollId={itemId} />}
    </>
  );
}

/**
 * The narrow key type means that callers must check with isScrollId first; the lookup of the
 * family has no fallback.
 */
function ScrollArt({ scrollId }: { scrollId: keyof typeof SCROLLS_BY_ID }) {
  const { ribbonHex, sealHex } = SCROLL_FAMILY_STYLES[SCROLLS_BY_ID[scrollId].family];
  return <DrawingGroup drawing={scrollDrawing(ribbonHex, sealHex)} />;
}

import { ConfiguredCraftShelf } from "../../pieces/ConfiguredCraftShelf";
import type { CraftWork } from "../CraftingTab";
import { blockerOf } from "../workplace";
import { DraftingCommissions } from "./DraftingCommissions";
import { ScrollCopying } from "./ScrollCopying";

/** Here nothing is made by plain recipes: named pieces, what others ordered of them, and copies of scrolls. */
export function DraftingTable(props: CraftWork) {
  return (
    <div className="crafting">
      {props.studioActivity === "scrolls" ? (
        <ScrollCopying {...props} />
      ) : (
        <>
          <ConfiguredCraftShelf {...props} blockerFor={(blueprint) => blockerOf(props, blueprint)} />
          <DraftingCommissions {...props} />
        </>
      )}
    </div>
  );
}

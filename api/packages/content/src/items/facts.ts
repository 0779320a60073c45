import type { CoreItemId } from "./ids";
import type { ItemDefinition } from "./types";

/**
 * An item's row in its table: what the table says of all its items is left out, and so are its words. Tools and
 * gear don't stack and other things stack to 100, unless the row says otherwise; food weighs nothing.
 */
export type ItemFacts = Omit<
  ItemDefinition,
  "id" | "category" | "kind" | "maxStack" | "weight" | "summary" | "flavor" | "stats"
> & { maxStack?: number; weight?: number };

export const facts = <Ids extends CoreItemId>(rows: Record<Ids, ItemFacts>) => rows;

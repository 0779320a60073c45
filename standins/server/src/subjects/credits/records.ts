import type { CraftCredit, CraftHistoryPage } from "@brindova/protocol/rest/credits";

export type HistoryEntry = CraftHistoryPage["work"][number];

/** Somebody who had a part in a work. */
export interface Credit {
  accountId: string;
  kind: CraftCredit["kind"];
  itemId?: CraftCredit["itemId"];
}

declare module "../../world/records" {
  interface PlayerRecord {
    /** Whether the player's name stands on finished work. */
    showsCredits: boolean;
    /** Newest first. */
    craftHistory: HistoryEntry[];
  }
  interface PlacedStructure {
    /** Of a work that many made. Without it the credits follow from its parts and its owner. */
    credits?: readonly Credit[];
    /** The published design that it wears. */
    mark?: { productId: string; version: number };
  }
}

/*
 * Finds out what a command did to a player's materials by counting them before and after, and
 * keeps the differences on the player's record. The command runs between the two looks, inside
 * journalled. Pack, cabinet and silo are counted as one sum, which is why moving things among them
 * cancels out. Both journalled and awardStamp end in write, which makes the entries and trims the
 * list.
 */
import { randomUUID } from "node:crypto";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { ItemId } from "@brindova/content/items/ids";
import type { MaterialJournalEntry } from "@brindova/protocol/families/goods";
import type { LivePlayer } from "./players";
import type { PlayerRecord } from "./records";

/**
 * Merges these fields into the PlayerRecord type only. Their first values have to be set wherever
 * a record is made.
 */
declare module "./records" {
  interface PlayerRecord {
    /** What came in and went out, the oldest first. */
    materialJournal: readonly MaterialJournalEntry[];
    /** Discoveries of their own. Nobody spends them. */
    stamps: number;
  }
}

/**
 * Counts entries, not commands: one command that uses three materials takes up three.
 */
const MOST_KEPT = 32;

type Kind = MaterialJournalEntry["entryKind"];

/** Commands whose materials are not simply earned or spent. */
const KINDS: ReadonlyMap<string, Kind> = new Map([
  ...["BUILD_DISMANTLE", "HOME_VERTICAL_DISMANTLE", "JOINERY_RECOVER"].map((command) => [command, "REFUND"]),
  ...["MARKET_LIST", "WORK_ORDER_POST"].map((command) => [command, "ESCROW_RESERVE"]),
  ...["MARKET_CANCEL", "WORK_ORDER_CANCEL"].map((command) => [command, "ESCROW_RELEASE"]),
  ["PENDING_CLAIM_COLLECT", "PENDING_CLAIM_SETTLE"],
] as [string, Kind][]);

/**
 * Does something for a player and writes down which of their materials it changed. What only went from the pack to the
 * cabinet is no change.
 */
export function journalled<Answer>({ record }: LivePlayer, what: string, act: () => Answer): Answer {
  // These are references, not copies. A command has to put a new object in place of a store it
  // changes; one altered in place would look the same before and after, and its change would be
  // missing from the journal.
  const { bag, houseStorage, farmSilo, pendingClaims } = record;
  // If the command throws, nothing below runs and no entry is written.
  const answer = act();
  const isSame =
    bag === record.bag &&
    houseStorage === record.houseStorage &&
    farmSilo === record.farmSilo &&
    pendingClaims === record.pendingClaims;
  if (isSame) return answer;
  const before = materialsOf({ bag, houseStorage, farmSilo });
  const after = materialsOf(record);
  // Keys from both sides are needed, since a material used up entirely is missing afterwards: 5
  // before and none after gives -5, and one that is new counts from 0.
  const changes = [...new Set([...before.keys(), ...after.keys()])].map((resource) => ({
    resource,
    delta: (after.get(resource) ?? 0) - (before.get(resource) ?? 0),
    entryKind: KINDS.get(what),
  }));
  // New claims are told by identity, so an old claim must stay the same object to be left out.
  // What is owed lies in no store yet, hence the delta of 0.
  const owed = record.pendingClaims
    .filter((claim) => !pendingClaims.includes(claim))
    .flatMap(({ items }) => items)
    .map(({ itemId }) => ({ resource: itemId, delta: 0, entryKind: "PENDING_CLAIM_CREATE" as const }));
  // Owed entries join after the filter, which would otherwise drop them for their delta of 0.
  write(record, what, [...changes.filter(({ delta }) => delta !== 0), ...owed]);
  return answer;
}

export function awardStamp({ record }: LivePlayer, what: string): void {
  record.stamps++;
  // Stamps lie in none of the stores that materialsOf counts, so their entry is written directly.
  write(record, what, [{ resource: "Stamp", delta: 1 }]);
}

type Change = Pick<MaterialJournalEntry, "resource" | "delta" | "entryKind">;

function write(record: PlayerRecord, what: string, changes: readonly Change[]): void {
  if (changes.length === 0) return;
  const about = { reason: what.toLowerCase(), sourceKey: what, createdAt: Date.now() };
  // Without a kind of its own, an entry goes by its sign: 3 becomes GRANT and -3 becomes SPEND. A
  // delta of 0 has to bring its kind along, or it would count as spent.
  const entries = changes.map(
    ({ entryKind, ...change }): MaterialJournalEntry => ({
      id: randomUUID(),
      ...change,
      ...about,
      entryKind: entryKind ?? (change.delta > 0 ? "GRANT" : "SPEND"),
    }),
  );
  // The oldest fall away first: 30 kept and 5 new make 35, of which the first 3 go.
  record.materialJournal = [...record.materialJournal, ...entries].slice(-MOST_KEPT);
}

type Stores = Pick<PlayerRecord, "bag" | "houseStorage" | "farmSilo">;

function materialsOf({ bag, houseStorage, farmSilo }: Stores): Map<ItemId, number> {
  const counts = new Map<ItemId, number>();
  const count = (itemId: ItemId, qty: number) => {
    // Anything that is not a material is left out. Stacks of the same item add up, so 20 in the
    // pack and 15 in the cabinet count as 35.
    if (ITEM_CATALOG[itemId].category === "material") counts.set(itemId, (counts.get(itemId) ?? 0) + qty);
  };
  for (const stack of [...bag.slots, ...houseStorage.slots]) if (stack) count(stack.itemId, stack.qty);
  for (const [itemId, qty] of Object.entries(farmSilo.counts)) count(itemId as ItemId, qty);
  return counts;
}

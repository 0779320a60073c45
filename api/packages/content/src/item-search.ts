/*
 * Ranks items for a free-text query. The query is cut into a set of meaningful words, and an item
 * scores by how many of them occur in its name, category, summary or synonyms, with a large bonus
 * when its name contains the whole query. Items without a score drop out, and the rest are sorted
 * by score.
 */
import { itemDefinition } from "./items/catalog";
import type { ItemId } from "./items/ids";
import { table } from "./table";

/** The longest text that search and hint fields take. */
export const SEARCH_QUERY_MAX_LENGTH = 120;

const words = <Ids extends ItemId>(rows: Record<Ids, string>) => table<Partial<Record<ItemId, string>>>(rows);

/** What players call things that have another name, and what they want them for. */
// biome-ignore format: an item a line
export const ITEM_SEARCH_SYNONYMS = words({
  CAMP_LANTERN:     "light dark caves lantern torch see underground",
  WAYFARER_LANTERN: "brighter light explore dark caves see underground",
  ROPE_SATCHEL:     "bag backpack extra inventory slots carry more materials",
  SEAFARER_PACK:    "larger bag backpack more inventory slots carry more",
  STONE_HATCHET:    "chop cut trees gather wood axe timber",
  IRON_AXE:         "chop cut trees gather wood axe timber",
  FARMING_HOE:      "work soil till land start growing crops",
  WATERING_CAN:     "water plants irrigate garden keep crops hydrated",
  HARVEST_SCYTHE:   "harvest crop reap grains",
  SEASALT_RATION:   "food snack heal restore health recover after a cave bite",
  HARBOR_CHOWDER:   "meal food restore health after exploring",
  COASTAL_LAUNCH:   "small boat sail sea travel between shores skiff",
});

/**
 * Entries must be lower case, because words are lowered before they are looked up here.
 */
const STOP_WORDS: ReadonlySet<string> = new Set(
  "a an the i my for to of me do can how what where is it in need want something show find".split(" "),
);

/** The items that match a name or a wish ("something to carry more"), best first. */
export function searchItems(query: string, itemIds: readonly string[]): string[] {
  const name = query.trim().toLowerCase();
  const wanted = wordsOf(name);
  // Repeated ids are dropped first. The later sort is stable, so equal scores keep the caller's
  // order.
  const scores = [...new Set(itemIds)].map((id) => ({ id, score: matchScore(id, name, wanted) }));
  return scores
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score)
    .map(({ id }) => id);
}

function matchScore(id: string, name: string, wanted: ReadonlySet<string>): number {
  const item = itemDefinition(id);
  if (!item) return 0;
  const texts = [item.name, item.category, item.summary, ITEM_SEARCH_SYNONYMS[item.id] ?? ""];
  // The separator keeps the last word of one text from merging with the first of the next.
  const known = wordsOf(texts.join(". "));
  const shared = [...wanted].filter((word) => known.has(word)).length;
  // An empty query is contained in every name, so all known items get 100 and stay in the given
  // order. "something to carry more" leaves "carry" and "more", which gives the ROPE_SATCHEL 2.
  return (item.name.toLowerCase().includes(name) ? 100 : 0) + shared;
}

function wordsOf(text: string): ReadonlySet<string> {
  const found =
    text
      .normalize("NFKC")
      .toLowerCase()
      .match(/[\p{L}\p{N}]+/gu) ?? [];
  // Words match only whole: "lanterns" does not find "lantern".
  return new Set(found.filter((word) => !STOP_WORDS.has(word)));
}

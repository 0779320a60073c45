import { table } from "./table";

/** A rare find of any successful harvest. */
export interface Gem {
  id: string;
  name: string;
  tier: number;
  /** Of all gem finds, in percent. */
  share: number;
  color: string;
  /** In Crowns. */
  sellPrice: number;
}

const gems = <Ids extends string>(rows: Record<Ids, Gem>) => table(rows);

// biome-ignore format: a gem a line
export const GEMS = gems({
  EMERALD:  { id: "EMERALD",  name: "Emerald",  tier: 1, share: 60, color: "#48ba8b", sellPrice: 60 },
  SAPPHIRE: { id: "SAPPHIRE", name: "Sapphire", tier: 2, share: 25, color: "#649bea", sellPrice: 140 },
  RUBY:     { id: "RUBY",     name: "Ruby",     tier: 3, share: 12, color: "#e96883", sellPrice: 300 },
  DIAMOND:  { id: "DIAMOND",  name: "Diamond",  tier: 4, share: 3,  color: "#d5f4f4", sellPrice: 900 },
});

export type GemId = keyof typeof GEMS;

/** "an Emerald", "a Ruby" */
export const withArticle = (noun: string) => `${/^[aeiou]/i.test(noun) ? "an" : "a"} ${noun}`;

export const GEM_IDS = Object.freeze(Object.keys(GEMS) as GemId[]);

export type GemLanternId = `${GemId}_LANTERN`;

export const GEM_LANTERN_IDS = Object.freeze(GEM_IDS.map((id): GemLanternId => `${id}_LANTERN`));

/** Chances are given in parts per million. */
export const RARE_FIND_SCALE = 1_000_000;

/** From this level of the source on, the chance grows no more. */
const BEST_SOURCE_LEVEL = 45;

/** The chance that one harvest of a source of this level also turns up a gem. */
export function rareFindChancePpm(sourceLevel: number): number {
  if (!Number.isFinite(sourceLevel) || sourceLevel < 1) {
    throw new Error("A harvest source needs a positive level.");
  }
  const level = Math.min(BEST_SOURCE_LEVEL, Math.floor(sourceLevel));
  return 1000 + Math.round((4000 * (level - 1)) / (BEST_SOURCE_LEVEL - 1));
}

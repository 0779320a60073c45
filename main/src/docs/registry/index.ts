import { CATEGORY_IDS } from "../categories";
import { recordOf } from "./record";
import { CHAPTER_TEXTS } from "./texts";
import type { GuideFeature } from "./types";

export type { DeliveryStage, GuideFeature } from "./types";

/** Every feature of the game, in the order of their ids, and how many there are of each stage. */
export const FEATURE_SNAPSHOT: {
  readonly features: readonly GuideFeature[];
  readonly totals: { readonly complete: number; readonly partial: number; readonly coming: number };
} = {
  features: CATEGORY_IDS.flatMap((category) =>
    CHAPTER_TEXTS[category].map((text) => recordOf(category, text)),
  ).sort((a, b) => (a.id < b.id ? -1 : 1)),
  totals: { complete: 59, partial: 6, coming: 5 },
};

import { CATEGORY_IDS, type CategoryId, canonicalTableId } from "./categories";
import type { DeliveryStage, GuideFeature } from "./registry/types";

export type StageFilter = "all" | DeliveryStage;

/** Looks for a lower-cased word in the tables that a feature names. */
export type TableMatcher = (feature: GuideFeature, query: string) => boolean;

/** What the reader has chosen. */
export interface GuideView {
  /** As typed. */
  search: string;
  stage: StageFilter;
  category: CategoryId;
}

export interface GuideChapter {
  id: CategoryId;
  features: readonly GuideFeature[];
}

/** A chapter as it opens: nothing searched, nothing left out. */
export const chapterView = (category: CategoryId): GuideView => ({ search: "", stage: "all", category });

/** While filtering, the guide shows what fits from every chapter. */
export const isFiltering = ({ search, stage }: GuideView) => search.trim() !== "" || stage !== "all";

export function visibleFeatures(
  features: readonly GuideFeature[],
  view: GuideView,
  matchesTables?: TableMatcher,
): GuideFeature[] {
  const query = view.search.trim().toLowerCase();
  const everywhere = isFiltering(view);
  return features.filter(
    (feature) =>
      (everywhere || feature.category === view.category) &&
      (view.stage === "all" || feature.delivery_stage === view.stage) &&
      (!query || searchableText(feature).includes(query) || matchesTables?.(feature, query)),
  );
}

function searchableText(feature: GuideFeature): string {
  const titles = [...feature.requirements, ...feature.work_items].map(({ id, title }) => `${id} ${title}`);
  return [
    feature.id,
    feature.slug,
    feature.title,
    feature.summary,
    feature.player_guide,
    feature.technical_contract,
    ...feature.content_tables,
    ...titles,
  ]
    .join(" ")
    .toLowerCase();
}

export const chaptersOf = (features: readonly GuideFeature[]): GuideChapter[] =>
  CATEGORY_IDS.map((id) => ({ id, features: features.filter(({ category }) => category === id) })).filter(
    (chapter) => chapter.features.length > 0,
  );

/** The tables that illustrate these features, each where it is first named. */
export function tablesOf(features: readonly GuideFeature[]): string[] {
  const ids = features.flatMap((feature) => feature.content_tables.map(canonicalTableId));
  return [...new Set(ids.filter((id) => id !== undefined))];
}

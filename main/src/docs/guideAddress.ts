import { isCategoryId } from "./categories";
import { chapterView, type GuideView } from "./guideSearch";
import type { GuideFeature } from "./registry/types";

const CHAPTER = "topic-";

interface GuidePlace {
  view: GuideView;
  /** The feature to scroll to. */
  slug?: string;
}

/** What `#topic-city-growth`, `#city-growth`, a feature's slug or its id leads to; nothing for any other fragment. */
export function placeOfAddress(hash: string, features: readonly GuideFeature[]): GuidePlace | null {
  const name = hash.replace(/^#/, "").trim();
  const chapter = name.startsWith(CHAPTER) ? name.slice(CHAPTER.length) : name;
  if (isCategoryId(chapter)) return { view: chapterView(chapter) };

  const feature = features.find(({ slug, id }) => slug === name || id === name);
  if (!feature) return null;
  // Searching for the resource chart's title leaves it alone on the page, close to its text.
  const search = feature.content_tables.includes("RESOURCE_CHART") ? feature.title : "";
  return { view: { ...chapterView(feature.category), search }, slug: feature.slug };
}

export const addressOfChapter = (category: string) => `#${CHAPTER}${category}`;

/*
 * Gathers the guides, the news pages and the page for missing addresses into one read-only list,
 * in fixed order.
 */
import type { ArticlePage } from "./Article";
import { BIEN_DEBUTER, FIRST_HOME, GETTING_STARTED, WITH_FRIENDS } from "./guides";
import { LOST } from "./lost";
import { DOWNLOAD, FIRST_HOME_UPDATE, UPDATES } from "./news";

export const ARTICLES: readonly ArticlePage[] = [
  ...[GETTING_STARTED, BIEN_DEBUTER, FIRST_HOME, WITH_FRIENDS],
  ...[DOWNLOAD, UPDATES, FIRST_HOME_UPDATE, LOST],
];

import { BUILD_VERSION } from "./build-version";

/** What was settled when the page was built. Empty texts mean that the built-in value holds. */
export interface BuildEnv {
  apiOrigin: string;
  /** Further API origins, separated by commas. */
  apiFallbacks: string;
  version: string;
  versionCode: string;
  sourceId: string;
  base: string;
  mode: string;
}

export const BUILD_ENV: BuildEnv = {
  apiOrigin: ownOrigin(import.meta.env.VITE_API_ORIGIN),
  apiFallbacks: import.meta.env.VITE_API_FALLBACKS ?? "",
  version: BUILD_VERSION.version,
  versionCode: BUILD_VERSION.code,
  sourceId: typeof __BUILD_SOURCE_ID__ === "string" ? __BUILD_SOURCE_ID__ : "",
  base: import.meta.env.BASE_URL,
  mode: import.meta.env.MODE,
};

export const BUILT_IN_API = "https://api.brindova.example";
export const BUILT_IN_FALLBACK_API = "https://api-2.brindova.example";
const BUILT_IN_SITE = "https://brindova.example";
/** Where the site, its files and the invitation links live. */
export const PUBLIC_SITE = ownOrigin(import.meta.env.VITE_PUBLIC_SITE) || BUILT_IN_SITE;
/** The same as it stands in texts, which name the public site in a local build too. */
export const PUBLISHED_SITE =
  import.meta.env.VITE_PUBLIC_SITE === "self"
    ? BUILT_IN_SITE
    : import.meta.env.VITE_PUBLIC_SITE || BUILT_IN_SITE;
export const APP_PACKAGE = import.meta.env.VITE_APP_PACKAGE || "example.brindova.app";

/** A local build speaks to the address that it was served from. */
function ownOrigin(setting: string | undefined): string {
  return setting === "self" ? (globalThis.location?.origin ?? "") : (setting ?? "");
}

import { setAssetOrigin } from "../page/assets";
import {
  BUILD_ENV,
  BUILT_IN_API,
  BUILT_IN_FALLBACK_API,
  type BuildEnv,
  PUBLIC_SITE,
} from "../page/build-env";
import { nativeShell } from "../page/native-shell";

/** Where the static files of an API origin come from; any other origin serves its own. */
const ASSET_ORIGINS: ReadonlyMap<string, string> = new Map([
  [BUILT_IN_API, PUBLIC_SITE],
  [BUILT_IN_FALLBACK_API, BUILT_IN_FALLBACK_API],
]);

/** Asked once: a page does not move into the app or out of it. */
export const IS_NATIVE = nativeShell.isNative();

interface EndpointList {
  origins: string[];
  active: number;
  /** Whether static files follow the active endpoint. */
  switchesAssets: boolean;
}

export const API_ENDPOINT_LIST: EndpointList = endpointList(resolveApiEndpoints());

/** Takes the place of the list that the build settled, for tests and for tools that drive the session. */
export function useEndpoints(origins: string[], native = IS_NATIVE): void {
  Object.assign(API_ENDPOINT_LIST, endpointList(origins, native));
}

function endpointList(origins: string[], native = IS_NATIVE): EndpointList {
  return { origins, active: 0, switchesAssets: native || origins.length > 1 };
}

/** The API origins that the settings name, the first choice first. */
export function resolveApiEndpoints(
  settings: Pick<BuildEnv, "apiOrigin" | "apiFallbacks"> = BUILD_ENV,
  native = IS_NATIVE,
): string[] {
  const primary = cleanOrigin(settings.apiOrigin) || BUILT_IN_API;
  const fallbacks = settings.apiFallbacks.split(",").map(cleanOrigin).filter(Boolean);
  if (fallbacks.length === 0 && native && primary === BUILT_IN_API) fallbacks.push(BUILT_IN_FALLBACK_API);
  return [...new Set([primary, ...fallbacks])];
}

function cleanOrigin(origin: string): string {
  return origin.trim().replace(/\/+$/, "");
}

export function getApiEndpoints(): string[] {
  return [...API_ENDPOINT_LIST.origins];
}

export function getActiveApiEndpoint(): string {
  const { origins, active } = API_ENDPOINT_LIST;
  return origins[active] ?? origins[0] ?? BUILT_IN_API;
}

/** Moves on to the next endpoint. With only one there is nowhere to go. */
export function rotateApiEndpoint(): boolean {
  const { origins, active } = API_ENDPOINT_LIST;
  if (origins.length < 2) return false;
  activateEndpoint((active + 1) % origins.length);
  return true;
}

export function activateEndpoint(index: number): void {
  API_ENDPOINT_LIST.active = index;
  applyAssetOrigin(getActiveApiEndpoint());
}

export function applyAssetOrigin(endpoint: string): void {
  if (!API_ENDPOINT_LIST.switchesAssets) return;
  const own = API_ENDPOINT_LIST.origins.length > 1 ? endpoint : null;
  setAssetOrigin(ASSET_ORIGINS.get(endpoint) ?? own);
}

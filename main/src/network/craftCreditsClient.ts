/*
 * Builds the addresses and bodies for craft history, the privacy setting and an object's credits,
 * and passes them to the shared request function.
 */
import type { CraftCreditsResult, CraftHistoryPage } from "@brindova/protocol/rest/credits";
import { request } from "./transport";

/** Who made what. Import it as a whole: `import * as craftCreditsClient`. */

export function fetchCraftHistory(signal?: AbortSignal, before?: string) {
  // A plus sign or slash in the cursor must not be read as query syntax: "a/+" is sent as
  // "a%2F%2B".
  const query = before ? `?before=${encodeURIComponent(before)}` : "";
  return request<CraftHistoryPage>(`/v1/craft/history${query}`, "GET", undefined, true, signal);
}

export function saveCraftPrivacy(showCredits: boolean) {
  return request<{ showCredits: boolean }>("/v1/craft/privacy", "PUT", { showCredits });
}

export function fetchCraftCredits(objectId: string, signal?: AbortSignal) {
  return request<CraftCreditsResult>(creditsPath(objectId), "GET", undefined, true, signal);
}

/** No mark takes the creator's design off again. */
export function saveCraftMark(objectId: string, mark: { productId: string; version: number } | null) {
  return request<CraftCreditsResult>(`${creditsPath(objectId)}/mark`, "PUT", { mark });
}

/**
 * Encoding keeps an id with a slash within one segment, so "/mark" can be appended after it.
 */
function creditsPath(objectId: string): string {
  return `/v1/craft/credits/${encodeURIComponent(objectId)}`;
}

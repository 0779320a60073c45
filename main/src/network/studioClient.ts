/*
 * Wraps the creator studio's endpoints in typed calls and turns picture files into what a design
 * stores. `pathOf` builds the paths, and `request` brings session refresh and error handling;
 * assets come through `requestStudioPng` as raw bytes. Several calls that change something carry a
 * `requestId`, either made here for each call or handed in by the caller.
 */
import type { StudioTexture } from "@brindova/content/studio/design";
import type {
  StudioAsset,
  StudioCatalogueItem,
  StudioCategory,
  StudioDraft,
  StudioDraftRecord,
  StudioSubmission,
  StudioWorkspace,
} from "@brindova/protocol/rest/studio";
import { randomUuid } from "./random";
import { request, requestStudioPng } from "./transport";

/** The creator studio's calls. */

export const STUDIO_API_BASE = "/v1/studio";

export function fetchStudioWorkspace(signal?: AbortSignal) {
  // `true` is the default for `refresh`, written out only to reach the signal behind it.
  return request<StudioWorkspace>(pathOf("workspace"), "GET", undefined, true, signal);
}

export function fetchStudioDraft(draftId: string) {
  return request<{ draft: StudioDraftRecord }>(pathOf("drafts", draftId));
}

export function saveStudioDraft(draft: StudioDraft) {
  return request<{ draft: StudioDraftRecord }>(pathOf("drafts"), "POST", draft);
}

export function submitStudioDraft(submission: StudioSubmission) {
  return request(pathOf("submit"), "POST", submission);
}

export function uploadStudioTexture(stationId: string, png: Blob, requestId: string) {
  // The body is the picture itself, so the ids travel in the query.
  const query = new URLSearchParams({ stationId, requestId });
  return request<{ asset: StudioAsset }>(`${pathOf("textures")}?${query}`, "POST", png);
}

export function withdrawStudioSubmission(stationId: string, submissionId: string) {
  return request(pathOf("submissions", submissionId, "withdraw"), "POST", onceAt(stationId));
}

export function publishStudioSubmission(stationId: string, submissionId: string) {
  return request(pathOf("submissions", submissionId, "publish"), "POST", onceAt(stationId));
}

export function withdrawStudioProduct(stationId: string, productId: string) {
  return request(pathOf("products", productId, "withdraw"), "POST", onceAt(stationId));
}

export function searchStudioCatalogue(q = "", category = "", maker = "", signal?: AbortSignal) {
  // Empty filters are left out: "hat" without category or maker gives `?q=hat`, and no filter at
  // all leaves a bare `?`.
  const wanted = Object.entries({ q, category, maker }).filter(([, value]) => value !== "");
  const query = new URLSearchParams(wanted);
  return request<{ items: StudioCatalogueItem[] }>(
    `${pathOf("catalogue")}?${query}`,
    "GET",
    undefined,
    true,
    signal,
  );
}

export function discoverStudioDesigns(wish: {
  requestId: string;
  maker?: string;
  category?: StudioCategory;
}) {
  return request<{ items: StudioCatalogueItem[] }>(pathOf("discovery"), "POST", wish);
}

export function reportStudioProduct(
  { productId, version }: { productId: string; version: number },
  reason: string,
) {
  const path = pathOf("products", productId, "versions", String(version), "report");
  return request(path, "POST", { requestId: randomUuid(), reason });
}

export function hideStudioMaker(makerId: string, hidden: boolean) {
  return request(pathOf("makers", makerId, "hide"), "POST", { hidden });
}

export async function fetchStudioAsset(assetId: string): Promise<Blob> {
  // An ArrayBuffer carries no type, so the blob is given one here.
  return new Blob([await requestStudioPng(pathOf("assets", assetId))], { type: "image/png" });
}

export function readFileAsDataUrl(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    // `readAsDataURL` leaves a string in `result`; `String` settles the type, which also allows an
    // ArrayBuffer or null.
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(new Error("The texture could not be opened."));
    reader.readAsDataURL(file);
  });
}

export function studioTextureRecord(slotName: string, asset: StudioAsset, dataUrl: string): StudioTexture {
  // The asset's one id fills both `id` and `assetId`.
  const { id, sha256: sha256Hex, bytes, width, height } = asset;
  return { id, assetId: id, slotName, bytes, width, height, sha256Hex, dataUrl };
}

/** An action that must happen once, however often it is sent. */
function onceAt(stationId: string) {
  // The id sits in the body, so the repeat after a session refresh carries the same one. Calling
  // the exported function again makes a new id and thus a new action.
  return { stationId, requestId: randomUuid() };
}

function pathOf(...steps: string[]): string {
  // Each step is encoded by itself, so an id can't add a path segment: `drafts` and `a/b` give
  // `/v1/studio/drafts/a%2Fb`.
  return [STUDIO_API_BASE, ...steps.map(encodeURIComponent)].join("/");
}

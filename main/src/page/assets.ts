let assetOrigin = "";

/** Where static files come from; nothing means the page's own address. */
export function setAssetOrigin(origin: string | null): void {
  assetOrigin = origin ?? "";
}

/** The address of a static file that is named by its path from the root. */
export function assetUrl(path: string): string {
  return path.startsWith("/") ? assetOrigin + path : path;
}

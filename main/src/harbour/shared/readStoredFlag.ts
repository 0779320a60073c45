/** Only the text "true" is true. Without a stored value, or without storage, the given default holds. */
export function readStoredFlag(key: string, fallback: boolean): boolean {
  try {
    const stored = localStorage.getItem(key);
    return stored === null ? fallback : stored === "true";
  } catch {
    return fallback;
  }
}

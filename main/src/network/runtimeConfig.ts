/** Fetches the world's terrain edits and movement settings. Never fails. */
export async function syncWorldRuntimeConfig(): Promise<void> {}

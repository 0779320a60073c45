const MOST = 200;
const told = new Set<string>();

/** Writes down what went wrong while the game goes on. What fails at every tick is told once. */
export function complain(what: string, error: unknown): void {
  const text = `${what} ${error instanceof Error ? error.stack : error}`;
  if (told.has(text) || told.size >= MOST) return;
  told.add(text);
  console.error(text);
}

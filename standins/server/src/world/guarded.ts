const complained = new Set<string>();

/** A fault in one thing that the world does costs that thing only: it is logged once, and the world goes on. */
export function guarded<Answer>(what: string, run: () => Answer): Answer | undefined {
  try {
    return run();
  } catch (error) {
    const fault = `${what} failed: ${error}`;
    if (!complained.has(fault)) console.error(fault, error);
    complained.add(fault);
    return undefined;
  }
}

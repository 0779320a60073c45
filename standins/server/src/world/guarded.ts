import { complain } from "../complaints";

/** A fault in one thing that the world does costs that thing only: it is told, and the world goes on. */
export function guarded<Answer>(what: string, run: () => Answer): Answer | undefined {
  try {
    return run();
  } catch (error) {
    complain(`${what} failed:`, error);
    return undefined;
  }
}

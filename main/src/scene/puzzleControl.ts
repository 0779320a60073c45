const PUZZLE_ACTIONS: ReadonlySet<string> = new Set(["PRESS", "HOLD", "RATCHET", "BYPASS", "RELEASE"]);
const NUMBERED_CONTROL = /^(clue|coupling|socket)-[0-3]$/;

const FIRST_STEPS = ["tutorial-relay", "tutorial-crossing", "tutorial-compass", "install-compass"];

/** Whether a target is what a newcomer works at in their own House. */
export function isFirstApparatus({ id }: { id: string }): boolean {
  return FIRST_STEPS.includes(id);
}

/** Whether a target is one of the observatory's own mechanisms. */
export function isPuzzleControl({ id, action }: { id: string; action?: string }): boolean {
  return PUZZLE_ACTIONS.has(action ?? "") || NUMBERED_CONTROL.test(id);
}

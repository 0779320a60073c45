import { actionOf, type UsableKind } from "@brindova/content/usables";

const NUMBERED_CONTROL = /^(clue|coupling|socket)-[0-3]$/;

const FIRST_STEPS: readonly UsableKind[] = [
  "tutorial-relay",
  "tutorial-crossing",
  "tutorial-compass",
  "install-compass",
];

/** Whether a target is what a newcomer works at in their own House. */
export function isFirstApparatus({ id }: { id: string }): boolean {
  return FIRST_STEPS.some((step) => step === id);
}

/** Whether a target is one of the observatory's own mechanisms. */
export function isPuzzleControl({ id, action }: { id: string; action?: string }): boolean {
  return actionOf(action)?.puzzle === true || NUMBERED_CONTROL.test(id);
}

/** Whether a target is a board of the observatory that names the order of its switches. */
export function isDiagram({ id }: { id: string }): boolean {
  return id.startsWith("clue-");
}

import type { MouseEvent } from "react";

/**
 * For the mouse's press on whatever lies over a world: a button that is clicked does not take the keyboard, so that Space
 * still jumps and V still swats. By key the buttons are reached as ever, and so are those of dialogs.
 */
export function leaveKeysToWorld(event: MouseEvent): void {
  const { target } = event;
  const button = target instanceof Element && target.closest("[data-hud-activation]");
  if (!button || button.closest("[role=dialog]")) return;
  event.preventDefault();
  focusedButton()?.blur();
}

/** For whoever walks on by key: the button that they used last must not hear the next Space. Dialogs keep their keys. */
export function takeKeysFromButton(): void {
  const button = focusedButton();
  if (!button?.closest("[role=dialog]")) button?.blur();
}

function focusedButton(): HTMLElement | null {
  const { activeElement } = document;
  const isButton = activeElement instanceof HTMLElement && activeElement.matches("[data-hud-activation]");
  return isButton ? activeElement : null;
}

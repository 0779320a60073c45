import { keyCodeLabel, loadKeybindings, matchesKeybinding } from "../../scene/keybindings/keybindings";

const BUSY = 'button, a, input, textarea, select, [contenteditable="true"], [role="dialog"]';

/** Whether a key press is a swat, and not meant for what has the focus. */
export function isSwatKey(event: KeyboardEvent): boolean {
  if (event.repeat || !matchesKeybinding(event, loadKeybindings(), "swat")) return false;
  return !(event.target instanceof Element && event.target.closest(BUSY));
}

export function swatKeyLabel(): string {
  return keyCodeLabel(loadKeybindings().swat);
}

import { loadKeybindings, matchesKeybinding, movesPlayer } from "./keybindings/keybindings";
import { keyName } from "./keybindings/printed";

/** What a key asks for, wherever the game names it by what is printed there: on screens, maps and for the camera. */

type KeyPress = Pick<KeyboardEvent, "key" | "code" | "ctrlKey" | "altKey" | "metaKey">;

/**
 * Over a world: one that moves the player asks for nothing more. French keyboards have Q, which drops things, where others have
 * A. Nor does one that means the browser: Cmd+Q must not drop anything.
 */
export function keyAsked(event: KeyPress): string {
  return movesPlayer(event.code, loadKeybindings()) ? "" : keyNamed(event);
}

/** The same where nobody walks, as on an open map. */
export function keyNamed(event: KeyPress): string {
  return event.ctrlKey || event.altKey || event.metaKey ? "" : keyName(event);
}

/** In a labyrinth nobody sneaks: with C for that, one marks the way there. */
export function keyAskedInMaze(event: KeyPress): string {
  return matchesKeybinding(event, loadKeybindings(), "crouch") ? keyNamed(event) : keyAsked(event);
}

import { readStoredRecord, store } from "../../page/readStored";
import { WALKING_CODES } from "../steering";
import { printedOn } from "./printed";

/** Those with which one goes about. */
const MOVING = ["sprint", "jump", "autoRun", "autoRunAlt", "walkToggle", "crouch"] as const;

export const KEYBINDING_ACTIONS = [
  ...MOVING,
  "swat",
  "ranged",
  "emoteDance",
  "emoteYes",
  "emoteFoldArms",
] as const;

export type KeybindingAction = (typeof KEYBINDING_ACTIONS)[number];

/** The physical key of each action, by the code that the page's key events carry. */
export type KeybindingMap = Record<KeybindingAction, string>;

export const KEYBINDINGS_STORAGE_KEY = "brindova.keybindings.v1";
const LONGEST_CODE = 24;

export const DEFAULT_KEYBINDINGS: Readonly<KeybindingMap> = Object.freeze({
  sprint: "ShiftLeft",
  jump: "Space",
  autoRun: "NumLock",
  autoRunAlt: "KeyR",
  walkToggle: "Slash",
  crouch: "KeyX",
  swat: "KeyV",
  ranged: "KeyG",
  emoteDance: "KeyZ",
  emoteYes: "KeyY",
  emoteFoldArms: "KeyB",
});

/** In English; `KeybindingEditor` translates them. */
// biome-ignore format: an action a line
export const KEYBINDING_LABELS: Readonly<Record<KeybindingAction, { label: string; hint: string }>> = {
  sprint:        { label: "Sprint",                    hint: "Hold to sprint using stamina (Shift)" },
  jump:          { label: "Jump / Vault",              hint: "Jump and clear low ledges (Space)" },
  autoRun:       { label: "Auto-Run Toggle",           hint: "Cruise forward continuously (NumLock)" },
  autoRunAlt:    { label: "Auto-Run (Laptop / TKL)",   hint: "Compact-keyboard auto-run toggle (R)" },
  walkToggle:    { label: "Walk / Run Gait Toggle",    hint: "Switch between Walk and Run gait (/)" },
  crouch:        { label: "Crouch / Sneak",            hint: "Lower stance to reduce aggro range (X)" },
  swat:          { label: "Swat Critter",              hint: "Drive away cave & shoreline critters (V)" },
  ranged:        { label: "Aim Ranged Action",         hint: "Aim or release the readied spell or item (G)" },
  emoteDance:    { label: "Emote: Dance",              hint: "Play celebratory dance loop (Z)" },
  emoteYes:      { label: "Emote: Cheer / Nod",        hint: "Play friendly nod gesture (Y)" },
  emoteFoldArms: { label: "Emote: Fold Arms",          hint: "Relaxed arms-crossed stance (B)" },
};

/** The defaults, with every usable stored key laid over them. */
export function normalizeKeybindings(stored: unknown): KeybindingMap {
  const map = { ...DEFAULT_KEYBINDINGS };
  const record = (typeof stored === "object" && stored !== null ? stored : {}) as Record<string, unknown>;
  for (const action of KEYBINDING_ACTIONS) {
    const code = Object.hasOwn(record, action) ? record[action] : undefined;
    const trimmed = typeof code === "string" ? code.trim() : "";
    if (trimmed.length >= 1 && trimmed.length <= LONGEST_CODE) map[action] = trimmed;
  }
  return map;
}

export function loadKeybindings(): KeybindingMap {
  return normalizeKeybindings(readStoredRecord(KEYBINDINGS_STORAGE_KEY));
}

export function saveKeybindings(map: KeybindingMap): void {
  store(KEYBINDINGS_STORAGE_KEY, JSON.stringify(map));
}

export function resetKeybindings(): KeybindingMap {
  const defaults = { ...DEFAULT_KEYBINDINGS };
  saveKeybindings(defaults);
  return defaults;
}

/** Left and right Shift count as one key, and so do left and right Control. */
const TWINS = [
  ["ShiftLeft", "ShiftRight"],
  ["ControlLeft", "ControlRight"],
];

export function keyCodesMatch(a: string | undefined, b: string | undefined): boolean {
  if (!a || !b) return false;
  return a === b || TWINS.some((twins) => twins.includes(a) && twins.includes(b));
}

/** The other actions that happen at the same key. */
export function actionsSharingKey(map: KeybindingMap, action: KeybindingAction): KeybindingAction[] {
  return KEYBINDING_ACTIONS.filter((other) => other !== action && keyCodesMatch(map[other], map[action]));
}

export function matchesKeybinding(
  event: Pick<KeyboardEvent, "code">,
  map: KeybindingMap,
  action: KeybindingAction,
): boolean {
  return keyCodesMatch(event.code, map[action]);
}

export function isBindingHeld(
  heldCodes: ReadonlySet<string>,
  map: KeybindingMap,
  action: KeybindingAction,
): boolean {
  if (heldCodes.has(map[action])) return true;
  return TWINS.some((twins) => twins.includes(map[action]) && twins.some((code) => heldCodes.has(code)));
}

/** Ctrl+R and Cmd+A mean the browser, unless the player has put something on Ctrl or Alt itself. */
export function isBrowserShortcut(
  { ctrlKey, altKey, metaKey }: Pick<KeyboardEvent, "ctrlKey" | "altKey" | "metaKey">,
  map: KeybindingMap,
): boolean {
  const isOurs = (key: string) => Object.values(map).some((code) => code.startsWith(key));
  return metaKey || (ctrlKey && !isOurs("Control")) || (altKey && !isOurs("Alt"));
}

/** Whether the player goes about with that key, by its place. */
export function movesPlayer(code: string, map: KeybindingMap): boolean {
  return WALKING_CODES.has(code) || MOVING.some((action) => keyCodesMatch(code, map[action]));
}

/** "Crumb Bait (Q)", but without the key where one walks with it: French keyboards have it there. */
export function withWorkingKey(label: string): string {
  const [hint, letter] = /\s*[（(](.)[)）]$/.exec(label) ?? [""];
  const walks = [...WALKING_CODES].some((code) => printedOn(code) === letter);
  return hint && walks ? label.slice(0, -hint.length) : label;
}

/** With a sprint on Ctrl or Alt, the browser would save the page, keep a bookmark or go back when one walks. */
export function keepFromBrowser(event: KeyboardEvent, map: KeybindingMap): void {
  if ((event.ctrlKey || event.altKey) && movesPlayer(event.code, map)) event.preventDefault();
}

/** Space or Enter on a focused button of the game's panels presses the button; the world must not act on it. */
export function isHudButtonActivation(event: KeyboardEvent): boolean {
  const isPress = event.key === " " || event.key === "Enter";
  return (
    isPress && event.target instanceof HTMLButtonElement && event.target.hasAttribute("data-hud-activation")
  );
}

const CODE_LABELS: ReadonlyMap<string, string> = new Map([
  ["ShiftLeft", "Shift"],
  ["ShiftRight", "Shift"],
  ["ControlLeft", "Ctrl"],
  ["ControlRight", "Ctrl"],
  ["AltLeft", "Alt"],
  ["AltRight", "Alt"],
  ["Slash", "/"],
  ["Backquote", "`"],
]);

export function keyCodeLabel(code: string | null | undefined): string {
  if (!code) return "Unbound";
  return printedOn(code) ?? CODE_LABELS.get(code) ?? /^(?:Key|Digit)(.)$/.exec(code)?.[1] ?? code;
}

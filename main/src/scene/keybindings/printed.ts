/** What is printed on the keys of a keyboard. Its places are called after an English one. */

type Key = Pick<KeyboardEvent, "key" | "code">;

/** With Shift, as in a sprint, a key writes another sign. */
const UNSHIFTED: Readonly<Record<string, string | undefined>> = { "{": "[", "}": "]", _: "-", "+": "=" };
const BRACKETS: Readonly<Record<string, string | undefined>> = { BracketLeft: "[", BracketRight: "]" };

/**
 * The Latin letter or the sign that is printed there. Keyboards of other scripts go by the places of an English one, and so
 * do all digits: in a sprint, and on French keyboards always, their keys write something else.
 */
export function keyName({ key, code }: Key): string {
  const sign = UNSHIFTED[key] ?? key.toLowerCase();
  // Many have them on a digit's key.
  if (sign === "[" || sign === "]") return sign;
  const [, kind, place = ""] = /^(Digit|Key)(.)$/.exec(code) ?? [];
  if (kind === "Digit") return place;
  if (kind === "Key") return /^[!-~]$/.test(sign) ? sign : place.toLowerCase();
  return (isOfOtherScript(key) && BRACKETS[code]) || sign;
}

const isOfOtherScript = (key: string) => /^(?!\p{Script=Latin})[\p{L}\p{M}]$/u.test(key);

/** By their places, as far as the browser tells it. */
const printed = new Map<string, string>();
interface Keyboard {
  getLayoutMap(): Promise<ReadonlyMap<string, string>>;
}
const { keyboard } = (globalThis.navigator ?? {}) as { keyboard?: Partial<Keyboard> };
const learn = (key: Key) => printed.set(key.code, keyName(key).toUpperCase());
keyboard?.getLayoutMap?.().then(
  (layout) => {
    for (const [code, key] of layout) learn({ key, code });
  },
  () => {},
);
/** Other browsers show it only when a key is pressed. One that fills in a form presses none. */
function learnPressed(event: KeyboardEvent): void {
  const { key, code, shiftKey, altKey } = event;
  // With AltGr, a Czech V writes @.
  if (key && !shiftKey && !altKey && !event.getModifierState("AltGraph")) learn({ key, code });
}
globalThis.window?.addEventListener?.("keydown", learnPressed, true);

/** "Y" for "KeyZ" on a German keyboard. */
export function printedOn(code: string): string | undefined {
  const name = printed.get(code) ?? "";
  return /^\S$/.test(name) ? name : undefined;
}

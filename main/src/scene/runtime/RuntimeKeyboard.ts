import { EventEmitter } from "./EventEmitter";

/** Physical keys behind a name; any other name N stands for the key "KeyN". */
const KEY_CODES_BY_NAME: ReadonlyMap<string, readonly string[]> = new Map([
  ["UP", ["ArrowUp"]],
  ["DOWN", ["ArrowDown"]],
  ["LEFT", ["ArrowLeft"]],
  ["RIGHT", ["ArrowRight"]],
  ["SPACE", ["Space"]],
  ["SHIFT", ["ShiftLeft", "ShiftRight"]],
  ["ESC", ["Escape"]],
  ["ENTER", ["Enter", "NumpadEnter"]],
]);

/** One key by its name. Emits "down" and "up" with itself and the page's event. */
export class RuntimeKey extends EventEmitter {
  isDown = false;

  get isUp(): boolean {
    return !this.isDown;
  }

  /** Lets go without telling anybody. */
  reset(): void {
    this.isDown = false;
  }
}

/** The keys that a scene asked for, followed on the whole page. */
export class RuntimeKeyboard extends EventEmitter {
  enabled = true;
  readonly keys = new Map<string, RuntimeKey>();
  readonly codeToNames = new Map<string, string[]>();
  #page = new AbortController();

  constructor() {
    super();
    const { signal } = this.#page;
    window.addEventListener("keydown", (event) => this.#press(event), { signal });
    window.addEventListener("keyup", (event) => this.#release(event), { signal });
    window.addEventListener("blur", () => this.resetKeys(), { signal });
  }

  /** Takes names separated by commas and gives their keys, new ones and known ones. */
  addKeys(list: string): Record<string, RuntimeKey> {
    const names = list.split(",").map((name) => name.trim().toUpperCase());
    return Object.fromEntries(names.filter(Boolean).map((name) => [name, this.#keyNamed(name)]));
  }

  resetKeys(): void {
    for (const key of this.keys.values()) key.reset();
  }

  /** Callers switch `enabled`; the two exist for them alone. */
  enableGlobalCapture(): void {}
  disableGlobalCapture(): void {}

  destroy(): void {
    this.#page.abort();
    for (const key of this.keys.values()) key.removeAllListeners();
    this.keys.clear();
    this.codeToNames.clear();
    this.removeAllListeners();
  }

  #keyNamed(name: string): RuntimeKey {
    const known = this.keys.get(name);
    if (known) return known;
    const key = new RuntimeKey();
    this.keys.set(name, key);
    for (const code of KEY_CODES_BY_NAME.get(name) ?? [`Key${name}`]) {
      this.codeToNames.set(code, [...(this.codeToNames.get(code) ?? []), name]);
    }
    return key;
  }

  #press(event: KeyboardEvent): void {
    if (!this.enabled || event.repeat) return;
    if (event.code === "Enter" || event.code === "NumpadEnter") this.emit("keydown-ENTER", event);
    this.#turn(event, true);
  }

  /** Also while disabled: a key that is let go must not stay down. */
  #release(event: KeyboardEvent): void {
    // On a Mac no key is heard to come up while Cmd is down.
    if (event.key === "Meta") this.resetKeys();
    this.#turn(event, false);
  }

  #turn(event: KeyboardEvent, isDown: boolean): void {
    for (const name of this.codeToNames.get(event.code) ?? []) {
      const key = this.keys.get(name);
      if (!key || key.isDown === isDown) continue;
      key.isDown = isDown;
      key.emit(isDown ? "down" : "up", key, event);
    }
  }
}

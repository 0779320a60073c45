// biome-ignore lint/suspicious/noExplicitAny: each listener knows the arguments of its own event
type Listener = (...args: any[]) => void;

export class EventEmitter {
  #listeners = new Map<string, Set<Listener>>();

  /** With a context a bound copy is stored, which `off` cannot find by the function that was given. */
  on(event: string, fn: Listener, context?: unknown): this {
    const listeners = this.#listeners.get(event) ?? new Set();
    listeners.add(context === undefined ? fn : fn.bind(context));
    this.#listeners.set(event, listeners);
    return this;
  }

  once(event: string, fn: Listener, context?: unknown): this {
    const wrapper: Listener = (...args) => {
      this.off(event, wrapper);
      fn.apply(context, args);
    };
    return this.on(event, wrapper);
  }

  /** Without a function all listeners of the event go. */
  off(event: string, fn?: Listener): this {
    const listeners = this.#listeners.get(event);
    if (fn) listeners?.delete(fn);
    if (!fn || listeners?.size === 0) this.#listeners.delete(event);
    return this;
  }

  /** Tells whether anybody listened. Anyone who is added or removed meanwhile counts from the next time on. */
  emit(event: string, ...args: unknown[]): boolean {
    const listeners = this.#listeners.get(event);
    if (!listeners) return false;
    for (const listener of [...listeners]) listener(...args);
    return true;
  }

  removeAllListeners(): this {
    this.#listeners.clear();
    return this;
  }
}

import { ClickAim } from "./ClickAim";
import { CONTROLS, wordOf } from "./controls";
import { NOTICED_MS } from "./noticed";
import { OwnPress } from "./OwnPress";
import { pressesToTake, type Seen } from "./pressesToTake";
import "./press-guard.css";

/** How long a finger may still be on its way to what was there before. */
const GONE_MS = 600;

const PANELS = ".shelf, aside, article";
const NOTHING = ":not(*)";
const PRESSES = ["pointerdown", "pointerup", "click", "keydown"] as const;
/** Styles are left out: what follows things in the world moves all the time. */
const SHOWN_BY = ["class", "hidden", "inert", "disabled", "data-form", "data-lines", "data-panel"];

/**
 * A press means what stood there when one decided to press. Where a control or a panel over the world came, went, moved
 * or changed its word by itself, a shield takes the presses for a moment. A control under a finger that came down before it
 * was there does nothing either. A card that comes by itself lets presses through to the world for that moment. Keys work
 * at once.
 */
export class PressGuard {
  readonly #places: string;
  readonly #cards: string;
  readonly #unasked: string;
  #seen: ReadonlyMap<Element, Seen<DOMRect>> = new Map();
  /** Gone since the last look, and shielded already. */
  readonly #shielded = new WeakSet<Element>();
  readonly #own = new OwnPress();
  /** The pressed control, if it went in time: a slow page looks only later. */
  #ownGone: Element | null = null;
  readonly #aim = new ClickAim(
    (control) => control.closest(this.#unasked) !== null && !this.#seen.has(control),
  );
  /** Everything moves then, and nobody is about to press anything. */
  #isMoving = false;

  /**
   * Selectors: `places` hold the controls over the world, `cards` come over it by themselves, and `exits` end something.
   * Nobody asks for the last two by a press in the world.
   */
  constructor(places: string, cards = NOTHING, exits = NOTHING) {
    this.#places = places;
    this.#cards = cards;
    this.#unasked = `${cards}, ${exits}`;
  }

  /** What changes now was asked for by the player. */
  get isAnswer(): boolean {
    return this.#isMoving || this.#own.isAnswered;
  }

  /** What changes next has the same cause. */
  prolongAnswer(): void {
    this.#own.prolong();
  }

  /** Shields are put into `root`. Gives what ends it. */
  start(root: HTMLElement): () => void {
    const listeners = new AbortController();
    const options = { signal: listeners.signal, capture: true };
    const laidOut = new ResizeObserver(() => this.#look(root));
    let frame = 0;
    // A newly observed element is reported once the page is laid out: then reading boxes costs nothing.
    const lookAfterLayout = () => {
      frame ||= requestAnimationFrame(() => {
        frame = 0;
        laidOut.unobserve(root);
        laidOut.observe(root);
      });
    };
    const move = () => {
      this.#isMoving = true;
      lookAfterLayout();
    };
    for (const type of PRESSES) window.addEventListener(type, (event) => this.#press(event), options);
    window.addEventListener("resize", move, options);
    window.addEventListener("scroll", move, options);
    const changes = new MutationObserver(() => {
      this.#aim.change();
      this.#shieldGone(root);
      lookAfterLayout();
    });
    changes.observe(root, {
      subtree: true,
      childList: true,
      characterData: true,
      attributeFilter: SHOWN_BY,
    });
    // Some dialogs stand beside it.
    changes.observe(document.body, { childList: true });
    move();
    return () => {
      listeners.abort();
      changes.disconnect();
      laidOut.disconnect();
      cancelAnimationFrame(frame);
    };
  }

  #press(event: Event): void {
    // Whoever walks holds a key down all the time.
    if (event instanceof KeyboardEvent && event.repeat) return;
    const { target, type } = event;
    if (event instanceof PointerEvent && target instanceof Element) {
      if (type === "pointerdown") this.#aim.meet(event, target);
      else if (type === "click" && this.#aim.isAstray(event, target)) {
        event.preventDefault();
        event.stopImmediatePropagation();
        return;
      }
    }
    this.#own.take(event);
  }

  /** A slow page shows only later what has gone, but a press there already meets the world. */
  #shieldGone(root: HTMLElement): void {
    const { isAwaited, control } = this.#own;
    if (control?.isConnected === false) this.#ownGone = control;
    if (this.isAnswer || isAwaited || control?.isConnected === false) return;
    for (const [thing, { box }] of this.#seen) {
      if (thing.isConnected || this.#shielded.has(thing)) continue;
      this.#shielded.add(thing);
      shield(root, box, "press-shield", GONE_MS);
    }
  }

  #look(root: HTMLElement): void {
    const { isAnswer } = this;
    const isMoving = this.#isMoving;
    this.#isMoving = false;
    const before = this.#seen;
    const now = seenIn(this.#places, this.#unasked);
    this.#seen = now;
    this.#own.look();
    const { gone, changed } = pressesToTake(before, now, this.#ownGone ?? this.#own.control);
    this.#ownGone = null;
    const isMeant = ({ isUnasked }: Seen<DOMRect>) => isMoving || (isAnswer && !isUnasked);
    for (const { box } of isAnswer ? [] : gone) shield(root, box, "press-shield", GONE_MS);
    const cards = isMoving ? [] : newCards(this.#cards, before, now);
    for (const card of cards) letThrough(card);
    const over = new Set(
      [...now].filter(([thing]) => cards.some((card) => card.contains(thing))).map(([, seen]) => seen),
    );
    for (const { box } of [...gone, ...changed].filter((thing) => !isMeant(thing) && !over.has(thing))) {
      shield(root, box, "press-shield press-shield--above", NOTICED_MS);
    }
  }
}

function seenIn(places: string, unasked: string): ReadonlyMap<Element, Seen<DOMRect>> {
  const seen = new Map<Element, Seen<DOMRect>>();
  const take = (element: Element, isPanel: boolean) => {
    const box = element.getBoundingClientRect();
    if (box.width === 0) return;
    const word = isPanel ? "" : wordOf(element);
    seen.set(element, { box, word, isPanel, isUnasked: element.closest(unasked) !== null });
  };
  for (const place of document.querySelectorAll(places)) {
    for (const control of place.querySelectorAll(CONTROLS)) take(control, false);
    for (const panel of place.querySelectorAll(PANELS)) take(panel, true);
  }
  for (const dialog of document.querySelectorAll(".dialog")) take(dialog, true);
  return seen;
}

function newCards(
  selector: string,
  before: ReadonlyMap<Element, unknown>,
  now: ReadonlyMap<Element, unknown>,
): HTMLElement[] {
  const come = [...now.keys()].filter((thing) => !before.has(thing));
  const cards = new Set(come.flatMap((thing) => thing.closest<HTMLElement>(selector) ?? []));
  return [...cards].filter((card) => ![...before.keys()].some((thing) => card.contains(thing)));
}

function letThrough(card: HTMLElement): void {
  // Over a panel the buttons take presses that the card itself leaves to what lies below.
  for (const { style } of [card, ...card.querySelectorAll<HTMLElement>(CONTROLS)]) {
    style.pointerEvents = "none";
    setTimeout(() => style.removeProperty("pointer-events"), NOTICED_MS);
  }
}

function shield(root: HTMLElement, { left, top, width, height }: DOMRect, name: string, ms: number): void {
  const cover = document.createElement("div");
  cover.className = name;
  cover.style.cssText = `left: ${left}px; top: ${top}px; width: ${width}px; height: ${height}px`;
  root.append(cover);
  setTimeout(() => cover.remove(), ms);
}

import { pressesToTake, type Seen, wordIn } from "./pressesToTake";
import "./press-guard.css";

/** How long a finger may still be on its way to what was there before. */
const GONE_MS = 600;
/** How long it takes to notice what stands there now. */
const CHANGED_MS = 400;
/** What changes so soon after a press was asked for by it. */
const ANSWER_MS = 100;
/** Nobody means to press what appeared less than this ago. */
const UNSEEN_MS = 100;
/** How long a pressed button may take to go, from the press or from the server's answer to it. */
const OWN_MS = 1500;

const CONTROLS = "button, a, input, select, textarea";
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
  #pressed: Element | null = null;
  #pressedAt = Number.NEGATIVE_INFINITY;
  /** What the last finger or the mouse came down on. */
  #met: { pointerId: number; target: Element; control: Element | null; word: string } | undefined;
  /** When the page changed last. */
  #changedAt = Number.NEGATIVE_INFINITY;
  /** The pressed button waits for the server's answer: it is disabled until then. */
  #isAwaited = false;
  #answeredAt = Number.NEGATIVE_INFINITY;
  /** No frame has shown yet what the last press did: on a slow page that takes its time. */
  #isFresh = false;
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
    return this.#isMoving || this.#isFresh || performance.now() - this.#pressedAt < ANSWER_MS;
  }

  /** What changes next has the same cause. */
  prolongAnswer(): void {
    this.#pressedAt = performance.now();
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
      this.#changedAt = performance.now();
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
      if (type === "pointerdown") this.#meet(event, target);
      else if (type === "click" && this.#isAstray(event, target)) {
        event.preventDefault();
        event.stopImmediatePropagation();
        return;
      }
    }
    if (type !== "keydown") this.#pressed = target instanceof Element ? target.closest(CONTROLS) : null;
    this.#pressedAt = performance.now();
    this.#isFresh = true;
    // Sizes are reported after the frame's other work, so the press counts until the next one.
    requestAnimationFrame(() => requestAnimationFrame(() => (this.#isFresh = false)));
  }

  #meet({ pointerId, timeStamp }: PointerEvent, target: Element): void {
    const found = target.closest(CONTROLS);
    // A busy page hears of a press late and draws late, and may have put something there meanwhile.
    const isSooner = timeStamp < this.#changedAt + UNSEEN_MS;
    const isNew = isSooner && found?.closest(this.#unasked) && !this.#seen.has(found);
    const control = isNew ? null : found;
    this.#met = { pointerId, target, control, word: control ? wordOf(control) : "" };
  }

  /** The browser gives the click of a finger to what lies under it at the end. */
  #isAstray({ pointerId, detail }: PointerEvent, target: Element): boolean {
    const control = target.closest(CONTROLS);
    const met = this.#met;
    // Keys and labels click too.
    if (!control || !met || detail === 0 || pointerId !== met.pointerId) return false;
    if (control === met.control || met.target.closest("label")?.control === control) return false;
    return !met.control || wordOf(control) !== met.word;
  }

  /** A slow page shows only later what has gone, but a press there already meets the world. */
  #shieldGone(root: HTMLElement): void {
    if (this.isAnswer || this.#isAwaited) return;
    const isOwn = performance.now() - Math.max(this.#pressedAt, this.#answeredAt) < OWN_MS;
    if (isOwn && this.#pressed?.isConnected === false) return;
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
    const time = performance.now();
    if (this.#isAwaited) this.#answeredAt = time;
    // A button that has gone stays disabled for ever.
    this.#isAwaited = this.#pressed?.isConnected === true && this.#pressed.matches(":disabled");
    const isOwn = time - Math.max(this.#pressedAt, this.#answeredAt) < OWN_MS;
    const { gone, changed } = pressesToTake(before, now, isOwn ? this.#pressed : null);
    const isMeant = ({ isUnasked }: Seen<DOMRect>) => isMoving || (isAnswer && !isUnasked);
    for (const { box } of isAnswer ? [] : gone) shield(root, box, "press-shield", GONE_MS);
    const cards = isMoving ? [] : newCards(this.#cards, before, now);
    for (const card of cards) letThrough(card);
    const over = new Set(
      [...now].filter(([thing]) => cards.some((card) => card.contains(thing))).map(([, seen]) => seen),
    );
    for (const { box } of [...gone, ...changed].filter((thing) => !isMeant(thing) && !over.has(thing))) {
      shield(root, box, "press-shield press-shield--above", CHANGED_MS);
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
    setTimeout(() => style.removeProperty("pointer-events"), CHANGED_MS);
  }
}

/** The first of its texts: the others only add to it. */
function wordOf(control: Element): string {
  const text = document.createTreeWalker(control, NodeFilter.SHOW_TEXT).nextNode();
  return wordIn(text?.nodeValue, control.getAttribute("aria-label"));
}

function shield(root: HTMLElement, { left, top, width, height }: DOMRect, name: string, ms: number): void {
  const cover = document.createElement("div");
  cover.className = name;
  cover.style.cssText = `left: ${left}px; top: ${top}px; width: ${width}px; height: ${height}px`;
  root.append(cover);
  setTimeout(() => cover.remove(), ms);
}

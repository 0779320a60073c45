import { type Card, type Form, foldedCards, formOf, type PlaceName, type Room } from "./arrange";

/** How long a finger may still be on its way to what was there before. */
const CALM_MS = 400;
/** What changes so soon after a press was asked for by it. */
const ANSWER_MS = 100;
/** After that nobody is about to press anything in a card that they touched. */
const LET_GO_MS = 2500;
/** Less than a finger notices. */
const STILL_PX = 4;

const CONTROLS = "button, a, input, select, textarea";
const PRESSES = ["pointerdown", "pointerup", "click", "keydown"] as const;
const POINTINGS = ["pointerdown", "pointermove"] as const;

type Boxes = ReadonlyMap<Element, DOMRect>;

/**
 * Watches the places over the world. It folds cards that have no room, and lets none shrink while it is in use. Over each button that came, went or moved by itself
 * it holds a shield for a moment, so that nobody presses what they did not mean. Keys work at once.
 */
export class FrameLayout {
  readonly #places = new Map<HTMLElement, { name: PlaceName; height: number; controls: Boxes }>();
  readonly #listeners = new Set<() => void>();
  readonly #resized = new ResizeObserver(() => this.#update());
  #folded: ReadonlySet<Card> = new Set();
  #taken: ReadonlySet<PlaceName> = new Set();
  #form: Form = formOf(windowRoom());
  #opened: Card | null = null;
  #pressedAt = 0;
  /** No frame has shown yet what the last press did: on a slow page that takes its time. */
  #isFresh = false;
  #hasTurned = false;
  /** The place that a finger or the mouse was in last. */
  #inUse: HTMLElement | null = null;
  #letGo: ReturnType<typeof setTimeout> | undefined;
  #frame: HTMLElement | null = null;

  /** Gives what ends it. */
  start(frame: HTMLElement): () => void {
    this.#frame = frame;
    const pressed = (event: Event) => {
      // Whoever walks holds a key down all the time.
      const isHeld = event instanceof KeyboardEvent && event.repeat;
      if (isHeld) return;
      this.#pressedAt = performance.now();
      this.#isFresh = true;
      // Sizes are told after the frame's other work, so the press counts until the next one.
      requestAnimationFrame(() => requestAnimationFrame(() => (this.#isFresh = false)));
    };
    const use = (place: HTMLElement | null) => {
      if (place === this.#inUse) return;
      this.#inUse?.style.removeProperty("min-block-size");
      this.#inUse = place;
    };
    const pointed = ({ target, pointerType }: PointerEvent) => {
      const place = target instanceof Element ? target.closest<HTMLElement>(".place") : null;
      use(place);
      clearTimeout(this.#letGo);
      // A mouse stays where it is, a finger does not.
      if (place && pointerType !== "mouse") this.#letGo = setTimeout(() => use(null), LET_GO_MS);
    };
    // Everything moves then, and nobody is about to press anything.
    const turned = () => {
      this.#hasTurned = true;
      this.#arrange();
    };
    for (const type of PRESSES) window.addEventListener(type, pressed, true);
    for (const type of POINTINGS) window.addEventListener(type, pointed, true);
    window.addEventListener("resize", turned);
    turned();
    return () => {
      this.#frame = null;
      clearTimeout(this.#letGo);
      for (const type of PRESSES) window.removeEventListener(type, pressed, true);
      for (const type of POINTINGS) window.removeEventListener(type, pointed, true);
      window.removeEventListener("resize", turned);
      this.#resized.disconnect();
    };
  }

  /** The same for one place. */
  watch(name: PlaceName, place: HTMLElement): () => void {
    this.#places.set(place, { name, height: 0, controls: new Map() });
    this.#resized.observe(place);
    return () => {
      this.#places.delete(place);
      this.#resized.unobserve(place);
      this.#update();
    };
  }

  subscribe = (listener: () => void): (() => void) => {
    this.#listeners.add(listener);
    return () => this.#listeners.delete(listener);
  };

  isFolded(card: Card): boolean {
    return this.#folded.has(card);
  }

  get form(): Form {
    return this.#form;
  }

  /** Makes a folded card whole, in the place of another. */
  open(card: Card): void {
    this.#opened = card;
    this.#arrange();
  }

  #update(): void {
    const isAnswer = this.#hasTurned || this.#isFresh || performance.now() - this.#pressedAt < ANSWER_MS;
    this.#hasTurned = false;
    const taken = new Set<PlaceName>();
    for (const [place, seen] of this.#places) {
      if (place === this.#inUse) keepHeight(place, isAnswer ? 0 : seen.height);
      seen.height = place.offsetHeight;
      if (seen.height > 0) taken.add(seen.name);
      const controls = boxesOf(place);
      // What ends something never comes under a finger that has just pressed there.
      const isAskedFor = isAnswer && seen.name !== "exit";
      if (!isAskedFor) for (const box of changedBoxes(seen.controls, controls)) this.#shield(box);
      seen.controls = controls;
    }
    // What the player has just chosen in the world comes before the line that they opened earlier.
    if (taken.has("corner") && !this.#taken.has("corner")) this.#opened = null;
    this.#taken = taken;
    const hasFolded = this.#arrange();
    // What moves because cards fold has the same cause.
    if (isAnswer && hasFolded) this.#pressedAt = performance.now();
  }

  /** Answers whether anything has changed. */
  #arrange(): boolean {
    const form = formOf(windowRoom());
    const folded = foldedCards({ form, taken: this.#taken, opened: this.#opened });
    const lines = [...folded].join(" ");
    const hasChanged = lines !== [...this.#folded].join(" ") || form !== this.#form;
    this.#folded = folded;
    this.#form = form;
    // For the style sheet.
    if (this.#frame) Object.assign(this.#frame.dataset, { form, lines, taken: [...this.#taken].join(" ") });
    if (hasChanged) for (const listener of this.#listeners) listener();
    return hasChanged;
  }

  #shield({ left, top, width, height }: DOMRect): void {
    const cover = document.createElement("div");
    cover.className = "frame-shield";
    cover.style.cssText = `left: ${left}px; top: ${top}px; width: ${width}px; height: ${height}px`;
    this.#frame?.append(cover);
    setTimeout(() => cover.remove(), CALM_MS);
  }
}

const windowRoom = (): Room => ({ width: window.innerWidth, height: window.innerHeight });

/** A card in use does not shrink by itself, so that what is pressed at its foot stays there. */
function keepHeight(place: HTMLElement, height: number): void {
  const isEmpty = place.querySelector(CONTROLS) === null;
  if (isEmpty || height === 0) place.style.removeProperty("min-block-size");
  else if (place.offsetHeight < height) place.style.minBlockSize = `${height}px`;
}

function boxesOf(place: HTMLElement): Boxes {
  const controls = [...place.querySelectorAll(CONTROLS)];
  return new Map(controls.map((control) => [control, control.getBoundingClientRect()]));
}

/** Where a control came or went. */
function changedBoxes(before: Boxes, now: Boxes): DOMRect[] {
  const gone = [...before].filter(([control]) => !now.has(control));
  const come = [...now].filter(([control, box]) => {
    const old = before.get(control);
    return !old || Math.abs(old.left - box.left) > STILL_PX || Math.abs(old.top - box.top) > STILL_PX;
  });
  return [...gone, ...come].map(([, box]) => box).filter(({ width }) => width > 0);
}

import { type Card, type Form, foldedCards, formOf, type PlaceName, type Room } from "./arrange";

/** How long after a touch the player may still be about to press something in that card. */
const LET_GO_MS = 2500;

const POINTINGS = ["pointerdown", "pointermove"] as const;

/** Watches the places over the world. It folds cards that have no room, and lets none shrink while it is in use. */
export class FrameLayout {
  readonly #places = new Map<HTMLElement, { name: PlaceName; height: number; cards: number }>();
  readonly #listeners = new Set<() => void>();
  readonly #resized = new ResizeObserver(() => this.#update());
  #folded: ReadonlySet<Card> = new Set();
  #taken: ReadonlySet<PlaceName> = new Set();
  #form: Form = formOf(windowRoom());
  #opened: Card | null = null;
  #isAsked = false;
  #isLed = false;
  /** The place that a finger or the mouse was in last. */
  #inUse: HTMLElement | null = null;
  #letGo: ReturnType<typeof setTimeout> | undefined;
  #frame: HTMLElement | null = null;

  /** Gives what ends it. */
  start(frame: HTMLElement): () => void {
    this.#frame = frame;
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
    // What the player presses may make their card smaller.
    const pressed = () => {
      const seen = this.#inUse && this.#places.get(this.#inUse);
      if (seen) seen.height = 0;
    };
    const turned = () => this.#arrange();
    for (const type of POINTINGS) window.addEventListener(type, pointed, true);
    window.addEventListener("click", pressed, true);
    window.addEventListener("resize", turned);
    turned();
    return () => {
      this.#frame = null;
      clearTimeout(this.#letGo);
      for (const type of POINTINGS) window.removeEventListener(type, pointed, true);
      window.removeEventListener("click", pressed, true);
      window.removeEventListener("resize", turned);
      this.#resized.disconnect();
    };
  }

  /** Watches one place. Gives what ends it. */
  watch(name: PlaceName, place: HTMLElement): () => void {
    this.#places.set(place, { name, height: 0, cards: 0 });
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

  /** Whether the Group waits for the player's answer. */
  ask(isAsked: boolean): void {
    if (isAsked && this.#opened !== "crew") this.#opened = null;
    this.#isAsked = isAsked;
    this.#arrange();
  }

  /** Whether the player is on the way to the person whose card is in the corner: it would lie over that way. */
  lead(isLed: boolean): void {
    this.#isLed = isLed;
    this.#arrange();
  }

  #update(): void {
    const taken = new Set<PlaceName>();
    for (const [place, seen] of this.#places) {
      const cards = place.querySelectorAll(".place-card > *").length;
      // The room of a card that has gone is not kept. The dock lies down again when the panel beside it closes.
      const isKept = place === this.#inUse && seen.name !== "dock";
      if (isKept) keepHeight(place, cards < seen.cards ? 0 : seen.height);
      seen.cards = cards;
      seen.height = place.offsetHeight;
      if (seen.height > 0) taken.add(seen.name);
    }
    // What the player has just chosen in the world comes before the line that they opened earlier.
    if (taken.has("corner") && !this.#taken.has("corner")) this.#opened = null;
    this.#taken = taken;
    this.#arrange();
  }

  #arrange(): void {
    const form = formOf(windowRoom());
    const folded = foldedCards({
      form,
      taken: this.#taken,
      opened: this.#opened,
      isAsked: this.#isAsked,
      isLed: this.#isLed,
    });
    const lines = [...folded].join(" ");
    const hasChanged = lines !== [...this.#folded].join(" ") || form !== this.#form;
    this.#folded = folded;
    this.#form = form;
    // For the style sheet.
    if (this.#frame) Object.assign(this.#frame.dataset, { form, lines, taken: [...this.#taken].join(" ") });
    if (hasChanged) for (const listener of this.#listeners) listener();
  }
}

const windowRoom = (): Room => ({ width: window.innerWidth, height: window.innerHeight });

/** A card in use does not shrink by itself, so that what is pressed at its foot stays there. */
function keepHeight(place: HTMLElement, height: number): void {
  const isEmpty = place.querySelector("button, input, select") === null;
  if (isEmpty || height === 0) place.style.removeProperty("min-block-size");
  else if (place.offsetHeight < height) place.style.minBlockSize = `${height}px`;
}

import { isByTouch } from "../page/isByTouch";
import { isEditableTarget } from "../page/isEditableTarget";

/** Where keys mean nothing to the world. */
const FORMS = "form, dialog, [role=dialog]";
const DIALOGS = "dialog[open], [role=dialog]";
/** So long one still presses a button that waits for its answer. Later it may be disabled for good. */
const IMPATIENT_MS = 3000;
/** No keyboard rises for these on a phone. */
const UNTYPED = "select, [type=checkbox], [type=radio], [type=range]";

/** What can't have the focus: also all in a row that has gone. */
const LOST = ":disabled, [inert] *";

/** What would have the focus if it were not disabled. */
interface Lost {
  element: HTMLElement;
  atMs: number;
  /** What it goes to when the row went away with the answer. */
  list: HTMLElement | null;
  dialogs: readonly Element[];
}

let lost: Lost | undefined;
/** What has got it back, until the next key is pressed. */
let given: HTMLElement | undefined;
/** Where the last letter went, until one presses something. */
let typed: { field: Element; dialog: Element | null } | undefined;

/**
 * What is disabled while something is sent loses the focus. From now on it gets it back with the answer, unless the player
 * has pressed something else since, or another dialog has opened.
 */
export function giveFocusBack(): void {
  const changes = new MutationObserver(look);
  changes.observe(document, { subtree: true, childList: true, attributeFilter: ["disabled", "inert"] });
  window.addEventListener("focusout", ({ target }) => notice(target), true);
  window.addEventListener("focusin", forget, true);
  window.addEventListener("pointerdown", forget, true);
  window.addEventListener("pointerdown", () => (typed = undefined), true);
  window.addEventListener("keydown", pressKey, true);
}

/** Now, or with the answer for which it waits. */
export function focusOnceEnabled(element: HTMLElement): void {
  if (element.matches(":disabled")) lose(element);
  else element.focus();
}

function forget(): void {
  lost = undefined;
}

function lose(element: HTMLElement): void {
  const list = element.closest<HTMLElement>(".kept-list");
  lost = { element, atMs: performance.now(), list, dialogs: openDialogs() };
}

/** Some browsers take the focus away at once, others with the next frame or never. */
function notice(focused: EventTarget | null): void {
  const isLost = focused instanceof HTMLElement && focused.matches(LOST);
  if (isLost && focused !== lost?.element) lose(focused);
}

/** After every change of the page. */
function look(): void {
  notice(document.activeElement);
  const isThere = lost?.element.isConnected && !lost.element.closest("[inert]");
  if (!lost || (isThere && lost.element.matches(":disabled"))) return;
  const place = isThere ? lost.element : lost.list;
  if (place && mayTake(place, lost)) {
    place.focus({ preventScroll: true });
    given = place;
  }
  lost = undefined;
}

function mayTake(place: HTMLElement, { dialogs }: Lost): boolean {
  if (isByTouch() && isEditableTarget(place) && !place.matches(UNTYPED)) return false;
  return openDialogs().every((dialog) => dialogs.includes(dialog));
}

function pressKey(event: KeyboardEvent): void {
  if (event.repeat) {
    // Whoever still holds Enter has sent one thing, and not another with each answer.
    if (event.target === given && /^(Enter| )$/.test(event.key)) event.preventDefault();
    return;
  }
  given = undefined;
  if (isTypedOn(event)) {
    event.stopImmediatePropagation();
    return;
  }
  if (!lost || /^(Control|Shift|Alt|Meta)$/.test(event.key)) return;
  if (/^(Enter| )$/.test(event.key) && performance.now() - lost.atMs < IMPATIENT_MS) {
    // Another press on the button that waits, and not one for the world behind it.
    event.stopImmediatePropagation();
    return;
  }
  // What is typed into a form that waits goes nowhere: one types on where one was.
  if (!lost.element.closest(FORMS)) forget();
}

/** Whether somebody types on in a dialog whose field went away by itself: the world behind it is not meant. */
function isTypedOn({ key, target }: KeyboardEvent): boolean {
  const isLetter = key.length === 1;
  if (target instanceof Element && isEditableTarget(target)) {
    typed = isLetter ? { field: target, dialog: target.closest(DIALOGS) } : undefined;
    return false;
  }
  return Boolean(typed?.dialog?.isConnected) && !typed?.field.isConnected && (isLetter || key === "Enter");
}

const openDialogs = (): readonly Element[] => [...document.querySelectorAll(DIALOGS)];

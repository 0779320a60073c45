import { type RefObject, useEffect, useRef } from "react";
import { focusOnceEnabled } from "./focusBack";

export const FOCUSABLE_SELECTOR = [
  "button:not(:disabled)",
  "a[href]",
  "input:not(:disabled)",
  "select:not(:disabled)",
  "textarea:not(:disabled)",
  '[tabindex="0"]',
].join(",");

export interface FocusTrapOptions {
  /** Escape closes only when this is absent or answers true. */
  allowDismiss?: () => boolean;
  /** What receives the focus first; else the first thing that can. */
  autoFocusSelector?: string;
  /** Whether the focus returns to where it was before the panel opened. */
  restoreFocus?: boolean;
}

/**
 * The keyboard handling that every modal panel shares: the focus goes in, Tab stays inside, Escape closes, and the
 * focus returns at the end. Where the focused button went away with its answer, Tab goes on beside its place.
 */
export function useModalFocusTrap(
  containerRef: RefObject<HTMLElement | null>,
  active: boolean,
  onClose?: () => void,
  { allowDismiss, autoFocusSelector, restoreFocus = true }: FocusTrapOptions = {},
): void {
  const newest = useRef({ onClose, allowDismiss });
  newest.current = { onClose, allowDismiss };

  useEffect(() => {
    const container = containerRef.current;
    if (!active || !container) return;
    const before = document.activeElement;
    const wished = autoFocusSelector ? container.querySelector<HTMLElement>(autoFocusSelector) : null;
    (wished ?? focusableIn(container)[0])?.focus();

    let place: Place | null = null;
    const keepPlace = () => {
      const panel = containerRef.current;
      if (panel && hasFocus(panel)) place = placeIn(panel);
    };
    const onPointerDown = ({ target }: PointerEvent) => {
      if (!containerRef.current?.contains(target as Node)) place = null;
    };
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.defaultPrevented || event.isComposing || event.keyCode === 229) return;
      // A key that is being chosen for an action is no command.
      if (document.querySelector("dialog:modal, [data-key-listening]")) return;
      if (event.key === "Escape") closeOn(event, newest.current);
      else if (event.key === "Tab" && containerRef.current) keepInside(event, containerRef.current, place);
      else keepPlace();
    };
    // In the capture phase, before the page's own elements see the key.
    window.addEventListener("keydown", onKeyDown, true);
    window.addEventListener("focusin", keepPlace);
    window.addEventListener("pointerdown", onPointerDown, true);
    return () => {
      window.removeEventListener("keydown", onKeyDown, true);
      window.removeEventListener("focusin", keepPlace);
      window.removeEventListener("pointerdown", onPointerDown, true);
      if (restoreFocus && before instanceof HTMLElement && before.isConnected) focusOnceEnabled(before);
    };
  }, [containerRef, active, autoFocusSelector, restoreFocus]);
}

function closeOn(
  event: KeyboardEvent,
  { onClose, allowDismiss }: Pick<FocusTrapOptions, "allowDismiss"> & { onClose?: () => void },
) {
  if (!onClose || (allowDismiss && !allowDismiss())) return;
  event.preventDefault();
  event.stopPropagation();
  onClose();
}

function keepInside(event: KeyboardEvent, container: HTMLElement, place: Place | null) {
  const focusable = focusableIn(container);
  if (focusable.length === 0) return;
  if (place && !hasFocus(container) && !focusable.includes(place.focused)) {
    event.preventDefault();
    besidePlace(place, focusable, event.shiftKey)?.focus();
    return;
  }
  const [edge, other] = event.shiftKey ? [focusable[0], focusable.at(-1)] : [focusable.at(-1), focusable[0]];
  const focused = document.activeElement;
  if (focused !== edge && container.contains(focused) && !isBeyond(event.shiftKey, focused, edge)) return;
  event.preventDefault();
  other?.focus();
}

/** A list has the focus only where the button that had it went away with its row. */
function hasFocus(container: HTMLElement): boolean {
  const focused = document.activeElement;
  return container.contains(focused) && !focused?.matches(".kept-list");
}

/** Where the focus was, told by what stood around it. */
interface Place {
  focused: HTMLElement;
  /** All that could have it, in their order. */
  around: readonly HTMLElement[];
}

function placeIn(container: HTMLElement): Place | null {
  const around = focusableIn(container);
  const focused = around.find((element) => element === document.activeElement);
  return focused ? { focused, around } : null;
}

/** What stands there now comes first: the button that took the place of the one that went away. */
function besidePlace(
  { focused, around }: Place,
  focusable: readonly HTMLElement[],
  backwards: boolean,
): HTMLElement | undefined {
  const way = (elements: readonly HTMLElement[]) => (backwards ? elements.toReversed() : elements);
  const passed = way(around).slice(0, way(around).indexOf(focused) + 1);
  const neighbour = passed.findLast(({ isConnected }) => isConnected);
  const ahead = way(focusable);
  return (neighbour && ahead.find((element) => isBeyond(backwards, element, neighbour))) ?? ahead[0];
}

/** The title of a page can have the focus without being in the order, before the first that is. */
function isBeyond(backwards: boolean, focused: Element | null, edge: Element | undefined): boolean {
  if (!focused || !edge) return false;
  const side = backwards ? Node.DOCUMENT_POSITION_PRECEDING : Node.DOCUMENT_POSITION_FOLLOWING;
  return (edge.compareDocumentPosition(focused) & side) !== 0;
}

function focusableIn(container: HTMLElement): HTMLElement[] {
  return [...container.querySelectorAll<HTMLElement>(FOCUSABLE_SELECTOR)].filter(
    (element) =>
      element.tabIndex >= 0 &&
      !element.closest("[inert]") &&
      (element.offsetParent !== null || element === document.activeElement) &&
      getComputedStyle(element).visibility === "visible",
  );
}

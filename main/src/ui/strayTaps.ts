/** A label presses what it names. */
const CONTROLS = "button, a, label, input, select, textarea";

const isOnControl = ({ target }: Event): boolean =>
  target instanceof Element && target.closest(CONTROLS) !== null;

/**
 * The browser gives the click of a finger to what lies under it at the end, which on a slow page comes late. A finger that
 * came down on no button presses none.
 */
export function dropStrayTaps(): void {
  let stray: PointerEvent | undefined;
  const meet = (event: PointerEvent) => {
    stray = isOnControl(event) ? undefined : event;
  };
  const drop = (event: PointerEvent) => {
    // Keys and screen readers need no finger, and not every browser tells which one a click comes from.
    if (!stray || event.detail === 0 || event.pointerId !== stray.pointerId || !isOnControl(event)) return;
    // Some phones give a button what came down just beside it.
    if ((stray.target as Element).contains(event.target as Element)) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  window.addEventListener("pointerdown", meet, true);
  window.addEventListener("click", drop, true);
}

/** A label presses what it names. */
const CONTROLS = "button, a, label, input, select, textarea";

const isOnControl = ({ target }: Event): boolean =>
  target instanceof Element && target.closest(CONTROLS) !== null;

/**
 * The browser gives the click of a finger to what lies under it at the end, which on a slow page comes late. A finger that
 * came down on no button presses none.
 */
export function dropStrayTaps(): void {
  let stray: number | undefined;
  const meet = (event: PointerEvent) => {
    stray = isOnControl(event) ? undefined : event.pointerId;
  };
  const drop = (event: PointerEvent) => {
    // Keys and screen readers need no finger, and not every browser tells which one a click comes from.
    if (event.detail === 0 || stray === undefined || event.pointerId !== stray || !isOnControl(event)) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  window.addEventListener("pointerdown", meet, true);
  window.addEventListener("click", drop, true);
}

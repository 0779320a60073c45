import "./press-guard.css";

export interface RowPress {
  row: unknown;
  x: number;
  y: number;
  atMs: number;
  /** How many clicks the browser counts in a row; it counts no taps. */
  count?: number;
}

/** Nobody reads the next row and decides on it so soon. */
const AGAIN_MS = 600;
const THUMB_PX = 24;

/**
 * Whether a press goes on with the one before, although the list has closed its gap since and another row lies there:
 * two quick clicks on "Sell 1" would sell two different things.
 */
export function slippedToNextRow(last: RowPress | undefined, press: RowPress): boolean {
  if (!last || last.row === press.row) return false;
  if (press.count !== undefined) return press.count > 1;
  return press.atMs - last.atMs < AGAIN_MS && Math.hypot(press.x - last.x, press.y - last.y) < THUMB_PX;
}

/** Over the world the frame guards what moves. */
const LISTS = "[role=dialog] :is(ul, ol, [role=log])";
/** Nobody notices sooner that another row lies there now. */
const NOTICED_MS = 400;

/** Others add to lists and take from them while one aims: for a moment their rows take no presses. */
function restChangedLists(changes: readonly MutationRecord[]): void {
  for (const list of new Set(changes.map(({ target }) => target))) {
    if (!(list instanceof HTMLElement && list.matches(LISTS))) continue;
    const change = `${performance.now()}`;
    list.dataset.changed = change;
    const wake = () => {
      if (list.dataset.changed === change) delete list.dataset.changed;
    };
    // A slow page shows the change late.
    requestAnimationFrame(() => setTimeout(wake, NOTICED_MS));
  }
}

/** Keeps presses that were meant for another row from the buttons in lists. Keys always count. */
export function keepPressesInTheirRow(): void {
  new MutationObserver(restChangedLists).observe(document, { childList: true, subtree: true });
  let last: RowPress | undefined;
  const pressed = (event: MouseEvent) => {
    const { target, detail, clientX: x, clientY: y, timeStamp: atMs } = event;
    const row = target instanceof Element && target.closest("button")?.closest("li");
    if (!row || detail === 0) return;
    const isTap = event instanceof PointerEvent && event.pointerType !== "mouse";
    const press = { row, x, y, atMs, count: isTap ? undefined : detail };
    const isSlipped = slippedToNextRow(last, press);
    if (isSlipped) {
      event.stopPropagation();
      event.preventDefault();
    }
    // Whoever goes on pressing still means the first row.
    last = isSlipped ? { ...press, row: last?.row } : press;
  };
  window.addEventListener("click", pressed, true);
}

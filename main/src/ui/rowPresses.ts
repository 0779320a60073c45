import { NOTICED_MS } from "./noticed";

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

const LISTS = "ul, ol, [role=log]";
/** Over the world the frame guards what moves. */
const DIALOG = ":is(dialog, [role=dialog])";

/**
 * Keeps presses that were meant for another row from the buttons in lists: those that go on after their row has gone, and
 * those that come just after rows have moved. Keys always count.
 */
export function keepPressesInTheirRow(): void {
  const changedAt = watchLists();
  let last: RowPress | undefined;
  /** Where the rows lay when a press last counted. One that still lies there is meant, although others have moved. */
  let places: ReadonlyMap<Element, string> = new Map();
  /** When the press began. Some devices that help people press tell only its end. */
  let downAtMs = Number.POSITIVE_INFINITY;
  const pressed = (event: MouseEvent) => {
    const { target, detail, clientX: x, clientY: y, timeStamp: atMs } = event;
    if (!(target instanceof Element) || detail === 0) return;
    const button = target.closest("button");
    const row = button?.closest("li");
    const isTap = event instanceof PointerEvent && event.pointerType !== "mouse";
    const press = { row: row ?? button, x, y, atMs, count: isTap ? undefined : detail };
    const isSlipped = Boolean(row) && slippedToNextRow(last, press);
    const decidedAtMs = Math.min(downAtMs, atMs);
    downAtMs = Number.POSITIVE_INFINITY;
    const hasMoved = listsAbove(target).some(
      (list) => decidedAtMs - (changedAt.get(list) ?? Number.NEGATIVE_INFINITY) < NOTICED_MS,
    );
    const isMeant = !isSlipped && (!hasMoved || (row && places.get(row) === placeOf(row)));
    if (!isMeant) {
      event.stopPropagation();
      event.preventDefault();
    }
    if (!button) return;
    // Whoever goes on pressing still means the first row, or the button that has opened this list.
    last = isSlipped ? { ...press, row: last?.row } : press;
    if (isMeant && row?.parentElement) {
      places = new Map(Array.from(row.parentElement.children, (one) => [one, placeOf(one)]));
    }
  };
  window.addEventListener("pointerdown", ({ timeStamp }) => (downAtMs = timeStamp), true);
  window.addEventListener("click", pressed, true);
}

/** Those whose changes move a row: its own list, and what stands before that in the same dialog. */
function listsAbove(target: Element): Element[] {
  const dialog = target.closest(LISTS)?.closest(DIALOG);
  const lists = [...(dialog?.querySelectorAll(LISTS) ?? [])];
  return lists.filter((list) => list.compareDocumentPosition(target) & Node.DOCUMENT_POSITION_FOLLOWING);
}

function placeOf(row: Element): string {
  const { left, top } = row.getBoundingClientRect();
  return `${left} ${top}`;
}

/** When rows last came to a list, left it or changed places. New figures in a row are no such change. */
function watchLists(): WeakMap<Node, number> {
  const changedAt = new WeakMap<Node, number>();
  const isList = (node: Node) => node instanceof Element && node.matches(LISTS);
  new MutationObserver((changes) => {
    const lists = new Set(changes.map(({ target }) => target).filter(isList));
    const note = () => {
      for (const list of lists) changedAt.set(list, performance.now());
    };
    note();
    // A slow page shows the change late.
    if (lists.size > 0) requestAnimationFrame(note);
  }).observe(document, { childList: true, subtree: true });
  return changedAt;
}

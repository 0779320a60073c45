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
  return goesOn(last, press);
}

type Tap = Pick<RowPress, "x" | "y" | "atMs">;

const goesOn = (last: Tap, tap: Tap): boolean => tap.atMs - last.atMs < AGAIN_MS && isAtSamePlace(last, tap);

const isAtSamePlace = (last: Tap, tap: Tap): boolean => Math.hypot(tap.x - last.x, tap.y - last.y) < THUMB_PX;

const LISTS = "ul, ol, [role=log]";
/** Over the world the frame guards what moves. */
const DIALOG = ":is(dialog, [role=dialog])";

/**
 * Keeps presses that were meant for another row from the buttons in lists: those that go on after their row has gone, and
 * those that come just after rows have moved. Keys always count.
 */
export function keepPressesInTheirRow(): void {
  /** What a press changes at once, such as the kind of buildings that are shown, is no surprise. */
  let isOwnChange = false;
  const lastChange = watchLists(() => isOwnChange);
  let last: RowPress | undefined;
  const places = watchPlaces();
  /** When the press began. Some devices that help people press tell only its end. */
  let downAtMs = Number.POSITIVE_INFINITY;
  const pressed = (event: MouseEvent) => {
    const { target, detail, clientX: x, clientY: y, timeStamp: atMs } = event;
    if (!(target instanceof Element) || detail === 0) return;
    const button = target.closest("button");
    const row = target.closest("li");
    const isTap = event instanceof PointerEvent && event.pointerType !== "mouse";
    const press = { row: row ?? button, x, y, atMs, count: isTap ? undefined : detail };
    const isSlipped = Boolean(button && row) && slippedToNextRow(last, press);
    const decidedAtMs = Math.min(downAtMs, atMs);
    downAtMs = Number.POSITIVE_INFINITY;
    // Whoever sells one thing after the other at the top of a list knows that the next one has come there.
    const gone = last?.row instanceof Element && !last.row.isConnected ? last.row : undefined;
    const known = gone && last && isAtSamePlace(last, press) ? lastChange.get(gone) : undefined;
    const hasMoved = listsAbove(target).some((list) => {
      const change = lastChange.get(list);
      return change && change !== known && decidedAtMs - change.atMs < NOTICED_MS;
    });
    const isMeant = !isSlipped && (!hasMoved || (row !== null && places.hasStayed(row)));
    if (!isMeant) {
      event.stopPropagation();
      event.preventDefault();
    }
    if (!button) return;
    // Whoever goes on pressing still means the first row, or the button that has opened this list.
    last = isSlipped ? { ...press, row: last?.row } : press;
    if (isMeant && row) places.see();
    isOwnChange = isMeant;
    setTimeout(() => {
      isOwnChange = false;
    });
  };
  const begin = ({ timeStamp: atMs, clientX: x, clientY: y }: PointerEvent) => {
    downAtMs = atMs;
    // Taps on a button that waits for its answer bring no click, but they are part of the run.
    if (last && goesOn(last, { x, y, atMs })) last.atMs = atMs;
  };
  window.addEventListener("pointerdown", begin, true);
  window.addEventListener("click", pressed, true);
}

/** Those whose changes move a row: its own list, and what stands before that in the same dialog. */
function listsAbove(target: Element): Element[] {
  const dialog = target.closest(LISTS)?.closest(DIALOG);
  const lists = [...(dialog?.querySelectorAll(LISTS) ?? [])];
  return lists.filter((list) => list.compareDocumentPosition(target) & Node.DOCUMENT_POSITION_FOLLOWING);
}

/** Where the rows of dialogs lie. One that lies where one has seen it is meant, although others have moved. */
function watchPlaces() {
  const read = (): ReadonlyMap<Element, string> =>
    new Map(Array.from(document.querySelectorAll(`${DIALOG} li`), (row) => [row, placeOf(row)]));
  let seen = read();
  let newest = seen;
  const look = () => {
    seen = newest;
    newest = read();
    setTimeout(() => requestAnimationFrame(look), NOTICED_MS);
  };
  look();
  return {
    hasStayed: (row: Element) => seen.get(row) === placeOf(row),
    /** The player has just read them. */
    see() {
      newest = read();
      seen = newest;
    },
  };
}

function placeOf(row: Element): string {
  const { left, top } = row.getBoundingClientRect();
  return `${left} ${top}`;
}

/**
 * When rows last came to a list, left it or changed places, and with which change a row left. New figures in a row are no
 * such change.
 */
function watchLists(isExpected: () => boolean): WeakMap<Node, { atMs: number }> {
  const lastChange = new WeakMap<Node, { atMs: number }>();
  const isList = (node: Node) => node instanceof Element && node.matches(LISTS);
  new MutationObserver((records) => {
    if (isExpected()) return;
    const change = { atMs: performance.now() };
    const ofLists = records.filter(({ target }) => isList(target));
    for (const { target, removedNodes } of ofLists) {
      for (const node of [target, ...removedNodes]) lastChange.set(node, change);
    }
    // A slow page shows the change late.
    if (ofLists.length > 0) {
      requestAnimationFrame(() => {
        change.atMs = performance.now();
      });
    }
  }).observe(document, { childList: true, subtree: true });
  return lastChange;
}

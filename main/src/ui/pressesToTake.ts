/** A control or a panel over the world, as it was last seen. */
export interface Seen<Box> {
  box: Box;
  /** What it says, without its numbers: they run on by themselves. */
  word: string;
  /** A panel counts only once it is gone. */
  isPanel: boolean;
  /** It never comes under a finger that has just pressed there. */
  isUnasked: boolean;
}

interface Corner {
  readonly left: number;
  readonly top: number;
}

/** Less than a finger notices. */
const STILL_PX = 4;

/**
 * Where a press is no longer what it was meant to be: `gone` lies open to the world now, and at `changed` stands something
 * else. What went together with the control that was pressed last went by that press.
 */
export function pressesToTake<Box extends Corner>(
  before: ReadonlyMap<unknown, Seen<Box>>,
  now: ReadonlyMap<unknown, Seen<Box>>,
  pressed: unknown,
): { gone: Seen<Box>[]; changed: Seen<Box>[] } {
  const left = [...before].filter(([thing, old]) => {
    const next = now.get(thing);
    return !next || (!next.isPanel && hasMoved(old.box, next.box));
  });
  const changed = [...now].filter(([thing, next]) => {
    const old = before.get(thing);
    if (next.isPanel) return false;
    return !old || hasMoved(old.box, next.box) || (old.word !== next.word && thing !== pressed);
  });
  const isOwn = left.some(([thing]) => thing === pressed);
  return { gone: isOwn ? [] : left.map(([, old]) => old), changed: changed.map(([, next]) => next) };
}

function hasMoved(before: Corner, now: Corner): boolean {
  return Math.abs(before.left - now.left) > STILL_PX || Math.abs(before.top - now.top) > STILL_PX;
}

/** Without numbers. The only text of a button with a picture may be the number on its badge: then its name counts. */
export function wordIn(text: string | null | undefined, name: string | null): string {
  const [said, called] = [text, name].map((words) => (words ?? "").replace(/\P{L}+/gu, " ").trim());
  return said || called;
}

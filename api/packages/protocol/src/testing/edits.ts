/** Ways to spoil a message. They reach into records by paths such as `game.you.bag.slots.0.qty`. */

type Branch = Record<string, unknown>;

/** Puts a value at the path, or what a function makes of the value there. Undefined takes the field away. */
export function edit(message: object, path: string, change: unknown): void {
  const keys = path.split(".");
  const last = keys.pop() ?? "";
  const branch = keys.reduce<Branch>((inner, key) => inner[key] as Branch, message as Branch);
  const value = typeof change === "function" ? change(branch[last]) : change;
  if (value === undefined) delete branch[last];
  else branch[last] = value;
}

/** A random number generator that gives the same numbers for the same seed. */
export function seeded(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

/** What can stand where something else belongs: other types, other sizes, and depths. */
const STRANGERS: readonly unknown[] = [
  null,
  true,
  0,
  -1,
  1.5,
  1e300,
  Number.POSITIVE_INFINITY,
  "",
  "constructor",
  "é😀".repeat(200),
  [],
  [[[[]]]],
  Array.from({ length: 600 }, () => 1),
  {},
  { length: 3 },
  JSON.parse('{"__proto__":{"type":"snapshot"}}'),
];

/**
 * Changes one thing somewhere in the message: a field taken away, added or filled with something else, a list
 * shortened or doubled. Gives the function that undoes it.
 */
export function spoil(message: object, random: () => number): () => void {
  const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)];
  let branch = message as Branch;
  let key = pick(Object.keys(branch));
  while (random() < 0.85) {
    const inner = branch[key];
    if (typeof inner !== "object" || inner === null || Object.keys(inner).length === 0) break;
    branch = inner as Branch;
    key = pick(Object.keys(branch));
  }
  const before = branch[key];
  const restore = () => {
    branch[key] = before;
  };
  const way = random();
  if (way < 0.2 && !Array.isArray(branch)) {
    delete branch[key];
  } else if (way < 0.3 && !Array.isArray(branch)) {
    const added = pick(["extra", "constructor", "toString", "ID"]);
    if (Object.hasOwn(branch, added)) return restore;
    branch[added] = pick(STRANGERS);
    return () => delete branch[added];
  } else if (way < 0.45 && Array.isArray(before)) {
    branch[key] = random() < 0.5 ? [...before, ...before] : before.slice(1);
  } else if (way < 0.6 && typeof before === "number") {
    branch[key] = before * pick([-1, 0.5, 10, 1e6]);
  } else {
    branch[key] = pick(STRANGERS);
  }
  return restore;
}

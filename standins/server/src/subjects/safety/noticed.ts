import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";

/**
 * What players noticed of each other lately and nothing else keeps: signals, voices, and invitations to a Group. Only so
 * long can they be reported.
 */
interface Noticed {
  from: string;
  by: Set<string>;
}

const MOST = 2000;

const noticedIn = unsaved((_: World) => new Map<string, Noticed>());

export function wasNoticed(world: World, id: string, from: string, by: string): void {
  const noticed = noticedIn(world);
  const known = noticed.get(id);
  if (known) {
    known.by.add(by);
    return;
  }
  noticed.set(id, { from, by: new Set([by]) });
  const [oldest] = noticed.keys();
  if (noticed.size > MOST) noticed.delete(oldest);
}

/** Who was behind it, for somebody who noticed it. */
export function whoWasNoticed(world: World, id: string, by: string): string | undefined {
  const known = noticedIn(world).get(id);
  return known?.by.has(by) ? known.from : undefined;
}

import { GARDEN_MATCHING_BEDS } from "./hanging-garden";

/** Where a crew goes on at the expeditions under the open sky. The picture, the tip and the use key agree. */

type OpenExpedition = "LANTERN_SHOAL" | "HANGING_GARDEN";

interface Site {
  seed: number;
  /** What can be used now. */
  targets: readonly { id: string }[];
  /** Whether the crew has read the relief. */
  isBedShown?: boolean;
}

export function nextOnSite(kind: OpenExpedition, { seed, targets, isBedShown }: Site): string[] {
  const ids = targets.map(({ id }) => id);
  if (kind !== "HANGING_GARDEN") return nextOnReef(ids);
  return nextOnTerraces(ids, GARDEN_MATCHING_BEDS[seed] ?? [], isBedShown);
}

/** In metres: where a crew goes on is called by its name from farther off. */
export const namedWithinM = (isNext: boolean): number => (isNext ? 30 : 3.2);

const RELIEF = "garden-clue-stone";

/** What lies behind each vine. The vines beyond these lead to places where nothing is to be done. */
const BEHIND: readonly (readonly [vine: string, things: RegExp])[] = [
  ["crossing-0", /^seed-1$|-bed-0$/],
  ["crossing-1", /-bed-1$/],
  ["crossing-2", /-bed-[23]$|^bloom-anchor$/],
];

/**
 * Vines grow one after the other, and whoever carries a seed brings it to a bed. Until the right one may be shown, the
 * relief has to tell it.
 */
function nextOnTerraces(ids: readonly string[], beds: readonly string[], isBedShown = false): string[] {
  const first = BEHIND.findIndex(([vine]) => ids.includes(vine));
  const hidden = first < 0 ? [] : BEHIND.slice(first).map(([, things]) => things);
  const reached = ids.filter((id) => !hidden.some((things) => things.test(id)));
  const ways = reached.filter((id) => id === BEHIND[first]?.[0] || /^(?:seed-|bloom-)/.test(id));
  if (isBedShown) {
    const bed = nextBed(ids, beds, hidden);
    const open = reached.filter((id) => id === `plant-${bed}`);
    return open.length > 0 ? open : [...reached.filter((id) => id === `reveal-${bed}`), ...ways];
  }
  // Later it is a long way back.
  if (first === 0) return [RELIEF];
  const open = reached.filter((id) => id.startsWith("plant-"));
  if (open.length > 0) return open;
  const isBedLeft = reached.some((id) => beds.some((bed) => id === `reveal-${bed}`));
  return ways.length === 0 && isBedLeft ? [RELIEF] : ways;
}

/**
 * In the order of the relief, also while vines hide the first bed. The second one has its turn once a seed has left for
 * that.
 */
function nextBed(
  ids: readonly string[],
  beds: readonly string[],
  hidden: readonly RegExp[],
): string | undefined {
  const areSeedsLeft = ["seed-0", "seed-1"].every((id) => ids.includes(id));
  const inTurn = areSeedsLeft ? beds.slice(0, 1) : beds;
  const isHidden = (bed: string) => hidden.some((things) => things.test(`reveal-${bed}`));
  return inTurn.find((bed) => isHidden(bed) || ids.includes(`reveal-${bed}`) || ids.includes(`plant-${bed}`));
}

/** Whoever has come out is led on before the next hiding place is searched. */
function nextOnReef(ids: readonly string[]): string[] {
  const led = ids.filter((id) => /^(?:guide|mooring)-/.test(id));
  return led.length > 0 ? led : ids.filter((id) => id.startsWith("socket-"));
}

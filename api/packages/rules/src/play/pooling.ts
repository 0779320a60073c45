import { ok, refuse } from "@brindova/content/result";
import { lacking, type Material, takeMaterials } from "./materials";
import { type Outcome, type Player, say, withXp } from "./player";

/** Materials that many give for one thing: the next level of a crafting pavilion, or a machine that it lacks. */

export interface Pool {
  required: Readonly<Record<string, number>>;
  paid: Readonly<Record<string, number>>;
}

export interface PoolLine {
  itemId: string;
  required: number;
  /** Never more than is required. */
  paid: number;
  left: number;
  owned: number;
  /** What somebody who owns so many can give. */
  offer: number;
}

/** A line for each material, in the order of the price. */
export function poolLines({ required, paid }: Pool, ownedOf: (itemId: string) => number): PoolLine[] {
  return Object.entries(required)
    .filter(([, need]) => need > 0)
    .map(([itemId, need]) => {
      const given = Math.min(need, Object.hasOwn(paid, itemId) ? paid[itemId] : 0);
      const owned = ownedOf(itemId);
      const left = need - given;
      return { itemId, required: need, paid: given, left, owned, offer: Math.min(left, owned) };
    });
}

/** All that can be given at once. */
export function offersOf(lines: readonly PoolLine[]): Material[] {
  return lines.filter(({ offer }) => offer > 0).map(({ itemId, offer }) => ({ itemId, qty: offer }));
}

export function isPoolFull(pool: Pool): boolean {
  return poolLines(pool, () => 0).every(({ left }) => left === 0);
}

const BASIC_MATERIALS: readonly string[] = ["VUROZORE", "SHORESTONE", "VUDADOROV"];

/** What giving earns: refined goods count for more. */
export function poolRewards(given: readonly Material[]): { xp: number; credit: number } {
  const sum = (basic: number, refined: number) =>
    given.reduce(
      (total, { itemId, qty }) => total + qty * (BASIC_MATERIALS.includes(itemId) ? basic : refined),
      0,
    );
  return { xp: sum(2, 6), credit: sum(1, 3) };
}

/**
 * Takes no more than is still needed: others may have given in the meantime. What has come back to the player from
 * something that was taken down earns nothing once more.
 */
export function giveToPool(
  player: Player,
  pool: Pool,
  gifts: readonly Material[],
  returned: Readonly<Record<string, number>> = {},
): Outcome<{ pool: Pool; given: Material[]; credit: number }> {
  const lines = poolLines(pool, () => Number.MAX_SAFE_INTEGER);
  const given = lines.flatMap(({ itemId, left }) => {
    const wished = gifts.reduce((sum, gift) => sum + (gift.itemId === itemId ? gift.qty : 0), 0);
    const qty = Math.min(left, wished);
    return qty > 0 ? [{ itemId, qty }] : [];
  });
  if (given.length === 0) return refuse("That is no longer needed here.", 2800);
  const taken = takeMaterials(player, given);
  if (!taken.ok) return lacking(player, taken.missing);
  const { bag, houseStorage } = taken;
  const { xp, credit } = poolRewards(
    given.map(({ itemId, qty }) => ({ itemId, qty: Math.max(0, qty - (returned[itemId] ?? 0)) })),
  );
  const { stats } = withXp(player, bag, xp);
  const paid = { ...pool.paid };
  for (const { itemId, qty } of given) {
    paid[itemId] = (Object.hasOwn(paid, itemId) ? paid[itemId] : 0) + qty;
  }
  return ok({
    changes: { bag, houseStorage, charStats: stats },
    pool: { ...pool, paid },
    given,
    credit,
    sound: "build-hammer",
    ...say(`Contributed ${given.reduce((sum, { qty }) => sum + qty, 0)} units (+${xp} XP).`, 3000),
  });
}

import { GUILD_HEARTH_BOONS } from "@brindova/content/guilds";

/** What the hearths of a guild do for its members. This is how it is without them. */
const WITHOUT = {
  /** Factors. */
  skiffSpeed: 1,
  travelStamina: 1,
  workStamina: 1,
  awareness: 1,
  foodRestoration: 1,
  apprenticeXp: 1,
  /** Added each time that some is earned. */
  makerCredit: 0,
  /** Of one unit more, from 0 to 1. */
  bonusYieldChance: 0,
};

export type HearthEffects = Readonly<typeof WITHOUT>;

export const NO_HEARTH: HearthEffects = Object.freeze(WITHOUT);

/** What these boons do together. No two of them touch the same. */
export function hearthEffects(boonIds: readonly string[]): HearthEffects {
  const boons: readonly Partial<HearthEffects>[] = GUILD_HEARTH_BOONS.filter(({ id }) =>
    boonIds.includes(id),
  );
  return Object.assign({ ...NO_HEARTH }, ...boons);
}

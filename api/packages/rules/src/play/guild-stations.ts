import { type GUILD_ENDEAVOR_TEMPLATES, GUILD_HEARTH_BOONS, GUILD_RANKS } from "@brindova/content/guilds";

/** What a guild does at the stations of its Chapterhouse, and why not just now, in the words that its members read. */

type BoonId = (typeof GUILD_HEARTH_BOONS)[number]["id"];
type EndeavorId = (typeof GUILD_ENDEAVOR_TEMPLATES)[number]["id"];

export const EMPTY_TABLE = "The table is empty. Bring a dish first.";

const ENDEAVORS_AT_ONCE = 2;

export const WORK_ORDERS_FROM_RANK = 2;
export const NO_WORK_ORDERS = "Guild Work Orders begin with the second rank.";

// biome-ignore format: an endeavor a line
export const WHAT_COUNTS: Readonly<Record<EndeavorId, string>> = {
  "timber-stone": "Wood and Stone in the Supply Depot",
  commissions:    "what members supply for Work Orders",
  harvest:        "harvests in the Supply Depot and dishes on the Banquet Table",
  observatory:    "members who complete the Observatory",
  waygate:        "Stone and Glass in the Supply Depot",
  patronage:      "Trust Crowns for the city that your guild supports, from the guildmaster and three stewards",
};

interface Hearths {
  rank: number;
  seals: number;
  /** The boons that burn now. */
  burning: readonly BoonId[];
}

export function boonRefusal({ rank, seals, burning }: Hearths, boonId: BoonId): string | null {
  if (burning.includes(boonId)) return "Your guild has that boon already.";
  const needed = GUILD_HEARTH_BOONS.find(({ id }) => id === boonId)?.seals ?? 0;
  if (seals < needed) return `Need ${needed} Seal. Endeavors earn them.`;
  const slots = GUILD_RANKS[rank - 1]?.boonSlots ?? 0;
  return burning.length < slots ? null : "Every hearth of your guild has its boon already.";
}

export function endeavorRefusal(
  rank: number,
  underWay: readonly EndeavorId[],
  templateId: EndeavorId,
): string | null {
  if (underWay.includes(templateId)) return "That Endeavor is under way.";
  // Nobody could bring anything, and what has begun can't be ended.
  if (templateId === "commissions" && rank < WORK_ORDERS_FROM_RANK) return NO_WORK_ORDERS;
  if (underWay.length < ENDEAVORS_AT_ONCE) return null;
  return `A guild pursues ${ENDEAVORS_AT_ONCE} Endeavors at once.`;
}

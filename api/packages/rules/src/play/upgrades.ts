import type { BuildingUpgrade } from "@brindova/content/buildings/ladders";
import { nextUpgrade, upgradeCostItems } from "@brindova/content/buildings/upgrades";
import { cabinetSlotsForTier } from "@brindova/content/farming/tiers";
import { homeInfrastructureBlocker, homeInfrastructureUnits } from "@brindova/content/guilds";
import type { HouseCabinet, Slot } from "@brindova/content/items/types";
import { hasMachines } from "@brindova/content/machines";
import { ok, refuse } from "@brindova/content/result";
import { lacking, takeMaterials } from "./materials";
import { type Outcome, type Player, say } from "./player";

/** Bringing one's own buildings to their next tier. */

/** Where buildings are improved that their owner does not simply pay for. */
const ELSEWHERE: Readonly<Partial<Record<string, string>>> = {
  GUILD_CHAPTERHOUSE: "Upgrade at the Chapterhouse Charter Desk.",
  FARM_PLOT: "Open the Farm Plot to upgrade its soil.",
};

/** What a player reads who looks for the upgrade of such a building; nothing for all others. */
export function upgradePlace(templateId: string): string | undefined {
  if (hasMachines(templateId)) return "Contribute at the pavilion’s board to level it up.";
  return ELSEWHERE[templateId];
}

/** Whether the owner simply pays for the next tier. */
export function isUpgradedByOwner(templateId: string): boolean {
  return templateId !== "COMMUNITY_HALL" && !upgradePlace(templateId);
}

/** Why the home has no room for the next tier, if it has none. `used` are its units of infrastructure. */
export function upgradeBlocker(templateId: string, tier: number, used: number): string | undefined {
  const added = homeInfrastructureUnits(templateId, tier + 1) - homeInfrastructureUnits(templateId, tier);
  return homeInfrastructureBlocker(used, added) ?? undefined;
}

/** From this tier on a House shows windows in its roof. Nobody finds stairs there who has not built them. */
const LOFT_TIER = 3;
const LOFT =
  "The loft has windows in the roof. Stairs and rooms upstairs are built at the Starter Floor Board.";

interface Owned {
  templateId: string;
  tier: number;
  /** Of the home's infrastructure. */
  used: number;
}

export function upgradeBuilding(
  player: Player,
  { templateId, tier, used }: Owned,
): Outcome<{ next: BuildingUpgrade }> {
  if (!isUpgradedByOwner(templateId)) {
    return refuse(upgradePlace(templateId) ?? "A project expands this building.", 2800);
  }
  const next = nextUpgrade(templateId, tier);
  if (!next) return refuse("This building has reached its last tier.", 2800);
  const { level } = player.charStats;
  if (level < next.minLevel) return refuse(`Requires Lv ${next.minLevel} (you are Lv ${level})`, 2800);
  const blocker = upgradeBlocker(templateId, tier, used);
  if (blocker) return refuse(blocker, 2800);
  const price = Object.entries(upgradeCostItems(next)).map(([itemId, qty]) => ({ itemId, qty }));
  const taken = takeMaterials(player, price);
  if (!taken.ok) return lacking(player, taken.missing);
  const { bag, houseStorage } = taken;
  const isHouse = templateId === "CABIN";
  const hasLoft = isHouse && next.tier === LOFT_TIER;
  return ok({
    changes: { bag, houseStorage: isHouse ? enlarged(houseStorage, next.tier) : houseStorage },
    next,
    sound: "build-hammer",
    ...say(`Upgraded to Tier ${next.tier}: ${next.name}.${hasLoft ? ` ${LOFT}` : ""}`, hasLoft ? 8000 : 3200),
  });
}

function enlarged({ slots }: HouseCabinet, tier: number): HouseCabinet {
  const more = Math.max(0, cabinetSlotsForTier(tier) - slots.length);
  return { slots: [...slots, ...Array<Slot>(more).fill(null)] };
}

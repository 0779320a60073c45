import { nextUpgrade } from "@brindova/content/buildings/upgrades";
import { hasMachines } from "@brindova/content/machines";
import type { PlacedStructure } from "../../world/records";

/** What others helped to build is no more its owner's than theirs: nobody takes it down. */
export function isInTrust({
  templateId,
  ownerId,
  tier = 1,
  isShared,
  makers = {},
  communityHall,
  lookout,
  credits = [],
}: PlacedStructure): boolean {
  const isOther = (accountId: string) => accountId !== ownerId;
  const hasHelpers = Object.keys(makers).some(isOther);
  // Older servers only saved who gave, and not what became of it.
  if (hasMachines(templateId))
    return !nextUpgrade(templateId, tier) || (isShared ?? (tier > 1 && hasHelpers));
  if (!communityHall && !lookout?.hallId) return hasHelpers;
  return credits.some(({ kind, accountId }) => kind === "installer" && isOther(accountId));
}

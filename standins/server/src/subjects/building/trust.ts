import { nextUpgrade } from "@brindova/content/buildings/upgrades";
import { hasMachines } from "@brindova/content/machines";
import type { PlacedStructure } from "../../world/records";

/** What others helped to build is no more its owner's than theirs: nobody takes it down. */
export function isInTrust(structure: PlacedStructure): boolean {
  const { templateId, ownerId, tier = 1, communityHall, lookout, credits = [] } = structure;
  if (hasMachines(templateId)) return !nextUpgrade(templateId, tier) || wasShared(structure);
  if (!communityHall && !lookout?.hallId) return hasHelpers(structure);
  return credits.some(({ kind, accountId }) => kind === "installer" && accountId !== ownerId);
}

/** Whether others who have an account still helped to finish it. Older servers only saved who gave, and not for what. */
export function wasShared(pavilion: PlacedStructure): boolean {
  const { tier = 1, isShared = tier > 1 } = pavilion;
  return isShared && hasHelpers(pavilion);
}

function hasHelpers({ makers = {}, ownerId }: PlacedStructure): boolean {
  return Object.keys(makers).some((accountId) => accountId !== ownerId);
}

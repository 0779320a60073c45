import { nextUpgrade } from "@brindova/content/buildings/upgrades";
import { hasMachines } from "@brindova/content/machines";
import type { PlacedStructure } from "../../world/records";

declare module "../../world/records" {
  interface PlacedStructure {
    /** Others than its owner helped to finish a level or a machine. */
    isShared?: boolean;
    /** By account: who gave most stands in the building's Hall of Makers. */
    makers?: Readonly<Record<string, { units: number }>>;
  }
}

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

export function withMaker(
  { makers = {} }: PlacedStructure,
  accountId: string,
  units: number,
): Pick<PlacedStructure, "makers"> {
  return { makers: { ...makers, [accountId]: { units: units + (makers[accountId]?.units ?? 0) } } };
}

function hasHelpers({ makers = {}, ownerId }: PlacedStructure): boolean {
  return Object.keys(makers).some((accountId) => accountId !== ownerId);
}

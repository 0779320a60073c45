import { nextUpgrade } from "@brindova/content/buildings/upgrades";
import { hasMachines } from "@brindova/content/machines";
import type { PlacedStructure } from "../../world/records";

declare module "../../world/records" {
  interface PlacedStructure {
    /** In an older world others helped to finish a level or a machine. */
    isShared?: boolean;
    /** By account: who gave most stands in the building's Hall of Makers. */
    makers?: Readonly<Record<string, { units: number }>>;
  }
}

/** Nobody takes down a pavilion at its last level, and what could not go back to those who helped to build it. */
export function isInTrust(structure: PlacedStructure): boolean {
  const { templateId, ownerId, tier = 1, communityHall, lookout, credits = [] } = structure;
  if (hasMachines(templateId) && !nextUpgrade(templateId, tier)) return true;
  if (!communityHall && !lookout?.hallId) return wasShared(structure);
  return credits.some(({ kind, accountId }) => kind === "installer" && accountId !== ownerId);
}

/** Older worlds kept nothing of what others gave to what is finished. It counts as long as one of them has an account. */
function wasShared(structure: PlacedStructure): boolean {
  const { templateId, ownerId, tier = 1, garden, builtIn, makers = {} } = structure;
  // Greenhouses don't say so themselves, nor did pavilions at first.
  const isFinished = !builtIn && (hasMachines(templateId) ? tier > 1 : garden?.grade === 3);
  return (structure.isShared ?? isFinished) && Object.keys(makers).some((id) => id !== ownerId);
}

export function withMaker(
  { makers = {} }: PlacedStructure,
  accountId: string,
  units: number,
): Pick<PlacedStructure, "makers"> {
  return { makers: { ...makers, [accountId]: { units: units + (makers[accountId]?.units ?? 0) } } };
}

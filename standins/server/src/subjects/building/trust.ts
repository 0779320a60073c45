import { nextUpgrade } from "@brindova/content/buildings/upgrades";
import { hasMachines } from "@brindova/content/machines";
import type { PlacedStructure } from "../../world/records";
import { hasUnknownGifts } from "./olderGifts";

declare module "../../world/records" {
  interface PlacedStructure {
    /** By account: who gave most stands in the building's Hall of Makers. */
    makers?: Readonly<Record<string, { units: number }>>;
  }
}

/** Nobody takes down a pavilion at its last level, and what could not go back to those who helped to build it. */
export function isInTrust(structure: PlacedStructure): boolean {
  const { templateId, ownerId, tier = 1, communityHall, lookout, credits = [] } = structure;
  if (hasMachines(templateId)) return !nextUpgrade(templateId, tier) || hasUnknownGifts(structure);
  if (!communityHall && !lookout?.hallId) return false;
  return credits.some(({ kind, accountId }) => kind === "installer" && accountId !== ownerId);
}

export function withMaker(
  { makers = {} }: PlacedStructure,
  accountId: string,
  units: number,
): Pick<PlacedStructure, "makers"> {
  return { makers: { ...makers, [accountId]: { units: units + (makers[accountId]?.units ?? 0) } } };
}

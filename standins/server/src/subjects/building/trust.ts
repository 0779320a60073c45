import { nextUpgrade } from "@brindova/content/buildings/upgrades";
import { hasMachines } from "@brindova/content/machines";
import type { PlacedStructure } from "../../world/records";

declare module "../../world/records" {
  interface PlacedStructure {
    /** Others helped to finish it while a server did not save what they gave. */
    isShared?: boolean;
    /** By account: who gave most stands in the building's Hall of Makers. */
    makers?: Readonly<Record<string, { units: number }>>;
  }
}

/** Nobody takes down a pavilion at its last level, and what could not go back to those who helped to build it. */
export function isInTrust(structure: PlacedStructure): boolean {
  const { templateId, ownerId, tier = 1, communityHall, lookout, credits = [] } = structure;
  if (hasMachines(templateId)) return !nextUpgrade(templateId, tier) || wasShared(structure);
  if (!communityHall && !lookout?.hallId) return false;
  return credits.some(({ kind, accountId }) => kind === "installer" && accountId !== ownerId);
}

/** Older servers only saved who gave, and not for what. It counts as long as one of them has an account. */
function wasShared({ tier = 1, isShared = tier > 1, makers = {}, ownerId }: PlacedStructure): boolean {
  return isShared && Object.keys(makers).some((accountId) => accountId !== ownerId);
}

export function withMaker(
  structure: PlacedStructure,
  accountId: string,
  units: number,
): Pick<PlacedStructure, "makers" | "isShared"> {
  const { makers = {} } = structure;
  const more = { units: units + (makers[accountId]?.units ?? 0) };
  // From now on it is saved what they give.
  return { makers: { ...makers, [accountId]: more }, isShared: wasShared(structure) };
}

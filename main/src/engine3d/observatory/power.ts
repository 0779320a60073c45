/*
 * Works out which of the player's own power sources may serve a mechanism, and which affinities
 * others would still have to bring. powerSourceChoices narrows the sources in two steps, first by
 * ownership and permission through mayUse, then by affinity and branch. Unless the target has a
 * specialist or is a tide or stone control, it then counts the relays towards the needed
 * affinities.
 */
import { sameTideValvePair } from "@brindova/content/expeditions/observatory-controls";
import { isStoneControl, isTideControl } from "./poses";

/** What the player may offer when a mechanism asks for power. */

export interface PowerSource {
  kind: "home" | "relay";
  controllerId: string;
  channel: number;
  affinity: string;
  permissionId?: string;
  branch?: string;
}

export interface PowerTarget {
  id: string;
  /** Only a work of this family and branch helps. */
  specialist?: { family: string; branch: string };
}

export interface PowerState<Source extends PowerSource> {
  you: { id: string };
  powerSources: readonly Source[];
  contributionPermissions?: readonly { id: string; targetId: string }[];
}

export interface PowerSourceChoices<Source extends PowerSource> {
  ownsHome: boolean;
  ownChoices: Source[];
  /** With it the player's own power and the relays suffice. */
  relayChoice?: Source;
  /** Families that others would have to bring. */
  apparatusRoles: string[];
  apparatusAvailable: boolean;
}

export function powerSourceChoices<Source extends PowerSource>(
  state: PowerState<Source>,
  affinities: readonly string[],
  missing: readonly string[],
  target: PowerTarget,
): PowerSourceChoices<Source> {
  const { powerSources, you } = state;
  // Kept apart from the affinity check below, since ownsHome holds even when none of these sources
  // fits the target.
  const own = powerSources.filter(
    (source) => source.kind === "home" && source.controllerId === you.id && mayUse(state, source, target.id),
  );
  const { specialist } = target;
  const ownChoices = own.filter(({ affinity, branch }) => {
    // Only a source of the specialist's own family can fail here; one of another family is left to
    // the affinity lists.
    const isOtherBranch = specialist?.family === affinity && specialist.branch !== branch;
    return affinities.includes(affinity) && missing.includes(affinity) && !isOtherBranch;
  });
  const choices = { ownsHome: own.length > 0, ownChoices };
  if (specialist || isTideControl(target.id) || isStoneControl(target.id)) {
    return { ...choices, apparatusRoles: [], apparatusAvailable: false };
  }
  const relayed = new Set(
    powerSources.filter(({ kind }) => kind === "relay").map(({ affinity }) => affinity),
  );
  // Called without an affinity, it asks whether the relays alone cover every role.
  const suffices = (affinity?: string) => affinities.every((role) => role === affinity || relayed.has(role));
  const relayChoice = ownChoices.find(({ affinity }) => suffices(affinity));
  // When own power and relays fall short, an affinity that no relay gives is taken. With roles a,
  // b and c, a relay for b and own power a, that is a, and only c is left for apparatusRoles.
  const brought = relayChoice ?? ownChoices.find(({ affinity }) => !relayed.has(affinity));
  const isShared = affinities.length > 1;
  return {
    ...choices,
    relayChoice,
    apparatusRoles: isShared
      ? affinities.filter((role) => !relayed.has(role) && role !== brought?.affinity)
      : [],
    apparatusAvailable: isShared && (relayChoice !== undefined || suffices()),
  };
}

/** A work's second channel is lent for one target. */
function mayUse<Source extends PowerSource>(
  { contributionPermissions = [] }: PowerState<Source>,
  { channel, permissionId }: Source,
  targetId: string,
): boolean {
  if (channel === 0) return true;
  // A source without a permissionId matches nothing here and is refused.
  const permission = contributionPermissions.find(({ id }) => id === permissionId);
  if (!permission) return false;
  return permission.targetId === targetId || sameTideValvePair(permission.targetId, targetId);
}

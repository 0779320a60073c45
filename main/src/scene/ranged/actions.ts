import { itemDefinition } from "@brindova/content/items/catalog";
import {
  isThrowAbilityUnlocked,
  THROW_ABILITY_IDS,
  type ThrowAbilityId,
  throwAbility,
} from "@brindova/content/throw-abilities";
import type { Point } from "@brindova/content/world-geography/units";
import type { CommandPayloads } from "@brindova/protocol/commands";
import type { GameState } from "@brindova/protocol/gameState";
import { carriesItem, countBagItem } from "@brindova/rules/inventory/counts";
import type { IconName } from "../../ui/icons";
import { isInOpenWorld } from "../whereabouts";
import { isRangedAiming, readiedRanged, setRangedAiming } from "./readiness";

/** What stands between a player and their ranged action, and what is sent when they let go. */

export const RANGED_ACTION_ICONS: Readonly<Record<ThrowAbilityId, IconName>> = {
  "rime-pearl": "glass",
  bow: "send",
  knife: "tools",
  stone: "build",
};

/** The action that an item is for: as its weapon, or where there is none as its ammunition. */
export function rangedActionForItem(itemId: string | null | undefined): ThrowAbilityId | undefined {
  if (!itemId) return undefined;
  return THROW_ABILITY_IDS.find((id) => {
    const ability = throwAbility(id);
    return (ability?.weapon ?? ability?.ammo) === itemId;
  });
}

/** In the open world, on foot. */
export function canAimHere(game: GameState): boolean {
  return isInOpenWorld(game);
}

export interface RangedStatus {
  /** Left in the bag, for actions that use it up. */
  ammo?: number;
  /** Whole seconds. */
  cooldown: number;
  /** Why it cannot be used. */
  unavailable?: string;
}

export function rangedActionStatus(
  { you, ranged }: GameState,
  id: ThrowAbilityId,
  now: number,
): RangedStatus {
  const { name, weapon, ammo } = { name: id, ...throwAbility(id) };
  const cooldown = Math.max(0, Math.ceil(((ranged?.cooldownUntil ?? 0) - now) / 1000));
  const count = ammo === undefined ? undefined : countBagItem(you.bag, ammo);
  const status: RangedStatus = count === undefined ? { cooldown } : { cooldown, ammo: count };
  const why = (): string | undefined => {
    if (!isThrowAbilityUnlocked(id, you.characterStats?.level ?? 1, you.knowledge)) {
      return `Learn ${name} to cast it.`;
    }
    if (weapon && !carriesItem(you.bag, weapon)) return `Bring a ${itemName(weapon)}.`;
    if (ammo && !count) return `Out of ammunition. Bring ${itemName(ammo)}.`;
    return cooldown > 0 ? `${name} ready in ${cooldown}s.` : undefined;
  };
  return { ...status, unavailable: why() };
}

function itemName(itemId: string): string {
  return itemDefinition(itemId)?.name ?? itemId;
}

/** Starts to aim, or says why not. */
export function beginRangedAim(game: GameState, now: number): string | undefined {
  if (!canAimHere(game)) return "Step outside onto dry land to aim.";
  const action = readiedRanged();
  if (!action) return "Ready a ranged action in Inventory.";
  const { unavailable } = rangedActionStatus(game, action, now);
  if (!unavailable) setRangedAiming(true);
  return unavailable;
}

/** Nothing unless the player is aiming, and may. */
export function rangedReleasePayload(
  game: GameState,
  { x, y }: Readonly<Point>,
): CommandPayloads["RANGED_RELEASE"] | undefined {
  const action = readiedRanged();
  if (!action || !isRangedAiming() || !canAimHere(game)) return undefined;
  const { breaker, coastalEncounter } = game;
  return {
    action,
    x,
    y,
    ...(breaker && { round_id: breaker.roundId }),
    ...(coastalEncounter?.visitId && { coastal_visit_id: coastalEncounter.visitId }),
  };
}

import { CLEAR_SKY_MS } from "@brindova/content/expeditions/hall-guide";
import {
  SPECIALIZATION_DEFINITIONS,
  type SpecializationId,
  specializationForAffinity,
} from "@brindova/content/specializations";
import type { GameState } from "@brindova/protocol/gameState";
import { createStarterBag } from "@brindova/rules/inventory/normalize";
import { resolveSpecializationHarmony, type SpecializationHarmony } from "@brindova/rules/specializations";
import { ownOrFirstCrew } from "../harbour/scene/place";
import { ownStructures } from "../scene/buildings/own";

/** What the gameplay screens work out of the game's state before they show it. */

export type You = GameState["you"];

export function isInside({ surface }: You): boolean {
  return surface !== undefined;
}

/** Whether the House that stands has no heart yet. That of a House that is gone waits for the next one. */
export function awaitsHeart({ assembly, homeBuilt, homeLocation, homeWorks = [] }: You): boolean {
  if (!assembly) return Boolean(homeBuilt);
  return homeLocation !== undefined && homeLocation.structureId !== assembly.id && homeWorks.length === 0;
}

export function specializationOf({ specialization, affinity }: You): SpecializationId {
  return specialization ?? specializationForAffinity(affinity);
}

export function bagOf({ bag }: You) {
  return bag ?? createStarterBag();
}

/** Of what waits for the player. */
export function badgeOf(count: number): number | string {
  return count > 9 ? "9+" : count;
}

/** In pieces. */
export function carriedBy(you: You): { used: number; capacity: number } {
  const { carryCapacity } = SPECIALIZATION_DEFINITIONS[specializationOf(you)];
  return { used: you.carryUsed ?? 0, capacity: you.carryCapacity ?? carryCapacity };
}

/** Whether the player has placed such a building, finished or not. */
export function isStaked(game: GameState, templateId: string): boolean {
  return ownStructures(game).some((own) => own.templateId === templateId);
}

/** Whether the player can ask others to come along. On the home islands the introduction comes first. */
export function canInvite(game: GameState): boolean {
  const { id, openWorld, tutorial } = game.you;
  return ownOrFirstCrew(game)?.captainId === id && Boolean(openWorld || tutorial.complete);
}

/** What the specializations of those who are together add up to. */
export function harmonyOf(game: GameState): SpecializationHarmony {
  if (game.teamSynergy) return game.teamSynergy;
  const together = ownOrFirstCrew(game)?.members.filter(({ connected }) => connected) ?? [];
  return resolveSpecializationHarmony(
    together.map(({ specialization, affinity }) => specialization ?? specializationForAffinity(affinity)),
  );
}

/** The Observatory's dome has just opened: everybody looks up. */
export function isSkyOpening({ encounter }: Pick<GameState, "encounter">, now: number): boolean {
  if (!encounter?.closed || (encounter.kind ?? "OBSERVATORY") !== "OBSERVATORY") return false;
  return now - encounter.effect.at < CLEAR_SKY_MS;
}

import { checkBuildingRequirements } from "@brindova/content/buildings/requirements";
import type { GameState } from "@brindova/protocol/gameState";
import { builtStructures } from "./own";

/** What the player has already, as the requirements ask for it. It counts from afar too. */
export interface Standing {
  level: number;
  buildings: ReadonlySet<string>;
  machines: ReadonlySet<string>;
  /** Stays settled although it may be gone. */
  commissioned: ReadonlySet<string>;
}

export function standingOf(game: GameState): Standing {
  const { characterStats, homeInfrastructure: home } = game.you;
  const built = builtStructures(game);
  return {
    level: characterStats?.level ?? 1,
    buildings: new Set<string>(home?.installedBuildings ?? built.map(({ templateId }) => templateId)),
    machines: new Set<string>(home?.installedMachines ?? built.flatMap(({ machines = [] }) => machines)),
    commissioned: new Set<string>(home?.commissioned),
  };
}

export function requirementsOf(templateId: string, standing: Standing) {
  const { level, buildings, machines, commissioned } = standing;
  return checkBuildingRequirements(templateId, level, buildings, machines, commissioned);
}

import { isBuildingTemplateId } from "../game/templates";
import { getMachine } from "../machines";
import { BUILDING_HIERARCHY, type BuildingDefinition, type BuildingDependency } from "./hierarchy-data";

export interface BuildingRequirementCheck {
  ok: boolean;
  /** Template ids only; machines are named in the reason alone. */
  missingBuildings: string[];
  levelMet: boolean;
  requiredLevel: number;
  /** What the player reads; only on a refusal. */
  reason?: string;
}

type Ids = ReadonlySet<string>;

const NONE: Ids = new Set();

export function buildingDefinition(templateId: string): BuildingDefinition | undefined {
  return isBuildingTemplateId(templateId) ? BUILDING_HIERARCHY[templateId] : undefined;
}

export function isDependencyMet(
  { id, kind }: BuildingDependency,
  installedBuildings: Ids,
  installedMachines: Ids = NONE,
): boolean {
  return (kind === "building" ? installedBuildings : installedMachines).has(id);
}

/** The name of a building or a machine; an id that is neither stands for itself. */
export function dependencyName(id: string): string {
  return getMachine(id)?.name ?? buildingDefinition(id)?.name ?? id;
}

/** Whether a player may place a building, and what they read when not. An unknown template passes. */
export function checkBuildingRequirements(
  templateId: string,
  level: number | undefined,
  installedBuildings: Ids,
  installedMachines: Ids = NONE,
  commissioned: Ids = NONE,
): BuildingRequirementCheck {
  const own = Math.max(1, Math.trunc(level || 1));
  const definition = buildingDefinition(templateId);
  if (!definition) return { ok: true, missingBuildings: [], levelMet: true, requiredLevel: 1 };

  const { minLevel, dependencies } = definition;
  const unmet = dependencies.filter((dependency) => {
    const isSettled = dependency.timing === "commissioned" && commissioned.has(dependency.id);
    return !isSettled && !isDependencyMet(dependency, installedBuildings, installedMachines);
  });
  const idsOf = (kind: BuildingDependency["kind"]) =>
    unmet.filter((one) => one.kind === kind).map(({ id }) => id);
  const missingBuildings = idsOf("building");
  const levelMet = own >= minLevel;
  const reasons = [
    ...[missingBuildings, idsOf("machine")]
      .filter((ids) => ids.length > 0)
      .map((ids) => `Requires built ${ids.map(dependencyName).join(" + ")}`),
    ...(levelMet ? [] : [`Requires Lv ${minLevel} (you are Lv ${own})`]),
  ];
  if (reasons.length === 0) return { ok: true, missingBuildings, levelMet, requiredLevel: minLevel };
  return { ok: false, missingBuildings, levelMet, requiredLevel: minLevel, reason: reasons.join(" · ") };
}

import { type MachineId, machinesOfBuilding } from "@brindova/content/machines";
import type { PlacedStructure } from "./records";
import { isPublic } from "./World";

/** The machines that stand in a finished building. The public ones have all; others begin with their first. */
export function machinesIn(structure: PlacedStructure): MachineId[] {
  if (structure.machines) return structure.machines;
  return machinesOfBuilding(structure.templateId)
    .filter(({ primary }) => primary || isPublic(structure))
    .map(({ id }) => id as MachineId);
}

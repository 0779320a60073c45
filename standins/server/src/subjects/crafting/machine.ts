/*
 * Finds a machine in a finished structure and checks that the player is close enough to use it.
 */
import { getMachine, type MachineId, machineWorldPosition } from "@brindova/content/machines";
import { USUAL_REACH } from "@brindova/content/usables";
import { machinesIn } from "../../world/buildings";
import type { LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import type { PlacedStructure } from "../../world/records";
import type { World } from "../../world/World";

/** The station at whose machine the player stands. Refuses whoever does not. */
export function requireMachine(
  world: World,
  player: LivePlayer,
  structureId: string,
  machineId: string,
): PlacedStructure {
  const station = world.structure(structureId);
  const machine = getMachine(machineId);
  const isBuilt = station?.complete && machinesIn(station).includes(machineId as MachineId);
  // An unknown structure, an unfinished one or a machine that it lacks all leave no place, and
  // requireReach has to refuse that, since the return below counts on a station.
  const place = isBuilt && machine ? machineWorldPosition(station, machine) : undefined;
  requireReach(player, place, USUAL_REACH, "Walk up to the machine.");
  return station!;
}

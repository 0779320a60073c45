import type {
  GatheringCircuit,
  GatheringCircuitId,
  GatheringStop,
} from "@brindova/content/gathering-circuits/data";
import { ok, refuse } from "@brindova/content/result";
import { addItemWithinCarryCapacity } from "../inventory/add";
import { carryCapacityOf, nameOf, type Outcome, type Player, packLoad, say } from "./player";

/** Walking a gathering circuit: each of its four stops gives once in a run. */

export interface CircuitRun {
  id: string;
  circuitId: GatheringCircuitId;
  /** The numbers of the stops, in the order in which they were visited. */
  claimed: readonly number[];
  /** Of the last stop, in milliseconds since the epoch. */
  finishedAt?: number;
}

/** A finished run is over when all has grown back: after the time that a long walk takes. */
export function isOver({ finishedAt }: CircuitRun, { targetActiveMinutes }: GatheringCircuit, now: number) {
  return finishedAt !== undefined && now - finishedAt >= targetActiveMinutes[1] * 60_000;
}

/** `run` is the one that goes on, or a new one. */
export function claimStop(
  player: Player,
  circuit: GatheringCircuit,
  { index, label }: GatheringStop,
  run: CircuitRun,
  now: number,
): Outcome<{ run: CircuitRun; isComplete: boolean }> {
  const { name, itemId, yieldPerNode, totalYield, nodes } = circuit;
  if (run.claimed.includes(index)) return refuse(`You have taken what ${label} gives in this run.`, 3000);
  const packed = addItemWithinCarryCapacity(player.bag, itemId, yieldPerNode, carryCapacityOf(player));
  if (packed.remainder > 0) {
    return refuse(`Pack full (${packLoad(player)}). Drop or store something to carry more.`, 3500);
  }
  const claimed = [...run.claimed, index];
  const isComplete = claimed.length === nodes.length;
  const left = isComplete
    ? `${name} complete: ${totalYield} ${nameOf(itemId)} in all!`
    : `${claimed.length}/${nodes.length} stops of ${name}.`;
  return ok({
    changes: { bag: packed.inventory },
    run: { ...run, claimed, ...(isComplete && { finishedAt: now }) },
    isComplete,
    sound: "item-pickup",
    ...say(`+${yieldPerNode} ${nameOf(itemId)} · ${left}`, 3500),
  });
}

import type { GatheringCircuit, GatheringStop } from "./data";
import { PLACED_GATHERING_CIRCUITS_BY_ID } from "./placed";

const STOP_ID = /^circuit:([^:]*):([0-3])$/;

/** Reads the id of a stop: `circuit:`, the circuit's id, `:` and the number of the stop. */
export function parseCircuitNodeId(
  id: string,
): { circuit: GatheringCircuit; node: GatheringStop } | undefined {
  const [, circuitId, index] = STOP_ID.exec(id) ?? [];
  const circuit = PLACED_GATHERING_CIRCUITS_BY_ID.get(circuitId);
  return circuit && { circuit, node: circuit.nodes[Number(index)] };
}

/** What the stops of a circuit are in the world, by the item that they give. */
// biome-ignore format: an item a line
const STOP_RESOURCES: ReadonlyMap<string, { resource: string; sourceId: string }> = new Map([
  ["VUROZORE",   { resource: "Vurozore",     sourceId: "vurozore" }],
  ["VUDADOROV",  { resource: "Vudadorov",    sourceId: "vudadorov" }],
  ["SHORESTONE", { resource: "Shorestone",   sourceId: "shorestone" }],
  ["REEDFIBER",  { resource: "CoastalFiber", sourceId: "reedfiber" }],
  ["SEACLAY",    { resource: "Shorestone",   sourceId: "seaclay" }],
]);

/** What the server offers at a place in the world. */
export interface CircuitTarget {
  id: string;
  x: number;
  y: number;
  state?: string | null;
}

export interface CircuitResourceNode {
  id: string;
  x: number;
  y: number;
  resource: string;
  sourceId: string;
  /** The number of the stop. */
  variant: number;
  stage: "mature" | "depleted";
  harvestable: boolean;
  remaining: number;
  maxHarvests: number;
}

/** The stops among the targets as nodes to gather from; all other targets are left out. */
export function circuitNodesAsResourceNodes(targets: readonly CircuitTarget[]): CircuitResourceNode[] {
  return targets.flatMap(({ id, x, y, state }) => {
    const stop = parseCircuitNodeId(id);
    const source = stop && STOP_RESOURCES.get(stop.circuit.itemId);
    if (!source) return [];
    const harvestable = !state?.startsWith("Claimed");
    return {
      id,
      x,
      y,
      ...source,
      variant: stop.node.index,
      stage: harvestable ? ("mature" as const) : ("depleted" as const),
      harvestable,
      remaining: harvestable ? 1 : 0,
      maxHarvests: 1,
    };
  });
}

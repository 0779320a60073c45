import { deepFreeze } from "../table";
import {
  LEGACY_REGION_ANCHORS,
  type Point,
  searchSquareRings,
  shiftByRegionAnchor,
} from "../world-geography/units";
import { sampleTerrain } from "../world-terrain/sampler";
import {
  GATHERING_CIRCUITS,
  type GatheringCircuit,
  type GatheringCircuitId,
  type GatheringStop,
} from "./data";

/** The region anchor that each circuit keeps its distance from. */
const ANCHORS: Readonly<Record<GatheringCircuitId, keyof typeof LEGACY_REGION_ANCHORS>> = {
  "shorestone-quarry": "driftline",
  "reedfiber-marsh": "sedge",
  "seaclay-flats": "seaclay",
  "driftline-vurozore": "driftline",
  "glasswash-vudadorov": "driftline",
};

export function wishedCircuitAnchor({ id, anchor }: GatheringCircuit): Point {
  return shiftByRegionAnchor(anchor, LEGACY_REGION_ANCHORS[ANCHORS[id]]);
}

/** Whether all stops of a circuit find dry, walkable ground around an anchor. */
export function suitsCircuit(circuit: GatheringCircuit, anchor: Point): boolean {
  return stopsAround(circuit, anchor).every(({ x, y }) => {
    const ground = sampleTerrain(x, y);
    return ground.walkable && ground.coastDist >= 12;
  });
}

function stopsAround({ anchor: authored, nodes }: GatheringCircuit, anchor: Point): GatheringStop[] {
  return nodes.map((stop) => ({
    ...stop,
    x: anchor.x + (stop.x - authored.x),
    y: anchor.y + (stop.y - authored.y),
  }));
}

function place(circuit: GatheringCircuit): GatheringCircuit {
  const wished = wishedCircuitAnchor(circuit);
  const anchor = searchSquareRings(wished, 32, 768, (point) => suitsCircuit(circuit, point)) ?? wished;
  return { ...circuit, anchor, nodes: stopsAround(circuit, anchor) };
}

/** In world units. Placed while loading, before any edit of the terrain arrives: the server places them so too. */
export const PLACED_GATHERING_CIRCUITS: readonly GatheringCircuit[] = deepFreeze(
  GATHERING_CIRCUITS.map(place),
);

export const PLACED_GATHERING_CIRCUITS_BY_ID: ReadonlyMap<string, GatheringCircuit> = new Map(
  PLACED_GATHERING_CIRCUITS.map((circuit) => [circuit.id, circuit]),
);

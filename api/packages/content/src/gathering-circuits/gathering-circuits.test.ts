/*
 * Checks that placing moves a circuit as a whole, that ids of stops are read strictly, and that
 * server targets become resource nodes. Placement has already run while the modules loaded, so the
 * tests only read its result.
 */
import { expect, test } from "vitest";
import { GATHERING_CIRCUIT_IDS, GATHERING_CIRCUITS } from "./data";
import { circuitNodesAsResourceNodes, parseCircuitNodeId } from "./nodes";
import { PLACED_GATHERING_CIRCUITS, suitsCircuit } from "./placed";

test("circuits keep their stops' places around the anchor, on good ground", () => {
  expect(PLACED_GATHERING_CIRCUITS.map(({ id }) => id)).toEqual([...GATHERING_CIRCUIT_IDS]);
  expect(PLACED_GATHERING_CIRCUITS[0].anchor).toEqual({ x: 2_398_309, y: 3_097_838 });
  expect(GATHERING_CIRCUITS[0].nodes[0]).toMatchObject({ x: 24_076_038, y: 31_097_707 });
  PLACED_GATHERING_CIRCUITS.forEach((placed, index) => {
    const authored = GATHERING_CIRCUITS[index];
    // Placing falls back to the wished anchor when its search finds no good ground, so this fails
    // if that fallback does not suit either.
    expect(suitsCircuit(authored, placed.anchor), placed.name).toBe(true);
    expect(placed.nodes.map(({ x, y }) => [x - placed.anchor.x, y - placed.anchor.y])).toEqual(
      authored.nodes.map(({ x, y }) => [x - authored.anchor.x, y - authored.anchor.y]),
    );
  });
});

// Stops end at 3, and only a single digit passes. "constructor" finds nothing because the lookup
// uses a `Map`, not the keys of a plain object.
test.each([
  ["circuit:seaclay-flats:3", 3],
  ["circuit:seaclay-flats:4", undefined],
  ["circuit:seaclay-flats:1.5", undefined],
  ["circuit:seaclay-flats:", undefined],
  ["circuit:seaclay-flats", undefined],
  ["circuit:constructor:1", undefined],
])("%s is stop %s", (id, index) => {
  expect(parseCircuitNodeId(id)?.node.index).toBe(index);
});

test("a claimed stop is empty, and lies where the server says", () => {
  const target = { id: "circuit:reedfiber-marsh:2", x: 7, y: 8 };
  const others = [
    { id: "waygate:1", x: 0, y: 0 },
    { ...target, state: "Claimed today" },
  ];
  // Three targets give two nodes, as the waygate is left out.
  expect(circuitNodesAsResourceNodes([target, ...others])).toEqual([
    expect.objectContaining({
      x: 7,
      resource: "CoastalFiber",
      sourceId: "reedfiber",
      variant: 2,
      remaining: 1,
    }),
    expect.objectContaining({ stage: "depleted", harvestable: false, remaining: 0, maxHarvests: 1 }),
  ]);
});

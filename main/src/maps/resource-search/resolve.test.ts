/*
 * Holds the search to two promises, using the real placed content. A newcomer who starts close
 * outside the Hollow is not sent to a node inside it, and gathering routes give an area only where
 * the player has circuits. The last cases check the geometry beneath the first promise on its own.
 */
import { PLACED_GATHERING_CIRCUITS } from "@brindova/content/gathering-circuits/placed";
import { resourceNodesAround } from "@brindova/content/resource-nodes";
import { NIBBLER_HOLLOW } from "@brindova/content/tunnel-maze/nibbler-hollow";
import { pointDistance } from "@brindova/content/world-geography/units";
import { isWalkable } from "@brindova/rules/game/collision";
import { expect, test } from "vitest";
import { leadsIntoHollow } from "./hollow";
import { resolveResourceFocus } from "./resolve";

const { center, radius } = NIBBLER_HOLLOW;

const east = (units: number) => ({ x: center.x + units, y: center.y });

test("no search for wood leads a newcomer into Nibbler Hollow", () => {
  // Places on a ring 10 units outside the edge, one every 7.5 degrees, so that the Hollow is
  // approached from all sides.
  const around = Array.from({ length: 48 }, (_, step) => {
    const angle = (step / 48) * 2 * Math.PI;
    const away = radius + 10;
    return { x: center.x + Math.cos(angle) * away, y: center.y + Math.sin(angle) * away };
  });
  const nodes = resourceNodesAround(center.x, center.y, 3).map((node) => ({ ...node, harvestable: true }));
  const found = around
    .filter((place) => isWalkable(place, []))
    .map(
      (place) =>
        resolveResourceFocus("item:VUROZORE", nodes, { ...place, level: 1, hasCircuits: true })?.nearbyNodeId,
    );
  const inHollow = nodes.filter((node) => pointDistance(node, center) < radius).map(({ id }) => id);
  // Without a node inside, the next check would pass and prove nothing.
  expect(inHollow).not.toEqual([]);
  expect(found.filter((id) => id && inHollow.includes(id))).toEqual([]);
});

test.each([
  ["leads to stops in the open world", true],
  ["leads to none in the sample, where nothing stands", false],
])("a search for what grows on a route %s", (_, hasCircuits) => {
  // The player stands at the Hollow's center without nodes, so an area can come only from a
  // circuit.
  const areas = PLACED_GATHERING_CIRCUITS.flatMap(({ id, itemId }) =>
    [`circuit:${id}`, `item:${itemId}`].map(
      (wanted) => resolveResourceFocus(wanted, [], { ...center, level: 0, hasCircuits })?.area,
    ),
  );
  expect(areas.some(Boolean)).toBe(hasCircuits);
});

test.each([
  ["into it", east(-300), east(0), true],
  ["through it", east(-300), east(300), true],
  ["past it", east(300), east(500), false],
  ["out of it", east(10), east(300), false],
])("a straight way %s", (_, from, to, isBad) => {
  expect(leadsIntoHollow(from, to)).toBe(isBad);
});

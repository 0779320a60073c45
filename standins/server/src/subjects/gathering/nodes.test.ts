import { expect, test } from "vitest";
import { emptyWorld, join, seen } from "../../testing/worlds";
import { raise } from "../headStart";

test("nothing is gathered through the floor of a building", () => {
  const world = emptyWorld();
  const player = join(world, "mira");
  const nodesOnTiles = () => {
    const { salvageNodes = [], targets } = seen(world, player);
    return [...salvageNodes, ...targets].filter(({ id }) => id.startsWith("coastal-salvage:"));
  };
  const [node] = nodesOnTiles();
  const site = raise(world, player, "WORKSHOP");
  if (!site) throw new Error("There is no room.");
  world.rebuild(site, { x: Math.floor(node.x / 32) - 1, y: Math.floor(node.y / 32) - 1 });
  expect(nodesOnTiles().some(({ id }) => id === node.id)).toBe(false);
});

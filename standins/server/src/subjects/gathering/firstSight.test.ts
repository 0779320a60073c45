/*
 * Joins two newcomers, one before and one after the trees are felled, and checks what stands to
 * the south of each.
 */
import { expect, test } from "vitest";
import { emptyWorld, join } from "../../testing/worlds";
import { SUBJECTS } from "../index";
import { FIRST_SIGHT } from "./firstSight";
import { nodesAround } from "./nodes";

test("newcomers see a tree that gives wood, and a rock that gives stone once others have felled the trees", () => {
  const world = emptyWorld([...SUBJECTS, FIRST_SIGHT]);
  const seenBy = (name: string) => {
    const { x, y } = join(world, name).record.position;
    // Fits the landings of FIRST_SIGHT: at most 20 to the side and at least 80 ahead.
    return nodesAround(world, { x, y }, 2).find((node) => Math.abs(node.x - x) < 32 && node.y - y > 60)!;
  };
  const tree = seenBy("mira");
  expect(tree.resource).toBe("Vurozore");
  const felledAt = Date.now();
  // Nothing remaining marks each tree nearby as felled, which leaves only rocks to choose from.
  world.record.nodes = nodesAround(world, tree, 3)
    .filter(({ resource }) => resource === "Vurozore")
    .map(({ id, resource }) => ({
      _id: id,
      resource,
      maxHarvests: 12,
      remaining: 0,
      felledAt,
      lastHarvestAt: felledAt,
    }));
  expect(seenBy("tomas").resource).toBe("Shorestone");
});

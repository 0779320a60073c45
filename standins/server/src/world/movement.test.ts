/*
 * Drives movePlayer step by step in an empty world and compares positions before and after. One
 * test measures how far a skill carries, the other whether a tree pushes a player out of its
 * middle.
 */
import { solidsAround } from "@brindova/content/scenery/around";
import { expect, test } from "vitest";
import { emptyWorld, join } from "../testing/worlds";
import { movePlayer } from "./movement";

test("who has studied Sea Legs gets farther with the same steps", () => {
  const world = emptyWorld();
  // Twenty inputs of 50 ms make one second of walking south.
  const walked = (name: string, learned: ["SCROLL_SKILL_SEA_LEGS"] | []) => {
    const player = join(world, name);
    player.record.knowledge = { learnedScrollIds: learned, milestoneScrollIds: [] };
    // movePlayer puts a new object into record.position, so this one keeps the starting place.
    const start = player.record.position;
    const room = { room_id: player.room, room_epoch: world.epoch };
    for (let seq = 1; seq <= 20; seq++) {
      movePlayer(world, player, { v: 1, type: "input", dx: 0, dy: 100, seq, ...room });
    }
    return player.record.position.y - start.y;
  };
  expect(walked("mara", ["SCROLL_SKILL_SEA_LEGS"]) / walked("kai", [])).toBeCloseTo(1.08, 2);
});

test("nobody stays in a tree, but whoever felled it walks on over the stump", () => {
  const world = emptyWorld();
  const player = join(world, "mara");
  const { x, y } = player.record.position;
  const { node } = [1, 2, 3, 4, 5, 6, 7, 8]
    .flatMap((far) => solidsAround(x, y + far * 512))
    .find((thing) => thing.node?.resource === "Vurozore")!;
  const fromMiddle = () => {
    // One unit off the middle, and a step without direction: whatever moves the player further is
    // the tree.
    player.record.position = { x: node!.x + 1, y: node!.y };
    const still = { v: 1, type: "input", dx: 0, dy: 0, seq: 1 } as const;
    movePlayer(world, player, { ...still, room_id: player.room, room_epoch: world.epoch });
    return player.record.position.x - node!.x;
  };
  expect(fromMiddle()).toBeGreaterThan(10);
  const gone = { remaining: 0, felledAt: Date.now(), lastHarvestAt: Date.now(), maxHarvests: 12 };
  world.record.nodes = [{ _id: node!.id, resource: "Vurozore", ...gone }];
  // The guards are built anew for each step, so the felled node counts at once.
  expect(fromMiddle()).toBe(1);
});

import { solidsAround } from "@brindova/content/scenery/around";
import { expect, test } from "vitest";
import { emptyWorld, join } from "../testing/worlds";
import { movePlayer } from "./movement";

test("who has studied Sea Legs gets farther with the same steps", () => {
  const world = emptyWorld();
  const walked = (name: string, learned: ["SCROLL_SKILL_SEA_LEGS"] | []) => {
    const player = join(world, name);
    player.record.knowledge = { learnedScrollIds: learned, milestoneScrollIds: [] };
    const start = player.record.position;
    const room = { room_id: player.room, room_epoch: world.epoch };
    for (let seq = 1; seq <= 20; seq++) {
      movePlayer(world, player, { v: 1, type: "input", dx: 0, dy: 100, seq, ...room });
    }
    return player.record.position.y - start.y;
  };
  expect(walked("mara", ["SCROLL_SKILL_SEA_LEGS"]) / walked("kai", [])).toBeCloseTo(1.08, 2);
});

test("nobody stays in a tree, wherever they came from", () => {
  const world = emptyWorld();
  const player = join(world, "mara");
  const { x, y } = player.record.position;
  const [{ circles }] = [2, 4, 6, 8].flatMap((far) => solidsAround(x, y + far * 512));
  const [trunk] = circles;
  player.record.position = { x: trunk.x * 16 + 1, y: trunk.z * 16 };
  const still = { v: 1, type: "input", dx: 0, dy: 0, seq: 1 } as const;
  movePlayer(world, player, { ...still, room_id: player.room, room_epoch: world.epoch });
  expect(player.record.position.x).toBeCloseTo((trunk.x + trunk.r + 0.48) * 16);
});

/*
 * Plays two meetings on the shore: greeting a dragon, which sends one message and turns the camera
 * until the player steers, and walking to a house, whose path must end in front of the door.
 */
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import { structureDoor } from "@brindova/rules/game/collision";
import { expect, test } from "vitest";
import { SHORE, shoreSnapshot } from "../../scene/testing/shore";
import { meetNpc } from "./meeting";
import { playAlone, playFrames } from "./testing/world";
import { startWalkTo } from "./walking";

test("whoever greets a dragon sees it, and turns away when they walk on", () => {
  const npcs = [{ id: "dragon", x: SHORE.x + 100, y: SHORE.y }] as never;
  const { state, snapshot, sent, run } = playFrames(shoreSnapshot({ game: { npcs } }));
  run(1);
  const { game, entities } = snapshot;
  // The dragon is 100 units away, within reach, so meetNpc greets it at once and plans no walk.
  meetNpc(state, game, entities[0], game.npcs![0]);
  run(2);
  expect(sent).toEqual([["NPC_INTERACT", { npc_id: "dragon" }]]);
  // The dragon stands straight along x, and atan2(-100, 0) is -π/2.
  expect(state.engine.followCamera.gazeYaw).toBeCloseTo(-Math.PI / 2);
  expect(state.watched).toMatchObject({ id: "dragon" });
  state.model.direction = { x: 0, y: 1 };
  run(2);
  expect(state.watched).toBeNull();
});

test("whoever walks to a house stops before its door, where they are seen", () => {
  const [x, y] = [Math.floor(SHORE.x / TILE_SIZE) + 4, Math.floor(SHORE.y / TILE_SIZE)];
  const house = { id: "house", templateId: "CABIN", version: 1, x, y, rotation: 0 } as const;
  const { state, snapshot } = playAlone(shoreSnapshot({ game: { worldStructures: [house] as never } }));
  const { door } = structureDoor(house);
  startWalkTo(state, door, snapshot);
  // The path ends 20 units further along y than the door itself.
  expect(state.walkPath.at(-1)).toEqual({ x: door.x, y: door.y + 20 });
});

/*
 * Checks gathering in a whole test world: nodes under a building vanish, restored records go with
 * the next harvest, and work repeats until it is stopped or strength runs out. Only Date is faked,
 * and the tests that harvest let time run through pass after putting the player 40 units from a
 * tree.
 */
import { legacyResourceCounts } from "@brindova/rules/inventory/counts";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { act, emptyWorld, join, pass, seen } from "../../testing/worlds";
import { raise } from "../headStart";
import { nodesAround } from "./nodes";

beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

test("nothing is gathered through the floor of a building", () => {
  const world = emptyWorld();
  const player = join(world, "mira");
  // A node reaches the page both as a shown node and as a target to click, so it must be missing
  // from both lists.
  const nodesOnTiles = () => {
    const { salvageNodes = [], targets } = seen(world, player);
    return [...salvageNodes, ...targets].filter(({ id }) => id.startsWith("coastal-salvage:"));
  };
  const [node] = nodesOnTiles();
  const site = raise(world, player, "WORKSHOP");
  if (!site) throw new Error("There is no room.");
  // A tile is 32 units wide. A node at x 100 lies on tile 3, so the workshop starts at tile 2 and
  // covers it.
  world.rebuild(site, { x: Math.floor(node.x / 32) - 1, y: Math.floor(node.y / 32) - 1 });
  expect(nodesOnTiles().some(({ id }) => id === node.id)).toBe(false);
});

test("what has grown back is forgotten with the next harvest, and nothing before", () => {
  const world = emptyWorld();
  const player = join(world, "mira");
  const tree = nodesAround(world, player.record.position, 2).find(({ resource }) => resource === "Vurozore")!;
  player.record.position = { x: tree.x + 40, y: tree.y };
  const emptied = (resource: string, maxHarvests: number, minutesAgo: number) => {
    const felledAt = Date.now() - minutesAgo * 60_000;
    const _id = `${resource} ${minutesAgo}`;
    return { _id, resource, maxHarvests, remaining: 0, felledAt, lastHarvestAt: felledAt };
  };
  world.record.nodes = [
    emptied("Vurozore", 16, 14),
    emptied("Vurozore", 16, 16),
    // A quarry regrows only in part at once, and the rest stone by stone.
    emptied("Shorestone", 200, 100),
    emptied("Shorestone", 200, 110),
  ];
  act(world, player, "INTERACT_START", { target_id: tree.id });
  pass(world, 2500);
  // Trees turn from kept to forgotten between 14 and 16 minutes, the quarry between 100 and 110.
  // The tree harvested just now comes last, as its record is appended to those that stay.
  expect(world.record.nodes.map(({ _id }) => _id)).toEqual(["Vurozore 14", "Shorestone 100", tree.id]);
});

test("whoever gathers goes on until they stop, and never works themselves sick", () => {
  const world = emptyWorld();
  const player = join(world, "mira");
  const tree = nodesAround(world, player.record.position, 2).find(({ resource }) => resource === "Vurozore")!;
  player.record.position = { x: tree.x + 40, y: tree.y };
  const wood = () => legacyResourceCounts(player.record.bag).Vurozore;
  expect(act(world, player, "INTERACT_START", { target_id: tree.id }).status).toBe("ok");
  pass(world, 2500);
  const some = wood();
  expect(some).toBeGreaterThan(3);
  act(world, player, "INTERACT_STOP", {});
  pass(world, 2500);
  expect(wood()).toBe(some);

  player.record.charStats = { ...player.record.charStats, stamina: 10 };
  const { hp } = player.record.charStats;
  act(world, player, "INTERACT_START", { target_id: tree.id });
  // The ten points of stamina run out within this time. Work that has ended with health unchanged
  // shows that no load was begun without strength.
  pass(world, 4000);
  expect(player.work).toBeNull();
  expect(player.record.charStats.hp).toBe(hp);
});

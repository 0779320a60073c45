import { legacyResourceCounts, setLegacyResourceCounts } from "@brindova/rules/inventory/counts";
import { effectiveBuildCost } from "@brindova/rules/specializations";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { act, emptyWorld, join, pass, seen } from "../../testing/worlds";
import { raise } from "../headStart";
import { nodesAround } from "./nodes";

beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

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
  pass(world, 4000);
  expect(player.work).toBeNull();
  expect(player.record.charStats.hp).toBe(hp);
});

test("a newcomer pauses when the pack holds the wood of a House, and goes on when asked again", () => {
  const world = emptyWorld();
  const player = join(world, "mira");
  const trees = nodesAround(world, player.record.position, 4).filter(
    ({ resource }) => resource === "Vurozore",
  );
  const wood = () => legacyResourceCounts(player.record.bag).Vurozore;
  const gatherAt = (tree: (typeof trees)[number]) => {
    player.record.position = { x: tree.x + 40, y: tree.y };
    act(world, player, "INTERACT_START", { target_id: tree.id });
    pass(world, 8000);
  };
  const needed = effectiveBuildCost("CABIN", player.account.specialization).Vurozore;
  const counts = legacyResourceCounts(player.record.bag);
  player.record.bag = setLegacyResourceCounts(player.record.bag, { ...counts, Vurozore: needed - 1 });
  gatherAt(trees[0]);
  const enough = wood();
  expect(enough).toBeLessThan(needed + 6);
  expect(player.notice?.text).toBe("That is enough Wood for your House.");
  gatherAt(trees[1]);
  expect(wood()).toBeGreaterThan(enough + 4);
});

test.each([
  ["Lantern", [], 12],
  ["Workshop", ["LANTERN", "FARM_PLOT"], 24],
] as const)("with a House, the stone for the %s is enough", (name, built, most) => {
  const world = emptyWorld();
  const player = join(world, "mira");
  for (const templateId of ["CABIN", ...built] as const) raise(world, player, templateId);
  player.record.tutorial = { ...player.record.tutorial, salvage: [0, 1, 2] };
  const rock = nodesAround(world, player.record.position, 8).find(
    ({ resource }) => resource === "Shorestone",
  )!;
  player.record.position = { x: rock.x + 40, y: rock.y };
  player.record.bag = setLegacyResourceCounts(player.record.bag, {
    Vurozore: 0,
    Shorestone: 0,
    Vudadorov: 0,
  });
  act(world, player, "INTERACT_START", { target_id: rock.id });
  pass(world, 40_000);
  expect(player.notice?.text).toBe(`That is enough Stone for your ${name}.`);
  expect(player.work).toBeNull();
  expect(legacyResourceCounts(player.record.bag).Shorestone).toBeLessThan(most);
});

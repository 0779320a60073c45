/*
 * Checks which houses a player gets on the map through towers, through the guild and without
 * either. The tests set up a small world and read the landmarks as `seen` gives them to one
 * player, so the sources are tested together.
 */
import { expect, test } from "vitest";
import { ask, emptyWorld, join, seen } from "../../testing/worlds";
import { HEAD_START, raise } from "../headStart";
import { SUBJECTS } from "../index";

/** In tiles. */
const MARSH = { x: 13_920, y: 41_690 };

test("from a lookout tower one sees the neighbours of its region, and from the highest all", () => {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const mara = join(world, "mara");
  const tower = raise(world, mara, "TELESCOPE")!;
  const house = raise(world, join(world, "kai"), "CABIN")!;
  // Moved away so that it lies outside what a tower of the first tier sees.
  const far = world.rebuild(raise(world, join(world, "lio"), "CABIN")!, MARSH);
  const shown = () => {
    const ids = seen(world, mara).worldLandmarks!.map(({ id }) => id);
    return [house, far].map(({ id }) => ids.includes(id));
  };
  expect(shown()).toEqual([true, false]);
  world.rebuild(world.structure(tower.id)!, { tier: 3 });
  expect(shown()).toEqual([true, true]);
  // Without the tower even the neighbour's house is gone: nearness alone shows nothing.
  world.remove([world.structure(tower.id)!]);
  expect(shown()).toEqual([false, false]);
});

test("one's own house is on the map whatever else is, and so are those of the guild", () => {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const people = ["mara", "kai", "lio", "dara"].map((name) => join(world, name));
  const [mara, kai, lio] = people;
  const post = (player: typeof mara, path: string, body = {}) =>
    ask(world, player, `POST /v1/guilds${path}`, { actionId: crypto.randomUUID(), ...body });
  post(mara, "", { name: "Reed Wardens", tag: "REED", joinPolicy: "open" });
  // Both sign to belong to the guild; dara doesn't and serves as the outsider.
  for (const signer of [kai, lio]) post(signer, `/${mara.record.guildId}/cosign`);
  const { worldLandmarks = [] } = seen(world, mara);
  const houses = people.map(({ account }) => worldLandmarks.filter(({ ownerId }) => ownerId === account.id));
  // The two undefined tags differ: mara's own house is listed without a tag, while dara's isn't
  // listed at all. The two checks below tell these apart.
  expect(houses.map((list) => list.find(({ templateId }) => templateId === "CABIN")?.guildTag)).toEqual([
    undefined,
    "REED",
    "REED",
    undefined,
  ]);
  expect(houses[0].map(({ templateId }) => templateId)).toContain("CABIN");
  expect(houses[3]).toEqual([]);
});

test("a newcomer finds the village on the map", () => {
  const world = emptyWorld();
  // The village must come first in the list, as only the first landmark is taken.
  const [village] = seen(world, join(world, "mara")).worldLandmarks!;
  expect(village).toMatchObject({ templateId: "CRAFT_QUARTER", ownerName: "Driftline Craft Quarter" });
});

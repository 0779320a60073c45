import { expect, test } from "vitest";
import { emptyWorld, join, seen } from "../../testing/worlds";
import { HEAD_START, raise } from "../headStart";
import { SUBJECTS } from "../index";

/** In tiles. */
const MARSH = { x: 13_920, y: 41_690 };

test("from a lookout tower one sees the neighbours of its region, and from the highest all", () => {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const mara = join(world, "mara");
  const tower = raise(world, mara, "TELESCOPE")!;
  const house = raise(world, join(world, "kai"), "CABIN")!;
  const far = world.rebuild(raise(world, join(world, "lio"), "CABIN")!, MARSH);
  const shown = () => {
    const ids = seen(world, mara).worldLandmarks!.map(({ id }) => id);
    return [house, far].map(({ id }) => ids.includes(id));
  };
  expect(shown()).toEqual([true, false]);
  world.rebuild(world.structure(tower.id)!, { tier: 3 });
  expect(shown()).toEqual([true, true]);
  world.remove([world.structure(tower.id)!]);
  expect(shown()).toEqual([false, false]);
});

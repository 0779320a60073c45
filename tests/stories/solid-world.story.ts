/*
 * Plays one story in a real browser against a server that runs inside the test's own process.
 * Because of that, the story can move the player with `relocate` and read her `record` directly,
 * while the page sees what the network brings. Three scenes follow each other with the same
 * player: a trunk, a great tree's ramp and a wolf. In the first two, `agrees` closes the scene by
 * comparing the page's position with the server's.
 */
import { solidsAround } from "@brindova/content/scenery/around";
import { aroundTrunk, climbAt, GREAT_TREES } from "@brindova/content/scenery/great-trees";
import { DRIFTLINE_ANCHOR } from "@brindova/content/world-geography/units";
import { isWalkable } from "@brindova/rules/game/collision";
import { WILD_PREDATORS } from "@brindova/server/subjects/predators/packs";
import { relocate } from "@brindova/server/world/players";
import { expect, test } from "vitest";
import { useBrowser } from "./browser";
import { stateOf } from "./online-player";
import { newcomer, startTown } from "./town";

const open = useBrowser();

/** A thick trunk on open ground, away from all buildings. */
const trunk = (() => {
  // Searches southwards in steps of 128 units. Circles are in metres and positions in units of 16
  // to the metre, hence the factors of 16.
  for (let far = 3000; far < 12_000; far += 128) {
    for (const { circles } of solidsAround(DRIFTLINE_ANCHOR.x + 1600, DRIFTLINE_ANCHOR.y + far)) {
      const [{ x, z, r }] = circles;
      // Probes the line through the trunk from 120 units north to 120 south, so that nothing else
      // stops the walk.
      const isOpen = [-120, -60, 0, 60, 120].every((south) =>
        isWalkable({ x: x * 16, y: z * 16 + south }, []),
      );
      // Here `reach` is how near a walker's centre may come: a radius of 0.75 m gives (0.75 +
      // 0.48) * 16 = 19.68 units.
      if (r > 0.5 && r < 1 && isOpen) return { x: x * 16, y: z * 16, reach: (r + 0.48) * 16 };
    }
  }
  throw new Error("There is no such trunk.");
})();

const [tree] = GREAT_TREES;
const onTree = ({ x, z }: { x: number; z: number }) => ({ x: (tree.x + x) * 16, y: (tree.z + z) * 16 });

test("one slides past a tree, stays on the ramp of a great one, and yields to a wolf", async () => {
  const town = await startTown({});
  const page = await open(town.url, { viewport: { width: 640, height: 420 } });
  await newcomer(page, "mara");
  const mara = town.player("mara");
  const { record } = mara;
  /** Holds the key until it has led this far, or nowhere any more. */
  const runAhead = async (units: number) => {
    const { x, y } = record.position;
    await expect
      .poll(async () => {
        // Held keys repeat: one that was pressed before there was a world to see is heard all the same.
        await page.keyboard.down("w");
        return Math.hypot(record.position.x - x, record.position.y - y);
      })
      .toBeGreaterThan(units);
    await page.keyboard.up("w");
  };
  /** The page has predicted what the server found. */
  const agrees = () =>
    expect
      .poll(async () => {
        const { x, y } = await stateOf(page);
        return Math.hypot(Number(x) - record.position.x, Number(y) - record.position.y);
      })
      .toBeLessThan(2);

  // Three units off the centre line is well within the reach, so walking straight on must hit the
  // trunk.
  relocate(mara, { x: trunk.x + 3, y: trunk.y - 60 });
  await agrees();
  const way: number[] = [];
  const watch = setInterval(
    () => way.push(Math.hypot(record.position.x - trunk.x, record.position.y - trunk.y)),
    20,
  );
  await runAhead(90);
  clearInterval(watch);
  expect(record.position.y).toBeGreaterThan(trunk.y);
  // The closest sample counts, since the end position alone would not show a walk through the
  // wood. The 0.1 leaves room for rounding.
  expect(Math.min(...way)).toBeGreaterThan(trunk.reach - 0.1);
  await agrees();

  // Off the ramp `climbAt` may give nothing, which counts as height 0 and fails the check below.
  const height = () => climbAt(record.position.x / 16 - tree.x, record.position.y / 16 - tree.z)?.elevM ?? 0;
  relocate(mara, onTree(aroundTrunk(180, 8.1)));
  await agrees();
  await runAhead(30);
  expect(height()).toBeGreaterThan(2);
  await agrees();

  const wolf = WILD_PREDATORS.find(({ id }) => id === "pred:woods-2")!;
  relocate(mara, { x: wolf.x + 50, y: wolf.y });
  await page.getByText(/Greywood .* lunged! \(2\/3 Footing\)/).waitFor();
  await page.getByText(/^✦ Overwhelmed by Greywood/).waitFor();
}, 240_000);

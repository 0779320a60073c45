import type { ResourceNode } from "@brindova/content/resource-nodes";
import { resourceNodesAround } from "@brindova/content/resource-nodes";
import type { Point } from "@brindova/content/world-geography/units";
import { sampleTerrain } from "@brindova/content/world-terrain/sampler";
import type { Page } from "playwright-core";
import { type CameraPose, projectPoint } from "../../main/src/engine3d/picking/projection";
import { toLocalMetres } from "../../main/src/engine3d/windowCoords";

/** Plays the sample from outside: it reads what the page shows and tells, and presses keys and the screen. */

export type IslandState = Record<string, string>;

/** Waits until the loading card is gone and taps have an answer. */
export async function sampleIsReady(page: Page): Promise<void> {
  await page.locator("#island-state").waitFor({ state: "attached" });
  await page.waitForFunction(() => window.__brindovaGodotReady === true);
  await page.locator("[data-world-loading]").waitFor({ state: "detached" });
}

export function islandState(page: Page): Promise<IslandState> {
  return page.evaluate(() => ({ ...document.getElementById("island-state")?.dataset }) as IslandState);
}

export async function playerPosition(page: Page): Promise<Point> {
  const { x, y } = await islandState(page);
  return { x: Number(x), y: Number(y) };
}

/** Where a point of the open world is seen, so many metres above its ground; nothing when it is out of sight. */
export async function onScreen(page: Page, point: Point, aboveM = 0.5): Promise<Point | undefined> {
  const { camera, ground, width, height } = await page.evaluate(() => ({
    camera: window.__brindovaGodot?.camJson ?? "",
    ground: window.__brindovaGodot?.terrainJson ?? "",
    width: innerWidth,
    height: innerHeight,
  }));
  const pose = JSON.parse(camera) as CameraPose;
  const { originWX, originWY } = JSON.parse(ground) as { originWX: number; originWY: number };
  const [x, z] = toLocalMetres(point.x, point.y, { wx: originWX, wy: originWY });
  const y = sampleTerrain(point.x, point.y).heightM + aboveM;
  const seen = projectPoint({ x, y, z }, pose, width, height);
  return seen && seen.x > 0 && seen.y > 0 && seen.x < width && seen.y < height ? seen : undefined;
}

/** The nodes of a resource, the nearest first. */
export async function nodesOf(page: Page, resource: string): Promise<ResourceNode[]> {
  const { x, y } = await playerPosition(page);
  const distance = (node: ResourceNode) => Math.hypot(node.x - x, node.y - y);
  return resourceNodesAround(x, y, 2)
    .filter((node) => node.resource === resource)
    .sort((a, b) => distance(a) - distance(b));
}

const COUNTS = { Vurozore: "vurozore", Shorestone: "stone", Vudadorov: "vudadorov" } as const;

export type Gathered = keyof typeof COUNTS;

export async function carried(page: Page, resource: Gathered): Promise<number> {
  return Number((await islandState(page))[COUNTS[resource]]);
}

/** Taps the nearest node in sight and waits until something of it is in the pack. */
export async function gather(page: Page, resource: Gathered): Promise<void> {
  const before = await carried(page, resource);
  for (const node of (await nodesOf(page, resource)).slice(0, 8)) {
    const spot = await onScreen(page, node);
    if (!spot || !(await isWorldAt(page, spot))) continue;
    await page.mouse.click(spot.x, spot.y);
    // It may be too far away to be walked up to.
    const isUnderWay = await page
      .getByText(/^Gathering /)
      .waitFor({ timeout: 2500 })
      .then(
        () => true,
        () => false,
      );
    if (!isUnderWay) continue;
    await page.waitForFunction(
      ([key, count]) => Number(document.getElementById("island-state")?.dataset[key]) > count,
      [COUNTS[resource], before] as const,
    );
    return;
  }
  throw new Error(`There is no ${resource} in sight.`);
}

/** Whether nothing lies over the world there. */
function isWorldAt(page: Page, { x, y }: Point): Promise<boolean> {
  return page.evaluate(([x, y]) => document.elementFromPoint(x, y) instanceof HTMLCanvasElement, [
    x,
    y,
  ] as const);
}

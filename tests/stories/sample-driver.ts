import type { ResourceNode } from "@brindova/content/resource-nodes";
import { resourceNodesAround } from "@brindova/content/resource-nodes";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { sampleTerrain } from "@brindova/content/world-terrain/sampler";
import { isWalkable } from "@brindova/rules/game/collision";
import type { WorldStructure } from "@brindova/rules/game/structures";
import type { Page } from "playwright-core";
import type { Spot } from "../../main/src/engine3d/frameTypes";
import { type CameraPose, projectPoint } from "../../main/src/engine3d/picking/projection";
import { HOUSE_FLOOR_M, toHouseMetres } from "../../main/src/engine3d/sceneFrame/spaces";
import { toLocalMetres } from "../../main/src/engine3d/windowCoords";
import { planTapWalkPath } from "../../main/src/scene/tapWalk";
import { holdKeys } from "./keys";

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

/** Where a point of the open world is seen, a little above its ground; nothing when it is out of sight. */
export async function onScreen(page: Page, point: Point): Promise<Point | undefined> {
  const ground = await page.evaluate(() => window.__brindovaGodot?.terrainJson ?? "");
  const { originWX, originWY } = JSON.parse(ground) as { originWX: number; originWY: number };
  const [x, z] = toLocalMetres(point.x, point.y, { wx: originWX, wy: originWY });
  return projected(page, { x, y: sampleTerrain(point.x, point.y).heightM + 0.5, z });
}

/** The same for a point of the house, in interior units. */
export function inRoomOnScreen(page: Page, point: Point): Promise<Point | undefined> {
  return projected(page, { ...toHouseMetres(point.x, point.y), y: HOUSE_FLOOR_M + 0.5 });
}

async function projected(page: Page, spot: Spot): Promise<Point | undefined> {
  const [camera, width, height] = await page.evaluate(
    () => [window.__brindovaGodot?.camJson ?? "", innerWidth, innerHeight] as const,
  );
  const seen = projectPoint(spot, JSON.parse(camera) as CameraPose, width, height);
  return seen && seen.x > 0 && seen.y > 0 && seen.x < width && seen.y < height ? seen : undefined;
}

/** The nodes of a resource, the nearest first. */
async function nodesOf(page: Page, resource: string): Promise<ResourceNode[]> {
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

/** Goes near the nearest node, taps it, and waits until something of it is in the pack. */
export async function gather(page: Page, resource: Gathered): Promise<void> {
  const before = await carried(page, resource);
  const [node] = await nodesOf(page, resource);
  // From afar a card can lie over it, and while new ground comes into view a tap is lost now and then: people go nearer.
  for (const near of [300, 200, 100, 60]) {
    await walkTo(page, node, near);
    const spot = await restingOnScreen(page, node);
    if (!spot || !(await isWorldAt(page, spot))) continue;
    await page.mouse.click(spot.x, spot.y);
    if (await isGathered(page, resource, before)) return;
  }
  throw new Error(`The ${resource} could not be gathered: ${await page.getByRole("status").allInnerTexts()}`);
}

/**
 * Whether something of it comes into the pack before the player stands idle. However slowly they walk up to it and work: a
 * key or another tap would end that.
 */
function isGathered(page: Page, resource: Gathered, before: number): Promise<boolean> {
  return page.evaluate(
    async ([key, count]) => {
      for (let idle = 0; idle < 12; idle++) {
        await new Promise((next) => requestAnimationFrame(next));
        if (Number(document.getElementById("island-state")?.dataset[key]) > count) return true;
        const [player] = JSON.parse(window.__brindovaGodot!.frameJson).actors;
        if (player.moving || player.interacting) idle = 0;
      }
      return false;
    },
    [COUNTS[resource], before] as const,
  );
}

/** Where one sees a point as soon as the camera has followed: nobody aims at what still moves. */
async function restingOnScreen(page: Page, point: Point): Promise<Point | undefined> {
  for (let before = await onScreen(page, point); ; ) {
    // Counted, as a busy machine draws few pictures in a second.
    await page.evaluate(async () => {
      for (let drawn = 0; drawn < 4; drawn++) await new Promise((next) => requestAnimationFrame(next));
    });
    const now = await onScreen(page, point);
    if (!now || !before || Math.hypot(now.x - before.x, now.y - before.y) < 2) return now;
    before = now;
  }
}

const PATIENCE_MS = 20_000;

/**
 * Goes there with the keys, around the house if there is one. Gives up when nothing has brought it nearer for a while: how
 * fast one walks depends on the machine that draws it.
 */
export async function walkTo(page: Page, goal: Point, near: number): Promise<void> {
  const { homeX, homeY } = await islandState(page);
  const house: WorldStructure = {
    id: "house",
    templateId: "CABIN",
    version: 1,
    rotation: 0,
    x: (Number(homeX) - 48) / TILE_SIZE,
    y: (Number(homeY) - 84) / TILE_SIZE,
  };
  const structures = homeX ? [house] : [];
  let nearest = Number.POSITIVE_INFINITY;
  let nearedAt = Date.now();
  while (Date.now() < nearedAt + PATIENCE_MS) {
    const here = await playerPosition(page);
    const left = Math.hypot(goal.x - here.x, goal.y - here.y);
    if (left <= near) return;
    if (left < nearest - 8) {
      nearest = left;
      nearedAt = Date.now();
    }
    const isFree = (x: number, y: number) => isWalkable({ x, y }, structures);
    const next = planTapWalkPath(here, goal, { isWalkable: isFree })?.path[0] ?? goal;
    await stepTowards(page, here, next);
  }
  throw new Error(`Never nearer than ${nearest} to the goal.`);
}

async function stepTowards(page: Page, here: Point, next: Point): Promise<void> {
  const yaw = await page.evaluate(() => JSON.parse(window.__brindovaGodot!.frameJson).cameraYaw as number);
  const [dx, dy] = [next.x - here.x, next.y - here.y];
  const distance = Math.hypot(dx, dy);
  const right = (dx * Math.cos(yaw) - dy * Math.sin(yaw)) / distance;
  const down = (dy * Math.cos(yaw) + dx * Math.sin(yaw)) / distance;
  const keys = [right > 0.38 && "D", right < -0.38 && "A", down > 0.38 && "S", down < -0.38 && "W"];
  await holdKeys(page, keys.filter((key) => key !== false).join(""), Math.min(300, distance * 3));
}

/** Whether nothing lies over the world there. */
function isWorldAt(page: Page, { x, y }: Point): Promise<boolean> {
  return page.evaluate(([x, y]) => document.elementFromPoint(x, y) instanceof HTMLCanvasElement, [
    x,
    y,
  ] as const);
}

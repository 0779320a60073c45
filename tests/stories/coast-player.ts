import { type ResourceNode, resourceNodesAround } from "@brindova/content/resource-nodes";
import { UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import type { Page } from "playwright-core";
import type { SceneFrame } from "../../main/src/engine3d/frameTypes";
import { type CameraPose, projectPoint } from "../../main/src/engine3d/picking/projection";
import { holdKeys } from "./keys";

interface Place {
  x: number;
  y: number;
}

/** The keys in turn, an eighth of a circle apart, clockwise from straight ahead. */
const KEYS = ["W", "WD", "D", "DS", "S", "SA", "A", "AW"];
const EIGHTH = Math.PI / 4;
/** How close before a goal one goes in single steps: three metres. */
const STRIDE = 3 * UNITS_PER_METRE;

/** Plays as a person does: with keys, and by what the page says. */
export class CoastPlayer {
  readonly page: Page;

  constructor(page: Page) {
    this.page = page;
  }

  /** What the page tells of the world. */
  async state(): Promise<Record<string, string>> {
    return this.page
      .locator("#harbour-state")
      .evaluate((element) => ({ ...(element as HTMLElement).dataset }) as Record<string, string>);
  }

  /** Nodes of a resource, the nearest first. */
  async nodes(resource: string): Promise<ResourceNode[]> {
    const { x, y } = await this.#position();
    const distance = (node: ResourceNode) => Math.hypot(node.x - x, node.y - y);
    return resourceNodesAround(x, y)
      .filter((node) => node.resource === resource)
      .sort((a, b) => distance(a) - distance(b));
  }

  /**
   * Walks with the keys until the place is this near. Gives up when nothing has brought it nearer for that many
   * seconds: how fast one walks depends on the machine that draws it.
   */
  async walkTo(goal: Place, within: number, patience = 20): Promise<void> {
    let nearest = Number.POSITIVE_INFINITY;
    let nearedAt = Date.now();
    while (true) {
      const at = await this.#position();
      const left = Math.hypot(goal.x - at.x, goal.y - at.y);
      if (left <= within) return;
      if (left < nearest - 8) {
        nearest = left;
        nearedAt = Date.now();
      }
      if (Date.now() > nearedAt + patience * 1000) throw new Error(`Still ${left} away from the goal.`);
      const { fx, fz } = (await this.#scene()).pose;
      const keys = keysTowards(Math.atan2(goal.y - at.y, goal.x - at.x) - Math.atan2(fz, fx));
      const isClose = left < within + STRIDE;
      await holdKeys(this.page, keys, isClose ? 40 : 400);
      // Whoever ran all the way would run past it, back, and past it again.
      if (isClose) await this.#standStill();
    }
  }

  /** To the nearest node that can be reached: behind a rock or a house there is always another. */
  async walkToNearest(resource: string): Promise<void> {
    for (const node of await this.nodes(resource)) {
      const isThere = await this.walkTo(node, 40, 10).then(
        () => true,
        () => false,
      );
      if (isThere) return;
    }
    throw new Error(`There is no ${resource} within reach.`);
  }

  /** Where on the page one sees a place near the player, as soon as the camera has come to rest. */
  async onScreen(place: Place): Promise<Place> {
    for (let before = await this.#spotOf(place); ; ) {
      await this.page.waitForTimeout(250);
      const now = await this.#spotOf(place);
      if (Math.hypot(now.x - before.x, now.y - before.y) < 2) return now;
      before = now;
    }
  }

  /** A little above the ground. */
  async #spotOf(place: Place): Promise<Place> {
    const { frame, pose } = await this.#scene();
    const self = frame.actors.find(({ id }) => id === frame.followActor)!;
    const { x, y } = await this.#position();
    const east = (place.x - x) / UNITS_PER_METRE;
    const south = (place.y - y) / UNITS_PER_METRE;
    return this.#project({ x: self.x + east, y: self.y + 0.4, z: self.z + south }, pose)!;
  }

  /** Where on the page one sees the body of a dragon; nothing while it is behind the player. */
  async dragonOnScreen(id: string): Promise<Place | undefined> {
    const { frame, pose } = await this.#scene();
    const dragon = frame.npcs?.find((npc) => npc.id === id);
    return dragon ? this.#project({ x: dragon.x, y: dragon.y + 1, z: dragon.z }, pose) : undefined;
  }

  #scene(): Promise<{ frame: SceneFrame; pose: CameraPose }> {
    return this.page.evaluate(() => {
      const { frameJson, camJson } = window.__brindovaGodot!;
      return { frame: JSON.parse(frameJson), pose: JSON.parse(camJson) };
    });
  }

  #project(spot: { x: number; y: number; z: number }, pose: CameraPose): Place | undefined {
    const { width, height } = this.page.viewportSize()!;
    return projectPoint(spot, pose, width, height);
  }

  /** A page that is slow to draw walks on for a moment after the key is up. */
  async #standStill(): Promise<void> {
    for (let before = await this.#position(); ; ) {
      await this.page.waitForTimeout(120);
      await this.page.evaluate(
        () => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))),
      );
      const now = await this.#position();
      if (now.x === before.x && now.y === before.y) return;
      before = now;
    }
  }

  async #position(): Promise<Place> {
    const { x, y } = await this.state();
    return { x: Number(x), y: Number(y) };
  }
}

function keysTowards(angle: number): string {
  return KEYS[((Math.round(angle / EIGHTH) % 8) + 8) % 8];
}

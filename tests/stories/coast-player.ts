import { type ResourceNode, resourceNodesAround } from "@brindova/content/resource-nodes";
import { UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import type { Page } from "playwright-core";
import type { SceneFrame } from "../../main/src/engine3d/frameTypes";
import { type CameraPose, projectPoint } from "../../main/src/engine3d/picking/projection";

interface Place {
  x: number;
  y: number;
}

/** The keys in turn, an eighth of a circle apart, clockwise from straight ahead. */
const KEYS = [["w"], ["w", "d"], ["d"], ["d", "s"], ["s"], ["s", "a"], ["a"], ["a", "w"]];
const EIGHTH = Math.PI / 4;

/** Plays as a person does: with keys, and by what the page says. */
export class CoastPlayer {
  readonly page: Page;
  /** Where the W key leads, as an angle in the world. */
  #ahead = 0;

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
   * Walks with the keys until the place is this near. The camera swings behind the walker, so where the keys lead is
   * read from every step. Gives up when nothing has brought it nearer for that many seconds: how fast one walks
   * depends on the machine that draws it.
   */
  async walkTo(goal: Place, within: number, patience = 20): Promise<void> {
    const held = new Set<string>();
    let at = await this.#position();
    let nearest = Number.POSITIVE_INFINITY;
    let nearedAt = Date.now();
    try {
      for (let left = distanceBetween(at, goal); left > within; left = distanceBetween(at, goal)) {
        if (left < nearest - 8) {
          nearest = left;
          nearedAt = Date.now();
        }
        if (Date.now() > nearedAt + patience * 1000) throw new Error(`Still ${left} away from the goal.`);
        const wished = headingOf(at, goal) - this.#ahead;
        await this.#hold(held, keysTowards(wished));
        await this.page.waitForTimeout(120);
        const next = await this.#position();
        if (distanceBetween(at, next) > 8) this.#ahead = headingOf(at, next) - headingOfKeys(held);
        at = next;
      }
    } finally {
      await this.#hold(held, []);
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

  /** Where on the page one sees a place near the player, a little above the ground. */
  async onScreen(place: Place): Promise<Place> {
    const [frame, pose] = await this.page.evaluate(() => {
      const { frameJson, camJson } = window.__brindovaGodot!;
      return [JSON.parse(frameJson) as SceneFrame, JSON.parse(camJson) as CameraPose] as const;
    });
    const self = frame.actors.find(({ id }) => id === frame.followActor)!;
    const { x, y } = await this.#position();
    const east = (place.x - x) / UNITS_PER_METRE;
    const south = (place.y - y) / UNITS_PER_METRE;
    const { width, height } = this.page.viewportSize()!;
    const spot = { x: self.x + east, y: self.y + 0.4, z: self.z + south };
    return projectPoint(spot, pose, width, height)!;
  }

  async #hold(held: Set<string>, wanted: readonly string[]): Promise<void> {
    for (const key of [...held].filter((one) => !wanted.includes(one))) {
      held.delete(key);
      await this.page.keyboard.up(key);
    }
    // Held keys repeat: one that was pressed before there was a world to see is heard all the same.
    for (const key of wanted) {
      held.add(key);
      await this.page.keyboard.down(key);
    }
  }

  async #position(): Promise<Place> {
    const { x, y } = await this.state();
    return { x: Number(x), y: Number(y) };
  }
}

function distanceBetween(a: Place, b: Place): number {
  return Math.hypot(b.x - a.x, b.y - a.y);
}

/** Clockwise, as the world's y axis points south. */
function headingOf(from: Place, to: Place): number {
  return Math.atan2(to.y - from.y, to.x - from.x);
}

function keysTowards(angle: number): readonly string[] {
  return KEYS[((Math.round(angle / EIGHTH) % 8) + 8) % 8];
}

function headingOfKeys(held: ReadonlySet<string>): number {
  return KEYS.findIndex((keys) => keys.length === held.size && keys.every((key) => held.has(key))) * EIGHTH;
}

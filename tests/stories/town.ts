import { resolve } from "node:path";
import type { Point } from "@brindova/content/world-geography/units";
import { startServer } from "@brindova/server/serve";
import { HEAD_START } from "@brindova/server/subjects/headStart";
import { SUBJECTS } from "@brindova/server/subjects/index";
import { Visitor } from "@brindova/server/testing/visitor";
import { relocate } from "@brindova/server/world/players";
import type { PlayerRecord } from "@brindova/server/world/records";
import type { Subject } from "@brindova/server/world/subject";
import type { World } from "@brindova/server/world/World";
import type { Page } from "playwright-core";
import { expect, onTestFinished } from "vitest";
import { register, stateOf } from "./online-player";

/** A world whose newcomers have a stock of everything. Nobody has to walk far in it: that would take minutes here. */
export async function startTown(begin: Partial<PlayerRecord>, ...more: Subject[]) {
  let world: World | undefined;
  const seen: Subject = {
    newPlayer: () => begin,
    welcome: (entered) => {
      world = entered;
    },
  };
  const server = await startServer({
    port: 0,
    pages: resolve(import.meta.dirname, "../../main/dist-stories"),
    subjects: [...SUBJECTS, HEAD_START, ...more, seen],
  });
  onTestFinished(() => server.close());
  const player = (name: string) => world!.playerNamed(name)!;
  const bring = async (page: Page, name: string, place: Point, surface?: PlayerRecord["surface"]) => {
    relocate(player(name), place, surface);
    const epoch = async () => Number((await stateOf(page)).surfaceEpoch);
    await expect.poll(epoch).toBe(player(name).record.surfaceEpoch);
    await page.evaluate(
      () => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))),
    );
    // Keys and taps that use something rest for a moment in a new place.
    await page.waitForTimeout(500);
  };
  return {
    url: `${server.url}/play/`,
    player,
    world: () => world!,
    /** Somebody without a browser. */
    visitor: (name: string) => new Visitor(() => server.url).enter(name),
    crownsOf: (name: string) => player(name).record.charStats.coins,
    /** Takes somebody to a place, and waits until their page shows it. */
    bring,
    /** Uses what stands there, too. */
    async use(page: Page, name: string, place: Point, title: string, surface?: PlayerRecord["surface"]) {
      await bring(page, name, place, surface);
      await page.keyboard.press("e");
      const screen = page.getByRole("dialog", { name: title });
      await screen.waitFor();
      return screen;
    },
  };
}

export async function newcomer(page: Page, name: string): Promise<void> {
  await page.getByRole("button", { name: "Create account" }).click();
  await register(page, name);
}

/**
 * Draws the world a few times a second from now on, also after a reload. Stories about what lies over it then take half the time, because
 * software draws these pictures.
 */
export async function drawRarely(page: Page): Promise<void> {
  const slowDown = () => {
    const next = window.requestAnimationFrame.bind(window);
    window.requestAnimationFrame = (draw) => window.setTimeout(() => next(draw), 300);
  };
  await page.addInitScript(slowDown);
  await page.evaluate(slowDown);
}

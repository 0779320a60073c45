import { presetAppearance } from "@brindova/content/characters";
import type { Browser, Page } from "playwright-core";
import type { ActorRenderRecord, WorldRenderState } from "../../../main/src/engine3d/renderState";
import { FRAME, lightOf } from "./camera";

/**
 * Some places can't be filmed in a game: the local server has no way there, or moves what is in them while the page's
 * clock stands still. The game's own engine draws them all the same, on the makers' page. Its clock stands still too.
 */
export async function openMakersWorld(
  browser: Browser,
  url: string,
  hour: number,
  state: WorldRenderState,
): Promise<Page> {
  const context = await browser.newContext({ viewport: FRAME, baseURL: url });
  context.setDefaultTimeout(400_000);
  const page = await context.newPage();
  await page.addInitScript({ content: lightOf(hour) });
  await page.clock.install();
  await page.goto("/makers/#screen/world");
  await page.waitForFunction(() => window.lookout?.engine);
  await page.evaluate((state) => {
    const lookout = window.lookout!;
    lookout.update = (_time, delta) => lookout.engine.render(state, delta / 1000);
  }, state);
  await page.locator("[data-world-loading]").waitFor({ state: "detached" });
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 8000));
  return page;
}

export function person(
  name: string,
  characterId: Parameters<typeof presetAppearance>[0],
  at: { x: number; y: number },
  yaw: number,
): ActorRenderRecord {
  const appearance = presetAppearance(characterId);
  return {
    id: name,
    displayName: name,
    characterId,
    appearance,
    ...at,
    yaw,
    gait: "jog",
    stance: "stand",
    emote: "none",
    affinity: "Grove",
    facing: "north",
    moving: false,
    interacting: false,
    pose: "idle",
  };
}

/*
 * Plays in the shared world by keyboard, mouse and touch, and follows the result in
 * window.sharedWorld: the snapshot for the place, locomotion for the pose and the running, sent
 * for the commands. Every story begins with enterWorld, which returns only when the world can be
 * used. From there the tests wait for conditions in the page and not for fixed times, so a slow
 * machine only takes longer. The stories that walk check with comesToRest that letting go really
 * ends the walk.
 */
import { structureCentre } from "@brindova/content/machines";
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import type { BrowserContextOptions, Page } from "playwright-core";
import { expect, onTestFinished, test } from "vitest";
import { PHONE, useBrowser } from "./browser";

const open = useBrowser();
const SMALL = { viewport: { width: 640, height: 420 } };

interface Finger {
  id: number;
  x: number;
  y: number;
}

/** The world with a game server 150 ms away, once it is drawn. */
async function enterWorld(options: BrowserContextOptions = SMALL): Promise<Page> {
  const page = await open("/makers/#screen/shared-world", options);
  // Registered before the first wait, so the context is closed even when the world never appears.
  onTestFinished(() => page.context().close());
  await page.waitForFunction(() => window.sharedWorld?.snapshot);
  await page.locator("[data-world-loading]").waitFor({ state: "detached" });
  // Ready means that one's own figure can be projected. Before that the size is 0 or undefined,
  // and the wait goes on.
  await page.waitForFunction(() => {
    const { projectActorHeads, snapshot } = window.sharedWorld!;
    return projectActorHeads?.([snapshot!.you_id]).size;
  });
  return page;
}

const place = (page: Page) => page.evaluate(() => window.sharedWorld!.snapshot!.game.you.worldLocation!);
const south = async (page: Page) => (await place(page)).y;

test("one walks as long as the key is held, and jumps on the way", async () => {
  const page = await enterWorld();
  const before = await south(page);
  await page.keyboard.down("w");
  await page.keyboard.press("Space");
  await page.waitForFunction(() => window.sharedWorld!.locomotion!.pose === "airborne");
  // The jump must not end the walk: with the key still down, y has to grow by more than 200 from
  // where it began.
  await page.waitForFunction(
    (from) => window.sharedWorld!.snapshot!.game.you.worldLocation!.y > from + 200,
    before,
  );
  await page.keyboard.up("w");
  await comesToRest(page);
});

test("a click on the market far off leads there and opens it", async () => {
  const page = await enterWorld();
  const store = CRAFT_QUARTER_BUILDINGS.find(({ templateId }) => templateId === "MARKET_STORE")!;
  // The centre of the building becomes a point in the window. It is taken out of the map inside
  // the page, so that only a simple object has to travel to the test.
  const market = await page.evaluate(
    (middle) => window.sharedWorld!.projectWorldPoints!([middle]).get(middle.id)!,
    { id: store.id, ...structureCentre(store) },
  );
  // A point out of view could not be clicked.
  expect(market.inView).toBe(true);
  await page.mouse.click(market.x, market.y);
  await page.waitForFunction(() => window.sharedWorld!.sent.length > 0);
  const [kind, payload] = await page.evaluate(() => window.sharedWorld!.sent[0]);
  // The first command sent must already be the one for the market. Only the beginning of its
  // target's name is fixed.
  expect([kind, payload]).toEqual(["INTERACT_START", { target_id: expect.stringMatching(/^market-store:/) }]);
});

test("a finger that is held walks, a second one jumps, and a flick runs on until the next tap", async () => {
  const page = await enterWorld(PHONE);
  // Playwright's touchscreen can only tap, so a finger that stays or moves is sent through
  // Chromium's own protocol.
  const touch = await page.context().newCDPSession(page);
  let clock = Date.now() / 1000;
  /**
   * The first finger has the id 0. An end names the fingers that leave. Each step comes 40 ms after the last, also on a
   * machine that takes its time to hear of it.
   */
  const fingers = (type: "touchStart" | "touchMove" | "touchEnd", ...touchPoints: Finger[]) => {
    // This clock counts in seconds, so 0.04 is 40 ms.
    clock += 0.04;
    return touch.send("Input.dispatchTouchEvent", { type, touchPoints, timestamp: clock });
  };
  const ahead = { id: 0, x: 195, y: 250 };
  const aside = { id: 1, x: 320, y: 600 };
  const before = await south(page);
  await fingers("touchStart", ahead);
  await page.waitForFunction(
    (from) => window.sharedWorld!.snapshot!.game.you.worldLocation!.y > from + 60,
    before,
  );
  // The start of the second finger lists the first one too, as it is still held.
  await fingers("touchStart", ahead, aside);
  await fingers("touchEnd", aside);
  await page.waitForFunction(() => window.sharedWorld!.locomotion!.pose === "airborne");
  await fingers("touchEnd");
  await comesToRest(page);

  await fingers("touchStart", { id: 0, x: 195, y: 500 });
  // 60 pixels in 40 ms make 1500 pixels a second, which the page is to take for a flick and not
  // for a held finger.
  await fingers("touchMove", { id: 0, x: 195, y: 440 });
  await fingers("touchEnd");
  await page.waitForFunction(() => window.sharedWorld!.locomotion!.sprintActive);
  await page.touchscreen.tap(195, 500);
  await page.waitForFunction(() => !window.sharedWorld!.locomotion!.autoRunActive);
});

/** Landing and the last step take longer on a slow machine; who goes on walking never passes this. */
async function comesToRest(page: Page): Promise<void> {
  // NaN equals nothing, not even itself, so the first look can never report rest. Readings of 300,
  // 340 and 340 end the wait at the third.
  let last = Number.NaN;
  await expect
    .poll(
      async () => {
        const before = last;
        last = await south(page);
        return last === before;
      },
      { interval: 500 },
    )
    .toBe(true);
}

/*
 * Walks through the world map of the sample twice, with keyboard and mouse on a wide screen and
 * with touch on a phone. Zooming leaves no text to read, so it is measured by the span that the
 * running game reports. Other steps wait for the headings and tiles that the map shows as ordinary
 * elements.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { expectAccessible, PHONE, useBrowser } from "./browser";
import { sampleIsReady } from "./sample-driver";

const open = useBrowser();

/**
 * Reads the state afresh at each call. A larger span means that more of the world is in sight, so
 * zooming out raises it and zooming in lowers it.
 */
const spanX = (page: Page) =>
  page.evaluate(() => JSON.parse(window.__brindovaGodot!.worldMapJson).spanX as number);

test("from the small map to the whole world, to a region, to a tile, and back to the beach", async () => {
  const page = await open("/play/#sample", { viewport: { width: 800, height: 600 } });
  await sampleIsReady(page);
  await page.getByRole("button", { name: /Mini-map: / }).click();
  const map = page.getByRole("dialog", { name: "Brindova World Map" });
  await map.getByText("Radiroziz Evez · Current Region").waitFor();
  await expectAccessible(page);

  await page.keyboard.press("w");
  await map.getByRole("heading", { name: "World Map" }).waitFor();
  // Open sea in the middle of the world is nearest to some region.
  await page.mouse.click(400, 300);
  await map.getByRole("heading", { name: /Lv \d+\+$/ }).waitFor();

  const before = await spanX(page);
  // Builds the event by hand, since code and key must disagree as they do on other layouts.
  // Whoever handles it has to go by the key: Digit6 says nothing of a minus.
  const press = (code: string, key: string) =>
    page.evaluate((init) => document.body.dispatchEvent(new KeyboardEvent("keydown", init)), {
      code,
      key,
      bubbles: true,
    });
  // On a French keyboard.
  await press("Digit6", "-");
  await expect.poll(() => spanX(page)).toBeGreaterThan(before);
  // On a Swiss one.
  const wide = await spanX(page);
  await press("Digit1", "+");
  await expect.poll(() => spanX(page)).toBeLessThan(wide);

  await page.mouse.move(300, 300);
  await page.mouse.down();
  // Four steps give the page real movement between press and release, which sets a drag apart from
  // a click.
  await page.mouse.move(380, 330, { steps: 4 });
  await page.mouse.up();
  expect(await map.locator("[data-tile-id]").count(), "a drag presses nothing").toBe(0);

  await map.getByRole("button", { name: "Find Resource" }).click();
  await map.getByLabel("Tile ID").fill("0-5");
  await page.keyboard.press("Enter");
  await map.getByText("Enter a tile ID within the World Map.").waitFor();
  // The same field takes a proper ID with blanks around it, right after "0-5" was turned down with
  // a message.
  await map.getByLabel("Tile ID").fill(" 34-39 ");
  await page.keyboard.press("Enter");
  await map.locator('[data-tile-id="34-39"]').waitFor();

  await page.keyboard.press("m");
  await map.waitFor({ state: "detached" });
  await page.context().close();
});

test("on a phone two fingers zoom the map, and what one looks for is not covered", async () => {
  const page = await open("/play/#sample", PHONE);
  await sampleIsReady(page);
  await page.getByRole("button", { name: /Mini-map: / }).tap();
  // Waits until the map reports a span, so that the comparison below starts from a real number.
  await expect.poll(() => spanX(page)).toBeGreaterThan(0);
  const before = await spanX(page);
  // Playwright's own touchscreen taps with one finger, so two of them are sent through the
  // browser's debugging protocol.
  const fingers = await page.context().newCDPSession(page);
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", apart?: number) =>
    fingers.send("Input.dispatchTouchEvent", {
      type,
      touchPoints: apart ? [195 - apart, 195 + apart].map((x, id) => ({ x, y: 500, id })) : [],
    });
  await touch("touchStart", 40);
  await touch("touchMove", 60);
  await touch("touchMove", 80);
  await touch("touchEnd");
  // The fingers end twice as far apart as they began. If the span follows them it falls to about
  // half, and the limit of 0.7 leaves room for rounding and delay.
  await expect.poll(() => spanX(page)).toBeLessThan(before * 0.7);

  const map = page.getByRole("dialog", { name: "Brindova World Map" });
  await map.getByRole("button", { name: "Find Resource" }).tap();
  const tools = map.getByRole("region", { name: "Atlas Tools" });
  await tools.getByLabel("Find a resource").selectOption({ label: "Aether Wakeglass · Lv 45" });
  await map.getByRole("heading", { name: /^Pale Shoals/ }).waitFor();
  // Counted once the heading of the region has come, because count does not wait.
  expect(await tools.count(), "what was found lies free").toBe(0);

  // The cards of the regions lie close together here: each stands for its own, also at its edge.
  await page.keyboard.press("w");
  await map.getByRole("heading", { name: "World Map" }).waitFor();
  // A fixed point on the phone's screen, so another viewport or another layout of the cards would
  // need a new one.
  await page.touchscreen.tap(92, 331);
  await map.getByRole("heading", { name: /^Wind-cut Cliffs/ }).waitFor();
  await page.context().close();
});

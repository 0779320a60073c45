import { writeFileSync } from "node:fs";
import { join, resolve } from "node:path";
import { startServer } from "@brindova/server/serve";
import { createCanvas, loadImage } from "@napi-rs/canvas";
import { chromium, type Page } from "playwright-core";
import { findBrowser } from "../run/prepare.mjs";

/** Photographs the shore at dawn for the title screen. Build the pages first. */

const SIZE = { width: 1376, height: 768 };
/** The haze at the horizon stays out of the picture. */
const SKY = 170;
const HOUR = "6.4";
/** How far the camera is turned along the shore and tilted up, in pixels of a drag. */
const TURN = { x: -430, y: 85 };
const TARGET = resolve(import.meta.dirname, "../../main/public/site/title-world-cover.webp");

/** Gives the renderer the hour, and its best light. It runs in the page, so it is kept as text. */
const ASK_FOR_LIGHT = `
  let Engine;
  Object.defineProperty(window, "Engine", {
    configurable: true,
    get: () => Engine,
    set(Plain) {
      Engine = class extends Plain {
        constructor(config) {
          super({ ...config, args: [...config.args, "--hour", "${HOUR}", "--fine"] });
        }
      };
    },
  });`;

async function photograph(page: Page): Promise<Buffer> {
  await page.locator("#island-state").waitFor({ state: "attached" });
  await page.locator("[data-world-loading]").waitFor({ state: "detached", timeout: 120_000 });
  await page.addStyleTag({ content: ".practice > :not(.practice-world) { display: none !important }" });
  const [x, y] = [SIZE.width / 2, SIZE.height / 2];
  await page.mouse.move(x, y);
  await page.mouse.down({ button: "right" });
  await page.mouse.move(x + TURN.x, y - TURN.y, { steps: 12 });
  await page.mouse.up({ button: "right" });
  await page.mouse.wheel(0, 240);
  await page.waitForTimeout(4000);
  return page.screenshot({ clip: { x: 0, y: SKY, ...SIZE } });
}

const server = await startServer({ port: 0 });
const browser = await chromium.launch({
  executablePath: findBrowser(),
  args: ["--use-angle=swiftshader", "--enable-unsafe-swiftshader", "--ignore-gpu-blocklist"],
});
try {
  const page = await browser.newPage({ viewport: { ...SIZE, height: SIZE.height + SKY } });
  await page.addInitScript({ content: ASK_FOR_LIGHT });
  await page.goto(join(server.url, "play/#sample").replace(":/", "://"));
  const photo = await loadImage(await photograph(page));
  const canvas = createCanvas(SIZE.width, SIZE.height);
  canvas.getContext("2d").drawImage(photo, 0, 0);
  writeFileSync(TARGET, canvas.toBuffer("image/webp", 82));
} finally {
  await browser.close();
  await server.close();
}

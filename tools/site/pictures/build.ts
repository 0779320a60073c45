/*
 * Turns three SVG strings into image files under the site's public folder, one after another in a
 * single headless browser. Each string is shown on a page of its own, captured as a screenshot,
 * then scaled on a canvas and encoded.
 */
import { writeFileSync } from "node:fs";
import { resolve } from "node:path";
import { createCanvas, loadImage } from "@napi-rs/canvas";
import { chromium } from "playwright-core";
import { findBrowser } from "../../run/prepare.mjs";
import { homestead } from "./homestead";
import { makers } from "./makers";
import { observatory } from "./observatory";

/** Draws the site's illustrations. The browser draws them: it knows all of SVG. */

const SITE = resolve(import.meta.dirname, "../../../main/public/site");

const browser = await chromium.launch({ executablePath: findBrowser() });
try {
  // Width and height repeat the size of the drawing's viewBox; another ratio would crop it or
  // leave a blank strip.
  await draw("observatory", observatory(), 1536, 1024, 640);
  await draw("makers", makers(), 1024, 1024, 560);
  await draw("social", homestead(), 1200, 630);
} finally {
  await browser.close();
}

/** With a smaller copy of this width for narrow screens. Other sites want a JPEG. */
async function draw(name: string, svg: string, width: number, height: number, smallWidth?: number) {
  const page = await browser.newPage({ viewport: { width, height } });
  // Without these styles the body's default margin would shift the drawing inside the screenshot.
  await page.setContent(`<style>body{margin:0} svg{display:block}</style>${svg}`);
  const picture = await loadImage(await page.screenshot());
  await page.close();
  const sized = (wide: number) => {
    // The height follows the ratio: 1536 by 1024 at a width of 640 gives 426.67, rounded to 427.
    const canvas = createCanvas(wide, Math.round((height * wide) / width));
    canvas.getContext("2d").drawImage(picture, 0, 0, canvas.width, canvas.height);
    return canvas;
  };
  if (!smallWidth) {
    writeFileSync(`${SITE}/${name}.jpg`, sized(width).toBuffer("image/jpeg", 84));
    return;
  }
  writeFileSync(`${SITE}/${name}.webp`, sized(width).toBuffer("image/webp", 80));
  writeFileSync(`${SITE}/${name}-small.webp`, sized(smallWidth).toBuffer("image/webp", 78));
}

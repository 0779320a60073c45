/*
 * Bundles the renderer's drawing code, loads it into a browser page and has it draw each building
 * template, then saves the pictures as small WebP files. The bundle stays in memory and reaches
 * the page as a script.
 */
import { mkdirSync, writeFileSync } from "node:fs";
import { join, resolve } from "node:path";
import { BUILDING_TEMPLATES } from "@brindova/content/game/templates";
import { createCanvas, loadImage } from "@napi-rs/canvas";
import { chromium } from "playwright-core";
import { build } from "vite";
import { findBrowser } from "../run/prepare.mjs";

/** Draws each building's picture for the lists in which one chooses it: `npx tsx tools/chart/buildings.ts`. */

const RENDERER = resolve(import.meta.dirname, "../../standins/renderer/src/pictures/BuildingPicture.ts");
const FOLDER = resolve(import.meta.dirname, "../../main/public/game/buildings");
/** Drawn twice as large, for smooth edges. In pixels. */
const SIZE = 112;

/**
 * build may return one result or a list of them; flat makes a list of both. The name "pictures"
 * becomes the global through which the page is called below.
 */
const [bundle] = [
  await build({
    configFile: false,
    logLevel: "warn",
    publicDir: false,
    build: { write: false, lib: { entry: RENDERER, formats: ["iife"], name: "pictures" } },
  }),
].flat();
if (!("output" in bundle)) throw new Error("The renderer's drawing was not bundled.");

/**
 * The flags select software rendering, so no graphics card is needed.
 */
const browser = await chromium.launch({
  executablePath: findBrowser(),
  args: ["--use-angle=swiftshader", "--enable-unsafe-swiftshader", "--ignore-gpu-blocklist"],
});
try {
  const page = await browser.newPage();
  await page.addScriptTag({ content: bundle.output[0].code });
  mkdirSync(FOLDER, { recursive: true });
  for (const templateId of Object.keys(BUILDING_TEMPLATES)) {
    // JSON.stringify quotes the id for use in the script text. The picture is asked for at 224
    // pixels and halved when drawn.
    const call = `pictures.drawBuilding(${JSON.stringify(templateId)}, ${2 * SIZE})`;
    const drawn = await page.evaluate<string | undefined>(call);
    if (!drawn) {
      console.log(`${templateId} has no shape.`);
      continue;
    }
    const canvas = createCanvas(SIZE, SIZE);
    canvas.getContext("2d").drawImage(await loadImage(drawn), 0, 0, SIZE, SIZE);
    writeFileSync(join(FOLDER, `${templateId}.webp`), canvas.toBuffer("image/webp", 84));
  }
} finally {
  // Runs after an error too, so that no browser process stays behind.
  await browser.close();
}

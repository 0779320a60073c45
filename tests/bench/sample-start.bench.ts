/*
 * Starts a server and a browser, clicks the sample's button on the play page and notes when each
 * expected step has come. Every time is read from the page's own clock and counted from just
 * before the click, so the figures grow from step to step and are not the lengths of the steps.
 */
import { startServer } from "@brindova/server/serve";
import { chromium } from "playwright-core";
import { findBrowser } from "../../tools/run/prepare.mjs";
import type { Benchmark } from "./measure";

/** In the order in which they come; each is there once its test holds. */
const STEPS = {
  "the sample's code": () => document.getElementById("island-state") !== null,
  "the renderer's files": () =>
    (performance.getEntriesByType("resource") as PerformanceResourceTiming[]).some(
      ({ name, responseEnd }) => name.includes("index.pck") && responseEnd > 0,
    ),
  "the first ground": () => (window.__brindovaGodot?.terrainSeq ?? 0) > 0,
  "the first picture": () => window.__brindovaGodotReady === true,
  "the beach": () => document.querySelector("[data-world-loading]") === null,
};

export default {
  title: "From the click on “Try the sample” to the beach, drawn without a graphics card",
  async run() {
    // Port 0 lets the system pick a free one, so the address has to be taken from `server.url`.
    const server = await startServer({ port: 0 });
    const browser = await chromium.launch({
      executablePath: findBrowser(),
      args: ["--use-angle=swiftshader", "--enable-unsafe-swiftshader", "--ignore-gpu-blocklist"],
    });
    try {
      const page = await browser.newPage({ baseURL: server.url, viewport: { width: 480, height: 300 } });
      await page.goto("/play/");
      const button = page.getByRole("button", { name: "Try the sample" });
      await button.waitFor();
      // This clock starts anew with each document, so the difference below holds only while the
      // click stays on the same page.
      const clickedAt = await page.evaluate(() => performance.now());
      await button.click();
      const figures = [];
      // The waits follow one another: a step that is there before the one ahead of it is still
      // noted after it.
      for (const [label, isThere] of Object.entries(STEPS)) {
        await page.waitForFunction(isThere);
        const value = (await page.evaluate(() => performance.now())) - clickedAt;
        figures.push({ label, value, unit: "ms" as const });
      }
      return figures;
    } finally {
      await browser.close();
      await server.close();
    }
  },
} satisfies Benchmark;

/*
 * Builds the site, registers a player in Chromium, walks for ten seconds and reports how often
 * React drew its components. A script put into the page stands in for the React developer tools
 * hook and keeps its counts in window.renders. Counts from before the walk are subtracted from
 * those after it, so loading and signing up do not weigh in.
 */
import { execFileSync } from "node:child_process";
import { join, resolve } from "node:path";
import { startServer } from "@brindova/server/serve";
import { chromium } from "playwright-core";
import { findBrowser } from "../../tools/run/prepare.mjs";
import type { Benchmark, Figure } from "./measure";

const ROOT = resolve(import.meta.dirname, "../..");
const WALK_MS = 10_000;
declare global {
  interface Window {
    /**
     * Holds, for each component name, the highest count a single instance has reached, not the sum
     * over instances. Ten buttons drawn once each give 1.
     */
    renders: Record<string, number>;
  }
}

/** React calls this hook after every change of the page. It counts how often each single button or panel was drawn. */
const COUNT_RENDERS = `
  window.renders = {};
  const counts = new WeakMap();
  const visit = (fiber, before) => {
    if (typeof fiber.type === "function" && fiber.flags & 1) {
      const count = (counts.get(fiber) ?? counts.get(before) ?? 0) + 1;
      counts.set(fiber, count);
      if (before) counts.set(before, count);
      const name = fiber.type.name || "nameless";
      window.renders[name] = Math.max(window.renders[name] ?? 0, count);
    }
    if (before && fiber.child === before.child) return;
    for (let child = fiber.child; child; child = child.sibling) visit(child, child.alternate);
  };
  window.__REACT_DEVTOOLS_GLOBAL_HOOK__ = {
    renderers: new Map(),
    supportsFiber: true,
    inject: () => 1,
    onCommitFiberRoot: (_, root) => visit(root.current, root.current.alternate),
    onCommitFiberUnmount() {},
  };
`;

export default {
  title: "How often components are drawn in ten seconds of walking",
  async run(): Promise<Figure[]> {
    const vite = join(ROOT, "node_modules/vite/bin/vite.js");
    // Keeps this build apart from main/dist. The server below must be given the same folder.
    const env = { ...process.env, BRINDOVA_OUT: "dist-bench" };
    // Unminified, or the components would have no names.
    execFileSync(process.execPath, [vite, "build", "main", "--minify", "false", "--logLevel", "error"], {
      cwd: ROOT,
      env,
    });
    const server = await startServer({ port: 0, pages: join(ROOT, "main/dist-bench") });
    const browser = await chromium.launch({
      executablePath: findBrowser(),
      args: ["--use-angle=swiftshader", "--enable-unsafe-swiftshader", "--ignore-gpu-blocklist"],
    });
    try {
      const page = await browser.newPage({ baseURL: server.url, viewport: { width: 480, height: 300 } });
      // Must come before goto: React looks for the hook while it loads and would not report to one
      // added later.
      await page.addInitScript(COUNT_RENDERS);
      await page.goto("/play/#register");
      await page.getByLabel("Username").fill("walker");
      await page.getByLabel("Password").fill("a long enough password");
      await page.getByRole("button", { name: "Create account" }).click();
      // The element only has to exist with its data-x attribute; it need not be visible.
      await page.locator("#harbour-state[data-x]").waitFor({ state: "attached" });
      // Whatever is still being drawn after joining falls into these two seconds, before the first
      // count is taken.
      await page.waitForTimeout(2000);
      const before = await page.evaluate(() => ({ ...window.renders }));
      await page.keyboard.down("w");
      await page.waitForTimeout(WALK_MS);
      const after = await page.evaluate(() => window.renders);
      // A component at 40 before and 150 after was drawn 110 times. One that first appeared during
      // the walk counts from 0.
      const times = Object.entries(after).map(([name, count]) => ({
        name,
        count: count - (before[name] ?? 0),
      }));
      const [busiest] = times.sort((a, b) => b.count - a.count);
      // The server speaks ten times a second: nothing that is drawn by React has more to say.
      const atMost = 130;
      // Five draws or fewer in the whole walk do not count as following the game.
      const often = times.filter(({ count }) => count > 5).length;
      return [
        { label: `the busiest, ${busiest.name}`, value: busiest.count, unit: "", atMost },
        { label: "kinds of components that follow the game", value: often, unit: "" },
      ];
    } finally {
      await browser.close();
      await server.close();
    }
  },
} satisfies Benchmark;

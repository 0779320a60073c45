import { execFileSync } from "node:child_process";
import { join, resolve } from "node:path";
import { startServer } from "@brindova/server/serve";
import { type Browser, chromium } from "playwright-core";
import { findBrowser } from "../../tools/run/prepare.mjs";
import type { Benchmark } from "./measure";

const ROOT = resolve(import.meta.dirname, "../..");
const ROUNDS = 3;
const TYPING_MS = 6000;
const LINE = { offline: false, latency: 100, downloadThroughput: 4e6, uploadThroughput: 4e6 };

/** A browser that saves data fetches the world only once somebody is signed in. */
const SAVES_DATA = `Object.defineProperty(navigator, "connection", { value: { saveData: true } });`;

export default {
  title: "From the click on “Create account” to the world, on a line of 100 ms and 4 MB/s",
  async run() {
    const env = { ...process.env, BRINDOVA_OUT: "dist-bench" };
    const vite = join(ROOT, "node_modules/vite/bin/vite.js");
    execFileSync(process.execPath, [vite, "build", "main", "--logLevel", "error"], { cwd: ROOT, env });
    const server = await startServer({ port: 0, pages: join(ROOT, "main/dist-bench") });
    const browser = await chromium.launch({
      executablePath: findBrowser(),
      args: ["--use-angle=swiftshader", "--enable-unsafe-swiftshader", "--ignore-gpu-blocklist"],
    });
    try {
      const late: number[] = [];
      const ahead: number[] = [];
      // In turns, so that a busy moment of the machine meets both.
      for (let round = 0; round < ROUNDS; round++) {
        late.push(await secondsToWorld(browser, server.url, `late_${round}`, SAVES_DATA));
        ahead.push(await secondsToWorld(browser, server.url, `ahead_${round}`));
      }
      return [
        { label: "fetched after the click", value: Math.min(...late), unit: "s" },
        { label: "fetched while somebody types", value: Math.min(...ahead), unit: "s" },
        {
          label: "share of the time",
          value: Math.min(...ahead) / Math.min(...late),
          unit: "×",
          atMost: 0.85,
        },
      ];
    } finally {
      await browser.close();
      await server.close();
    }
  },
} satisfies Benchmark;

async function secondsToWorld(browser: Browser, baseURL: string, name: string, script = ""): Promise<number> {
  const context = await browser.newContext({ baseURL, viewport: { width: 480, height: 300 } });
  const page = await context.newPage();
  page.setDefaultTimeout(120_000);
  await page.addInitScript(script);
  const tools = await context.newCDPSession(page);
  await tools.send("Network.emulateNetworkConditions", LINE);
  await page.goto("/play/#register");
  await page.getByLabel("Username").fill(name);
  await page.getByLabel("Password").fill("a long enough password");
  await page.waitForTimeout(TYPING_MS);
  const start = performance.now();
  await page.getByRole("button", { name: "Create account" }).click();
  await page.locator("[data-world-loading]").waitFor();
  await page.locator("[data-world-loading]").waitFor({ state: "detached" });
  const seconds = (performance.now() - start) / 1000;
  await context.close();
  return seconds;
}

import type { Browser } from "playwright-core";
import { openGame } from "./game";
import type { Benchmark } from "./measure";

const ROUNDS = 3;
const TYPING_MS = 6000;
const LINE = { offline: false, latency: 100, downloadThroughput: 4e6, uploadThroughput: 4e6 };

/** A browser that saves data fetches the world only once somebody is signed in. */
const SAVES_DATA = `Object.defineProperty(navigator, "connection", { value: { saveData: true } });`;

export default {
  title: "From the click on “Create account” to the world, on a line of 100 ms and 4 MB/s",
  async run() {
    const { url, browser, close } = await openGame();
    try {
      const late: number[] = [];
      const ahead: number[] = [];
      // In turns, so that a busy moment of the machine meets both.
      for (let round = 0; round < ROUNDS; round++) {
        late.push(await secondsToWorld(browser, url, `late_${round}`, SAVES_DATA));
        ahead.push(await secondsToWorld(browser, url, `ahead_${round}`));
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
      await close();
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

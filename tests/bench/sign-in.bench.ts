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
      const late: Arrival[] = [];
      const ahead: Arrival[] = [];
      // In turns, so that a busy moment of the machine meets both.
      for (let round = 0; round < ROUNDS; round++) {
        late.push(await arrive(browser, url, `late_${round}`, SAVES_DATA));
        ahead.push(await arrive(browser, url, `ahead_${round}`));
      }
      const least = (arrivals: readonly Arrival[], figure: keyof Arrival) =>
        Math.min(...arrivals.map((arrival) => arrival[figure]));
      return [
        { label: "fetched after the click", value: least(late, "seconds"), unit: "s" },
        { label: "fetched while somebody types", value: least(ahead, "seconds"), unit: "s" },
        // How long the 3D world takes to start depends on the machine, and what is still to be fetched does not.
        {
          label: "share that is still to be fetched after the click",
          value: least(ahead, "bytes") / least(late, "bytes"),
          unit: "×",
          atMost: 0.5,
        },
      ];
    } finally {
      await close();
    }
  },
} satisfies Benchmark;

/** What came after the click, until the world was there. */
interface Arrival {
  seconds: number;
  bytes: number;
}

async function arrive(browser: Browser, baseURL: string, name: string, script = ""): Promise<Arrival> {
  const context = await browser.newContext({ baseURL, viewport: { width: 480, height: 300 } });
  const page = await context.newPage();
  page.setDefaultTimeout(120_000);
  await page.addInitScript(script);
  const tools = await context.newCDPSession(page);
  await tools.send("Network.enable");
  await tools.send("Network.emulateNetworkConditions", LINE);
  let bytes = 0;
  tools.on("Network.dataReceived", ({ encodedDataLength }) => {
    bytes += encodedDataLength;
  });
  await page.goto("/play/#register");
  await page.getByLabel("Username").fill(name);
  await page.getByLabel("Password").fill("a long enough password");
  await page.waitForTimeout(TYPING_MS);
  const start = performance.now();
  const before = bytes;
  await page.getByRole("button", { name: "Create account" }).click();
  await page.locator("[data-world-loading]").waitFor();
  await page.locator("[data-world-loading]").waitFor({ state: "detached" });
  const seconds = (performance.now() - start) / 1000;
  await context.close();
  return { seconds, bytes: bytes - before };
}

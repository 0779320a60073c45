/*
 * Measures how old the snapshots are that a throttled page takes over. The page notes the time of
 * each answer through a wrapped `WebSocket.send`, while a second visitor in this process notes
 * when it first sees each snapshot, and the sequence number joins the two. Both sides use
 * `Date.now()`, because `performance.now()` counts from a different start in each of them.
 */
import { Visitor } from "@brindova/server/testing/visitor";
import { openGame } from "./game";
import type { Benchmark, Figure } from "./measure";

const SLOWDOWN = 20;
const START_MS = 15_000;
const PLAY_MS = 40_000;

declare global {
  interface Window {
    /** When the page took over which snapshot. */
    takenOver: [seq: number, at: number][];
  }
}

/** The page answers each snapshot as soon as it shows it. */
const WATCH_ANSWERS = `
  window.takenOver = [];
  const { send } = WebSocket.prototype;
  WebSocket.prototype.send = function (text) {
    const { type, snapshot_seq } = JSON.parse(text);
    if (type === "ack") window.takenOver.push([snapshot_seq, Date.now()]);
    return send.call(this, text);
  };
`;

export default {
  title: `How far a page that is slowed down ${SLOWDOWN} times falls behind the shared world in ${PLAY_MS / 1000} seconds`,
  async run(): Promise<Figure[]> {
    const { url, browser, close } = await openGame();
    try {
      const page = await browser.newPage({ baseURL: url, viewport: { width: 480, height: 300 } });
      page.setDefaultTimeout(120_000);
      // Has to be added before `goto`, so that `send` is already wrapped when the page's own
      // scripts run.
      await page.addInitScript(WATCH_ANSWERS);
      await page.goto("/play/#register");
      await page.getByLabel("Username").fill("dawdler");
      await page.getByLabel("Password").fill("a long enough password");
      await page.getByRole("button", { name: "Create account" }).click();
      await page.locator("[data-world-loading]").waitFor({ state: "detached" });

      // Somebody with a quick machine tells when the world was where.
      const friend = await new Visitor(() => url).enter("friend");
      const sentAt = new Map<number, number>();
      // Only the first sighting of a number counts. A snapshot that is replaced between two looks
      // never gets into `sentAt`, and the filter below drops it.
      const watch = setInterval(() => {
        const seq = friend.now.snapshot_seq;
        if (!sentAt.has(seq)) sentAt.set(seq, Date.now());
      }, 10);
      // Shaders and the first maps are prepared once, and belong to the start.
      await pause(START_MS);
      const tools = await page.context().newCDPSession(page);
      await tools.send("Emulation.setCPUThrottlingRate", { rate: SLOWDOWN });
      const start = Date.now();
      await pause(PLAY_MS);
      const end = Date.now();
      clearInterval(watch);
      // Back to full speed before the list is fetched from the page.
      await tools.send("Emulation.setCPUThrottlingRate", { rate: 1 });
      const takenOver = await page.evaluate(() => window.takenOver);
      // Leaves out the first second after the slowdown begins, and answers to snapshots that the
      // friend was never seen with.
      const shown = takenOver.filter(([seq, at]) => at > start + 1000 && at < end && sentAt.has(seq));
      // Seen by the friend at 5000 and answered by the page at 5800 gives an age of 0.8 s. Sorted,
      // so that the median and the 90 % mark can be read by index.
      const ages = shown.map(([seq, at]) => (at - sentAt.get(seq)!) / 1000).sort((a, b) => a - b);
      // `slice(1)` shifts the list by one, so `shown[index]` is the answer before: times of 100,
      // 400 and 900 give gaps of 0.3 and 0.5 s.
      const gaps = shown.slice(1).map(([, at], index) => (at - shown[index][1]) / 1000);
      return [
        { label: "age of what it shows, as a rule", value: ages[ages.length >> 1], unit: "s", atMost: 2 },
        { label: "nine times of ten", value: ages[Math.floor(ages.length * 0.9)], unit: "s" },
        { label: "longest time without anything new", value: Math.max(...gaps), unit: "s" },
      ];
    } finally {
      await close();
    }
  },
} satisfies Benchmark;

function pause(ms: number): Promise<void> {
  return new Promise((done) => setTimeout(done, ms));
}

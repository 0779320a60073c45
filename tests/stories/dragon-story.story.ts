/*
 * Lives through one dragon's story on a server of its own, from accepting it in the Quest Journal
 * to concluding it there. Between the two, a CoastPlayer walks to the ridge with the keys and taps
 * the dragon where the camera shows it. The meeting has to come first, since the journal's last
 * choices follow from it.
 */
import { join } from "node:path";
import { dragonTerritoryAnchor } from "@brindova/content/dragon-roaming";
import { dragonById } from "@brindova/content/dragons/roster";
import { type RunningServer, startServer } from "@brindova/server/serve";
import { SUBJECTS } from "@brindova/server/subjects/index";
import type { Subject } from "@brindova/server/world/subject";
import { afterAll, beforeAll, test } from "vitest";
import { DESKTOP, useBrowser } from "./browser";
import { CoastPlayer } from "./coast-player";
import { register } from "./online-player";

const open = useBrowser();
const PAGES = join(import.meta.dirname, "../../main/dist-stories");
const DRAGON = dragonById("brinecrest-bluff")!;
const RIDGE = dragonTerritoryAnchor(DRAGON);

/** Newcomers arrive below the ridge: from the shore it is minutes away. */
const ARRIVAL: Subject = {
  // Sets a newcomer 480 units from the ridge along x. The walk below ends within 150, so some 330
  // are left to go.
  welcome: (_world, { record }) => {
    record.position = { x: RIDGE.x - 480, y: RIDGE.y };
  },
};

let server: RunningServer;
beforeAll(async () => {
  // Port 0 lets the system choose a free port, which is why the test reads the address from the
  // server.
  server = await startServer({ port: 0, pages: PAGES, subjects: [...SUBJECTS, ARRIVAL] });
});
afterAll(() => server.close());

/** Taps the dragon, which may be on its way, until it answers. */
async function greet(player: CoastPlayer, answer: RegExp): Promise<void> {
  const words = player.page.getByText(answer).first();
  for (let tries = 0; tries < 40; tries++) {
    // Asked anew at each try because the dragon moves. While it is behind the player there is
    // nothing to click, and the try only waits.
    const body = await player.dragonOnScreen(DRAGON.id);
    if (body) await player.page.mouse.click(body.x, body.y);
    // A wait that runs out becomes false, so the next tap can follow. Forty tries of 1.5 seconds
    // give the dragon at least a minute.
    const isHeard = await words.waitFor({ timeout: 1500 }).then(
      () => true,
      () => false,
    );
    if (isHeard) return;
  }
  throw new Error(`The dragon never said ${answer}.`);
}

test("the story of a dragon can be lived from its first line to its conclusion", async () => {
  const page = await open(`${server.url}/play/#register`, {
    ...DESKTOP,
    viewport: { width: 800, height: 560 },
  });
  await register(page, "tessa");
  const journal = page.getByRole("dialog", { name: "Quest Journal" });
  await page.getByRole("button", { name: "Quest Journal", exact: true }).waitFor();
  await page.keyboard.press("j");
  await journal.getByRole("button", { name: /The High-Water Bearing/ }).click();
  await journal.getByRole("button", { name: "Accept without guidance" }).click();
  await journal.getByText("Ask for a hint").click();
  await journal.getByLabel("Ask about this step").fill("Where can I find it?");
  await journal.getByRole("button", { name: "Ask", exact: true }).click();
  await journal.getByText(/^Search Driftline Bluff Ridge/).waitFor();
  await journal.getByRole("button", { name: "Follow this story" }).click();
  // The dragon may come to stand behind it.
  await page.getByRole("button", { name: "Close tip" }).click();

  const player = new CoastPlayer(page);
  await player.walkTo(RIDGE, 150);
  await greet(player, /You have met/);
  // Waits for other words than the first greeting did, so an answer still on the page cannot end
  // it early.
  await greet(player, /It lets you stay/);

  await page.getByRole("button", { name: "Quest Journal", exact: true }).click();
  await journal.getByRole("button", { name: /Leave the summit undisturbed/ }).click();
  await journal.getByRole("button", { name: "Confirm" }).click();
  await journal.getByRole("button", { name: "Conclude story" }).click();
  await journal.getByText("You have a bearing that no tide reaches.").waitFor();
});

import { join } from "node:path";
import { dragonTerritoryAnchor } from "@brindova/content/dragon-roaming";
import { dragonById } from "@brindova/content/dragons/roster";
import { type RunningServer, startServer } from "@brindova/server/serve";
import { SUBJECTS } from "@brindova/server/subjects/index";
import type { Subject } from "@brindova/server/subjects/subject";
import type { Page } from "playwright-core";
import { afterAll, beforeAll, test } from "vitest";
import { DESKTOP, useBrowser } from "./browser";
import { CoastPlayer } from "./coast-player";
import { register } from "./online-player";

const open = useBrowser();
const PAGES = join(import.meta.dirname, "../../main/dist-stories");
const RIDGE = dragonTerritoryAnchor(dragonById("brinecrest-bluff")!);

/** Newcomers arrive below the ridge: from the shore it is minutes away. */
const ARRIVAL: Subject = {
  welcome: (_world, { record }) => {
    record.position = { x: RIDGE.x - 480, y: RIDGE.y };
  },
};

let server: RunningServer;
beforeAll(async () => {
  server = await startServer({ port: 0, pages: PAGES, subjects: [...SUBJECTS, ARRIVAL] });
});
afterAll(() => server.close());

/** Taps up the middle of the view, where the walker looks, until the dragon answers. */
async function greet(page: Page, answer: RegExp): Promise<void> {
  const { width, height } = page.viewportSize()!;
  const words = page.getByText(answer).first();
  for (let tries = 0; tries < 60; tries++) {
    const share = 0.62 - 0.04 * (tries % 12);
    await page.mouse.click(width / 2, height * share);
    const isHeard = await words.waitFor({ timeout: 1200 }).then(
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
  await page.keyboard.press("j");
  await journal.getByRole("button", { name: /The High-Water Bearing/ }).click();
  await journal.getByRole("button", { name: "Accept without guidance" }).click();
  await journal.getByText("Ask for a hint").click();
  await journal.getByLabel("Ask about this step").fill("Where can I find it?");
  await journal.getByRole("button", { name: "Ask", exact: true }).click();
  await journal.getByText(/^Search Driftline Bluff Ridge/).waitFor();
  await journal.getByRole("button", { name: "Follow this story" }).click();

  await new CoastPlayer(page).walkTo(RIDGE, 150);
  await greet(page, /You have met/);
  await greet(page, /It lets you stay/);

  await page.getByRole("button", { name: "Quest Journal", exact: true }).click();
  await journal.getByRole("button", { name: /Leave the summit undisturbed/ }).click();
  await journal.getByRole("button", { name: "Conclude story" }).click();
  await journal.getByText("You have a bearing that no tide reaches.").waitFor();
});

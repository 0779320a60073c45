/*
 * Plays one quest from start to finish: accepted in the journal, looked up on the map, followed to
 * the shore, recorded there and decided, then found again after a reload. The journal and map
 * locators are made once and reused, because a Playwright locator looks for its element anew at
 * each use and so survives closed dialogs and the reload. Map and journal take turns on the
 * screen, hence the many openings in between.
 */
import { findShorelineViewPoint } from "@brindova/rules/shoreline";
import { test } from "vitest";
import { DESKTOP, expectAccessible, useBrowser } from "./browser";
import { CoastPlayer } from "./coast-player";
import { arrive, register, stateOf } from "./online-player";

const open = useBrowser();

test("an account keeps its stories: accepted, followed to the shore, decided, and there after a reload", async () => {
  const page = await open("/play/#register", { ...DESKTOP, viewport: { width: 800, height: 560 } });
  await register(page, "tessa");
  await page.getByRole("button", { name: "Quest Journal", exact: true }).waitFor();
  await page.keyboard.press("j");
  const journal = page.getByRole("dialog", { name: "Quest Journal" });
  await journal.getByRole("button", { name: /A light to steer by/ }).click();
  await journal.getByRole("button", { name: "Accept without guidance" }).click();
  await journal.getByText("Ask for a hint").click();
  await journal.getByLabel("Ask about this step").fill("Where?");
  await journal.getByRole("button", { name: "Ask", exact: true }).click();
  await expectAccessible(page);
  await journal.getByRole("button", { name: "Show place on map" }).click();
  const map = page.getByRole("dialog", { name: "Brindova World Map" });
  await map.getByRole("button", { name: "Find Resource" }).click();
  // Leaves the finder set before the map is closed. Showing the quest's place afterwards must not
  // clear it: the mini-map still has to say Finding, which a trial click checks without pressing.
  await map.getByLabel("Find a resource").selectOption("source:marsh-timber");
  await page.keyboard.press("Escape");
  await page.getByRole("button", { name: "Quest Journal", exact: true }).click();
  await journal.getByRole("button", { name: "Show place on map" }).click();
  await map.waitFor();
  await page.keyboard.press("Escape");
  // Who looks at a place goes on looking for something else.
  await page.getByRole("button", { name: /Mini-map: .+ Finding / }).click({ trial: true });
  await page.getByRole("button", { name: "Quest Journal", exact: true }).click();
  await journal.getByRole("button", { name: "Follow this story" }).click();

  const { x, y } = await stateOf(page);
  // The page hands out its state as strings, hence Number. The view point is worked out from where
  // the player stands now, so the position is read just before the walk.
  const shore = findShorelineViewPoint({ x: Number(x), y: Number(y) })!;
  await new CoastPlayer(page).walkTo(shore, 40);
  await page.getByRole("button", { name: "Quest Journal", exact: true }).click();
  await journal.getByRole("button", { name: "Record this view" }).click();
  // Takes the first choice on offer, whatever it says, so the story does not depend on the wording
  // of the choices.
  await journal.getByRole("group").getByRole("button").first().click();
  await journal.getByRole("button", { name: "Confirm" }).click();
  await journal.getByRole("button", { name: "Conclude story" }).click();
  await journal.getByText("Your story is recorded.").waitFor();

  await page.reload();
  // The journal is opened only once the player is connected again and the world has loaded.
  await arrive(page);
  await page.getByRole("button", { name: "Quest Journal", exact: true }).click();
  await journal.getByRole("button", { name: "Completed", exact: true }).click();
  await journal.getByRole("button", { name: /A light to steer by/ }).waitFor();
  await page.context().close();
});

/*
 * Plays two browser stories on a town started with ISLAND_START: claiming and building on a plot,
 * then sailing to a cove and surveying there. Both work the page through its buttons and pointer,
 * and take the player's record straight from the running town. The page shows when a step is done,
 * while the record proves that the server holds the result.
 */
import { HARBOUR_SHORE_LANDINGS } from "@brindova/content/shore-landings";
import { setLegacyResourceCounts } from "@brindova/rules/inventory/counts";
import { createStarterBag } from "@brindova/rules/inventory/normalize";
import { ISLAND_START } from "@brindova/server/subjects/formation/start";
import { expect, test } from "vitest";
import { useBrowser } from "./browser";
import { newcomer, startTown } from "./town";

const open = useBrowser();

test("on the home islands one claims a plot and builds on the painted chart", async () => {
  const bag = setLegacyResourceCounts(createStarterBag(), { Vurozore: 12 });
  const town = await startTown({ bag }, ISLAND_START);
  const page = await open(town.url, { viewport: { width: 1000, height: 640 } });
  await newcomer(page, "ada_isle");
  const { record } = town.player("ada_isle");
  // Read before the claim, because the check further down compares it with the room that
  // record.island holds afterwards.
  const { room } = record.island!;
  const chart = page.locator(`.atlas-overlay canvas[data-home-ids="${record.homeId}"]`);
  await chart.waitFor();

  const press = (name: string) => page.getByRole("button", { name, exact: true }).click();
  await press("Build");
  await press("Release empty plot");
  await press("Claim in Coastal Meadow");
  await page.getByRole("heading", { name: "Claimed plot" }).waitFor();
  expect(record.island?.room).not.toBe(room);

  await press("Fit Grove heart");
  await page.getByText("Grove heart fitted.").waitFor();
  await press("Choose Mailbox");
  await page.mouse.click(300, 370);
  // The click lands on a canvas, which has no element to wait for. A column other than "0" shows
  // that the place was taken up, so Confirm is not pressed too early.
  await expect.poll(() => page.getByLabel("Column").inputValue()).not.toBe("0");
  await press("Confirm");
  await page.locator('.atlas-overlay canvas[data-structure-count="1"]').waitFor();
  expect(record.island?.structures).toMatchObject([{ templateId: "MAILBOX" }]);
});

test("the islands sail to a cove that was found on the chart, and a survey there brings a Stamp", async () => {
  const town = await startTown({}, ISLAND_START);
  const page = await open(town.url, { viewport: { width: 1000, height: 640 } });
  await newcomer(page, "ben_isle");
  const { record } = town.player("ben_isle");
  await page.locator(`.atlas-overlay canvas[data-home-ids="${record.homeId}"]`).waitFor();

  await page.mouse.move(500, 320);
  const cove = page.getByRole("button", { name: "Mark Driftline Meadow Cove" });
  // Zooms by 200 a turn and gives the chart 300 ms to redraw before looking again. Nothing but the
  // test's own timeout ends the loop if the cove does not appear.
  while (!(await cove.isVisible())) {
    await page.mouse.wheel(0, 200);
    await page.waitForTimeout(300);
  }
  await cove.click();
  await page.getByText("Autopilot · ").waitFor();
  // Measured once the autopilot text is there. The press starts 80 pixels below the top of the
  // cove's button and is held until "Navigate here" shows, because that offer comes from a long
  // press.
  const { x, y } = (await cove.boundingBox())!;
  await page.mouse.move(x, y + 80);
  await page.mouse.down();
  const sail = page.getByRole("button", { name: "Navigate here" });
  await sail.waitFor();
  await page.mouse.up();
  await sail.click();
  await page.getByText("Moored at Driftline Meadow Cove.").waitFor();

  const { sea, shoreDock } = record.island!;
  const cairn = HARBOUR_SHORE_LANDINGS[0].nodes.find(({ kind }) => kind === "survey")!;
  const { clearing } = shoreDock!;
  // The offsets add up from the islands to the clearing to the node: with sea.x 1000, clearing.x
  // 200 and dx 30 the survey lies at x 1230.
  const survey = { x: sea.x + clearing.x + cairn.dx, y: sea.y + clearing.y + cairn.dy };
  await town.bring(page, "ben_isle", survey);
  await page.keyboard.press("e");
  await expect.poll(() => record.stamps).toBe(1);
});

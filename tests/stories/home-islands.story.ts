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
  await expect.poll(() => page.getByLabel("Column").inputValue()).not.toBe("0");
  await press("Confirm");
  await page.locator('.atlas-overlay canvas[data-structure-count="1"]').waitFor();
  expect(record.island?.structures).toMatchObject([{ templateId: "MAILBOX" }]);
});

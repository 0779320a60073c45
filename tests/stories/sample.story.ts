import { expect, test } from "vitest";
import { expectAccessible, useBrowser } from "./browser";
import { carried, gather, islandState, playerPosition, sampleIsReady } from "./sample-driver";

const open = useBrowser();

test("a stranger walks on the beach one click after the title screen, and fells wood", async () => {
  const page = await open("/play/", { viewport: { width: 800, height: 600 } });
  await page.getByRole("button", { name: "Try the sample" }).click();
  await sampleIsReady(page);
  await expectAccessible(page);

  const start = await playerPosition(page);
  const camera = () => page.evaluate(() => JSON.parse(window.__brindovaGodot!.camJson).pz as number);
  const seenFrom = await camera();
  await page.keyboard.down("w");
  await page.waitForFunction(
    (y) => Number(document.getElementById("island-state")?.dataset.y) > y + 100,
    start.y,
  );
  await page.keyboard.up("w");
  expect(await camera(), "the picture goes along").toBeGreaterThan(seenFrom + 3);

  await gather(page, "Vurozore");
  expect(await carried(page, "Vurozore")).toBeGreaterThan(0);
  await page.getByRole("button", { name: "Collect & Equip" }).click();
  await expect.poll(async () => (await islandState(page)).equippedPack).toBe("DRIFTWOOD_POUCH");
  await page.context().close();
});

/*
 * Plays the sample in a real browser through three stories: first steps with gathering, a house
 * built and slept in, and a labyrinth entered and left again. Each test opens a page of its own,
 * waits for sampleIsReady before it presses anything, and closes the page's context as its last
 * step. Input goes through keys, mouse and named buttons, while results come back through the
 * driver's helpers, which take the page as their first argument.
 */
import { nearestSeaCave } from "@brindova/content/sea-caves/entrances";
import { freeGroundBeside } from "@brindova/rules/game/freeGround";
import { expect, test } from "vitest";
import { expectAccessible, useBrowser } from "./browser";
import {
  carried,
  gather,
  inRoomOnScreen,
  islandState,
  playerPosition,
  sampleIsReady,
  walkTo,
} from "./sample-driver";

const open = useBrowser();

test("a stranger walks on the beach one click after the title screen, and fells wood", async () => {
  const page = await open("/play/", { viewport: { width: 800, height: 600 } });
  await page.getByRole("button", { name: "Try the sample" }).click();
  await sampleIsReady(page);
  await expectAccessible(page);

  const start = await playerPosition(page);
  // The position is parsed afresh on each call, so the same function gives the value before the
  // walk and after it.
  const camera = () => page.evaluate(() => JSON.parse(window.__brindovaGodot!.camJson).pz as number);
  const seenFrom = await camera();
  await page.keyboard.down("w");
  // The key stays down until y has grown by more than 100: from 500, the wait ends above 600. A
  // missing element gives NaN, which is greater than nothing, so the wait goes on.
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

  await page.goBack();
  await page.goBack();
  // Listening starts before the reload, because Playwright dismisses a dialog by itself when
  // nobody listens for it.
  const question = page.waitForEvent("dialog");
  // Not awaited: the page stands still while the dialog is open, so this call could not return
  // before the next line answers it.
  void page.evaluate(() => location.reload());
  await (await question).dismiss();
  await page.getByRole("button", { name: "Stay here" }).click();
  expect(await carried(page, "Vurozore"), "neither Back nor Reload takes it unasked").toBeGreaterThan(0);
  await page.context().close();
});

test("from nothing to a house of one's own, and a night in its bed", async () => {
  const page = await open("/play/#sample", { viewport: { width: 800, height: 600 } });
  await sampleIsReady(page);
  await gather(page, "Vurozore");
  // Until then the card with the pouch lies over the ground before the player, and over what grows there.
  await page.getByRole("button", { name: "Collect & Equip" }).click();
  // The count is read again before each round, so it does not matter how much one gathering
  // yields. The loop may end above 18.
  while ((await carried(page, "Vurozore")) < 18) await gather(page, "Vurozore");
  while ((await carried(page, "Shorestone")) < 12) await gather(page, "Shorestone");

  await page.getByRole("button", { name: "Build", exact: true }).click();
  await page.getByRole("button", { name: /House/ }).first().click();
  await page.getByRole("button", { name: "Place", exact: true }).click();
  // A slow page builds slowly: it may take as long as the story.
  await page.getByText(/^House complete/).waitFor({ timeout: 0 });

  const { homeX, homeY } = await islandState(page);
  await walkTo(page, { x: Number(homeX), y: Number(homeY) }, 40);
  await page.keyboard.press("e");
  await expect.poll(async () => (await islandState(page)).surface).toBe("cabin");
  // A point in the room is turned into a point in the window, which is what the mouse needs.
  const bed = await inRoomOnScreen(page, { x: 48, y: 48 });
  await page.mouse.click(bed!.x, bed!.y);
  await page.getByText(/^Slept on your bed/).waitFor();
  // The state holds text, hence "true" in quotes. Other fields are ignored by toMatchObject.
  expect(await islandState(page)).toMatchObject({ wellRested: "true", sanctuary: "true" });
  await page.context().close();
});

test("a sea cave leads into a labyrinth, and its stairs lead out again", async () => {
  const page = await open("/play/#sample", { viewport: { width: 800, height: 600 } });
  await sampleIsReady(page);
  // Chosen from where the player first stands. The same cave later supplies the names to look for
  // and the spot where one must come out.
  const cave = nearestSeaCave(await playerPosition(page))!;
  // E uses what is nearest, and glass lies beside the mouth.
  await walkTo(page, cave, 28);
  await page.keyboard.press("e");
  const bar = page.getByRole("region", { name: "Labyrinth objective and actions" });
  await bar.getByText(cave.name).waitFor();
  await expectAccessible(page);
  await bar.getByRole("button", { name: "Chalk" }).click();
  await bar.getByTitle("Chalk (C) · 1/24").waitFor();
  await page.getByRole("button", { name: /Labyrinth Mini-map/ }).click();
  await page.getByRole("dialog", { name: `${cave.name} Fog-of-War Chart` }).waitFor();
  await expectAccessible(page);
  await page.keyboard.press("m");
  // Detached means gone from the page and not just hidden, so the next key is pressed without the
  // map.
  await page.getByRole("dialog").waitFor({ state: "detached" });
  // Leaving takes two presses: this one brings the question, the later one answers it.
  await page.keyboard.press("e");
  await page.getByText(/^Leave without the strongbox/).waitFor();
  // Sooner, the key is still meant for something else.
  await page.waitForTimeout(2500);
  await page.keyboard.press("e");
  await page.getByText(`Stepped back outside ${cave.name}.`).waitFor();
  // The comparison is exact: the stairs must lead to the very point that the rules compute for
  // this cave.
  expect(await playerPosition(page)).toEqual(freeGroundBeside([], cave));
  await page.context().close();
});

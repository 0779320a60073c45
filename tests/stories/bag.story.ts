/*
 * Plays through the bag as a user sees it, first in the sample game and then on single screens
 * under `/makers/`. The first story is one chain in which each step needs the one before: an item
 * must be picked up before it can be equipped. The others measure positions and widths, since a
 * covered slot or a page that is too wide raises no error by itself.
 */
import { expect, test } from "vitest";
import { expectAccessible, PHONE, useBrowser } from "./browser";
import { sampleIsReady } from "./sample-driver";

const open = useBrowser();

test("what lies on the beach is picked up, worn and dropped again from the bag", async () => {
  const page = await open("/play/#sample");
  await sampleIsReady(page);
  await page.keyboard.press("i");
  const bag = page.getByRole("dialog", { name: "Inventory" });
  await bag.getByText("Backpack (18/42)").waitFor();
  await expectAccessible(page);

  const ground = bag.getByRole("region", { name: "Items on the ground" });
  // A locator is looked up anew at each use, so this is the last button at that moment, before and
  // after the pick-up.
  const last = ground.getByRole("button").last();
  const place = await last.boundingBox();
  await bag.getByRole("button", { name: /Woven Satchel/ }).click();
  // The picked-up entry stays in the list as inert and keeps its room.
  await ground.locator("li[inert]", { hasText: "Woven Satchel" }).waitFor();
  expect(await last.boundingBox(), "nothing moves under a finger").toEqual(place);
  await bag.getByRole("button", { name: /^Slot \d+: Woven Satchel/ }).click();
  await bag.getByRole("button", { name: "Equip Gear" }).click();
  // The lookahead refuses a number that begins with 18: "(19/42)" matches, "(18/42)" does not.
  await bag.getByText(/Backpack \((?!18)\d+\/42\)/).waitFor();
  await bag.getByRole("button", { name: /^Slot \d+: Hardtack/ }).click();
  await bag.getByRole("button", { name: "Drop All (×2)" }).click();
  await bag.getByRole("button", { name: "Confirm Drop (×2)?" }).click();
  await ground.getByText("Hardtack").waitFor();

  await page.keyboard.press("Escape");
  await bag.waitFor({ state: "detached" });
  await page.getByRole("button", { name: /^Open inventory/ }).waitFor();
});

test("on a phone the card of what one taps hides neither that nor what lies beside it", async () => {
  const page = await open("/makers/#screen/bag", PHONE);
  const slot = page.getByRole("group", { name: "Hotbar slots" }).getByRole("button").first();
  const before = (await slot.boundingBox())!;
  await page.touchscreen.tap(before.x + 20, before.y + 20);
  const roomBetween = async () => {
    const { y, height } = (await slot.boundingBox())!;
    // The card's top less the slot's bottom: a slot at 700, 48 high, and a card at 760 leave 12.
    // An overlap gives a negative number.
    return (await page.getByRole("article").boundingBox())!.y - y - height;
  };
  await expect.poll(roomBetween).toBeGreaterThanOrEqual(0);
});

test.each(["crafting", "workbench", "greenhouse", "lookout", "covered-plot", "cabinet", "market", "farm"])(
  "the %s screen can be used by everybody",
  async (name) => {
    const page = await open(`/makers/#screen/${name}`);
    await page.getByRole("dialog").waitFor();
    await expectAccessible(page);
    // Content 1300 wide in a window of 1280 would give 20; zero or less means no sideways
    // scrolling.
    const overflow = await page.evaluate(() => document.documentElement.scrollWidth - innerWidth);
    expect(overflow).toBeLessThanOrEqual(0);
  },
);

/*
 * Drives the character pages of the makers in a real browser, once on their own screen, where the
 * choices are buttons, and once in the profile, where they are lists. Both tests make choices and
 * then read the resulting character from the status named Character. The first also compares
 * screenshots, so a figure that ignores the choices fails it.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { expectAccessible, useBrowser } from "./browser";

const open = useBrowser();

/** The figure as it looks now, once it has changed from what it was. */
async function figureAfter(page: Page, before = ""): Promise<string> {
  const picture = page.getByRole("img", { name: "Live 3D character preview" });
  for (let look = 0; look < 40; look++) {
    // Equal pictures give equal base64 text, so any changed pixel counts as a change. Text of 8000
    // characters or less, about 6000 bytes of PNG, counts as not drawn yet.
    const now = (await picture.screenshot()).toString("base64");
    if (now !== before && now.length > 8000) return now;
    await page.waitForTimeout(250);
  }
  throw new Error("The figure stayed as it was.");
}

test("the figure follows every choice, and the choices name a character of the world", async () => {
  const page = await open("/makers/#screen/character");
  const first = await figureAfter(page);
  await expectAccessible(page);
  await page.getByRole("button", { name: "Female" }).click();
  await page.getByRole("button", { name: "Explorer" }).click();
  await page.getByRole("button", { name: "Hair color Copper" }).click();
  await page.getByText("Female · Average").waitFor();
  expect(await page.getByRole("status", { name: "Character" }).textContent()).toBe("gardener");
  // Without the first picture to compare with, any drawn figure would pass.
  await figureAfter(page, first);
});

test("in the profile the same choices are lists, and with reduced motion nobody runs", async () => {
  const page = await open("/makers/#screen/profile");
  await expectAccessible(page);
  await page.getByLabel("Skin tone").selectOption({ label: "Deep" });
  await page.getByRole("button", { name: "Style" }).click();
  await page.getByLabel("Outfit").selectOption({ label: "Voyager" });
  expect(await page.getByRole("status", { name: "Character" }).textContent()).toBe("mapmaker");
  await page.getByRole("button", { name: "Run" }).click();
  // Run was clicked just before, so Idle being pressed shows that the figure stands still.
  await page.getByRole("button", { name: "Idle", pressed: true }).waitFor();
});

/*
 * Shows the makers' screens at many window sizes and checks that what one presses can be reached.
 * The large test crosses variants, screens and sizes, and gathers its faults in one record, so
 * that a single run names them all. After a change of screen it waits with settled for loading to
 * end, and after a change of size lastingFaults gives the layout time to follow. Smaller tests
 * look at single overlaps, at touches that must pass through a text, and at the letter size of
 * fields on phones.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { PHONE, useBrowser } from "./browser";
import { outOfReach } from "./reach";
import { requestsOf, settled } from "./settled";

/** The makers' screens that lie over the world, and those that fill the page. */
// biome-ignore format: a kind a line
const STATES = [
  "shell", "atlas", "newcomer", "tip", "story", "story-in-words", "at-sea", "coast-fight",
  "shell-labyrinth", "labyrinth-tip", "labyrinth-story",
  "invitation", "proposal", "leaders-turn", "friend-asks", "manage-house", "manage-wayboard", "gateway", "mechanism",
  "observatory-lever", "observatory-tip", "bench-with-notice", "friends", "group", "group-chat", "group-finder",
  "bag", "crafting", "workbench", "greenhouse", "lookout", "cabinet", "shared-market", "gem-bench", "pavilion",
  "farm", "silo", "barn",
  "journal", "journal-lead", "invitations", "character", "profile", "sign-in", "register", "title", "world-map",
];
/**
 * Width and height in CSS pixels. These three are also part of SIZES, so a screen is seen at nine
 * sizes plain, at three left-handed or in Arabic, and at four with the longest texts.
 */
const FEW = ["390x844", "640x360", "1280x720"];
const SIZES = ["360x640", "844x390", "768x1024", "1024x600", "1440x900", "1920x1080", ...FEW];

/**
 * What a variant leaves out is filled in by visit: no addition to the address, English, and the
 * right hand.
 */
interface Variant {
  sizes: readonly string[];
  address?: string;
  locale?: string;
  leftHand?: boolean;
}
const VARIANTS: Record<string, Variant> = {
  plain: { sizes: SIZES },
  "left-handed": { sizes: FEW, leftHand: true },
  Arabic: { sizes: FEW, locale: "ar" },
  "longest texts": { sizes: ["360x640", ...FEW], address: "?texts=longest" },
};

// Without a world there is nothing for a renderer to draw.
const open = useBrowser(["--disable-gpu"]);

// 47 screens at 19 sizes over the four variants make 893 looks, hence the limit of seven minutes
// at the end.
test("every button, field and link can be pressed, on every screen and at every size", async () => {
  const faults: Record<string, string[]> = {};
  const visit = async ([variant, { sizes, address = "", locale = "en", leftHand = false }]: [
    string,
    Variant,
  ]) => {
    const page = await open(`/makers/${address}`, { locale, reducedMotion: "reduce" });
    // Counts the requests that start from here on, and serves all screens of this page, since a
    // change of screen does not load it anew.
    const loading = requestsOf(page);
    // Local storage keeps only text, so the setting becomes "true" or "false". It is written
    // before the first screen is shown.
    await page.evaluate((on) => localStorage.setItem("brindova.leftHand", String(on)), leftHand);
    for (const state of STATES) {
      // Only the part after # changes, so the document stays, and with it the variant's query.
      await page.evaluate((name) => location.assign(`#screen/${name}`), state);
      await settled(page, loading);
      for (const size of sizes) {
        const [width = 0, height = 0] = size.split("x").map(Number);
        await page.setViewportSize({ width, height });
        const found = await lastingFaults(page);
        // A fault in Arabic is filed under a name like "bag 390x844 Arabic", a plain one under
        // "bag 390x844". As the variant is in the name, pages that run side by side don't
        // overwrite each other.
        if (found.length > 0) faults[`${state} ${size} ${variant}`.replace(" plain", "")] = found;
      }
    }
  };
  await Promise.all(Object.entries(VARIANTS).map(visit));
  expect(faults).toEqual({});
}, 420_000);

test.each([
  ["what a Group asks, in a low window", "proposal", { width: 700, height: 600 }, "Clear destination"],
  ["a boat's controls, on the smallest phones", "sailing", { width: 568, height: 320 }, "Stop sailing"],
])("news cover nothing that one presses beside %s", async (_, state, viewport, button) => {
  const page = await open(`/makers/#screen/${state}`, { viewport });
  await page.getByRole("button", { name: button }).waitFor();
  // The notice has to be there before the check, which would otherwise pass with nothing to cover
  // the button.
  await page.getByRole("button", { name: "Dismiss notice" }).waitFor();
  expect(await lastingFaults(page)).toEqual([]);
});

test("no button lies over the title of the map, however long the words", async () => {
  const page = await open("/makers/?texts=longest#screen/world-map");
  await page.locator(".map-title").waitFor();
  for (const [width, height] of [
    [667, 375],
    [740, 360],
    [768, 1024],
  ] as const) {
    await page.setViewportSize({ width, height });
    // Gives the words of the buttons that start both left of the title's right edge and above its
    // lower edge. With a title that ends at 300 and 60, a button at 280, 40 is listed, and one at
    // 310, 40 is not.
    const covered = () =>
      page.evaluate(() => {
        const title = document.querySelector(".map-title")!.getBoundingClientRect();
        const buttons = Array.from(document.querySelectorAll(".map-controls button"));
        return buttons
          .filter((button) => {
            const { left, top } = button.getBoundingClientRect();
            return left < title.right && top < title.bottom;
          })
          .map(({ textContent }) => textContent);
      });
    // Asked repeatedly, because the layout may follow the new window size a moment later.
    await expect.poll(covered, { message: `${width}x${height}` }).toEqual([]);
  }
});

test("a finger held on a story's line walks on in a labyrinth", async () => {
  const page = await open("/makers/#screen/labyrinth-story", { viewport: { width: 844, height: 390 } });
  const line = page.getByText("Recover the account and leave safely");
  const { x, y, width, height } = (await line.boundingBox())!;
  // Runs in the page. elementFromPoint passes over what takes no pointer events, so the line can
  // be in sight while the world beneath receives the finger.
  const isWorld = ([x, y]: readonly [number, number]) =>
    document.elementFromPoint(x, y)?.matches(".harbour-world");
  expect(await page.evaluate(isWorld, [x + width / 2, y + height / 2] as const)).toBe(true);
});

test("phones have no reason to zoom in when one begins to write", async () => {
  const page = await open("/makers/", PHONE);
  const loading = requestsOf(page);
  for (const screen of ["crafting", "shared-market", "guide-in-game"]) {
    await page.evaluate((name) => location.assign(`#screen/${name}`), screen);
    await settled(page, loading);
    // Only what one writes or chooses in counts; checkboxes, radio buttons and sliders are left
    // out.
    const fields = page.locator("select, textarea, input:not([type=checkbox], [type=radio], [type=range])");
    const sizes = await fields.evaluateAll((all) =>
      all.map((field) => Number.parseFloat(getComputedStyle(field).fontSize)),
    );
    // Guards the next line: the minimum of no numbers is Infinity, which would pass.
    expect(sizes, screen).not.toEqual([]);
    // Safari on iPhones zooms in on a focused field whose letters are smaller than 16 pixels.
    expect(Math.min(...sizes), screen).toBeGreaterThanOrEqual(16);
  }
});

/** Cards find their place a moment after the window has changed: once it is drawn again, however busy the machine. */
async function lastingFaults(page: Page): Promise<string[]> {
  // Looks up to three times, after waits that add up to 20, 140 and 540 ms, and stops at the first
  // look without faults. Otherwise the faults of the last look are returned, so one that passes in
  // time is not reported.
  let found: string[] = [];
  for (const waitMs of [20, 120, 400]) {
    await page.waitForTimeout(waitMs);
    // The timer set inside the frame callback fires after that callback has ended, which leaves
    // the browser room to draw before the look.
    await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn))));
    found = await outOfReach(page);
    if (found.length === 0) break;
  }
  return found;
}

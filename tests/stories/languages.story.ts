import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { type LanguageTexts, LOCALE_LOADERS } from "../../main/src/i18n/loader";
import { ENGLISH, textsOf } from "../../tools/i18n/texts";
import { useBrowser } from "./browser";
import { requestsOf, settled } from "./settled";

/** Long words, marks above and below, letters without capitals, full-width signs, and a page that runs from the right. */
const LOCALES = ["de", "uk", "bn", "ja", "ar"] as const;
/** The makers' screens with most of the game's texts, and without a world behind them. */
const SCREENS = [
  ...["title", "sign-in", "register", "recover", "bag", "crafting", "cabinet", "market", "shared-market"],
  ...["farm", "journal", "journal-lead", "profile", "character", "greenhouse"],
];
const WIDTHS = [360, 1280];

const open = useBrowser();

/** English texts that read otherwise in a language, wherever they stand. */
function foreignTexts(own: LanguageTexts): string[] {
  const english = textsOf(ENGLISH);
  const translated = textsOf(own);
  const kept = new Set(
    [...english].filter(([id, text]) => translated.get(id) === text).map(([, text]) => text),
  );
  return [...english.values()].flatMap((text) => {
    const isWord = typeof text === "string" && /\p{L}{3}/u.test(text) && !text.includes("{{");
    return isWord && !kept.has(text) ? [text] : [];
  });
}

/** What a reader would stumble over on the screen: texts in English, and such as are cut off or leave their box. */
function faultsOn(page: Page, english: readonly string[]): Promise<string[]> {
  return page.evaluate((texts) => {
    const known = new Set(texts);
    const faults = new Set<string>();
    const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    for (let node = walker.nextNode(); node; node = walker.nextNode()) {
      const box = node.parentElement;
      const text = node.textContent?.trim() ?? "";
      if (!box || !text || !box.checkVisibility() || box.closest("script, style, select, .visually-hidden"))
        continue;
      if (known.has(text)) faults.add(`English: ${text}`);
      const range = document.createRange();
      range.selectNodeContents(node);
      const { left, right, width } = range.getBoundingClientRect();
      const leaves = (bounds: DOMRect | undefined) =>
        bounds !== undefined && bounds.width > 2 && (left < bounds.left - 2 || right > bounds.right + 2);
      const isInline = getComputedStyle(box).display === "inline";
      const isScrolled = getComputedStyle(box).overflowX === "auto";
      const isCut = !isInline && !isScrolled && leaves(box.getBoundingClientRect());
      const holder = box.closest("button, a, h1, h2, h3, li, p, label, td, th, div");
      const isOut = width > 0 && leaves(holder?.getBoundingClientRect());
      if (isCut || isOut) faults.add(`Too wide: ${text}`);
    }
    return [...faults];
  }, english);
}

test.each(LOCALES)("%s fits its screens, and leaves nothing in English", async (locale) => {
  const english = foreignTexts(await LOCALE_LOADERS[locale]());
  const page = await open("/makers/", { locale, viewport: { width: 360, height: 800 } });
  const loading = requestsOf(page);
  const faults: Record<string, string[]> = {};
  for (const screen of SCREENS) {
    await page.goto(`/makers/?${screen}#screen/${screen}`);
    await page.locator(`html[lang="${locale}"]`).waitFor({ state: "attached" });
    // The dictionary arrives after the first drawing.
    await settled(page, loading);
    for (const width of WIDTHS) {
      await page.setViewportSize({ width, height: 800 });
      const found = await faultsOn(page, english);
      if (found.length > 0) faults[`${screen} at ${width}`] = found;
    }
  }
  expect(faults).toEqual({});
});

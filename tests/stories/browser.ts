import { readFileSync } from "node:fs";
import { createRequire } from "node:module";
import { type Browser, type BrowserContextOptions, chromium, type Locator, type Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, expect, inject } from "vitest";
import { findBrowser } from "../../tools/run/prepare.mjs";

const AXE = readFileSync(createRequire(import.meta.url).resolve("axe-core/axe.min.js"), "utf8");

export const DESKTOP: BrowserContextOptions = { viewport: { width: 1280, height: 800 } };
export const PHONE: BrowserContextOptions = {
  viewport: { width: 390, height: 844 },
  hasTouch: true,
  isMobile: true,
};

/** One browser for all stories of a file. Call it at the top of the file; it opens pages of the running game. */
export function useBrowser(
  flags: readonly string[] = [],
): (path: string, options?: BrowserContextOptions) => Promise<Page> {
  let browser: Browser;
  let faults: Error[] = [];
  beforeAll(async () => {
    browser = await chromium.launch({
      executablePath: findBrowser(),
      args: ["--use-angle=swiftshader", "--enable-unsafe-swiftshader", "--ignore-gpu-blocklist", ...flags],
    });
  });
  // A world that goes on in a forgotten page would slow down the next story.
  afterEach(() => Promise.all(browser.contexts().map((context) => context.close())));
  afterEach(() => {
    const found = faults;
    faults = [];
    expect(found).toEqual([]);
  });
  afterAll(() => browser.close());
  return async (path, options = DESKTOP) => {
    const context = await browser.newContext({ baseURL: inject("gameUrl"), ...options });
    // Software draws these pictures, and on a busy machine slowly.
    context.setDefaultTimeout(60_000);
    const page = await context.newPage();
    page.on("pageerror", (fault) => faults.push(fault));
    await page.goto(path);
    return page;
  };
}

/** As a page gets it that was busy meanwhile: letter after letter, with nothing else between them. */
export function typeAtOnce(field: Locator, text: string): Promise<void> {
  return field.evaluate((element, letters) => {
    (element as HTMLElement).focus();
    for (const letter of letters) document.execCommand("insertText", false, letter);
  }, text);
}

/** Fails with the names of the broken accessibility rules and the elements that break them. */
export async function expectAccessible(page: Page): Promise<void> {
  // Not as a script of the page: those must come from its own server.
  await page.evaluate(AXE);
  const broken = await page.evaluate(async () => {
    // A button that is enabled meanwhile would be on its way from one colour to another, and news still fade in.
    const atOnce = new CSSStyleSheet();
    atOnce.replaceSync("*, ::before, ::after { animation: none !important; transition: none !important }");
    document.adoptedStyleSheets.push(atOnce);
    const axe = (globalThis as unknown as { axe: { run(): Promise<{ violations: AxeViolation[] }> } }).axe;
    interface AxeViolation {
      id: string;
      help: string;
      nodes: { html: string }[];
    }
    const { violations } = await axe.run();
    document.adoptedStyleSheets.pop();
    return violations.map(
      (rule) => `${rule.id}: ${rule.help}\n  ${rule.nodes.map((node) => node.html).join("\n  ")}`,
    );
  });
  expect(broken).toEqual([]);
}

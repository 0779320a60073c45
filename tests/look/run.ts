/*
 * Serves the page from its own Vite configuration on a free port, reads the names of the screens
 * from the links in its navigation, and saves one PNG for each screen and width. Browser and
 * server serve both widths, while each width has a context of its own.
 */
import { mkdirSync } from "node:fs";
import { join } from "node:path";
import { chromium } from "playwright-core";
import { createServer } from "vite";
import { findBrowser } from "../../tools/run/prepare.mjs";

/** Takes pictures of the makers' screens in one language, on a phone and on a desk. */
const [locale, folder = `/tmp/look-${locale}`, ...wanted] = process.argv.slice(2);
if (!locale) {
  console.error("Name a language, for example: npm run i18n:look -- de /tmp/de title market");
  process.exit(1);
}
mkdirSync(folder, { recursive: true });

const server = await createServer({
  configFile: join(import.meta.dirname, "../../main/vite.config.ts"),
  server: { port: 0, hmr: false, watch: null },
  logLevel: "silent",
});
await server.listen();
const address = `${server.resolvedUrls?.local[0]}makers/`;
const browser = await chromium.launch({ executablePath: findBrowser(), args: ["--use-angle=swiftshader"] });

for (const width of [360, 1280]) {
  const context = await browser.newContext({ viewport: { width, height: 800 }, locale });
  const page = await context.newPage();
  await page.goto(address);
  const links = page.locator("nav a[href^='#screen/']");
  await links.first().waitFor();
  // Without names all screens are taken; otherwise a name must equal the link's text exactly.
  const screens = (await links.allTextContents()).filter(
    (name) => wanted.length === 0 || wanted.includes(name),
  );
  for (const screen of screens) {
    // The query differs from screen to screen to force a full load. A change of the hash alone
    // would keep the old page.
    await page.goto(`${address}?${screen}#screen/${screen}`);
    // Dictionary and pictures arrive after the first drawing.
    await page.waitForTimeout(1500);
    await page.screenshot({ path: join(folder, `${screen}-${width}.png`) });
  }
  await context.close();
}
await browser.close();
await server.close();
console.log(folder);

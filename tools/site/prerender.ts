import { mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { join, resolve } from "node:path";
import { createServer } from "vite";

/**
 * Completes the built pages: those that are rendered ahead, and the articles, which run no script at all.
 * `BRINDOVA_RELEASE` may name the record of the Android release that is current; the front page then shows it at once.
 */

const MAIN = resolve(import.meta.dirname, "../../main");
const DIST = join(MAIN, process.env.BRINDOVA_OUT ?? "dist");

const vite = await createServer({
  configFile: join(MAIN, "vite.config.ts"),
  mode: "production",
  appType: "custom",
  logLevel: "warn",
  server: { middlewareMode: true, hmr: false, ws: false, watch: null },
  optimizeDeps: { noDiscovery: true },
});
try {
  const site = (await vite.ssrLoadModule(
    "/site/prerendered.tsx",
  )) as typeof import("../../main/site/prerendered");
  change("index.html", (document) => site.fillLanding(document, currentRelease()));
  change("docs/index.html", (document) => site.fillGuide(document));
  change("privacy/index.html", (document) => site.fillLegal(document, "privacy"));
  change("delete-account/index.html", (document) => site.fillLegal(document, "delete-account"));
  for (const [path, document] of site.articles(read("privacy/index.html"))) {
    write(path.endsWith("/") ? `${path}index.html` : path, document);
  }
  write("sitemap.xml", site.sitemap());
  write("robots.txt", site.robots());
} finally {
  await vite.close();
}

function currentRelease(): unknown {
  const file = process.env.BRINDOVA_RELEASE;
  return file ? JSON.parse(readFileSync(file, "utf8")) : null;
}

function change(file: string, how: (document: string) => string): void {
  write(file, how(read(file)));
}

function read(file: string): string {
  return readFileSync(join(DIST, file), "utf8");
}

function write(file: string, text: string): void {
  mkdirSync(join(DIST, file, ".."), { recursive: true });
  writeFileSync(join(DIST, file), text);
}

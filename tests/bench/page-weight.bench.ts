/*
 * Builds the site, then weighs each built index.html together with the assets its src and href
 * attributes name, gzipped one file at a time. A page with scripts is also charged its heaviest
 * language chunk, whose name is read out of the built code. The sums are returned as kB figures,
 * each with its own limit.
 */
import { execFileSync } from "node:child_process";
import { readdirSync, readFileSync } from "node:fs";
import { basename, join, resolve } from "node:path";
import { gzipSync } from "node:zlib";
import { SUPPORTED_LOCALES } from "../../main/src/i18n/locales";
import type { Benchmark } from "./measure";

const ROOT = resolve(import.meta.dirname, "../..");
const DIST = join(ROOT, "main/dist");

/** What a page may weigh. Those that carry much text may weigh more, and articles run no scripts at all. */
const LONG_PAGES_KB: Readonly<Record<string, number>> = { "/": 120, "/docs/": 160 };
const PAGE_KB = 100;
const ARTICLE_KB = 15;

const benchmark: Benchmark = {
  title:
    "What each page needs before it can be used, in the longest language and without its pictures (gzipped)",
  run() {
    execFileSync(process.execPath, [join(ROOT, "tools/run/build.mjs")], { stdio: "ignore" });
    return readdirSync(DIST, { recursive: true, encoding: "utf8" })
      .filter((file) => basename(file) === "index.html")
      .sort()
      .map((file) => {
        const page = readFileSync(join(DIST, file), "utf8");
        const assets = [...page.matchAll(/(?:src|href)="(\/assets\/[^"]+)"/g)].map(([, path]) => path);
        // Cutting off the file name turns "docs/index.html" into "/docs/" and the root
        // "index.html" into "/", the form LONG_PAGES_KB uses for its keys.
        const label = `/${file.slice(0, -"index.html".length)}`;
        const most = assets.some((path) => path.endsWith(".js")) ? PAGE_KB : ARTICLE_KB;
        return {
          label,
          value: [file, ...assets].reduce((sum, path) => sum + weightKb(path), longestLanguageKb(assets)),
          unit: "kB",
          atMost: LONG_PAGES_KB[label] ?? most,
        };
      });
  },
};

/** A page with scripts also waits for the reader's language. */
function longestLanguageKb(assets: readonly string[]): number {
  const scripts = assets.filter((path) => path.endsWith(".js"));
  if (scripts.length === 0) return 0;
  const code = scripts.map((path) => readFileSync(join(DIST, path), "utf8")).join("\n");
  const [, loaders = ""] = /\blanguages:\{(.*?)\}/.exec(code) ?? [];
  const files = [...loaders.matchAll(/import\(`\.\/([^`]+)`\)/g)].map(([, name]) => `assets/${name}`);
  // One locale fewer than supported must have a loader. A change in how the bundle writes them
  // stops the run here instead of passing off too low a weight.
  if (files.length !== SUPPORTED_LOCALES.length - 1)
    throw new Error("The page's languages are not in its scripts.");
  return Math.max(...files.map(weightKb));
}

function weightKb(file: string): number {
  // join keeps DIST in front of paths that begin with a slash, where resolve would drop it.
  return gzipSync(readFileSync(join(DIST, file))).length / 1000;
}

export default benchmark;

/*
 * Checks the pages built ahead of time as plain strings, without a browser. The front-page cases
 * pass index.html and a release record, or null, through fillLanding and search the result. The
 * article cases look documents up by path and count links and sitemap entries, so adding an
 * article or an address changes the numbers expected here.
 */
import { readFileSync } from "node:fs";
import { resolve } from "node:path";
import { expect, test } from "vitest";
import { FEATURE_SNAPSHOT } from "../src/docs/registry";
import { articles, fillLanding, sitemap } from "./prerendered";

const read = (path: string) => readFileSync(resolve(import.meta.dirname, path), "utf8");

test("release notes can't end the element that carries the release, and the page promises what it brings", () => {
  const record = JSON.parse(read("../../standins/server/downloads/latest.json"));
  record.releaseNotes = ["</script><img src=x>"];
  const page = fillLanding(read("../index.html"), record);
  // Without a match copy is undefined and JSON.parse throws, so a page that lacks the release
  // element fails here too.
  const [, copy] = page.match(/id="brindova-site-release">(.*?)<\/script>/) ?? [];
  expect(JSON.parse(copy).releaseNotes).toEqual(record.releaseNotes);
  expect(page).not.toContain("<img src=x>");
  expect(page).toContain("See the Observatory in play");
  expect(fillLanding(read("../index.html"), null)).not.toContain("See the Observatory in play");
});

test("only the two first-steps articles name each other as translations, and only the news is dated", () => {
  const documents = new Map(articles('<link rel="stylesheet" href="/assets/site.css">'));
  const alternates = (path: string) => documents.get(path)?.match(/<link rel="alternate".*/g);
  expect(alternates("/docs/getting-started/")).toHaveLength(3);
  expect(alternates("/fr/guide/bien-debuter/")).toEqual(alternates("/docs/getting-started/"));
  // For a document without such links alternates gives null, and filter drops the path.
  const withAlternates = [...documents.keys()].filter(alternates);
  expect(withAlternates).toEqual(["/docs/getting-started/", "/fr/guide/bien-debuter/"]);
  expect(sitemap().match(/<loc>/g)).toHaveLength(9);
  // The dot stops at a line end, so a match is the whole sitemap line up to its date, address
  // included.
  expect(sitemap().match(/.*<lastmod>/g)).toEqual([expect.stringContaining("/updates/first-home/")]);
  for (const document of documents.values())
    expect(document).not.toMatch(/<script(?! type="application\/ld)/);
});

test("what the front page says about a chapter of the guide can be read there", () => {
  const slugs = FEATURE_SNAPSHOT.features.map(({ slug }) => slug);
  const links = [...fillLanding(read("../index.html"), null).matchAll(/href="\/docs\/#([^"]+)"/g)];
  // With an empty list the loop below would pass without checking anything.
  expect(links.length).toBeGreaterThan(8);
  for (const [, slug] of links) expect(slugs).toContain(slug);
});

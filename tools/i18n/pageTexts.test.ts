/*
 * Loads page code through the pageTexts plugin and holds the German dictionary it yields against
 * the keys listed in CALLS.
 */
import { resolve } from "node:path";
import { runnerImport } from "vite";
import { expect, test } from "vitest";
import { pageTexts } from "../../main/pageTexts";
import type { Dictionary } from "../../main/src/i18n";
import { CALLS } from "./called";

const MAIN = resolve(import.meta.dirname, "../../main/src");

/** What a page says in German, by a file of its code. */
async function germanOf(file: string, query: string): Promise<Dictionary> {
  // The query travels with the import path; configFile: false keeps the project's own Vite config
  // out of the run.
  const { module } = await runnerImport<{ default: Dictionary }>(`${MAIN}/${file}?${query}&in=de`, {
    configFile: false,
    plugins: [pageTexts()],
  });
  return module.default;
}

test.each([
  ["InvitationPage.tsx", "texts", ["InvitationPage.tsx", "i18n/LanguagePicker.tsx"]],
  ["app/AppRouter.tsx", "texts=at-once", ["app/TitleScreen.tsx", "i18n/LanguagePicker.tsx"]],
  ["docs/DocsPage.tsx", "texts", ["docs/GuideExplorer.tsx", "resources/ResourceChart.tsx"]],
])("%s has the words of all that it shows, and no others", async (page, query, files) => {
  const german = await germanOf(page, query);
  const asked = CALLS.filter(({ file, isComputed }) => files.includes(file) && !isComputed);
  // With an empty list, after a renamed file for instance, the next check would pass without
  // testing anything.
  expect(asked.length).toBeGreaterThan(5);
  expect(asked.filter(({ key }) => !german[key])).toEqual([]);
  // The array makes this one key with a dot in it; a bare string would be read as the path hud,
  // then storage.
  expect(german).not.toHaveProperty(["hud.storage"]);
});

test("names that the code puts together all come along", async () => {
  const beginnings = CALLS.filter(({ isComputed }) => isComputed).map(({ key }) => key);
  expect(beginnings.filter((key) => !key.endsWith("."))).toEqual([]);
  expect(await germanOf("docs/DocsPage.tsx", "texts")).toMatchObject({ "item.RUBY": "Rubin" });
});

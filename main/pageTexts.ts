/*
 * A Vite plugin that answers `?texts` imports with generated modules. `resolveId` resolves the
 * page and keeps the query; `load` then walks the page's imports, gathers the strings written
 * there and keeps the dictionary entries whose keys match. English goes into the main module, and
 * each other language becomes a dynamic import that comes back to `load`. The walk and the
 * dictionary loader are cached until a watched file changes.
 */
import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { tsImport } from "tsx/esm/api";
import { type Plugin, parseSync, type Rollup, Visitor } from "vite";

/**
 * For `./Page?texts=at-once&in=de` the groups are `./Page?texts=at-once`, `./Page`, `=at-once` and
 * `de`.
 */
const QUERY = /^((.+)\?texts(=at-once)?)(?:&in=([\w-]+))?$/;

interface PageCode {
  files: ReadonlySet<string>;
  /** All that stands in quotes there, the keys of texts among it. */
  written: ReadonlySet<string>;
}

/**
 * `import texts from "./Page?texts"` gives `initI18n` what the page can say, with a file for each language: every text whose
 * key, or the beginning of it, is written in the page's code. `?texts=at-once` leaves out what the page loads on demand.
 */
export function pageTexts(): Plugin {
  let loader: Promise<typeof import("./src/i18n/loader")> | undefined;
  const pages = new Map<string, Promise<PageCode>>();
  return {
    name: "page-texts",
    enforce: "pre",
    watchChange() {
      loader = undefined;
      pages.clear();
    },
    async resolveId(source, importer) {
      const [, , page] = QUERY.exec(source) ?? [];
      const found = page && (await this.resolve(page, importer));
      return found ? found.id + source.slice(page.length) : null;
    },
    async load(id) {
      const [, texts, page, atOnce, language] = QUERY.exec(id) ?? [];
      if (!page) return null;
      // The key leaves out the language and the value is the promise itself, so languages loaded
      // side by side share one walk.
      const reading = pages.get(texts) ?? readPage(this, page, !atOnce);
      pages.set(texts, reading);
      const { files, written } = await reading;
      // These files are read here and not imported by the generated module, so without this a
      // change in them would not renew it.
      for (const file of [...files, ...dictionaryFiles()]) this.addWatchFile(file);
      loader ??= tsImport("./src/i18n/loader.ts", import.meta.url);
      const { LOCALE_LOADERS, loadLocaleDictionary } = await loader;
      const textsIn = async (locale: string) => {
        const all = Object.entries(await loadLocaleDictionary(locale));
        return JSON.stringify(Object.fromEntries(all.filter(([key]) => isWritten(key, written))));
      };
      if (language) return `export default ${await textsIn(language)}`;
      const languages = Object.keys(LOCALE_LOADERS)
        .filter((locale) => locale !== "en")
        .map((locale) => `"${locale}": () => import(${JSON.stringify(`${id}&in=${locale}`)})`);
      return `export default { english: ${await textsIn("en")}, languages: { ${languages} } }`;
    },
  };
}

function dictionaryFiles(): string[] {
  const folder = join(import.meta.dirname, "src/i18n");
  const files = readdirSync(folder, { recursive: true, encoding: "utf8" });
  // The slash limits this to files in subfolders: `de/hud.ts` counts, `loader.ts` does not.
  return files.filter((file) => /\/.*\.ts$/.test(file)).map((file) => join(folder, file));
}

async function readPage(build: Rollup.PluginContext, page: string, withLater: boolean): Promise<PageCode> {
  const written = new Set<string>();
  const files = new Set([page]);
  // A Set's loop also visits what is added during it, and adding a known file does nothing, so
  // circular imports come to an end.
  for (const file of files) {
    const { texts, imports } = readSource(file, withLater);
    for (const text of texts) written.add(text);
    for (const path of imports) {
      const found = (await build.resolve(path, file))?.id ?? "";
      // Keys out of the packages below are shown in the worlds alone.
      if (found.startsWith(import.meta.dirname) && /\.tsx?$/.test(found)) files.add(found);
    }
  }
  return { files, written };
}

/** `building.` stands for the names of all buildings. */
function isWritten(key: string, written: ReadonlySet<string>): boolean {
  // `building.cabin.name` is also kept if `building.` or `building.cabin.` is written, dot
  // included.
  const dots = [...key.matchAll(/\./g)];
  return written.has(key) || dots.some(({ index }) => written.has(key.slice(0, index + 1)));
}

function readSource(file: string, withLater: boolean): { texts: string[]; imports: string[] } {
  const texts: string[] = [];
  const imports: string[] = [];
  new Visitor({
    ImportDeclaration({ source, importKind }) {
      if (importKind !== "type") imports.push(source.value);
    },
    ImportExpression({ source }) {
      // A path that is computed at run time cannot be followed and is passed over.
      if (withLater && source.type === "Literal") imports.push(String(source.value));
    },
    ExportAllDeclaration({ source }) {
      imports.push(source.value);
    },
    ExportNamedDeclaration({ source }) {
      if (source) imports.push(source.value);
    },
    Literal({ value }) {
      if (typeof value === "string") texts.push(value);
    },
    TemplateElement({ value }) {
      // Gives the fixed parts of a template, so `building.${id}` adds the beginning `building.`
      // that `isWritten` looks for.
      texts.push(value.cooked ?? "");
    },
  }).visit(parseSync(file, readFileSync(file, "utf8")).program);
  return { texts, imports };
}

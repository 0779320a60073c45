import { join } from "node:path";
import { beforeAll, expect, test } from "vitest";
import { registerDictionary } from "../../main/src/i18n/store";
import { initThingNames } from "../../main/src/i18n/thing-names";
import { told } from "../../main/src/i18n/told";
import { CALLED_TEXTS, ENGLISH_TEXTS } from "./called";
import { GAP, refusalsUnder, sentencesIn, sentencesUnder } from "./sentences";
import { TABLE_TEXTS } from "./tables";
import { TOLD } from "./told";

const under = (folder: string) => join(import.meta.dirname, "../..", folder);

/** What is put in may be a name or number, a list of remarks, a sentence of its own, or nothing. */
const FILLINGS = ["1", "1 · 1 (1)", "Done.", ""];

/** In this language everything reads "✓", with whatever was put in. What has no translation of its own stands in < >. */
beforeAll(() => {
  const known = [...Object.keys(ENGLISH_TEXTS), ...CALLED_TEXTS.keys(), "told.Done.", "told.Say {{things}}"];
  const putIn = (key: string) =>
    (key.match(/\{\{\w+\}\}/g) ?? [])
      .map((one) => (/thing|effect|wait/.test(one) ? one : `<${one}>`))
      .join("");
  registerDictionary(
    "de",
    Object.fromEntries(known.map((key) => [key, `✓${key.startsWith("told.") ? putIn(key) : ""}`])),
  );
  initThingNames();
});

/** Texts of several words that begin as a sentence or label does. All others are pieces of such. */
const isWhole = (text: string) =>
  /\p{L}{3}/u.test(text) &&
  /\s/.test(text) &&
  /\p{Ll}/u.test(text) &&
  /^(?:\0[^=/\p{L}]|[^\p{L}=]*\p{Lu})/u.test(text);

/** Only names stay: "Mara", "Driftline Cove". */
const NAMES = /<(?:\P{L}*\p{Lu}[\p{L}’-]*)*\P{L}*>/gu;

const hasTranslation = (text: string) =>
  [text, `Say ${text}`].some((said) => !/\p{L}{2}/u.test(told("de", said).replace(NAMES, "")));

function filled(text: string): string[] {
  const [beginning, ...others] = text.split(GAP);
  return others.reduce(
    (begun, next) => begun.flatMap((one) => FILLINGS.map((filling) => one + filling + next)),
    [beginning],
  );
}

const TOLD_FILLED = TOLD.map((sentence) => sentence.replace(/\{\{\w+\}\}|\d+/g, "1"));

/** What belongs in the middle of a longer sentence is translated with it. */
function isPartOfTold(text: string): boolean {
  const words = text
    .replace(/\d+/g, "1")
    .replace(/[.*+?^${}()|[\]\\]/g, "\\$&")
    .replaceAll(GAP, "[^·.!?]*");
  const part = new RegExp(`(?:^|[.!?:·] )${words}(?:$| )`);
  return TOLD_FILLED.some((sentence) => part.test(sentence));
}

/**
 * A new sentence of the server, the rules or the content belongs in `told.ts`, and its translations in
 * `main/src/i18n/called/`. What only a broken page can bring about is marked with `forDevelopers`.
 */
test("the sentences that are told in English in every language are those on the list", async () => {
  const said = [
    ...sentencesUnder(under("standins/server/src")),
    ...sentencesUnder(under("api/packages/rules/src")),
    ...refusalsUnder(under("api/packages/content/src")),
    ...TABLE_TEXTS,
  ].map((text) => text.replace(/^[ ·]+/, "").trimEnd());
  const untold = [...new Set(said)]
    .filter(isWhole)
    .filter((text) => !isPartOfTold(text) && !filled(text).some(hasTranslation));
  const lines = untold.map((text) => `${text.replaceAll(GAP, "…")}\n`).sort();
  await expect(lines.join("")).toMatchFileSnapshot("told-in-english.txt");
});

test("a sentence is put together as the code does it", () => {
  const source = `
    const who = isBig ? "The whale" : "The shrimp";
    function way() { return isFar ? "far away" : spot.name; }
    if (kind === "No word") throw new Error("No word.");
    refuse(forDevelopers("Bad id."));
    tell(\`\${who} is \${way()}.\${isLost && " Look for it."}\`);`;
  expect(sentencesIn("whale.ts", source)).toEqual([
    "The whale",
    "The shrimp",
    "far away",
    "The whale is far away.",
    "The whale is far away. Look for it.",
    `The whale is ${GAP}.`,
    `The whale is ${GAP}. Look for it.`,
    "The shrimp is far away.",
    "The shrimp is far away. Look for it.",
    `The shrimp is ${GAP}.`,
    `The shrimp is ${GAP}. Look for it.`,
  ]);
});

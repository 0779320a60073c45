/*
 * Looks for each sentence of TOLD in what the code and the content's tables say, and fails with a
 * list of those not found. A text from the code is a list of pieces with a gap between each two.
 * The search goes from exact text, through text inside a longer one, to patterns made from either
 * side.
 */
import { join } from "node:path";
import { expect, test } from "vitest";
import { patternOf } from "../../main/src/i18n/told";
import { saidUnder } from "./calls";
import { GAP, sentencesUnder } from "./sentences";
import { TABLE_TEXTS } from "./tables";
import { TOLD } from "./told";

const SPEAKERS = [
  "standins/server/src",
  "api/packages/rules/src",
  "api/packages/content/src",
  "main/src/engine3d",
  "main/src/scene",
  "main/src/home",
  "main/src/credits",
  "main/src/studio",
  "main/src/network",
  "standins/renderer/src/creatures",
  "main/src/harbour",
  "main/src/maps",
  "main/src/practice",
  "main/src/quests",
  "main/src/social/chat",
  "main/src/app/online/account",
];

/** Whoever words a sentence anew would else leave it English everywhere. */
test("every sentence that the languages tell is still said somewhere", () => {
  const folders = SPEAKERS.map((folder) => join(import.meta.dirname, "../..", folder));
  // As the code writes them, and put together.
  const said = folders.flatMap((folder) => [
    ...saidUnder(folder),
    ...sentencesUnder(folder).map((text) => text.split(GAP)),
  ]);
  // Without this, pieces such as "" and ": " and "" would become the pattern `^.*: .*$`, which
  // fits any one-line sentence with a colon and a space in it.
  const spoken = said.filter((pieces) => /\p{L}{3}/u.test(pieces.join("")) && pieces.join("1").includes(" "));
  const literal = [...spoken.map((pieces) => pieces.join("1")), ...TABLE_TEXTS].flatMap((text) => [
    text,
    ...text.split(/(?<=[.!?]) (?=\p{Lu})| · /u),
  ]);
  const patterns = spoken.map((pieces) => {
    const text = pieces.map((piece) => piece.replace(/[.*+?^${}()|[\]\\]/g, "\\$&")).join(".*");
    return new RegExp(`^${text}$`);
  });
  const whole = new Set(said.map((pieces) => pieces.join("1")));
  const all = literal.map((text) => ` ${text} `).join("\n");
  const isSaid = (sentence: string) => {
    // Gaps are written as 1 on both sides: "{{count}} logs" and the pieces "" and " logs" both
    // become "1 logs".
    const filled = sentence.replace(/\{\{\w+\}\}/g, "1");
    if (whole.has(filled) || all.includes(` ${filled} `)) return true;
    const told = patternOf(sentence);
    return literal.some((text) => told.test(text)) || patterns.some((pattern) => pattern.test(filled));
  };
  expect(TOLD.filter((sentence) => !isSaid(sentence))).toEqual([]);
});

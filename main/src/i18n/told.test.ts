/*
 * Checks that told turns English texts of the game into German and leaves English alone. The setup
 * fills the two shared stores once, the dictionary and the names of things, and each row then runs
 * through the same state. Between them the rows reach whole sentences, several in a row, remarks
 * behind a name, and attribute letters.
 */
import { beforeAll, expect, test } from "vitest";
import { registerDictionary } from "./store";
import { knowThings, told } from "./told";

beforeAll(() => {
  // Keys with placeholders become patterns, tried by the length of their fixed text. Of the two
  // "gathered" sentences the one with {{left}} has 33 fixed characters against 25, so it is tried
  // first.
  registerDictionary("de", {
    "hud.wood": "Holz",
    "hud.stone": "Stein",
    "pack.attribute.str": "KRA",
    "pack.attribute.crf": "HAN",
    "told.Nothing happens.": "Es passiert nichts.",
    "told.+{{count}} {{thing}} gathered · Pack {{load}}.": "{{thing}} +{{count}} · Rucksack {{load}}.",
    "told.+{{count}} {{thing}} gathered · {{left}} left · Pack {{load}}.": "Noch {{left}} {{thing}}.",
    "told.Gather {{things}} to continue.": "Dir fehlen: {{things}}.",
    "told.Gone. +{{xp}} XP": "Weg. +{{xp}} EP",
    "told.Done. (+{{xp}} XP)": "Fertig. (+{{xp}} EP)",
    "told.Well done! You have it.": "Gut, du hast es.",
    "told.Build {{thing}}": "{{thing}} bauen",
    "told.{{count}} {{thing}} left.": "Noch {{count}} {{thing}}.",
    "told.{{name}} waits.": "{{name}} wartet.",
    "told.{{seconds}}s left.": "Noch {{seconds}} s.",
    "told.good luck": "Glück",
    "told.(+{{xp}} XP)": "(+{{xp}} EP)",
    "told.Learned {{thing}}! ({{effect}} · for good)": "{{thing}}: {{effect}}",
  });
  // These names are translated only in places such as {{thing}} or {{things}}. {{name}} is none of
  // them, so "Wood waits." keeps its Wood.
  knowThings({ Wood: "hud.wood", Stone: "hud.stone" });
});

// A row holds its title, the English text and the German expected. "Gone. +5 XP Well done! You
// have it." shows how a row is split: no cut falls before "+5", one falls after "XP", and the rest
// is then found as one whole sentence. If any part is unknown, as in "Go on!", the whole text
// stays English.
test.each([
  ["a sentence", "Nothing happens.", "Es passiert nichts."],
  ["the name of a thing", "+3 Wood gathered · Pack 4/54.", "Holz +3 · Rucksack 4/54."],
  ["the more exact of two", "+3 Wood gathered · 9 left · Pack 4/54.", "Noch 9 Holz."],
  ["tenths", "9.0s left.", "Noch 9,0 s."],
  ["a name that looks like a number", "31.10 waits.", "31.10 wartet."],
  ["a list", "Gather 12 Wood and 9 Stone to continue.", "Dir fehlen: 12 Holz, 9 Stein."],
  [
    "a sentence that begins with a number",
    "Nothing happens. 3 Stone left.",
    "Es passiert nichts. Noch 3 Stein.",
  ],
  ["words between numbers", "Gather 3 + 1 good luck to continue.", "Dir fehlen: 3 + 1 Glück."],
  ["sentences in a row", "Nothing happens. Stone waits.", "Es passiert nichts. Stone wartet."],
  ["a sentence after a bracket", "Done. (+5 XP) Stone waits.", "Fertig. (+5 EP) Stone wartet."],
  [
    "a pair of them in a row",
    "Nothing happens. Well done! You have it.",
    "Es passiert nichts. Gut, du hast es.",
  ],
  ["a sentence after the experience", "Gone. +5 XP Well done! You have it.", "Weg. +5 EP Gut, du hast es."],
  ["what a deed has taught", "Well done! You have it. (+8 XP)", "Gut, du hast es. (+8 EP)"],
  [
    "an effect that is a sentence",
    "Learned Wood! (Nothing happens. · for good)",
    "Holz: Es passiert nichts.",
  ],
  ["a label, which is no sentence", "Build Stone", "Stein bauen"],
  ["no sentence as if it were a label", "Build Stone first.", "Build Stone first."],
  ["remarks in a line", "Wood · Nothing happens.", "Holz · Es passiert nichts."],
  ["what somebody did", "kai · Nothing happens. Stone waits.", "kai · Es passiert nichts. Stone wartet."],
  ["what an item does for its owner", "+4 STR +2 CRF", "+4 KRA +2 HAN"],
  ["no words of a player", "Ada: Wood", "Ada: Wood"],
  [
    "no words of a player with a remark",
    "Post：Ada: Nothing happens. · Wood",
    "Post：Ada: Nothing happens. · Wood",
  ],
  [
    "a sentence that begins with a small name",
    "Nothing happens. kai waits.",
    "Es passiert nichts. kai wartet.",
  ],
  ["nothing that is only partly known", "Nothing happens. Go on!", "Nothing happens. Go on!"],
  ["no player who is called like a thing", "Wood waits.", "Wood wartet."],
])("what the game tells is translated: %s", (_, english, own) => {
  expect(told("de", english)).toBe(own);
  // English comes back untouched, whatever the German dictionary holds.
  expect(told("en", english)).toBe(english);
});

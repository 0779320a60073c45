/*
 * Checks how names of content are looked up, and that the English texts agree with the item
 * catalogue. Two translators serve for this: one over the real English dictionary, one over a tiny
 * German table.
 */
import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { itemDefinition } from "@brindova/content/items/catalog";
import { expect, test } from "vitest";
import { buildingName, questTitle } from "./content-names";
import { ENGLISH_DICTIONARY } from "./english";
import { speakOfEverything } from "./loader";
import { translate } from "./store";

void speakOfEverything();

const german = { "building.CABIN": "Haus", "quest.title.1": "Die nützliche Fuge" };
/**
 * Like a real lookup with a gap: a missing key gives the English text, and without that the key
 * itself.
 */
const t = (key: string, _: unknown, english = key) => (german as Record<string, string>)[key] ?? english;
const inEnglish = (key: string, _: unknown, english?: string) => translate("en", key, {}, english);

test("the English texts call every item by its name", () => {
  // An item text whose id is not in the catalogue is caught too, since undefined differs from any
  // text.
  const wrong = Object.entries(ENGLISH_DICTIONARY).filter(
    ([key, text]) => key.startsWith("item.") && itemDefinition(key.slice("item.".length))?.name !== text,
  );
  expect(wrong).toEqual([]);
});

test("a building has a name, not an id", () => {
  expect(buildingName(inEnglish, "CABIN", BUILDING_HIERARCHY.CABIN.name)).toBe("House");
  expect(buildingName(t, "CABIN", "House")).toBe("Haus");
});

test("a story's title is found by its id or, for the first ones, by its number", () => {
  // "useful-joint" stands at index 1 of the numbered stories, hence the key quest.title.1.
  expect(questTitle(t, "useful-joint", "The useful joint")).toBe("Die nützliche Fuge");
  expect(questTitle(t, "later-story", "A later story")).toBe("A later story");
});

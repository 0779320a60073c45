/*
 * Checks where names and signs end up between the window's edges and the cards, in a window 390
 * pixels wide.
 */
import { expect, test } from "vitest";
import { dropUnderCards, readableMiddle } from "./name-size";

const MAP = { left: 12, top: 62, right: 124, bottom: 214 };
const TIP = { left: 130, top: 62, right: 378, bottom: 137 };

// With `half` 106, the map pushes a middle of 200 to 124 + 106 = 230. At `bottom` 110 both cards
// count, and the 6 pixels between them hold no name.
test.each([
  ["beside the small map", 200, 200, 230],
  ["below the small map, where it was", 200, 260, 200],
  ["where it was if there is no room", 200, 110, 200],
  ["beside the small map that covers its beginning and its owner", 100, 200, 230],
  ["inside the window", 380, 260, 284],
  ["beside the small map, also from outside the window", -110, 200, 230],
])("a name is read %s", (_, middle, bottom, shown) => {
  expect(readableMiddle({ middle, half: 106, top: bottom - 20, bottom }, 390, [MAP, TIP])).toBe(shown);
});

test("whoever is wholly under the small map is not named beside it", () => {
  expect(readableMiddle({ middle: 60, half: 30, top: 180, bottom: 200 }, 390, [MAP])).toBe(60);
});

// A card from 200 on lets the sign slide to 120, where it ends exactly at 200.
test.each([
  ["stays beside a card that leaves it room", 200, 0],
  ["goes under a card that leaves it none", 130, 130],
])("a sign %s", (_, left, down) => {
  const sign = { middle: 170, half: 80, top: 82, bottom: 125 };
  expect(dropUnderCards(sign, 390, [{ left, right: 378, top: 62, bottom: 212 }])).toBe(down);
});

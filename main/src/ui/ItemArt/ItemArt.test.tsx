/*
 * Renders each item id to markup and expects more of it than an unknown id gives; gradient
 * definitions are cut out first, and a failure lists the ids concerned.
 */
import { ITEM_IDS } from "@brindova/content/items/ids";
import { renderToStaticMarkup } from "react-dom/server";
import { expect, test } from "vitest";
import { ItemArt } from ".";

test("every item has a picture", () => {
  const drawn = (itemId: string) =>
    renderToStaticMarkup(<ItemArt itemId={itemId} />).replace(/<defs>.*?<\/defs>/gs, "");
  const empty = drawn("no such thing");
  expect(ITEM_IDS.filter((itemId) => drawn(itemId).length <= empty.length)).toEqual([]);
});

/*
 * Renders the upgrade view to static markup and checks that a player carrying material finds a
 * usable give button.
 */
import { createEmptyBag } from "@brindova/rules/inventory/normalize";
import { renderToStaticMarkup } from "react-dom/server";
import { expect, test } from "vitest";
import { type Goods, GoodsContext } from "../goods";
import { PavilionUpgrades } from "./PavilionUpgrades";

test("whoever comes to a pavilion can give at once", () => {
  const bag = createEmptyBag();
  bag.slots[0] = { itemId: "VUROZORE", qty: 3 };
  const pavilion = {
    structure: { templateId: "WORKSHOP" as const },
    onContribute() {},
    onOpen() {},
    isForLevel: true,
  };
  const shown = renderToStaticMarkup(
    <GoodsContext value={{ bag } as Goods}>
      <PavilionUpgrades {...pavilion} />
    </GoodsContext>,
  );
  // The lookahead covers the whole opening tag, so a disabled button can't match. The 3 is the
  // quantity put in the bag.
  expect(shown).toMatch(/<button(?![^>]*disabled)[^>]*aria-label="Give 3 /);
});

/*
 * Checks in static markup how many units the listing form offers when part of the bound units lie
 * in the silo.
 */
import { renderToStaticMarkup } from "react-dom/server";
import { expect, test } from "vitest";
import { type Goods, GoodsContext } from "../goods";
import { ItemListingForm } from "./ItemListingForm";
import type { SellableStack } from "./sellable";

test("one's own harvest can be listed while what one has bought lies in the silo", () => {
  const place = { area: "bag", index: 0 } as const;
  const stack: SellableStack = { id: "", place, location: "Pack", itemId: "CROP_SEA_OAT", qty: 6, price: 1 };
  const farm = { farmSilo: { counts: { CROP_SEA_OAT: 4 } } };
  const shown = renderToStaticMarkup(
    <GoodsContext value={{ farm } as Goods}>
      <ItemListingForm
        stacks={[stack]}
        pieces={{ gemSettings: [], configuredCrafts: [] }}
        boundCounts={{ CROP_SEA_OAT: 5 }}
        onList={() => {}}
      />
    </GoodsContext>,
  );
  // Of the 5 bound units 4 are found in the silo, so 1 counts against the pack, and 6 − 1 leaves
  // 5.
  expect(shown).toContain("max 5");
});

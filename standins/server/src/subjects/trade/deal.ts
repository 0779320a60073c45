import type { Result } from "@brindova/content/result";
import type { Sale } from "@brindova/rules/play/trade/listings";
import type { Maker } from "@brindova/rules/play/trade/maker";
import { between } from "../../world/between";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import type { WorldRecord } from "../../world/records";
import { granted } from "../../world/settle";
import type { World } from "../../world/World";

/**
 * Two players trade, wholly or not at all; what they traded leaves the saved world with it. Answers with what each of them
 * is told.
 */
export function deal(
  world: World,
  buyer: LivePlayer,
  seller: LivePlayer,
  agree: (buyer: Maker, seller: Maker) => Result<Sale>,
  left: Partial<WorldRecord>,
): { message: string; news: string } {
  let texts = { message: "", news: "" };
  between(world, buyer, seller, () => {
    const sale = granted(agree(makerOf(world, buyer), makerOf(world, seller)));
    texts = { message: sale.text, news: sale.news };
    return { one: sale.buyer, other: sale.seller, world: left };
  });
  return texts;
}

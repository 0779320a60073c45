import type { CreatorEntitlement } from "@brindova/protocol/families/craft";
import type { Appearance } from "@brindova/rules/play/trade/maker";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";

const MOST_SHOWN = 64;

/** What a player may put on their pieces: the designs that they published themselves. */
export function ownAppearances({ record }: World, { account }: LivePlayer): Appearance[] {
  return productsOf(record.studio.products, account.id).map(({ id: productId, ownerName, editions }) => {
    const { version, design } = editions[editions.length - 1];
    const { targetId, title } = design;
    return { productId, version, licensorId: account.id, licensorName: ownerName, targetId, title };
  });
}

export function entitlementsOf({ record }: World, { account }: LivePlayer): CreatorEntitlement[] {
  return productsOf(record.studio.products, account.id)
    .slice(0, MOST_SHOWN)
    .map(({ id, ownerName, editions }) => {
      const { design, publishedAt } = editions[editions.length - 1];
      const { targetId, title } = design;
      return {
        ...{ id, productId: id, licensorId: account.id, licensorName: ownerName, targetId, title },
        ...{ accountWide: true, grantedAt: editions[0].publishedAt, updatedAt: publishedAt },
      };
    });
}

function productsOf<Product extends { ownerId: string; isWithdrawn: boolean }>(
  products: readonly Product[],
  ownerId: string,
): Product[] {
  return products.filter((product) => product.ownerId === ownerId && !product.isWithdrawn);
}

/*
 * Turns the published designs that a player may use into two shapes: appearances for the trade
 * rules and entitlements for the client. Both start from `heldBy`, which leaves out withdrawn
 * products and puts the player's own before the samples. They read the last edition, so each
 * product needs at least one.
 */
import type { CreatorEntitlement } from "@brindova/protocol/families/craft";
import type { Appearance } from "@brindova/rules/play/trade/maker";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import type { Product } from "../studio/records";
import { isSample } from "../studio/samples";

const MOST_SHOWN = 64;

/** What a player may put on their pieces: the designs that they published themselves, and those of a new world. */
export function heldAppearances(world: World, player: LivePlayer): Appearance[] {
  return heldBy(world, player).map(({ id: productId, ownerId, ownerName, editions }) => {
    const { version, design } = editions[editions.length - 1];
    const { targetId, title } = design;
    return { productId, version, licensorId: ownerId, licensorName: ownerName, targetId, title };
  });
}

export function entitlementsOf(world: World, player: LivePlayer): CreatorEntitlement[] {
  // The cut comes after the ordering, so samples drop out first: with 10 own and 60 samples, 54
  // samples remain.
  return heldBy(world, player)
    .slice(0, MOST_SHOWN)
    .map(({ id, ownerId, ownerName, editions }) => {
      const { design, publishedAt } = editions[editions.length - 1];
      const { targetId, title } = design;
      return {
        id,
        productId: id,
        licensorId: ownerId,
        licensorName: ownerName,
        targetId,
        title,
        accountWide: true,
        grantedAt: editions[0].publishedAt,
        updatedAt: publishedAt,
      };
    });
}

/** One's own first. */
function heldBy({ record, nameOf }: World, { account }: LivePlayer): Product[] {
  const published = record.studio.products.filter(({ isWithdrawn }) => !isWithdrawn);
  const own = published.filter(({ ownerId }) => ownerId === account.id);
  // A sample that the player owns is already in `own` and must not appear twice.
  const samples = published.filter((product) => !own.includes(product) && isSample(product));
  // The owner's present name goes before the one saved with the product.
  return [...own, ...samples].map((one) => ({ ...one, ownerName: nameOf(one.ownerId) ?? one.ownerName }));
}

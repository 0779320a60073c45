/*
 * Answers the players' side of the Studio: finding published designs, reporting one, hiding a
 * maker and fetching an edition's picture. Search and discovery both start from visibleTo, which
 * leaves out withdrawn products and hidden makers and shows each product as its newest edition.
 * Reports and pictures go through editionOf instead, which needs the exact version named in the
 * path. Hidden makers live in the player's record and reports in the edition itself.
 */
import { fnv1a32 } from "@brindova/content/hash";
import { mulberry32 } from "@brindova/content/random";
import { forDevelopers } from "@brindova/content/result";
import { STUDIO_LIMITS } from "@brindova/content/studio/limits";
import { studioTarget } from "@brindova/content/studio/targets";
import {
  type StudioCatalogueItem,
  StudioCatalogueQuery,
  StudioDiscoveryBody,
  StudioHideMakerBody,
  StudioReportBody,
} from "@brindova/protocol/rest/studio";
import { type Answer, type Call, withBody, withQuery } from "../../api/routes";
import { Refusal } from "../../refusal";
import { once } from "./desk";
import { pictureOf } from "./drafts";
import type { Edition, Product } from "./records";

export const searchCatalogue = withQuery(StudioCatalogueQuery, (call, wish) => {
  // A blank query leaves no words, and every() holds for an empty list, so such a search returns
  // whatever is visible, up to the limit.
  const words = (wish.q ?? "").toLowerCase().split(/\s+/).filter(Boolean);
  const matches = ({ makerName, design: { title, description, tags } }: StudioCatalogueItem) => {
    const text = [title, description, makerName, ...tags].join(" ").toLowerCase();
    return words.every((word) => text.includes(word));
  };
  return { items: visibleTo(call, wish).filter(matches).slice(0, STUDIO_LIMITS.pilotCohortMaxSkus) };
});

/** A handful by chance, of many makers and with room for new ones. The same request finds the same. */
export const discoverDesigns = withBody(StudioDiscoveryBody, (call, wish) => {
  const { discoveryBatchSize, discoveryNewMakerSlots, discoveryMaxPerCreatorPerBatch } = STUDIO_LIMITS;
  // One number is drawn for each visible item in catalogue order, so a repeated request gives the
  // same batch as long as the visible list stays the same.
  const chance = mulberry32(fnv1a32(wish.requestId));
  const items = visibleTo(call, wish)
    .map((item) => ({ item, at: chance() }))
    .sort((a, b) => a.at - b.at)
    .map(({ item }) => item);
  // New means exactly one visible design. The count is taken after the filters, so with a category
  // set, a maker's designs in other categories do not count.
  const isNewMaker = ({ makerId }: StudioCatalogueItem) =>
    items.filter((other) => other.makerId === makerId).length === 1;
  const newcomers = items.filter(isNewMaker).slice(0, discoveryNewMakerSlots);
  const batch: StudioCatalogueItem[] = [];
  // A Set keeps the first place of each item: items a, b, c with newcomer b are tried as b, a, c,
  // and b is not added twice.
  for (const item of new Set([...newcomers, ...items])) {
    const ofMaker = batch.filter(({ makerId }) => makerId === item.makerId).length;
    // An item over its maker's share is passed over without ending the loop, so later makers can
    // still fill the batch.
    if (batch.length < discoveryBatchSize && ofMaker < discoveryMaxPerCreatorPerBatch) batch.push(item);
  }
  return { items: batch };
});

export const reportDesign = withBody(StudioReportBody, (call, { requestId, reason }) =>
  once(call, requestId, () => {
    const edition = editionOf(call, inCatalogue(call));
    const by = call.account.id;
    // An account has at most one report on an edition; a second one replaces the first, with its
    // new reason.
    edition.reports = [...edition.reports.filter((report) => report.by !== by), { by, reason }];
    return {};
  }),
);

export const hideMaker = withBody(StudioHideMakerBody, ({ player, world, ids }, { hidden }) => {
  const { record } = player;
  // Only hiding needs a product, and a withdrawn one will do. Showing a maker again works even
  // after all their products are gone.
  if (hidden && !world.record.studio.products.some(({ ownerId }) => ownerId === ids.id)) {
    throw new Refusal("NOT_FOUND", forDevelopers("That maker has published nothing."), 404);
  }
  const others = record.hiddenMakers.filter((id) => id !== ids.id);
  record.hiddenMakers = hidden ? [...others, ids.id] : others;
  // There is no receipt here, since repeating the request ends in the same list, so the change has
  // to be announced by hand.
  world.changed();
  return {};
});

/** Also of a design that left the catalogue, as long as a finished work wears it. */
export const readEditionAsset: Answer = (call) => {
  const { assets } = editionOf(call, call.world.record.studio.products);
  const asset = assets.find(({ id }) => id === call.ids.assetId);
  if (!asset) throw new Refusal("NOT_FOUND", "That texture is gone.", 404);
  return pictureOf(call, asset.id);
};

const inCatalogue = ({ world }: Call) =>
  world.record.studio.products.filter(({ isWithdrawn }) => !isWithdrawn);

function editionOf({ ids }: Call, products: readonly Product[]): Edition {
  const product = products.find(({ id }) => id === ids.id);
  // The version in the path is text, so it is compared as text: "1" finds version 1, "01" does
  // not.
  const edition = product?.editions.find(({ version }) => String(version) === ids.version);
  if (!edition) throw new Refusal("NOT_FOUND", "That design is no longer published.", 404);
  return edition;
}

function visibleTo(
  call: Call,
  { maker, category }: { maker?: string; category?: string },
): StudioCatalogueItem[] {
  const { hiddenMakers } = call.player.record;
  const { nameOf } = call.world;
  return inCatalogue(call)
    .filter(({ ownerId }) => !hiddenMakers.includes(ownerId))
    .filter(({ ownerId }) => !maker || ownerId === maker)
    .map((product) => newestOf(product, nameOf(product.ownerId)))
    .filter(({ design }) => !category || studioTarget(design.targetId)?.category === category);
}

/** The makers of the samples have no accounts. */
function newestOf({ id, ownerId, ownerName, editions }: Product, makerName = ownerName): StudioCatalogueItem {
  // Relies on a product having at least one edition: publishing adds the edition before the
  // product enters the list, and samples start with one.
  const { version, design, assets } = editions.at(-1)!;
  return { productId: id, version, design, makerId: ownerId, makerName, assets };
}

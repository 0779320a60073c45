/*
 * Answers the four credit routes. Reading and marking a work both go through workOf, which refuses
 * whatever isn't a finished work, and through resultFor, which fits the answer to whoever asks.
 * Names are looked up at that moment from the players' present choice, so nothing stored has to
 * change when somebody hides theirs.
 */
import {
  type CraftCredit,
  type CraftCreditsResult,
  type CraftHistoryPage,
  CreditPrivacyBody,
  MarkBody,
} from "@brindova/protocol/rest/credits";
import { type Answer, type Call, withBody } from "../../api/routes";
import { Refusal } from "../../refusal";
import type { PlacedStructure } from "../../world/records";
import type { World } from "../../world/World";
import type { Product } from "../studio/records";
import { creditsOf, isWork } from "./works";

const PAGE = 24;
const MOST_CHOICES = 50;

export const readCredits: Answer = (call) => resultFor(call, workOf(call));

export const setMark = withBody(MarkBody, (call, { mark }) => {
  const { world, account } = call;
  const work = workOf(call);
  if (work.ownerId !== account.id) {
    throw new Refusal("FORBIDDEN", "Only the owner can choose its design.", 403);
  }
  // Both the product and the version must fit, and only the newest edition is offered: of versions
  // 1 and 2, a mark with 1 is refused.
  const isOffered = choicesFor(world, account.id).some(
    ({ productId, version }) => productId === mark?.productId && version === mark.version,
  );
  // Without a mark nothing is offered either, but that request takes the design off and must pass.
  if (mark && !isOffered) throw new Refusal("NOT_FOUND", "That design is no longer published.", 404);
  // The answer is built from the structure that rebuild returns, since the old one still has the
  // former mark.
  return resultFor(call, world.rebuild(work, { mark: mark ?? undefined }));
});

export const readHistory: Answer = ({ player, request }): CraftHistoryPage => {
  const { craftHistory, showsCredits: showCredits } = player.record;
  const before = request.query.get("before");
  // A missing or unknown cursor gives -1, so the slice starts at 0 with the newest entry. With the
  // cursor at index 23, the next page starts at 24.
  const last = craftHistory.findIndex(({ occurredAt, key }) => `${occurredAt}:${key}` === before);
  const work = craftHistory.slice(last + 1, last + 1 + PAGE);
  const oldest = work.at(-1);
  // Compares the entries themselves: a page that ends on the last one gets no cursor, even if it
  // is full.
  const hasMore = oldest !== undefined && oldest !== craftHistory.at(-1);
  return { showCredits, work, ...(hasMore && { before: `${oldest.occurredAt}:${oldest.key}` }) };
};

export const setPrivacy = withBody(CreditPrivacyBody, ({ player, world }, { showCredits }) => {
  player.record.showsCredits = showCredits;
  world.changed();
  return { showCredits };
});

function workOf({ world, ids }: Call): PlacedStructure {
  const structure = world.structure(ids.id);
  if (structure && isWork(structure)) return structure;
  throw new Refusal("NOT_FOUND", "That work is gone.", 404);
}

function resultFor({ world, account }: Call, work: PlacedStructure): CraftCreditsResult {
  const product = world.record.studio.products.find(({ id }) => id === work.mark?.productId);
  const edition = product?.editions.find(({ version }) => version === work.mark?.version);
  const licensor = product && edition && nameOf(world, product.ownerId, product);
  // A credit without a name is dropped whole, so nothing shows that somebody was left out.
  const credits = creditsOf(work).flatMap(({ accountId, kind, itemId }): CraftCredit[] => {
    const name = nameOf(world, accountId);
    return name ? [{ kind, name, ...(itemId && { itemId }) }] : [];
  });
  const isOwner = work.ownerId === account.id;
  const markChoices = isOwner ? choicesFor(world, account.id) : [];
  return {
    credits: licensor ? [...credits, { kind: "licensor", name: licensor }] : credits,
    ...(work.mark && edition && { mark: { ...work.mark, design: edition.design } }),
    ...(markChoices.length > 0 && { markChoices }),
    ...(isOwner && work.mark && { canRemoveMark: true as const }),
  };
}

/** Nothing for whoever does not want to be named. */
function nameOf(world: World, accountId: string, product?: Product): string | undefined {
  // Without a player record there is no privacy choice to ask, so the name kept with the product
  // is used. Credits pass no product and then get no name.
  if (!world.record.players[accountId]) return product?.ownerName;
  const { record, account } = world.playerWith(accountId) ?? {};
  return record?.showsCredits ? account?.characterName : undefined;
}

/** The newest editions of the player's own published designs. */
function choicesFor({ record }: World, accountId: string) {
  return record.studio.products
    .filter(({ ownerId, isWithdrawn }) => ownerId === accountId && !isWithdrawn)
    .flatMap(({ id, editions }) => {
      // A product without editions has nothing to offer and is skipped.
      const { version, design } = editions.at(-1) ?? {};
      return version && design ? [{ productId: id, version, title: design.title }] : [];
    })
    .slice(0, MOST_CHOICES);
}

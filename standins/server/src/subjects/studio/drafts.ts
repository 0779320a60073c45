/*
 * Keeps the creators' drafts and the textures they wear. A texture has to be uploaded before a
 * draft can name it, because requireTextures looks it up among the caller's own assets. An upload
 * passes the request check, the budget and the PNG gate before its hash is compared with what the
 * creator already has. Saving and uploading run inside once, so a refusal thrown on the way leaves
 * no receipt and the same request may be tried again. Review and catalogue borrow the revision
 * check, the picture lookup and the clearing of withdrawn products from here.
 */
import { createHash, randomUUID } from "node:crypto";
import { type SanitizedPng, sanitizeStudioPng } from "@brindova/content/studio/png-gate";
import { studioTarget } from "@brindova/content/studio/targets";
import { fits } from "@brindova/protocol/faults";
import {
  StudioActionBody,
  type StudioAsset,
  StudioDraftBody,
  type StudioWireDesign,
} from "@brindova/protocol/rest/studio";
import type { Account } from "../../accounts/records";
import { type Answer, type Call, withBody } from "../../api/routes";
import { Budget } from "../../budget";
import { Refusal } from "../../refusal";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { once, ownOf, requireStation, shownAsset, shownDraft } from "./desk";
import type { Submission } from "./records";
import { samplePicture } from "./samples";

/** Of each creator, so that nobody fills the disk for all, or makes every save slow. Nobody draws so many by hand. */
const MOST_DRAFTS = 1000;
/**
 * Counted over all drafts of one creator together, not for each draft.
 */
const MOST_STROKES = 20_000;
const MOST_TEXTURES = 120;

/** Checking a large picture holds up the world for a moment. A design has up to four. */
const uploadsOf = unsaved((_: Account) => new Budget(12, 1 / 2));

export const saveDraft = withBody(StudioDraftBody, (call, wish) =>
  once(call, wish.requestId, () => {
    requireStation(call, wish.stationId);
    requireTextures(call, wish.design);
    const { studio } = call.world.record;
    const { draftId, expectedRevision, design } = wish;
    // Without a draftId the draft is new and counts as revision 0, so the caller must expect 0 and
    // gets back revision 1.
    const before = draftId === undefined ? undefined : ownOf(call, studio.drafts, draftId);
    requireRevision(before?.revision ?? 0, expectedRevision);
    const own = studio.drafts.filter(({ ownerId }) => ownerId === call.account.id);
    const strokes = own.reduce((sum, draft) => sum + draft.design.strokes.length, 0);
    // Only growth is held against the limit. With 19,990 strokes in all, a draft going from 100 to
    // 105 passes at 19,995, while one going to 120 would make 20,010 and is refused. A save that
    // removes strokes passes even in a full Studio.
    const more = design.strokes.length - (before?.design.strokes.length ?? 0);
    if ((!before && own.length >= MOST_DRAFTS) || (more > 0 && strokes + more > MOST_STROKES)) {
      throw new Refusal("INVALID_STATE", "Your Studio is full. Go on with one of your drafts.", 409);
    }
    const draft = { id: draftId ?? randomUUID(), revision: expectedRevision + 1, design };
    // Compares by identity: for a new draft, before is undefined and nothing drops out. The saved
    // draft then goes to the front, which keeps the list in order of the newest change.
    const others = studio.drafts.filter((other) => other !== before);
    studio.drafts = [{ ...draft, ownerId: call.account.id }, ...others];
    return { draft };
  }),
);

export const readDraft: Answer = (call) => ({
  draft: shownDraft(ownOf(call, call.world.record.studio.drafts, call.ids.id)),
});

/**
 * Saving and submitting both rest on this. The numbers must be equal, so a revision ahead of the
 * stored one is refused just like one behind it.
 */
export function requireRevision(stored: number, expected: number): void {
  if (stored !== expected) {
    throw new Refusal("STALE_VERSION", "This draft was saved in another session.", 409);
  }
}

/** In review, or approved and not yet published. */
export function isUndecided({ status }: Submission): boolean {
  return status === "submitted" || status === "approved";
}

/**
 * The body is the bare picture, so the station and request ids travel in the query and are checked
 * here by hand.
 */
export const uploadTexture: Answer = (call) => {
  const { query, body } = call.request;
  const wish = Object.fromEntries(query);
  if (!fits(StudioActionBody, wish) || !(body instanceof Uint8Array)) {
    throw new Refusal("BAD_MESSAGE", "Choose a PNG up to 2 MiB.");
  }
  return once(call, wish.requestId, () => {
    requireStation(call, wish.stationId);
    // Taken before the picture is checked, so a bad PNG costs as much as a good one. A repeated
    // request that already has its receipt does not get here and costs nothing.
    if (!uploadsOf(call.account).take()) {
      throw new Refusal("RATE_LIMITED", "That was a lot at once. Wait a moment, then try again.", 429);
    }
    const picture = sanitizeStudioPng(body);
    if (!picture.ok) throw new Refusal("BAD_TEXTURE", picture.error);
    return { asset: shownAsset(kept(call, picture)) };
  });
};

/** The same picture is kept once for each creator. */
function kept({ world, account }: Call, picture: SanitizedPng): StudioAsset {
  const { assets } = world.record.studio;
  const { sanitizedBytes, bytes, width, height } = picture;
  // The hash is of the bytes that come out of the gate, so two different files that come out alike
  // count as the same picture.
  const sha256 = createHash("sha256").update(sanitizedBytes).digest("hex");
  const known = assets.find((asset) => asset.ownerId === account.id && asset.sha256 === sha256);
  if (known) return known;
  makeRoom(world, account.id);
  const asset = { id: randomUUID(), ownerId: account.id, bytes, width, height, sha256 };
  world.files.write(asset.id, sanitizedBytes);
  assets.push(asset);
  return asset;
}

/** The oldest pictures that no design uses any more make room for new ones. */
function makeRoom(world: World, ownerId: string): void {
  const { studio } = world.record;
  const own = studio.assets.filter((asset) => asset.ownerId === ownerId);
  if (own.length < MOST_TEXTURES) return;
  // Has to come before the editions are gathered, or withdrawn products that no work wears would
  // still hold on to their pictures.
  dropUnworn(world);
  const editions = studio.products.flatMap((product) => product.editions);
  // What was sent back or withdrawn is over, and what is published has its edition.
  const undecided = studio.submissions.filter(isUndecided);
  const worn = [...studio.drafts, ...undecided, ...editions].flatMap(({ design }) => design.textures);
  // New assets are added at the end, so the first match is the oldest. If all of the creator's
  // pictures are in use, nothing is removed and the upload is refused.
  const spare = own.find(({ id }) => !worn.some(({ assetId }) => assetId === id));
  if (!spare) throw new Refusal("INVALID_STATE", "Your Studio holds no more textures.", 409);
  studio.assets = studio.assets.filter((asset) => asset !== spare);
  world.files.remove(spare.id);
}

/** Of the designs that left the catalogue, finished works keep theirs. */
export function dropUnworn({ record: { studio }, structures }: World): void {
  // Structures without a mark put undefined into the set, which matches no product id.
  const worn = new Set(structures.map(({ mark }) => mark?.productId));
  studio.products = studio.products.filter(({ id, isWithdrawn }) => !isWithdrawn || worn.has(id));
}

export const readAsset: Answer = (call) =>
  pictureOf(call, ownOf(call, call.world.record.studio.assets, call.ids.id).id);

/**
 * Does not ask whose picture it is; the callers check that first, by owner or by the edition's own
 * list. Sample pictures are painted by code, so they are tried before the files.
 */
export function pictureOf({ world }: Call, assetId: string): Uint8Array {
  const picture = samplePicture(assetId) ?? world.files.read(assetId);
  if (!picture) throw new Refusal("NOT_FOUND", "That texture is gone.", 404);
  return picture;
}

/** A design may only wear its creator's own pictures, one for each slot of its object. */
function requireTextures(call: Call, { targetId, textures }: StudioWireDesign): void {
  // An unknown target gives an empty set, so any texture on it is refused, while a design without
  // textures passes.
  const free = new Set(studioTarget(targetId)?.slotNames);
  for (const { assetId, slotName } of textures) {
    ownOf(call, call.world.record.studio.assets, assetId);
    // Deleting fails both for a slot the object does not have and for one already taken: of two
    // textures on the same slot, the first removes it and the second is refused.
    if (!free.delete(slotName)) {
      throw new Refusal("BAD_MESSAGE", "Remove a texture to free a material slot.");
    }
  }
}

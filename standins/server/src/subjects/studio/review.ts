/*
 * Carries a saved draft through submission, review, publishing and withdrawal. A submission starts
 * as submitted, reviewDesigns later approves it or asks for changes, and its owner can then
 * publish an approved one as a new edition of a product. actOn gives the owner's later actions
 * their receipt and station check, and ownSubmission refuses a submission whose status does not
 * fit the step. Withdrawing a product also closes the submissions that were published from its
 * draft.
 */
import { randomUUID } from "node:crypto";
import { isPresentable } from "@brindova/content/studio/design";
import { StudioActionBody, StudioSubmitBody } from "@brindova/protocol/rest/studio";
import { type Call, withBody } from "../../api/routes";
import { Refusal } from "../../refusal";
import type { World } from "../../world/World";
import { requireWords } from "../standing/decisions";
import { once, ownOf, requireStation, shownAsset } from "./desk";
import { dropUnworn, isUndecided, requireRevision } from "./drafts";
import type { Product, Submission } from "./records";

/** Long enough to see that the design is in review. */
const REVIEW_MS = 5000;
/** How often a review asks for changes. Nobody looks at the designs here, but makers should meet every answer. */
const CHANGES_EVERY = 5;

/** Of each creator, beside what is published. The oldest fall away, those that are over first. */
const MOST_SUBMISSIONS = 60;

export const submitDraft = withBody(StudioSubmitBody, (call, { requestId, stationId, draftId, revision }) =>
  once(call, requestId, () => {
    requireStation(call, stationId);
    const { studio } = call.world.record;
    const { design, revision: saved } = ownOf(call, studio.drafts, draftId);
    requireRevision(saved, revision);
    if (!isPresentable(design)) {
      throw new Refusal("INVALID_STATE", "Add a title, a description and a style tag first.");
    }
    // Only an undecided twin stands in the way, so a revision that was sent back or withdrawn can
    // be handed in again unchanged.
    const isSame = (other: Submission) => other.draftId === draftId && other.revision === revision;
    if (studio.submissions.some((other) => isSame(other) && isUndecided(other))) {
      throw new Refusal("INVALID_STATE", "This revision is already in review.", 409);
    }
    const unpublished = studio.submissions.filter(
      ({ ownerId, status }) => ownerId === call.account.id && status !== "published",
    );
    const isOver = (other: Submission) => !isUndecided(other);
    // The list is newest first, so searching from the end finds the oldest. Below the limit this
    // is false, which equals no submission, and the filter below removes nothing.
    const oldest =
      unpublished.length >= MOST_SUBMISSIONS && (unpublished.findLast(isOver) ?? unpublished.at(-1));
    studio.submissions = studio.submissions.filter((other) => other !== oldest);
    // Raised before it is used, so the first submission gets number 1. It does not fall when old
    // submissions drop out, so numbers are not given twice.
    studio.submissionCount++;
    // The design object is shared with the draft. Saving puts a new draft in place of the old one
    // instead of changing it, so what is under review stays as it was handed in.
    studio.submissions.unshift({
      id: randomUUID(),
      ownerId: call.account.id,
      draftId,
      revision,
      design,
      status: "submitted",
      number: studio.submissionCount,
      reviewAt: Date.now() + REVIEW_MS,
    });
    return {};
  }),
);

export function reviewDesigns(world: World): void {
  for (const submission of world.record.studio.submissions) {
    if (submission.status !== "submitted" || submission.reviewAt > Date.now()) continue;
    // Numbers run across all creators: 1 to 4 are approved, 5 is sent back, 6 to 9 are approved,
    // 10 is sent back.
    if (submission.number % CHANGES_EVERY === 0) {
      submission.status = "changes_requested";
      submission.feedback = "Please keep the colours further apart, so that the object can be told at night.";
    } else {
      submission.status = "approved";
    }
    world.changed();
  }
}

export const withdrawSubmission = actOn((call) => {
  const submission = ownSubmission(call, ["submitted", "approved"]);
  submission.status = "withdrawn";
});

export const publishSubmission = actOn((call) => {
  // Everybody reads its title and description.
  requireWords(call.world, call.account.id);
  const submission = ownSubmission(call, ["approved"]);
  const { studio } = call.world.record;
  const { design, draftId } = submission;
  // Later revisions of a draft join its product as further editions. Once that product is
  // withdrawn, publishing starts a new one, again from version 1.
  const product =
    studio.products.find((one) => one.draftId === draftId && !one.isWithdrawn) ?? newProduct(call, draftId);
  const used = design.textures.map(({ assetId }) => assetId);
  // Editions are only ever added at the end, so the length gives the next free version: after two
  // editions comes 3. The asset facts are copied in, so the edition can still name its pictures
  // when the creator's own list changes.
  product.editions.push({
    version: product.editions.length + 1,
    design,
    publishedAt: Date.now(),
    reports: [],
    assets: studio.assets.filter(({ id }) => used.includes(id)).map(shownAsset),
  });
  // Moves the product to the front, or adds it if it is new, by now with its first edition.
  studio.products = [product, ...studio.products.filter((other) => other !== product)];
  // Withdrawing an older revision would take this one with it.
  for (const older of studio.submissions) if (older.productId === product.id) older.productId = undefined;
  // Follows the loop, which would otherwise clear the productId set here.
  submission.status = "published";
  submission.productId = product.id;
});

export const withdrawProduct = actOn((call) => {
  const { studio } = call.world.record;
  const product = ownOf(call, studio.products, call.ids.id);
  // A second withdrawal under another request id ends quietly and is not an error.
  if (product.isWithdrawn) return;
  product.isWithdrawn = true;
  for (const submission of studio.submissions) {
    const { draftId, status } = submission;
    if (draftId === product.draftId && status === "published") submission.status = "withdrawn";
  }
  // Needs the mark set above: the product goes at once unless a structure still wears it.
  dropUnworn(call.world);
});

function newProduct({ account }: Call, draftId: string): Product {
  return {
    id: randomUUID(),
    ownerId: account.id,
    ownerName: account.characterName,
    draftId,
    isWithdrawn: false,
    editions: [],
  };
}

/**
 * Someone else's submission, or an unknown one, is reported as not found; the wrong status is a
 * conflict, so the client knows to refresh.
 */
function ownSubmission(call: Call, allowed: readonly Submission["status"][]): Submission {
  const submission = ownOf(call, call.world.record.studio.submissions, call.ids.id);
  if (allowed.includes(submission.status)) return submission;
  throw new Refusal("INVALID_STATE", "This submission has moved on. Refresh the review status.", 409);
}

/**
 * Must stay a function declaration: the constants above call it while the module loads, before
 * this point is reached.
 */
function actOn(act: (call: Call) => void) {
  return withBody(StudioActionBody, (call, { stationId, requestId }) =>
    once(call, requestId, () => {
      requireStation(call, stationId);
      act(call);
      return {};
    }),
  );
}

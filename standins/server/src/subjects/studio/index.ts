/*
 * Ties the Studio to the server: the records a new world and a new player begin with, the handler
 * behind each route, the review that runs every second and the clearing up after an account. The
 * parameter names in the paths are the ones the handlers read from call.ids, so renaming one here
 * means renaming it there.
 */
import type { Subject } from "../../world/subject";
import { discoverDesigns, hideMaker, readEditionAsset, reportDesign, searchCatalogue } from "./catalogue";
import { workspaceOf } from "./desk";
import { readAsset, readDraft, saveDraft, uploadTexture } from "./drafts";
import { publishSubmission, reviewDesigns, submitDraft, withdrawProduct, withdrawSubmission } from "./review";
import { sampleProducts } from "./samples";

const PATH = "/v1/studio";
const EDITION = `${PATH}/products/:id/versions/:version`;

/** Designs for objects: drafts, their review, and the catalogue of what was published. */
export const STUDIO: Subject = {
  // The samples are built anew for each world, because reports and withdrawals change products in
  // place.
  newWorld: () => ({
    studio: { drafts: [], assets: [], submissions: [], submissionCount: 0, products: sampleProducts() },
  }),
  newPlayer: () => ({ hiddenMakers: [], studioReceipts: [] }),
  routes: {
    [`GET ${PATH}/workspace`]: workspaceOf,
    [`POST ${PATH}/drafts`]: saveDraft,
    [`GET ${PATH}/drafts/:id`]: readDraft,
    [`POST ${PATH}/textures`]: uploadTexture,
    [`GET ${PATH}/assets/:id`]: readAsset,
    [`POST ${PATH}/submit`]: submitDraft,
    [`POST ${PATH}/submissions/:id/withdraw`]: withdrawSubmission,
    [`POST ${PATH}/submissions/:id/publish`]: publishSubmission,
    [`POST ${PATH}/products/:id/withdraw`]: withdrawProduct,
    [`GET ${PATH}/catalogue`]: searchCatalogue,
    [`POST ${PATH}/discovery`]: discoverDesigns,
    [`POST ${EDITION}/report`]: reportDesign,
    [`GET ${EDITION}/assets/:assetId`]: readEditionAsset,
    [`POST ${PATH}/makers/:id/hide`]: hideMaker,
  },
  everySecond: reviewDesigns,
  forget(world, accountId) {
    const { studio } = world.record;
    const isOthers = ({ ownerId }: { ownerId: string }) => ownerId !== accountId;
    // The files have to go first, while the list still tells which ids belong to the account.
    for (const asset of studio.assets) if (!isOthers(asset)) world.files.remove(asset.id);
    studio.drafts = studio.drafts.filter(isOthers);
    studio.assets = studio.assets.filter(isOthers);
    studio.submissions = studio.submissions.filter(isOthers);
    // Unlike a withdrawal, this does not spare products that finished works still wear.
    studio.products = studio.products.filter(isOthers);
  },
};

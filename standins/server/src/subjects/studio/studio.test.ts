/*
 * Drives the Studio's routes through `ask` as two players and checks saving, uploading, reviewing,
 * publishing, listing and withdrawing. The helpers build on each other: `save` yields a draft,
 * `submit` sends in its id and revision, and `publish` lets the review time pass and reads the
 * outcome from the workspace. They share the world and both players, which are set anew before
 * each test, so they work only inside one. Time moves by hand through `pass`, which both the
 * reviews and the upload limit need.
 */
import { randomUUID } from "node:crypto";
import { structureCentre } from "@brindova/content/machines";
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import { crc32, validateStudioPng } from "@brindova/content/studio/png-gate";
import type {
  StudioAsset,
  StudioCatalogueItem,
  StudioDraftRecord,
  StudioWireDesign,
  StudioWorkspace,
} from "@brindova/protocol/rest/studio";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { ask, emptyWorld, join, pass } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { samplePicture } from "./samples";

const STUDIO = "/v1/studio";
/**
 * The lookup is asserted: were the template gone from the content, the setup below would fail on
 * reading the hall.
 */
const HALL = CRAFT_QUARTER_BUILDINGS.find(({ templateId }) => templateId === "STUDIO_HALL")!;

let world: World;
let mara: LivePlayer;
let tom: LivePlayer;

// The fake clock comes first, so that whatever the world reads or schedules while it is built
// already runs on it.
beforeEach(() => {
  vi.useFakeTimers();
  world = emptyWorld();
  [mara, tom] = ["Mara", "Tom"].map((name) => join(world, name));
  // Both start in the hall, since a save from elsewhere is refused, as the last test shows.
  for (const player of [mara, tom]) player.record.position = structureCentre(HALL);
});
afterEach(() => vi.useRealTimers());

/**
 * Each call draws a new requestId. To send the same request twice, a test must keep one result and
 * pass it in both times.
 */
const station = () => ({ stationId: HALL.id, requestId: randomUUID() });

const LANTERN: StudioWireDesign = {
  title: "Harbour Light",
  description: "For late boats.",
  tags: ["glass"],
  targetId: "LANTERN",
  primaryColor: "#112233",
  accentColor: "#ffeecc",
  trimColor: "#556677",
  strokes: [],
  textures: [],
};

/**
 * What `change` holds wins over the defaults. Without it a new draft is made from revision 0; with
 * a draftId and expectedRevision 1, that draft moves on to revision 2.
 */
function save(player: LivePlayer, change: object = {}): StudioDraftRecord {
  const wish = { ...station(), expectedRevision: 0, design: LANTERN, ...change };
  return ask<{ draft: StudioDraftRecord }>(world, player, `POST ${STUDIO}/drafts`, wish).draft;
}

/**
 * The body is the bare picture, so the station and the request id travel in the query.
 */
function upload(player: LivePlayer, png: Uint8Array): StudioAsset {
  const query = new URLSearchParams(station());
  return ask<{ asset: StudioAsset }>(world, player, `POST ${STUDIO}/textures?${query}`, png).asset;
}

/** One of the textures that the sample designs wear. */
const SAMPLE_TEXTURE = "5d1a0000-0000-4000-8000-000000000100";
const workspaceOf = (player: LivePlayer) => ask<StudioWorkspace>(world, player, `GET ${STUDIO}/workspace`);
/**
 * The query goes into the path as it is, so callers write it encoded, with a plus for a space.
 */
const catalogue = (player: LivePlayer, query = "") =>
  ask<{ items: StudioCatalogueItem[] }>(world, player, `GET ${STUDIO}/catalogue?${query}`).items;

test("a save that is sent twice makes one revision, and an old one never replaces a newer", () => {
  const first = station();
  const draft = save(mara, first);
  // The same requestId answers the first draft again, although expectedRevision 0 would otherwise
  // ask for a new one.
  expect(save(mara, first)).toEqual(draft);
  expect(workspaceOf(mara).drafts).toEqual([{ ...draft, revision: 1 }]);

  const next = { draftId: draft.id, expectedRevision: 1 };
  expect(save(mara, next).revision).toBe(2);
  // `next` carries no requestId, so this is a new request and no repeat. It expects revision 1
  // while the draft stands at 2.
  expect(() => save(mara, next)).toThrow(expect.objectContaining({ code: "STALE_VERSION" }));
  // Tom names the current revision, so it is not a stale number that refuses him: to him the draft
  // does not exist.
  expect(() => save(tom, { ...next, expectedRevision: 2 })).toThrow(expect.objectContaining({ status: 404 }));
});

test("a Studio that is full of drawings still saves what makes them no heavier", () => {
  const drawn = (dabs: number) => {
    const strokes = Array.from({ length: dabs }, (_, x) => ({ x, y: 9, radius: 6, color: "#112233" }));
    return { design: { ...LANTERN, strokes } };
  };
  // 100 drafts of 200 strokes, 20,000 in all, fill the Studio: one more stroke in a new draft is
  // too much.
  const drafts = Array.from({ length: 100 }, () => save(mara, drawn(200)));
  expect(() => save(mara, drawn(1))).toThrow("Your Studio is full.");
  const { id: draftId } = drafts[50];
  // Replacing 200 strokes by 200 adds nothing, so it passes even in a full Studio.
  expect(save(mara, { draftId, expectedRevision: 1, ...drawn(200) }).revision).toBe(2);
  // Going from 200 strokes to 199 frees the room that the next new draft takes with its single
  // stroke. That makes 101 drafts, so it is the weight of the drawings that counts here and not
  // their number.
  save(mara, { draftId, expectedRevision: 2, ...drawn(199) });
  save(mara, drawn(1));
  save(tom, drawn(200));
});

test("a texture is sanitised, and only its owner gets it until it is published", () => {
  const png = samplePicture(SAMPLE_TEXTURE)!;
  expect(validateStudioPng(png)).toMatchObject({ ok: true, width: 128 });
  const asset = upload(mara, png);
  // The second upload has its own requestId and still answers the same asset: equal bytes are
  // recognised as one picture.
  expect(upload(mara, png)).toEqual(asset);
  expect(ask(world, mara, `GET ${STUDIO}/assets/${asset.id}`)).toEqual(Buffer.from(png));
  expect(() => ask(world, tom, `GET ${STUDIO}/assets/${asset.id}`)).toThrow("not in your Studio");
  expect(() => upload(mara, new TextEncoder().encode("GIF89a"))).toThrow("GIF image is rejected");

  // Tom knows the asset's id, but a design may not wear a texture from somebody else's Studio.
  expect(() => save(tom, wearing(asset))).toThrow("not in your Studio");
  const product = publish(mara, save(mara, wearing(asset)));
  const path = `GET ${STUDIO}/products/${product}/versions`;
  // Publishing opens the picture to others by way of the product's version. Version 2 does not
  // exist, so the same picture is refused there.
  expect(ask(world, tom, `${path}/1/assets/${asset.id}`)).toEqual(Buffer.from(png));
  expect(() => ask(world, tom, `${path}/2/assets/${asset.id}`)).toThrow("no longer published");
});

/** A picture unlike all others, as far as the gate looks. */
function pictureOf(number: number): Uint8Array {
  const sample = samplePicture(SAMPLE_TEXTURE)!;
  // One PNG chunk of 14 bytes: 4 for the length, 4 for the type, 2 of data and 4 for the checksum.
  // The data is the number itself, so it must fit into 16 bits.
  const pixels = Buffer.alloc(14);
  pixels.writeUInt32BE(2);
  pixels.write("IDAT", 4);
  pixels.writeUInt16BE(number, 8);
  // A PNG checksum covers the type and the data, bytes 4 to 9 here, but not the length. It must
  // come after both are written.
  pixels.writeUInt32BE(crc32(pixels, 4, 10), 10);
  // The first 33 bytes are the signature (8) and the header chunk (25); the last 12 are the empty
  // end chunk.
  return Buffer.concat([sample.subarray(0, 33), pixels, sample.subarray(-12)]);
}

test("a flood of pictures does not hold up the world", () => {
  // No time passes between these uploads. The test asks that one of the twenty is refused, not
  // which.
  expect(() => {
    for (let number = 0; number < 20; number++) upload(mara, pictureOf(number));
  }).toThrow("a lot at once");
  // The limit is counted per player, so Mara's flood does not stop Tom.
  upload(tom, pictureOf(0));
  pass(world, 3000);
  upload(mara, pictureOf(0));
});

const wearing = ({ id }: StudioAsset) => ({
  design: { ...LANTERN, textures: [{ assetId: id, slotName: "Glass" }] },
});

test("many pictures push out the oldest, but none that a design wears", () => {
  const [worn, spare] = [upload(mara, pictureOf(0)), upload(mara, pictureOf(1))];
  // The spare picture is worn in three places: by the draft, by the product and by the hall's
  // mark. The steps below undo them one by one, until nothing holds it.
  const draft = save(mara, wearing(spare));
  const productId = publish(mara, draft);
  const hall = world.rebuild(world.structure(HALL.id)!, { mark: { productId, version: 1 } });
  ask(world, mara, `POST ${STUDIO}/products/${productId}/withdraw`, station());
  // Neither what was withdrawn from the review wears it now, nor a finished work.
  world.rebuild(hall, { mark: undefined });
  save(mara, { draftId: draft.id, expectedRevision: 1, ...wearing(worn) });
  // 119 more pictures follow the first two. The two seconds between them keep the upload limit out
  // of the way.
  for (let number = 2; number <= 120; number++) {
    pass(world, 2000);
    upload(mara, pictureOf(number));
  }
  // By age alone picture 0 would go first. It stays because the draft wears it now, while picture
  // 1, the next oldest, is gone.
  expect(ask(world, mara, `GET ${STUDIO}/assets/${worn.id}`)).toEqual(Buffer.from(pictureOf(0)));
  expect(() => ask(world, mara, `GET ${STUDIO}/assets/${spare.id}`)).toThrow("not in your Studio");
});

/**
 * Takes the revision from the record it is given, so pass the answer of the latest save.
 */
function submit(player: LivePlayer, { id, revision }: StudioDraftRecord): void {
  const rights = { originalWork: true, rightsConfirmed: true, cosmeticOnlyConfirmed: true };
  const wish = { ...station(), draftId: id, revision, termsVersion: 1, ...rights };
  ask(world, player, `POST ${STUDIO}/submit`, wish);
}

/** Takes a draft through its review; answers the product's id. */
function publish(player: LivePlayer, draft: StudioDraftRecord): string {
  submit(player, draft);
  pass(world, 7000);
  // The newest submission stands first. The check below fails if the review asked for changes, so
  // a test cannot use this helper for a fifth review.
  const [{ id, status }] = workspaceOf(player).submissions;
  expect(status).toBe("approved");
  ask(world, player, `POST ${STUDIO}/submissions/${id}/publish`, station());
  // The workspace is read again, since the answer above dates from before the publishing.
  return workspaceOf(player).submissions[0].productId!;
}

test("every fifth review asks for changes, and only what is approved is published", () => {
  const drafts = Array.from({ length: 5 }, () => save(mara));
  for (const draft of drafts) submit(mara, draft);
  const [newest] = workspaceOf(mara).submissions;
  const publishNewest = () => ask(world, mara, `POST ${STUDIO}/submissions/${newest.id}/publish`, station());
  // The submission still waits for its review here; further down it has been sent back. Both times
  // publishing is refused in the same way.
  expect(publishNewest).toThrow("has moved on");
  pass(world, 7000);
  // The newest comes first, so the draft submitted fifth heads the list.
  expect(workspaceOf(mara).submissions.map(({ status }) => status)).toEqual([
    "changes_requested",
    ...Array(4).fill("approved"),
  ]);
  expect(publishNewest).toThrow("has moved on");
  expect(() => submit(mara, save(mara, { design: { ...LANTERN, tags: [] } }))).toThrow("style tag");
});

test("what waits for its review outlives the next one, however much its creator has published", () => {
  publish(mara, save(mara));
  const { submissions } = world.record.studio;
  // Copies go straight into the world's record, which spares sixty reviews. With the original, 61
  // finished submissions lie there before the two new ones arrive.
  submissions.push(...Array.from({ length: 60 }, () => ({ ...submissions[0], id: randomUUID() })));
  for (const draft of [save(mara), save(mara)]) submit(mara, draft);
  const waiting = workspaceOf(mara).submissions.filter(({ status }) => status === "submitted");
  expect(waiting).toHaveLength(2);
});

test("whoever may not write to others publishes nothing", () => {
  const draft = save(mara);
  const { id } = mara.account;
  world.record.decisions.push({ id, accountId: id, kind: "restrict", reason: "" });
  // The arrow covers submitting, review and publishing, so the test holds whichever step refuses.
  expect(() => publish(mara, draft)).toThrow("You may not write");
  expect(catalogue(tom, "q=harbour")).toEqual([]);
});

test("the catalogue shows the newest editions, without hidden makers and withdrawn designs", () => {
  // Four sample designs are on show before a player has published anything.
  expect(catalogue(tom)).toHaveLength(4);
  const draft = save(mara);
  const product = publish(mara, draft);
  publish(mara, save(mara, { draftId: draft.id, expectedRevision: 1 }));
  // Both editions belong to one product, which is listed once, with its latest version. The search
  // matches a word of the title together with the maker's name.
  expect(catalogue(tom, "q=harbour+mara")).toMatchObject([{ productId: product, version: 2 }]);
  expect(catalogue(tom, "category=cabin_facade")).toHaveLength(1);
  const discover = () =>
    ask<{ items: StudioCatalogueItem[] }>(world, tom, `POST ${STUDIO}/discovery`, { requestId: HALL.id })
      .items;
  expect(discover()).toEqual(discover());
  // The four samples and Mara's product make five; her two editions count once.
  expect(discover()).toHaveLength(5);

  const hide = (hidden: boolean) =>
    ask(world, tom, `POST ${STUDIO}/makers/${mara.account.id}/hide`, { hidden });
  hide(true);
  expect(catalogue(tom, "q=harbour")).toEqual([]);
  expect(workspaceOf(tom).hiddenMakers).toEqual([mara.account.id]);
  hide(false);
  expect(catalogue(tom, "q=harbour")).toHaveLength(1);
  ask(world, mara, `POST ${STUDIO}/products/${product}/withdraw`, station());
  expect(catalogue(tom, "q=harbour")).toEqual([]);
  // Nobody but Mara has saved, submitted or uploaded here, so forgetting her must leave these
  // lists empty.
  world.forget(mara.account.id);
  expect(world.record.studio).toMatchObject({ drafts: [], submissions: [], assets: [] });
});

test("a replaced revision offers no way to withdraw the newer one", () => {
  const draft = save(mara);
  const product = publish(mara, draft);
  publish(mara, save(mara, { draftId: draft.id, expectedRevision: 1 }));
  const offered = () => workspaceOf(mara).submissions.map(({ revision, productId }) => [revision, productId]);
  // Revision 1 was published under the same product but no longer names it. Otherwise its entry
  // would offer a withdrawal that hits revision 2.
  const newest = [
    [2, product],
    [1, undefined],
  ];
  expect(offered()).toEqual(newest);
  ask(world, mara, `POST ${STUDIO}/products/${product}/withdraw`, station());
  expect(workspaceOf(mara).submissions.map(({ status }) => status)).toEqual(["withdrawn", "withdrawn"]);
});

test("a withdrawn design leaves the saved world, but not while a finished work wears it", () => {
  const texture = upload(mara, pictureOf(0));
  const [worn, other] = [publish(mara, save(mara, wearing(texture))), publish(mara, save(mara))];
  world.rebuild(world.structure(HALL.id)!, { mark: { productId: worn, version: 1 } });
  for (const id of [worn, other]) ask(world, mara, `POST ${STUDIO}/products/${id}/withdraw`, station());
  // The samples are products too, so only Mara's are looked at. The unworn one is gone; the other
  // stays, marked as withdrawn.
  const left = world.record.studio.products.filter(({ ownerId }) => ownerId === mara.account.id);
  expect(left).toMatchObject([{ id: worn, isWithdrawn: true }]);
  const path = `GET ${STUDIO}/products/${worn}/versions/1/assets/${texture.id}`;
  // The hall still wears the design, so others must be able to load its picture even after the
  // withdrawal.
  expect(ask(world, tom, path)).toEqual(Buffer.from(pictureOf(0)));
});

test("whoever stands elsewhere saves nothing", () => {
  mara.record.position = { x: 0, y: 0 };
  expect(() => save(mara)).toThrow("Walk closer");
});

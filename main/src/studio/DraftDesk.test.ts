/*
 * Runs a DraftDesk against a service, a device storage and a clock that all live in memory. The
 * mocked transport passes each request to Service, which keeps drafts and revisions and can fail
 * on demand; the tests then compare the desk's state with the saves that arrived and with what the
 * device holds. Everything is rebuilt before each test. Within a test, opening another desk shares
 * the same service and storage, so it plays a second window or a later visit.
 */
import type { StudioDesign } from "@brindova/content/studio/design";
import type { StudioDraft, StudioDraftRecord } from "@brindova/protocol/rest/studio";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { ApiError } from "../network/api-error";
import { request, requestStudioPng } from "../network/transport";
import { DraftDesk } from "./DraftDesk";
import { STUDIO_LEGACY_STATE_KEY, STUDIO_RECOVERY_KEY_PREFIX } from "./recovery";

// Vitest lifts this call above the imports, so the desk gets these empty mocks too. They are given
// their behaviour before each test.
vi.mock("../network/transport", () => ({ request: vi.fn(), requestStudioPng: vi.fn() }));

const STATION = "station";
const CREATOR = "mara";
const RECOVERY = STUDIO_RECOVERY_KEY_PREFIX + CREATOR;
const PICTURE = "data:image/png;base64,AQID";
const ASSET = "11111111-1111-4111-8111-111111111111";

/** The studio service, as far as one creator sees it. */
class Service {
  /**
   * Newest first, as store puts each saved draft at the front.
   */
  drafts: StudioDraftRecord[] = [];
  /**
   * Records each save that arrives, including those that are answered with a failure, so tests can
   * count attempts and not just successes.
   */
  readonly saves: StudioDraft[] = [];
  /** What the next saves answer instead; the last one stays. */
  failures: Error[] = [];
  /** Whether a failing save has arrived all the same. */
  isDeafOnly = true;
  hasLostPictures = false;
  /**
   * Answers by request id. A repeated request gets the draft of the first time and raises no
   * revision, which is what makes sending it again harmless.
   */
  readonly #answered = new Map<string, StudioDraftRecord>();

  /**
   * Sorts requests by their path, and whatever matches no earlier case is taken for a save.
   * Uploading a picture also ends the state in which pictures are lost.
   */
  answer(path: string, body: unknown): unknown {
    if (path.endsWith("/workspace")) return { drafts: this.drafts, submissions: [], hiddenMakers: [] };
    if (path.includes("/textures?")) {
      this.hasLostPictures = false;
      return { asset: { id: ASSET, bytes: 3, width: 1, height: 1, sha256: "" } };
    }
    if (path.includes("/drafts/")) return { draft: this.drafts.find(({ id }) => path.endsWith(id)) };
    // A copy, so that later changes to the sent object can't alter the record.
    const save = structuredClone(body) as StudioDraft;
    this.saves.push(save);
    // Taken off the list, so each failure spoils one save: two entries make the next two fail and
    // let the third through.
    const failure = this.failures.shift();
    // Thrown before anything is stored, as if the request never arrived. With isDeafOnly off, the
    // draft is stored first and the failure thrown afterwards, as when only the answer is lost.
    if (failure && this.isDeafOnly) throw failure;
    const known = this.#answered.get(save.requestId);
    const draft = known ?? this.store(save);
    this.#answered.set(save.requestId, draft);
    if (failure) throw failure;
    return { draft };
  }

  /**
   * Accepts a save only if it builds on the current revision. A new draft has no predecessor,
   * counts as revision 0 and becomes revision 1.
   */
  store({ draftId, expectedRevision, design }: StudioDraft): StudioDraftRecord {
    const before = this.drafts.find(({ id }) => id === draftId);
    // Two kinds of loss give the same error: a draft id that is no longer there, and a design with
    // textures after the pictures were lost.
    const isLost = (draftId && !before) || (this.hasLostPictures && design.textures.length > 0);
    if (isLost) throw new ApiError("NOT_FOUND", "That design is not in your Studio.");
    if ((before?.revision ?? 0) !== expectedRevision) throw new ApiError("STALE_VERSION", "Too late.");
    const draft = {
      id: draftId ?? `draft-${this.#answered.size + 1}`,
      revision: expectedRevision + 1,
      design,
    };
    this.drafts = [draft, ...this.drafts.filter(({ id }) => id !== draftId)];
    return draft;
  }
}

let service: Service;
let stored: Map<string, string>;
/**
 * While set, writing to the device throws, as a browser does when its quota is used up. Reading
 * and removing still work.
 */
let isFull: boolean;

beforeEach(() => {
  vi.useFakeTimers();
  service = new Service();
  stored = new Map();
  isFull = false;
  // The reset also clears recorded calls, so a test can claim that no request was made at all.
  vi.mocked(request)
    .mockReset()
    .mockImplementation(async (path, _method, body) => service.answer(path, body) as never);
  vi.mocked(requestStudioPng).mockImplementation(async () => new Uint8Array([1, 2, 3]).buffer);
  vi.stubGlobal("localStorage", {
    getItem: (key: string) => stored.get(key) ?? null,
    removeItem: (key: string) => stored.delete(key),
    setItem(key: string, text: string) {
      if (isFull) throw new Error("Quota exceeded.");
      stored.set(key, text);
    },
  });
  vi.stubGlobal(
    "FileReader",
    class {
      /**
       * Every file reads as this one picture, whatever it contains.
       */
      result = PICTURE;
      onload = () => {};
      /**
       * Calls the handler at once instead of later, so no timer has to be advanced for it, but the
       * handler must be set before reading starts.
       */
      readAsDataURL = () => this.onload();
    },
  );
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Opens a desk for the usual creator. Leaving the station out, or passing undefined, means
 * STATION.
 */
async function opened(stationId: string | undefined = STATION): Promise<DraftDesk> {
  const desk = new DraftDesk(CREATOR, stationId);
  await desk.open();
  return desk;
}

const retitle = (desk: DraftDesk, title: string) => desk.edit((design) => ({ ...design, title }));
const titles = () => service.saves.map(({ design }) => design.title);
const ids = () => service.saves.map(({ requestId }) => requestId);
const lostLine = new TypeError("Failed to fetch");

// The edits fall at 0, 1900 and 3800 ms. At 5700 ms only 1900 ms have passed since the last one
// and nothing is sent; at 5900 ms the two seconds are over and only "c" goes out.
test("quick edits are saved once, two seconds after the last", async () => {
  const desk = await opened();
  expect(desk.state.status).toBe("New draft");
  for (const title of ["a", "b", "c"]) {
    retitle(desk, title);
    await vi.advanceTimersByTimeAsync(1900);
  }
  expect([desk.state.status, titles()]).toEqual(["Unsaved edits", []]);
  await vi.advanceTimersByTimeAsync(200);
  expect([desk.state.status, titles(), stored.has(RECOVERY)]).toEqual(["Saved revision 1", ["c"], false]);
  // With nothing left to save, the call returns the stored draft and sends no further request.
  expect(await desk.committedSave()).toMatchObject({ revision: 1 });
  expect(service.saves).toHaveLength(1);
});

// The service stores each of these saves although the answer is lost. "first" goes out three times
// under one request id and stays revision 1. "second" is sent again before "third", so the two
// become revisions 2 and 3: six requests, three ids.
test("what the service may have heard is sent again as it was, and doubles nothing", async () => {
  const desk = await opened();
  service.failures = [lostLine, lostLine];
  service.isDeafOnly = false;
  retitle(desk, "first");
  await expect(desk.committedSave()).rejects.toThrow();
  expect(desk.state).toMatchObject({ dirty: true, status: "The Studio could not save this change." });
  await expect(desk.committedSave()).rejects.toThrow();
  expect((await desk.committedSave())?.revision).toBe(1);

  service.failures = [lostLine];
  retitle(desk, "second");
  await expect(desk.committedSave()).rejects.toThrow();
  retitle(desk, "third");
  expect((await desk.committedSave())?.revision).toBe(3);
  expect(titles()).toEqual(["first", "first", "first", "second", "second", "third"]);
  expect(new Set(ids()).size).toBe(3);
});

// Both failures are overcome by retries within the minute, which makes three sends. The fourth is
// "second", which fails; after close no retry follows, so the count stays at four.
test("what a lost line kept back is saved once the line is there, unless the Studio was left", async () => {
  const desk = await opened();
  service.failures = [lostLine, lostLine];
  retitle(desk, "first");
  await vi.advanceTimersByTimeAsync(60_000);
  expect([desk.state.status, titles()]).toEqual(["Saved revision 1", ["first", "first", "first"]]);
  service.failures = [lostLine];
  retitle(desk, "second");
  await vi.advanceTimersByTimeAsync(2000);
  desk.close();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(service.saves).toHaveLength(4);
});

test("a design that the service refuses does not stand in the way of a better one", async () => {
  const desk = await opened();
  const refusal = new ApiError("TEXT_BLOCKED", "Choose another title.");
  service.failures = [refusal, refusal];
  retitle(desk, "rude");
  await expect(desk.committedSave()).rejects.toThrow("Choose another title.");
  retitle(desk, "kind");
  expect((await desk.committedSave())?.design.title).toBe("kind");
});

test("drawing goes on during a save, and nothing reads as saved that is not", async () => {
  const desk = await opened();
  retitle(desk, "early");
  const save = desk.committedSave();
  // Gives the save a turn to start with "early" before the title changes under it.
  await Promise.resolve();
  retitle(desk, "late");
  await save;
  expect(desk.state).toMatchObject({ dirty: true, status: "Unsaved edits" });
  // The device copy now builds on revision 1, which "early" became, but holds the later design.
  // Coming back to it would continue from the saved draft and not report a conflict.
  expect(JSON.parse(stored.get(RECOVERY)!)).toMatchObject({
    base: { revision: 1 },
    design: { title: "late" },
  });
  await vi.advanceTimersByTimeAsync(2000);
  expect(desk.state).toMatchObject({ dirty: false, status: "Saved revision 2" });
});

// The first desk is closed with its save still under way, and the call is deliberately not
// awaited. The next desk must find the finished draft, not leftover edits or a conflict.
test("who comes back during a save finds what it saved", async () => {
  const desk = await opened();
  retitle(desk, "left in a hurry");
  void desk.committedSave();
  desk.close();
  const { state } = await opened();
  expect(state).toMatchObject({ status: "Saved revision 1", dirty: false, conflict: null });
});

// Each round stores the draft but loses the answer, so the device still holds edits based on the
// older revision. The reopened desk must recognise the newer one as its own work.
test("a page that was closed before the answer came finds its own save, and no other session's", async () => {
  for (const title of ["first", "second"]) {
    const desk = await opened();
    service.failures = [lostLine];
    service.isDeafOnly = false;
    retitle(desk, title);
    await expect(desk.committedSave()).rejects.toThrow();
    desk.close();
    const { state } = await opened();
    expect(state).toMatchObject({ conflict: null, dirty: false, history: { present: { title } } });
  }
  expect(service.drafts).toMatchObject([{ revision: 2 }]);

  // Here an edit follows the lost answer. The service already has "third" as revision 3, and the
  // recovered edit goes on top as revision 4, without a conflict.
  const desk = await opened();
  service.failures = [lostLine];
  retitle(desk, "third");
  await expect(desk.committedSave()).rejects.toThrow();
  retitle(desk, "drawn in the tunnel");
  desk.close();
  const reopened = await opened();
  expect(reopened.state).toMatchObject({ conflict: null, dirty: true });
  await reopened.committedSave();
  expect(service.drafts).toMatchObject([{ revision: 4, design: { title: "drawn in the tunnel" } }]);
});

test("what comes too late for a Studio that was left takes nothing from the next visit", async () => {
  vi.stubGlobal("createImageBitmap", async () => ({ close() {} }));
  const left = await opened();
  retitle(left, "old");
  const draft = await left.committedSave();
  // Both are started but not awaited, so they finish only after the desk is closed and the next
  // one has edits of its own on the device.
  const late = [left.upload(new Blob()), left.loadDraft(draft)];
  left.close();
  const desk = await opened();
  retitle(desk, "new");
  await Promise.all(late);
  expect(JSON.parse(stored.get(RECOVERY)!).design.title).toBe("new");
});

// Both windows start from revision 1, and the other one moves the draft to revision 2. The slower
// save still expects 1 and is refused, after which that window must reload or save a copy.
test("two windows: the slower one chooses between the other's draft and a copy", async () => {
  const [one, other] = [await opened(), await opened()];
  retitle(one, "mine");
  const draft = await one.committedSave();
  await other.loadDraft(draft);
  retitle(other, "theirs");
  await other.committedSave();
  retitle(one, "mine again");
  await vi.advanceTimersByTimeAsync(2000);
  expect(one.state).toMatchObject({ status: "Too late.", conflict: { revision: 2 }, dirty: true });
  await expect(one.committedSave()).rejects.toThrow("Reload the saved revision");

  // The edits come back from the device together with the conflict, so closing the window doesn't
  // lose the choice.
  const reopened = await opened();
  expect(reopened.state.conflict?.revision).toBe(2);
  expect(reopened.state.history.present.title).toBe("mine again");
  await reopened.loadDraft(reopened.state.conflict!);
  expect(reopened.state.history.present.title).toBe("theirs");

  // A copy expects revision 0 and so becomes a draft of its own. The other window's version stays
  // untouched beneath it in the list.
  await one.saveCopy();
  expect(service.saves.at(-1)).toMatchObject({ expectedRevision: 0, design: { title: "mine again" } });
  expect(service.drafts.map(({ design }) => design.title)).toEqual(["mine again", "theirs"]);
});

test("who was slower on a bad line gets the choice once the line is there", async () => {
  const [one, other] = [await opened(), await opened()];
  retitle(one, "mine");
  await other.loadDraft(await one.committedSave());
  retitle(other, "theirs");
  await other.committedSave();
  retitle(one, "mine again");
  // The first request, the save, reaches the service and is refused as stale; the one after it
  // fails on the line. So the desk knows that it was too late but can't yet show the other draft,
  // and needs a retry for that.
  vi.mocked(request)
    .mockImplementationOnce(async (path, _method, body) => service.answer(path, body) as never)
    .mockRejectedValueOnce(lostLine);
  await vi.advanceTimersByTimeAsync(2000);
  expect(one.state).toMatchObject({ status: "Too late.", conflict: null });
  await vi.advanceTimersByTimeAsync(8000);
  expect(one.state.conflict?.design.title).toBe("theirs");
});

const texture = {
  id: "t",
  slotName: "Glass",
  width: 1,
  height: 1,
  bytes: 3,
  sha256Hex: "",
  dataUrl: PICTURE,
};
/**
 * The texture has no asset id yet, so a save has to upload the picture before the design can refer
 * to it.
 */
const wear = (desk: DraftDesk) => desk.edit((design) => ({ ...design, textures: [texture] }));

test("a picture is stored once, and comes back with the device's edits", async () => {
  const desk = await opened();
  wear(desk);
  await desk.committedSave();
  // The past holds one entry, from adding the texture. Filling in the asset id afterwards must not
  // become a second step to undo.
  expect(desk.state.history).toMatchObject({ past: [{}], present: { textures: [{ assetId: ASSET }] } });
  retitle(desk, "left behind");
  expect(JSON.parse(stored.get(RECOVERY)!).design.textures).toMatchObject([{ dataUrl: "" }]);
  const { state } = await opened();
  expect(state).toMatchObject({ status: "Recovered device edits", dirty: true, conflict: null });
  expect(state.history.present.textures).toMatchObject([{ slotName: "Glass", dataUrl: PICTURE }]);
});

test("what the service lost in a crash is saved anew", async () => {
  const desk = await opened();
  wear(desk);
  await desk.committedSave();
  // Removes the drafts and makes saves with textures fail until a picture is uploaded again.
  const crash = () => {
    service.drafts = [];
    service.hasLostPictures = true;
  };
  crash();
  retitle(desk, "still here");
  await vi.advanceTimersByTimeAsync(2000);
  // Revision 1 again, because the draft is created anew and doesn't continue the lost one. The
  // picture had to be uploaded once more before that could succeed.
  expect(desk.state).toMatchObject({ status: "Saved revision 1", dirty: false });
  expect(service.drafts).toMatchObject([{ design: { title: "still here", textures: [{ assetId: ASSET }] } }]);
  expect(desk.state.workspace.drafts).toEqual(service.drafts);

  // The device left the picture to the service, so only the rest can come back.
  retitle(desk, "left behind");
  desk.close();
  crash();
  // Fails on every call, unlike the single failures elsewhere. The desk must still become ready
  // and keep the title, and the texture is dropped so that the next save can go through.
  vi.mocked(requestStudioPng).mockRejectedValue(new ApiError("NOT_FOUND", "That texture is gone."));
  const reopened = await opened();
  expect(reopened.state).toMatchObject({ ready: true, status: "Recovered device edits" });
  await reopened.committedSave();
  expect(service.drafts).toMatchObject([{ design: { title: "left behind", textures: [] } }]);
});

// The first attempt fails in saving the old draft, so the desk stays with it. The second sends
// "old" again and only then switches, which is why it appears twice.
test("another draft waits until the old one is saved", async () => {
  const desk = await opened();
  retitle(desk, "old");
  service.failures = [lostLine];
  await expect(desk.loadDraft()).rejects.toThrow();
  expect(desk.state.history.present.title).toBe("old");
  await desk.loadDraft();
  expect(desk.state).toMatchObject({ status: "New draft", activeId: undefined, dirty: false });
  expect(titles()).toEqual(["old", "old"]);
});

test("edits are still saved when another draft can't be opened", async () => {
  const desk = await opened();
  // Put straight into the store, so it doesn't appear among the recorded saves. Nothing has been
  // answered yet, which is why its id is "draft-1".
  const { design } = service.store({
    stationId: STATION,
    requestId: "other",
    expectedRevision: 0,
    design: { ...desk.state.history.present, textures: [{ assetId: ASSET, slotName: "Glass" }] } as never,
  });
  retitle(desk, "kept");
  // One failure is enough, as the only texture of the other design has to be fetched before it can
  // be shown.
  vi.mocked(requestStudioPng).mockRejectedValueOnce(lostLine);
  await expect(desk.loadDraft({ id: "draft-1", revision: 1, design })).rejects.toThrow();
  await vi.advanceTimersByTimeAsync(2000);
  expect(titles()).toEqual(["kept"]);
});

// With no room on the device the edits stay dirty and the status says so. Once there is room, the
// same edits are written, and the next visit finds them without a single request.
test("a sketch stays on the device, and is not called saved when there is no room", async () => {
  const desk = await opened("");
  isFull = true;
  retitle(desk, "large");
  await vi.advanceTimersByTimeAsync(2000);
  const full = "Device storage is full. Keep Studio open until this draft is saved.";
  expect(desk.state).toMatchObject({ dirty: true, status: full });
  isFull = false;
  await desk.committedSave();
  expect(desk.state).toMatchObject({ dirty: false, status: "Saved to this device" });
  expect((await opened("")).state).toMatchObject({ status: "Recovered device edits" });
  expect(request).not.toHaveBeenCalled();
});

test("a design for an object that the service doesn't know can't be saved there", async () => {
  const desk = await opened();
  desk.edit((design) => ({ ...design, targetId: "PENNANT" }));
  await expect(desk.committedSave()).rejects.toThrow("Export this sketch");
});

test("a full object takes no more pictures, and no file may be too large", async () => {
  const desk = await opened();
  // One byte more than 2 MiB, which is 2 × 1024 × 1024 = 2,097,152 bytes. The size alone decides,
  // so a bare object is enough here.
  await expect(desk.upload({ size: 2_097_153 } as Blob)).rejects.toThrow("Choose a PNG up to 2 MiB.");
  // These two slots are all that the object offers, so the next upload finds none free.
  const textures = ["Frame", "Glass"].map((slotName) => ({ slotName }));
  desk.edit((design) => ({ ...design, textures: textures as StudioDesign["textures"] }));
  await expect(desk.upload(new Blob())).rejects.toThrow("Remove a texture");
});

test("a picture that the page can't show is not put on the object", async () => {
  const desk = await opened();
  const decode = vi.fn(async () => ({ close() {} }));
  vi.stubGlobal("createImageBitmap", decode);
  // Only the first decoding fails. The second upload gets the first slot, "Frame", so the failed
  // try left nothing behind.
  decode.mockRejectedValueOnce(new Error("The source image could not be decoded."));
  await expect(desk.upload(new Blob())).rejects.toThrow("Could not decode PNG image.");
  await desk.upload(new Blob());
  expect(desk.state.history.present.textures).toMatchObject([{ assetId: ASSET, slotName: "Frame" }]);
});

// The old state lies under one key for the whole device, and the creator noted inside decides who
// gets it. Its owner finds the title and a copy under a personal key, while another creator starts
// with the default design.
test("designs of the first Studio are found, by their creator only", async () => {
  const { history } = (await opened("")).state;
  const draft = { creatorId: CREATOR, data: { ...history.present, title: "years ago" } };
  stored.set(STUDIO_LEGACY_STATE_KEY, JSON.stringify({ draft }));
  expect((await opened("")).state.history.present.title).toBe("years ago");
  expect(stored.has(`${STUDIO_LEGACY_STATE_KEY}.${CREATOR}`)).toBe(true);
  const other = new DraftDesk("tom");
  await other.open();
  expect(other.state.history.present.title).toBe("Driftline Sea-Glass Lantern");
});

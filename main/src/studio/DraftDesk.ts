import {
  applyDesignEdit,
  type DesignHistory,
  newDesignHistory,
  redoDesignEdit,
  STUDIO_STYLE_TAGS,
  type StudioDesign,
  type StudioTexture,
  undoDesignEdit,
} from "@brindova/content/studio/design";
import { STUDIO_LIMITS } from "@brindova/content/studio/limits";
import {
  isStudioDesignTarget,
  type StudioDesignTarget,
  studioTarget,
} from "@brindova/content/studio/targets";
import type {
  StudioDraft,
  StudioDraftRecord,
  StudioWireDesign,
  StudioWorkspace,
} from "@brindova/protocol/rest/studio";
import { ApiError } from "../network/api-error";
import { messageOf } from "../network/messageOf";
import { randomUuid } from "../network/random";
import {
  fetchStudioAsset,
  fetchStudioDraft,
  fetchStudioWorkspace,
  readFileAsDataUrl,
  saveStudioDraft,
  studioTextureRecord,
  uploadStudioTexture,
} from "../network/studioClient";
import { decodeStudioPng, importStudioPng } from "./import-png";
import {
  type DraftBase,
  defaultStudioDraft,
  firstDesign,
  readRecovery,
  removeRecovery,
  type StudioRecoveryRecord,
  writeRecovery,
} from "./recovery";
import { bytesOfDataUrl, loadStudioDesignTextures } from "./textures";

const NOT_SAVED = "The Studio could not save this change.";

export interface DeskState {
  history: DesignHistory;
  /** Edits that are not saved yet. */
  dirty: boolean;
  /** The opening has finished. */
  ready: boolean;
  /** One line for the creator. */
  status: string;
  /** The draft as another session saved it. */
  conflict: StudioDraftRecord | null;
  workspace: StudioWorkspace;
  /** The saved draft that the edits build on. */
  activeId: string | undefined;
}

/** A save that has not succeeded, and the design that it carries. */
interface HeldSave {
  request: StudioDraft;
  design: StudioDesign;
}

const EMPTY_WORKSPACE: StudioWorkspace = { drafts: [], submissions: [], hiddenMakers: [] };
const STORAGE_FULL = "Device storage is full. Keep Studio open until this draft is saved.";
const IN_CONFLICT = "Reload the saved revision or save this edit as a separate copy.";
/** Refusals that say nothing of the design itself. */
const PASSING_REFUSALS = ["SERVER_BUSY", "UNAUTHENTICATED", "RATE_LIMITED"];
const RETRY_MS = 8000;

/**
 * Keeps one creator's design safe while it is edited: on the device after every edit, and with a station as numbered
 * revisions at the studio service. Everything that waits reads the state anew when it goes on.
 */
export class DraftDesk {
  readonly #creatorId: string;
  readonly #stationId: string | undefined;
  readonly #listeners = new Set<() => void>();
  #state: DeskState = {
    history: newDesignHistory(defaultStudioDraft()),
    dirty: false,
    ready: false,
    conflict: null,
    activeId: undefined,
    status: "Opening Studio…",
    workspace: EMPTY_WORKSPACE,
  };
  #base: DraftBase | null = null;
  #saved: StudioDraftRecord | null = null;
  #held: HeldSave | null = null;
  /** Settles with the last save, and never fails. A desk that was left may still be saving when the next one opens. */
  static #lastSave: Promise<unknown> = Promise.resolve();
  #autosave: ReturnType<typeof setTimeout> | undefined;
  #opening = new AbortController();

  /** Without a station the design stays on the device. */
  constructor(creatorId: string, stationId?: string) {
    this.#creatorId = creatorId;
    this.#stationId = stationId;
  }

  get state(): DeskState {
    return this.#state;
  }

  readonly subscribe = (listener: () => void): (() => void) => {
    this.#listeners.add(listener);
    return () => this.#listeners.delete(listener);
  };

  /** Lays out the edits left on the device, else the newest draft, else something to begin with. */
  async open(): Promise<void> {
    this.#opening.abort();
    this.#opening = new AbortController();
    const { signal } = this.#opening;
    try {
      await DraftDesk.#lastSave;
      const workspace = this.#stationId ? await fetchStudioWorkspace(signal) : EMPTY_WORKSPACE;
      const left = readRecovery(this.#creatorId);
      // The page may have been closed before it heard that its last save had arrived.
      const savedAs = (design: StudioRecoveryRecord["design" | "sent"]) =>
        left && design && workspace.drafts.find((draft) => isSaved(left.base, design, draft));
      const arrived = savedAs(left?.design);
      const recovery = arrived || !left ? null : { ...left, base: savedAs(left.sent) ?? left.base };
      const newest =
        arrived ?? workspace.drafts.find(({ id }) => id === recovery?.base?.id) ?? workspace.drafts[0];
      const design = recovery
        ? await withPictures(recovery.design, signal)
        : newest
          ? await loadStudioDesignTextures(newest.design, undefined, signal)
          : firstDesign(this.#creatorId);
      if (signal.aborted) return;
      if (arrived) removeRecovery(this.#creatorId);
      const base = recovery ? recovery.base : (newest ?? null);
      const isCurrent = newest?.id === base?.id && newest?.revision === base?.revision;
      this.#base = base && { id: base.id, revision: base.revision };
      this.#saved = isCurrent ? (newest ?? null) : null;
      this.#change({
        workspace,
        history: newDesignHistory(design),
        dirty: recovery !== null,
        ready: true,
        conflict: newest && newest.id === base?.id && !isCurrent ? newest : null,
        status: recovery ? "Recovered device edits" : statusOf(newest),
      });
    } catch (error) {
      if (signal.aborted) return;
      this.#change({ status: messageOf(error, "The Studio could not complete that action.") });
    }
  }

  /** A save under way finishes. */
  close(): void {
    this.#opening.abort();
    clearTimeout(this.#autosave);
  }

  edit(change: (design: StudioDesign) => StudioDesign): void {
    this.#edited(applyDesignEdit(this.#state.history, change));
  }

  undo(): void {
    this.#edited(undoDesignEdit(this.#state.history));
  }

  redo(): void {
    this.#edited(redoDesignEdit(this.#state.history));
  }

  /** Saves now, after the save before it. Gives the saved draft; nothing where the design stays on the device. */
  committedSave(): Promise<StudioDraftRecord | undefined> {
    clearTimeout(this.#autosave);
    const save = DraftDesk.#lastSave.then(() => this.#save());
    DraftDesk.#lastSave = save.catch(() => {});
    return save;
  }

  async refresh(): Promise<void> {
    if (this.#stationId) this.#change({ workspace: await fetchStudioWorkspace() });
  }

  /** Turns to another draft, or to a new one. Edits are saved first, unless another session's draft replaces them. */
  async loadDraft(draft?: StudioDraftRecord): Promise<void> {
    const design = draft ? await loadStudioDesignTextures(draft.design) : defaultStudioDraft();
    // Whoever goes on drawing meanwhile draws on the old draft.
    while (!this.#isLeft && this.#stationId && this.#state.dirty && !this.#state.conflict) {
      await this.committedSave();
    }
    if (this.#isLeft) return;
    clearTimeout(this.#autosave);
    this.#base = draft ? { id: draft.id, revision: draft.revision } : null;
    this.#saved = draft ?? null;
    this.#held = null;
    removeRecovery(this.#creatorId);
    this.#change({
      history: newDesignHistory(design),
      dirty: false,
      conflict: null,
      status: statusOf(draft),
    });
  }

  /** Leaves the other session its draft and goes on with a new one. */
  async saveCopy(): Promise<void> {
    this.#base = null;
    this.#saved = null;
    this.#held = null;
    this.#change({ conflict: null, dirty: true, status: "Separate draft ready to save" });
    this.#remember();
    await this.committedSave();
  }

  /** Adds a picture in the first free slot of the object. */
  async upload(file: Blob): Promise<void> {
    const { targetId, textures } = this.#present;
    const slotName = studioTarget(targetId)?.slotNames.find(
      (slot) => !textures.some((texture) => texture.slotName === slot),
    );
    if (!slotName) throw new Error("Remove a texture to free a material slot.");
    if (file.size > STUDIO_LIMITS.maxFileBytes) throw new Error("Choose a PNG up to 2 MiB.");
    const texture = await (this.#stationId
      ? storeTexture(this.#stationId, file, slotName)
      : importTexture(file, slotName));
    if (this.#isLeft) return;
    if (this.#present.targetId !== targetId) {
      throw new Error("Select the original object to use this texture.");
    }
    this.edit((design) => ({ ...design, textures: [...design.textures, texture] }));
  }

  /** The device's copy belongs to the next desk then. */
  get #isLeft(): boolean {
    return this.#opening.signal.aborted;
  }

  get #present(): StudioDesign {
    return this.#state.history.present;
  }

  #change(changes: Partial<DeskState>): void {
    this.#state = { ...this.#state, ...changes, activeId: this.#base?.id };
    for (const listener of this.#listeners) listener();
  }

  #edited(history: DesignHistory): void {
    this.#change({ history, dirty: true, status: "Unsaved edits" });
    this.#remember();
    this.#saveIn(STUDIO_LIMITS.autosaveDebounceMs);
  }

  #saveIn(delayMs: number): void {
    clearTimeout(this.#autosave);
    this.#autosave = setTimeout(() => {
      this.committedSave().catch((error) => this.#change({ status: messageOf(error, NOT_SAVED) }));
    }, delayMs);
  }

  /** Answers whether the device keeps the design now. */
  #remember(): boolean {
    const sent = this.#held?.request.design;
    const isKept = writeRecovery(this.#creatorId, { base: this.#base, design: this.#present, sent });
    if (!isKept) this.#change({ status: STORAGE_FULL });
    return isKept;
  }

  async #save(): Promise<StudioDraftRecord | undefined> {
    const design = this.#present;
    if (!this.#stationId) {
      if (this.#remember()) this.#change({ dirty: false, status: "Saved to this device" });
      return undefined;
    }
    if (this.#state.conflict) throw new Error(IN_CONFLICT);
    if (!this.#state.dirty && this.#saved) return this.#saved;
    const { targetId } = design;
    if (!isStudioDesignTarget(targetId)) {
      throw new Error("Export this sketch or choose a supported Studio target.");
    }
    this.#change({ status: "Saving draft…" });
    try {
      const repeated = await this.#repeatHeld();
      // Nothing was drawn since: a second request would only double the revision.
      if (repeated?.design === design) return this.#finish(repeated);
      const request = await this.#requestFor(this.#stationId, { ...design, targetId });
      return this.#finish(await this.#send({ request, design }));
    } catch (error) {
      if (this.#forgetLost(error)) return this.#save();
      await this.#meetConflict(error);
      this.#change({ status: messageOf(error, NOT_SAVED) });
      // Once the service can be reached again, nobody has to think of it.
      if (!isFinal(error) && !this.#isLeft) this.#saveIn(RETRY_MS);
      throw error;
    }
  }

  /** Sends again what may or may not have arrived, unchanged, so that the service can tell. */
  async #repeatHeld(): Promise<HeldSave | null> {
    const held = this.#held;
    if (!held) return null;
    try {
      await this.#send(held);
      // The device's copy must not build on an older revision than the service has.
      if (held.design !== this.#present) this.#remember();
      return held;
    } catch (error) {
      if (!isFinal(error) || error.code === "STALE_VERSION") throw error;
      // The service will never take it. What was drawn since may be just what it misses.
      this.#held = null;
      return null;
    }
  }

  async #send(save: HeldSave): Promise<HeldSave> {
    this.#held = save;
    const { draft } = await saveStudioDraft(save.request);
    this.#held = null;
    this.#base = { id: draft.id, revision: draft.revision };
    this.#saved = draft;
    return save;
  }

  async #requestFor(
    stationId: string,
    design: StudioDesign & { targetId: StudioDesignTarget },
  ): Promise<StudioDraft> {
    const { description = "", tags = [] } = design;
    const textures = design.textures.map(async ({ assetId, slotName, dataUrl }) => {
      if (assetId) return { assetId, slotName };
      const png = new Blob([bytesOfDataUrl(dataUrl)], { type: "image/png" });
      const { asset } = await uploadStudioTexture(stationId, png, randomUuid());
      return { assetId: asset.id, slotName };
    });
    const wire = {
      ...design,
      description,
      textures: await Promise.all(textures),
      tags: STUDIO_STYLE_TAGS.filter((tag) => tags.includes(tag)),
    };
    const base = this.#base;
    return {
      stationId,
      requestId: randomUuid(),
      ...(base && { draftId: base.id }),
      expectedRevision: base?.revision ?? 0,
      design: wire,
    };
  }

  /** The service has the design. Whether that covers the present one, only the present can tell. */
  #finish({ request, design }: HeldSave): StudioDraftRecord {
    const saved = this.#saved!;
    const { workspace, history } = this.#state;
    const drafts = [saved, ...workspace.drafts.filter(({ id }) => id !== saved.id)];
    this.#change({ workspace: { ...workspace, drafts } });
    if (history.present !== design) {
      this.#remember();
      return saved;
    }
    const stored = request.design.textures;
    const textures = design.textures.map((texture, index) => ({
      ...texture,
      assetId: stored[index].assetId,
    }));
    removeRecovery(this.#creatorId);
    this.#change({
      history: { ...history, present: { ...design, textures } },
      dirty: false,
      status: statusOf(saved),
    });
    return saved;
  }

  /**
   * What the service lost in a crash it gets anew. It doesn't say what it misses: the pictures come first, and if that is not
   * enough, the draft. Answers whether there is anything to try.
   */
  #forgetLost(error: unknown): boolean {
    if (!isNotFound(error)) return false;
    const { history, workspace } = this.#state;
    const { present } = history;
    if (present.textures.some(({ assetId }) => assetId)) {
      const textures = present.textures.flatMap(({ assetId, ...texture }) =>
        texture.dataUrl ? [texture] : [],
      );
      this.#change({ history: { ...history, present: { ...present, textures } } });
    } else if (this.#base) {
      const { id: lostId } = this.#base;
      this.#base = null;
      this.#saved = null;
      const drafts = workspace.drafts.filter(({ id }) => id !== lostId);
      this.#change({ workspace: { ...workspace, drafts } });
    } else {
      return false;
    }
    this.#held = null;
    this.#remember();
    return true;
  }

  /** Another session was faster: the creator decides whose draft stays. */
  async #meetConflict(error: unknown): Promise<void> {
    const isStale = error instanceof ApiError && error.code === "STALE_VERSION";
    if (!isStale || !this.#base) return;
    this.#held = null;
    const answer = await fetchStudioDraft(this.#base.id).catch(() => null);
    if (answer) this.#change({ conflict: answer.draft });
    // Without it there is nothing to choose from yet.
    else if (!this.#isLeft) this.#saveIn(RETRY_MS);
  }
}

function isSaved(
  base: DraftBase | null,
  design: StudioDesign | StudioWireDesign,
  draft: StudioDraftRecord,
): boolean {
  return (!base || base.id === draft.id) && contentOf(design) === contentOf(draft.design);
}

function contentOf({ tags = [], strokes, textures, ...design }: StudioDesign | StudioWireDesign): string {
  return JSON.stringify([
    design.title,
    design.description ?? "",
    design.targetId,
    design.primaryColor,
    design.accentColor,
    design.trimColor,
    [...tags].sort(),
    strokes.map(({ x, y, radius, color }) => [x, y, radius, color]),
    textures.map(({ assetId, slotName }) => [assetId, slotName]),
  ]);
}

function isFinal(error: unknown): error is ApiError {
  return error instanceof ApiError && !PASSING_REFUSALS.includes(error.code);
}

function isNotFound(error: unknown): boolean {
  return error instanceof ApiError && error.code === "NOT_FOUND";
}

function statusOf(draft: StudioDraftRecord | undefined): string {
  return draft ? `Saved revision ${draft.revision}` : "New draft";
}

async function storeTexture(stationId: string, file: Blob, slotName: string): Promise<StudioTexture> {
  const { asset } = await uploadStudioTexture(stationId, file, randomUuid());
  const png = await fetchStudioAsset(asset.id);
  (await decodeStudioPng(png)).close();
  return studioTextureRecord(slotName, asset, await readFileAsDataUrl(png));
}

async function importTexture(file: Blob, slotName: string): Promise<StudioTexture> {
  const result = await importStudioPng(file, slotName);
  if (!result.ok) throw new Error(result.error);
  return result.texture;
}

/** Fetches the pictures that the device left to the service. One that is lost there must not lock the Studio. */
async function withPictures(design: StudioDesign, signal: AbortSignal): Promise<StudioDesign> {
  const textures = design.textures.map(async (texture) => {
    const { assetId, slotName, dataUrl } = texture;
    if (!assetId || dataUrl) return texture;
    try {
      const stored = await loadStudioDesignTextures({ textures: [{ assetId, slotName }] }, undefined, signal);
      return { ...texture, dataUrl: stored.textures[0].dataUrl };
    } catch (error) {
      if (isNotFound(error)) return texture;
      throw error;
    }
  });
  return { ...design, textures: await Promise.all(textures) };
}

/*
 * Plays one account drawing in the studio from two devices, against a server world held in memory,
 * and checks that no dab is lost. Each device has a DraftDesk whose transport is replaced by a
 * request function that calls the world directly and can delay or drop a call. The random loop
 * edits, undoes, saves, uploads and reopens desks, while the set of drawn colours follows what
 * ought to survive. Time is faked, so nothing answers until the loop moves the clock. At the end
 * both devices save over a good line, and the colours are looked up in the drafts on the server.
 */
import { structureCentre } from "@brindova/content/machines";
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import type { StudioDesign } from "@brindova/content/studio/design";
import type { StudioWireDesign } from "@brindova/protocol/rest/studio";
import { Refusal } from "@brindova/server/refusal";
import { samplePicture } from "@brindova/server/subjects/studio/samples";
import { ask, emptyWorld, join } from "@brindova/server/testing/worlds";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { DraftDesk } from "../../main/src/studio/DraftDesk";
import { Chance } from "./lives";

const STEPS = Number(process.env.SOAK_COMMANDS ?? 1500);
/** A run that failed can be had again by its seed. */
const SEED = Number(process.env.SOAK_SEED ?? 1);

const HALL = CRAFT_QUARTER_BUILDINGS.find(({ templateId }) => templateId === "STUDIO_HALL")!;
const PICTURE = new Blob([new Uint8Array(samplePicture("5d1a0000-0000-4000-8000-000000000100")!)]);

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal("createImageBitmap", async () => ({ close() {} }));
  vi.stubGlobal(
    "FileReader",
    class {
      result = "data:image/png;base64,AQID";
      onload = () => {};
      readAsDataURL = () => this.onload();
    },
  );
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Under the fake timers this settles only when the test advances the clock.
 */
const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));
/** Each dab has a colour of its own. */
const dabsOf = ({ strokes }: StudioDesign | StudioWireDesign) => strokes.map(({ color }) => color);

test("a creator draws on two devices and bad lines, comes and goes, and finds every dab again", async () => {
  const chance = new Chance(SEED);
  const world = emptyWorld();
  const mara = join(world, "Mara");
  mara.record.position = structureCentre(HALL);
  /** Every dab that was neither undone nor given up for what the other device had saved. */
  const drawn = new Set<string>();
  // Taking out all of before and then adding all of after also handles undo: from dabs A, B to A,
  // both go and only A returns.
  const follow = (before: StudioDesign, after: StudioDesign) => {
    for (const dab of dabsOf(before)) drawn.delete(dab);
    for (const dab of dabsOf(after)) drawn.add(dab);
  };

  /** Storage, line and code of its own. */
  async function newDevice() {
    const line = { losses: 0, delayMs: 0 };
    const stored = new Map<string, string>();
    // Without a reset the second device would get the first one's modules and share their state.
    // ApiError is imported after it and before DraftDesk, so both use the same class and
    // instanceof checks hold.
    vi.resetModules();
    const { ApiError } = await import("../../main/src/network/api-error");
    const request = async (path: string, method = "GET", body?: unknown) => {
      // One draw decides the fate of both directions. With losses at 0.5, a luck below 0.25 never
      // reaches the server, one from 0.25 up to 0.5 is carried out but loses its answer, and the
      // rest go through.
      const luck = chance.next();
      await wait(20 + chance.below(line.delayMs + 1));
      if (luck < line.losses / 2) throw new TypeError("Failed to fetch");
      const sent = body instanceof Blob ? new Uint8Array(await body.arrayBuffer()) : body;
      let answer: unknown;
      try {
        // Both ways are cloned as a network would do it, so page and server never hold the same
        // object.
        answer = structuredClone(ask(world, mara, `${method} ${path}`, structuredClone(sent)));
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
        answer = new ApiError(error.code, error.message);
      }
      await wait(20 + chance.below(line.delayMs + 1));
      // It is done, and nobody hears of it.
      if (luck < line.losses) throw new TypeError("Failed to fetch");
      if (answer instanceof ApiError) throw answer;
      return answer;
    };
    vi.doMock("../../main/src/network/transport", () => ({
      request,
      requestStudioPng: (path: string) => request(path),
    }));
    vi.doMock("../../main/src/page/readStored", () => ({
      readStored: (key: string) => stored.get(key) ?? null,
      readStoredRecord: (key: string) => JSON.parse(stored.get(key) ?? "{}"),
      store: (key: string, text: string | null) =>
        text === null ? stored.delete(key) || true : !!stored.set(key, text),
    }));
    const { DraftDesk } = await import("../../main/src/studio/DraftDesk");
    const sitDown = () => {
      const desk = new DraftDesk(mara.account.id, HALL.id);
      let before = desk.state;
      desk.subscribe(() => {
        const { state } = desk;
        // A conflict that ends with an empty past counts as taking the other device's draft. What
        // lay on the sheet until then was given up and need not be found later.
        const hasReloaded = before.conflict && !state.conflict && state.history.past.length === 0;
        if (hasReloaded) for (const dab of dabsOf(before.history.present)) drawn.delete(dab);
        before = state;
      });
      void desk.open();
      return desk;
    };
    return { line, sitDown, desk: sitDown(), isBusy: false };
  }

  let dabs = 0;
  type Action = (desk: DraftDesk) => unknown;
  const strokes: Action[] = [
    ...Array<Action>(6).fill((desk) => {
      // The counter serves both devices, so no colour comes twice: the first dab is #000001, the
      // 255th is #0000ff.
      const dab = { x: 1, y: 1, radius: 6, color: `#${(++dabs).toString(16).padStart(6, "0")}` };
      // At 200 strokes the next dab pushes out the oldest, and follow then strikes that one from
      // the set too.
      desk.edit((design) => ({ ...design, strokes: [...design.strokes, dab].slice(-200) }));
    }),
    (desk) => desk.undo(),
    (desk) => desk.redo(),
    (desk) => desk.edit((design) => ({ ...design, textures: [] })),
  ];
  /** The screen lets one do one at a time. */
  const errands: Action[] = [
    (desk) => desk.upload(PICTURE),
    (desk) => desk.committedSave(),
    (desk) => {
      const { conflict, workspace, activeId } = desk.state;
      if (conflict) return chance.below(2) ? desk.saveCopy() : desk.loadDraft(conflict);
      return desk.loadDraft(chance.one(workspace.drafts.filter(({ id }) => id !== activeId)));
    },
  ];

  const devices = [await newDevice(), await newDevice()];
  for (let step = 0; step < STEPS; step++) {
    const device = chance.one(devices);
    const { desk, line } = device;
    if (chance.below(12) === 0) {
      desk.close();
      // The new desk starts from the same stored map and line as the old one, as after a page
      // reload.
      device.desk = device.sitDown();
      device.isBusy = false;
    } else if (desk.state.ready) {
      const before = desk.state.history.present;
      const action = chance.one(device.isBusy ? strokes : [...strokes, ...errands]);
      if (errands.includes(action)) device.isBusy = true;
      const isOver = () => {
        // An errand of a closed desk may end late, and must not free the desk that has taken its
        // place.
        if (device.desk === desk) device.isBusy = false;
      };
      // One that fails says so on the screen.
      void (async () => action(desk))().then(isOver, isOver);
      // The action has run up to its first await by now, so edits and undos already show in the
      // state. What an errand changes later is not seen here.
      follow(before, desk.state.history.present);
    }
    if (chance.below(20) === 0) {
      // The line is changed in place because request holds on to this very object.
      Object.assign(line, { losses: chance.one([0, 0, 0.5, 1]), delayMs: chance.one([0, 300, 5000]) });
    }
    await vi.advanceTimersByTimeAsync(chance.one([10, 100, 700, 3000]));
  }

  // The devices finish one after the other, so the second may meet a conflict with what the first
  // has just saved.
  for (const { desk, line, sitDown } of devices) {
    Object.assign(line, { losses: 0, delayMs: 0 });
    desk.close();
    await vi.advanceTimersByTimeAsync(30_000);
    const last = sitDown();
    await vi.advanceTimersByTimeAsync(5000);
    // Undoing something during an import can fill a slot twice: the screen asks to free it.
    last.edit((design) => ({ ...design, textures: [] }));
    void (last.state.conflict ? last.saveCopy() : last.committedSave());
    await vi.advanceTimersByTimeAsync(5000);
    expect(last.state).toMatchObject({ ready: true, dirty: false });
    last.close();
  }
  // Only missing dabs count as a failure. Drafts may hold more than the set, such as dabs that
  // were given up on one device.
  const kept = new Set(world.record.studio.drafts.flatMap(({ design }) => dabsOf(design)));
  expect([...drawn].filter((dab) => !kept.has(dab))).toEqual([]);
  expect(drawn.size).toBeGreaterThan(0);
}, 3_600_000);

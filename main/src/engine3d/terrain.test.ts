/*
 * Checks the ground window, from its size and lattice to its packed bytes, and then the client
 * that has windows built and offers them. The client tests use a fake worker that answers when
 * finish() is called, so each prepare() stands for one display frame and the order of events is
 * fixed. The bridge is a real mailbox, and a test plays the renderer by writing terrainReady: the
 * offer's id takes it, the negated id refuses it.
 */
import { DRIFTLINE_COVE } from "@brindova/content/open-land";
import { setTerrainPatchBatches } from "@brindova/content/world-terrain/patch-store";
import { afterEach, describe, expect, test, vi } from "vitest";
import { createGodotBridge } from "./mailbox";
import { OutdoorTerrainClient, type OutdoorTerrainRequest } from "./terrainClient";
import {
  buildTerrainWindowPacket,
  makeTerrainGrid,
  nearCraftGrounds,
  needsRecentre,
  snowLavaByte,
  terrainHalfSize,
  terrainUpdateTouchesWindow,
} from "./terrainWindow";

const { x, y } = DRIFTLINE_COVE;
const grid = makeTerrainGrid(x, y, 220, 1);

describe("a ground window", () => {
  // A width of 0 still gives 220 m. A hundredth of the zoom shows a hundred times as much, but the
  // reach grows only from 1160 to 4800, where it is capped.
  test.each([
    [0, 1, 220],
    [1280, 0.1, 1160],
    [1280, 0.001, 4800],
  ])("for %d pixels at zoom %d reaches %d m", (cssWidth, zoom, half) => {
    expect(terrainHalfSize(cssWidth, zoom)).toBe(half);
  });

  test("lies on the lattice and near its camera", () => {
    // 440 m across 128 steps are 3.4375 m each, which is 55 units. The nearest lattice point is
    // therefore at most 27.5 away.
    expect(grid.origin.wx % 55).toBe(0);
    expect(Math.abs(grid.origin.wx - x)).toBeLessThanOrEqual(27.5);
    expect(nearCraftGrounds(grid.origin)).toBe(true);
    expect(nearCraftGrounds({ wx: grid.origin.wx, wy: grid.origin.wy + 20_000 })).toBe(false);
  });

  test("is left at the threshold, not before, and for another size", () => {
    const origin = { wx: 0, wy: 0 };
    // The threshold itself already counts, in both directions. A camera right on the origin still
    // needs another window when the sizes differ.
    expect(needsRecentre(479, 0, origin, 480, 220, 220)).toBe(false);
    expect(needsRecentre(-480, 0, origin, 480, 220, 220)).toBe(true);
    expect(needsRecentre(0, 0, origin, 480, 138, 100)).toBe(true);
  });

  test("is touched by edits inside it and by those that may be anywhere", () => {
    const far = { minX: x + 9000, maxX: x + 9100, minY: y, maxY: y + 10 };
    expect(terrainUpdateTouchesWindow({ bbox: far }, grid.origin, 220)).toBe(false);
    expect(terrainUpdateTouchesWindow({ bbox: far, fullSync: true }, grid.origin, 220)).toBe(true);
    expect(terrainUpdateTouchesWindow({}, grid.origin, 220)).toBe(true);
  });

  test("packs heights, coast and surfaces where the renderer reads them", () => {
    const { buffer, header } = buildTerrainWindowPacket(grid);
    // 129 × 129 points are 16,641, at 16 bytes each. The values lie in blocks, one after another:
    // the coast begins after 4 bytes per point, at 66,564, and the clear flags after 11, at
    // 183,051.
    expect(buffer.byteLength).toBe(266_256);
    expect(header).toMatchObject({
      packetVersion: 1,
      gridSize: 129,
      halfSize: 220,
      region: "coastal-meadow",
    });
    const numbers = new DataView(buffer);
    const cells = Array.from({ length: 129 * 129 }, (_, cell) => ({
      heightCm: numbers.getInt32(cell * 4, true),
      coastDm: numbers.getInt32(66_564 + cell * 4, true),
      clear: numbers.getUint8(183_051 + cell),
    }));
    // Both signs have to agree: low ground out at sea and high ground inland. Swapped or shifted
    // blocks would hardly pass both checks.
    expect(cells.some(({ coastDm, heightCm }) => coastDm < -100 && heightCm < 0)).toBe(true);
    expect(cells.some(({ coastDm, heightCm }) => coastDm > 100 && heightCm > 0)).toBe(true);
    expect(Math.max(...cells.map(({ clear }) => clear))).toBe(1);
  });

  test("tells snow from lava in one byte", () => {
    // 128 is neither. The first value alone pushes the byte up to 255, a full second value pulls
    // it down to 0. The 0.05 is in single precision, which is slightly more than 0.05, and must
    // still leave 255.
    expect([snowLavaByte(0, 0), snowLavaByte(1, Math.fround(0.05)), snowLavaByte(1, 1)]).toEqual([
      128, 255, 0,
    ]);
  });
});

describe("the terrain client", () => {
  afterEach(() => setTerrainPatchBatches([]));

  function setUp() {
    const requests: OutdoorTerrainRequest[] = [];
    const worker = {
      postMessage: (request: OutdoorTerrainRequest) => requests.push(request),
      terminate: vi.fn(),
    } as unknown as Worker;
    const createWorker = vi.fn(() => worker);
    const client = new OutdoorTerrainClient(createWorker);
    const bridge = createGodotBridge();
    const prepare = (structures: { x: number; y: number; templateId: string; complete: boolean }[] = []) =>
      client.prepare(bridge, grid, () => true, structures);
    // The buffer of 16 bytes is no real window, so its length tells the worker's packet from one
    // built on this thread.
    const packet = { buffer: new ArrayBuffer(16), header: { originSeq: 1 } };
    const finish = () => worker.onmessage?.({ data: packet } as MessageEvent);
    return { requests, worker, createWorker, client, bridge, prepare, finish };
  }

  test("offers what the worker built, again when a building is added, and hands it over once taken", () => {
    const { requests, bridge, prepare, finish } = setUp();
    expect(prepare()).toBeUndefined();
    // The job is still pending, so this call must not send a second one.
    prepare();
    expect(requests).toHaveLength(1);
    finish();
    prepare();
    expect(bridge.terrainOffer).toMatchObject({ id: 1, gridId: 1, structures: "[]" });
    const bench = { x: grid.origin.wx + 16, y: grid.origin.wy, templateId: "BENCH", complete: true };
    // Other structures need a new offer, but the ground stays the same: the offer's id rises and
    // gridId does not.
    prepare([bench]);
    expect(bridge.terrainOffer).toMatchObject({ id: 2, gridId: 1 });
    expect(JSON.parse(bridge.terrainOffer!.structures)).toEqual([
      { x: 1, z: 0, templateId: "BENCH", complete: true, watered: false },
    ]);
    bridge.terrainReady = 2;
    // The same bench has to be passed again, or the structures would differ and a third offer
    // would go out instead.
    expect(prepare([bench])).toMatchObject({ gridId: 1, offer: { id: 2 } });
  });

  test("sends the live edits once, and drops a window that was built before the next ones", () => {
    const { requests, bridge, prepare, finish } = setUp();
    prepare();
    finish();
    prepare();
    // The list is as empty as before, but the revision is another, and that is enough to make the
    // staged window stale.
    setTerrainPatchBatches([], 7);
    prepare();
    expect(bridge.terrainOffer).toBeNull();
    // The call that drops the old window also asks for the next one, with the new edits in the
    // request.
    expect(requests.map(({ patches }) => patches?.revision)).toEqual([0, 7]);
    finish();
    prepare();
    expect(bridge.terrainOffer).not.toBeNull();
  });

  test("builds on this thread after a refusal, and never starts a worker again", () => {
    const { worker, createWorker, bridge, prepare, finish } = setUp();
    prepare();
    finish();
    prepare();
    // The refusal of offer 1. The next prepare() ends the worker and clears the offer, and the one
    // after it builds the window itself.
    bridge.terrainReady = -1;
    expect(prepare()).toBeUndefined();
    expect(worker.terminate).toHaveBeenCalled();
    expect(bridge.terrainOffer).toBeNull();
    prepare();
    expect(bridge.terrainOffer?.buffer.byteLength).toBe(266_256);
    expect(createWorker).toHaveBeenCalledOnce();
  });

  test("survives a worker that cannot start or that fails", () => {
    const bridge = createGodotBridge();
    const client = new OutdoorTerrainClient(() => {
      throw new Error("no workers here");
    });
    // The failed start is caught within this call, which goes on to build the window here, so a
    // single prepare() is enough.
    client.prepare(bridge, grid, () => true, []);
    expect(bridge.terrainOffer).not.toBeNull();

    const failing = setUp();
    failing.prepare();
    const preventDefault = vi.fn();
    // The error clears the pending job. Otherwise the next prepare() would wait for an answer that
    // does not come.
    failing.worker.onerror?.({ preventDefault } as unknown as ErrorEvent);
    failing.prepare();
    expect(preventDefault).toHaveBeenCalled();
    expect(failing.bridge.terrainOffer).not.toBeNull();
  });
});

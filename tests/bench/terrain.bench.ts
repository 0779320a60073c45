/*
 * Proves first that the quick terrain functions and the baked grids give exactly what the plain
 * formulas give, and then measures how many times as fast they are. The places come from a hash
 * and not from chance, so every run asks about the same ones. Proofs and timings of single points
 * share these places. The last figure builds the worker's modules with Vite and times how long
 * they take to load.
 */
import { isDeepStrictEqual } from "node:util";
import { Worker } from "node:worker_threads";
import { hashCell } from "@brindova/content/world-geography/hash";
import { DRIFTLINE_ANCHOR, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { bakeTerrainGrid } from "@brindova/content/world-terrain/grid-bake";
import { isBuildableAt, isWalkableAt, sampleTerrain } from "@brindova/content/world-terrain/sampler";
import { build } from "vite";
import { type Benchmark, type Figure, medianMs } from "./measure";
import { plainGrid } from "./plain/grid-bake";
import { plainSample } from "./plain/sampler";

interface Point {
  x: number;
  y: number;
}

const { width, height } = WORLD_DIMENSIONS;
/** Two kilometres around the start, where most players walk, and the whole world. */
const nearStart = scatter(2000, 1, (u, v) => ({
  x: DRIFTLINE_ANCHOR.x + (u - 0.5) * 32_000,
  y: DRIFTLINE_ANCHOR.y + (v - 0.25) * 32_000,
}));
const worldwide = scatter(2000, 2, (u, v) => ({ x: u * width, y: v * height }));
/**
 * 4000 points in all, half of them near the start, so that the overall figures weigh both sets
 * alike.
 */
const points = [...nearStart, ...worldwide];

/** World units across the block that is baked for the ground around the camera. */
const WINDOW = 16_384;
/**
 * Counts the points along a side, both edges included: 128 steps of 16,384 / 128 = 128 units.
 */
const CELLS = 129;

/** The quick forms of the terrain against its formulas, which `plain/` evaluates without any shortcut. */
export default {
  title: "Terrain: how many times as fast as the plain formulas, with the same results",
  async run() {
    // Both proofs throw at the first difference, so no speed is reported for results that are
    // wrong.
    provePointsAgree();
    proveGridsAgree();
    const x0 = DRIFTLINE_ANCHOR.x - WINDOW / 2;
    const y0 = DRIFTLINE_ANCHOR.y - WINDOW / 2;
    const bakeMs = medianMs(() => bakeTerrainGrid(x0, y0, WINDOW, CELLS, CELLS));
    // The same window as a list of points, row by row: index 130 is one step across and one down,
    // at `x0 + 128`, `y0 + 128`.
    const cells = Array.from({ length: CELLS * CELLS }, (_, index) => ({
      x: x0 + ((index % CELLS) * WINDOW) / (CELLS - 1),
      y: y0 + (Math.floor(index / CELLS) * WINDOW) / (CELLS - 1),
    }));
    return [
      ...speedUps("sampleTerrain", sampleTerrain, 2.5),
      ...speedUps("isWalkableAt", isWalkableAt, 8),
      ...speedUps("isBuildableAt", isBuildableAt, 8),
      times("a grid of 129 × 129, against as many plain samples", msOver(cells, plainSample, 3) / bakeMs, 4),
      { label: "a grid of 129 × 129", value: bakeMs, unit: "ms" },
      { label: "loading the terrain in a worker, in grids", value: (await loadingMs()) / bakeMs, unit: "×" },
    ];
  },
} satisfies Benchmark;

/**
 * Dividing by 2 ** 32 turns a 32-bit hash into a fraction, and `salt` keeps the two sets apart.
 * For `nearStart`, u = 0.5 and v = 0.25 fall right on the anchor.
 */
function scatter(count: number, salt: number, place: (u: number, v: number) => Point): Point[] {
  return Array.from({ length: count }, (_, i) =>
    place(hashCell(i, 0, salt) / 2 ** 32, hashCell(i, 1, salt) / 2 ** 32),
  );
}

/**
 * Only the figure over both sets gets the limit; the other two show where the gain comes from.
 */
function speedUps(name: string, ask: (x: number, y: number) => unknown, atLeast: number): Figure[] {
  // Plain time over quick time, so 30 ms against 10 ms gives 3. The plain side works out a whole
  // sample even where `ask` wants a single answer.
  const gain = (where: Point[]) => msOver(where, plainSample) / msOver(where, ask);
  return [
    times(name, gain(points), atLeast),
    times(`${name}, near the start`, gain(nearStart)),
    times(`${name}, worldwide`, gain(worldwide)),
  ];
}

function times(label: string, value: number, atLeast?: number): Figure {
  // Spreading `false` adds nothing, so a figure without a limit has no `atLeast` key at all.
  return { label, value, unit: "×", ...(atLeast !== undefined && { atLeast }) };
}

/**
 * The time is for one pass over all the points, not for one point, so only calls with the same
 * `where` can be compared.
 */
function msOver(where: Point[], ask: (x: number, y: number) => unknown, rounds = 9): number {
  return medianMs(() => {
    for (const { x, y } of where) ask(x, y);
  }, rounds);
}

/**
 * There is no tolerance: a difference in the last digit of a number already throws.
 */
function provePointsAgree(): void {
  for (const { x, y } of points) {
    const plain = plainSample(x, y);
    const same =
      isDeepStrictEqual(sampleTerrain(x, y), plain) &&
      isWalkableAt(x, y) === plain.walkable &&
      isBuildableAt(x, y) === plain.buildable;
    if (!same) throw new Error(`The terrain at ${x}, ${y} differs from its plain formulas.`);
  }
}

function proveGridsAgree(): void {
  // 41 centres in two sizes make 82 grids. Their points lie 16,384 / 32 = 512 and 65,536 / 16 =
  // 4096 units apart.
  for (const { x, y } of [DRIFTLINE_ANCHOR, ...worldwide.slice(0, 40)]) {
    for (const [size, cells] of [
      [WINDOW, 33],
      [65_536, 17],
    ]) {
      const same = isDeepStrictEqual(
        bakeTerrainGrid(x - size / 2, y - size / 2, size, cells, cells),
        plainGrid(x - size / 2, y - size / 2, size, cells, cells),
      );
      if (!same)
        throw new Error(`The grid of ${size} units around ${x}, ${y} differs from its plain formulas.`);
    }
  }
}

/** How long a terrain worker's modules take from their first line to their last, built as for a page. */
async function loadingMs(): Promise<number> {
  const built = await build({
    configFile: false,
    logLevel: "silent",
    build: {
      write: false,
      lib: {
        entry: new URL("./terrain-worker.ts", import.meta.url).pathname,
        formats: ["iife"],
        name: "terrain",
      },
    },
  });
  // Vite may return one result, a list or a watcher; the check below rules out the watcher, which
  // has no `output`.
  const [bundle] = Array.isArray(built) ? built : [built];
  if (!("output" in bundle)) throw new Error("The terrain worker was not built.");
  // The clock runs inside the worker, around the bundle's code, so starting the thread does not
  // count.
  const timed = `const start = performance.now();\n${bundle.output[0].code}\nrequire("node:worker_threads").parentPort.postMessage(performance.now() - start);`;
  const loads = [];
  // One worker at a time, so that they do not slow each other down; index 2 of the five sorted
  // times is the median.
  for (let round = 0; round < 5; round++) loads.push(await once(new Worker(timed, { eval: true })));
  return loads.sort((a, b) => a - b)[2];
}

function once(worker: Worker): Promise<number> {
  // A worker that throws rejects the promise, so the benchmark fails instead of waiting for a
  // message that never comes.
  return new Promise((resolve, reject) => worker.once("message", resolve).once("error", reject));
}

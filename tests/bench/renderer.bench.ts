/*
 * Draws one fixed, crowded scene in Chromium with a software renderer and reports draw calls,
 * triangles and the usual time between frames. busyPlace makes the scene, the driver boots the
 * renderer and publishes it, and the figures are read from the page afterwards. Only the draw
 * calls have a limit.
 */
import { startServer } from "@brindova/server/serve";
import { chromium } from "playwright-core";
import { findBrowser } from "../../tools/run/prepare.mjs";
import { driveRenderer } from "../stories/renderer-driver";
import type { Benchmark } from "./measure";

const TREES = ["oak", "pine", "grove", "jacaranda", "boulder", "shrub", "flower", "fern"];
const BUILDINGS = [
  "CABIN",
  "WORKSHOP",
  "MARKET_STORE",
  "LANTERN",
  "BENCH",
  "FARM_PLOT",
  "FENCE_WOOD",
  "MAILBOX",
];

/** A village of 60 buildings in a wood, with 24 people in it. */
export function busyPlace() {
  // Each spot turns 2.4 radians further, and the distance grows with the square root of its
  // number, which spreads the spots evenly without rows. With 6 apart, the fourth lies 12 from the
  // centre. Ids start at 0 in each list, so they are unique only within it.
  const spots = (count: number, apart: number) =>
    Array.from({ length: count }, (_, index) => {
      const angle = index * 2.4;
      const out = apart * Math.sqrt(index + 1);
      return { id: `${index}`, x: Math.sin(angle) * out, y: 4, z: Math.cos(angle) * out };
    });
  return {
    nodes: [],
    loot: [],
    eyeGeometryRevision: 1,
    structuresRevision: 1,
    features: spots(340, 6).map((spot, index) => ({
      ...spot,
      kind: TREES[index % 8],
      variant: index % 12,
      scale: 1,
    })),
    structures: spots(60, 7).map((spot, index) => ({
      ...spot,
      templateId: BUILDINGS[index % 8],
      rotation: (index % 4) * 90,
      complete: true,
      stage: 3,
      tier: 1,
    })),
    actors: spots(24, 2).map((spot) => ({ ...spot, yaw: 0, pose: "idle", displayName: `Sailor ${spot.id}` })),
  };
}

export default {
  title: "Local renderer: a busy place in a small window, drawn without a graphics card",
  async run() {
    const server = await startServer({ port: 0 });
    const browser = await chromium.launch({
      executablePath: findBrowser(),
      args: ["--use-angle=swiftshader", "--enable-unsafe-swiftshader", "--ignore-gpu-blocklist"],
    });
    try {
      const page = await browser.newPage({ baseURL: server.url, viewport: { width: 480, height: 300 } });
      await page.goto("/");
      const renderer = await driveRenderer(page);
      await renderer.boot();
      await renderer.offerGround();
      await renderer.publish(busyPlace());
      // The counts arrive as JSON text inside the mailbox, and only after the scene is published
      // do they include it.
      const { triangles, calls } = JSON.parse((await renderer.mailbox()).terrainWorkJson);
      const frameMs = await page.evaluate(async () => {
        // Resolves to the frame's own timestamp, so subtracting two of them gives the time between
        // frames.
        const next = () => new Promise<number>((resolve) => requestAnimationFrame(resolve));
        const times: number[] = [];
        for (let last = await next(); times.length < 40; ) {
          const now = await next();
          times.push(now - last);
          last = now;
        }
        // The middle of 40 sorted times, which a few slow frames hardly move.
        return times.sort((a, b) => a - b)[20]!;
      });
      return [
        { label: "draw calls", value: calls, unit: "", atMost: 300 },
        { label: "triangles", value: triangles, unit: "" },
        { label: "time from frame to frame", value: frameMs, unit: "ms" },
      ];
    } finally {
      // Runs after a failure too, so neither browser nor server outlives the benchmark.
      await browser.close();
      await server.close();
    }
  },
} satisfies Benchmark;

/*
 * Builds the game, finds the assets that the play page names in its `src` and `href` attributes,
 * and adds up their gzipped sizes. What scripts fetch later is not counted, and only the total has
 * a limit.
 */
import { execFileSync } from "node:child_process";
import { readFileSync } from "node:fs";
import { join, resolve } from "node:path";
import { gzipSync } from "node:zlib";
import type { Benchmark } from "./measure";

const ROOT = resolve(import.meta.dirname, "../..");
const DIST = join(ROOT, "main/dist");

const benchmark: Benchmark = {
  title: "What the title screen needs before it can be used (gzipped)",
  run() {
    // Comes first so that the sizes belong to the present sources; a failed build throws and ends
    // the run.
    execFileSync(process.execPath, [join(ROOT, "tools/run/build.mjs")], { stdio: "ignore" });
    const page = readFileSync(join(DIST, "play/index.html"), "utf8");
    // Keeps the leading slash in the path; `join` still puts it below `DIST`.
    const files = [...page.matchAll(/(?:src|href)="(\/assets\/[^"]+)"/g)].map(([, path]) => path);
    const figures = files.map((path) => ({
      label: path.slice("/assets/".length),
      value: gzipSync(readFileSync(join(DIST, path))).length / 1000,
      unit: "kB" as const,
    }));
    const total = figures.reduce((sum, { value }) => sum + value, 0);
    return [...figures, { label: "all together", value: total, unit: "kB", atMost: 110 }];
  },
};

export default benchmark;

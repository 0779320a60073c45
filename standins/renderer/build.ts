/*
 * Bundles the renderer into a single script in dist and puts the people model beside it;
 * command-line flags switch on watching and unminified output.
 */
import { copyFileSync, mkdirSync } from "node:fs";
import { join } from "node:path";
import { build } from "vite";

const here = import.meta.dirname;
const dist = join(here, "dist");
mkdirSync(dist, { recursive: true });

/** One classic script: the page adds it with a plain script element and then finds `window.Engine`. */
await build({
  configFile: false,
  root: here,
  logLevel: "warn",
  publicDir: false,
  build: {
    outDir: dist,
    emptyOutDir: false,
    license: { fileName: "licenses.md" },
    target: "es2022",
    watch: process.argv.includes("--watch") ? {} : null,
    rollupOptions: { checks: { bundlerTimings: false } },
    minify: !process.argv.includes("--readable"),
    lib: {
      entry: join(here, "src/main.ts"),
      formats: ["iife"],
      name: "brindovaRenderer",
      // A function's result is the whole file name, so Vite adds no format or extension.
      fileName: () => "index.js",
    },
  },
});
// Runs once per start: under --watch a changed model is not copied again.
copyFileSync(join(here, "assets/people.glb"), join(dist, "index.pck"));

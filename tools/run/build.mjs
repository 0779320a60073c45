import { installPackages, run, tool } from "./prepare.mjs";

/** Builds what a player needs: the pages and the local renderer. */
export function build(env = {}) {
  run(...tool("vite", "build", "main", "--logLevel", "warn"), env);
  run(...tool("tsx", "tools/site/prerender.ts"), env);
  run(...tool("tsx", "standins/renderer/build.ts"), env);
}

if (import.meta.filename === process.argv[1]) {
  installPackages();
  build();
}

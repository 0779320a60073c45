import { execFileSync } from "node:child_process";
import { resolve } from "node:path";
import react from "@vitejs/plugin-react";
import { defineConfig } from "vite";
import { pageTexts } from "./pageTexts.ts";

const page = (path: string) => resolve(import.meta.dirname, path);

/** The makers' page shows every shared piece; it is built for development and for tests only. */
const withMakersPage = process.env.BRINDOVA_MAKERS === "1";

export default defineConfig(({ command }) => ({
  root: import.meta.dirname,
  plugins: [pageTexts(), react()],
  define: {
    __BUILD_SOURCE_ID__: JSON.stringify(sourceId()),
  },
  build: {
    outDir: process.env.BRINDOVA_OUT ?? "dist",
    emptyOutDir: true,
    // The terms of the packages in it go out with the page.
    license: { fileName: "licenses.md" },
    // The world's data and the 3D library are one piece each. In kB.
    chunkSizeWarningLimit: 900,
    rollupOptions: {
      // How long a build took is no news for players.
      checks: { bundlerTimings: false },
      input: {
        landing: page("index.html"),
        guide: page("docs/index.html"),
        play: page("play/index.html"),
        invite: page("invite/index.html"),
        privacy: page("privacy/index.html"),
        deletion: page("delete-account/index.html"),
        ...(withMakersPage || command === "serve" ? { makers: page("makers/index.html") } : {}),
      },
    },
  },
  worker: { format: "es" as const },
  server: {
    proxy: {
      "/v1": { target: localServer(), ws: true },
      "/godot-engine": localServer(),
      "/feedback": localServer(),
      "/downloads": localServer(),
    },
  },
}));

function localServer(): string {
  return `http://127.0.0.1:${process.env.PORT ?? 8080}`;
}

/** Twelve hexadecimal digits that tell one build's files from another's. */
function sourceId(): string {
  try {
    return execFileSync("git", ["rev-parse", "--short=12", "HEAD"], {
      encoding: "utf8",
      stdio: "pipe",
    }).trim();
  } catch {
    return "000000000000";
  }
}

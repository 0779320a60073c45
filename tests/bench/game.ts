/*
 * Builds the pages and the renderer, then starts a server and a browser for benchmarks that need
 * the whole game.
 */
import { execFileSync } from "node:child_process";
import { join, resolve } from "node:path";
import { startServer } from "@brindova/server/serve";
import { chromium } from "playwright-core";
import { findBrowser, run, tool } from "../../tools/run/prepare.mjs";

const ROOT = resolve(import.meta.dirname, "../..");

/** The pages as players get them, with a local server and a browser that draws by software. */
export async function openGame() {
  const env = { ...process.env, BRINDOVA_OUT: "dist-bench" };
  const vite = join(ROOT, "node_modules/vite/bin/vite.js");
  // Waits for the build and throws if it fails, so the server never starts on pages that were not
  // built.
  execFileSync(process.execPath, [vite, "build", "main", "--logLevel", "error"], { cwd: ROOT, env });
  run(...tool("tsx", "standins/renderer/build.ts"));
  // Port 0 lets the system pick a free one, so callers must use the `url` that is answered.
  const server = await startServer({ port: 0, pages: join(ROOT, "main/dist-bench") });
  const browser = await chromium.launch({
    executablePath: findBrowser(),
    args: ["--use-angle=swiftshader", "--enable-unsafe-swiftshader", "--ignore-gpu-blocklist"],
  });
  const close = async () => {
    await browser.close();
    await server.close();
  };
  return { url: server.url, browser, close };
}

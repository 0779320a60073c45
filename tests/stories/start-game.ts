/*
 * Runs before the stories as Vitest's global setup: three build steps one after another, then one
 * server on a free port whose address the stories receive as `gameUrl`. The function it returns
 * closes that server at the end.
 */
import { execFileSync } from "node:child_process";
import { join, resolve } from "node:path";
import { startServer } from "@brindova/server/serve";
import type { TestProject } from "vitest/node";

const ROOT = resolve(import.meta.dirname, "../..");

declare module "vitest" {
  interface ProvidedContext {
    /** The address of the running game. */
    gameUrl: string;
  }
}

/** Builds the pages, the makers' page among them, and serves them to all stories. */
export default async function startGame(project: TestProject): Promise<() => Promise<void>> {
  // The folder name has to match the one served below.
  const env = { ...process.env, BRINDOVA_MAKERS: "1", BRINDOVA_OUT: "dist-stories" };
  // Waits for the step to end and throws if it exits with an error, so no server starts on a
  // failed build.
  const node = (...args: string[]) =>
    execFileSync(process.execPath, args, { cwd: ROOT, env, stdio: "inherit" });
  node("node_modules/vite/bin/vite.js", "build", "main", "--logLevel", "warn");
  node("node_modules/tsx/dist/cli.mjs", "tools/site/prerender.ts");
  node("node_modules/tsx/dist/cli.mjs", "standins/renderer/build.ts");
  const server = await startServer({ port: 0, pages: join(ROOT, "main/dist-stories") });
  project.provide("gameUrl", server.url);
  return () => server.close();
}

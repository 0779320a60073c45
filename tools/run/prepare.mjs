import { spawn, spawnSync } from "node:child_process";
import { createHash } from "node:crypto";
import { existsSync, readFileSync, writeFileSync } from "node:fs";
import { delimiter, join, resolve } from "node:path";

export const ROOT = resolve(import.meta.dirname, "../..");
const MARK = join(ROOT, "node_modules/.installed-lock");

/**
 * Installs the packages when there are none, and only adds what is missing when the lock file has changed since: without
 * a network those that are there remain.
 */
export function installPackages() {
  const lock = createHash("sha256")
    .update(readFileSync(join(ROOT, "package-lock.json")))
    .digest("hex");
  if (existsSync(MARK) && readFileSync(MARK, "utf8") === lock) return;
  const hasSome = existsSync(join(ROOT, "node_modules/vite"));
  console.log(hasSome ? "Adding packages…" : "Installing packages…");
  const quietly = ["--no-audit", "--no-fund", "--prefer-offline", "--loglevel=error"];
  const isDone = succeeds(...npm(hasSome ? ["install", "--no-save", ...quietly] : ["ci", ...quietly]));
  if (isDone) writeFileSync(MARK, lock);
  else if (hasSome) console.error("Some packages could not be added. Going on with those that are here.");
  else {
    console.error("The packages could not be installed. The first start needs a network.");
    process.exit(1);
  }
}

/** How npm itself is started: on Windows it is a script that only a shell runs. */
function npm(args) {
  const script = process.env.npm_execpath;
  if (script?.endsWith("npm-cli.js")) return [process.execPath, [script, ...args]];
  return process.platform === "win32" ? ["cmd.exe", ["/d", "/s", "/c", "npm", ...args]] : ["npm", args];
}

/** Runs a command to its end and stops the whole run when it fails. */
export function run(command, args, env = {}) {
  const result = spawnSync(command, args, { cwd: ROOT, stdio: "inherit", env: { ...process.env, ...env } });
  if (result.error) throw result.error;
  if (result.status !== 0) process.exit(result.status ?? 1);
}

/** Runs a command to its end and tells whether it succeeded. */
export function succeeds(command, args, env = {}) {
  return (
    spawnSync(command, args, { cwd: ROOT, stdio: "inherit", env: { ...process.env, ...env } }).status === 0
  );
}

/** Which package brings a program, where their names differ. */
const BROUGHT_BY = { biome: "@biomejs/biome", tsc: "typescript" };

/** How a program of our packages is started on any system: `run(...tool("vite", "build"))`. */
export function tool(name, ...args) {
  const folder = join(ROOT, "node_modules", BROUGHT_BY[name] ?? name);
  const { bin } = JSON.parse(readFileSync(join(folder, "package.json"), "utf8"));
  return [process.execPath, [join(folder, typeof bin === "string" ? bin : bin[name]), ...args]];
}

/** Runs a program beside this one. They end together. */
export function startProgram(command, args, env = {}) {
  const program = spawn(command, args, { cwd: ROOT, stdio: "inherit", env: { ...process.env, ...env } });
  for (const signal of ["SIGINT", "SIGTERM"]) process.on(signal, () => program.kill(signal));
  process.on("exit", () => program.kill());
  program.on("exit", (code) => process.exit(code ?? 0));
}

/** The browser for tests: the one that CHROMIUM names, else the first found on PATH. */
export function findBrowser() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const names = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable"];
  const folders = (process.env.PATH ?? "").split(delimiter);
  return names
    .flatMap((name) => folders.map((folder) => join(folder, name)))
    .find((path) => existsSync(path));
}

import { existsSync, mkdirSync, readFileSync, rmSync } from "node:fs";
import { join } from "node:path";
import { findBrowser, installPackages, ROOT, succeeds, tool } from "./prepare.mjs";

installPackages();
installBrowser();

const results = join(ROOT, "node_modules/.test-results");
rmSync(results, { recursive: true, force: true });
mkdirSync(results, { recursive: true });

let allWell = true;
step("Types", () => succeeds(...tool("tsc", "--noEmit")));
step("Lint and format", () => succeeds(...tool("biome", "check", ".")));
step("Import directions", () => succeeds(...tool("tsx", "tools/rooms/check.ts")));
step("Unit tests", () => vitest("unit"));
step("Browser stories", () => vitest("stories"));

const counts = ["unit", "stories"].map(countOf);
const passed = counts.reduce((sum, count) => sum + count.passed, 0);
const failed = counts.reduce((sum, count) => sum + count.failed, 0);
console.log(`\n${passed} passed, ${failed} failed`);
process.exit(allWell && failed === 0 && passed > 0 ? 0 : 1);

function step(title, work) {
  const start = Date.now();
  console.log(`\n── ${title}`);
  const well = work();
  console.log(`${well ? "ok" : "FAILED"} (${((Date.now() - start) / 1000).toFixed(1)} s)`);
  allWell &&= well;
}

function vitest(project) {
  const file = join(results, `${project}.json`);
  const reports = ["--reporter=default", "--reporter=json", `--outputFile.json=${file}`];
  return succeeds(...tool("vitest", "run", "--project", project, ...reports));
}

function countOf(project) {
  const file = join(results, `${project}.json`);
  if (!existsSync(file)) return { passed: 0, failed: 0 };
  const report = JSON.parse(readFileSync(file, "utf8"));
  return { passed: report.numPassedTests, failed: report.numFailedTests };
}

function installBrowser() {
  if (findBrowser()) return;
  const mayInstall =
    process.platform === "linux" && process.getuid?.() === 0 && existsSync("/usr/bin/apt-get");
  if (mayInstall) {
    console.log("Installing Chromium and fonts…");
    const quiet = { DEBIAN_FRONTEND: "noninteractive" };
    succeeds("apt-get", ["update", "-qq"], quiet);
    succeeds("apt-get", ["install", "-y", "-qq", "chromium", "fonts-noto-core", "fonts-noto-cjk"], quiet);
  }
  if (findBrowser()) return;
  console.error(
    "The browser tests need Chromium: install it (Debian: apt-get install chromium fonts-noto-core).",
  );
  process.exit(1);
}

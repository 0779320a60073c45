/*
 * Runs the type, lint, import, unit and browser checks one after the other and ends with a single
 * exit code for all of them. Packages and a browser are provided first, because the steps need
 * them. A failed step only clears `allWell`, so the later ones still run and report. Both vitest
 * runs leave a JSON report in a folder emptied beforehand, and the faults and totals printed at
 * the end are read from there.
 */
import { existsSync, mkdirSync, readFileSync, rmSync } from "node:fs";
import { join, relative } from "node:path";
import { findBrowser, installPackages, ROOT, succeeds, tool } from "./prepare.mjs";

installPackages();
installBrowser();

const results = join(ROOT, "node_modules/.test-results");
// A report left from an earlier run would be counted as this one's if vitest stopped before
// writing its own.
rmSync(results, { recursive: true, force: true });
mkdirSync(results, { recursive: true });

let allWell = true;
step("Types", () => succeeds(...tool("tsc", "--noEmit")));
step("Lint and format", () => succeeds(...tool("biome", "check", ".")));
step("Import directions", () => succeeds(...tool("tsx", "tools/rooms/check.ts")));
step("Unit tests", () => vitest("unit"));
step("Browser stories", () => vitest("stories"));

const reports = ["unit", "stories"].map(reportOf);
const passed = reports.reduce((sum, report) => sum + report.numPassedTests, 0);
const failed = reports.reduce((sum, report) => sum + report.numFailedTests, 0);
for (const fault of reports.flatMap(faultsOf)) console.log(fault);
console.log(`\n${passed} passed, ${failed} failed`);
// No passed test at all counts as a failure, as when neither report was written.
process.exit(allWell && failed === 0 && passed > 0 ? 0 : 1);

function step(title, work) {
  const start = Date.now();
  console.log(`\n── ${title}`);
  const well = work();
  console.log(`${well ? "ok" : "FAILED"} (${((Date.now() - start) / 1000).toFixed(1)} s)`);
  // The work is done before this line, so an earlier failure skips nothing; once false, it stays
  // false.
  allWell &&= well;
}

function vitest(project) {
  const file = join(results, `${project}.json`);
  const reporters = ["--reporter=default", "--reporter=json", `--outputFile.json=${file}`];
  return succeeds(...tool("vitest", "run", "--project", project, ...reporters));
}

function reportOf(project) {
  const file = join(results, `${project}.json`);
  if (!existsSync(file)) return { numPassedTests: 0, numFailedTests: 0, testResults: [] };
  return JSON.parse(readFileSync(file, "utf8"));
}

/** Each test that failed with the start of its reason, for whoever sees only the end of what was printed. */
function faultsOf({ testResults }) {
  return testResults.flatMap(({ name, message, assertionResults }) => {
    const failed = assertionResults.filter(({ status }) => status === "failed");
    const file = relative(ROOT, name);
    // A file that breaks before its tests run, such as on a bad import, has no failed test, only a
    // message of its own.
    if (failed.length === 0 && message) return [`\n✗ ${file}\n${startOf(message)}`];
    return failed.map(
      ({ fullName, failureMessages }) => `\n✗ ${file}: ${fullName}\n${startOf(failureMessages.join("\n"))}`,
    );
  });
}

function startOf(reason) {
  return reason.split("\n").slice(0, 12).join("\n");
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

/*
 * Collects the tracked TypeScript files, splits them into sources and tests, and links each
 * feature to both through the code names in its technical contract. Names without a home and
 * features without a test are all reported first, and then the run ends before any test starts or
 * anything is written. After that only tests without a recorded result are run, and the evidence
 * module is written anew as a whole. The top-level constants are built in order: the helpers at
 * the foot read `sources` and `tests`, so these must be filled before `features` is.
 */
import { execFileSync, spawnSync } from "node:child_process";
import { readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { basename, dirname, join, resolve } from "node:path";
import { PROOFS } from "@brindova/main/docs/registry/evidence.generated";
import { CHAPTER_TEXTS } from "@brindova/main/docs/registry/texts";
import { codeNamesIn } from "./codeNames";

/**
 * Holds the guide's features against the repository: finds the files behind every name in their technical contracts,
 * runs the tests that mention them, and writes down where things stand and how the tests went. Tests with a known
 * result run again only with `--all`.
 */
const ROOT = resolve(import.meta.dirname, "../..");
/**
 * The results of the last run are imported from this module at the start, so it must exist, with a
 * `PROOFS` in it, before the first run.
 */
const EVIDENCE = join(ROOT, "main/src/docs/registry/evidence.generated.ts");
type TestResult = [title: string, passed: boolean];

const MOST_SOURCES = 37;
const MOST_PROOFS = 23;

/**
 * The registry's own texts are left out because they spell every contract name, so a name gone
 * from the code would still find a home there.
 */
const tracked = execFileSync("git", ["ls-files", "api", "main", "standins", "tests"], {
  cwd: ROOT,
  encoding: "utf8",
})
  .split("\n")
  .filter((path) => /\.tsx?$/.test(path) && !/\.generated\.|\/locales\/|\/docs\/registry\//.test(path));
const files = tracked.map((path) => ({ path, text: readFileSync(join(ROOT, path), "utf8") }));
const isTest = (path: string) => /\.test\.tsx?$/.test(path);
/**
 * Helpers under `tests/` that are no tests themselves fall into neither group.
 */
const sources = files.filter(({ path }) => !isTest(path) && !path.startsWith("tests/"));
const tests = files.filter(({ path }) => isTest(path));

const features = Object.values(CHAPTER_TEXTS)
  .flat()
  .sort((a, b) => a.id.localeCompare(b.id))
  .map(({ id, technical_contract }) => {
    const names = codeNamesIn(technical_contract);
    const homes = names.map((name) => [name, homeOf(name)] as const);
    const unknown = homes.filter(([, home]) => !home).map(([name]) => name);
    // Goes on after a complaint, so that one run lists every feature at fault.
    if (unknown.length > 0) complain(`${id} names what the code does not have: ${unknown.join(", ")}`);
    const paths = [...new Set(homes.flatMap(([, home]) => home ?? []))].slice(0, MOST_SOURCES);
    return { id, paths, proofs: proofsOf(names, paths) };
  });

for (const { id, proofs } of features) if (proofs.length === 0) complain(`${id} has no test.`);
// Ends with the code 1 that `complain` has set, and leaves the old evidence as it was.
if (process.exitCode) process.exit();

/**
 * The order decides the ids: the first path becomes `TEST-0001`, and a new file in between moves
 * all later ones up.
 */
const proofPaths = [...new Set(features.flatMap(({ proofs }) => proofs))].sort();
/**
 * Keyed by path because ids shift between runs. A recorded failure counts as known too and is not
 * run again without `--all`.
 */
const known = new Map(
  process.argv.includes("--all")
    ? []
    : Object.values(PROOFS).map(([path, ...result]): [string, TestResult] => [path, result]),
);
const fresh = runTests(proofPaths.filter((path) => !known.has(path)));
const results = (path: string) => known.get(path) ?? fresh(path);
const proofIds = new Map(
  proofPaths.map((path, index) => [path, `TEST-${String(index + 1).padStart(4, "0")}`]),
);

writeFileSync(
  EVIDENCE,
  `// Written by \`npm run guide:review\`.
export const REVIEW_DATE = ${JSON.stringify(new Date().toISOString().slice(0, 10))};

/** Test files by id: where they stand, what they say first, and how they went. */
export const PROOFS: Readonly<Record<string, readonly [path: string, title: string, passed: boolean]>> = {
${proofPaths.map((path) => `  "${proofIds.get(path)}": ${JSON.stringify([path, ...results(path)])},`).join("\n")}
};

/** The source files behind each feature, and its tests. */
export const EVIDENCE: Readonly<Record<string, { paths: readonly string[]; proofs: readonly string[] }>> = {
${features
  .map(({ id, paths, proofs }) => {
    const ids = proofs.map((path) => proofIds.get(path));
    return `  "${id}": ${JSON.stringify({ paths, proofs: ids })},`;
  })
  .join("\n")}
};
`,
);
console.log(`${features.length} features, ${proofPaths.length} test files.`);

/** The file that declares a name; for a command or a field, the first that spells it. */
function homeOf(name: string): string | undefined {
  const declares = new RegExp(
    `export (?:default )?(?:async )?(?:const|function|class|interface|type) ${name}\\b`,
  );
  const spells = new RegExp(`\\b${name}\\b`);
  // A declaration anywhere wins over a mere mention in an earlier file.
  const home =
    sources.find(({ text }) => declares.test(text)) ?? sources.find(({ text }) => spells.test(text));
  return home?.path;
}

/** The tests that speak of these names or import their files; else those that stand beside the files. */
function proofsOf(names: readonly string[], paths: readonly string[]): string[] {
  // An `index` is imported by its folder's name, and `/index"` would say nothing about which one
  // is meant.
  const stems = paths.map((path) => basename(path).replace(/\.tsx?$/, "")).filter((stem) => stem !== "index");
  const speaks = new RegExp(
    [...names.map((name) => `\\b${name}\\b`), ...stems.map((stem) => `/${stem}"`)].join("|"),
  );
  const speaking = tests.filter(({ text }) => speaks.test(text));
  const folders = new Set(paths.map(dirname));
  const beside = tests.filter(({ path }) => folders.has(dirname(path)));
  return (speaking.length > 0 ? speaking : beside).slice(0, MOST_PROOFS).map(({ path }) => path);
}

function runTests(paths: readonly string[]): (path: string) => TestResult {
  // Without paths Vitest would run the whole project.
  if (paths.length === 0) return (path) => [path, false];
  const report = join(tmpdir(), `guide-review-${process.pid}.json`);
  const vitest = join(ROOT, "node_modules/vitest/vitest.mjs");
  const options = [
    "run",
    "--project",
    "unit",
    "--maxWorkers",
    "3",
    "--reporter=json",
    `--outputFile=${report}`,
  ];
  // A failing test is a result to record, so the exit status does not stop the run; if no report
  // was written, the read below throws before the evidence is touched.
  spawnSync(process.execPath, [vitest, ...options, ...paths], { cwd: ROOT, stdio: "inherit" });
  const { testResults } = JSON.parse(readFileSync(report, "utf8")) as {
    testResults: { name: string; status: string; assertionResults: { fullName: string }[] }[];
  };
  rmSync(report);
  return (path) => {
    // The report names files by absolute path.
    const result = testResults.find(({ name }) => name === join(ROOT, path));
    // A file missing from the report counts as failed, with its path for a title.
    return [result?.assertionResults[0]?.fullName ?? path, result?.status === "passed"];
  };
}

function complain(sentence: string): void {
  console.error(sentence);
  process.exitCode = 1;
}

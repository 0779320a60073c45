/*
 * Finds the `.bench.ts` files in its own folder, imports them one after another in sorted order
 * and prints the figures that each returns. A figure outside its limits gets a ✗ and is counted,
 * and that count decides the exit code.
 */
import { readdirSync } from "node:fs";
import { register } from "node:module";
import type { Benchmark, Figure } from "./measure";

/** Pages bring their styles along, which count for nothing here. */
const WITHOUT_STYLES = `export const load = (url, context, next) =>
  url.endsWith(".css") ? { format: "module", source: "", shortCircuit: true } : next(url, context);`;
// The hook reaches only modules that are loaded after this call, so the benchmarks have to be
// imported dynamically further down.
register(`data:text/javascript,${encodeURIComponent(WITHOUT_STYLES)}`);

/** Runs all benchmarks, or those whose file names hold one of the words given. */
const words = process.argv.slice(2);
const files = readdirSync(import.meta.dirname)
  .filter((name) => name.endsWith(".bench.ts"))
  .filter((name) => words.length === 0 || words.some((word) => name.includes(word)))
  .sort();

let missed = 0;
for (const file of files) {
  const { default: benchmark } = (await import(`./${file}`)) as { default: Benchmark };
  console.log(`\n${benchmark.title}`);
  for (const figure of await benchmark.run()) {
    if (isMissed(figure)) missed++;
    console.log(
      `  ${isMissed(figure) ? "✗" : " "} ${figure.label}: ${figure.value.toFixed(2)} ${figure.unit}${limitOf(figure)}`,
    );
  }
}
process.exit(missed > 0 ? 1 : 0);

function isMissed({
  value,
  atMost = Number.POSITIVE_INFINITY,
  atLeast = Number.NEGATIVE_INFINITY,
}: Figure): boolean {
  // Negated as a whole so that NaN, which fails both comparisons, counts as missed even without a
  // limit.
  return !(value <= atMost && value >= atLeast);
}

function limitOf({ atMost, atLeast }: Figure): string {
  if (atMost !== undefined) return ` (at most ${atMost})`;
  return atLeast !== undefined ? ` (at least ${atLeast})` : "";
}

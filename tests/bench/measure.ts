/** One measured figure. Limits are on ratios within one run, since machines differ and are noisy. */
export interface Figure {
  label: string;
  value: number;
  unit: "×" | "s" | "ms" | "kB" | "";
  /** The run fails when the value lies above `atMost` or below `atLeast`. */
  atMost?: number;
  atLeast?: number;
}

/** What each `*.bench.ts` exports as its default. */
export interface Benchmark {
  title: string;
  run(): Promise<Figure[]> | Figure[];
}

/** The median time of one call in milliseconds, after a warm-up. */
export function medianMs(work: () => unknown, rounds = 15): number {
  for (let round = 0; round < 3; round++) work();
  const times = Array.from({ length: rounds }, () => {
    const start = performance.now();
    work();
    return performance.now() - start;
  });
  return times.sort((a, b) => a - b)[rounds >> 1];
}

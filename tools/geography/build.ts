import { execFileSync } from "node:child_process";
import { writeFileSync } from "node:fs";
import { join, resolve } from "node:path";
import { drawCoasts } from "./coasts";

/**
 * Writes the world's geography into the content package, in steps that build on each other: the coasts, the rasters that
 * need them, the shore entries, the sea-caves and the great trees. Then it checks that everything stands on good ground:
 * `npx tsx tools/geography/build.ts`.
 */
const DATA = resolve(import.meta.dirname, "../../api/packages/content/src/world-geography/data");

const landmasses = drawCoasts()
  .map(
    ({ id, region, points }) => `  { id: "${id}", region: "${region}", points: ${JSON.stringify(points)} },`,
  )
  .join("\n");
writeFileSync(
  join(DATA, "landmasses.ts"),
  `import type { RegionId } from "../regions";

/** A coast as a closed ring, in atlas units. Written by tools/geography. */
export interface Landmass {
  readonly id: string;
  readonly region: RegionId;
  readonly points: readonly (readonly [x: number, y: number])[];
}

export const LANDMASSES: readonly Landmass[] = [
${landmasses}
];
`,
);

// Each step reads what the one before it wrote, so each gets a process of its own.
for (const step of ["build-rasters.ts", "build-entries.ts", "build-caves.ts", "build-trees.ts", "check.ts"]) {
  execFileSync("npx", ["tsx", join(import.meta.dirname, step)], { stdio: "inherit" });
}

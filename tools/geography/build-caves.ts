/*
 * Works out the mouth of each sea-cave site and writes the points into a generated module, in the
 * order of the sites, so that an index means the same cave in both.
 */
import { writeFileSync } from "node:fs";
import { resolve } from "node:path";
import { placeSeaCave } from "@brindova/content/sea-caves/placing";
import { SEA_CAVE_SITES } from "@brindova/content/sea-caves/sites";

const places = SEA_CAVE_SITES.map((site) => {
  const { x, y } = placeSeaCave(site);
  return `  [${x}, ${y}], // ${site.name}`;
});
writeFileSync(
  resolve(import.meta.dirname, "../../api/packages/content/src/sea-caves/places.generated.ts"),
  `/** The mouth of every sea-cave in world units. Written by tools/geography. */
export const SEA_CAVE_PLACES: readonly (readonly [x: number, y: number])[] = [
${places.join("\n")}
];
`,
);

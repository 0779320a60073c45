import { assetUrl } from "../../page/assets";
import type { Scene } from "../../scene/runtime";

/** The sheets of art by name. The scenes know them by these names; whoever paints fetches them (`sheets.ts`). */

export const PAINTED_SHEETS = [
  ...["ground", "cabin", "fixtures", "sailor", "water", "props", "details", "finishes"],
  ...["coastal-meadow-interior", "coastal-meadow-details", "features-trees", "features-rocks"],
] as const;

export const OBSERVATORY_SHEETS = ["observatory-dome", "observatory-platform", "observatory-paving"] as const;

export function sheetPath(sheet: string): string {
  return `/game/${sheet}-v${sheet === "observatory-dome" ? 2 : 1}.webp`;
}

export function loadPaintedSheets({ load }: Pick<Scene, "load">, withObservatory = false): void {
  load.setCORS("anonymous");
  const sheets = withObservatory ? [...PAINTED_SHEETS, ...OBSERVATORY_SHEETS] : PAINTED_SHEETS;
  for (const sheet of sheets) load.image(`painted-${sheet}`, assetUrl(sheetPath(sheet)));
}

import { drawEntryCoast, SETTLED_ENTRIES } from "./entry-coasts";
import { LANDMASS_PLANS } from "./landmasses";
import { type CoastPoint, redraw, thin, traceOutlines } from "./outlines";
import { FIRST_START_POINT, isNearStart, startCoast } from "./start";

export interface DrawnLandmass {
  id: string;
  region: string;
  points: [x: number, y: number][];
}

/** Draws all coasts of the world. */
export function drawCoasts(): DrawnLandmass[] {
  const outlines = traceOutlines();
  outlines[1] = beginningAt(startCoast()[FIRST_START_POINT], redraw(outlines[1], isNearStart, startCoast()));
  for (const { landmass, ...entry } of SETTLED_ENTRIES) {
    outlines[landmass] = drawEntryCoast(outlines[landmass], entry);
  }
  return outlines.map((outline, index) => ({
    id: `coast-v2-${String(index).padStart(4, "0")}`,
    region: LANDMASS_PLANS[index].region,
    points: thin(outline, LANDMASS_PLANS[index].points).map(rounded),
  }));
}

function beginningAt(start: CoastPoint, outline: CoastPoint[]): CoastPoint[] {
  const first = outline.findIndex(({ x, y }) => x === start.x && y === start.y);
  return [...outline.slice(first), ...outline.slice(0, first)];
}

function rounded({ x, y }: CoastPoint): [number, number] {
  return [Math.round(x * 10_000) / 10_000, Math.round(y * 10_000) / 10_000];
}

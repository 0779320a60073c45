/*
 * Turns the traced outlines into the finished coast rings, in atlas units. Start and settled
 * entries are drawn into the full outlines, which are then thinned, cut by inlets and joined by
 * the lagoon shores. Landmasses are known by their index throughout, so their order must match the
 * plans.
 */
import { drawEntryCoast, SETTLED_ENTRIES } from "./entry-coasts";
import { drawInlet, INLETS } from "./inlets";
import { LANDMASS_PLANS } from "./landmasses";
import { type CoastPoint, redraw, thin, thinOnGrid, traceOutlines } from "./outlines";
import { FIRST_START_POINT, isNearStart, startCoast } from "./start";

export interface DrawnLandmass {
  id: string;
  region: string;
  points: [x: number, y: number][];
}

/** The landmass with the start. Its rules shape its lakes themselves. */
const START = 1;

/** Draws all coasts of the world, and after them the shores of the lagoons. */
export function drawCoasts(): DrawnLandmass[] {
  const lands = traceOutlines();
  const coasts = lands.map(({ coast }) => coast);
  coasts[START] = beginningAt(
    startCoast()[FIRST_START_POINT],
    redraw(coasts[START], isNearStart, startCoast()),
  );
  for (const { landmass, ...entry } of SETTLED_ENTRIES) {
    coasts[landmass] = drawEntryCoast(coasts[landmass], entry);
  }
  const rings = coasts.map((coast, index) => ({
    region: LANDMASS_PLANS[index].region,
    outline: (index <= START ? thinOnGrid : thin)(coast, LANDMASS_PLANS[index].points),
  }));
  // Cutting after thinning keeps every point of an inlet.
  for (const inlet of INLETS) rings[inlet.landmass].outline = drawInlet(rings[inlet.landmass].outline, inlet);
  // Each lagoon keeps about 40 percent of its points: 50 become 20.
  const lagoons = lands.flatMap((land, index) =>
    (index === START ? [] : land.lagoons).map((shore) => ({
      region: LANDMASS_PLANS[index].region,
      outline: thin(shore, Math.round(shore.length * 0.4)),
    })),
  );
  // Lagoons come last, so their number never shifts a coast's id.
  return [...rings, ...lagoons].map(({ region, outline }, index) => ({
    id: `coast-v2-${String(index).padStart(4, "0")}`,
    region,
    points: outline.map(rounded),
  }));
}

function beginningAt(start: CoastPoint, outline: CoastPoint[]): CoastPoint[] {
  // The match is exact, so the start must be in the outline with unchanged coordinates.
  const first = outline.findIndex(({ x, y }) => x === start.x && y === start.y);
  return [...outline.slice(first), ...outline.slice(0, first)];
}

function rounded({ x, y }: CoastPoint): [number, number] {
  return [Math.round(x * 10_000) / 10_000, Math.round(y * 10_000) / 10_000];
}

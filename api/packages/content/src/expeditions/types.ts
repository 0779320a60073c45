import type { ActionName } from "../usables";
import type { Point } from "../world-geography/units";

/** The shared shape of the cooperative interiors. Cells are 32 world units wide and count from the corner. */

export const GROUP_BANDS = ["solo", "small", "medium", "large"] as const;

/** How large a group an interior was laid out for. */
export type GroupBand = (typeof GROUP_BANDS)[number];

export type CellPoint = Readonly<Point>;

export interface CellRect {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** A control that the group works at. Each interior uses the fields that it needs. */
export interface ExpeditionStation {
  id: string;
  label: string;
  cell: CellPoint;
  safePad?: CellPoint;
  action: ActionName;
  phase?: number;
  /** The bay that it belongs to. */
  branch?: number;
  power?: string;
  /** Stations that come before it. */
  requires?: readonly string[];
  socketId?: string;
  creatureIndex?: number;
  checkpointIndex?: number;
  crossingId?: string;
  vesselIndex?: number;
  bedId?: string;
  result: string;
}

/** Builds the twelve layouts of an interior, by seed and then by band. */
export function pinnedLayouts<Layout>(build: (seed: number, band: GroupBand) => Layout): Layout[] {
  return [0, 1, 2].flatMap((seed) => GROUP_BANDS.map((band) => build(seed, band)));
}

export function pinnedLayout<Layout extends { seed: number; band: string }>(
  layouts: readonly Layout[],
  place: string,
  seed: number,
  band: string,
): Layout {
  const layout = layouts.find((pinned) => pinned.seed === seed && pinned.band === band);
  if (!layout) throw new Error(`Unsupported pinned ${place} fixture.`);
  return layout;
}

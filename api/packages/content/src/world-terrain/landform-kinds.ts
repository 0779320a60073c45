import type { RegionId } from "../world-geography/regions";
import { offsetMetres } from "../world-geography/units";

/** Positions are world units. Everything else is in metres, save `minCoastDist`. */
export type Landform = Ridge | Route | Terrace | Basin | WaterfallCliff | Channel;

interface Named {
  id: string;
  /** The region it was made for: a label that no rule reads. */
  region: RegionId;
}

export interface Ridge extends Named {
  kind: "ridge";
  /** World units from the coast at which the ridge begins to rise. */
  minCoastDist: number;
  points: readonly { x: number; y: number; peakM: number; halfWidthM: number }[];
}

export interface Route extends Named {
  kind: "route";
  blendMarginM: number;
  waypoints: readonly { x: number; y: number; targetHeightM: number; halfWidthM: number }[];
}

interface TerraceShape {
  targetHeightM: number;
  flatRadiusM: number;
  blendRadiusM: number;
}
export interface Terrace extends Named, TerraceShape {
  kind: "terrace";
  x: number;
  y: number;
}

interface BasinShape {
  surfaceM: number;
  maxDepthM: number;
  radiusM: number;
  bankBlendM: number;
}
export interface Basin extends Named, BasinShape {
  kind: "basin";
  x: number;
  y: number;
}

interface FallsShape {
  lipBedM: number;
  lipRadiusM: number;
  poolSurfaceM: number;
  poolDepthM: number;
  poolRadiusM: number;
  bankBlendM: number;
}
export interface WaterfallCliff extends Named, FallsShape {
  kind: "waterfall_cliff";
  lipX: number;
  lipY: number;
  poolX: number;
  poolY: number;
}

export interface Channel extends Named {
  kind: "channel";
  bankBlendM: number;
  points: readonly { x: number; y: number; surfaceM: number; bedM: number; halfWidthM: number }[];
}

/** An offset in metres from a region's anchor, east and south. */
type Offset = readonly [eastM: number, southM: number];

export const at = (eastM: number, southM: number): Offset => [eastM, southM];

/** Verbs that place landforms by metres east and south of one anchor. */
export function landformsAround(region: RegionId, anchor: { x: number; y: number }) {
  const place = ([eastM, southM]: Offset) => offsetMetres(anchor, eastM, southM);
  return {
    /** Points are metres east, metres south, peak, half width. */
    ridge: (id: string, minCoastDist: number, points: [number, number, number, number][]): Ridge => ({
      id,
      kind: "ridge",
      region,
      minCoastDist,
      points: points.map(([east, south, peakM, halfWidthM]) => ({
        ...place([east, south]),
        peakM,
        halfWidthM,
      })),
    }),
    /** Waypoints are metres east, metres south, target height, half width. */
    route: (id: string, blendMarginM: number, points: [number, number, number, number][]): Route => ({
      id,
      kind: "route",
      region,
      blendMarginM,
      waypoints: points.map(([east, south, targetHeightM, halfWidthM]) => ({
        ...place([east, south]),
        targetHeightM,
        halfWidthM,
      })),
    }),
    /** Points are metres east, metres south, water surface, bed, half width. */
    channel: (
      id: string,
      bankBlendM: number,
      points: [number, number, number, number, number][],
    ): Channel => ({
      id,
      kind: "channel",
      region,
      bankBlendM,
      points: points.map(([east, south, surfaceM, bedM, halfWidthM]) => ({
        ...place([east, south]),
        surfaceM,
        bedM,
        halfWidthM,
      })),
    }),
    terrace: (id: string, centre: Offset, shape: TerraceShape): Terrace => ({
      id,
      kind: "terrace",
      region,
      ...place(centre),
      ...shape,
    }),
    basin: (id: string, centre: Offset, shape: BasinShape): Basin => ({
      id,
      kind: "basin",
      region,
      ...place(centre),
      ...shape,
    }),
    falls: (
      id: string,
      { lip, pool, ...shape }: FallsShape & { lip: Offset; pool: Offset },
    ): WaterfallCliff => {
      const top = place(lip);
      const foot = place(pool);
      return {
        id,
        kind: "waterfall_cliff",
        region,
        lipX: top.x,
        lipY: top.y,
        poolX: foot.x,
        poolY: foot.y,
        ...shape,
      };
    },
  };
}

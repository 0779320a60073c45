export type WaterZone =
  | "dry"
  | "calm_lake"
  | "river_channel"
  | "rapids"
  | "shallow_ford"
  | "tidal_channel"
  | "waterfall_lip"
  | "waterfall_pool"
  | "waterfall_descent"
  | "intertidal"
  | "marine_shore"
  | "open_ocean";

/** The water at one point and one state of the tide. Heights and depths are metres. */
export interface WaterSample {
  version: number;
  /** The waterfall, lake, river reach or terrain edit that the water belongs to. Nothing for sea and dry land. */
  reachId: string | null;
  zone: WaterZone;
  isWet: boolean;
  bedHeightM: number;
  /** On dry land and at sea this is the level of the tide. */
  surfaceHeightM: number;
  depthM: number;
  /** `x` runs east, `y` up, `z` south. */
  velocityMps: { x: number; y: number; z: number };
  /** The whole feature's flow, where `speedMps` is the current at this point. */
  meanSpeedMps: number;
  speedMps: number;
  inEddy: boolean;
  tidalReversed: boolean;
  intertidal: boolean;
}

import { RIVER_REACHES } from "../water-features";
import type { WorldBox } from "./chunks";
import { landformBounds } from "./landform-bounds";
import type { Channel } from "./landform-kinds";

const BANK_M = 26;

export interface RiverBed {
  channel: Channel;
  bounds: WorldBox;
  /** A landform has made the valley already: only what dams up the water has to go. */
  hasValley: boolean;
  /** The next river begins where this one ends. */
  flowsOn: boolean;
}

/** The beds of all rivers that find their way to the sea: the ground makes way for their water. */
export const RIVER_BEDS: readonly RiverBed[] = RIVER_REACHES.filter(
  ({ kind, downstreamId }) => kind === "tidal_channel" || downstreamId !== null,
).map(({ id, region, kind, points, downstreamId }) => {
  const channel: Channel = { id, kind: "channel", region, bankBlendM: BANK_M, points };
  return {
    channel,
    bounds: landformBounds(channel),
    hasValley: kind === "rapids" || kind === "river",
    flowsOn: downstreamId !== null,
  };
});

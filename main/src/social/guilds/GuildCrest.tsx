/*
 * Draws a guild's arms as an inline SVG: a filled shield with a gold edge and, over it, an emblem
 * made of strokes. Shape and colours are looked up by the ids in the heraldry, and each lookup has
 * an answer for an id it does not know.
 */
import type { CrestColour, CrestShape, Heraldry } from "@brindova/protocol/rest/guilds";

const GOLD = "#e3c788";

/**
 * The inner type checks the keys written here against the known colours. The outer one takes any
 * string, so that an unknown id can be looked up and simply finds nothing.
 */
const COLOURS: ReadonlyMap<string, string> = new Map<CrestColour, string>([
  ["blue", "#287386"],
  ["green", "#35765d"],
  ["red", "#985047"],
  ["yellow", "#b58b35"],
]);

/**
 * This path and the emblems share the coordinates of the 48 by 48 viewBox, so a new emblem must be
 * drawn to fit inside the shield.
 */
const SHIELD = "M24 3l7 4h10v17c0 10-7 17-17 21C14 41 7 34 7 24V7h10z";

const EMBLEMS: ReadonlyMap<string, string> = new Map<CrestShape, string>([
  [
    "anchor",
    "M24 15a3 3 0 1 0 0-6a3 3 0 1 0 0 6v20M18 19h12M13 26c0 6 5 9 11 9s11-3 11-9M10.5 28.500l2.5-3l3 2.500M37.5 28.500l-2.5-3l-3 2.500",
  ],
  ["lantern", "M20 13c0-5 8-5 8 0M16 17l3-4h10l3 4zM18 17v14h12V17M24 27c-3-2 0-4 0-6c0 2 3 4 0 6M15 35h18"],
  ["shell", "M24 34C14 30 12 22 15 16c4-5 14-5 18 0c3 6 1 14-9 18zM24 34V13M24 34l-5-19M24 34l5-19M18 37h12"],
  [
    "compass",
    "M24 36a12 12 0 1 0 0-24a12 12 0 1 0 0 24M28.500 18l-2.500 8l-6.500 4l2.500-8zM24 9v3M24 36v3M9.500 24h2.500M36 24h2.500",
  ],
  ["oak", "M24 37V22M24 30l6-5M24 27l-5-4M16 37h16M17 26c-6-1-6-8-1-9c0-7 9-8 11-4c6-1 8 5 5 8c2 4-3 6-6 5"],
]);

/** The arms of a guild, for the eyes only. */
export function GuildCrest({ crestId, primaryColor, secondaryColor }: Heraldry) {
  // An unknown crest leaves the shield bare. An unknown primary colour falls back to blue and an
  // unknown secondary one to gold.
  const emblem = EMBLEMS.get(crestId);
  return (
    <svg aria-hidden="true" className="guild-crest" viewBox="0 0 48 48" width={48} height={48} fill="none">
      <path
        d={SHIELD}
        fill={COLOURS.get(primaryColor) ?? COLOURS.get("blue")}
        stroke={GOLD}
        strokeWidth={2}
      />
      {emblem && (
        <path
          d={emblem}
          stroke={COLOURS.get(secondaryColor) ?? GOLD}
          strokeWidth={2.5}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      )}
    </svg>
  );
}

/** The items whose drawings use each shared gradient. */
export const ITEM_ART_GLOW_IDS = ["CAMP_LANTERN", "CROP_LUMINOUS_MELON", "WAYFARER_LANTERN"];
/**
 * An id may stand in several lists and then gets a gradient from each: IRON_AXE is under steel and
 * brass, CROP_LUMINOUS_MELON under glow and glass.
 */
export const ITEM_ART_GLASS_IDS = ["VUDADOROV", "CROP_LUMINOUS_MELON", "PRISM_SPYGLASS"];
export const ITEM_ART_STEEL_IDS = [
  "IRON_AXE",
  "STONE_CHISEL",
  "FARMING_HOE",
  "HARVEST_SCYTHE",
  "SEASTEEL_PICK",
];
// biome-ignore format: one glance
export const ITEM_ART_BRASS_IDS = [
  "IRON_AXE", "STONE_CHISEL", "CAMP_LANTERN", "DRIFTWOOD_POUCH", "ROPE_SATCHEL",
  "SEAFARER_PACK", "WAYFARER_TRUNK_PACK", "SPYGLASS", "WATERING_CAN",
];

/**
 * `at` also serves as the React key of a stop, so the offsets within one gradient must differ.
 */
interface Stop {
  at: string;
  colour: string;
  opacity?: number;
}

// biome-ignore format: a stop a line
const METALS: Record<"glass" | "steel" | "brass", readonly Stop[]> = {
  glass: [
    { at: "0%", colour: "#cffef7" },
    { at: "48%", colour: "#5ed3c6" },
    { at: "100%", colour: "#267b7b" },
  ],
  steel: [
    { at: "0%", colour: "#e3edf0" },
    { at: "55%", colour: "#89a2ae" },
    { at: "100%", colour: "#4c636e" },
  ],
  brass: [
    { at: "0%", colour: "#fae09c" },
    { at: "55%", colour: "#cfa052" },
    { at: "100%", colour: "#855f23" },
  ],
};

/** The gradients that the drawing of an item needs, under ids that belong to this one picture. */
export function SharedGradients({ itemId, picture }: { itemId: string; picture: string }) {
  const glows = ITEM_ART_GLOW_IDS.includes(itemId);
  const metals = [
    ["glass", ITEM_ART_GLASS_IDS],
    ["steel", ITEM_ART_STEEL_IDS],
    ["brass", ITEM_ART_BRASS_IDS],
  ] as const;
  // Names keep the order of `metals`: IRON_AXE gives steel, then brass, and for the picture "r1"
  // the ids steel-r1 and brass-r1.
  const needed = metals.filter(([, ids]) => ids.includes(itemId)).map(([name]) => name);
  // Without this, an item in none of the lists would leave an empty `defs` in its svg.
  if (!glows && needed.length === 0) return null;
  return (
    <defs>
      {glows && (
        <radialGradient id={`glow-${picture}`}>
          <stop offset="0%" stopColor="#ffe89c" stopOpacity="0.95" />
          <stop offset="65%" stopColor="#f0ae4a" stopOpacity="0.45" />
          <stop offset="100%" stopColor="#f0ae4a" stopOpacity="0" />
        </radialGradient>
      )}
      {needed.map((name) => (
        <DiagonalGradient key={name} id={`${name}-${picture}`} stops={METALS[name]} />
      ))}
    </defs>
  );
}

export function MaterialGradient({ colour, picture }: { colour: string; picture: string }) {
  // The given colour sits at 40%, between a light and a dark end that are the same for all
  // materials. Badge refers to the id by its `resource-` prefix, so the two must change together.
  const stops = [
    { at: "0%", colour: "#edf7ed" },
    { at: "40%", colour },
    { at: "100%", colour: "#29494d" },
  ];
  return (
    <defs>
      <DiagonalGradient id={`resource-${picture}`} stops={stops} />
    </defs>
  );
}

/**
 * Without gradientUnits, x1 to y2 are fractions of the filled shape's box, so the colours run from
 * its top left to its bottom right at any size.
 */
function DiagonalGradient({ id, stops }: { id: string; stops: readonly Stop[] }) {
  return (
    <linearGradient id={id} x1="0" y1="0" x2="1" y2="1">
      {stops.map(({ at, colour }) => (
        <stop key={at} offset={at} stopColor={colour} />
      ))}
    </linearGradient>
  );
}

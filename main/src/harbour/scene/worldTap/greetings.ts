/** How the renderer's own creatures answer to a tap: the words before and after their name. */

type Greeting = readonly [before: string, after: string];

/**
 * The parts are joined to the name without a separator, so each brings its own spaces. Several
 * kinds share these constants, and a changed word reaches all of them.
 */
const DARTS: Greeting = ["✨ ", " darts in a shimmering loop around you!"];
const HOPS: Greeting = ["✨ ", " sparkles brightly and hops happily!"];
const LEAPS: Greeting = ["✦ ", " leaps joyfully from the waves in greeting!"];

// biome-ignore format: a kind a line
const BY_KIND: ReadonlyMap<string, Greeting> = new Map<string, Greeting>([
  ["coral_fan",    ["✦ ", " shimmers brightly beneath the shallow tide!"]],
  ["butterfly",    ["🦋 ", " bursts with iridescent wing-dust and spirals joyfully around you!"]],
  ["sky_jelly",    ["✦ ", " pulses radiantly and drifts serenely alongside you!"]],
  ["dragonfly",    DARTS],
  ["lantern_moth", DARTS],
  ["sky_bird",     ["✦ ", " wheels overhead with a jubilant call!"]],
  ["moss_snail",   HOPS],
  ["jewel_frog",   HOPS],
  ["glow_beetle",  HOPS],
  ["dolphin",      LEAPS],
  ["manta_ray",    LEAPS],
  ["bee",          ["✨ ", " dances happily around you in a golden spiral!"]],
]);

/**
 * The second part begins without a space, as it clings to the name: "Wolf" becomes "Wolf's
 * resolve".
 */
const PREDATOR: Greeting = ["⚔ You push back ", "'s resolve! Keep repelling or outrun it!"];
const BEATEN_PREDATOR: Greeting = ["⚔ ", " yields in submission and retreats peacefully into the wilds."];
const FRIEND: Greeting = ["♥ ", " nuzzles happily beside you!"];
const STRANGER: Greeting = ["♥ ", " is delighted and bounds along beside you!"];

export function wildlifeGreeting(kind: string, name: string, isBonded: boolean): string {
  const usual = isBonded ? FRIEND : STRANGER;
  const predator = isBonded ? BEATEN_PREDATOR : PREDATOR;
  // For a predator the bond picks between beaten and still fighting. A kind in the table gets its
  // own words whether bonded or not, so a bonded bee still dances. Only an unlisted kind, an empty
  // one included, falls back to friend or stranger.
  const [before, after] = kind === "predator" ? predator : (BY_KIND.get(kind) ?? usual);
  return before + name + after;
}

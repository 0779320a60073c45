import { deepFreeze, table } from "../table";

export type HeartAffinity = "Grove" | "Gale" | "Glow" | "Tide" | "Stone";

export interface HeartAbility {
  /** The families whose power must come together. */
  affinities: readonly HeartAffinity[];
  /** Lengths in world units. */
  range: number;
  maxSpan?: number;
  coneLength?: number;
  maxChannelMs: number;
  cooldownMs: number;
  durationMs?: number;
  requiredChannelMs?: number;
  shape: string;
}

function abilitySpec(
  affinities: readonly HeartAffinity[],
  shape: string,
  more: Partial<HeartAbility> = {},
): HeartAbility {
  return { affinities, range: 192, maxChannelMs: 6000, cooldownMs: 1000, shape, ...more };
}

// biome-ignore format: an ability a line
export const HEART_ABILITIES = table({
  Anchor:          abilitySpec(["Grove"], "root-loop"),
  Gust:            abilitySpec(["Gale"], "curved-strokes"),
  Reveal:          abilitySpec(["Glow"], "eye-star"),
  Skyvine:         abilitySpec(["Grove", "Gale"], "crossing", { cooldownMs: 3000, maxSpan: 384 }),
  Deeproot:        abilitySpec(["Grove", "Glow"], "raised-platform", { cooldownMs: 3000, durationMs: 10_000 }),
  Farbeam:         abilitySpec(["Gale", "Glow"], "cone", { cooldownMs: 3000, coneLength: 640, durationMs: 10_000 }),
  Wakeglass:       abilitySpec(["Grove", "Gale", "Glow"], "instrument", { cooldownMs: 3000, requiredChannelMs: 3000 }),
  Route:           abilitySpec(["Tide"], "sluice"),
  Irrigation:      abilitySpec(["Tide", "Grove"], "root-channel"),
  "Tidal lift":    abilitySpec(["Tide", "Stone"], "lift"),
  Brace:           abilitySpec(["Stone"], "counter-brace"),
  "Wind crossing": abilitySpec(["Stone", "Gale"], "supported-wind-crossing"),
  "Rooted span":   abilitySpec(["Stone", "Grove"], "rooted-support-span"),
});

export type HeartAbilityName = keyof typeof HEART_ABILITIES;

export const CHART_ROUTE_MAX_STOPS = 6;
export const CHART_TRAIL_MAX_STOPS = 3;
/** A player keeps at most this many times 16 chart plans. */
export const CHART_PLAN_LIMIT_FACTOR = 12;
/** In world units: from the door of the Chart House, and from a stop. */
export const CHART_HOUSE_REACH = 64;
export const CHART_STOP_ARRIVAL_RADIUS = 56;

/** Fitted components for a Chart House, and for its lenses. */
export const CHART_HOUSE_COMPONENTS = deepFreeze({ FRAME: 1, FOOTING: 1, LENS_ASSEMBLY: 1 });
export const DISCOVERY_LENS_COMPONENTS = deepFreeze({ FRAME: 1, LENS_ASSEMBLY: 2 });

export const WAYMARK_KIND_LABELS = deepFreeze({
  landmark: "Landmark",
  lookout: "Lookout",
  meeting: "Meeting place",
  rest: "Rest stop",
} as const);

export type WaymarkKind = keyof typeof WAYMARK_KIND_LABELS;

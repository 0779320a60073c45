import { deepFreeze } from "./table";

/** The five families of home heart work, what each takes and what its branches aim at. */

export const HEART_WORK_TEMPLATE = "HEART_WORK";

export const HEART_FAMILIES = deepFreeze(["Grove", "Gale", "Glow", "Tide", "Stone"] as const);

export type HeartFamily = (typeof HEART_FAMILIES)[number];

export const HEART_FAMILY_POWERS = deepFreeze({
  Grove: "Anchor",
  Gale: "Gust",
  Glow: "Reveal",
  Tide: "Route",
  Stone: "Brace",
} as const);

export interface HeartWork {
  name: string;
  /** One fitted item each. */
  components: readonly string[];
  /** Also a flower planter bed. */
  planter?: true;
  reedbinding?: number;
}

export const HEART_WORKS: Readonly<Record<HeartFamily, HeartWork>> = deepFreeze({
  Grove: { name: "Grove Rootworks", components: ["FOOTING"], planter: true },
  Gale: { name: "Gale Sailworks", components: ["FRAME"], reedbinding: 2 },
  Glow: { name: "Glow Lenswork", components: ["LENS_ASSEMBLY", "FRAME"] },
  Tide: { name: "Tide Sluice", components: ["FOOTING", "LENS_ASSEMBLY"] },
  Stone: { name: "Stone Brace", components: ["FOOTING", "FOOTING", "FRAME"] },
});

/** Which field of the command carries the first, second and third component. */
export const HEART_COMPONENT_FIELDS = deepFreeze(["component_id", "extra_id", "third_component_id"] as const);

export const HEART_BRANCHES = deepFreeze(["base", "breadth", "depth"] as const);

export type HeartBranch = (typeof HEART_BRANCHES)[number];

/** What the refit of a branch uses. The planter bed is a flower bed, not an item. */
export const HEART_PRIMARY_COMPONENT = deepFreeze({
  Grove: "PLANTER_BED",
  Gale: "FRAME",
  Glow: "LENS_ASSEMBLY",
  Tide: "FOOTING",
  Stone: "FOOTING",
} as const);

export const HEART_BRANCH_GOALS: Readonly<Record<HeartFamily, { breadth: string; depth: string }>> =
  deepFreeze({
    Grove: { breadth: "Brace two independent endpoints", depth: "Set a living trellis in stages" },
    Gale: { breadth: "Move loads along two separate rails", depth: "Guide one load through ordered stops" },
    Glow: { breadth: "Survey two separate receiver sectors", depth: "Uncover a layered optical pattern" },
    Tide: { breadth: "Route water at two independent valves", depth: "Calibrate the lift basin in sequence" },
    Stone: {
      breadth: "Brace two separate crossings",
      depth: "Seat and lock the wind crossing counter-brace",
    },
  });

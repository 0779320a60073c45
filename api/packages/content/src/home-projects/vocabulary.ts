import { deepFreeze } from "../table";

/** What a shared building project is made of and what its members may do. */

export const PROJECT_BLUEPRINTS = deepFreeze([
  "CHART_HOUSE",
  "COMMUNITY_HALL",
  "LOOKOUT_WALK",
  "HOME_LOOKOUT",
] as const);
export const PROJECT_SCOPES = deepFreeze(["HOME", "NEIGHBOURHOOD"] as const);
export const PROJECT_RIGHTS = deepFreeze(["VIEW", "SUGGEST", "SUPPLY", "WORK"] as const);
/** Whether a worker uses the project's stock or their own. */
export const PROJECT_JOB_MODES = deepFreeze(["customer", "volunteer"] as const);
export const PROJECT_SLOT_SIGNALS = deepFreeze(["prepare", "ready", "review"] as const);

/** The only supplies that a project takes. */
export const PROJECT_MANIFEST_MATERIALS = deepFreeze([
  "BRICK",
  "SHORESTONE",
  "TIMBER",
  "REEDBINDING",
  "LENSPANE",
  "REEDFIBER",
  "SEACLAY",
] as const);
export const FITTED_COMPONENT_ITEMS = deepFreeze([
  "FRAME",
  "FOOTING",
  "LENS_ASSEMBLY",
  "REEDBINDING",
] as const);

export type ProjectBlueprint = (typeof PROJECT_BLUEPRINTS)[number];
export type ProjectRight = (typeof PROJECT_RIGHTS)[number];
export type ProjectJobMode = (typeof PROJECT_JOB_MODES)[number];
export type ProjectSlotSignal = (typeof PROJECT_SLOT_SIGNALS)[number];
export type ProjectManifestMaterial = (typeof PROJECT_MANIFEST_MATERIALS)[number];
export type FittedComponentItem = (typeof FITTED_COMPONENT_ITEMS)[number];

/** The people on one project, its owner among them. */
export const PROJECT_MEMBER_LIMIT = 16;
export const PROJECT_SLOT_LIMIT = 64;

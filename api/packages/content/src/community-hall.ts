import { deepFreeze } from "./table";

/** Refined parts that expand a hall to its second tier. */
export const COMMUNITY_HALL_REFINED_COST = deepFreeze({ FRAME: 3, FOOTING: 2, REEDBINDING: 2 });

/** Labels that a hall project or a pin on the board can carry. */
export const HALL_PRESET_LABELS = deepFreeze([
  "coastal-build",
  "timber-frames",
  "stone-footings",
  "reed-lashing",
  "harbour-hall",
] as const);

export type HallPresetLabel = (typeof HALL_PRESET_LABELS)[number];

export const HALL_PRESET_LABEL_TEXTS: Readonly<Record<HallPresetLabel, string>> = deepFreeze({
  "coastal-build": "Coastal build",
  "timber-frames": "Timber frames",
  "stone-footings": "Stone footings",
  "reed-lashing": "Reed lashing",
  "harbour-hall": "Vavivid hall",
});

/** Of a label that the players write, in characters. */
export const HALL_LABEL_MAX = 48;

export const HALL_EVENT_KINDS = deepFreeze({
  "gather-together": "Gather together",
  "coastal-build": "Coastal build",
  "coastal-walk": "Coastal walk",
  "meet-neighbours": "Meet neighbours",
} as const);

export type HallEventKind = keyof typeof HALL_EVENT_KINDS;

/** The most players of one event. */
export const HALL_EVENT_RSVP_LIMIT = 16;

export const HALL_SIGNALS = deepFreeze({
  arriving: "On my way",
  meet: "Here to meet",
  help: "Need a hand",
} as const);

export type HallSignal = keyof typeof HALL_SIGNALS;

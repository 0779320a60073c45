export type Habitat = "sea" | "shore" | "marsh" | "rock" | "forest" | "meadow";

export interface WildKind {
  name: string;
  /** In how many of a hundred such places it lives. */
  homes: Readonly<Partial<Record<Habitat, number>>>;
  /** Where it is seen only then. */
  time?: "day" | "night";
  /** How far from home it goes and how fast it comes round, in radians per second. */
  roamM: number;
  pace: number;
  /** Metres above ground or sea. */
  up: number;
  bobM: number;
  winged?: boolean;
}

const STILL = { roamM: 0, pace: 0, up: 0, bobM: 0 };

/** Harmless animals and rare finds. A new one comes last, so that those before it keep their homes. */
// biome-ignore format: a row a line
export const WILD_KINDS = {
  shore_crab:        { name: "Tide Crab",        homes: { shore: 20 },                                      roamM: 1.8, pace: 0.45, up: 0,    bobM: 0.02 },
  shore_shell:       { name: "Sunrise Shell",    homes: { shore: 8 },                                       ...STILL },
  jewel_frog:        { name: "Jewel Frog",       homes: { marsh: 14 },                                      roamM: 1.1, pace: 0.35, up: 0,    bobM: 0.16 },
  dragonfly:         { name: "Reed Dart",        homes: { marsh: 20 },                                      roamM: 3.4, pace: 0.9,  up: 1.2,  bobM: 0.2, winged: true },
  luminous_mushroom: { name: "Glowcap Ring",     homes: { marsh: 4, forest: 10 },                           ...STILL },
  butterfly:         { name: "Coral Wing",       homes: { forest: 14, meadow: 16 }, time: "day",            roamM: 2.6, pace: 0.5,  up: 1.1,  bobM: 0.35, winged: true },
  lantern_moth:      { name: "Lantern Moth",     homes: { forest: 14, meadow: 16 }, time: "night",          roamM: 2.2, pace: 0.4,  up: 1.5,  bobM: 0.4, winged: true },
  hare:              { name: "Shore Hare",       homes: { forest: 8, meadow: 10 },                          roamM: 2.8, pace: 0.3,  up: 0,    bobM: 0.12 },
  exotic_flower:     { name: "Wanderer's Bloom", homes: { meadow: 5 },                                      ...STILL },
  dolphin:           { name: "Bay Dolphin",      homes: { sea: 5 },                                         roamM: 9,   pace: 0.16, up: -0.9, bobM: 1.5 },
  sky_bird:          { name: "Harbour Gull",     homes: { sea: 11, shore: 10, meadow: 3 },                  roamM: 14,  pace: 0.32, up: 13,   bobM: 1.4, winged: true },
  crystal_spire:     { name: "Song Crystal",     homes: { rock: 7 },                                        ...STILL },
} satisfies Record<string, WildKind>;

export type WildKindId = keyof typeof WILD_KINDS;

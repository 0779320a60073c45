import type { Eye } from "./camera";
import type { Settlement } from "./stage";

/** A homestead above the bay, the public workshops, a dragon's meadow, and who is there. */
export const SETTLEMENT: Settlement = {
  buildings: [
    ["CABIN", -34, -17],
    ["LANTERN", -30, -17],
    ["BENCH", -37, -15],
    ["PENNANT", -36, -18],
    ["FLOWERBOX", -35, -14],
    ["FLOWERBOX", -31, -14],
    ["FARM_PLOT", -39, -13],
    ["FARM_PLOT", -37, -13],
    ["FARM_PLOT", -39, -11],
    ["FARM_PLOT", -37, -11],
    ["CABIN", -41, -21],
    ["LANTERN", -37, -20],
  ],
  crops: ["MARSH_BERRY"],
  supplies: [
    ["STONE_CHISEL", -1.4, -24.6],
    ["ROPE_SATCHEL", 1.5, -24.9],
    ["CAMP_LANTERN", 0.9, -23.6],
  ],
  people: [
    ["Ada", "sailor", -20, -40],
    ["Mira", "gardener", -43, -12],
    ["Jun", "potter", -41, -14.2],
    ["Kai", "surveyor", -39.4, -14.6],
    ["Otto", "fisherman", -35, -11],
    ["Rafi", "builder", -13, 19],
    ["Bea", "baker", -9.7, 17],
    ["Ellis", "mapmaker", -8.4, 18],
    ["Finn", "boatwright", -10, 21.5],
    ["Ines", "naturalist", 237.2, 233],
    ["Sam", "sailor", 7, -25.2],
    ["Noor", "mechanic", -6.3, -27],
  ],
};

export interface Shot extends Eye {
  name: string;
  /** Without it, the shot is no part of the trailer. */
  seconds?: number;
  /** Degrees that the camera turns meanwhile, to the left. */
  pan?: number;
  /** The key that the person holds, and for how long: otherwise to the end. */
  key?: string;
  keySeconds?: number;
  /** On a boat, which steers by itself. The camera stays behind it, whatever the yaw. */
  atSea?: boolean;
  /** The picture that is kept of its middle, in the pages' public folder. */
  still?: string;
}

/** In the order of the trailer. */
export const SHOTS: readonly Shot[] = [
  { name: "beach", person: "Sam", hour: 6.7, yaw: 280, zoom: 2.2, seconds: 2.6, key: "w" },
  { name: "workshops", person: "Finn", hour: 10, yaw: 18, tilt: 1, seconds: 2.2, pan: -14 },
  { name: "voyage", person: "Mira", hour: 17.6, yaw: 0, zoom: 1.4, seconds: 2.8, atSea: true },
  {
    name: "dragon",
    person: "Ines",
    hour: 19.2,
    yaw: 350,
    tilt: -6,
    zoom: 3,
    seconds: 2.4,
    key: "w",
    keySeconds: 0.7,
  },
  {
    name: "homestead",
    person: "Mira",
    hour: 18.2,
    yaw: 300,
    tilt: -1,
    zoom: 2.7,
    seconds: 2.8,
    pan: -8,
    still: "world-preview.png",
  },
  {
    name: "neighbours",
    person: "Jun",
    hour: 18.6,
    yaw: 312,
    tilt: -2,
    zoom: 3.1,
    seconds: 3.2,
    pan: -8,
    still: "site/brindova-trailer-poster.webp",
  },
  { name: "arrival", person: "Noor", hour: 8, yaw: 290, zoom: 2.4, still: "press/coastal-alpha.webp" },
];

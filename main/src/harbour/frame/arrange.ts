/** What shows over the world, and who makes room for whom. The sheet of the frame says where each place is. */

export type PlaceName =
  "map" | "guide" | "controls" | "news" | "tip" | "story" | "crew" | "exit" | "corner" | "fight" | "dock";

/** What lies over the world, or where the player is. */
export type Cover =
  | "profile"
  | "panel"
  | "worldMap"
  | "mazeMap"
  | "journal"
  | "floorBoard"
  | "portalTool"
  /** The outside of a house, or a mailbox. */
  | "building"
  /** A building waits for its place. */
  | "plan"
  /** In a building or a labyrinth. */
  | "indoors"
  /** In a building. */
  | "house"
  | "interior"
  | "expedition"
  /** A followed story leads the way. */
  | "story";

const SCREENS = ["profile", "panel"] as const;
const MAPS = ["worldMap", "mazeMap"] as const;
/** Everything that fills the screen, except the player's own panels. */
const OTHERS = ["profile", ...MAPS, "journal", "floorBoard", "portalTool", "building"] as const;

const HIDDEN_BY = {
  tipButton: SCREENS,
  map: [...SCREENS, ...MAPS, "journal", "house", "expedition"],
  online: [...SCREENS, ...MAPS, "journal"],
  journal: [...SCREENS, ...MAPS, "floorBoard"],
  trail: [...SCREENS, ...MAPS, "journal"],
  guide: [...SCREENS, ...MAPS, "journal", "floorBoard", "interior", "plan", "story"],
  sailing: [...SCREENS, ...MAPS, "indoors", "expedition"],
  // Whoever taps the land to place a plan must not hit somebody's arrow.
  arrows: [...SCREENS, ...MAPS, "journal", "plan", "indoors", "expedition"],
  dock: OTHERS,
  crew: ["panel", ...OTHERS],
  tip: ["panel", "plan", ...OTHERS],
  fight: ["panel", "plan"],
  // What it offers is open already.
  corner: ["building"],
} satisfies Record<string, readonly Cover[]>;

export type Thing = keyof typeof HIDDEN_BY;

export function isHidden(thing: Thing, isThere: (cover: Cover) => boolean): boolean {
  return HIDDEN_BY[thing].some(isThere);
}

/** A phone held sideways, another low window, a phone or tablet held upright, and all others. */
export type Form = "sideways" | "window" | "upright" | "desk";

export interface Room {
  width: number;
  height: number;
}

export function formOf({ width, height }: Room): Form {
  if (height <= 640 && width > height && width >= 480) return height <= 480 ? "sideways" : "window";
  return width <= 900 ? "upright" : "desk";
}

/** Cards that fold to a line where they have no room. Where one is enough, the first of them is whole. */
const CARDS = ["corner", "crew", "tip"] as const;

export type Card = (typeof CARDS)[number];

export interface Crowd {
  form: Form;
  /** The places that hold something. */
  taken: ReadonlySet<PlaceName>;
  /** The line that the player opened last. */
  opened: Card | null;
  /** Somebody of the Group waits for the player's answer. */
  isAsked?: boolean;
  /** The player is on the way to the person whose card is in the corner. */
  isLed?: boolean;
}

/**
 * The cards that are folded to a line. The one that the player opened stays whole, else the one that they chose in the world:
 * nothing that comes by itself takes its place under their finger.
 */
export function foldedCards({ form, taken, opened, isAsked, isLed }: Crowd): ReadonlySet<Card> {
  if (form === "desk") return new Set();
  const isFighting = taken.has("fight");
  // In a window the Group has a side of its own, which it shares only with a fight.
  const rivals = CARDS.filter(
    (card) => taken.has(card) && (card !== "crew" || form !== "window" || isFighting),
  );
  // Whoever fights must see the ground, and can open what they need. Only a question of the Group is urgent.
  const inTurn = rivals.find((card) => !(isLed && card === "corner"));
  const first = isFighting && !isAsked ? "corner" : inTurn;
  const whole = rivals.find((card) => card === opened) ?? first;
  return new Set(rivals.filter((card) => card !== whole));
}

import { FINDS } from "@brindova/content/first-steps";

/** What leads a newcomer to a boat of their own. Page and server tell it alike. */

/** To whoever lives on the home islands: they have no boat, and the stories are told ashore. */
export const NO_WAY_ASHORE = "No way leads from the home islands to the open land.";

/** Anyone who has gathered too little wood for the relay has too little for the Lantern. */
// biome-ignore format: an errand a line
const ERRANDS = {
  house:   { left: 5, next: "Next: gather Wood and Stone for your House, and build it." },
  heart:   { left: 4, next: "Next: mount a heart on your House. You find it in Build." },
  wood:    { left: 3, next: "Next: gather some Wood." },
  lantern: { left: 3, next: "Next: build a Harbor Lantern beside your House." },
  relay:   { left: 2, next: "Next: attune the relay in your House." },
  compass: { left: 1, next: "Next: take the Compass to its pedestal, in your House." },
};

export type BoatErrand = Exclude<keyof typeof ERRANDS, "house">;

export interface Newcomer {
  homeBuilt?: boolean;
  /** The heart on the House. */
  assembly: object | null;
  tutorial: { salvage: readonly unknown[]; relay: boolean; complete: boolean };
}

/** What the owner of a House does next for a boat, as long as they have none. */
export function boatErrand(
  { assembly, tutorial }: Pick<Newcomer, "assembly" | "tutorial">,
  hasLantern: boolean,
): BoatErrand {
  if (!assembly) return "heart";
  if (tutorial.salvage.length < FINDS) return "wood";
  if (!hasLantern) return "lantern";
  return tutorial.relay ? "compass" : "relay";
}

export const howFarToBoat = (errand: BoatErrand): string => thingsLeft(ERRANDS[errand].left);

function thingsLeft(left: number): string {
  return left === 1 ? "One more thing to do, then your own boat" : `${left} things to do, then your own boat`;
}

/** For whoever wants to sail: how far it is to a boat, and what comes next, or where it lies. */
export function wayToBoat(player: Newcomer, hasLantern: boolean): string {
  const { homeBuilt, tutorial } = player;
  if (homeBuilt && tutorial.complete) return "Your skiff lies at the shore near your House. Tap it to board.";
  const { left, next } = ERRANDS[homeBuilt ? boatErrand(player, hasLantern) : "house"];
  // The Compass outlives a House.
  return `${thingsLeft(tutorial.complete ? 1 : left)} · ${next}`;
}

import { OBSERVATORY_BAY_CELLS } from "@brindova/content/expeditions/observatory";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import type { Encounter, EncounterEffect } from "@brindova/protocol/encounter";
import { planeDistance } from "@brindova/rules/game/tiles";
import type { LivePlayer } from "../../world/players";
import { unsaved } from "../../world/unsaved";

/** What goes wrong at one bay or bed is no news for who works at another, and nobody takes a friend's mistake for their own. */

/** From the middle of a bay, or from whom it happened to, to whoever works there too. */
const AT_BAY = 6 * TILE_SIZE;

interface Part {
  /** Nobody, where only time ran out. */
  maker?: LivePlayer;
  /** Where they stood. */
  place?: Point;
  /** What they used. */
  targetId?: string;
  /** Whose lever it was. */
  operator?: string | null;
}

const partIn = unsaved((_effect: EncounterEffect): Part => ({}));

/** Remembers who did what has happened between the two states. */
export function noteMaker(
  before: Encounter,
  { effect }: Encounter,
  maker?: LivePlayer,
  targetId?: string,
): void {
  if (effect === before.effect) return;
  const { operator } = before.bays[effect.bay] ?? before.finale;
  Object.assign(partIn(effect), { maker, place: maker && { ...maker.record.position }, operator, targetId });
}

/** Whether the latest effect is what somebody did with that thing. */
export const isDoneWith = ({ effect }: Encounter, targetId: string): boolean =>
  partIn(effect).targetId === targetId;

function isMishap({ kind }: EncounterEffect): boolean {
  return kind === "failure" || kind === "miss";
}

/** The latest effect as the player is told of it. All see and hear it, but its words are for those whom it concerns. */
export function effectFor({ kind, effect }: Encounter, player: LivePlayer): EncounterEffect {
  const { maker, place, operator } = partIn(effect);
  // Whoever lost the connection comes back as another player with the same account.
  if (maker?.account === player.account || !effect.reason) return effect;
  const bay = OBSERVATORY_BAY_CELLS[effect.bay];
  // On the reef the words name the place, and spare the others the search there.
  const at = bay ? cellCenter(bay) : kind === "HANGING_GARDEN" ? place : undefined;
  const isAway = isMishap(effect) && at && planeDistance(at, player.record.position) > AT_BAY;
  if (isAway && operator !== player.account.id) return { ...effect, reason: "" };
  return maker ? { ...effect, reason: `${maker.account.characterName} · ${effect.reason}` } : effect;
}

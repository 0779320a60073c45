/*
 * Turns the next step in an expedition into one sentence for the tip. nextInHall decides which bay
 * and target are due; the words come from the lever's state, else from the target's name, else
 * from the note on the stars. A note on whose hand holds the lever goes in front.
 */
import type { Point } from "@brindova/content/world-geography/units";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import { holdControlStatus } from "../../engine3d/observatory/status";
import type { LeverState } from "../../engine3d/renderState";
import { type HallStep, isInReach, nextInHall } from "../../harbour/scene/nextInHall";
import type { Translate } from "../../i18n";
import { toldHere } from "../../i18n/told";
import { toTap, toUse } from "../../scene/toUse";
import { handNote, holderNote, starsNote } from "../context/bays";

/** What a player on an expedition does now, called as it is called where it stands. */
export function observatoryStep(
  t: Translate,
  game: GameState,
  own: Readonly<Point>,
  now: number,
): string | undefined {
  const { encounter } = game;
  if (!encounter || encounter.closed) return undefined;
  const step = nextInHall(game, own, now);
  const name = (target: GameTarget) =>
    isInReach(target, own) ? toUse(t, target.label) : toTap(t, target.label);
  // An encounter without a kind counts as an Observatory. Other kinds get just the name of their
  // target.
  if ((encounter.kind ?? "OBSERVATORY") !== "OBSERVATORY") return step?.target && name(step.target);
  if (!step) return t("action.enterObservatory", {}, "Enter Observatory");
  const { bay, target } = step;
  // A step without a bay belongs to the finale, which has a lever of its own.
  const lever = bay === undefined ? encounter.finale : encounter.bays[bay];
  const words =
    leverStep(t, game, lever, step, now) ?? (target && name(target)) ?? starsNote(t, encounter, step);
  // Empty parts fall out before joining, and an empty result becomes undefined, so the tip shows
  // no blank line.
  return [handNote(t, game, lever), words].filter(Boolean).join(" ") || undefined;
}

/** Nothing where the name of what is next says enough. */
function leverStep(
  t: Translate,
  { you }: GameState,
  lever: LeverState,
  { bay, target }: HallStep,
  now: number,
): string | undefined {
  const note = holderNote(t, lever, you.id, now);
  if (note) return note;
  // With nothing to tap, a lever that is being held still shows its charge.
  if (!target) return lever.holdAt > 0 ? holdControlStatus(lever, now).text : undefined;
  const { id, label } = target;
  // Its name says what to do with it.
  if (id.startsWith("relay-")) return toldHere(label);
  if (id.startsWith("release-")) return `${toldHere(label)} · ${holdControlStatus(lever, now).text}`;
  // The long solo advice belongs to the ratchet of a bay; the dome's ratchet is just named.
  if (bay === undefined || !id.startsWith("ratchet-")) return undefined;
  return t(
    "observatory.hint3",
    {},
    "Solo: use the ratchet, wait until charged, open the bypass, wait for STABLE, then use the release brake.",
  );
}

/*
 * Holds the rules of a pavilion round as plain functions: each takes a round and hands back a new
 * one or the same one, and never alters what it was given. `newRound` starts it, `ring` and `turn`
 * play it, and `ahead` moves it on and completes it after the last step. `ring` and `turn` look at
 * the phase but not at the deadline, so `pass` has to be applied first for time to count.
 */
import { randomUUID } from "node:crypto";
import { PAVILION_BELL_CUES, PAVILION_MIRROR_VARIANTS, traceMirrorLight } from "@brindova/content/pavilion";
import { ok, type Result, refuse } from "@brindova/content/result";
import type { PavilionRound } from "@brindova/protocol/families/civic";

/** Bells are rung as they are called; mirrors are turned until their light reaches the lamps, one after the other. */

export interface Round {
  id: string;
  activity: PavilionRound["activity"];
  variant?: PavilionRound["variant"];
  phase: PavilionRound["phase"];
  step: number;
  deadline: number;
  cooperative: boolean;
  members: readonly string[];
  bells: readonly number[];
  /** When a pair that was begun is forgotten. */
  pairUntil: number;
  angles: PavilionRound["angles"];
}

const ROUND_MS = 180_000;
const PAIR_MS = 6000;
/** How many aims each mirror has. */
const AIMS = [3, 3, 2];

type Wish = Pick<Round, "activity" | "variant" | "cooperative">;

export function newRound({ activity, variant, cooperative }: Wish, ownerId: string, now: number): Round {
  return {
    id: randomUUID(),
    activity,
    cooperative,
    phase: "active",
    step: 0,
    deadline: now + ROUND_MS,
    ...(activity === "mirrors" && { variant: variant ?? "direct" }),
    members: [ownerId],
    bells: [],
    pairUntil: 0,
    angles: [0, 0, 0],
  };
}

export function ring(round: Round, bell: number, now: number): Result<{ round: Round }> {
  if (round.phase !== "active" || round.activity !== "bells") return refuse("No bells are called just now.");
  const cue = PAVILION_BELL_CUES[round.step];
  if (!cue.includes(bell)) return ok({ round: { ...round, bells: [] } });
  // The set makes the same bell rung twice count once, so a cue of two needs two different bells.
  // Each right bell that leaves the cue unfinished gives six more seconds.
  const bells = [...new Set([...round.bells, bell])];
  if (bells.length < cue.length) return ok({ round: { ...round, bells, pairUntil: now + PAIR_MS } });
  return ok({ round: ahead({ ...round, bells: [] }, PAVILION_BELL_CUES.length) });
}

export function turn(round: Round, mirror: number): Result<{ round: Round }> {
  if (round.phase !== "active" || round.activity !== "mirrors") return refuse("The lens is dark just now.");
  const angles = round.angles.map((angle, index) =>
    index === mirror ? (angle + 1) % AIMS[index] : angle,
  ) as Round["angles"];
  const { receivers } = PAVILION_MIRROR_VARIANTS.find(({ id }) => id === round.variant)!;
  const turned = { ...round, angles };
  // Only the lamp whose turn it is counts; light on a later one does not move the round on.
  const isLit = traceMirrorLight(angles).receiver === receivers[round.step];
  return ok({ round: isLit ? ahead(turned, receivers.length) : turned });
}

function ahead(round: Round, steps: number): Round {
  const step = round.step + 1;
  return { ...round, step, phase: step === steps ? "complete" : "active" };
}

/** The same round, as long as its time does not change it. */
export function pass(round: Round, now: number): Round {
  if (round.phase !== "active") return round;
  if (now >= round.deadline) return { ...round, phase: "expired" };
  return round.bells.length > 0 && now >= round.pairUntil ? { ...round, bells: [] } : round;
}

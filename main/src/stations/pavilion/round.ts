import { mirrorAimTarget, PAVILION_BELL_CUES, PAVILION_MIRROR_VARIANTS } from "@brindova/content/pavilion";
import type { PavilionRound } from "@brindova/protocol/families/civic";

/** What the board says of a round. */

export interface RoundNews {
  text: string;
  /** The bells that are called, or how the mirrors stand. */
  detail?: string;
}

export function roundNews(round: PavilionRound | undefined, isOwner: boolean): RoundNews | undefined {
  if (!round) return isOwner ? undefined : { text: "The owner can open a cooperative round here." };
  const { phase, activity, joined, cooperative, participants } = round;
  const variant = PAVILION_MIRROR_VARIANTS.find(({ id }) => id === round.variant);
  if (phase === "complete") {
    const name = activity === "bells" ? "Bell Sequence" : (variant?.label ?? "Mirror activity");
    return { text: `${name} complete.` };
  }
  if (phase === "expired") return { text: "The round timed out. A fresh round is available." };
  if (!joined) {
    const text = cooperative ? `Cooperative round · ${participants} joined` : "A solo round is underway.";
    return { text };
  }
  return activity === "bells" ? bellNews(round) : mirrorNews(round, variant);
}

function bellNews({ step, bells }: PavilionRound): RoundNews {
  const cue = PAVILION_BELL_CUES[step] ?? [];
  const task = bells.length > 0 ? "Finish the pair before it resets." : "Ring the marked bells.";
  return {
    text: `Bell cue ${step + 1} of ${PAVILION_BELL_CUES.length}. ${task}`,
    detail: cue.map((bell) => `Bell ${bell}${bells.includes(bell) ? " rung" : ""}`).join(" · "),
  };
}

function mirrorNews(
  { step, angles }: PavilionRound,
  variant: (typeof PAVILION_MIRROR_VARIANTS)[number] | undefined,
): RoundNews {
  const aims = angles.map(
    (angle, mirror) => `Mirror ${mirror + 1} · ${mirrorAimTarget(mirror, angle).label}`,
  );
  return {
    text: `${variant?.label} · ${variant?.clue}`,
    detail: `Lamps lit ${step} of ${variant?.receivers.length ?? 0}. ${aims.join(" / ")}`,
  };
}

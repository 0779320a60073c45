/*
 * Turns the state of a round into the one or two lines shown on the board. The cases are tried in
 * a fixed order: no round, complete, expired, not joined, and last an active round that the reader
 * takes part in. Only that last case calls the helpers for bells and mirrors, which add the detail
 * line.
 */
import { mirrorAimTarget, PAVILION_BELL_CUES, PAVILION_MIRROR_VARIANTS } from "@brindova/content/pavilion";
import type { PavilionRound } from "@brindova/protocol/families/civic";
import type { Translate } from "../../i18n";
import { toldHere } from "../../i18n/told";

/** What the board says of a round. */

export interface RoundNews {
  text: string;
  /** The bells that are called, or how the mirrors stand. */
  detail?: string;
}

export function roundNews(
  t: Translate,
  round: PavilionRound | undefined,
  isOwner: boolean,
): RoundNews | undefined {
  // The owner gets no news here because the board shows the controls for a new round instead.
  if (!round)
    return isOwner
      ? undefined
      : { text: t("pavilion.ownerOpens", {}, "The owner can open a cooperative round here.") };
  const { phase, activity, joined, cooperative, participants } = round;
  // Stays undefined for an id that isn't in the list; the complete message then falls back to a
  // general name.
  const variant = PAVILION_MIRROR_VARIANTS.find(({ id }) => id === round.variant);
  // Tested before joined, so onlookers also learn how a round ended.
  if (phase === "complete") {
    const name =
      activity === "bells"
        ? t("pavilion.bells", {}, "Bell Sequence")
        : variant
          ? toldHere(variant.label)
          : t("pavilion.mirrors", {}, "Mirror activity");
    return { text: t("pavilion.complete", { name }, "{{name}} complete.") };
  }
  if (phase === "expired")
    return { text: t("pavilion.timedOut", {}, "The round timed out. A fresh round is available.") };
  // Applies to an owner who hasn't joined as well, since isOwner only matters when there is no
  // round.
  if (!joined) {
    const text = cooperative
      ? t("pavilion.joined", { count: participants }, "Cooperative round · {{count}} joined")
      : t("pavilion.solo", {}, "A solo round is underway.");
    return { text };
  }
  return activity === "bells" ? bellNews(t, round) : mirrorNews(t, round, variant);
}

function bellNews(t: Translate, { step, bells }: PavilionRound): RoundNews {
  // The step counts from 0, so step 1 is shown as cue 2. Past the last cue the list is empty,
  // which makes the detail an empty string, and the board leaves that line out.
  const cue = PAVILION_BELL_CUES[step] ?? [];
  const task =
    bells.length > 0
      ? t("pavilion.finishPair", {}, "Finish the pair before it resets.")
      : t("pavilion.ringBells", {}, "Ring the marked bells.");
  return {
    text: t(
      "pavilion.bellCue",
      { step: step + 1, count: PAVILION_BELL_CUES.length, task },
      "Bell cue {{step}} of {{count}}. {{task}}",
    ),
    detail: cue
      .map((bell) =>
        bells.includes(bell)
          ? t("pavilion.bellRung", { bell }, "Bell {{bell}} rung")
          : t("pavilion.bell", { bell }, "Bell {{bell}}"),
      )
      .join(" · "),
  };
}

function mirrorNews(
  t: Translate,
  { step, angles }: PavilionRound,
  variant: (typeof PAVILION_MIRROR_VARIANTS)[number] | undefined,
): RoundNews {
  // The position in the list is the mirror's index; it goes unchanged into the lookup, and only
  // the shown number is raised by one.
  const aims = angles.map((angle, mirror) =>
    t(
      "pavilion.mirror",
      { number: mirror + 1, target: toldHere(mirrorAimTarget(mirror, angle).label) },
      "Mirror {{number}} · {{target}}",
    ),
  );
  return {
    text: toldHere(`${variant?.label} · ${variant?.clue}`),
    detail: t(
      "pavilion.lamps",
      { step, count: variant?.receivers.length ?? 0, mirrors: aims.join(" / ") },
      "Lamps lit {{step}} of {{count}}. {{mirrors}}",
    ),
  };
}

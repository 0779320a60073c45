/*
 * Puts the state of an encounter, its bays and its levers into short texts, mostly undefined when
 * there is nothing to say, so that callers can leave the row out. Names, dependencies and star
 * sequences are not in the encounter: they are derived from its seed and band through
 * `observatoryFixture` and matched to `bays` by index. `readyBays` feeds both the crew line and
 * the first hint. Whatever depends on time takes `now` as an argument, and no state is kept here.
 */
import {
  type ObservatoryLayout,
  observatoryFixture,
  STAR_SYMBOLS,
} from "@brindova/content/expeditions/observatory";
import type { Encounter, EncounterBay } from "@brindova/protocol/encounter";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import { isHeldBy } from "../../engine3d/observatory/controls";
import { holdControlStatus } from "../../engine3d/observatory/status";
import type { LeverState } from "../../engine3d/renderState";
import type { HallStep } from "../../harbour/scene/nextInHall";
import { type Translate, t } from "../../i18n";
import { inOrder } from "../../i18n/inOrder";
import { toldHere } from "../../i18n/told";
import { memberName } from "./model";

/** How far the Observatory's bays have come, in the words that stand beside their controls. */

export function routeOf({ seed, band }: Encounter): ObservatoryLayout {
  return observatoryFixture(seed, band);
}

/** The bay's star sequence, once its diagram was read. */
export function starSequence({ bays, ...site }: Encounter, index: number | undefined): string | undefined {
  // Compared with undefined and not tested for truth, because bay 0 is a valid index.
  const bay = index === undefined ? undefined : bays[index];
  const sequence =
    index === undefined ? undefined : observatoryFixture(site.seed, site.band).sequences[index];
  // The sequence can be derived before anybody read the diagram, so this check is what withholds
  // it until the bay is revealed.
  if (!bay?.revealed || !sequence) return undefined;
  const symbols = inOrder(sequence.map((symbol) => toldHere(STAR_SYMBOLS[symbol])));
  // While the order is incomplete the progress stands behind the symbols: `order` 2 in a sequence
  // of four gives "2/4".
  return `${symbols} · ${bay.ordered ? t("observatory.orderSaved", {}, "saved") : `${bay.order}/${sequence.length}`}`;
}

/** In whose hand a lever is. What its ratchet holds is in nobody's. */
export function handNote(t: Translate, game: GameState, lever: LeverState): string | undefined {
  const { operator } = lever;
  // A lever can name an operator without being held by them, so the name alone is not enough for a
  // note.
  if (!operator || !isHeldBy(lever, operator)) return undefined;
  return operator === game.you.id
    ? t("observatory.youHold", {}, "You hold the lever.")
    : t("observatory.theyHold", { name: memberName(t, game, operator) }, "{{name}} holds the lever.");
}

/**
 * What the status of a lever means for whoever holds it: they can't open the bypass too, and "release now" is not their own
 * button, which says "Release" as well.
 */
export function holderNote(t: Translate, lever: LeverState, playerId: string, now: number) {
  if (!isHeldBy(lever, playerId)) return undefined;
  // Stability is tested first because it calls for the brake, whatever the progress is. Before
  // that, the advice waits for full charge and an unopened bypass: progress 0.6 gives nothing,
  // progress 1 without `bypassAt` gives the text.
  const { stable, progress } = holdControlStatus(lever, now);
  if (stable) return t("observatory.brakeNotLever", {}, "Release the brake, not your lever.");
  return lever.bypassAt || progress < 1
    ? undefined
    : t("observatory.freeHand", {}, "Alone, set the ratchet now. Together, a friend opens the bypass.");
}

/** Which star comes next one finds out by oneself. */
export function starsNote(t: Translate, { bays }: Encounter, { bay, target }: HallStep): string | undefined {
  // A step without a bay has no stars. The note also stays away when the step has a target, or
  // once the order is complete.
  const stars = bay === undefined ? undefined : bays[bay];
  return !target && stars?.revealed && !stars.ordered
    ? t("observatory.hintSwitches", {}, "Study the star diagram above these switches.")
    : undefined;
}

interface ReadyBay {
  name: string;
  bay: EncounterBay;
  isClaimed: boolean;
}

/** Bays that wait for nothing but work. */
function readyBays(t: Translate, { bays, seed, band }: Encounter, now: number): ReadyBay[] {
  const { bayDependencies, bayNames } = observatoryFixture(seed, band);
  return bays.flatMap((bay, index) => {
    const name = bayNames[index];
    // A bay is ready when it is unfitted and all bays it depends on are fitted. With dependencies
    // 0 and 1, fitting just bay 0 is not enough. No entry means no dependencies, while an index
    // without a bay keeps it unready.
    const isReady = !bay.fitted && (bayDependencies[index] ?? []).every((before) => bays[before]?.fitted);
    // A claim ends with its lease even if the operator is still named: with `leaseUntil` 5000 the
    // bay is free from `now` 5000 on.
    const isClaimed = bay.operator !== null && bay.leaseUntil > now;
    return isReady
      ? [
          {
            name: name ? toldHere(name) : t("observatory.bay", { number: index + 1 }, "Bay {{number}}"),
            bay,
            isClaimed,
          },
        ]
      : [];
  });
}

/** What the crew can do next. */
export function crewLine(
  t: Translate,
  encounter: Encounter,
  now: number,
  nameOf: (accountId: string) => string,
): string | undefined {
  // The order of the checks sets the priority: closed, then all fitted, then free bays, and
  // running turns last.
  if (encounter.closed) return undefined;
  if (encounter.stage === 2)
    return t(
      "observatory.allFitted",
      {},
      "All bays fitted · combine sources at the central star instrument.",
    );
  const ready = readyBays(t, encounter, now);
  const unclaimed = ready.filter(({ isClaimed }) => !isClaimed);
  if (unclaimed.length > 0)
    return t(
      "observatory.unclaimed",
      { bays: unclaimed.map(({ name }) => name).join(", ") },
      "Unclaimed bays: {{bays}}",
    );
  // Reached only when no ready bay is unclaimed, so each has an operator here; the fallback just
  // satisfies the nullable type.
  const turns = ready.map(({ name, bay }) => `${name} (${nameOf(bay.operator ?? "")})`);
  return turns.length > 0
    ? t("observatory.turns", { bays: turns.join(", ") }, "Turn active: {{bays}}")
    : undefined;
}

export function observatoryHint(
  t: Translate,
  number: number,
  encounter: Encounter,
  { action, state }: GameTarget,
  now: number,
): string | undefined {
  if (number === 1) {
    // The first free bay by index, which need not be the one whose control is chosen. When all
    // ready bays are claimed, or none is ready, the text says "this bay".
    const bay =
      readyBays(t, encounter, now).find(({ isClaimed }) => !isClaimed)?.name ??
      t("observatory.thisBay", {}, "this bay");
    const { routeTitle } = routeOf(encounter);
    return t(
      "observatory.hint1",
      { route: toldHere(routeTitle), bay },
      "{{route}}: follow the brass pipe from {{bay}} to the central star instrument.",
    );
  }
  if (number === 2) {
    return t(
      "observatory.hint2",
      {},
      "Read the persistent star diagram, then press its symbols in order. Charge, bypass, and release when STABLE.",
    );
  }
  // Covers 0 and anything above the last hint. Raising `HINTS` in the panel without adding a
  // branch here would show an empty hint.
  if (number !== 3) return undefined;
  // For OBSERVE and PRESS the target's own state text comes first, with the star advice when it is
  // empty. Other actions get the steps for working a lever alone.
  return action === "OBSERVE" || action === "PRESS"
    ? state || t("observatory.hintSwitches", {}, "Study the star diagram above these switches.")
    : t(
        "observatory.hint3",
        {},
        "Solo: use the ratchet, wait until charged, open the bypass, wait for STABLE, then use the release brake.",
      );
}

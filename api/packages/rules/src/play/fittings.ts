import {
  FITTING_MATERIAL_SOURCES,
  REGIONAL_FITTINGS,
  type RegionalFittingId,
  type SurveyedMaterials,
} from "@brindova/content/regional/fittings";
import { resourceSourceById } from "@brindova/content/resource-catalog/sources";
import { ok, type Result, refuse } from "@brindova/content/result";
import { sleepToFull } from "@brindova/content/stats/vitals";
import { putAway, takeMaterials } from "./materials";
import { nameOf, type Outcome, type Player, say, UNAVAILABLE } from "./player";

/** Regional fittings on a player's own small structures. */

export interface FittingPlace {
  templateId: string;
  regionalFitting?: RegionalFittingId;
  /** Of a farm plot. */
  bed?: { cropId: string | null; upgradeTier: string };
}

export interface Fitted {
  /** What the structure wears from now on; null for nothing. */
  regionalFitting: RegionalFittingId | null;
}

/** From the backpack alone: a fitting is brought to its place. */
export function fitStructure(
  player: Player,
  place: FittingPlace,
  fittingId: RegionalFittingId,
): Outcome<Fitted> {
  const { name, target, minLevel } = REGIONAL_FITTINGS[fittingId];
  const refused = fittingRefusal(place, target);
  if (refused) return refuse(refused, 2800);
  const { level } = player.charStats;
  if (level < minLevel)
    return refuse(`Requires Lv ${minLevel} to fit a ${name} (you are Lv ${level}).`, 3000);
  const taken = takeMaterials({ ...player, hasHome: false }, [{ itemId: fittingId, qty: 1 }]);
  if (!taken.ok) return refuse(`Bring a ${name} in your Backpack.`, 2800);
  return ok({
    changes: { bag: taken.bag },
    regionalFitting: fittingId,
    sound: "build-hammer",
    ...say(`Fitted the ${name}.`, 2800),
  });
}

export function liftFitting(player: Player, { regionalFitting, bed }: FittingPlace): Outcome<Fitted> {
  if (!regionalFitting) return UNAVAILABLE;
  if (bed?.cropId) return refuse("Harvest before lifting the cover.", 2800);
  const stored = putAway(player, [{ itemId: regionalFitting, qty: 1 }]);
  if (!stored) return refuse("Make room in your Backpack or House Cabinet first.", 2800);
  return ok({
    changes: stored,
    regionalFitting: null,
    sound: "item-pickup",
    ...say(`Lifted the ${REGIONAL_FITTINGS[regionalFitting].name}.`, 2800),
  });
}

const TARGETS: ReadonlySet<string> = new Set(Object.values(REGIONAL_FITTINGS).map(({ target }) => target));

export function takesFittings(templateId: string): boolean {
  return TARGETS.has(templateId);
}

const BEACONS: readonly (string | undefined)[] = [
  "MARSH_WAYMARK",
  "STARLIGHT_WAYMARK",
  "THERMAL_LANTERN_HOOD",
  "REEF_DIFFUSER_LANTERN",
] satisfies RegionalFittingId[];

/** Whether it marks its place on the owner's map. */
export function isBeacon(fittingId: string | undefined): boolean {
  return BEACONS.includes(fittingId);
}

/** Whether whoever stands near it gets their breath back also right after a run. */
export function isSteadying(fittingId: string | undefined): boolean {
  return fittingId === "THERMAL_LANTERN_HOOD" || fittingId === "REEF_DIFFUSER_LANTERN";
}

/** On a bench with a warm hearth. */
export function restByHearth(player: Player, now: number): Outcome {
  const { charStats, specialization, bag } = player;
  const rested = sleepToFull(charStats, specialization, bag, now);
  // A night in a good House lasts longer.
  const wellRestedUntil = Math.max(charStats.wellRestedUntil, rested.wellRestedUntil);
  return ok({
    changes: { charStats: { ...rested, hp: charStats.hp, wellRestedUntil } },
    sound: "bed-rest",
    ...say("Rested by the warm hearth · Stamina restored (+Well Rested 3m).", 3600),
  });
}

/** What a survey optic looks for. The page's own map then leads to the nearest place. */
export function surveyFrom(
  { regionalFitting }: FittingPlace,
  sourceId: string,
): Result<{ sourceId: string; text: string }> {
  const optics: Readonly<Partial<Record<string, SurveyedMaterials>>> = FITTING_MATERIAL_SOURCES;
  const optic = optics[regionalFitting ?? ""];
  const source = resourceSourceById(sourceId);
  if (!source || !optic?.sources.includes(sourceId)) return refuse("This lookout can’t survey for that.");
  return ok({ sourceId, text: `Took a bearing on ${nameOf(source.itemId)} in ${optic.regionLabel}.` });
}

function fittingRefusal(
  { templateId, regionalFitting, bed }: FittingPlace,
  target: string,
): string | undefined {
  if (templateId !== target) return "That fitting belongs elsewhere.";
  if (regionalFitting) return "Lift the other fitting first.";
  if (bed?.cropId) return "Harvest before fitting a cover.";
  return bed?.upgradeTier === "GLASS_CLOCHE" ? "A glass cloche needs no cover." : undefined;
}

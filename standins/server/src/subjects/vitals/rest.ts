import { benchRestForTier } from "@brindova/content/buildings/benefits";
import { FITTING_REACH } from "@brindova/content/crafting-reach";
import { planeDistance } from "@brindova/rules/game/tiles";
import { isSteadying } from "@brindova/rules/play/fittings";
import { siteCenter } from "@brindova/rules/play/sites";
import { isOutside, type LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";

/** Places outdoors where one gets one's breath back sooner. */

interface RestingPlace {
  x: number;
  y: number;
  /** In world units. */
  reach: number;
  /** How many seconds of rest a second there counts. */
  rest: number;
  /** Also right after a run. */
  steadies: boolean;
}

/** Whoever taps a bench walks up so far. */
const BENCH_REACH = FITTING_REACH;
const LANTERN_REACH = 160;

const restingPlaces = unsaved((structures: readonly PlacedStructure[]) =>
  structures.flatMap((structure): RestingPlace[] => {
    const { templateId, complete, tier, regionalFitting } = structure;
    if (!complete) return [];
    const place = siteCenter(structure);
    if (templateId === "BENCH")
      return [{ ...place, reach: BENCH_REACH, rest: benchRestForTier(tier), steadies: false }];
    return isSteadying(regionalFitting) ? [{ ...place, reach: LANTERN_REACH, rest: 1, steadies: true }] : [];
  }),
);

/** The best of the places at which somebody stands. Anyone who works does not rest. */
export function restAt({ structures }: World, player: LivePlayer): Pick<RestingPlace, "rest" | "steadies"> {
  const best = { rest: 1, steadies: false };
  if (!isOutside(player) || player.work) return best;
  for (const place of restingPlaces(structures)) {
    if (planeDistance(place, player.record.position) > place.reach) continue;
    best.rest = Math.max(best.rest, place.rest);
    best.steadies ||= place.steadies;
  }
  return best;
}

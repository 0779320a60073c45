import { benchRestForTier } from "@brindova/content/buildings/benefits";
import { computeCharacterStatsView } from "@brindova/content/stats/record";
import { regenerateVitals } from "@brindova/content/stats/vitals";
import { planeDistance } from "@brindova/rules/game/tiles";
import { getLocomotionTuning } from "@brindova/rules/locomotion/tuning";
import { siteCenter } from "@brindova/rules/play/sites";
import { isOutside, type LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import type { Subject } from "../subject";

/** Health, breath, and what a player has become. */
export const VITALS: Subject = {
  you: (_world, { account, record }) => {
    const { charStats, bag, knowledge, surface } = record;
    const situation = { inSanctuary: Boolean(surface), knowledge };
    return {
      characterStats: computeCharacterStatsView(charStats, account.specialization, bag, situation),
      knowledge,
    };
  },
  everySecond: (world) => {
    for (const player of world.players.values()) recover(world, player);
  },
};

/** In world units from the middle of a bench. */
const BENCH_REACH = 48;

const benchesOf = unsaved((structures: readonly PlacedStructure[]) =>
  structures
    .filter(({ templateId, complete }) => templateId === "BENCH" && complete)
    .map((bench) => ({ place: siteCenter(bench), rest: benchRestForTier(bench.tier) })),
);

/** How many seconds one second counts: more on a bench. */
function restOf({ structures }: World, player: LivePlayer): number {
  if (!isOutside(player) || player.work) return 1;
  const { position } = player.record;
  const near = benchesOf(structures).filter(({ place }) => planeDistance(place, position) <= BENCH_REACH);
  return Math.max(1, ...near.map(({ rest }) => rest));
}

/** A second of rest. Who has just run gets no breath back yet. */
function recover(world: World, player: LivePlayer): void {
  const { record, account } = player;
  const { charStats, bag, knowledge, surface } = record;
  const now = Date.now();
  const { stats, changed } = regenerateVitals(charStats, account.specialization, bag, {
    ...{ ticks: restOf(world, player), now, inSanctuary: Boolean(surface), knowledge },
  });
  if (!changed) return;
  const isSpent = now - player.lastSprintAt < getLocomotionTuning().sprintRegenCooldownMs;
  record.charStats = isSpent ? { ...stats, stamina: charStats.stamina } : stats;
}

import { computeCharacterStatsView } from "@brindova/content/stats/record";
import { regenerateVitals } from "@brindova/content/stats/vitals";
import { getLocomotionTuning } from "@brindova/rules/locomotion/tuning";
import type { LivePlayer } from "../../world/players";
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
  everySecond: ({ players }) => players.forEach(recover),
};

/** A second of rest. Who has just run gets no breath back yet. */
function recover(player: LivePlayer): void {
  const { record, account } = player;
  const { charStats, bag, knowledge, surface } = record;
  const now = Date.now();
  const { stats, changed } = regenerateVitals(charStats, account.specialization, bag, {
    ...{ ticks: 1, now, inSanctuary: Boolean(surface), knowledge },
  });
  if (!changed) return;
  const isSpent = now - player.lastSprintAt < getLocomotionTuning().sprintRegenCooldownMs;
  record.charStats = isSpent ? { ...stats, stamina: charStats.stamina } : stats;
}

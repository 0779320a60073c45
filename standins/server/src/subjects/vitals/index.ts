/*
 * Restores the vitals of each player in the world once a second and supplies the character stats
 * for the player's own view. The place where somebody stands decides how many ticks of rest that
 * second is worth, and a recent sprint can hold stamina back.
 */
import { computeCharacterStatsView } from "@brindova/content/stats/record";
import { regenerateVitals } from "@brindova/content/stats/vitals";
import { getLocomotionTuning } from "@brindova/rules/locomotion/tuning";
import type { LivePlayer } from "../../world/players";
import type { Subject } from "../../world/subject";
import type { World } from "../../world/World";
import { restAt } from "./rest";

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

/** A second of rest. Anyone who has just run gets no breath back yet. */
function recover(world: World, player: LivePlayer): void {
  const { record, account } = player;
  const { charStats, bag, knowledge, surface } = record;
  const now = Date.now();
  const { rest, steadies } = restAt(world, player);
  const { stats, changed } = regenerateVitals(charStats, account.specialization, bag, {
    ticks: rest,
    now,
    inSanctuary: Boolean(surface),
    knowledge,
  });
  if (!changed) return;
  // Only stamina is put back to its old value, and other gains of this second stay. With a
  // cooldown of 1000 ms, a sprint 400 ms ago blocks stamina, unless the place steadies.
  const isSpent = !steadies && now - player.lastSprintAt < getLocomotionTuning().sprintRegenCooldownMs;
  record.charStats = isSpent ? { ...stats, stamina: charStats.stamina } : stats;
}

/*
 * Joins the throws and the Breaker into one subject, and shows neither to a player who is indoors
 * or below.
 */
import type { Subject } from "../../world/subject";
import { breakerView, fightOn, struckVent, useBreaker } from "./breaker";
import { flyOn, rangedView, release } from "./flights";

/** What players throw, and the creature that takes four of them. */
export const FIGHTS: Subject = {
  commands: { RANGED_RELEASE: release, BREAKER_USE: useBreaker },
  struck: (world, player, { point }) => struckVent(world, player, point),
  everyTick: (world) => {
    // Throws land first, so a stone that comes down in this tick still strikes the vent before the
    // round may close it.
    flyOn(world);
    fightOn(world);
  },
  game: (world, player) => {
    if (player.record.surface || player.record.room) return {};
    const breaker = breakerView(world, player);
    const ranged = rangedView(world, player);
    return { ...(ranged && { ranged }), ...(breaker && { breaker }) };
  },
};

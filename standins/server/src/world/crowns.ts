import { Refusal } from "../refusal";
import type { LivePlayer } from "./players";
import type { World } from "./World";

/** Takes Crowns out of a player's purse, or refuses. */
export function pay(world: World, player: LivePlayer, crowns: number): void {
  const { coins } = player.record.charStats;
  if (coins < crowns) throw new Refusal("INVALID_STATE", `Need ${crowns} Crowns (you have ${coins}).`, 409);
  hold(world, player, coins - crowns);
}

/** Gives Crowns back that a player had paid. */
export function refund(world: World, player: LivePlayer, crowns: number): void {
  hold(world, player, player.record.charStats.coins + crowns);
}

function hold(world: World, player: LivePlayer, coins: number): void {
  world.apply(player, { changes: { charStats: { ...player.record.charStats, coins } } });
}

import { usableBagSlots } from "@brindova/rules/inventory/slots";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { sendHome } from "../trade/claims";

/** Older servers let goods lie beyond the worn pack, where nobody sees them. They come into it, or wait until there is room. */
export function takeIntoPack(world: World, player: LivePlayer): void {
  const { bag } = player.record;
  const size = usableBagSlots(bag);
  const beyond = bag.slots.slice(size).filter((stack) => stack !== null);
  if (beyond.length === 0) return;
  const slots = bag.slots.map((stack, index) => (index < size ? stack : null));
  world.apply(player, { changes: { bag: { ...bag, slots } } });
  for (const stack of beyond) {
    sendHome(world, player, [stack], { sourceKey: "beyond-pack", reason: "no_room_in_pack" });
  }
}

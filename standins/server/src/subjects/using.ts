/*
 * Starts and stops the use of a target in the world, passing the start on to whichever handler is
 * registered for the target's kind.
 */
import { Refusal } from "../refusal";
import type { Subject } from "../world/subject";

const STOPPED: ReadonlyMap<string, string> = new Map([
  ["SALVAGE", "Gathering stopped."],
  ["CONSTRUCT", "Building stopped. Tap the site to go on."],
]);

/** Using what stands and lies around. What it does, the subject of the target says. */
export const USING: Subject = {
  commands: {
    INTERACT_START: (world, player, given) => {
      const { target_id } = given;
      // The kind ends at the first colon: "a:b:c" gives kind "a" and passes on "b:c".
      const [kind] = target_id.split(":", 1);
      const use = world.offers.uses.get(kind);
      if (!use) throw new Refusal("OUT_OF_REACH", "Walk closer to use that.");
      return use(world, player, target_id.slice(kind.length + 1), target_id, given);
    },
    INTERACT_STOP: (world, player) => {
      // Read before work is cleared below. A brokenOff text wins over the general one for the
      // power.
      const message = player.work && (player.work.brokenOff ?? STOPPED.get(player.work.power));
      player.work = null;
      for (const { letGo } of world.offers.subjects) letGo?.(world, player);
      player.record.stateVersion++;
      return message ? { message } : {};
    },
  },
};

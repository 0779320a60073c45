import { Refusal } from "../refusal";
import type { Subject } from "./subject";

/** Using what stands and lies around. What it does, the subject of the target says. */
export const USING: Subject = {
  commands: {
    INTERACT_START: (world, player, { target_id }) => {
      const [kind] = target_id.split(":", 1);
      const use = world.offers.uses.get(kind);
      if (!use) throw new Refusal("OUT_OF_REACH", "Walk closer to use that.");
      return use(world, player, target_id.slice(kind.length + 1), target_id);
    },
    INTERACT_STOP: (_world, player) => {
      player.work = null;
      player.record.stateVersion++;
      return {};
    },
  },
};

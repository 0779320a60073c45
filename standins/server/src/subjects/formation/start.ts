import type { Subject } from "../../world/subject";
import { settle } from "./plots";

const HOW_TO_SAIL =
  "This island is your home, and it floats. Zoom out to find a cove, then press and hold on the sea beside it to sail there.";
/** The page takes a while to show the world for the first time. */
const TOLD_MS = 20_000;

/** A choice of whoever starts the server: new players live on the home islands, and not in the open world. */
export const ISLAND_START: Subject = {
  welcome: settle,
  // An account is in the world before its player sees it.
  everySecond(world) {
    for (const player of world.players.values()) {
      const { island } = player.record;
      if (!island?.isNew) continue;
      island.isNew = undefined;
      world.tell(player, HOW_TO_SAIL, TOLD_MS);
    }
  },
};

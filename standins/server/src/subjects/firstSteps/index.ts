import type { Player } from "@brindova/protocol/gameState";
import type { Subject } from "../../world/subject";
import { apparatusTargets, useApparatus } from "./apparatus";

declare module "../../world/records" {
  interface PlayerRecord {
    tutorial: Player["tutorial"];
    /** The heart that the player fitted to the house. */
    assembly: Player["assembly"];
  }
}

/** The way of a newcomer: three finds, a heart on the house, a lantern, and the compass. */
export const FIRST_STEPS: Subject = {
  newPlayer: () => ({
    tutorial: { salvage: [], relay: false, compass: false, complete: false },
    assembly: null,
  }),
  indoors: apparatusTargets,
  use: {
    "tutorial-relay": useApparatus,
    "tutorial-compass": useApparatus,
    "install-compass": useApparatus,
  },
  you: (_world, { record: { tutorial, assembly } }) => ({ tutorial, assembly }),
};

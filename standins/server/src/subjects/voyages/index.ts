import type { Subject } from "../../world/subject";
import { tellOfVoyages, underWay } from "./company";
import { proposeDestination, sayReady, transfer } from "./crossing";
import {
  board,
  changeBoats,
  goAshore,
  launchLandmarks,
  launchTargets,
  navigationView,
  type Skiff,
  sailOn,
  seaTargets,
  setCourse,
  skiffView,
  stopSailing,
} from "./skiff";

declare module "../../world/records" {
  interface PlayerRecord {
    /** While the player is under way. */
    skiff?: Skiff;
    /** Counted in the order in which a crew came aboard. The first one steers. */
    seat?: number;
  }
}

/** Out to the places of the expeditions and home again. */
export const VOYAGES: Subject = {
  commands: {
    AUTOPILOT_SET: setCourse,
    AUTOPILOT_STOP: stopSailing,
    DESTINATION_PROPOSE: proposeDestination,
    DESTINATION_READY: sayReady,
    ROOM_TRANSFER: transfer,
  },
  around: launchTargets,
  landmarks: launchLandmarks,
  afield: (_world, player) => seaTargets(player),
  use: { "coastal-skiff": board, "skiff-home": goAshore },
  ground: (_world, { record }) => record.skiff && { skiff: record.skiff },
  everyTick: (world, ms) => {
    for (const record of underWay(world)) sailOn(world, record, ms);
  },
  everySecond: (world) => {
    changeBoats(world);
    tellOfVoyages(world);
  },
  game: (world, player) => {
    const navigation = navigationView(world, player);
    return navigation ? { navigation } : {};
  },
  you: (_world, player) => ({ skiff: skiffView(player) }),
};

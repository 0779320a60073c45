import type { Subject } from "../../world/subject";
import { flotillaOf } from "../crew/crews";
import { islandTargets, useIslandStructure, useShore } from "./ashore";
import { isLivingAtSea, islandDetails, originOf, viewportOf } from "./atlas";
import { homesOf, isIslander, keepOnGround, leaderOf, leavePlace, takeOver } from "./island";
import { abandonPlot, claimPlot, enterRoom, removeStructure } from "./plots";
import { islandNavigation, moorAnew, retractDock, sailIslands } from "./sailing";

/** The home islands: a closed world beside the open one, seen on the painted chart. */
export const FORMATION: Subject = {
  commands: {
    PLOT_CLAIM: claimPlot,
    PLOT_ABANDON: abandonPlot,
    BUILD_REMOVE: removeStructure,
    SHORE_DOCK_RETRACT: retractDock,
  },
  routes: {
    "GET /v1/atlas/origin": ({ world, player }) => originOf(world, player),
    // Asking for the player refuses whoever has not signed in.
    "POST /v1/atlas/viewport": ({ world, player: _, request }) => viewportOf(world, request.body),
    "POST /v1/atlas/islands": ({ world, player: _, request }) => islandDetails(world, request.body),
  },
  afield: islandTargets,
  use: { "island-structure": useIslandStructure, shore: useShore },
  ground(world, player) {
    if (!isLivingAtSea(player)) return undefined;
    const { sea } = leaderOf(world, player.record).island;
    const crew = flotillaOf(world, player, player.account.id);
    return { islands: { origin: sea, crew, homes: homesOf(world, player) } };
  },
  parted: leavePlace,
  everyTick(world, ms) {
    for (const player of world.players.values()) {
      if (!isLivingAtSea(player)) continue;
      const leader = leaderOf(world, player.record);
      takeOver(world, leader);
      moorAnew(world, leader);
      const { room, skiff } = player.record;
      // Whoever joins a crew, leaves it or claims a new plot finds their island in another room. Older worlds took some to sea.
      if (room !== leader.island.room || skiff) enterRoom(world, player, leader.island.room);
      if (leader === player.record) sailIslands(world, leader, ms);
    }
  },
  everySecond(world) {
    for (const player of world.players.values()) if (isLivingAtSea(player)) keepOnGround(world, player);
  },
  game(world, player) {
    if (!isLivingAtSea(player)) return {};
    return { homes: homesOf(world, player), navigation: islandNavigation(world, player.record) };
  },
  you(_world, { record }) {
    if (!isIslander(record)) return {};
    return { openWorld: false, worldLocation: undefined, structures: record.island.structures };
  },
};

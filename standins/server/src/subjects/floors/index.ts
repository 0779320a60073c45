import type { Subject } from "../../world/subject";
import { target } from "../../world/targets";
import { buildRoom, buildStair, furnish, survey } from "./build";
import { clearFloors, dismantleFloors } from "./dismantle";
import { houseAround, storeysOf, verticalHomeOf } from "./home";
import { climb, freeTheStuck, stairTargets } from "./stairs";

/** On the ground floor, clear of the furniture and of both stairs. */
const BOARD = { x: 224, y: 96 };

/** The floors above and below a house. */
export const FLOORS: Subject = {
  commands: {
    HOME_VERTICAL_SURVEY: survey,
    HOME_VERTICAL_BUILD_ROOM: buildRoom,
    HOME_VERTICAL_BUILD_STAIR: buildStair,
    HOME_VERTICAL_FURNISH: furnish,
    HOME_VERTICAL_USE_STAIR: (world, player, { stair_id: id }) => climb(world, player, id),
    HOME_VERTICAL_DISMANTLE: dismantleFloors,
  },
  indoors: (world, player) => {
    const isOwner = houseAround(world, player)?.ownerId === player.account.id;
    const hasBoard = isOwner && player.record.surface?.floor === 0;
    const board = target("cabin-starter-board", "Starter Floor Board", BOARD);
    return [...(hasBoard ? [board] : []), ...stairTargets(world, player)];
  },
  use: {
    "cabin-starter-board": () => ({ data: { open_panel: "vertical_home" } }),
    "vertical-stair": climb,
  },
  everySecond: freeTheStuck,
  building: storeysOf,
  removed: clearFloors,
  game: (world, player) => {
    // Whoever only looks at the title page may not be let in any more where they left the game.
    const around = world.players.has(player.account.id) ? houseAround(world, player) : undefined;
    const house = around ?? world.homeOf(player.account.id);
    const verticalHome = house && verticalHomeOf(house, player.record.homeId);
    return verticalHome ? { verticalHome } : {};
  },
};

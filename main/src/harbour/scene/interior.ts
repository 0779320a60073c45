/*
 * Turns the game state into the fields that the renderer needs to show a house from within.
 * interiorFields reads the player's surface, sorts the targets by what they are, and merges in
 * floorFields, which narrows the house's layout to the floor the player is on. Rooms lie on a grid
 * and leave here in pixels. Nothing is kept between calls.
 */
import { roomGridToPixels } from "@brindova/content/cabin";
import { isUsable, usableOf } from "@brindova/content/usables";
import type { GameState } from "@brindova/protocol/gameState";
import { readHouseLayout } from "@brindova/rules/house/read";
import { roomDoorways } from "@brindova/rules/house/rooms";
import type { WorldRenderState } from "../../engine3d/renderState";
import { toldHere } from "../../i18n/told";

/** The inside of a house, as the 3D world needs it. */

export function interiorFields(game: GameState): Partial<WorldRenderState> {
  const { you, targets, worldStructures } = game;
  const { surface } = you;
  if (!surface) return {};
  const { floor } = surface;
  const house = worldStructures?.find(({ id }) => id === surface.structureId);
  // A station is named by what follows the last colon of its id: "a:b:c" gives "c". Without a
  // colon lastIndexOf is -1, and the whole id stays.
  return {
    interiorKind: surface.buildingTemplate ?? "CABIN",
    interiorFloor: floor,
    interiorStairs: targets.filter((target) => isUsable(target.id, "vertical-stair")),
    interiorMachines: house?.machines ?? [],
    interiorStations: targets
      .filter(({ id }) => isUsable(id, "guild-station"))
      .map(({ id }) => id.slice(id.lastIndexOf(":") + 1)),
    interiorTargets: targets
      .filter(({ id }) => usableOf(id)?.at === "room" || isUsable(id, "mount-starter"))
      .map((target) => ({ ...target, label: toldHere(target.label) })),
    interiorCompass: surface.homeId === you.homeId && you.tutorial.compass,
    ...floorFields(game, floor),
  };
}

function floorFields({ verticalHome }: GameState, floor: number): Partial<WorldRenderState> {
  const layout = readHouseLayout(verticalHome);
  if (!layout) return { interiorRooms: [], interiorUpperFurnishings: [] };
  const rooms = layout.rooms.filter((room) => room.floor === floor);
  return {
    interiorRooms: rooms.map((room) => ({
      id: room.id,
      ...roomGridToPixels(room),
      doorways: roomDoorways(room, layout.rooms),
    })),
    interiorUpperFurnishings: layout.furnishings.flatMap((furnishing) => {
      // A furnishing's x and y count from the corner of its room: with the corner at 320, 160 and
      // the furnishing at 40, 24 it stands at 360, 184. One whose room is not on this floor is
      // dropped.
      const { id = "", templateId, moduleId, x, y, rotation } = furnishing;
      const room = rooms.find((candidate) => candidate.id === moduleId);
      if (!room || furnishing.floor !== floor) return [];
      const corner = roomGridToPixels(room);
      return [{ id, templateId, x: corner.x + x, y: corner.y + y, rotation }];
    }),
  };
}

/*
 * Checks which building a press means, what a long press answers from far away, and why a
 * placement is refused. All cases share one shore with a house and a path beside it, placed in
 * tiles relative to the player's usual spot. Only the player's position, the pick or the new
 * structure changes from case to case.
 */
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { expect, test } from "vitest";
import { placementRefusal, previewStructure } from "../../scene/buildings/placement";
import type { PlacementPreview } from "../../scene/sceneModel";
import { SHORE, shoreSnapshot } from "../../scene/testing/shore";
import { buildingLongPress, structureUnderPointer } from "./buildings";
import type { SceneState } from "./state";

const HOUSE_ID = "5eaf00d5-0000-4000-8000-00000000aaaa";
const [column, row] = [Math.floor(SHORE.x / 32) + 4, Math.floor(SHORE.y / 32)];

/**
 * Takes tiles, while `gameAt` takes world units: tile `column` begins at `column * 32`.
 */
const placed = (id: string, templateId: string, x: number, y: number) =>
  ({ ...previewStructure({ templateId, x, y, rotation: 0 } as PlacementPreview), id }) as WorldStructure;

const house = placed(HOUSE_ID, "CABIN", column, row);
const path = placed("path", "STONE_PATH", column - 3, row);

function gameAt(x: number, y = SHORE.y) {
  const homeLocation = { x: 0, y: 0, structureId: HOUSE_ID };
  const worldStructures = [house, path];
  return shoreSnapshot({ at: { x, y }, you: { homeLocation }, game: { worldStructures } }).game;
}

/**
 * The last spot from which the house can be reached: 36 units left of its wall. One unit further,
 * at 37, the same press finds nothing. The path ends at most 28 units away from here, so it is
 * within reach and its case fails only because the point is not on it.
 */
const atWall = column * 32 - 36;
/**
 * No building lies under this point, so a pick here can find one only through the ids it carries.
 */
const faraway = { wx: SHORE.x - 500, wy: SHORE.y - 500 };
const onHouse = { wx: column * 32 + 40, wy: row * 32 + 40 };

// biome-ignore format: a press a line
test.each([
  ["on the house, beside it",            atWall,      onHouse,                                           HOUSE_ID],
  ["on the house, a step further away",  atWall - 1,  onHouse,                                           undefined],
  ["on a machine that stands out",       atWall,      { ...faraway, machineId: `machine:${HOUSE_ID}:saw` }, HOUSE_ID],
  ["on a path's name, but not on it",    atWall,      { ...faraway, structureId: "path" },               undefined],
])("a long press %s", (_, x, pick, found) => {
  expect(structureUnderPointer(gameAt(x, row * 32 + 10), pick, { x: 0, y: 0 })?.id).toBe(found);
});

test("a mouse button that is held on one's far House leads nobody inside, and a held finger walks there", () => {
  const game = gameAt(SHORE.x - 400);
  // The house has to belong to the player, since only one's own building is refused from afar.
  const own = { ...house, ownerId: game.you.id };
  const pressWith = (holdWalk: object | null) => {
    const said: string[] = [];
    const state = {
      model: {
        snapshot: { game: { ...game, worldStructures: [own] } },
        hint: (word: string) => said.push(word),
      },
      engine: { canvas: {}, pickBuilding: () => ({ ...onHouse, structureId: HOUSE_ID }) },
      camera: { getWorldPoint: () => ({ x: 0, y: 0 }) },
      holdWalk,
    } as unknown as SceneState;
    return [buildingLongPress(state).longPress({ x: 0, y: 0 }), said];
  };
  expect(pressWith(null)).toEqual([true, ["Walk closer to use that."]]);
  expect(pressWith({})).toEqual([false, []]);
});

// biome-ignore format: a place a line
test.each([
  ["a Wayboard eleven tiles from the house", "WAYBOARD",     column - 12, "Choose a dry tile within ten tiles of your House."],
  ["a Wayboard far from its owner",          "WAYBOARD",     column + 11, "Stand beside the Wayboard placement."],
  ["a Lookout that hangs over the grounds",  "HOME_LOOKOUT", column + 7,  "Fit the whole Home Lookout within your House grounds."],
])("%s is refused", (_, templateId, x, reason) => {
  const structure = placed("new", templateId, x, row);
  // The player stands on tile `column - 4`. That is 15 tiles from the Wayboard at `column + 11`,
  // but only 8 from the one at `column - 12`, which is refused for its distance to the house.
  expect(placementRefusal(gameAt(SHORE.x), structure)).toBe(reason);
});

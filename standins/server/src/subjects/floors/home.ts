import { FLOOR_IDS, floorId } from "@brindova/content/cabin";
import { HOUSE_LAYOUT_LIMIT } from "@brindova/content/game/home-island";
import type { GameState } from "@brindova/protocol/gameState";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { footprintCells } from "@brindova/rules/game/structures";
import { houseGridFrame } from "@brindova/rules/house/grid";
import { cellsOf, GROUND_FLOOR } from "@brindova/rules/house/growth";
import type { HouseFurnishing, HouseRoom, HouseStair } from "@brindova/rules/house/rooms";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import type { World } from "../../world/World";

/** The floors above and below a house, as they are saved with it. */
export interface HouseFloors {
  revision: number;
  rooms: readonly (HouseRoom & Built)[];
  stairs: readonly (HouseStair & Built)[];
  furnishings: readonly (HouseFurnishing & { id: string })[];
}

/** The parts that were fitted into a room or a stair. They are among those of the house. */
interface Built {
  partIds: readonly string[];
}

declare module "../../world/records" {
  interface PlacedStructure {
    floors?: HouseFloors;
  }
}

const NO_FLOORS: HouseFloors = { revision: 1, rooms: [], stairs: [], furnishings: [] };

export function floorsOf({ floors }: Pick<PlacedStructure, "floors">): HouseFloors {
  return floors ?? NO_FLOORS;
}

/** The house in which somebody is, whoever owns it. */
export function houseAround(world: World, { record }: LivePlayer): PlacedStructure | undefined {
  const { surface } = record;
  return surface?.buildingTemplate === "CABIN" ? world.structure(surface.structureId ?? "") : undefined;
}

/** The house around its owner, on whatever floor. */
export function ownHouseAround(world: World, player: LivePlayer): PlacedStructure {
  const house = houseAround(world, player);
  if (house?.ownerId === player.account.id) return house;
  throw new Refusal("FORBIDDEN", "Only the owner can change this House.", 403);
}

/** Work begins on the ground floor, where the board hangs. */
export function houseToBuildOn(world: World, player: LivePlayer, revision?: number): PlacedStructure {
  const house = ownHouseAround(world, player);
  if (player.record.surface?.floor !== 0) {
    throw new Refusal("INVALID_STATE", "Return to the ground floor to build or dismantle levels.");
  }
  if (revision !== undefined && revision !== floorsOf(house).revision) {
    throw new Refusal("STALE_VERSION", "This House has changed meanwhile. Look at its floors again.");
  }
  return house;
}

/** As many as a page can be told of. */
const MOST_STAIRS = 32;

/** What the page is told of a house's floors; nothing as long as there is only the ground floor. */
export function verticalHomeOf(house: PlacedStructure, homeId: string): GameState["verticalHome"] {
  const { floors } = house;
  if (!floors) return undefined;
  const { revision, rooms, stairs, furnishings } = floors;
  const inUse = new Set([floorId(0), ...rooms.map(({ floor }) => floorId(floor))]);
  return {
    homeId,
    ownerId: house.ownerId,
    revision,
    furnishings: [...furnishings],
    migratedFromGround: true,
    floors: FLOOR_IDS.filter((id) => inUse.has(id)),
    // Houses of older saves may have more.
    rooms: rooms.slice(0, HOUSE_LAYOUT_LIMIT).map(({ partIds: _, ...room }) => room),
    stairs: stairs.slice(0, MOST_STAIRS).map(({ partIds: _, ...stair }) => stair),
  };
}

type Storey = NonNullable<WorldStructure["upperStoreys"]>;

/** How far a house rises above its ground floor and goes below it, as one sees it from outside. */
export function storeysOf(house: PlacedStructure): Pick<WorldStructure, "upperStoreys" | "basementDepth"> {
  const levels = floorsOf(house).rooms.map(({ floor }) => floor);
  if (levels.length === 0) return {};
  return {
    upperStoreys: Math.max(0, ...levels) as Storey,
    basementDepth: Math.abs(Math.min(0, ...levels)) as Storey,
  };
}

/** Cells of the grounds on which something stands, or through which one comes to the door: no post may stand there. */
export function protectedCells(world: World, house: PlacedStructure) {
  const { localStructure, toLocal } = houseGridFrame(house);
  const standing = world.structures.filter((other) => other.id !== house.id && localStructure(other));
  const doorstep = { x: GROUND_FLOOR.x + 1, y: GROUND_FLOOR.y + GROUND_FLOOR.height };
  return [
    doorstep,
    ...standing.flatMap((other) => footprintCells(other).map(toLocal)),
    ...cellsOf(GROUND_FLOOR),
  ].filter(({ x, y }) => x >= 0 && y >= 0 && x < 10 && y < 10);
}

/*
 * Surveys an owner's house and builds rooms, stairs and furnishings into it. A building command
 * finds the house for the given revision, checks the wish against the house rules, takes the cost
 * from the player and then writes the new floors. Parts with an identity move onto the house, and
 * rooms and stairs remember their ids; plain materials are spent and can be worked out again from
 * the costs. The revision ties it together: a survey hands it out, and a change raises it.
 */
import { randomUUID } from "node:crypto";
import {
  floorModuleCost,
  isModuleKind,
  type ModuleCost,
  ROOM_FURNISHINGS,
  type RoomFurnishingId,
  VERTICAL_MODULE_COSTS,
} from "@brindova/content/cabin";
import { houseLayoutLimitError } from "@brindova/content/game/home-island";
import { roomFurnishingPlacementError } from "@brindova/rules/house/furnishing";
import { legalRooms, legalStairs, ROOM_SIZE, stairAt, supportCells } from "@brindova/rules/house/growth";
import type { Material } from "@brindova/rules/play/materials";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import type { Command } from "../../world/subject";
import type { World } from "../../world/World";
import { decorationsOf } from "../building/infrastructure";
import { creditMakers } from "../crafting/practices";
import { type FittedPart, plainParts, withoutMaterials, withoutParts } from "../parts/parts";
import { floorsOf, type HouseFloors, houseToBuildOn, ownHouseAround, protectedCells } from "./home";

/** What the board shows of a floor. */
export const survey: Command<"HOME_VERTICAL_SURVEY"> = (
  world,
  player,
  { preview_floor: floor = 1, cancel },
) => {
  // Cancelling needs no house, so it is answered before one is looked for.
  if (cancel) return { data: { cancelled: true } };
  const house = ownHouseAround(world, player);
  const floors = floorsOf(house);
  const protectedColumns = protectedCells(world, house);
  const legal = {
    legalRooms: legalRooms(floors, floor, protectedColumns),
    legalStairs: legalStairs(floors, floor),
  };
  return { data: { survey: { revision: floors.revision, ...legal, protectedColumns } } };
};

export const buildRoom: Command<"HOME_VERTICAL_BUILD_ROOM"> = (world, player, { revision, floor, x, y }) => {
  const house = houseToBuildOn(world, player, revision);
  const floors = floorsOf(house);
  // The legal places are worked out again from the house as it stands, so a place sent by the page
  // counts just if the rules still offer it.
  const isLegal = legalRooms(floors, floor, protectedCells(world, house)).some(
    (place) => place.x === x && place.y === y,
  );
  // The ground floor is refused outright, whatever the list of legal places says.
  if (floor === 0 || !isLegal) throw new Refusal("INVALID_PLACEMENT", "A room can't rest there.");
  const full = houseLayoutLimitError(floors.rooms.length);
  if (full) throw new Refusal("INVALID_STATE", full);
  // Paying takes goods from the player at once, so it has to come after the last check that can
  // refuse the room.
  const parts = pay(world, player, floorModuleCost(floor));
  const place = { x, y, width: ROOM_SIZE, height: ROOM_SIZE };
  const room = {
    id: randomUUID(),
    floor,
    ...place,
    supportCells: supportCells(place),
    partIds: idsOf(parts),
  };
  // The house keeps the parts themselves and the room keeps their ids. Taking the room down later
  // relies on both to find what goes back.
  change(world, house, { rooms: [...floors.rooms, room] }, parts);
  creditMakers(world, "room", parts);
  return { message: "Room built." };
};

export const buildStair: Command<"HOME_VERTICAL_BUILD_STAIR"> = (world, player, wish) => {
  const { revision, from_floor: fromFloor, to_floor: toFloor, x, y, rotation } = wish;
  const house = houseToBuildOn(world, player, revision);
  const floors = floorsOf(house);
  // Floor, place and rotation must all agree with one offered stair; a right place with the wrong
  // rotation is refused.
  const isLegal = legalStairs(floors, toFloor).some(
    (place) => place.fromFloor === fromFloor && place.x === x && place.y === y && place.rotation === rotation,
  );
  if (!isLegal) throw new Refusal("INVALID_PLACEMENT", "Stairs need a room above and a floor below.");
  const parts = pay(world, player, VERTICAL_MODULE_COSTS.stairLink);
  const stair = { id: randomUUID(), fromFloor, toFloor, ...stairAt({ x, y, rotation }), rotation };
  change(world, house, { stairs: [...floors.stairs, { ...stair, partIds: idsOf(parts) }] }, parts);
  return { message: "Stairs built." };
};

export const furnish: Command<"HOME_VERTICAL_FURNISH"> = (world, player, wish) => {
  const { revision, floor, module_id: moduleId, template_id: templateId, x, y, rotation } = wish;
  const house = houseToBuildOn(world, player, revision);
  const floors = floorsOf(house);
  const furnishing = { id: randomUUID(), moduleId, floor, templateId, x, y, rotation };
  // The furnishing is judged together with the decorations the player already has, and before its
  // cost is taken.
  const refusal = roomFurnishingPlacementError(floors, decorationsOf(world, player), furnishing);
  if (refusal) throw new Refusal("INVALID_PLACEMENT", refusal);
  const materials = materialsOf(ROOM_FURNISHINGS[templateId].cost);
  // A furnishing is paid in plain materials alone, so there are no earlier changes to build on and
  // it gets no part ids.
  world.apply(player, { changes: withoutMaterials(world, player, {}, materials) });
  change(world, house, { furnishings: [...floors.furnishings, furnishing] });
  return { message: `${ROOM_FURNISHINGS[templateId].name} placed.` };
};

/** Everything raises the revision, so that no board acts on what it no longer shows. */
export function change(
  world: World,
  house: PlacedStructure,
  floors: Partial<HouseFloors>,
  parts: readonly FittedPart[] = [],
): void {
  // The given lists replace the old ones whole, so callers pass the old entries along with the
  // new. Lists left out stay as they were, and the revision is set last: 4 becomes 5 whatever
  // `floors` holds.
  const before = floorsOf(house);
  world.rebuild(house, {
    floors: { ...before, ...floors, revision: before.revision + 1 },
    parts: [...(house.parts ?? []), ...parts],
  });
}

/** Takes what a room or a stair costs, and answers the parts that go into it. */
function pay(world: World, player: LivePlayer, cost: ModuleCost): FittedPart[] {
  const materials = materialsOf(cost);
  // Kinds that aren't modules are asked for with 0, as they are paid below. Two FRAME and one
  // REEDBINDING give `{ FRAME: 2, REEDBINDING: 0 }`.
  const needs = Object.fromEntries(
    materials.map(({ itemId, qty }) => [itemId, isModuleKind(itemId) ? qty : 0]),
  );
  const parts = plainParts(player, needs);
  // The goods without the parts are the base from which the materials are taken, so both leave the
  // player in a single change.
  const goods = withoutParts(world, player, idsOf(parts));
  world.apply(player, { changes: withoutMaterials(world, player, goods, bindingOf(cost)) });
  return parts;
}

/** What holds the parts together. */
function bindingOf(cost: ModuleCost): Material[] {
  return materialsOf(cost).filter(({ itemId }) => !isModuleKind(itemId));
}

/** All that is in these rooms, stairs and furnishings, beside the parts that know their ids. */
export function materialsIn({ rooms, stairs, furnishings }: Omit<HouseFloors, "revision">): Material[] {
  // Parts are left out on purpose: they return by their ids, and counting them here would give
  // them back twice. Entries of the same item aren't merged, so two rooms list their binding
  // twice.
  return [
    ...rooms.flatMap(({ floor }) => bindingOf(floorModuleCost(floor))),
    ...stairs.flatMap(() => bindingOf(VERTICAL_MODULE_COSTS.stairLink)),
    ...furnishings.flatMap(({ templateId }) =>
      materialsOf(ROOM_FURNISHINGS[templateId as RoomFurnishingId].cost),
    ),
  ];
}

/**
 * Cost tables may use small letters, item ids are in capitals. `{ frame: 2, glass: 0 }` becomes
 * one entry, FRAME with 2, since zero amounts are dropped.
 */
function materialsOf(cost: Readonly<Record<string, number>>): Material[] {
  return Object.entries(cost).flatMap(([itemId, qty]) =>
    qty > 0 ? [{ itemId: itemId.toUpperCase(), qty }] : [],
  );
}

const idsOf = (parts: readonly FittedPart[]) => parts.map(({ id }) => id);

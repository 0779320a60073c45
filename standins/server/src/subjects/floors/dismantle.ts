/*
 * Takes rooms, stairs and furnishings out of a house and gives back what went into them. A plan is
 * first played through on a copy of the floors, then the returned goods are fitted into the
 * player's stores, and the records are written after both have worked out. When a whole house
 * goes, there is no plan to check and the materials are sent to the owner instead.
 */
import type { ItemId } from "@brindova/content/items/ids";
import { type DismantleStep, verticalRemovalBlocker } from "@brindova/rules/house/removal";
import { putAway } from "@brindova/rules/play/materials";
import { Refusal } from "../../refusal";
import type { PlacedStructure } from "../../world/records";
import type { Command } from "../../world/subject";
import type { World } from "../../world/World";
import { unfitBound } from "../building/boundMaterials";
import { withParts } from "../parts/parts";
import { sendFittedHome } from "../trade/claims";
import { materialsIn } from "./build";
import { floorsOf, houseToBuildOn } from "./home";

/** Takes down one thing or, step by step, a whole side: all of it or nothing. Everything that was put in comes back. */
export const dismantleFloors: Command<"HOME_VERTICAL_DISMANTLE"> = (world, player, wish) => {
  const { revision, target_kind: kind, target_id: id = "", steps = [] } = wish;
  const house = houseToBuildOn(world, player, revision);
  let floors = floorsOf(house);
  // Looks at all players in the world, guests included. Whoever is on the ground floor may stay,
  // because that floor isn't taken down.
  const isBusy = [...world.players.values()].some(
    ({ record: { surface } }) => surface?.structureId === house.id && surface.floor !== 0,
  );
  if (isBusy)
    throw new Refusal("INVALID_STATE", "Somebody is on another floor. Ask them to come down first.");

  const before = floors;
  const plan: readonly DismantleStep[] = kind === "plan" ? steps : [{ kind, id }];
  if (plan.length === 0) throw new Refusal("INVALID_STATE", "There is nothing to take down.");
  // A step is judged by what the steps before it have left, so order counts: a furnished room can
  // go once its furnishing has gone. A refusal in the middle leaves the house alone, as just the
  // local `floors` has changed.
  for (const step of plan) {
    const blocker = verticalRemovalBlocker(floors, step);
    if (blocker) throw new Refusal("INVALID_STATE", blocker);
    const stays = (part: { id: string }) => part.id !== step.id;
    floors = {
      ...floors,
      rooms: floors.rooms.filter(stays),
      stairs: floors.stairs.filter(stays),
      furnishings: floors.furnishings.filter(stays),
    };
  }

  const goneIds = new Set(plan.map((step) => step.id));
  const isGone = (part: { id: string }) => goneIds.has(part.id);
  const gone = {
    rooms: before.rooms.filter(isGone),
    stairs: before.stairs.filter(isGone),
    furnishings: before.furnishings.filter(isGone),
  };
  // Furnishings have no part ids; what they cost comes back through `materialsIn`.
  const returned = new Set([...gone.rooms, ...gone.stairs].flatMap(({ partIds }) => partIds));
  const parts = house.parts ?? [];
  const goods = withParts(
    world,
    player,
    parts.filter((part) => returned.has(part.id)),
  );
  const materials = materialsIn(gone);
  // The materials are stored on top of the goods that already hold the returned parts, so both
  // must find room together.
  const stored = putAway({ ...world.goodsOf(player), ...goods }, materials);
  if (!stored) throw new Refusal("NO_ROOM", "Make room in your Backpack or House Cabinet first.");
  // Later spreads win: the parts come first, then the stores with the materials in them, then the
  // bound counts.
  world.apply(player, { changes: { ...goods, ...stored, ...unfitBound(goods, materials) } });
  // The loop never touched the revision, so a plan of three steps raises it once, say from 7 to 8.
  world.rebuild(house, {
    floors: { ...floors, revision: floors.revision + 1 },
    parts: parts.filter((part) => !returned.has(part.id)),
  });
  return { message: plan.length > 1 ? "The floors are cleared." : "Taken down." };
};

/** A house is gone, and its floors with it. The parts come back with those of the house, and here all that held them. */
export function clearFloors(world: World, { ownerId, floors }: PlacedStructure): void {
  // A house without floors of its own, or whose owner isn't found, has nothing to send.
  const owner = floors && world.playerWith(ownerId);
  if (!owner) return;
  const goods = materialsIn(floors).map(({ itemId, qty }) => ({ itemId: itemId as ItemId, qty }));
  sendFittedHome(world, owner, { goods }, { sourceKey: "house-floors", reason: "floors_removed" });
}

import { ROOM_FURNISHINGS, type RoomFurnishingId } from "@brindova/content/cabin";
import { type DismantleStep, verticalRemovalBlocker } from "@brindova/rules/house/removal";
import { putAway } from "@brindova/rules/play/materials";
import { Refusal } from "../../refusal";
import type { PlayerRecord } from "../../world/records";
import { withParts } from "../parts/parts";
import type { Command } from "../subject";
import { materialsOf } from "./build";
import { floorsOf, houseToBuildOn } from "./home";

/** Takes down one thing or, step by step, a whole side: all of it or nothing. Everything that was put in comes back. */
export const dismantleFloors: Command<"HOME_VERTICAL_DISMANTLE"> = (world, player, wish) => {
  const { revision, target_kind: kind, target_id: id = "", steps = [] } = wish;
  const house = houseToBuildOn(world, player, revision);
  let floors = floorsOf(house);
  const isBusy = [...world.players.values()].some(
    ({ record: { surface } }) => surface?.structureId === house.id && surface.floor !== 0,
  );
  if (isBusy)
    throw new Refusal("INVALID_STATE", "Somebody is on another floor. Ask them to come down first.");

  const returned = new Set<string>();
  const furnishings: RoomFurnishingId[] = [];
  const plan: readonly DismantleStep[] = kind === "plan" ? steps : [{ kind, id }];
  if (plan.length === 0) throw new Refusal("INVALID_STATE", "There is nothing to take down.");
  for (const step of plan) {
    const blocker = verticalRemovalBlocker(floors, step);
    if (blocker) throw new Refusal("INVALID_STATE", blocker);
    const stays = (part: { id: string }) => part.id !== step.id;
    for (const part of [...floors.rooms, ...floors.stairs]) {
      if (!stays(part)) for (const partId of part.partIds) returned.add(partId);
    }
    const piece = floors.furnishings.find((furnishing) => !stays(furnishing));
    if (piece) furnishings.push(piece.templateId as RoomFurnishingId);
    floors = {
      ...floors,
      rooms: floors.rooms.filter(stays),
      stairs: floors.stairs.filter(stays),
      furnishings: floors.furnishings.filter(stays),
    };
  }

  const parts = house.parts ?? [];
  const goods: Partial<PlayerRecord> = withParts(
    world,
    player,
    parts.filter((part) => returned.has(part.id)),
  );
  const materials = furnishings.flatMap((templateId) => materialsOf(ROOM_FURNISHINGS[templateId].cost));
  const stored = putAway({ ...world.goodsOf(player), ...goods }, materials);
  if (!stored) throw new Refusal("NO_ROOM", "Make room in your Backpack or House Cabinet first.");
  world.apply(player, { changes: stored });
  Object.assign(player.record, { parts: goods.parts });
  world.rebuild(house, {
    floors: { ...floors, revision: floors.revision + 1 },
    parts: parts.filter((part) => !returned.has(part.id)),
  });
  return { message: plan.length > 1 ? "The floors are cleared." : "Taken down." };
};

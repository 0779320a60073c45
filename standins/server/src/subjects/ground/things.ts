import { randomUUID } from "node:crypto";
import type { Point } from "@brindova/content/world-geography/units";
import { planeDistance } from "@brindova/rules/game/tiles";
import { dropItem, type GroundGoods, pickUp } from "@brindova/rules/play/ground";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import { settle } from "../../world/settle";
import type { World } from "../../world/World";
import type { Command, Reply } from "../subject";

export type GroundItem = GroundGoods & Point & { id: string };

const REACH = 160;

export function layOnGround(world: World, goods: GroundGoods, { x, y }: Point): GroundItem {
  const item: GroundItem = { id: randomUUID(), ...goods, x: Math.round(x), y: Math.round(y) };
  world.record.groundItems.push(item);
  world.changed();
  return item;
}

export const dropThing: Command<"DROP_ITEM"> = (world, player, { from, kind, resource, item_id, qty }) => {
  if (player.record.surface) throw new Refusal("INVALID_STATE", "Step outside to drop things.");
  const request = { from, itemKind: kind, resource, itemId: item_id, qty };
  const dropped = dropItem(world.goodsOf(player), request);
  const reply = settle(world, player, dropped);
  const { x, y } = player.record.position;
  if (dropped) layOnGround(world, dropped.laid, { x: x + 24, y });
  return reply;
};

export function takeFromGround(world: World, player: LivePlayer, id: string): Reply {
  const { groundItems } = world.record;
  const item = groundItems.find((candidate) => candidate.id === id);
  if (!item || planeDistance(item, player.record.position) > REACH) {
    throw new Refusal("OUT_OF_REACH", "That is no longer within reach.");
  }
  const { taken, ...outcome } = pickUp(world.goodsOf(player), item);
  const reply = settle(world, player, outcome);
  if (taken >= item.qty) world.record.groundItems = groundItems.filter((other) => other !== item);
  else item.qty -= taken;
  const { itemId, resource } = { itemId: undefined, resource: undefined, ...item };
  return { ...reply, data: { picked_up: { item_id: itemId, resource, qty: taken } } };
}

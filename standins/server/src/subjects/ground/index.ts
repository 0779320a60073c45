/*
 * Joins the rules for things on the ground into one subject: dropping, picking up by command or by
 * use, what a player is shown, and a sweep every second. Both ways of picking up end in
 * takeFromGround, and both views leave out what is kept for another account.
 */
import { groundName } from "@brindova/rules/play/ground";
import { nearest } from "../../world/nearest";
import { isOutside } from "../../world/players";
import type { Subject } from "../../world/subject";
import { target } from "../../world/targets";
import { dropThing, type GroundItem, isFor, letThingsLapse, takeFromGround } from "./things";

declare module "../../world/records" {
  interface WorldRecord {
    groundItems: GroundItem[];
  }
}

const MOST = 100;

/** What lies around for anybody to take. */
export const GROUND: Subject = {
  newWorld: () => ({ groundItems: [] }),
  commands: {
    DROP_ITEM: dropThing,
    PICKUP_ITEM: (world, player, { ground_id }) => takeFromGround(world, player, ground_id),
  },
  around: ({ record }, player) =>
    record.groundItems
      .filter((item) => isFor(item, player))
      .map((item) => target(`pickup:${item.id}`, groundName(item), item)),
  use: { pickup: takeFromGround },
  game: (world, player) => {
    if (!isOutside(player)) return { groundItems: [] };
    const things = world.record.groundItems.filter((item) => isFor(item, player));
    const near = nearest(things, player.record.position, (item) => item, MOST);
    return {
      groundItems: near.map(({ lapsesAt, ownerId, bound, parts, ...item }) => {
        // Only the copy for the page is capped: a load of 140 shows as 100 and stays 140 on the
        // ground.
        return { ...item, qty: Math.min(100, item.qty) };
      }),
    };
  },
  everySecond: letThingsLapse,
};

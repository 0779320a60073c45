import { CABIN_INTERIOR_LAYOUT } from "@brindova/content/interiors";
import type { Point } from "@brindova/content/world-geography/units";
import { structureDoor } from "@brindova/rules/game/collision";
import {
  depositStored,
  moveStored,
  sleepInBed,
  sortStored,
  splitStored,
  transferStored,
} from "@brindova/rules/play/storage";
import { settle } from "../../world/settle";
import { target } from "../../world/targets";
import type { Subject } from "../subject";
import { enterHouse, leaveHouse } from "./door";

/** A player's house: its door, its bed and its cabinet. */
export const HOUSE: Subject = {
  commands: {
    STORAGE_TRANSFER: (world, player, { from, to }) =>
      settle(world, player, moveStored(world.goodsOf(player), from, to)),
    STORAGE_QUICK_TRANSFER: (world, player, { from, qty }) =>
      settle(world, player, transferStored(world.goodsOf(player), from, qty)),
    STORAGE_SPLIT: (world, player, { index }) =>
      settle(world, player, splitStored(world.goodsOf(player), index)),
    STORAGE_SORT: (world, player) => settle(world, player, sortStored(world.goodsOf(player))),
    STORAGE_DEPOSIT_MATERIALS: (world, player, { mode }) =>
      settle(world, player, depositStored(world.goodsOf(player), mode)),
    CABIN_SLEEP: (world, player) => {
      const tier = world.homeOf(player.account.id)?.tier;
      return settle(world, player, sleepInBed(world.goodsOf(player), Date.now(), tier));
    },
  },
  around: (world, { account }) =>
    world
      .builtBy(account.id)
      .filter(({ templateId }) => templateId === "CABIN")
      .map((house) => target(`world-cabin:${house.id}`, "Your House", structureDoor(house).door, "ENTER")),
  indoors: (_world, { record }) => (record.surface?.floor === 0 ? GROUND_FLOOR : []),
  use: { "world-cabin": enterHouse, "cabin-exit": leaveHouse },
  you: (world, { account, record }) => {
    const home = world.homeOf(account.id);
    return {
      ...{ houseStorage: record.houseStorage, plotClaimed: Boolean(home), homeBuilt: Boolean(home) },
      ...(home && { homeLocation: { ...structureDoor(home).door, structureId: home.id } }),
    };
  },
};

function middleOf(furnitureId: string): Point {
  const { exit, furniture } = CABIN_INTERIOR_LAYOUT;
  const piece = furniture.find(({ id }) => id === furnitureId);
  return piece ? { x: piece.x + piece.width / 2, y: piece.y + piece.height / 2 } : exit;
}

const GROUND_FLOOR = [
  target("cabin-exit", "Step outside", CABIN_INTERIOR_LAYOUT.exit, "EXIT"),
  target("cabin-bed", "Bed", middleOf("bed"), "USE_PROP"),
  target("cabin-cupboard", "House Cabinet", middleOf("cupboard"), "USE_PROP"),
];

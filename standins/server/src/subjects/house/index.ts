/*
 * Joins the parts of a house into one subject: commands, targets, uses, a check every second and
 * what players learn of their home. Storage commands go through atOwnHome, which refuses guests
 * and tells the goods rules whether the player is at home, and settle takes the outcome. Uses of
 * the bed and the cupboard first pass requireFurniture, which measures the distance. Entry and
 * visitors are left to the door and visitors modules.
 */
import type { HomePrivacy } from "@brindova/content/guilds";
import { CABIN_INTERIOR_LAYOUT } from "@brindova/content/interiors";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameTarget } from "@brindova/protocol/gameState";
import { structureDoor } from "@brindova/rules/game/collision";
import type { Player as GoodsPlayer } from "@brindova/rules/play/player";
import {
  depositStored,
  moveStored,
  sleepInBed,
  sortStored,
  splitStored,
  transferStored,
} from "@brindova/rules/play/storage";
import { Refusal } from "../../refusal";
import { comeOut } from "../../world/aside";
import { getUp, isInBed, lieDown } from "../../world/bed";
import { ownerNameOf } from "../../world/names";
import type { LivePlayer } from "../../world/players";
import { requireNear } from "../../world/reach";
import { settle } from "../../world/settle";
import type { Reply, Subject } from "../../world/subject";
import { target } from "../../world/targets";
import type { World } from "../../world/World";
import { houseAround } from "../floors/home";
import { enterHouse, leaveHouse, pauseVisits } from "./door";
import { doorTargets, sendUnwelcomeOut } from "./visitors";

/**
 * Measured from the middle of a piece of furniture, not from its edge.
 */
const REACH = 128;

/** A player's house: its door, its bed and its cabinet. */
export const HOUSE: Subject = {
  commands: {
    STORAGE_TRANSFER: (world, player, { from, to }) =>
      settle(world, player, moveStored(atOwnHome(world, player), from, to)),
    STORAGE_QUICK_TRANSFER: (world, player, { from, qty }) =>
      settle(world, player, transferStored(atOwnHome(world, player), from, qty)),
    STORAGE_SPLIT: (world, player, { index }) =>
      settle(world, player, splitStored(atOwnHome(world, player), index)),
    STORAGE_SORT: (world, player) => settle(world, player, sortStored(atOwnHome(world, player))),
    STORAGE_DEPOSIT_MATERIALS: (world, player, { mode }) =>
      settle(world, player, depositStored(atOwnHome(world, player), mode)),
    CABIN_SLEEP: sleep,
  },
  around: doorTargets,
  indoors: (world, player) => {
    const { surface } = player.record;
    // Outdoors the surface is missing and upstairs its floor is not 0; both give no targets, as
    // way out and furniture are on the ground floor.
    if (surface?.floor !== 0) return [];
    const isOwn = houseAround(world, player)?.ownerId === player.account.id;
    return isOwn ? [WAY_OUT, ...FURNITURE, visitsTarget(player)] : [WAY_OUT];
  },
  use: {
    "world-cabin": enterHouse,
    "cabin-exit": leaveHouse,
    "cabin-visits": pauseVisits,
    "cabin-bed": (world, player) => {
      requireFurniture(world, player, "bed");
      return { ...sleep(world, player), data: { slept: true } };
    },
    "cabin-cupboard": (world, player) => {
      requireFurniture(world, player, "cupboard");
      return { data: { open_panel: "storage" } };
    },
  },
  everySecond: sendUnwelcomeOut,
  /** Nobody stays in a house that is gone, not even while they are away. */
  removed(world, { id }) {
    // Goes through the saved records, since world.players holds only those who are playing now.
    for (const { accountId, surface } of Object.values(world.record.players)) {
      const guest = surface?.structureId === id ? world.playerWith(accountId) : undefined;
      if (guest) comeOut(world, guest);
    }
  },
  you: (world, player) => {
    const { account, record } = player;
    const home = world.homeOf(account.id);
    // An island's own isClaimed wins, even when it is false. Only without one does having a home
    // count as a claim. The keys resting and homeLocation are left out altogether when they do not
    // apply.
    return {
      houseStorage: record.houseStorage,
      plotClaimed: record.island?.isClaimed ?? Boolean(home),
      homeBuilt: Boolean(home),
      cabinOpen: !record.visitsPaused,
      ...(isInBed(player) && { resting: true }),
      ...(home && { homeLocation: { ...structureDoor(home).door, structureId: home.id } }),
    };
  },
};

/** Cabinet and bed stand on the ground floor of the player's own house: in another's, theirs are out of reach. */
function atOwnHome(world: World, player: LivePlayer): GoodsPlayer {
  // There are three cases. In another's house it throws. On floor 0 of their own, inside is true.
  // Outdoors or upstairs inside is false, and the rule that receives it decides.
  const house = houseAround(world, player);
  const isAtHome = house?.ownerId === player.account.id;
  if (house && !isAtHome) {
    const owner = ownerNameOf(world.nameOf, house);
    throw new Refusal("FORBIDDEN", `This belongs to ${owner}, whose guest you are.`, 403);
  }
  return { ...world.goodsOf(player), inside: isAtHome && player.record.surface?.floor === 0 };
}

/** Whoever lies in bed already gets up. */
function sleep(world: World, player: LivePlayer): Reply {
  if (isInBed(player)) {
    getUp(player);
    return {};
  }
  const tier = world.homeOf(player.account.id)?.tier;
  // Lying down comes last: when atOwnHome throws for a guest, the player is left standing.
  const reply = settle(world, player, sleepInBed(atOwnHome(world, player), Date.now(), tier));
  lieDown(player);
  return reply;
}

function requireFurniture(world: World, player: LivePlayer, furnitureId: string): void {
  const isOwn = houseAround(world, player)?.ownerId === player.account.id;
  // In another's house or outdoors there is no point to measure from, so a guest standing right
  // beside a bed is not given its position.
  requireNear(player, isOwn ? middleOf(furnitureId) : undefined, REACH, "Walk closer to use that.");
}

function middleOf(furnitureId: string): Point {
  const { exit, furniture } = CABIN_INTERIOR_LAYOUT;
  const piece = furniture.find(({ id }) => id === furnitureId);
  // A piece at x 100 with a width of 40 has its middle at 120. An id that the layout lacks falls
  // back to the exit.
  return piece ? { x: piece.x + piece.width / 2, y: piece.y + piece.height / 2 } : exit;
}

/**
 * These constants may stand below HOUSE because its functions read them only when called, after
 * the module has loaded. sleep is named in HOUSE directly, so it must stay a function declaration.
 */
const WAY_OUT = target("cabin-exit", "Step outside", CABIN_INTERIOR_LAYOUT.exit);
const FURNITURE = [
  target("cabin-bed", "Bed", middleOf("bed")),
  target("cabin-cupboard", "House Cabinet", middleOf("cupboard")),
];

/**
 * Typed by HomePrivacy, so a new kind of privacy does not compile until it has a line here.
 */
const WELCOME: Readonly<Record<HomePrivacy, string>> = {
  private: "Nobody else may enter.",
  friends: "Friends may enter.",
  guild: "Your guild may enter.",
  public: "Everybody may enter.",
};

function visitsTarget({ record }: LivePlayer): GameTarget {
  const { homePrivacy, visitsPaused } = record;
  // A pause hides the privacy setting: a public house with visits paused reads "Visits are
  // paused."
  const state = visitsPaused ? "Visits are paused." : WELCOME[homePrivacy];
  return { ...target("cabin-visits", "Visits", middleOf("table")), state };
}

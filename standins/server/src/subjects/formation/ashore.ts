/*
 * Lists what an islander can tap on and carries out the tap. islandTargets joins their own
 * buildings, the first-steps apparatus and the shore into one list, and the two handlers look a
 * tapped target up in that list again before they act. What the shore offers depends on the
 * leader's island: moorings while it is unmoored, the nodes of the landing once it is docked. What
 * has been picked up is kept in each player's own record, so it decides what that player sees
 * next.
 */
import { BUILDING_DISPLAY_NAMES } from "@brindova/content/build-menu";
import { LEGACY_RESOURCE_ITEM_IDS } from "@brindova/content/items/resources";
import { HARBOUR_SHORE_LANDINGS, type ShoreLanding } from "@brindova/content/shore-landings";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import type { GameTarget } from "@brindova/protocol/gameState";
import { addItemIgnoringWeight } from "@brindova/rules/inventory/add";
import { noRoomIn } from "@brindova/rules/play/materials";
import { Refusal } from "../../refusal";
import { awardStamp } from "../../world/journal";
import type { LivePlayer } from "../../world/players";
import { requireNear } from "../../world/reach";
import type { Use } from "../../world/subject";
import { target } from "../../world/targets";
import type { World } from "../../world/World";
import { apparatusTargets } from "../firstSteps/apparatus";
import { countFind } from "../firstSteps/finds";
import { homesOf, isIslander, leaderOf } from "./island";
import { moorAt } from "./sailing";

/** What one can use on the islands and on the shore to which they are moored. */

/** As near as the page takes for within reach. */
const REACH = 192;
/**
 * Added to the time of gathering; until that moment has passed, shoreTargets leaves the node out.
 */
const REGROWS_MS = 10 * 60_000;

/**
 * The home is looked up by owner, because several islands can lie in one formation and every place
 * here is relative to one's own.
 */
export function islandTargets(world: World, player: LivePlayer): GameTarget[] {
  const { record } = player;
  if (!isIslander(record)) return [];
  const home = homesOf(world, { ...player, record }).find(({ ownerId }) => ownerId === record.accountId);
  const own = record.island.structures.map(({ id, templateId, x, y }) => {
    // The half tile leads to the middle: on a home at x 352, a building in column 7 is offered 7.5
    // tiles to the right of 352.
    const place = { x: (home?.x ?? 0) + (x + 0.5) * TILE_SIZE, y: (home?.y ?? 0) + (y + 0.5) * TILE_SIZE };
    const name = BUILDING_DISPLAY_NAMES[templateId] ?? templateId;
    return target(`island-structure:${id}`, name, place);
  });
  const firstSteps = apparatusTargets(world, player).map((item) => {
    // An apparatus without a place of its own stands where the relay does.
    const { x, y } = APPARATUS_PLACES[item.id] ?? APPARATUS_PLACES["tutorial-relay"];
    return { ...item, x: (home?.x ?? 0) + x, y: (home?.y ?? 0) + y };
  });
  return [...own, ...firstSteps, ...shoreTargets(world, player)];
}

/** On the cross of paths, where nothing is built. */
const APPARATUS_PLACES: Readonly<Record<string, Point>> = {
  "tutorial-relay": { x: 256, y: 176 },
  "tutorial-compass": { x: 64, y: 176 },
  "install-compass": { x: 160, y: 272 },
};

/**
 * Dock and sea position come from the leader, but gathered from the player, so one islander's
 * harvest does not hide a node from another.
 */
function shoreTargets(world: World, { record }: LivePlayer): GameTarget[] {
  if (!isIslander(record)) return [];
  const { shoreDock, sea } = leaderOf(world, record).island;
  const landing = landingWith(shoreDock?.landingId);
  if (!landing || !shoreDock) return HARBOUR_SHORE_LANDINGS.map(mooringAt);
  const { clearing } = shoreDock;
  // A node that was never gathered counts as 0 and is therefore shown.
  return landing.nodes
    .filter(({ id }) => (record.island.gathered?.[id] ?? 0) <= Date.now())
    .map(({ id, label, dx, dy, kind }) => {
      const place = { x: sea.x + clearing.x + dx, y: sea.y + clearing.y + dy };
      const item = target(`shore:${id}`, label, place);
      return kind === "gather" ? item : { ...item, action: "SURVEY" };
    });
}

const landingWith = (id: string | undefined) => HARBOUR_SHORE_LANDINGS.find((landing) => landing.id === id);

/** It is seen from everywhere, so that one knows where to sail. */
function mooringAt({ id, label, range, ...place }: ShoreLanding): GameTarget {
  return { ...target(`shore:${id}`, label, place), action: "SHORE_DOCK", navigation: "sea", range };
}

/** Opens what one does with a building. It comes down there, for whoever holds on long enough. */
export const useIslandStructure: Use = (world, player, id, targetId) => {
  requireTarget(world, player, targetId);
  return { data: { open_panel: "home_refit", structure_id: id } };
};

/**
 * The id names either a landing or a node, and landings are tried first. Mooring skips
 * requireTarget, whose reach of 192 would be too short for something used from the sea; moorAt
 * gets the landing instead.
 */
export const useShore: Use = (world, player, id, targetId) => {
  const { record } = player;
  const landing = landingWith(id);
  if (landing && isIslander(record)) return moorAt(world, record, landing);
  requireTarget(world, player, targetId);
  const node = HARBOUR_SHORE_LANDINGS.flatMap(({ nodes }) => nodes).find((one) => one.id === id);
  if (!node || !record.island) throw new Refusal("NOT_FOUND", "There is nothing left.", 404);
  const { resource, amount = 0 } = node;
  if (resource) {
    // The new bag is stored only after the check for a remainder, and the node is marked later
    // still, so a refusal leaves it to be picked up another time.
    const { inventory, remainder } = addItemIgnoringWeight(
      record.bag,
      LEGACY_RESOURCE_ITEM_IDS[resource],
      amount,
    );
    // It stays there until there is room for all of it.
    if (remainder > 0) throw new Refusal("INVALID_STATE", noRoomIn("bag"));
    record.bag = inventory;
    if (resource === "Vurozore") countFind(player, "VUROZORE");
  } else awardStamp(player, "SHORE_SURVEY");
  // A resource is back after ten minutes. A survey gets a time that no clock reaches, so its stamp
  // is earned once.
  const again = resource ? Date.now() + REGROWS_MS : Number.MAX_SAFE_INTEGER;
  record.island.gathered = { ...record.island.gathered, [id]: again };
  record.stateVersion++;
  world.changed();
  return {
    message: resource ? `Picked up ${amount} ${resource}.` : `${node.label} surveyed: +1 Discovery Stamp.`,
  };
};

/**
 * The list is built anew for each use, so a node gathered a moment ago has no place in it any
 * more.
 */
function requireTarget(world: World, player: LivePlayer, targetId: string): void {
  const place = islandTargets(world, player).find(({ id }) => id === targetId);
  requireNear(player, place, REACH, "Walk closer to use that.");
}

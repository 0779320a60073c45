import { CABIN_INTERIOR_LAYOUT } from "@brindova/content/interiors";
import { resolveResourceSource } from "@brindova/content/resource-catalog/sources";
import { resourceNodesAround } from "@brindova/content/resource-nodes";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameTarget } from "@brindova/protocol/gameState";
import { structureDoor } from "@brindova/rules/game/collision";
import { planeDistance } from "@brindova/rules/game/tiles";
import { groundName } from "@brindova/rules/play/ground";
import { resourceNodeState } from "@brindova/rules/play/regrowth";
import { siteCenter, siteLabel } from "@brindova/rules/play/sites";
import type { LivePlayer } from "./players";
import type { World } from "./World";

/** The things around a player that can be used, by the ids with which they are used. */

const MOST_TARGETS = 96;
const SIGHT = 900;

export function targetsFor(world: World, player: LivePlayer): GameTarget[] {
  return player.record.surface ? interiorTargets() : outdoorTargets(world, player);
}

function interiorTargets(): GameTarget[] {
  const { exit, furniture } = CABIN_INTERIOR_LAYOUT;
  const centreOf = (id: string): Point => {
    const piece = furniture.find((candidate) => candidate.id === id);
    return piece ? { x: piece.x + piece.width / 2, y: piece.y + piece.height / 2 } : exit;
  };
  return [
    { id: "cabin-exit", label: "Step outside", ...exit, action: "EXIT" },
    { id: "cabin-bed", label: "Bed", ...centreOf("bed"), action: "USE_PROP" },
    { id: "cabin-cupboard", label: "House Cabinet", ...centreOf("cupboard"), action: "USE_PROP" },
  ];
}

function outdoorTargets(world: World, { account, record }: LivePlayer): GameTarget[] {
  const { position } = record;
  const now = Date.now();
  const nodes = resourceNodesAround(position.x, position.y, 1)
    .filter((node) => resourceNodeState(node, world.nodeRecord(node.id), now).harvestable)
    .map((node) => target(node.id, resolveResourceSource(node).name, node, "SALVAGE"));
  const items = world.record.groundItems.map((item) =>
    target(`pickup:${item.id}`, groundName(item), item, "PICKUP"),
  );
  const sites = world.record.structures
    .filter(({ complete }) => !complete)
    .map((site) =>
      target(`construct:${site.id}`, `Build ${siteLabel(site.templateId)}`, siteCenter(site), "CONSTRUCT"),
    );
  const doors = world.record.structures
    .filter(
      ({ templateId, complete, ownerId }) => templateId === "CABIN" && complete && ownerId === account.id,
    )
    .map((house) => target(`world-cabin:${house.id}`, "Your House", structureDoor(house).door, "ENTER"));
  return [...doors, ...sites, ...items, ...nodes]
    .map((entry) => ({ entry, distance: planeDistance(entry, position) }))
    .filter(({ distance }) => distance <= SIGHT)
    .sort((a, b) => a.distance - b.distance)
    .slice(0, MOST_TARGETS)
    .map(({ entry }) => entry);
}

function target(id: string, label: string, { x, y }: Point, action: string): GameTarget {
  return { id, label, x, y, action };
}

import { CABIN_INTERIOR_LAYOUT } from "@brindova/content/interiors";
import { machinesOfBuilding, machineWorldPosition } from "@brindova/content/machines";
import { resolveResourceSource } from "@brindova/content/resource-catalog/sources";
import { resourceNodesAround } from "@brindova/content/resource-nodes";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameTarget } from "@brindova/protocol/gameState";
import { structureDoor } from "@brindova/rules/game/collision";
import { planeDistance } from "@brindova/rules/game/tiles";
import { groundName } from "@brindova/rules/play/ground";
import { resourceNodeState } from "@brindova/rules/play/regrowth";
import { siteCenter, siteLabel } from "@brindova/rules/play/sites";
import { apparatusOf } from "./commands/firstSteps";
import type { LivePlayer } from "./players";
import { isPublic, type World } from "./World";

/** The things around a player that can be used, by the ids with which they are used. */

const MOST_TARGETS = 96;
const SIGHT = 900;

export function targetsFor(world: World, player: LivePlayer): GameTarget[] {
  return player.record.surface
    ? [...interiorTargets(), ...apparatusOf(world, player)]
    : outdoorTargets(world, player);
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

function outdoorTargets(world: World, player: LivePlayer): GameTarget[] {
  const { account, record } = player;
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
  return [
    ...world.portals.targetsFor(player),
    ...doors,
    ...stations(world, account.id),
    ...sites,
    ...items,
    ...nodes,
  ]
    .map((entry) => ({ entry, distance: planeDistance(entry, position) }))
    .filter(({ distance }) => distance <= SIGHT)
    .sort((a, b) => a.distance - b.distance)
    .slice(0, MOST_TARGETS)
    .map(({ entry }) => entry);
}

const FARM_BUILDINGS = ["FARM_SILO", "FARM_BARN"];

/** Finished buildings in which something is done. */
function stations(world: World, accountId: string): GameTarget[] {
  return world.structures
    .filter(({ complete }) => complete)
    .flatMap((structure) => {
      const { id, templateId, ownerId } = structure;
      const place = siteCenter(structure);
      if (templateId === "MARKET_STORE")
        return [target(`market-store:${id}`, "Coastal Market", place, "MARKET")];
      if (templateId === "FARM_BARN" && isPublic(structure)) {
        return [target(`public-barn:${id}`, "Mill & Bakery", place, "FARM")];
      }
      const isOwn = ownerId === accountId;
      if (!isOwn && !isPublic(structure)) return [];
      if (templateId === "FARM_PLOT") return [target(`farm-plot:${id}`, "Farm Plot", place, "FARM")];
      if (FARM_BUILDINGS.includes(templateId)) {
        return [target(`farm-building:${id}`, siteLabel(templateId), place, "FARM")];
      }
      return machinesOfBuilding(templateId).map((machine) =>
        target(
          `machine:${id}:${machine.id}`,
          machine.name,
          machineWorldPosition(structure, machine),
          "CRAFT",
        ),
      );
    });
}

function target(id: string, label: string, { x, y }: Point, action: string): GameTarget {
  return { id, label, x, y, action };
}

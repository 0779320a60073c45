/*
 * Answers the use of a building or machine with the panel that the page should open. `openStation`
 * sends machines to `openMachine` and looks up other kinds in `STATIONS`. Both find the structure,
 * check that it fits what was asked, and let `requireUsable` decide on distance and ownership
 * before they answer. Nothing in the world is changed.
 */
import { getMachine, machineWorldPosition } from "@brindova/content/machines";
import type { Point } from "@brindova/content/world-geography/units";
import { siteCenter } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../players";
import type { PlacedStructure } from "../records";
import { isPublic, type World } from "../World";
import type { Reply } from "./handler";
import { requireReach } from "./reach";

const REACH = 200;

interface StationKind {
  /**
   * The buildings that this kind accepts. A kind without them matches none, and its use is
   * refused.
   */
  templates?: readonly string[];
  /** The panel that the page opens. */
  panel(structure: PlacedStructure): Record<string, string | undefined>;
}

/** What opens a screen when it is used, by the beginning of its target's id. */
const STATIONS: ReadonlyMap<string, StationKind> = new Map<string, StationKind>([
  ["market-store", { templates: ["MARKET_STORE"], panel: () => ({ open_panel: "market" }) }],
  ["farm-plot", { templates: ["FARM_PLOT"], panel: ({ id }) => ({ open_panel: "farm_plot", plot_id: id }) }],
  [
    "farm-building",
    {
      templates: ["FARM_SILO", "FARM_BARN"],
      // Only the barn's panel is given the building's id; the silo's opens without one.
      panel: ({ id, templateId }) =>
        templateId === "FARM_SILO" ? { open_panel: "silo" } : { open_panel: "barn", structure_id: id },
    },
  ],
  [
    "public-barn",
    { templates: ["FARM_BARN"], panel: ({ id }) => ({ open_panel: "barn", structure_id: id }) },
  ],
]);

/**
 * Machines are not in the table, because their ids name both a structure and a machine.
 */
export function isStation(kind: string): boolean {
  return kind === "machine" || STATIONS.has(kind);
}

export function openStation(world: World, player: LivePlayer, kind: string, id: string): Reply {
  if (kind === "machine") return openMachine(world, player, id);
  const station = STATIONS.get(kind);
  const structure = world.structure(id);
  const isRight = structure && station?.templates?.includes(structure.templateId);
  // A building of the wrong template is passed on as undefined, just like one that is gone.
  requireUsable(player, isRight ? structure : undefined, structure && siteCenter(structure));
  // The cast holds because `requireUsable` has thrown if there was no structure.
  return { data: station?.panel(structure as PlacedStructure) };
}

function openMachine(world: World, player: LivePlayer, id: string): Reply {
  // "a1:b2" means machine "b2" in structure "a1". Without a colon the machine's id is empty.
  const [structureId, machineId = ""] = id.split(":");
  const structure = world.structure(structureId);
  const machine = getMachine(machineId);
  const isThere = structure && machine?.building === structure.templateId;
  requireUsable(
    player,
    isThere ? structure : undefined,
    isThere ? machineWorldPosition(structure, machine) : undefined,
  );
  return { data: { open_panel: "craft", structure_id: structureId, machine_id: machineId } };
}

function requireUsable(
  player: LivePlayer,
  structure: PlacedStructure | undefined,
  place: Point | undefined,
): void {
  // An unfinished building gives no place, however near the player stands.
  requireReach(player, structure?.complete ? place : undefined, REACH, "Walk closer to use that.");
  const isShared = structure && (isPublic(structure) || structure.templateId === "MARKET_STORE");
  // A missing structure has no owner, so it fails here as well. A market store is open to
  // everybody, whoever built it.
  if (!isShared && structure?.ownerId !== player.account.id) {
    throw new Refusal("FORBIDDEN", "That belongs to somebody else.", 403);
  }
}

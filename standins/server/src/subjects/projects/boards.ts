/*
 * Ties projects to Community Halls: it posts a project on a board and takes it off, finds the Hall
 * for which a new project is opened, and checks that this Hall still needs it. A posted project
 * and one of the Hall itself both carry hallId, so isOfHall tells them apart, and what belongs to
 * the Hall can't be moved by its owner. Opening asks hallOfOpening first, since the record is
 * drawn up from the Hall it returns, and then requireHallNeedsIt, which turns down open rivals.
 * Once a Hall is gone, takeDownBoard goes through whatever still names it.
 */
import { lookoutNeighbourSites } from "@brindova/content/home-projects/sites";
import type { CommandPayloads } from "@brindova/protocol/commands";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import type { Reply } from "../../world/subject";
import type { World } from "../../world/World";
import { hallWith, isNeighbour, requireAtHall } from "../halls/neighbours";
import { amend, isOfHall, requireOwner } from "./project";
import type { SharedProject } from "./records";
import { endProject } from "./supplies";

/** Projects on the board of a Community Hall: those that somebody posted there, and those of the Hall itself. */

type Pin = Extract<CommandPayloads["HOME_PROJECT"], { action: "pin_board" }>;
type Opening = Extract<CommandPayloads["HOME_PROJECT"], { action: "open" }>;

export function pin(world: World, player: LivePlayer, project: SharedProject, wish: Pin): Reply {
  requireOwner(project, player);
  requireMovable(project);
  // Without a label in the wish the project keeps its present one, whereas a missing preset_label
  // is handed on as undefined.
  const { hall_id: hallId, label = project.label, preset_label: presetLabel } = wish;
  requireAtHall(player, hallWith(world, hallId));
  if (project.status !== "open") throw new Refusal("INVALID_STATE", "Open this project again first.");
  amend(world, project, { hallId, label, presetLabel });
  return { message: "Project posted on this board." };
}

export function unpin(world: World, player: LivePlayer, project: SharedProject): Reply {
  requireOwner(project, player);
  requireMovable(project);
  amend(world, project, { hallId: undefined });
  return { message: "Project removed from the board." };
}

function requireMovable(project: SharedProject): void {
  if (!isOfHall(project)) return;
  throw new Refusal("INVALID_STATE", "This project belongs to its Hall.");
}

/** The Hall for which a project is opened; nothing for a project of one's own. */
export function hallOfOpening(world: World, player: LivePlayer, wish: Opening): PlacedStructure | undefined {
  const { template_id, upgrade_hall_id, lookout_hall_id } = wish;
  // Whatever isn't a Lookout Walk is a project of one's own unless it names a Hall to expand.
  // COMMUNITY_HALL without upgrade_hall_id is therefore a new Hall and returns nothing here.
  if (template_id !== "LOOKOUT_WALK" && !upgrade_hall_id) return undefined;
  if (upgrade_hall_id && template_id !== "COMMUNITY_HALL") {
    throw new Refusal("INVALID_STATE", "Only a Community Hall can be expanded.");
  }
  const hall = hallWith(world, upgrade_hall_id ?? lookout_hall_id ?? "");
  requireAtHall(player, hall);
  if (!upgrade_hall_id && hall.ownerId !== player.account.id && !isNeighbour(player, hall.id)) {
    throw new Refusal("FORBIDDEN", "Join this neighbourhood first.", 403);
  }
  return hall;
}

/** Refuses what another project has done, or is about to do, for the same Hall. */
export function requireHallNeedsIt(world: World, project: SharedProject): void {
  const { upgradeHallId, hallId, site } = project;
  if (!isOfHall(project)) return;
  const hall = hallWith(world, hallId ?? "");
  // Only open rivals stand in the way; a cancelled plan for the same Hall blocks nobody.
  if (rivalsOf(world, project).some(({ status }) => status === "open"))
    throw new Refusal("INVALID_STATE", "This Hall has such a project already.");
  const isExpanded = hall.communityHall?.tier === 2;
  // An expansion is done with here. The checks below are for the Lookout Walk, which needs a Hall
  // of tier 2 already, so the two kinds ask for opposite states of the same Hall.
  if (upgradeHallId) {
    if (isExpanded) throw new Refusal("INVALID_STATE", "This Hall is expanded already.");
    return;
  }
  if (!isExpanded) throw new Refusal("REQUIREMENTS", "This Hall has to be expanded first.");
  if (world.structures.some(({ lookout }) => lookout?.hallId === hallId)) {
    throw new Refusal("INVALID_STATE", "This Hall has its Lookout Walk.");
  }
  // Position and rotation must both equal one of the neighbouring sites, so a Walk on the right
  // spot but turned otherwise is refused.
  const isBeside = lookoutNeighbourSites(hall).some(
    ({ x, y, rotation }) => x === site.x && y === site.y && rotation === site.rotation,
  );
  if (!isBeside) throw new Refusal("INVALID_PLACEMENT", "The Lookout Walk stands beside its Hall.");
}

/** What others planned for the same place of the same Hall. */
export function rivalsOf(world: World, project: SharedProject): SharedProject[] {
  const { id, templateId, upgradeHallId, hallId } = project;
  if (!isOfHall(project)) return [];
  // Owners are not compared, so another plan by the same owner counts as a rival too.
  return world.record.projects.filter(
    (other) =>
      other.id !== id &&
      other.hallId === hallId &&
      other.templateId === templateId &&
      other.upgradeHallId === upgradeHallId,
  );
}

/** What belonged to a Hall ends with it, and what hung on its board goes on without. */
export function takeDownBoard(world: World, hallId: string): void {
  // The filter makes a list of its own first, so the loop keeps its course while projects are
  // ended or lose their hallId.
  for (const project of world.record.projects.filter((one) => one.hallId === hallId)) {
    if (isOfHall(project)) endProject(world, project);
    else amend(world, project, { hallId: undefined });
  }
}

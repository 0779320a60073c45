/*
 * Takes in the HOME_PROJECT command and links projects to the rest of the world: what a player
 * finds around them, what using a site does, and what follows when a building or an account goes.
 * Opening draws up a new record, while every other action first looks up its project and passes
 * through obey to the function in charge. A place gets its part from supplies or a job, fit then
 * notes who fitted it, and finish raises the building once each place has a fitter. All of them
 * work on world.record.projects, where a plan that was cancelled stays and can be reopened.
 */
import { randomUUID } from "node:crypto";
import { projectSlotTarget } from "@brindova/content/home-projects/sites";
import { PROJECT_SLOTS, type ProjectSlotId, slotRotation } from "@brindova/content/home-projects/slots";
import type { CommandPayloads } from "@brindova/protocol/commands";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { Reply, Subject } from "../../world/subject";
import type { World } from "../../world/World";
import { requireStanding } from "../building/place";
import { requireWords } from "../standing/decisions";
import { rememberDeed } from "../stories/facts";
import { hallOfOpening, pin, requireHallNeedsIt, takeDownBoard, unpin } from "./boards";
import { cancelJob, claimJob, leaveJob, prepare, quoteJob, requestJob } from "./jobs";
import { letLapse } from "./lapse";
import { lookoutTargets, plantLookout, useLookout } from "./lookouts";
import { answer, decide, forgetPerson, grant, propose, renew, revoke } from "./members";
import {
  amend,
  amendPlace,
  mayView,
  newPlaces,
  placeIn,
  projectFor,
  requireAtSite,
  requireOwner,
  requireRight,
} from "./project";
import type { SharedProject } from "./records";
import { raiseProject, requireFreeSite, sideOf } from "./site";
import { configure, deposit, endProject, returnAll, stage, withdraw } from "./supplies";
import { projectsFor, toldTo } from "./view";

type Request = CommandPayloads["HOME_PROJECT"];

/** Buildings that several players supply and fit together, part by part. */
export const PROJECTS: Subject = {
  newWorld: () => ({ projects: [] }),
  commands: {
    LOOKOUT_PLANTER: plantLookout,
    HOME_PROJECT(world, player, request) {
      // Others read it on the board.
      if ("label" in request && request.label) requireWords(world, player.account.id);
      return request.action === "open"
        ? open(world, player, request)
        : obey(world, player, projectFor(world, player, request), request);
    },
  },
  // Lookouts that stand are offered to everybody, but sites only while their project is open and
  // this player may view it.
  around: (world, player) => [
    ...lookoutTargets(world.structures),
    ...toldTo(world, player)
      .filter((project) => project.status === "open" && mayView(world, player, project))
      .map(({ id, site, templateId }) => projectSlotTarget(id, site, templateId)),
  ],
  use: {
    lookout: useLookout,
    "home-project": (world, player, id) => {
      const project = world.record.projects.find((one) => one.id === id);
      if (!project) throw new Refusal("NOT_FOUND", "That project is over.", 404);
      // Whoever mayView lets in needs no VIEW right of their own; for anybody else that right
      // decides.
      if (!mayView(world, player, project)) requireRight(project, player, "VIEW");
      requireAtSite(project, player);
      return { data: { open_panel: "home_project", structure_id: id } };
    },
  },
  // Spreading leaves a key out altogether for a building without such data, instead of sending it
  // as undefined.
  building: ({ communityHall, lookout }) => ({
    ...(communityHall && { communityHall }),
    ...(lookout && { lookout }),
  }),
  you: (world, player) => {
    const homeProjects = projectsFor(world, player);
    return homeProjects.length > 0 ? { homeProjects } : {};
  },
  removed: (world, { id, communityHall }) => {
    // Other buildings have no board, so nothing in the projects can hang on them.
    if (communityHall) takeDownBoard(world, id);
  },
  everySecond: letLapse,
  forget: (world, accountId) => {
    // Projects of the deleted account end, while in those of others only the traces of this person
    // are cleared.
    for (const project of world.record.projects) {
      if (project.ownerId === accountId) endProject(world, project);
      else forgetPerson(world, project, accountId);
    }
  },
};

function open(world: World, player: LivePlayer, request: Extract<Request, { action: "open" }>): Reply {
  const { template_id: templateId = "CHART_HOUSE", site, label, preset_label, include_expansion } = request;
  const { upgrade_hall_id: upgradeHallId } = request;
  // The Hall has to be known before the record is drawn up, as both hallId and site depend on it.
  const hall = hallOfOpening(world, player, request);
  // The same fields go into the record and into newPlaces, so the list of places fits the
  // building. A wish to include the expansion is dropped when a Hall is being expanded anyway.
  const building = {
    templateId,
    upgradeHallId,
    ...(include_expansion && !upgradeHallId && { includesExpansion: true as const }),
  };
  // An expansion takes x and y from the Hall and the rest of the site from the request: with a
  // Hall at x 40, y 12 and a request for x 41, y 12, the site lies at 40, 12 and keeps the
  // requested rotation.
  const wish: SharedProject = {
    id: randomUUID(),
    revision: 1,
    workedAt: Date.now(),
    ownerId: player.account.id,
    ...building,
    hallId: hall?.id,
    status: "open",
    authorized: false,
    site: hall && upgradeHallId ? { ...site, x: hall.x, y: hall.y } : site,
    label,
    presetLabel: preset_label,
    places: newPlaces(building),
    members: [],
    proposals: [],
    quiet: [],
  };
  // Only a project for a Hall that isn't an expansion, which means a Lookout Walk, has its site
  // chosen by sideOf. That needs the drawn-up wish, hence the second step.
  const project = hall && !upgradeHallId ? { ...wish, site: sideOf(world, hall, wish) } : wish;
  // Everything that can refuse runs before the list is touched, so a failed opening leaves the
  // older plans where they were.
  requireBeginning(world, player, project);
  const older = plansLike(world, project);
  // Since requireBeginning has refused any open plan of this kind, the older ones left here are no
  // longer open. They go in the same assignment that adds the new one.
  world.record.projects = [...world.record.projects.filter((one) => !older.includes(one)), project];
  world.changed();
  return {
    message: "Project opened. Supply its parts, alone or with helpers.",
    data: { open_panel: "home_project", structure_id: project.id },
  };
}

/**
 * Opening and reopening share these checks. A cancelled project has to pass them anew, because its
 * ground or its Hall may have been taken in the meantime.
 */
function requireBeginning(world: World, player: LivePlayer, project: SharedProject): void {
  if (plansLike(world, project).some(({ status }) => status === "open")) {
    throw new Refusal("INVALID_STATE", "You have such a project already. Finish it first.");
  }
  // Expanding a Hall asks for no standing of its own; a new building does.
  if (!project.upgradeHallId) requireStanding(world, player, project.templateId);
  requireHallNeedsIt(world, project);
  requireFreeSite(world, project);
}

/** Its owner's others for the same building: at most one is under way, and a new one takes the place of those given up. */
function plansLike(world: World, { id, ownerId, templateId, upgradeHallId }: SharedProject): SharedProject[] {
  return world.record.projects.filter(
    (one) =>
      one.id !== id &&
      one.ownerId === ownerId &&
      one.templateId === templateId &&
      one.upgradeHallId === upgradeHallId,
  );
}

function obey(
  world: World,
  player: LivePlayer,
  project: SharedProject,
  request: Exclude<Request, { action: "open" }>,
): Reply {
  // Rights are not checked ahead of the switch: the cases written out here ask for them on the
  // spot, and a function called for a new action has to bring its own check.
  switch (request.action) {
    case "grant":
      return grant(world, player, project, request);
    case "accept":
    case "decline":
      return answer(world, player, project, request.grant_id, request.action === "accept");
    case "renew":
      return renew(world, player, project, request.grant_id);
    case "revoke":
      return revoke(world, player, project, request.grant_id);
    case "propose":
      return propose(world, player, project, request.site);
    case "approve_proposal":
    case "dismiss_proposal":
      return decide(world, player, project, { ...request, action: request.action });
    case "deposit":
      return deposit(world, player, project, request);
    case "configure":
      return configure(world, player, project, request);
    case "stage":
      return stage(world, player, project, request);
    case "withdraw":
      return withdraw(world, player, project, request.allocation_id);
    case "request_job":
      return requestJob(world, player, project, request);
    case "claim_job":
      return claimJob(world, player, project, request);
    case "leave_job":
      return leaveJob(world, player, project, request);
    case "cancel_job":
      return cancelJob(world, player, project, request);
    case "quote_job":
      return quoteJob(world, player, project, request);
    case "prepare":
      return prepare(world, player, project, request);
    case "fit":
      return fit(world, player, project, request);
    case "signal":
      requireRight(project, player, "WORK");
      // Signalling takes the right to work but no presence at the site. The signal goes again when
      // the part is fitted.
      amendPlace(world, project, placeIn(project, request.slot), { signal: request.signal });
      return {};
    case "quiet":
      return setQuiet(world, player, project, request.quiet);
    case "authorize":
      requireOwner(project, player);
      // From now on finish no longer insists on the owner, and a helper with the WORK right may
      // complete the building.
      amend(world, project, { authorized: true });
      return {};
    case "finish":
      return finish(world, player, project);
    case "cancel":
      requireOwner(project, player);
      // The record stays in the list as cancelled, which is what lets "reopen" find it later.
      returnAll(world, project, { status: "cancelled" });
      return { message: "Project cancelled. All supplies went back." };
    case "reopen":
      requireOwner(project, player);
      requireBeginning(world, player, project);
      amend(world, project, { status: "open" });
      return { message: "Project opened again." };
    case "pin_board":
      return pin(world, player, project, request);
    case "unpin_board":
      return unpin(world, player, project);
  }
}

function fit(
  world: World,
  player: LivePlayer,
  project: SharedProject,
  { slot, orientation }: { slot: ProjectSlotId; orientation: number },
): Reply {
  requireRight(project, player, "WORK");
  requireAtSite(project, player);
  const place = placeIn(project, slot);
  // A part that lies ready has no fitterId yet; setting it is what marks the part as fitted, so
  // nobody can fit the same place twice.
  if (!place.part || place.fitterId) throw new Refusal("INVALID_STATE", "There is no part to fit there.");
  // The angle has to match exactly, and it depends on the site as well as the slot. Turning the
  // site therefore changes the right answer for every place whose socket turns with it.
  if (orientation !== slotRotation(slot, project.site)) {
    throw new Refusal("INVALID_STATE", "Turn the part to its socket first.");
  }
  if (project.places.some((other) => comesBefore(other.id, slot) && !other.fitterId)) {
    throw new Refusal("INVALID_STATE", "Fit the earlier supports first.");
  }
  // Clearing the signal goes along with the fitting, so no call for help stays on a place that is
  // done.
  amendPlace(world, project, place, { fitterId: player.account.id, signal: undefined });
  rememberDeed(world, player, "usefulWork");
  return {};
}

/**
 * Lower numbers are fitted first. A lens (2) waits until every foundation (0) and frame (1) of the
 * project has a fitter, while lens and binding share a number and may come in either order.
 */
const ORDER = { foundation: 0, frame: 1, lens: 2, binding: 2 };

function comesBefore(one: ProjectSlotId, other: ProjectSlotId): boolean {
  // The comparison is strict, so places of the same group, the slot itself among them, never hold
  // each other back.
  return ORDER[PROJECT_SLOTS[one].group] < ORDER[PROJECT_SLOTS[other].group];
}

function setQuiet(world: World, { account }: LivePlayer, project: SharedProject, isQuiet: boolean): Reply {
  const { quiet, workedAt } = project;
  // Taking out the own id before adding it keeps the list free of duplicates when somebody asks
  // for quiet twice.
  const others = quiet.filter((one) => one !== account.id);
  // Nothing is done on the building by it.
  amend(world, project, { workedAt, quiet: isQuiet ? [...others, account.id] : others });
  return {};
}

function finish(world: World, player: LivePlayer, project: SharedProject): Reply {
  // Before the owner has authorized it, only they can finish; afterwards the WORK right is enough.
  // Being at the site is asked of both.
  if (!project.authorized) requireOwner(project, player);
  requireRight(project, player, "WORK");
  requireAtSite(project, player);
  if (!project.places.every(({ fitterId }) => fitterId)) {
    throw new Refusal("INVALID_STATE", "Fit every part first.");
  }
  raiseProject(world, project);
  return { message: "It stands! Thank you, all who helped." };
}

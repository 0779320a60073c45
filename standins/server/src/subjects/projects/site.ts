import { isLookout, lookoutNeighbourSites } from "@brindova/content/home-projects/sites";
import { newSite } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import { makeRoomFor } from "../../world/aside";
import type { PlacedStructure } from "../../world/records";
import type { World } from "../../world/World";
import type { Givers } from "../building/gifts";
import { groundRefusal, landRefusal, requireGround } from "../building/place";
import { creditsOf } from "../credits/works";
import { requireHallNeedsIt, rivalsOf } from "./boards";
import type { SharedProject } from "./records";

/** Where a project will stand, and how it comes to stand there. */

/** The ground is the owner's, whoever puts the building up. */
export function requireFreeSite(world: World, project: SharedProject): void {
  // An expansion stands on the ground of its hall.
  if (project.upgradeHallId) return;
  requireGround(world, world.playerWith(project.ownerId)!, buildingOf(world, project));
}

/** Pages know nothing of what others plan. Where that is in the way, a Walk gets another side of its Hall. */
export function sideOf(world: World, hall: PlacedStructure, wish: SharedProject): SharedProject["site"] {
  const sides = [wish.site, ...(lookoutNeighbourSites(hall) as SharedProject["site"][])];
  const owner = world.playerWith(wish.ownerId)!;
  const isFree = (site: SharedProject["site"]) =>
    !groundRefusal(world, owner, buildingOf(world, { ...wish, site }));
  return sides.find(isFree) ?? wish.site;
}

/** Puts up what everybody has fitted together. */
export function raiseProject(world: World, project: SharedProject): void {
  requireHallNeedsIt(world, project);
  const building = buildingOf(world, project);
  // Other plans had to leave it room.
  const refusal = !project.upgradeHallId && landRefusal(world, world.playerWith(project.ownerId)!, building);
  if (refusal) throw new Refusal("INVALID_PLACEMENT", refusal);
  const installers = fittersOf(project).map((accountId) => ({ accountId, kind: "installer" }) as const);
  const makers = creditsOf(building).filter(({ kind }) => kind === "maker");
  // A Hall has it only once: plans for another one can't be opened again.
  const done = [project, ...rivalsOf(world, project)];
  world.record.projects = world.record.projects.filter((one) => !done.includes(one));
  const credits = [...makers, ...installers];
  const hall = project.upgradeHallId ? world.structure(project.upgradeHallId) : undefined;
  const builtIn = [...(hall?.builtIn ?? []), ...giftsOf(project, hall ?? building)];
  if (hall?.communityHall) {
    world.rebuild(hall, {
      communityHall: { ...hall.communityHall, tier: 2 },
      parts: [...(hall.parts ?? []), ...(building.parts ?? [])],
      credits: [...creditsOf(hall), ...credits],
      builtIn,
    });
    return;
  }
  world.add({ ...building, credits, builtIn });
  world.finish(world.structure(building.id)!);
  makeRoomFor(world, building);
}

/** By others than the building's owner. */
function giftsOf({ places }: SharedProject, { ownerId }: PlacedStructure): Givers[] {
  return places
    .flatMap(({ part: gift }) => gift ?? [])
    .filter(({ accountId }) => accountId !== ownerId)
    .map(({ accountId, itemId, qty, part }) => {
      return { [accountId]: part ? { given: {}, parts: [part] } : { given: { [itemId]: qty } } };
    });
}

/** Whoever fitted most comes first. */
function fittersOf({ places }: SharedProject): string[] {
  const fitters = places.flatMap(({ fitterId }) => fitterId ?? []);
  const countOf = (id: string) => fitters.filter((fitterId) => fitterId === id).length;
  return [...new Set(fitters)].toSorted((one, other) => countOf(other) - countOf(one));
}

function buildingOf(world: World, project: SharedProject): PlacedStructure {
  const { id, templateId, site, ownerId, label, includesExpansion, places, hallId } = project;
  const owner = world.playerWith(ownerId)!.account;
  const building = newSite({ id, templateId, ...site }, owner.specialization);
  return {
    ...building,
    workMs: building.buildTimeMs,
    ownerId,
    parts: places.flatMap(({ part }) => part?.part ?? []),
    ...(templateId === "COMMUNITY_HALL" && {
      communityHall: { tier: includesExpansion ? 2 : 1, projectId: id, ...(label && { label }) },
    }),
    ...(isLookout(templateId) && { lookout: templateId === "LOOKOUT_WALK" ? { hallId } : {} }),
  };
}

import { randomUUID } from "node:crypto";
import { PROJECT_SLOT_IDS, type ProjectSlotId } from "@brindova/content/home-projects/slots";
import { PROJECT_RIGHTS, type ProjectRight } from "@brindova/content/home-projects/vocabulary";
import { withinChartHouseReach } from "@brindova/rules/game/beside";
import { Refusal } from "../../refusal";
import { areApart } from "../../world/blocks";
import { isOutside, type LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { isAtHall } from "../halls/neighbours";
import type { Job, Member, Place, SharedProject } from "./records";

/** Finding a project for somebody who may do something with it, and changing it. */

const LOOKOUT_SLOTS: readonly ProjectSlotId[] = ["footing-1", "footing-2", "frame-1", "frame-2", "lens"];

/** The places of a building, in the order in which they are shown. */
export function newPlaces({
  templateId,
  includesExpansion,
  upgradeHallId,
}: Pick<SharedProject, "templateId" | "includesExpansion" | "upgradeHallId">): Place[] {
  const isOfCourt = (id: string) => id.startsWith("court-");
  const isOfHall = (id: string) => /^(footing|frame|binding)-/.test(id) || isOfCourt(id);
  const isWanted = (id: string) => (upgradeHallId ? isOfCourt(id) : includesExpansion || !isOfCourt(id));
  const slots =
    templateId === "CHART_HOUSE"
      ? PROJECT_SLOT_IDS.filter((id) => !isOfHall(id))
      : templateId === "COMMUNITY_HALL"
        ? PROJECT_SLOT_IDS.filter((id) => isOfHall(id) && isWanted(id))
        : LOOKOUT_SLOTS;
  return slots.map((id) => ({ id, noticeId: randomUUID(), supplies: [] }));
}

/** What somebody may do there; nothing for strangers and for those who have not accepted. */
export function rightsIn({ ownerId, members }: SharedProject, accountId: string): readonly ProjectRight[] {
  if (ownerId === accountId) return PROJECT_RIGHTS;
  const member = members.find((one) => one.accountId === accountId);
  return member?.accepted ? member.rights : [];
}

/** What a Hall has once, whoever plans it. */
export function isOfHall({ upgradeHallId, templateId }: SharedProject): boolean {
  return upgradeHallId !== undefined || templateId === "LOOKOUT_WALK";
}

/** To help there. Nothing from whom a block hides. */
export function invitationTo(
  { record }: World,
  { account, record: guest }: LivePlayer,
  { ownerId, members }: SharedProject,
): Member | undefined {
  const { [ownerId]: owner } = record.players;
  if (owner && areApart(owner, guest)) return undefined;
  return members.find(({ accountId, accepted }) => accountId === account.id && !accepted);
}

export const suppliesOf = ({ supplies, part }: Place) => (part ? [...supplies, part] : supplies);

/** Whether something that they gave can still be taken back, also when they no longer help. */
export function hasSuppliesIn({ places }: SharedProject, accountId: string): boolean {
  return places.some(
    (place) => !place.fitterId && suppliesOf(place).some((supply) => supply.accountId === accountId),
  );
}

/** Whoever stands before a board may look at what hangs there. */
export function mayView(world: World, player: LivePlayer, project: SharedProject): boolean {
  const { hallId, ownerId, status } = project;
  const { id } = player.account;
  if (rightsIn(project, id).length > 0 || hasSuppliesIn(project, id)) return true;
  const hall = hallId && status === "open" ? world.structure(hallId) : undefined;
  const owner = world.record.players[ownerId];
  return Boolean(hall && isAtHall(player, hall) && owner && !areApart(owner, player.record));
}

interface Reference {
  project_id: string;
  revision: number;
}

/** The project that a player means. Refuses those who saw an older state of it. */
export function projectFor(
  world: World,
  player: LivePlayer,
  { project_id, revision }: Reference,
): SharedProject {
  const project = world.record.projects.find(({ id }) => id === project_id);
  if (!project || !(invitationTo(world, player, project) || mayView(world, player, project)))
    throw new Refusal("NOT_FOUND", "That project is over.", 404);
  if (project.revision !== revision) {
    throw new Refusal("STALE_VERSION", "This project has changed meanwhile. Look at it once more.");
  }
  return project;
}

export function requireRight(project: SharedProject, { account }: LivePlayer, right: ProjectRight): void {
  if (rightsIn(project, account.id).includes(right)) return;
  throw new Refusal("FORBIDDEN", "Ask the owner of this project for permission.", 403);
}

export function requireOwner({ ownerId }: SharedProject, { account }: LivePlayer): void {
  if (ownerId !== account.id) throw new Refusal("FORBIDDEN", "Only the owner can decide this.", 403);
}

export function requireAtSite(project: SharedProject, player: LivePlayer): void {
  const { site, templateId } = project;
  if (isOutside(player) && withinChartHouseReach(player.record.position, site, templateId)) return;
  throw new Refusal("OUT_OF_REACH", "Walk to the marked project.");
}

export function placeIn({ places, status }: SharedProject, slot: ProjectSlotId): Place {
  const place = places.find(({ id }) => id === slot);
  if (!place || status !== "open") throw new Refusal("INVALID_STATE", "There is nothing to do there.");
  return place;
}

/** What somebody took on is free again when they haven't worked on it for so long. */
export const JOB_MS = 7 * 24 * 60 * 60_000;

/** Whether somebody has taken it on, and may still work on it. */
export const isHeld = ({ claimId, expiresAt = 0 }: Job) => claimId !== undefined && expiresAt > Date.now();

/** The same job, free to be taken on. */
export const offered = ({ id, mode }: Job): Job => ({ id, mode });

/** Nobody changes a project in place. */
export function amend(world: World, project: SharedProject, changes: Partial<SharedProject>): SharedProject {
  const next = { ...project, workedAt: Date.now(), ...changes, revision: project.revision + 1 };
  world.record.projects = world.record.projects.map((other) => (other.id === project.id ? next : other));
  world.changed();
  return next;
}

export function amendPlace(
  world: World,
  project: SharedProject,
  place: Place,
  changes: Partial<Place>,
): void {
  const next = { ...place, ...changes };
  amend(world, project, { places: project.places.map((other) => (other === place ? next : other)) });
}

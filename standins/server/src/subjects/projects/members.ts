/*
 * Keeps the list of a project's helpers, from invitation through answer and renewal to removal,
 * and handles their proposals to turn the site. Members are replaced rather than altered, and
 * whatever shortens the list goes through withMembers, so that jobs and proposals of those who
 * left go with them. Approving a proposal is the one step here that also sends all supplies back.
 */
import { randomUUID } from "node:crypto";
import { PROJECT_MEMBER_LIMIT, type ProjectRight } from "@brindova/content/home-projects/vocabulary";
import { Refusal } from "../../refusal";
import { areApart } from "../../world/blocks";
import type { LivePlayer } from "../../world/players";
import type { Reply } from "../../world/subject";
import type { World } from "../../world/World";
import { passBound } from "../building/boundMaterials";
import { tellOf } from "../friends/friendships";
import { amend, isHeld, offered, requireOwner, requireRight } from "./project";
import type { Member, SharedProject, Supply } from "./records";
import { requireFreeSite } from "./site";
import { returnAll } from "./supplies";

/** Who helps with a project, and what helpers propose. */

const GRANT_MS = 7 * 24 * 60 * 60_000;

export function grant(
  world: World,
  player: LivePlayer,
  project: SharedProject,
  { account_id: accountId, rights }: { account_id: string; rights: readonly ProjectRight[] },
): Reply {
  requireOwner(project, player);
  const guest = world.players.get(accountId);
  // Someone absent, the owner themselves and someone kept apart all get the same answer, so it
  // doesn't tell which case it was.
  if (!guest || guest === player || areApart(player.record, guest.record))
    throw new Refusal("NOT_FOUND", "That explorer is not here just now.");
  // Inviting somebody again replaces their earlier entry, with new rights and a new term, and so
  // takes no further seat.
  const others = project.members.filter((one) => one.accountId !== accountId);
  // The owner takes one of the seats: with a limit of 5, four others fill the project.
  if (others.length >= PROJECT_MEMBER_LIMIT - 1) throw new Refusal("INVALID_STATE", "This project is full.");
  // VIEW comes first and just once, whatever was asked: WORK and VIEW become VIEW and WORK.
  const member = { id: randomUUID(), accountId, rights: ["VIEW", ...rights.filter((one) => one !== "VIEW")] };
  const invited = { ...member, expiresAt: Date.now() + GRANT_MS, accepted: false } as Member;
  amend(world, project, { members: [...others, invited] });
  tellOf(player, guest, "project");
  return { message: `Invitation sent to ${guest.account.characterName}.` };
}

const OVER = new Refusal("NOT_FOUND", "That invitation is over.", 404);

export function answer(
  world: World,
  { account, record }: LivePlayer,
  project: SharedProject,
  id: string,
  accepted: boolean,
): Reply {
  const member = memberIn(project, id);
  if (member.accountId !== account.id) throw new Refusal("FORBIDDEN", "That invitation is not for you.", 403);
  // Also a project that a block hides is open to whoever has something to take back.
  if (accepted && areApart(world.record.players[project.ownerId], record)) throw OVER;
  // Accepting leaves the end of the term as the invitation set it. Declining is possible after
  // accepting too, and is how a helper leaves.
  if (accepted) change(world, project, member, { accepted });
  else remove(world, project, member);
  return {};
}

export function renew(world: World, player: LivePlayer, project: SharedProject, id: string): Reply {
  requireOwner(project, player);
  const member = memberIn(project, id);
  // The seven days count from now and are not added to what is left: with two days to go, the term
  // becomes seven, not nine.
  change(world, project, member, { expiresAt: Date.now() + GRANT_MS });
  return { message: "Renewed for seven days." };
}

export function revoke(world: World, player: LivePlayer, project: SharedProject, id: string): Reply {
  requireOwner(project, player);
  remove(world, project, memberIn(project, id));
  return {};
}

function memberIn({ members }: SharedProject, id: string): Member {
  const member = members.find((one) => one.id === id);
  if (!member) throw OVER;
  return member;
}

function change(world: World, project: SharedProject, member: Member, changes: Partial<Member>): void {
  const changed = { ...member, ...changes };
  // The member is found by identity, so it has to come from this very project object, as memberIn
  // returns it.
  amend(world, project, { members: project.members.map((one) => (one === member ? changed : one)) });
}

function remove(world: World, project: SharedProject, member: Member): void {
  const others = project.members.filter((one) => one !== member);
  amend(world, project, withMembers(project, others));
}

/** Jobs and proposals of whoever is not among them end too, and jobs on which nobody has worked for long. */
export function withMembers(
  { ownerId, places, proposals }: SharedProject,
  members: readonly Member[],
): Pick<SharedProject, "members" | "places" | "proposals"> {
  // The owner is not listed among the members but counts as one, so their own jobs and proposals
  // stay.
  const isIn = (id?: string) => id === ownerId || members.some(({ accountId }) => accountId === id);
  return {
    members,
    proposals: proposals.filter(({ accountId }) => isIn(accountId)),
    places: places.map((place) => {
      const { job } = place;
      // The job outlives its holder: it stays on the place and is offered anew, whether the claim
      // ran out or the holder is gone.
      return job ? { ...place, job: isHeld(job) && isIn(job.holderId) ? job : offered(job) } : place;
    }),
  };
}

/** An account is deleted. What they gave stays with the project, and so with its owner. */
export function forgetPerson(world: World, project: SharedProject, accountId: string): void {
  const { ownerId, workedAt, quiet } = project;
  const isOther = (one: { accountId: string }) => one.accountId !== accountId;
  const { places, ...rest } = withMembers(project, project.members.filter(isOther));
  for (const { part } of places) {
    // This has to look at the places before they are rewritten below, while the part still names
    // the person who leaves.
    if (part?.isBought && !isOther(part)) passBound(world, accountId, ownerId, part.itemId);
  }
  // What they gave now names the owner, so nothing is later sent back to an account that no longer
  // exists.
  const kept = (supply: Supply) => (isOther(supply) ? supply : { ...supply, accountId: ownerId });
  amend(world, project, {
    ...rest,
    workedAt,
    quiet: quiet.filter((id) => id !== accountId),
    places: places.map((place) => ({
      ...place,
      supplies: place.supplies.map(kept),
      part: place.part && kept(place.part),
    })),
  });
}

export function propose(
  world: World,
  player: LivePlayer,
  project: SharedProject,
  site: SharedProject["site"],
): Reply {
  requireRight(project, player, "SUGGEST");
  const { x, y, rotation } = project.site;
  // A proposal may only turn the building where it is: the same x and y, but another rotation.
  if (site.x !== x || site.y !== y || site.rotation === rotation) {
    throw new Refusal("INVALID_STATE", "Choose another side of this site.");
  }
  const accountId = player.account.id;
  // Each person has one proposal at a time, and a new one takes the place of the last.
  const others = project.proposals.filter((one) => one.accountId !== accountId);
  amend(world, project, { proposals: [...others, { id: randomUUID(), accountId, site }] });
  return { message: "Your proposal is with the owner." };
}

export function decide(
  world: World,
  player: LivePlayer,
  project: SharedProject,
  { action, proposal_id }: { action: "approve_proposal" | "dismiss_proposal"; proposal_id: string },
): Reply {
  requireOwner(project, player);
  const proposal = project.proposals.find(({ id }) => id === proposal_id);
  if (!proposal) throw new Refusal("NOT_FOUND", "That proposal is gone.", 404);
  if (action === "dismiss_proposal") {
    amend(world, project, { proposals: project.proposals.filter((other) => other !== proposal) });
    return {};
  }
  const { site } = proposal;
  // The check runs on a copy with the new site, so a refusal leaves site, supplies and proposals
  // untouched.
  requireFreeSite(world, { ...project, site });
  // Parts are fitted at an angle that depends on the site, so those in place can't simply stay
  // when it turns. The other proposals go as well, since they were made against the old rotation.
  returnAll(world, project, { site, proposals: [] });
  return { message: "The site is turned, and all supplies went back." };
}

/*
 * Turns the world's projects into what one player's page may know of them. toldTo ranks them for
 * that player, drops the hidden ones and cuts the list; viewOf then describes each one left, with
 * slotOf for its places and noticeOf for its notices. The same project looks different to its
 * owner, an invited player, a helper and a passer-by. Nothing here changes the world.
 */
import { projectSlotInputs } from "@brindova/content/home-projects/slots";
import {
  PROJECT_MEMBER_LIMIT,
  type ProjectManifestMaterial,
} from "@brindova/content/home-projects/vocabulary";
import type { HomeProject, HomeProjectSlot } from "@brindova/protocol/families/homeProject";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { hasSuppliesIn, invitationTo, isOfHall, mayView, rightsIn, suppliesOf } from "./project";
import type { Place, SharedProject } from "./records";
import { partsFor, suppliedOf } from "./supplies";

/** As many as a page is told of. */
const MOST_PROJECTS = 2 * PROJECT_MEMBER_LIMIT;
/**
 * This limit and the next hold for each slot, not for the whole project.
 */
const MOST_PARTS = 32;
const MOST_OWN = 7;

export function projectsFor(world: World, player: LivePlayer): HomeProject[] {
  return toldTo(world, player).map((project) => viewOf(world, player, project));
}

/** What counts most for the player comes first, and of that the newest: a page is told of so many only. */
export function toldTo(world: World, player: LivePlayer): SharedProject[] {
  // The filter yields a new array, so reversing it leaves the world's own list alone. The sort is
  // stable and keeps the reversed order within a rank: A, B, C, D with ranks 0, 1, 0, 9 become C,
  // A, B.
  return world.record.projects
    .map((project) => ({ project, rank: rankFor(world, player, project) }))
    .filter(({ rank }) => rank < HIDDEN)
    .reverse()
    .sort((one, other) => one.rank - other.rank)
    .slice(0, MOST_PROJECTS)
    .map(({ project }) => project);
}

/**
 * Has to stay above every rank that rankFor gives to something visible.
 */
const HIDDEN = 9;

/** Their own, those of others in which they help or could help, what hangs on the board before them, and their old plans. */
function rankFor(world: World, player: LivePlayer, project: SharedProject): number {
  const { id } = player.account;
  const { ownerId, status } = project;
  // A project that is no longer open is shown to its owner alone, after everything else.
  if (status !== "open") return ownerId === id ? 4 : HIDDEN;
  if (ownerId === id) return 0;
  // Somebody without rights still counts as a helper while their supplies lie in it, so they can
  // find the project and take them back.
  const isHelper = rightsIn(project, id).length > 0 || hasSuppliesIn(project, id);
  if (isHelper || invitationTo(world, player, project)) return 1;
  // Asked after helpers and invited players have been ranked, so they see the project whatever
  // this says.
  if (!mayView(world, player, project)) return HIDDEN;
  return isOfHall(project) ? 2 : 3;
}

function viewOf(world: World, player: LivePlayer, project: SharedProject): HomeProject {
  const { id, revision, site, templateId, label, presetLabel, includesExpansion, status } = project;
  const { hallId, upgradeHallId } = project;
  const accountId = player.account.id;
  const isOwner = project.ownerId === accountId;
  const invitation = invitationTo(world, player, project);
  // An account that can't be found gets an empty name instead of failing the whole view.
  const nameOf = (account: string) => world.playerWith(account)?.account.characterName ?? "";
  const rights = rightsIn(project, accountId);
  // An invited player is shown the rights they are offered and no notices yet. Without an
  // invitation or rights of their own, VIEW is told. Grants and proposals stay empty for all but
  // the owner.
  return {
    id,
    revision,
    site,
    templateId,
    status,
    authorized: project.authorized,
    owner: isOwner,
    beneficiary: nameOf(project.ownerId),
    beneficiaryKind: ["COMMUNITY_HALL", "LOOKOUT_WALK"].includes(templateId) ? "NEIGHBOURHOOD" : "HOME",
    ...(label && { label }),
    ...(presetLabel && { presetLabel }),
    ...(includesExpansion && { includesExpansion }),
    ...(hallId && { hallId }),
    ...(upgradeHallId && { upgradeHallId }),
    ...(invitation && { invite: invitation.id }),
    rights: invitation ? [...invitation.rights] : rights.length > 0 ? [...rights] : ["VIEW"],
    quiet: project.quiet.includes(accountId),
    slots: project.places.map((place) => slotOf(world, player, place)),
    grants: isOwner
      ? project.members.map((one) => ({
          id: one.id,
          name: nameOf(one.accountId),
          rights: [...one.rights],
          expiresAt: one.expiresAt,
          accepted: one.accepted,
        }))
      : [],
    proposals: isOwner ? project.proposals.map((one) => ({ id: one.id, site: one.site })) : [],
    notices: invitation ? [] : project.places.flatMap(noticeOf),
  };
}

function slotOf(world: World, player: LivePlayer, place: Place): HomeProjectSlot {
  const { id, finish, part, fitterId, job } = place;
  const accountId = player.account.id;
  // Includes a part the player staged, as suppliesOf yields it too.
  const own = suppliesOf(place).filter((one) => one.accountId === accountId);
  const isMine = job?.holderId === accountId;
  // What is offered follows what supplies.ts accepts: nothing to withdraw once fitted, and no
  // parts to choose once one is there. The claim's id and the quote go to the job's holder alone.
  return {
    id,
    ready: part !== undefined,
    fitted: fitterId !== undefined,
    ...(finish && { finish }),
    supplied: projectSlotInputs(id, finish)
      .map(({ itemId }) => ({ itemId: itemId as ProjectManifestMaterial, qty: suppliedOf(place, itemId) }))
      .filter(({ qty }) => qty > 0),
    own: (fitterId ? [] : own)
      .slice(0, MOST_OWN)
      .map(({ id: supplyId, itemId, qty }) => ({ id: supplyId, itemId, qty })) as HomeProjectSlot["own"],
    parts: part
      ? []
      : partsFor(world, player, place)
          .slice(0, MOST_PARTS)
          .map((one) => ({ id: one.id, item: one.item, ...(one.finish && { finish: one.finish }) })),
    ...(job && {
      job: {
        id: job.id,
        mode: job.mode,
        state: job.claimId ? "claimed" : "open",
        mine: isMine,
        ...(isMine && { claimId: job.claimId }),
        ...(job.expiresAt && { expiresAt: job.expiresAt }),
        ...(isMine && job.quote && { quote: job.quote }),
      },
    }),
  };
}

function noticeOf({ id: slot, noticeId: id, signal, part, fitterId, job }: Place): HomeProject["notices"] {
  // A part not yet fitted gives "ready", and a job nobody has claimed gives "prepare" while there
  // is no part. A fitted place has no state of its own.
  const state = fitterId ? undefined : part ? "ready" : job && !job.claimId ? "prepare" : undefined;
  // A signal set on the place wins over the state, even on a fitted place.
  const shown = signal ?? state;
  // The empty list disappears in the caller's flatMap.
  return shown ? [{ id, slot, signal: shown }] : [];
}

/*
 * Carries a job from the owner's request to the finished part. The owner asks for it on an empty
 * place, a helper claims it, quoteJob fixes what it takes, and prepare turns that quote into the
 * part; leaving or cancelling ends it early. All of this is kept in place.job, where the claim and
 * the quote each have an id that the next step has to show. The mode runs through every step:
 * "customer" uses up what the place was supplied with, "volunteer" the maker's own goods.
 */
import { randomUUID } from "node:crypto";
import { stationStatusText } from "@brindova/content/crafting-access";
import { type ProjectSlotId, resolveProjectSlot } from "@brindova/content/home-projects/slots";
import type { ProjectJobMode, ProjectManifestMaterial } from "@brindova/content/home-projects/vocabulary";
import { countBagItem } from "@brindova/rules/inventory/counts";
import { lacking } from "@brindova/rules/play/materials";
import { Refusal } from "../../refusal";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import { granted, withoutOwn } from "../../world/settle";
import type { Reply } from "../../world/subject";
import type { World } from "../../world/World";
import { requireMachine } from "../crafting/machine";
import { creditMakers } from "../crafting/practices";
import type { FittedPart } from "../parts/parts";
import { rememberDeed } from "../stories/facts";
import { amendPlace, JOB_MS, offered, placeIn, requireOwner, requireRight } from "./project";
import type { Job, Place, SharedProject } from "./records";
import { giveBack, suppliedOf, takeOwn } from "./supplies";

/** Parts that somebody else prepares at a machine, from the project's stock or from their own. */

const QUOTE_MS = 60_000;

export function requestJob(
  world: World,
  player: LivePlayer,
  project: SharedProject,
  { slot, mode }: { slot: ProjectSlotId; mode: ProjectJobMode },
): Reply {
  requireOwner(project, player);
  const place = placeIn(project, slot);
  if (place.part || place.job) throw new Refusal("INVALID_STATE", "This part is seen to already.");
  // A customer job draws on this place's supplies alone, so they must be complete before anybody
  // is asked: with 4 of an item needed and 3 supplied, the request is refused.
  if (mode === "customer" && !isSupplied(place)) {
    throw new Refusal("INVALID_STATE", "Supply everything for this part first.");
  }
  // A volunteer brings their own goods, so what others gave for this place goes back to them. The
  // list is then emptied below, or the same supplies would count twice.
  if (mode === "volunteer") giveBack(world, project, place.supplies);
  const supplies = mode === "volunteer" ? [] : place.supplies;
  amendPlace(world, project, place, { supplies, job: { id: randomUUID(), mode } });
  return {};
}

/**
 * Each input is looked at by itself, and a surplus of one doesn't make up for a lack of another.
 */
const isSupplied = (place: Place) =>
  resolveProjectSlot(place.id, place.finish).recipe.inputs.every(
    ({ itemId, qty }) => suppliedOf(place, itemId) >= qty,
  );

interface JobReference {
  slot: ProjectSlotId;
  job_id: string;
}

export function claimJob(
  world: World,
  player: LivePlayer,
  project: SharedProject,
  reference: JobReference,
): Reply {
  const { place, job } = jobIn(project, reference);
  requireRight(project, player, "WORK");
  // Volunteers also give materials, so the right to work is not enough for them.
  if (job.mode === "volunteer") requireRight(project, player, "SUPPLY");
  // A claim that no longer holds is released by letLapse and not here, so the next helper can
  // claim once that has run.
  if (job.claimId) throw new Refusal("INVALID_STATE", "Somebody prepares this part already.");
  const claim = { holderId: player.account.id, claimId: randomUUID(), expiresAt: Date.now() + JOB_MS };
  // Id and mode of the job stay as they were; the claim only adds its holder, its own id and its
  // end.
  amendPlace(world, project, place, { job: { ...job, ...claim } });
  const { recipe } = resolveProjectSlot(place.id, place.finish);
  return { message: `Prepare the ${recipe.name} at its machine, then fit it at the site.` };
}

export function leaveJob(
  world: World,
  { account }: LivePlayer,
  project: SharedProject,
  reference: JobReference,
): Reply {
  const { place, job } = jobIn(project, reference);
  if (job.holderId !== account.id) throw new Refusal("FORBIDDEN", "That is somebody else's job.", 403);
  // The job itself remains on the place for somebody else. To remove it altogether is up to the
  // owner through cancelJob.
  amendPlace(world, project, place, { job: offered(job) });
  return {};
}

export function cancelJob(
  world: World,
  player: LivePlayer,
  project: SharedProject,
  reference: JobReference,
): Reply {
  requireOwner(project, player);
  // Only the job goes; the supplies of the place stay where they are.
  amendPlace(world, project, jobIn(project, reference).place, { job: undefined });
  return {};
}

function jobIn(project: SharedProject, { slot, job_id }: JobReference): { place: Place; job: Job } {
  const place = placeIn(project, slot);
  // A place without a job gives undefined here and is refused in the same way. Comparing the id
  // also turns away a request meant for an earlier job on the same slot.
  if (place.job?.id !== job_id) throw new Refusal("NOT_FOUND", "That job is over.", 404);
  return { place, job: place.job };
}

interface AtStation {
  slot: ProjectSlotId;
  claim_id: string;
  structure_id: string;
  machine_id: "MACHINE_WORKBENCH" | "MACHINE_OPTICS";
}

/** What exactly the job takes, and from where. It holds for a minute. */
export function quoteJob(world: World, player: LivePlayer, project: SharedProject, at: AtStation): Reply {
  const { place, job } = claimedJob(world, player, project, at);
  const { recipe } = resolveProjectSlot(place.id, place.finish);
  const { bag, houseStorage } = player.record;
  const { hasHome } = world.goodsOf(player);
  const lines = recipe.inputs.map(({ itemId, qty }) => {
    const line = { itemId: itemId as ProjectManifestMaterial, qty };
    // The stock of the project covers a customer job, so nothing is listed from the maker's own
    // goods.
    if (job.mode === "customer") return { ...line, backpack: 0, cabinet: 0 };
    const backpack = Math.min(qty, countBagItem(bag, itemId));
    // The cabinet only fills up what the backpack lacks, and counts only for players with a home.
    // Of 5 needed, with 3 in the bag and 9 stored, the line says 3 and 2; without a home it stops
    // at 3 and the quote is refused.
    const cabinet = Math.min(qty - backpack, hasHome ? countBagItem(houseStorage, itemId) : 0);
    if (backpack + cabinet < qty) throw granted(lacking(world.goodsOf(player), line));
    return { ...line, backpack, cabinet };
  });
  // The same refusal as when they are used.
  if (job.mode === "volunteer") withoutOwn(makerOf(world, player), recipe.inputs);
  const { structure_id: structureId, machine_id: machineId } = at;
  const quote = { id: randomUUID(), expiresAt: Date.now() + QUOTE_MS, structureId, machineId, lines };
  // A new quote replaces the one before, whose id prepare will then no longer accept. Asking for
  // it also extends the claim by another JOB_MS.
  amendPlace(world, project, place, { job: { ...job, quote, expiresAt: Date.now() + JOB_MS } });
  return {};
}

export function prepare(
  world: World,
  player: LivePlayer,
  project: SharedProject,
  at: AtStation & { quote_id: string },
): Reply {
  const { place, job } = claimedJob(world, player, project, at);
  const { quote, mode } = job;
  // Without a quote the first comparison is true already, so the others are never reached. The
  // quote also holds only for the machine's structure for which it was made.
  if (quote?.id !== at.quote_id || quote.expiresAt < Date.now() || quote.structureId !== at.structure_id) {
    throw new Refusal("QUOTE_EXPIRED", "Review the supplies once more.");
  }
  const { recipe, itemId, variant } = resolveProjectSlot(place.id, place.finish);
  // The maker's goods are taken before the place changes, so a refusal at this point leaves the
  // job as it was.
  if (mode === "volunteer") takeOwn(world, player, recipe.inputs);
  const makerId = player.account.id;
  // Without a variant there is no part with a maker: the supply then carries just the item, and
  // nobody is credited below.
  const part = variant && {
    id: randomUUID(),
    item: itemId as FittedPart["item"],
    variant,
    makerId,
    ...(place.finish && { finish: place.finish }),
  };
  const accountId = mode === "volunteer" ? makerId : mainGiverOf(place);
  const supply = { id: randomUUID(), accountId, itemId, qty: 1, ...(part && { part }) };
  // Part, supplies and job change in one step, so the place never holds the finished part and the
  // used materials at once.
  amendPlace(world, project, place, { part: supply, supplies: [], job: undefined });
  if (part) creditMakers(world, "project", [part]);
  rememberDeed(world, player, "usefulWork");
  return { message: `${recipe.name} prepared. It can be fitted at the site.` };
}

/** To whom a part goes back that was made of what several people gave. */
function mainGiverOf({ supplies }: Place): string {
  // Quantities are added up over all items: somebody who gave 2 of one and 1 of another has 3, and
  // loses to somebody who gave 4 of a single one.
  const given = (id: string) =>
    supplies.reduce((sum, { accountId, qty }) => sum + (accountId === id ? qty : 0), 0);
  const givers = supplies.map(({ accountId }) => accountId);
  // Sorting is stable, so among equals the one whose supply comes first in the list wins. Names
  // that occur twice do no harm, as only the first is read.
  return givers.toSorted((one, other) => given(other) - given(one))[0];
}

function claimedJob(
  world: World,
  player: LivePlayer,
  project: SharedProject,
  { slot, claim_id, structure_id, machine_id }: AtStation,
): { place: Place; job: Job } {
  const place = placeIn(project, slot);
  const { job } = place;
  // Both the claim and its holder must match, so an old claim id is of no use even to the person
  // who has claimed the job again.
  if (!job || job.claimId !== claim_id || job.holderId !== player.account.id) {
    throw new Refusal("NOT_FOUND", "That job is over.", 404);
  }
  requireMachine(world, player, structure_id, machine_id);
  const { charStats, knowledge } = player.record;
  const { recipe } = resolveProjectSlot(slot, place.finish);
  // Whatever text comes back is itself the message of the refusal; no text means that the recipe
  // can be made here.
  const blocker = stationStatusText(recipe, charStats.level, knowledge, machine_id);
  if (blocker) throw new Refusal("REQUIREMENTS", blocker);
  return { place, job };
}

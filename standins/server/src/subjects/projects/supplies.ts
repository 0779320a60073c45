/*
 * Moves goods between players and the places of a project. What is given leaves the player first
 * and is then noted on the place as a supply with its giver; what comes back is first struck from
 * the place and then sent through giveBack. The callers of giveBack read the supplies from the
 * place or project they held before amending it, so amending must leave that object as it was. A
 * place takes gifts until it has a part or somebody has claimed its job.
 */
import { randomUUID } from "node:crypto";
import type { PaintFinish } from "@brindova/content/crafting/joinery";
import {
  type ProjectSlotId,
  projectSlotInputs,
  resolveProjectSlot,
} from "@brindova/content/home-projects/slots";
import type { ItemId } from "@brindova/content/items/ids";
import type { Material } from "@brindova/rules/play/materials";
import { Refusal } from "../../refusal";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import { withoutOwn } from "../../world/settle";
import type { Reply } from "../../world/subject";
import type { World } from "../../world/World";
import { creditMakers } from "../crafting/practices";
import { type FittedPart, partsAtHand, withoutParts } from "../parts/parts";
import { sendFittedHome, sendHome } from "../trade/claims";
import { amend, amendPlace, placeIn, requireAtSite, requireOwner, requireRight, suppliesOf } from "./project";
import type { Place, SharedProject, Supply } from "./records";

/** What players give to a project, and what comes back to them. */

export function deposit(
  world: World,
  player: LivePlayer,
  project: SharedProject,
  { slot, item_id, qty }: { slot: ProjectSlotId; item_id: ItemId; qty: number },
): Reply {
  const place = placeToSupply(project, player, slot);
  // This concerns a volunteer's job that is still open; a claimed one was refused by placeToSupply
  // already.
  if (place.job?.mode === "volunteer") {
    throw new Refusal("INVALID_STATE", "A volunteer prepares this with their own stock.");
  }
  // An item this slot doesn't use has a need of 0, so the next check refuses it. With a need of 10
  // and 7 supplied by whomever, 3 more pass and 4 are refused.
  const need = projectSlotInputs(slot, place.finish).find(({ itemId }) => itemId === item_id)?.qty ?? 0;
  if (qty > need - suppliedOf(place, item_id)) {
    throw new Refusal("INVALID_STATE", "That is more than this part still needs.");
  }
  // Goods are taken before the place is amended: if this throws, the place shows no gift that was
  // never paid for.
  takeOwn(world, player, [{ itemId: item_id, qty }]);
  const gift = { id: randomUUID(), accountId: player.account.id, itemId: item_id, qty };
  // A player has one entry per item on a place. Giving 3 and later 2 leaves a single entry of 5
  // under its first id, so withdraw brings back all 5 at once.
  const mine = place.supplies.find((one) => one.accountId === gift.accountId && one.itemId === item_id);
  const supplies = mine
    ? place.supplies.map((one) => (one === mine ? { ...mine, qty: mine.qty + qty } : one))
    : [...place.supplies, gift];
  amendPlace(world, project, place, { supplies });
  return {};
}

/** Gives a part that is ready; what was given to make one goes back. */
export function stage(
  world: World,
  player: LivePlayer,
  project: SharedProject,
  { slot, component_id }: { slot: ProjectSlotId; component_id?: string },
): Reply {
  const place = placeToSupply(project, player, slot);
  const { itemId, fittedComponent } = resolveProjectSlot(slot, place.finish);
  const supply = { id: randomUUID(), accountId: player.account.id, itemId, qty: 1 };
  if (fittedComponent) {
    // The search runs among parts that fit this place, so a missing id or the id of another part
    // ends as NOT_FOUND too.
    const part = partsFor(world, player, place).find(({ id }) => id === component_id);
    if (!part) throw new Refusal("NOT_FOUND", "You no longer have a part that fits here.");
    const fitting = withoutParts(world, player, [part.id]);
    // Only what is bound changes that when it goes.
    const isBought = fitting.stewardship !== player.record.stewardship;
    // Applied after the comparison above, which needs the player's record as it was before the
    // part left.
    world.apply(player, { changes: fitting });
    const given = { ...supply, part, ...(isBought && { isBought }) };
    // An open job ends here as well, since the place has its part now.
    amendPlace(world, project, place, { part: given, supplies: [], job: undefined });
    creditMakers(world, "project", [part]);
  } else {
    takeOwn(world, player, [supply]);
    amendPlace(world, project, place, { part: supply, supplies: [], job: undefined });
  }
  // These are the supplies from before the amendment, and they go back to all who gave them, not
  // just to whoever brought the part.
  giveBack(world, project, place.supplies);
  return {};
}

/**
 * The common gate of deposit and stage. A place with a part takes nothing more until that part is
 * withdrawn or the place is emptied.
 */
function placeToSupply(project: SharedProject, player: LivePlayer, slot: ProjectSlotId): Place {
  requireRight(project, player, "SUPPLY");
  requireAtSite(project, player);
  const place = placeIn(project, slot);
  if (place.part) throw new Refusal("INVALID_STATE", "This part is ready.");
  if (place.job?.claimId) throw new Refusal("INVALID_STATE", "Somebody prepares this part already.");
  return place;
}

/**
 * Takes back one whole supply, or a staged part, which suppliesOf yields as well. Being its giver
 * is what counts: neither a right nor presence at the site is asked for.
 */
export function withdraw(world: World, player: LivePlayer, project: SharedProject, id: string): Reply {
  const isMeant = (supply: Supply) => supply.id === id && supply.accountId === player.account.id;
  const place = project.places.find((one) => suppliesOf(one).some(isMeant));
  const supply = place && suppliesOf(place).find(isMeant);
  if (!supply || place.fitterId) throw new Refusal("NOT_FOUND", "That can't be taken back any more.");
  if (place.job?.claimId) throw new Refusal("INVALID_STATE", "Somebody prepares this part already.");
  // A customer's job ends when supplies are withdrawn, while a volunteer's stays, as it doesn't
  // draw on what others deposit.
  const job = place.job?.mode === "customer" ? undefined : place.job;
  const supplies = place.supplies.filter((other) => other !== supply);
  // Compared by identity, so the supply has to be the very object suppliesOf yielded. If it is the
  // part, the filter above removes nothing.
  amendPlace(world, project, place, { supplies, job, part: place.part === supply ? undefined : place.part });
  giveBack(world, project, [supply]);
  return {};
}

/** Another finish is another part: what was given for the first goes back. */
export function configure(
  world: World,
  player: LivePlayer,
  project: SharedProject,
  { slot, finish }: { slot: ProjectSlotId; finish: PaintFinish | null },
): Reply {
  requireOwner(project, player);
  const place = placeIn(project, slot);
  // The slot is resolved without a finish here, as just its kind of item matters.
  if (resolveProjectSlot(slot).itemId !== "FRAME" || place.fitterId) {
    throw new Refusal("INVALID_STATE", "This part keeps its finish.");
  }
  const emptied = { supplies: [], part: undefined, job: undefined };
  // A null finish is stored as undefined, because partsFor compares with === and would tell the
  // two apart. Choosing the same finish again still empties the place.
  amendPlace(world, project, place, { ...emptied, finish: finish ?? undefined });
  giveBack(world, project, suppliesOf(place));
  return {};
}

/** Empties the whole project. */
export function returnAll(world: World, project: SharedProject, changes: Partial<SharedProject>): void {
  // Parts, fitters, jobs and signals are dropped by being left out; just the identity and the
  // finish of a place survive.
  const places = project.places.map(({ id, noticeId, finish }) => ({ id, noticeId, finish, supplies: [] }));
  // The caller's changes come first, so they can't override the emptied places or the withdrawn
  // authorization.
  amend(world, project, { ...changes, places, authorized: false });
  giveBack(world, project, project.places.flatMap(suppliesOf));
}

/** Nobody can open it again. */
export function endProject(world: World, project: SharedProject): void {
  returnAll(world, project, {});
  // Compared by id, which still matches if amending put a new object in the list.
  world.record.projects = world.record.projects.filter(({ id }) => id !== project.id);
}

/** To whoever gave it, here or away. What finds no room waits among their claims. */
export function giveBack(world: World, { id: sourceKey }: SharedProject, supplies: readonly Supply[]): void {
  for (const { accountId, itemId, qty, part } of supplies) {
    const giver = world.playerWith(accountId);
    // A giver who can't be found is passed over, so that the others still get theirs.
    if (!giver) continue;
    const from = { sourceKey, reason: "project_supplies" };
    if (part) sendFittedHome(world, giver, { parts: [part] }, from);
    else sendHome(world, giver, [{ itemId, qty }], from);
  }
}

/** Goods that came from other players are for the player's own use. */
export function takeOwn(world: World, player: LivePlayer, materials: readonly Material[]): void {
  const { bag, houseStorage } = withoutOwn(makerOf(world, player), materials);
  world.apply(player, { changes: { bag, houseStorage } });
}

/**
 * Sums over all givers: 4 from one and 3 from another count as 7.
 */
export function suppliedOf({ supplies }: Place, itemId: string): number {
  return supplies.reduce((sum, one) => sum + (one.itemId === itemId ? one.qty : 0), 0);
}

/** The player's own parts that fit a place. */
export function partsFor(world: World, player: LivePlayer, { id, finish }: Place): FittedPart[] {
  const { itemId, variant } = resolveProjectSlot(id, finish);
  return partsAtHand(world, player).filter(
    (part) => part.item === itemId && part.variant === variant && part.finish === finish,
  );
}

/*
 * Adds, removes, replaces or rebranches the contribution fittings of a house in two steps. Preview
 * and commit both work out the same description of the change from the current world, along with a
 * fingerprint of what it rests on. A preview tries the exchange of goods and undoes it, then
 * reports gains, losses and whatever blocks it. A commit goes ahead only if its fingerprint still
 * matches; it exchanges the goods first and changes works and structures after that. Until then
 * nothing lasting has happened, so a refusal leaves the house as it was.
 */
import { createHash, randomUUID } from "node:crypto";
import { HOME_INFRASTRUCTURE_LIMIT } from "@brindova/content/guilds";
import {
  HEART_BRANCH_GOALS,
  HEART_COMPONENT_FIELDS,
  HEART_FAMILY_POWERS,
  HEART_PRIMARY_COMPONENT,
  HEART_WORK_TEMPLATE,
  HEART_WORKS,
  type HeartBranch,
  type HeartFamily,
} from "@brindova/content/heart-works";
import type { CommandPayloads } from "@brindova/protocol/commands";
import { withinBuildingReach } from "@brindova/rules/game/beside";
import { isRefitSite } from "@brindova/rules/house/refitSite";
import type { PlanterBed } from "@brindova/rules/play/garden/record";
import { putAway } from "@brindova/rules/play/materials";
import { newSite } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure, PlayerRecord } from "../../world/records";
import type { Command } from "../../world/subject";
import type { World } from "../../world/World";
import { unfitBound } from "../building/boundMaterials";
import { infrastructureOf } from "../building/infrastructure";
import { planRefusal } from "../building/place";
import {
  type FittedPart,
  isRegular,
  partsOf,
  withoutMaterials,
  withoutParts,
  withParts,
} from "../parts/parts";
import { type HomeWork, type Materials, materialsIn, unitsOfStarter, worksOf } from "./works";

/** Changes the works of a house. Nothing is done that was not shown before. */

type Plan = CommandPayloads["HOME_REFIT"];

/**
 * Shared by many results, so it must not be changed in place. Whoever needs more spreads it into a
 * new object.
 */
const NOTHING: Materials = { parts: [], beds: [], reedbinding: 0 };
const MOST_WORKS = 2;
const ELSEWHERE = "Step beside a clear 2×2 space near your House.";

/** What a plan comes to. */
interface Refit {
  /**
   * The whole list as it will be afterwards, not just what changes.
   */
  works: readonly HomeWork[];
  takes: Materials;
  returns: Materials;
  gained: string[];
  lost: string[];
  branch?: { family: HeartFamily; next: HeartBranch };
  uses?: { item: string; id: string };
  /**
   * Left out when the starter goes, since that has no structure of its own.
   */
  removed?: PlacedStructure;
  added?: PlacedStructure;
  changed?: { structure: PlacedStructure; heart: PlacedStructure["heart"] };
}

export const refitHome: Command<"HOME_REFIT"> = (world, player, plan) => {
  const house = requireHouse(world, player);
  const works = worksOf(world, player);
  const refit = refitOf(world, player, house, works, plan);
  // The action and the preview stay out of the wish. Otherwise a preview and its commit would
  // never have the same fingerprint. The default lets the field be read from either form of the
  // plan.
  const { action, preview, ...wish } = { preview: undefined, ...plan };
  const { used } = infrastructureOf(world, player);
  // Only the starter's share is exchanged. If 7 units are used and the starter counts for 2, a
  // plan without it comes to 5.
  const nextUsed = used - unitsOfStarter(works) + unitsOfStarter(refit.works);
  // Whatever is hashed here makes an old preview stale when it changes: the wish, the works, the
  // house or the infrastructure used.
  const seen = [wish, works, house.id, used];
  const fingerprint = createHash("sha256").update(JSON.stringify(seen)).digest("hex");
  // A house already above the limit may still be refitted, as long as the number doesn't grow.
  // With a limit of 10 and 12 in use, 12 passes and 13 is refused.
  const crowded =
    nextUsed > Math.max(used, HOME_INFRASTRUCTURE_LIMIT)
      ? `Home infrastructure ${nextUsed}/${HOME_INFRASTRUCTURE_LIMIT}.`
      : undefined;
  if (action === "commit") {
    if (preview !== fingerprint) {
      throw new Refusal("STALE_VERSION", "Your House has changed meanwhile. Preview the fitting again.");
    }
    if (crowded) throw new Refusal("INVALID_STATE", crowded);
    // This can still refuse, for want of room for instance, and then puts the goods back itself.
    // So it has to come before the works and structures are touched.
    exchange(world, player, refit);
    carryOut(world, player, house, refit);
    return { message: "Contribution fittings changed." };
  }
  const { branch, uses, gained, lost, returns } = refit;
  // If the infrastructure is the obstacle, the exchange isn't tried at all.
  const blocked = crowded ?? refusalOf(world, player, refit);
  return {
    data: {
      refit: {
        used,
        nextUsed,
        gained,
        lost,
        returns: listOf(returns),
        fingerprint,
        ...(branch && { branch }),
        ...(uses && { uses }),
        ...(blocked && { blocked }),
      },
    },
  };
};

function requireHouse(world: World, { account, record }: LivePlayer): PlacedStructure {
  const house = world.homeOf(account.id);
  // Standing beside the house or beside one of the player's own fittings is enough.
  const places = world
    .ownedBy(account.id)
    .filter((one) => one === house || one.templateId === HEART_WORK_TEMPLATE);
  if (house && !record.surface && places.some((place) => withinBuildingReach(record.position, place))) {
    return house;
  }
  throw new Refusal("OUT_OF_REACH", "Stand beside the building to work.");
}

function refitOf(
  world: World,
  player: LivePlayer,
  house: PlacedStructure,
  works: readonly HomeWork[],
  plan: Plan,
): Refit {
  if ("fitting_id" in plan) return rebranch(world, player, works, plan);
  const removed = "remove_id" in plan && plan.remove_id ? workWith(works, plan.remove_id) : undefined;
  // The starter is part of the house, so there is no structure to take away for it.
  const structure = removed && (removed.starter ? undefined : world.structure(removed.id));
  const left = works.filter((work) => work !== removed);
  const going = {
    returns: removed ? materialsIn(removed, structure) : NOTHING,
    lost: removed ? [HEART_FAMILY_POWERS[removed.family], ...goalsOf(removed)] : [],
    removed: structure,
  };
  // Without a family the plan only removes, and then at least one work has to be left.
  if (!("family" in plan)) {
    if (left.length === 0) throw new Refusal("INVALID_STATE", "A House keeps at least one fitting.");
    return { ...going, works: left, takes: NOTHING, gained: [] };
  }
  const { family, site } = plan;
  if (works.length === 0) throw new Refusal("INVALID_STATE", "Mount your free starter heart first.");
  // Counted after the removal. With two works, replacing one leaves 1 and passes, while adding a
  // third leaves 2 and is refused.
  if (left.length >= MOST_WORKS)
    throw new Refusal("INVALID_STATE", "Your House carries two fittings already.");
  if (left.some((work) => work.family === family)) {
    throw new Refusal("INVALID_STATE", `${family} is installed already.`);
  }
  // The place is checked again here, because the site in the plan comes from the client.
  const ground = { house, floors: house.floors, structures: world.structures, owner: player.record.position };
  if (!isRefitSite({ ...ground, replaced: structure }, site)) {
    throw new Refusal("INVALID_PLACEMENT", ELSEWHERE);
  }
  const takes = componentsOf(player, family, plan);
  const { planter, name } = HEART_WORKS[family];
  // The structure gets the same id as the work. That is how the structure belonging to a work is
  // found later.
  const work: HomeWork = {
    id: randomUUID(),
    family,
    revision: 1,
    starter: false,
    branch: "base",
    ...(planter && { bed: takes.beds[0] }),
  };
  const added: PlacedStructure = {
    ...newSite({ id: work.id, templateId: HEART_WORK_TEMPLATE, ...site }, player.account.specialization),
    ownerId: player.account.id,
    complete: true,
    parts: takes.parts,
    heart: { family, branch: "base" },
  };
  // The page chooses the place, and knows nothing of plans.
  const planned = planRefusal(world, added);
  if (planned) throw new Refusal("INVALID_PLACEMENT", `${planned} ${ELSEWHERE}`);
  return { ...going, works: [...left, work], takes, gained: [name, HEART_FAMILY_POWERS[family]], added };
}

function rebranch(
  world: World,
  player: LivePlayer,
  works: readonly HomeWork[],
  { fitting_id, branch, specialist_part_id }: Extract<Plan, { fitting_id: string }>,
): Refit {
  const work = workWith(works, fitting_id);
  const { family, specialist: before } = work;
  // A repeated change would only raise the revision, so it is refused.
  if (work.branch === branch) throw new Refusal("INVALID_STATE", "It has that branch already.");
  // Going back to base gives the specialist up. Between depth and breadth the fitted one stays,
  // and a new one is needed only when there was none.
  const specialist =
    branch === "base" ? undefined : (before ?? specialistOf(player, family, specialist_part_id));
  // The new revision also ends a second channel that was lent for the old one.
  const next: HomeWork = { ...work, branch, revision: work.revision + 1 };
  // The copy above brings the old specialist along, so for base it has to be taken out explicitly.
  if (specialist) next.specialist = specialist;
  else delete next.specialist;
  const structure = work.starter ? undefined : world.structure(work.id);
  // From base to depth the new part is taken and nothing returns. From depth to breadth the
  // specialist is the same object as before, so nothing moves. From depth to base nothing is taken
  // and the old part comes back.
  return {
    works: works.map((one) => (one === work ? next : one)),
    takes: specialist === before ? NOTHING : inMaterials(specialist),
    returns: specialist ? NOTHING : inMaterials(before),
    gained: goalsOf(next),
    lost: goalsOf(work),
    branch: { family, next: branch },
    ...(specialist && specialist !== before && { uses: nameOfPart(specialist) }),
    ...(structure && { changed: { structure, heart: { family, branch } } }),
  };
}

function workWith(works: readonly HomeWork[], id: string): HomeWork {
  const work = works.find((one) => one.id === id);
  if (work) return work;
  throw new Refusal("NOT_FOUND", "That fitting is gone.", 404);
}

function goalsOf({ family, branch }: HomeWork): string[] {
  // The base branch has no goal, so it adds nothing to the gained and lost lists.
  return branch === "base" ? [] : [HEART_BRANCH_GOALS[family][branch]];
}

function inMaterials(one: FittedPart | PlanterBed | undefined): Materials {
  if (!one) return NOTHING;
  // Beds and parts are told apart by the technique field, which only a bed is expected to have.
  return "technique" in one ? { ...NOTHING, beds: [one] } : { ...NOTHING, parts: [one] };
}

function nameOfPart(one: FittedPart | PlanterBed) {
  return { item: "technique" in one ? "PLANTER_BED" : one.item, id: one.id };
}

function componentsOf(
  player: LivePlayer,
  family: HeartFamily,
  plan: Partial<Record<(typeof HEART_COMPONENT_FIELDS)[number], string>>,
): Materials {
  const { components, planter, reedbinding = 0 } = HEART_WORKS[family];
  // The first component is looked for in the first field, the second in the second, and so on.
  const ids = components.map((_, index) => plan[HEART_COMPONENT_FIELDS[index]]);
  const parts = components.map((item, index) => partWith(player, item, ids[index]));
  // Each id was looked up on its own, so the same part could pass twice. Three ids with one
  // repeated make a set of 2, which is fewer than 3.
  if (new Set(ids).size < ids.length) throw new Refusal("INVALID_STATE", "Each part fits one place only.");
  return { parts, beds: planter ? [bedWith(player, plan.extra_id)] : [], reedbinding };
}

function specialistOf(
  player: LivePlayer,
  family: HeartFamily,
  id: string | undefined,
): FittedPart | PlanterBed {
  const item = HEART_PRIMARY_COMPONENT[family];
  return item === "PLANTER_BED" ? bedWith(player, id) : partWith(player, item, id);
}

function partWith(player: LivePlayer, item: string, id: string | undefined): FittedPart {
  // The id alone isn't enough, as it comes from the client: the part must also be of the wanted
  // item and regular.
  const part = partsOf(player).find((one) => one.id === id && one.item === item && isRegular(one));
  if (part) return part;
  throw new Refusal("INVALID_STATE", "A part for this fitting is missing.");
}

function bedWith({ record }: LivePlayer, id: string | undefined): PlanterBed {
  const bed = record.garden.beds.find((one) => one.id === id && one.technique === "flowers");
  if (bed) return bed;
  throw new Refusal("INVALID_STATE", "Prepare a flower Planter Bed first.");
}

/**
 * Counts equal items together. Two footings and a frame become FOOTING with 2 and FRAME with 1.
 * Binding is a plain quantity and is listed only above zero.
 */
function listOf({ parts, beds, reedbinding }: Materials): { item: string; quantity: number }[] {
  const counts = new Map<string, number>();
  const items = [...parts.map(({ item }) => item), ...beds.map(() => "PLANTER_BED")];
  for (const item of items) counts.set(item, (counts.get(item) ?? 0) + 1);
  if (reedbinding > 0) counts.set("REEDBINDING", reedbinding);
  return [...counts].map(([item, quantity]) => ({ item, quantity }));
}

/**
 * The fields of the record that are put back by an undo. If the exchange ever writes another
 * field, it has to be named here, or a preview would leave a trace.
 */
const GOODS = ["bag", "houseStorage", "parts", "garden", "stewardship", "boundFitted"] as const;

/** Parts, beds and binding go one way and the other, all or none. */
function exchange(world: World, player: LivePlayer, { takes, returns }: Refit): () => void {
  const { record } = player;
  // Keeps references, not deep copies. Undoing therefore relies on each step below replacing these
  // values instead of changing them in place.
  const before = Object.fromEntries(GOODS.map((key) => [key, record[key]])) as Partial<PlayerRecord>;
  const undo = () => void Object.assign(record, before);
  try {
    // What the plan takes leaves the record before anything is returned to it.
    const taken = takes.parts.map(({ id }) => id);
    Object.assign(record, withoutParts(world, player, taken));
    if (takes.reedbinding > 0) {
      const binding = { itemId: "REEDBINDING", qty: takes.reedbinding };
      Object.assign(record, withoutMaterials(world, player, {}, [binding]));
    }
    if (returns.reedbinding > 0) {
      const binding = [{ itemId: "REEDBINDING", qty: returns.reedbinding }];
      // Nothing is stored if the binding doesn't fit as a whole; the refusal then leads to the
      // undo below.
      const stored = putAway(world.goodsOf(player), binding);
      if (!stored) throw new Refusal("NO_ROOM", "Make room in your Backpack or House Cabinet first.");
      Object.assign(record, stored, unfitBound(record, binding));
    }
    Object.assign(record, withParts(world, player, returns.parts));
    const { garden } = record;
    // Beds that go into the fitting leave the garden, and returned ones join at the end. The
    // garden is replaced, so the remembered one stays as it was.
    const beds = garden.beds.filter(({ id }) => !takes.beds.some((bed) => bed.id === id));
    record.garden = { ...garden, beds: [...beds, ...returns.beds] };
    return undo;
  } catch (error) {
    // Covers a failure halfway, when the parts are already taken but the binding finds no room.
    // The error goes on to the caller.
    undo();
    throw error;
  }
}

/** Why it can't be done now. It is tried, and undone. */
function refusalOf(world: World, player: LivePlayer, refit: Refit): string | undefined {
  try {
    // The exchange returns its own undo, which is called at once. If it throws, it has already
    // undone itself.
    exchange(world, player, refit)();
    return undefined;
  } catch (error) {
    // A refusal is something to show the player. Other errors are passed on, so they aren't
    // mistaken for a blocked plan.
    if (error instanceof Refusal) return error.message;
    throw error;
  }
}

function carryOut(world: World, player: LivePlayer, house: PlacedStructure, refit: Refit): void {
  const { works, removed, added, changed } = refit;
  // The new list is stored before the structure is removed. The goods have been returned already,
  // so whatever reacts to the removal must no longer find that work in the list.
  player.record.heartWorks = works;
  player.record.stateVersion++;
  if (removed) world.remove([removed]);
  if (added) world.add(added);
  if (changed) world.rebuild(changed.structure, { heart: changed.heart });
  // The starter shows on the roof.
  const starter = works.find((work) => work.starter);
  // Without a starter the heart is set to undefined, which clears it from the house.
  world.rebuild(house, { heart: starter && { family: starter.family, branch: starter.branch } });
  world.changed();
}

import { HEART_FITTINGS } from "@brindova/content/game/home-island";
import {
  HEART_WORK_TEMPLATE,
  HEART_WORKS,
  type HeartBranch,
  type HeartFamily,
} from "@brindova/content/heart-works";
import type { PlanterBed } from "@brindova/rules/play/garden/record";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import type { World } from "../../world/World";
import type { FittedPart } from "../parts/parts";
import { sendFittedHome } from "../trade/claims";

/** What lends the powers of a house. The first stands on the house itself, the others on grounds of their own. */
export interface HomeWork {
  /** Of its structure. */
  id: string;
  family: HeartFamily;
  /** Rises with every change. */
  revision: number;
  starter: boolean;
  branch: HeartBranch;
  /** What it took to leave its base. It comes back with the base. */
  specialist?: FittedPart | PlanterBed;
  /** The bed of a Grove work. */
  bed?: PlanterBed;
}

declare module "../../world/records" {
  interface PlayerRecord {
    /** Missing means the starter heart alone. */
    heartWorks?: readonly HomeWork[];
  }
  interface PlacedStructure {
    heart?: { family: HeartFamily; branch: HeartBranch };
  }
}

/** None before the starter heart is mounted on the house that stands now. */
export function worksOf(world: World, { account, record }: LivePlayer): readonly HomeWork[] {
  const { assembly, heartWorks } = record;
  const house = world.homeOf(account.id);
  if (!assembly || assembly.id !== house?.id) return [];
  const { id, family, revision } = assembly;
  return heartWorks ?? [{ id, family, revision, starter: true, branch: "base" }];
}

export function unitsOfStarter(works: readonly HomeWork[]): number {
  return works.some(({ starter }) => starter) ? HEART_FITTINGS.GROVE_HEART.infrastructureUnits : 0;
}

/** What a work gives back when it goes. */
export interface Materials {
  parts: readonly FittedPart[];
  beds: readonly PlanterBed[];
  reedbinding: number;
}

export function materialsIn(
  { family, starter, bed, specialist }: HomeWork,
  structure?: PlacedStructure,
): Materials {
  const extras = [bed, specialist].filter((one) => one !== undefined);
  return {
    parts: [...(structure?.parts ?? []), ...extras.filter((one) => "item" in one)],
    beds: extras.filter((one) => "technique" in one),
    reedbinding: starter ? 0 : (HEART_WORKS[family].reedbinding ?? 0),
  };
}

/** Refuses to take down the last one by itself. A House goes with all that it has. */
export function requireOther({ record }: LivePlayer, { id, templateId }: PlacedStructure): void {
  const works = record.heartWorks ?? [];
  if (templateId === HEART_WORK_TEMPLATE && works.length === 1 && works[0].id === id) {
    throw new Refusal("INVALID_STATE", "A House keeps at least one fitting.");
  }
}

/** For a work taken down by itself: its power goes. It gives back what it took beside the parts of its building. */
export function endWork(world: World, { templateId, ownerId, id }: PlacedStructure): void {
  const owner = templateId === HEART_WORK_TEMPLATE ? world.playerWith(ownerId) : undefined;
  const works = owner?.record.heartWorks ?? [];
  const work = works.find((one) => one.id === id);
  if (!owner || !work) return;
  owner.record.heartWorks = works.filter((one) => one !== work);
  returnMaterials(world, owner, materialsIn(work));
}

/**
 * The house that carries the fittings is gone: what stood on its grounds goes too, and what it was made of comes back. The
 * starter waits.
 */
export function clearWorks(world: World, { templateId, ownerId, id }: PlacedStructure): void {
  const owner = templateId === "CABIN" ? world.playerWith(ownerId) : undefined;
  const works = owner?.record.heartWorks;
  if (!owner || !works || owner.record.assembly?.id !== id) return;
  delete owner.record.heartWorks;
  for (const work of works) {
    const structure = work.starter ? undefined : world.structure(work.id);
    returnMaterials(world, owner, materialsIn(work, structure));
    if (structure) world.remove([structure]);
  }
}

/** Where there is no room the goods wait to be collected. */
function returnMaterials(world: World, owner: LivePlayer, { parts, beds, reedbinding }: Materials): void {
  const { garden } = owner.record;
  owner.record.garden = { ...garden, beds: [...garden.beds, ...beds] };
  const binding = reedbinding > 0 ? [{ itemId: "REEDBINDING", qty: reedbinding } as const] : [];
  const from = { sourceKey: "heart-work", reason: "fitting_removed" };
  sendFittedHome(world, owner, { parts, goods: binding }, from);
}

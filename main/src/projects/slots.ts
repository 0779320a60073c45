import { expandProjectMaterials } from "@brindova/content/home-projects/expand";
import { PROJECT_SLOTS } from "@brindova/content/home-projects/slots";
import type { HomeProject, HomeProjectSlot } from "@brindova/protocol/families/homeProject";
import { PROJECT_SLOT_ORDER, slotRequirementProgress } from "./homeProjects";

/** What the places of a project still want, and in which order they are fitted. */

export const isDone = ({ ready, fitted }: HomeProjectSlot) => ready && fitted;

export const groupOf = ({ id }: HomeProjectSlot) => PROJECT_SLOTS[id].group;

const GROUPS = ["foundation", "frame", "binding", "lens"] as const;

export function slotGroups(slots: readonly HomeProjectSlot[]) {
  return GROUPS.map((group) => ({ group, slots: slots.filter((slot) => groupOf(slot) === group) })).filter(
    (entry) => entry.slots.length > 0,
  );
}

/** Whether everything that carries a part stands. */
export function hasSupports(project: HomeProject, slot: HomeProjectSlot, inTurn: boolean): boolean {
  const { slots } = project;
  const before = inTurn
    ? slots.slice(0, slots.indexOf(slot))
    : slots.filter((other) => PROJECT_SLOT_ORDER[groupOf(other)] < PROJECT_SLOT_ORDER[groupOf(slot)]);
  return before.every(isDone);
}

/** The raw materials that the whole project still takes, beside what the player has. */
export function gatheringEstimate({ slots }: HomeProject, stock: (itemId: string) => number) {
  const used = new Set<string>();
  const needs = slots.flatMap((slot) => {
    if (slot.ready) return [];
    const part = slot.parts.find(({ id }) => !used.has(id));
    if (part) {
      used.add(part.id);
      return [];
    }
    return slotRequirementProgress(slot)
      .map(({ itemId, qty, supplied }) => ({ itemId, qty: qty - supplied }))
      .filter(({ qty }) => qty > 0);
  });
  return expandProjectMaterials(needs, stock);
}

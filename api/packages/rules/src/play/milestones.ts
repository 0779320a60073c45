import type { ScrollId } from "@brindova/content/items/ids";
import { MILESTONE_SCROLLS, SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import type { ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import type { ScrollMilestone } from "@brindova/content/scrolls/types";
import { addItemIgnoringWeight } from "../inventory/add";
import { addToCabinet } from "../inventory/cabinet";
import { type GroundGoods, goodsOf } from "./ground";
import { type Done, nameOf, type Player, say } from "./player";

/** What a first building of its kind is to its builder. */
const BUILDING_MILESTONES: ReadonlyMap<string, ScrollMilestone> = new Map([
  ["CABIN", "FIRST_HOUSE_COMPLETE"],
  ["WORKSHOP", "FIRST_WORKSHOP_COMPLETE"],
  ["FARM_SILO", "FIRST_SILO_COMPLETE"],
]);

export interface Earned {
  /** The scroll, when pack and cabinet are full. */
  laid?: GroundGoods;
}

/** After a building was finished. Nothing for one that is no milestone, or not the first. */
export function finishedBuilding(player: Player, templateId: string): (Done & Earned) | undefined {
  const milestone = BUILDING_MILESTONES.get(templateId);
  return milestone && reachMilestone(player, milestone);
}

/** Hands over the scroll that a milestone promises, once. When pack and cabinet are full, it waits among the claims. */
export function reachMilestone(player: Player, milestone: ScrollMilestone): (Done & Earned) | undefined {
  if (player.knowledge.milestoneScrollIds.includes(milestone)) return undefined;
  const scrollId = MILESTONE_SCROLLS[milestone];
  const { place = "under Pending Material Claims", laid, ...stored } = keep(player, scrollId);
  const { minLevel } = SCROLLS_BY_ID[scrollId];
  return {
    changes: { ...stored, knowledge: withMilestone(player.knowledge, milestone) },
    laid,
    sound: "item-pickup",
    ...say(`You earned ${nameOf(scrollId)}. It is ${place}, to be studied from level ${minLevel} on.`, 5000),
  };
}

/** From now on its scroll has been given. */
export function withMilestone(knowledge: ScrollKnowledge, milestone: ScrollMilestone): ScrollKnowledge {
  const { milestoneScrollIds } = knowledge;
  if (milestoneScrollIds.includes(milestone)) return knowledge;
  return { ...knowledge, milestoneScrollIds: [...milestoneScrollIds, milestone] };
}

function keep({ bag, houseStorage, hasHome }: Player, scrollId: ScrollId) {
  const packed = addItemIgnoringWeight(bag, scrollId, 1);
  if (packed.added === 1) return { bag: packed.inventory, place: "in your Backpack" };
  const shelved = hasHome && addToCabinet(houseStorage, scrollId, 1);
  if (shelved && shelved.added === 1)
    return { houseStorage: shelved.storage, place: "in your House Cabinet" };
  return { laid: goodsOf(scrollId, 1) };
}

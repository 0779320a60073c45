/*
 * Turns scrolls into knowledge and knowledge back into scrolls. Learning from the bag takes the
 * scroll out and hands the smaller bag to the same study step that serves scrolls read in place.
 * Scribing pays materials first and then looks for room, in the bag before the house cabinet. The
 * results travel as `changes` in the outcome, so a refusal at any step leaves the player as they
 * were.
 */
import { itemDefinition } from "@brindova/content/items/catalog";
import type { ScrollId } from "@brindova/content/items/ids";
import type { SlotRef } from "@brindova/content/items/types";
import { ok, refuse } from "@brindova/content/result";
import { SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import { checkScrollLearn, hasLearnedScroll, isScrollId } from "@brindova/content/scrolls/knowledge";
import { addItemIgnoringWeight } from "../inventory/add";
import { dropBagItem } from "../inventory/bag";
import { addToCabinet } from "../inventory/cabinet";
import { placesToLook, takeMaterials } from "./materials";
import { nameOf, type Outcome, type Player, say, withXp } from "./player";
import { craftXp } from "./skills";

const STUDY_XP = 20;

/** Studying a scroll uses it up. */
export function learnScroll(player: Player, ref: SlotRef, now: number): Outcome {
  // Taken before anything is checked. The smaller bag travels only inside the player passed on, so
  // a refused study does not use up the scroll.
  const taken = dropBagItem(player.bag, ref, 1);
  if (!taken.ok) return refuse(taken.error, 2800);
  const { inventory: bag, itemId } = taken;
  const scrollId = itemDefinition(itemId)?.scrollId;
  if (!scrollId) return refuse(`${nameOf(itemId)} is not a readable scroll.`, 2800);
  return studyScroll({ ...player, bag }, scrollId, now);
}

/** The same with a scroll that stays where it is read. */
export function studyScroll(player: Player, scrollId: ScrollId, now: number): Outcome {
  // The check names its scroll even when it fails, which the refusal texts rely on.
  const check = checkScrollLearn(scrollId, player.charStats.level, player.knowledge);
  const { name, effectSummary } = check.scroll;
  if (!check.ok) {
    return check.code === "already_learned"
      ? refuse(`Already mastered ${name}.`, 3000)
      : refuse(`Requires Lv ${check.requiredLevel} to study ${name}.`, 3000);
  }
  const knowledge = {
    ...player.knowledge,
    learnedScrollIds: [...player.knowledge.learnedScrollIds, scrollId],
    lastLearnedAt: new Date(now).toISOString(),
  };
  // Returns whichever bag came in: one scroll lighter from `learnScroll`, unchanged for a scroll
  // that stays in place.
  return ok({
    changes: { bag: player.bag, knowledge, charStats: withXp(player, player.bag, STUDY_XP).stats },
    sound: "item-pickup",
    ...say(`Unrolled & learned ${name}! (${effectSummary} · +${STUDY_XP} XP)`, 4000),
  });
}

/** Copies a scroll that one knows. */
export function scribeScroll(player: Player, scrollId: string, pavilionTier?: number): Outcome {
  // `isScrollId` has to come first, since it narrows the plain string for the knowledge check and
  // the catalog lookup below.
  if (!isScrollId(scrollId) || !hasLearnedScroll(player.knowledge, scrollId)) {
    return refuse("Study that scroll first before scribing copies.", 3000);
  }
  const { name, scribeCost } = SCROLLS_BY_ID[scrollId];
  const xp = craftXp(player, scribeCost.xpReward, pavilionTier);
  const materials = scribeCost.materials.map(({ itemId, quantity }) => ({ itemId, qty: quantity }));
  const taken = takeMaterials(player, materials);
  if (!taken.ok) {
    const { itemId, qty } = taken.missing;
    return refuse(`Need ${qty}× ${nameOf(itemId)} in your ${placesToLook(player)} to scribe ${name}.`, 3000);
  }
  let { bag, houseStorage } = taken;
  // Packs into the bag left after paying, so space freed by the materials can hold the copy.
  const packed = addItemIgnoringWeight(bag, scrollId, 1);
  let stored = "";
  if (packed.added === 1) bag = packed.inventory;
  else if (!player.hasHome) return refuse("Your Backpack has no free slot for this scribed scroll.", 2800);
  else {
    const shelved = addToCabinet(houseStorage, scrollId, 1);
    if (shelved.added === 0) {
      return refuse("Both your Backpack and House Cabinet have no free slot for this scribed scroll.", 2800);
    }
    houseStorage = shelved.storage;
    stored = " (stored in House Cabinet)";
  }
  // Both stores are returned because materials or the copy may have changed either one. Experience
  // is worked out with the final bag.
  return ok({
    changes: { bag, houseStorage, charStats: withXp(player, bag, xp).stats },
    sound: "coin-trade",
    ...say(`Scribed 1× ${name}${stored} (+${xp} XP)!`, 3600),
  });
}

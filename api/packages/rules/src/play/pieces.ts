import { itemDefinition } from "@brindova/content/items/catalog";
import type { EquipmentSlot, Inventory } from "@brindova/content/items/types";
import { toggleEquip } from "../inventory/equip";
import { normalizeBag } from "../inventory/normalize";
import { compactBagForSize, usableBagSlots } from "../inventory/slots";
import { bagCarryWeight } from "../inventory/weight";
import type { ConfiguredCraft, GemSetting, Maker, MakerOutcome, Piece } from "./maker";
import { takeMaterials } from "./materials";
import { moveLimit, nameOf, say } from "./player";

/** Wearing gem settings and configured crafts. A worn piece lies in its equipment slot as the plain item that it is. */

type Lists = Pick<Maker, "gemSettings" | "configuredCrafts">;

/** Wears a piece, or takes it off. */
export function wearPiece(maker: Maker, pieceId: string, worn: boolean): MakerOutcome | undefined {
  const piece = allPieces(maker).find(({ id }) => id === pieceId);
  if (!piece || piece.equipped === worn) return undefined;
  if (piece.status === "listed") return say("Take it off the market first.", 2600);
  const slot = slotOf(piece);
  if (!slot) return undefined;
  const cleared = worn ? emptied(maker, slot) : withoutWorn(maker, slot);
  if (typeof cleared === "string") return say(cleared, 2800);
  const bag = normalizeBag(cleared.bag);
  if (worn) bag.equipment[slot] = { itemId: piece.baseItemId, qty: 1 };
  const refused = tooMuch(maker, bag);
  if (refused) return say(refused, 2800);
  return {
    changes: { bag, ...marked(cleared, pieceId, worn) },
    sound: "item-pickup",
    ...say(`${worn ? "Equipped" : "Unequipped"} ${nameOf(piece.baseItemId)}.`, 2600),
  };
}

/**
 * Goes over what an ordinary action did to the equipment. A worn piece that was taken out of its slot comes off, and its
 * plain item with it, or else there would be two of them. The last of its kind cannot be given away so.
 */
export function keepWornPieces<Done extends MakerOutcome>(
  maker: Maker,
  outcome: Done,
): Done | Pick<MakerOutcome, "notice"> {
  if (!outcome.changes?.bag) return outcome;
  let after = { ...maker, ...outcome.changes };
  const removed = allPieces(after).filter((piece) => {
    const slot = piece.equipped && slotOf(piece);
    return slot && after.bag.equipment[slot]?.itemId !== piece.baseItemId;
  });
  if (removed.length === 0) return outcome;
  for (const { id, baseItemId } of removed) {
    const taken = takeMaterials({ ...after, hasHome: true }, [{ itemId: baseItemId, qty: 1 }]);
    if (!taken.ok) return say(`Take off your own ${nameOf(baseItemId)} first: it is one of its kind.`, 3200);
    const { bag, houseStorage } = taken;
    after = { ...after, bag, houseStorage, ...marked(after, id, false) };
  }
  const { bag, houseStorage, gemSettings, configuredCrafts } = after;
  return { ...outcome, changes: { ...outcome.changes, bag, houseStorage, gemSettings, configuredCrafts } };
}

export const allPieces = ({ gemSettings, configuredCrafts }: Lists): (GemSetting | ConfiguredCraft)[] => [
  ...gemSettings,
  ...configuredCrafts,
];

export function slotOf({ baseItemId }: Pick<Piece, "baseItemId">): EquipmentSlot | undefined {
  return itemDefinition(baseItemId)?.equipSlot;
}

function marked({ gemSettings, configuredCrafts }: Lists, pieceId: string, equipped: boolean): Lists {
  const mark = <Any extends Piece>(pieces: readonly Any[]) =>
    pieces.map((piece) => (piece.id === pieceId ? { ...piece, equipped } : piece));
  return { gemSettings: mark(gemSettings), configuredCrafts: mark(configuredCrafts) };
}

/** With a free slot: a plain item goes into the bag, another piece back to the others. Or why that can't be. */
function emptied(maker: Maker, slot: EquipmentSlot): Maker | string {
  if (!maker.bag.equipment[slot]) return maker;
  const worn = allPieces(maker).find((piece) => piece.equipped && slotOf(piece) === slot);
  if (worn) return withoutWorn({ ...maker, ...marked(maker, worn.id, false) }, slot);
  const off = toggleEquip(maker.bag, { area: "equip", slot });
  return off.ok ? { ...maker, bag: off.inventory } : off.error;
}

function withoutWorn(maker: Maker, slot: EquipmentSlot): Maker | string {
  const bag = normalizeBag(maker.bag);
  bag.equipment[slot] = null;
  if (slot === "pack" && !compactBagForSize(bag.slots, usableBagSlots(bag))) {
    return "Move or drop items from your extra bag slots before unequipping this bag.";
  }
  return { ...maker, bag };
}

function tooMuch(maker: Maker, bag: Inventory): string | undefined {
  const [weight, limit] = [bagCarryWeight(bag), moveLimit(maker, bag)];
  return weight > limit
    ? `Drop or store items first — your pack would be overloaded (${weight}/${limit}).`
    : undefined;
}

import { itemDefinition } from "@brindova/content/items/catalog";
import type { EquipmentSlot, Inventory, SlotRef } from "@brindova/content/items/types";
import { ok, type Refusal, type Result, refuse } from "@brindova/content/result";
import { toggleEquip } from "../../inventory/equip";
import { normalizeBag } from "../../inventory/normalize";
import { compactBagForSize, usableBagSlots } from "../../inventory/slots";
import { takeMaterials } from "../materials";
import { nameOf, overloadOf, say, UNAVAILABLE } from "../player";
import type { ConfiguredCraft, GemSetting, Maker, MakerOutcome, Piece } from "./maker";

/** Wearing gem settings and configured crafts. A worn piece lies in its equipment slot as the plain item that it is. */

type Lists = Pick<Maker, "gemSettings" | "configuredCrafts">;

/** Wears a piece, or takes it off. */
export function wearPiece(maker: Maker, pieceId: string, worn: boolean): MakerOutcome {
  const piece = allPieces(maker).find(({ id }) => id === pieceId);
  if (!piece || piece.equipped === worn) return UNAVAILABLE;
  if (piece.status === "listed") return refuse("Take it off the market first.", 2600);
  const slot = slotOf(piece);
  if (!slot) return UNAVAILABLE;
  const cleared = worn ? emptied(maker, slot) : withoutWorn(maker, slot);
  if (!cleared.ok) return cleared;
  const bag = normalizeBag(cleared.bag);
  if (worn) bag.equipment[slot] = { itemId: piece.baseItemId, qty: 1 };
  const refused = tooMuch(maker, bag);
  if (refused) return refused;
  return ok({
    changes: { bag, ...marked(cleared, pieceId, worn) },
    sound: "item-pickup",
    ...say(`${worn ? "Equipped" : "Unequipped"} ${nameOf(piece.baseItemId)}.`, 2600),
  });
}

/**
 * Goes over what an ordinary action did to the equipment. A worn piece that was taken out of its slot comes off, and its
 * plain item with it, or else there would be two of them. The last of its kind cannot be given away so.
 */
export function keepWornPieces<More extends object>(
  maker: Maker,
  outcome: MakerOutcome<More>,
): MakerOutcome<More> {
  if (!outcome.ok || !outcome.changes?.bag) return outcome;
  let after = { ...maker, ...outcome.changes };
  const removed = allPieces(after).filter((piece) => {
    const slot = piece.equipped && slotOf(piece);
    return slot && after.bag.equipment[slot]?.itemId !== piece.baseItemId;
  });
  if (removed.length === 0) return outcome;
  for (const { id, baseItemId } of removed) {
    const taken = takeMaterials({ ...after, hasHome: true }, [{ itemId: baseItemId, qty: 1 }]);
    if (!taken.ok) return takeOffFirst({ baseItemId });
    const { bag, houseStorage } = taken;
    after = { ...after, bag, houseStorage, ...marked(after, id, false) };
  }
  const { bag, houseStorage, gemSettings, configuredCrafts } = after;
  return { ...outcome, changes: { ...outcome.changes, bag, houseStorage, gemSettings, configuredCrafts } };
}

/** Why what lies there can't go as plain goods: it is worn, and one of its kind. */
export function wornPieceRefusal(lists: Lists, from: SlotRef): Refusal | undefined {
  if (from.area !== "equip") return undefined;
  const piece = allPieces(lists).find((one) => one.equipped && slotOf(one) === from.slot);
  return piece && takeOffFirst(piece);
}

const takeOffFirst = ({ baseItemId }: Pick<Piece, "baseItemId">) =>
  refuse(`Take off your own ${nameOf(baseItemId)} first: it is one of its kind.`, 3200);

/** A crafted piece that is sold out of its slot is gone: no plain thing of its kind goes in its place. */
export function sellWornCraft(maker: Maker, from: SlotRef, sale: MakerOutcome): MakerOutcome {
  if (!sale.ok || from.area !== "equip") return sale;
  const configuredCrafts = maker.configuredCrafts.filter(
    (craft) => !craft.equipped || slotOf(craft) !== from.slot,
  );
  return { ...sale, changes: { ...sale.changes, configuredCrafts } };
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

/** With a free slot: a plain item goes into the bag, another piece back to the others. */
function emptied(maker: Maker, slot: EquipmentSlot): Result<Maker> {
  if (!maker.bag.equipment[slot]) return ok(maker);
  const worn = allPieces(maker).find((piece) => piece.equipped && slotOf(piece) === slot);
  if (worn) return withoutWorn({ ...maker, ...marked(maker, worn.id, false) }, slot);
  const off = toggleEquip(maker.bag, { area: "equip", slot });
  return off.ok ? ok({ ...maker, bag: off.inventory }) : refuse(off.error, 2800);
}

function withoutWorn(maker: Maker, slot: EquipmentSlot): Result<Maker> {
  const bag = normalizeBag(maker.bag);
  bag.equipment[slot] = null;
  if (slot === "pack" && !compactBagForSize(bag.slots, usableBagSlots(bag))) {
    return refuse("Move or drop items from your extra bag slots before unequipping this bag.", 2800);
  }
  return ok({ ...maker, bag });
}

function tooMuch(maker: Maker, bag: Inventory): Refusal | undefined {
  const load = overloadOf(maker, bag);
  return load === undefined
    ? undefined
    : refuse(`Drop or store items first — your pack would be overloaded (${load}).`, 2800);
}

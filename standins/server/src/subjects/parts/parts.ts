import { randomUUID } from "node:crypto";
import { MODULE_FINISH_BY_KIND, MODULE_KINDS, type ModuleKind } from "@brindova/content/cabin";
import type { PaintFinish } from "@brindova/content/crafting/joinery";
import type { PavilionSlot } from "@brindova/content/pavilion";
import { countBagItem } from "@brindova/rules/inventory/counts";
import { lacking, type Material, putAway, takeMaterials } from "@brindova/rules/play/materials";
import { nameOf } from "@brindova/rules/play/player";
import type { PendingClaim } from "@brindova/rules/play/trade/maker";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { PlayerRecord } from "../../world/records";
import type { World } from "../../world/World";
import { fitBound, unfitBound } from "../building/boundMaterials";

type RegularVariant = (typeof MODULE_FINISH_BY_KIND)[ModuleKind];

/** In bag and cabinet it is a thing like others; here it has its id and its look. */
export interface FittedPart {
  id: string;
  item: ModuleKind;
  variant: RegularVariant | "bowed";
  finish?: PaintFinish;
  /** The account that made it, if it did not come as plain goods. */
  makerId?: string;
}

/** Plain goods that somebody laid down, sent or sold, with the parts that are among them. */
export interface WithParts {
  parts?: readonly FittedPart[];
}

export function isRegular(part: FittedPart): part is FittedPart & { variant: RegularVariant } {
  return part.variant === MODULE_FINISH_BY_KIND[part.item];
}

/** One that is used wherever such a part is needed. Painted and bowed ones are spared for where they are chosen. */
export const isPlain = (part: FittedPart) => isRegular(part) && !part.finish;

/** All that a player holds. What came or went as plain goods since the last time is counted in. */
export function partsOf({ record }: Pick<LivePlayer, "record">): readonly FittedPart[] {
  const parts = MODULE_KINDS.flatMap((item) => {
    const known = record.parts.filter((part) => part.item === item);
    return counted(known, item, unitsOf(record, item));
  });
  if (parts.length !== record.parts.length || parts.some((part, index) => part !== record.parts[index])) {
    record.parts = parts;
  }
  return record.parts;
}

/** Those that can be fitted somewhere now: the cabinet is closed as long as there is no House. */
export function partsAtHand(world: World, player: LivePlayer): readonly FittedPart[] {
  const held = partsOf(player);
  if (world.homeOf(player.account.id)) return held;
  return MODULE_KINDS.flatMap((kind) => {
    const known = held.filter(({ item }) => item === kind);
    return counted(known, kind, countBagItem(player.record.bag, kind));
  });
}

/** Gives the newest of a kind their look and their maker, right after they were made. */
export function shapeNewest(
  player: LivePlayer,
  item: ModuleKind,
  qty: number,
  look: Partial<Pick<FittedPart, "variant" | "finish" | "makerId">>,
): void {
  const newest = new Set(
    partsOf(player)
      .filter((part) => part.item === item)
      .slice(-qty),
  );
  player.record.parts = player.record.parts.map((part) => (newest.has(part) ? { ...part, ...look } : part));
}

/** Right after plain goods went: which of the parts that a player held before went with them. */
export function partsGone(player: LivePlayer, held: readonly FittedPart[]): readonly FittedPart[] {
  const still = new Set(partsOf(player));
  return held.filter((part) => !still.has(part));
}

/** Right after plain goods came: the parts among them are what they were. `claims` if the goods wait in the last of these. */
export function bringParts(
  { record }: LivePlayer,
  parts: readonly FittedPart[] = [],
  claims?: readonly PendingClaim[],
): void {
  if (parts.length === 0) return;
  if (!claims) {
    record.parts = [...record.parts, ...parts];
    return;
  }
  const among = claims.at(-1);
  record.pendingClaims = record.pendingClaims.map((claim) =>
    claim === among ? { ...claim, parts: [...(claim.parts ?? []), ...parts] } : claim,
  );
}

/** The same where some of the goods are `left`. Answers the parts that stay with those: plain ones go first. */
export function bringSomeParts(
  player: LivePlayer,
  parts: readonly FittedPart[] = [],
  left: readonly Material[] = [],
): readonly FittedPart[] {
  const staying = left.flatMap(({ itemId, qty }) =>
    qty > 0 ? parts.filter(({ item }) => item === itemId).slice(-qty) : [],
  );
  bringParts(
    player,
    parts.filter((part) => !staying.includes(part)),
  );
  return staying;
}

/** What changes with the goods of a player when parts are fitted somewhere or come back. */
type Fitting = Pick<PlayerRecord, "bag" | "houseStorage" | "parts" | "stewardship" | "boundFitted">;

/** What becomes of a player's goods when these very parts are taken from them. */
export function withoutParts(world: World, player: LivePlayer, ids: readonly string[]): Fitting {
  const parts = partsOf(player);
  const wanted = parts.filter(({ id }) => ids.includes(id));
  const materials = wanted.map(({ item }) => ({ itemId: item, qty: 1 }));
  if (wanted.length !== ids.length) {
    throw new Refusal("NOT_FOUND", "You no longer have one of these parts.");
  }
  const goods = world.goodsOf(player);
  const taken = takeMaterials(goods, materials);
  if (!taken.ok) throw new Refusal("INVALID_STATE", lacking(goods, taken.missing).error);
  const { bag, houseStorage } = taken;
  const left = parts.filter((part) => !wanted.includes(part));
  return { bag, houseStorage, parts: left, ...fitBound(player.record, taken, materials) };
}

/** The same with materials that are needed beside the parts. */
export function withoutMaterials(
  world: World,
  player: LivePlayer,
  goods: Partial<Fitting>,
  materials: readonly Material[],
): Partial<Fitting> {
  const taken = takeMaterials({ ...world.goodsOf(player), ...goods }, materials);
  if (!taken.ok) {
    throw new Refusal("INVALID_STATE", `Need ${taken.missing.qty}× ${nameOf(taken.missing.itemId)} as well.`);
  }
  const { bag, houseStorage } = taken;
  return { ...goods, bag, houseStorage, ...fitBound({ ...player.record, ...goods }, taken, materials) };
}

/** What becomes of a player's goods when parts come back that were fitted somewhere. They keep ids and looks. */
export function withParts(world: World, player: LivePlayer, parts: readonly FittedPart[]): Fitting {
  const held = partsOf(player);
  const goods = parts.map(({ item }) => ({ itemId: item, qty: 1 }));
  const stored = putAway(world.goodsOf(player), goods);
  if (!stored) throw new Refusal("NO_ROOM", "Make room in your Backpack or House Cabinet first.");
  return { ...stored, parts: [...held, ...parts], ...unfitBound(player.record, goods) };
}

/** The parts that a player has chosen for the places of a pavilion, one for each. */
export function chosenParts(
  player: LivePlayer,
  slots: readonly PavilionSlot[],
  ids: readonly string[] = [],
): FittedPart[] {
  const held = partsOf(player);
  return slots.map(({ item, variant, label }, index) => {
    const part = held.find(({ id }) => id === ids[index]);
    if (part?.item === item && part.variant === variant) return part;
    throw new Refusal("INVALID_STATE", `${label}: choose a ${variant} ${nameOf(item)}.`);
  });
}

/** The plain parts that are needed, for whoever does not choose them. */
export function plainParts(
  player: LivePlayer,
  needs: Readonly<Partial<Record<ModuleKind, number>>>,
): FittedPart[] {
  const plain = partsOf(player).filter(isPlain);
  return MODULE_KINDS.flatMap((kind) => {
    const need = needs[kind] ?? 0;
    const found = plain.filter(({ item }) => item === kind).slice(0, need);
    if (found.length === need) return found;
    throw new Refusal("INVALID_STATE", `Need ${need}× ${nameOf(kind)} to fit here.`);
  });
}

function unitsOf({ bag, houseStorage }: PlayerRecord, itemId: string): number {
  return countBagItem(bag, itemId) + countBagItem(houseStorage, itemId);
}

/** Plain parts go first, so that nobody loses a painted one by selling a plain one. */
function counted(known: readonly FittedPart[], item: ModuleKind, qty: number): readonly FittedPart[] {
  if (known.length === qty) return known;
  if (known.length < qty) {
    const isPlain = { item, variant: MODULE_FINISH_BY_KIND[item] };
    const more = Array.from({ length: qty - known.length }, () => ({ id: randomUUID(), ...isPlain }));
    return [...known, ...more];
  }
  const special = known.filter((part) => part.finish || !isRegular(part));
  const plain = known.filter((part) => !special.includes(part));
  const kept = new Set([...special, ...plain].slice(0, qty));
  return known.filter((part) => kept.has(part));
}

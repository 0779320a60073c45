/*
 * Turns a level, a specialization and worn gear into attributes. The level is first forced into
 * range, then the growth since level 1 and the bonuses of each equipment slot are summed
 * separately, so that callers can show base and gear apart. The other rules about stats start from
 * these results.
 */
import { itemDefinition } from "../items/catalog";
import { EQUIPMENT_SLOTS, type Inventory } from "../items/types";
import { type Attributes, BASE_ATTRIBUTES, type SpecializationId } from "../specializations";

export const MAX_LEVEL = 50;

/** A level that may come from anywhere. */
export function wholeLevel(level: number | null | undefined): number {
  // Null, undefined, NaN and 0 become 1 through `||`. 2.9 becomes 2, -3 becomes 1 and 99 becomes
  // 50.
  return Math.min(MAX_LEVEL, Math.max(1, Math.floor(level || 1)));
}

export interface AttributeBlock {
  /** Base and gear together. */
  attributes: Attributes;
  baseAttributes: Attributes;
  gearBonuses: Attributes;
}

/** Rules about a character only read what it wears. */
export type Wearing = Pick<Inventory, "equipment"> | null | undefined;

export function computeAttributeBlock(
  level: number | null | undefined,
  specialization: SpecializationId,
  wearing: Wearing,
): AttributeBlock {
  const gained = wholeLevel(level) - 1;
  // The fallback serves an id from stored data that the type would not allow.
  const start = BASE_ATTRIBUTES[specialization] ?? BASE_ATTRIBUTES.Shipwright;
  const baseAttributes = sum(start, { str: gained, end: gained, agi: gained, crf: gained, per: gained });
  const gearBonuses = EQUIPMENT_SLOTS.reduce(
    (total, place) => {
      const stack = wearing?.equipment[place];
      // A stack with quantity 0 still fills its slot but gives no bonuses.
      const item = stack && stack.qty > 0 ? itemDefinition(stack.itemId) : undefined;
      return sum(total, item?.statBonuses ?? {});
    },
    { str: 0, end: 0, agi: 0, crf: 0, per: 0 },
  );
  return { attributes: sum(baseAttributes, gearBonuses), baseAttributes, gearBonuses };
}

function sum(a: Attributes, b: Partial<Attributes>): Attributes {
  return {
    str: a.str + (b.str ?? 0),
    end: a.end + (b.end ?? 0),
    agi: a.agi + (b.agi ?? 0),
    crf: a.crf + (b.crf ?? 0),
    per: a.per + (b.per ?? 0),
  };
}

/** How far an attribute lies above what everybody has. */
export function above5(attribute: number): number {
  // Never negative, so an attribute below 5 brings no penalty: 4 and 5 both give 0, 9 gives 4.
  return Math.max(0, attribute - 5);
}

/** What strength adds to the carry capacity. */
export function attributeCarryBonus({ str }: Attributes): number {
  return 2 * above5(str);
}

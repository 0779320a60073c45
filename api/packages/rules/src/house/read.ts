/*
 * Turns the unchecked lists of a house record into a typed layout, dropping each entry that lacks
 * a needed string or number. The layout is kept per record object, so a second call with that
 * object returns the very same layout, which lets walking.ts key its own cache on it.
 */
import type { HouseFurnishing, HouseRoom, HouseStair, VerticalHomeLayout } from "./rooms";

/** A house's floors as they travel: nobody has looked at the rooms, stairs and furnishings yet. */
export interface HouseRecord {
  rooms: readonly unknown[];
  stairs: readonly unknown[];
  furnishings: readonly unknown[];
}

/**
 * Weak keys let a record's layout go once nobody holds the record.
 */
const layouts = new WeakMap<HouseRecord, VerticalHomeLayout>();

/** What is known of a house. A record that never changes is read once. */
export function readHouseLayout(record: HouseRecord | null | undefined): VerticalHomeLayout | undefined {
  if (!record) return undefined;
  const known = layouts.get(record);
  if (known) return known;
  const { rooms, stairs, furnishings } = record;
  // Filtering keeps the order of the lists and leaves a bad entry out instead of failing the whole
  // house.
  const layout = {
    rooms: rooms.filter(isRoom),
    stairs: stairs.filter(isStair),
    furnishings: furnishings.filter(isFurnishing),
  };
  layouts.set(record, layout);
  return layout;
}

const isRoom = (value: unknown): value is HouseRoom =>
  has(value, "string", "id") && has(value, "number", "floor", "x", "y", "width", "height");

const isStair = (value: unknown): value is HouseStair =>
  has(value, "string", "id") && has(value, "number", "fromFloor", "toFloor", "x", "y", "width", "height");

const isFurnishing = (value: unknown): value is HouseFurnishing =>
  has(value, "string", "moduleId", "templateId") && has(value, "number", "floor", "x", "y", "rotation");

function has(value: unknown, type: "string" | "number", ...fields: readonly string[]): boolean {
  if (typeof value !== "object" || value === null) return false;
  const record = value as Record<string, unknown>;
  // A floor of "1" fails here, as text is not turned into a number.
  return fields.every((field) => typeof record[field] === type);
}

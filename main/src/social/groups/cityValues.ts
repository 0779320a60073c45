import { itemDefinition } from "@brindova/content/items/catalog";
import type { ScrollId } from "@brindova/content/items/ids";
import { CRAFT_RECIPES } from "@brindova/content/recipes/lookup";
import { fairValuePriceBand } from "@brindova/content/stewardship";
import { type Point, TILE_SIZE, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import type { City } from "@brindova/protocol/worldLists";
import { toldHere } from "../../i18n/told";

/** What the cities' tab works out of what was typed and of what the player carries. */

/** Isolated, as a name can run the other way. Only who has left is called the same by everybody. */
export function citizenName(name: string): string {
  return `\u2068${name === "Former citizen" ? toldHere(name) : name}\u2069`;
}

/** Nothing for text that is no number, and for 0. */
export function typedNumber(text: string): number | undefined {
  const value = Number(text);
  return Number.isFinite(value) && value !== 0 ? Math.floor(value) : undefined;
}

/** As much as was typed, within what the server takes at once. */
export const typedWithin = (text: string, least: number, most: number) =>
  Math.min(most, Math.max(least, typedNumber(text) ?? least));

/** Whatever is typed, a city pays a fair price. */
export function fairReward(itemId: string, text: string): number {
  const { minPrice, maxPrice, recommendedPrice } = fairValuePriceBand(itemId);
  return Math.min(maxPrice, Math.max(minPrice, typedNumber(text) ?? recommendedPrice));
}

export const CONTRACT_ITEMS = [...new Set(CRAFT_RECIPES.map(({ outputItemId }) => outputItemId))];

export function selectedCity(cities: readonly City[], chosenId: string): City | undefined {
  const wanted = chosenId || cities.find(({ isCitizen }) => isCitizen)?.id;
  return cities.find(({ id }) => id === wanted) ?? cities[0];
}

/** In tiles. The world closes from east to west only. */
export function tilesTo(city: Readonly<Point>, from: Readonly<Point>): number {
  const { width } = WORLD_DIMENSIONS;
  let dx = city.x - from.x;
  if (dx > width / 2) dx -= width;
  else if (dx < -width / 2) dx += width;
  return Math.max(1, Math.round(Math.hypot(dx, city.y - from.y) / TILE_SIZE));
}

type Bag = GameState["you"]["bag"];

export function scrollsIn(bag: Bag): ScrollId[] {
  const ids = (bag?.slots ?? []).flatMap((stack) => (stack && itemDefinition(stack.itemId)?.scrollId) ?? []);
  return [...new Set(ids)];
}

import type { CategoryId } from "../categories";
import { ADVENTURES } from "./adventures";
import { ARRIVAL } from "./arrival";
import { BUILDING } from "./building";
import { CHARACTERS } from "./characters";
import { CITIES } from "./cities";
import { CRAFTING } from "./crafting";
import { FARMING } from "./farming";
import { HOUSE } from "./house";
import { ITEMS } from "./items";
import { MARKET } from "./market";
import { PEOPLE } from "./people";
import type { FeatureText } from "./types";
import { WORLD } from "./world";

/** All that is written about the game's features, chapter by chapter. */
export const CHAPTER_TEXTS: Readonly<Record<CategoryId, readonly FeatureText[]>> = {
  "arrival-onboarding": ARRIVAL,
  "world-atlas-travel": WORLD,
  "character-specializations": CHARACTERS,
  "building-hierarchy": BUILDING,
  "safe-house-sanctuary": HOUSE,
  "crafting-machines": CRAFTING,
  "agriculture-husbandry": FARMING,
  "items-equipment": ITEMS,
  "stewardship-economy": MARKET,
  "city-growth": CITIES,
  "social-crews": PEOPLE,
  "expeditions-creator": ADVENTURES,
};

import { fairValuePriceBand } from "@brindova/content/stewardship";
import { useState } from "react";
import { CONTRACT_ITEMS } from "./cityValues";

const firstItem = CONTRACT_ITEMS[0] ?? "SEASONED_PLANK";

const FRESH = {
  cityId: "",
  name: "",
  donation: "25",
  itemId: firstItem as string,
  quantity: "4",
  reward: String(fairValuePriceBand(firstItem).recommendedPrice),
  wood: "10",
  stone: "10",
  glass: "2",
  scrollId: "",
};

/** What was typed among the cities. Whoever shows the tab holds it, so that it outlives a look at another tab. */
export function useCityInputs() {
  const [values, setValues] = useState(FRESH);
  return { ...values, set: (change: Partial<typeof FRESH>) => setValues((now) => ({ ...now, ...change })) };
}

export type CityInputs = ReturnType<typeof useCityInputs>;

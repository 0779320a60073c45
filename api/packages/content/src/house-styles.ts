import { fnv1a32 } from "./hash";
import { deepFreeze } from "./table";

export const HOUSE_STYLES = deepFreeze(["timber-gable", "limewash-cottage", "stone-crosswing"] as const);
export const HOUSE_FINISHES = deepFreeze(["sea-glass", "oxblood", "ochre"] as const);

export type HouseStyle = (typeof HOUSE_STYLES)[number];
export type HouseFinish = (typeof HOUSE_FINISHES)[number];

export const HOUSE_STYLE_LABELS: Readonly<Record<HouseStyle, string>> = deepFreeze({
  "timber-gable": "Weathered timber gable",
  "limewash-cottage": "Limewash and slate",
  "stone-crosswing": "Stone and cedar crosswing",
});

export const HOUSE_FINISH_SWATCHES: Readonly<Record<HouseFinish, { label: string; color: string }>> =
  deepFreeze({
    "sea-glass": { label: "Sea glass", color: "#81a49a" },
    oxblood: { label: "Oxblood", color: "#a85c4d" },
    ochre: { label: "Ochre", color: "#c5a877" },
  });

export interface HouseAppearance {
  style: HouseStyle;
  finish: HouseFinish;
  /** Counts the owner's changes; 0 is the look that a house has by itself. */
  revision: number;
}

/** The look of a house whose owner has not chosen one: the same for everybody, without being stored. */
export function defaultHouseAppearance(structureId: string): HouseAppearance {
  const hash = fnv1a32(structureId);
  return {
    style: HOUSE_STYLES[hash % HOUSE_STYLES.length],
    finish: HOUSE_FINISHES[Math.floor(hash / 3) % HOUSE_FINISHES.length],
    revision: 0,
  };
}

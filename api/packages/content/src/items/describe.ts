/*
 * Turns an item's numbers into the sentences and stat lines shown to players, so that the wording
 * follows the tables. The summary joins a written use with a generated effect, while the stat
 * lines take one of three layouts: worn, eaten or plain. Both rely on the same helpers for
 * percentages and Sea Vigor, which keeps their figures in agreement.
 */
import { BUILD_FOCUS, GATHER_FOCUS, PLAIN_MEAL_VIGOR } from "./effects";
import type { ItemText } from "./texts";
import { BASE_BAG_SLOTS, type EquipmentSlot, type ItemDefinition, type LegacyResource } from "./types";

export type ItemNumbers = Omit<ItemDefinition, "id" | "kind" | "summary" | "flavor" | "stats">;

const SLOT_NAMES: Record<EquipmentSlot, string> = {
  mainhand: "Main Hand",
  offhand: "Off-Hand",
  pack: "Pack",
};

const GATHERING: Record<LegacyResource, { verb: string; speed: string }> = {
  Vurozore: { verb: "Chops wood", speed: "Wood chop speed" },
  Shorestone: { verb: "Chips stone", speed: "Stone chip speed" },
  Vudadorov: { verb: "Gathers sea-glass", speed: "Sea-glass gather speed" },
};

/**
 * Rounding hides floating-point remainders: 1.15 - 1 is slightly under 0.15, yet shows as 15.
 */
const percent = (factor: number) => Math.round((factor - 1) * 100);

export function summaryOf(item: ItemNumbers, { use }: ItemText): string {
  // Either part may be missing; with neither, the summary is an empty string.
  return [use, effectOf(item)].filter(Boolean).join(" ");
}

/** What an item does, told with its own numbers. */
function effectOf(item: ItemNumbers): string | undefined {
  const { gatherResource, speedMultiplier, buildMultiplier, extraSlots, carryCapacityBonus } = item;
  if (extraSlots) {
    const total = BASE_BAG_SLOTS + extraSlots;
    return `Adds +${extraSlots} inventory slots (${total} total) and +${carryCapacityBonus} carry capacity when equipped in the Pack slot.`;
  }
  // The first case that fits wins, so an item that speeds up both gathering and building is
  // described by its gathering alone.
  if (gatherResource && speedMultiplier) {
    return `${GATHERING[gatherResource].verb} ${percent(speedMultiplier)}% faster, and faster still in hand.`;
  }
  if (buildMultiplier) return `Builds ${percent(buildMultiplier)}% faster, and faster still in hand.`;
  if (item.category === "consumable") {
    const { seconds, speed } = vigorOf(item);
    return `Restores ${item.hpRestore} HP and ${item.staminaRestore} Stamina, then ${seconds}s of Sea Vigor (+${speed}% speed).`;
  }
  return undefined;
}

function vigorOf({ buffMs, buffSpeedMultiplier }: ItemNumbers): { seconds: number; speed: number } {
  // Time and speed fall back separately. WILD_MUSHROOM sets neither and gets 45 s and +12%;
  // CROP_SEA_OAT sets both and gets 30 s and +10%.
  return {
    seconds: (buffMs ?? PLAIN_MEAL_VIGOR.durationMs) / 1000,
    speed: percent(buffSpeedMultiplier ?? PLAIN_MEAL_VIGOR.speed),
  };
}

/** The three lines under an item's name. */
export function statLines(item: ItemNumbers, { madeAt, valueNote }: ItemText): string[] {
  const weight = weightLine(item);
  const stack = item.maxStack > 1 ? `Stack: up to ${item.maxStack}` : "One to a slot";
  const value = joined(`Value: ${item.sellPrice} ${item.sellPrice === 1 ? "Crown" : "Crowns"}`, valueNote);
  // Tested before the category, so anything with an equip slot gets this layout. The focus line is
  // empty for items without a speed bonus and must not leave a blank row.
  if (item.equipSlot) return [wornLine(item), focusLine(item), weight].filter((line) => line !== "");
  if (item.category === "consumable") return [...mealLines(item), `${stack} · ${weight}`];
  // Naming where an item is made takes a line of its own, so weight and stack share one to stay at
  // three.
  return madeAt ? [madeAt, `${weight} · ${stack}`, value] : [weight, stack, value];
}

/** "Main Hand · +1 STR · +35% Wood chop speed" */
function wornLine(item: ItemNumbers): string {
  const { equipSlot, statBonuses = {}, gatherResource, speedMultiplier, buildMultiplier, extraSlots } = item;
  const attributes = Object.entries(statBonuses).map(([name, bonus]) => `+${bonus} ${name.toUpperCase()}`);
  return joined(
    equipSlot && SLOT_NAMES[equipSlot],
    extraSlots && `+${extraSlots} slots · +${item.carryCapacityBonus} carry`,
    attributes.join(" "),
    gatherResource && speedMultiplier && `+${percent(speedMultiplier)}% ${GATHERING[gatherResource].speed}`,
    buildMultiplier && `+${percent(buildMultiplier)}% Build speed`,
  );
}

/** How much faster one is with the tool in hand. A part of a percent counts as a whole one. */
function focusLine({ speedMultiplier = 1, buildMultiplier = 1 }: ItemNumbers): string {
  // A gathering bonus of 0 falls through to the building bonus.
  const faster = (speedMultiplier - 1) * GATHER_FOCUS.hand || (buildMultiplier - 1) * BUILD_FOCUS.hand;
  // A speed of 1.35 gives 0.35 × 1.55 = 0.5425, shown as 55%. Taking off 0.01 first keeps a whole
  // percent with a tiny floating-point excess from being raised by one.
  return faster > 0 ? `Equipped focus: +${Math.ceil(100 * faster - 0.01)}% speed` : "";
}

function mealLines(item: ItemNumbers): string[] {
  const { seconds, speed } = vigorOf(item);
  return [
    `+${item.hpRestore} HP · +${item.staminaRestore} Stamina`,
    `Sea Vigor: ${seconds}s · +${speed}% speed`,
  ];
}

/**
 * The worn weight defaults to the plain weight, which must be destructured before it.
 */
function weightLine({ weight, equippedWeight = weight, maxStack }: ItemNumbers): string {
  // Stackable goods with weight return here, so a differing worn weight shows only on items that
  // are weightless or don't stack.
  if (weight > 0 && maxStack > 1) return `Weight: ${weight} per 10 stacked`;
  return equippedWeight === weight ? `Weight: ${weight}` : `Weight: ${weight} · ${equippedWeight} worn`;
}

/** The parts that there are, between middle dots. */
function joined(...parts: (string | number | undefined)[]): string {
  // Zeros and empty strings are dropped too, which lets callers pass the result of a failed
  // condition straight in.
  return parts.filter(Boolean).join(" · ");
}

/*
 * Offers the player food from their own bag in two shapes: a prominent button that appears only at
 * little health, with a line of advice in its place when there is no food, and a medallion that
 * stays put and is disabled when it cannot help. Both get the slot and its label from useMeal and
 * hand the slot's reference to the caller's eat callback. Neither changes the bag or the health
 * itself.
 */
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { BagRef, Inventory } from "@brindova/content/items/types";
import { hasLittleHealth, mealFor } from "@brindova/rules/inventory/meals";
import { useI18n } from "../../i18n";
import { itemName } from "../../i18n/content-names";
import { HudButton } from "../../ui/HudButton";
import "./combat.css";

interface MealProps {
  bag: Inventory;
  health: { hp: number; maxHp: number } | undefined;
  pending?: boolean;
  eat(ref: BagRef): void;
}

/**
 * Stands in while the health is not known: 1 of 1 is full, so the medallion is disabled by its
 * test of hp against maxHp.
 */
const WELL = { hp: 1, maxHp: 1 };

function useMeal({ bag, health = WELL }: MealProps) {
  const { t } = useI18n();
  const index = mealFor(bag, health);
  const itemId = index === undefined ? undefined : bag.slots[index]?.itemId;
  // Slot 0 is a valid index, hence the test against undefined. A slot without an itemId gives no
  // meal either.
  if (index === undefined || !itemId) return undefined;
  const food = itemName(t, itemId, ITEM_CATALOG[itemId].name);
  return { ref: { area: "bag", index } as const, label: t("combat.eat", { food }, "Eat {{food}}") };
}

/** What helps somebody with little health: the food in their bag, or else a bed. */
export function MealButton(props: MealProps) {
  const { t } = useI18n();
  const meal = useMeal(props);
  const { health = WELL, pending, eat } = props;
  if (!hasLittleHealth(health)) return null;
  return meal ? (
    <HudButton
      look="primary"
      icon="bag"
      className="meal-button"
      pending={pending}
      onPress={() => eat(meal.ref)}
    >
      {meal.label}
    </HudButton>
  ) : (
    <p className="meal-hint">
      {t("combat.sleep", {}, "Little health. Sleep in a House, or find something to eat.")}
    </p>
  );
}

/** The same among the tools of a labyrinth, where it always has its place. */
export function MealMedallion(props: MealProps) {
  const { t } = useI18n();
  const meal = useMeal(props);
  const { health = WELL, pending, eat } = props;
  const label = meal?.label ?? t("combat.noFood", {}, "You carry no food");
  return (
    <HudButton
      look={meal && hasLittleHealth(health) ? "primary" : "plain"}
      title={label}
      aria-label={label}
      pending={pending}
      disabled={!meal || health.hp >= health.maxHp}
      onPress={() => meal && eat(meal.ref)}
    >
      {t("combat.eatShort", {}, "Eat")}
    </HudButton>
  );
}

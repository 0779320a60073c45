/*
 * Finds the community orders that this station can serve and lets the player fulfil them.
 * ordersHere pairs each fitting order with its recipe; the bench uses the count for its badge and
 * hands the same pairs to StationOrders. Each OrderLine then checks blockers and supplies by
 * itself, and sends only the order's id when pressed.
 */
import type { Recipe } from "@brindova/content/recipes/types";
import type { WorkOrder } from "@brindova/protocol/families/goods";
import { amountOf, useI18n } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import { KeptList } from "../../ui/KeptList";
import type { CraftWork } from "./CraftingTab";
import { recipeName } from "./recipeWords";
import { blockerOf, boughtAmong, hasEnough } from "./workplace";

/** Other players' orders that can be done at this machine. */
export function ordersHere({ workOrders = [], youId }: CraftWork, offered: readonly Recipe[]) {
  // flatMap filters and pairs in one pass: an empty array drops the order. Kept are open orders of
  // other buyers that carry no blueprint and whose recipe is offered here.
  return workOrders.flatMap((order) => {
    const recipe = offered.find(({ id }) => id === order.recipeId);
    const isForHere = order.status === "open" && order.buyerId !== youId && !order.blueprintId;
    return recipe && isForHere ? [{ order, recipe }] : [];
  });
}

export function StationOrders(props: CraftWork & { open: ReturnType<typeof ordersHere> }) {
  const { open, onFulfillWorkOrder } = props;
  const { t } = useI18n();
  // Nothing is drawn without orders or without a way to fulfil them; past this point the callback
  // is certain to exist.
  if (open.length === 0 || !onFulfillWorkOrder) return null;
  return (
    <Disclosure summary={`${t("craft.workOrders", {}, "Community work orders")} (${open.length})`}>
      <KeptList>
        {open.map(({ order, recipe }) => (
          <OrderLine
            key={order.id}
            {...props}
            order={order}
            recipe={recipe}
            onFulfillWorkOrder={onFulfillWorkOrder}
          />
        ))}
      </KeptList>
    </Disclosure>
  );
}

/**
 * Makes the callback required, which CraftWork leaves optional; StationOrders passes it explicitly
 * after its check.
 */
interface OrderLineProps extends CraftWork {
  order: WorkOrder;
  recipe: Recipe;
  onFulfillWorkOrder(orderId: string): void;
}

function OrderLine(props: OrderLineProps) {
  const { order, recipe, pending, onFulfillWorkOrder } = props;
  const i18n = useI18n();
  const { t, locale } = i18n;
  const { customName, outputItemId, qty, buyerName, rewardCoins, sourceMode } = order;
  const isByBuyer = sourceMode === "buyer_supplied";
  // The recipe's inputs times the ordered quantity: 2 of an ingredient for an order of 3 makes 6.
  const needed = recipe.inputs.map((input) => ({ itemId: input.itemId, needed: input.qty * qty }));
  // When the buyer supplies the inputs, the player's own stock does not matter, so neither
  // shortage nor bought goods are looked for.
  const isSupplied = isByBuyer || hasEnough(props, needed);
  const bought = isByBuyer ? undefined : boughtAmong(props, needed);
  // A blocker replaces the button's label. A finding in bought also disables the button, but
  // leaves the label alone and is explained in the small line beneath it.
  const blocker = blockerOf(props, recipe);
  const task = isByBuyer
    ? t("craft.fulfillSupplied", {}, "Fulfill (Buyer Supplies)")
    : t("craft.fulfillOrder", {}, "Fulfill Order");
  const offer = t("craft.fulfillFor", { order: task, price: rewardCoins }, "{{order}} (+{{price}} Cr)");
  const need = t("craft.needMaterials", {}, "Need materials");
  const name = nameOfItem(t, outputItemId);
  return (
    <li className="craft-order">
      <span>
        {customName ? `${customName} (${name})` : `${qty}× ${recipeName(i18n, recipe)}`} · {buyerName} ·{" "}
        {isByBuyer
          ? t("craft.byBuyer", {}, "Buyer-supplied inputs")
          : t("orders.byMaker", {}, "Maker-supplied inputs")}{" "}
        · {amountOf(locale, rewardCoins, t("vitals.crowns", {}, "Crowns"))}
      </span>
      <HudButton
        pending={pending}
        disabled={Boolean(blocker ?? bought) || !isSupplied}
        onPress={() => onFulfillWorkOrder(order.id)}
      >
        {(blocker && told(locale, blocker)) ?? (isSupplied ? offer : need)}
      </HudButton>
      {bought && <small className="loss">{told(locale, bought)}</small>}
    </li>
  );
}

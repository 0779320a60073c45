/*
 * Lists the open orders of other players for configured pieces and lets the viewer fulfil them.
 * DraftingCommissions filters the orders, pairs each with its blueprint and binds the order id
 * into fulfil, so Commission only has to decide whether the button may be pressed. That depends on
 * who supplies the materials, on the viewer's stock and on what blockerOf reports for the
 * blueprint.
 */
import { CREATOR_FINISHES } from "@brindova/content/configured-crafts";
import { CREATOR_BLUEPRINTS } from "@brindova/content/crafting/blueprints";
import type { WorkOrder } from "@brindova/protocol/families/goods";
import { useI18n } from "../../../i18n";
import { told } from "../../../i18n/told";
import { Disclosure } from "../../../ui/Disclosure";
import { HudButton } from "../../../ui/HudButton";
import { KeptList } from "../../../ui/KeptList";
import type { CraftWork } from "../CraftingTab";
import { blockerOf, boughtAmong, hasEnough } from "../workplace";

/** Named pieces that others have ordered. The number counts those whose pattern is gone, too. */
export function DraftingCommissions(props: CraftWork) {
  const { workOrders = [], youId, onFulfillWorkOrder } = props;
  const { t } = useI18n();
  // One's own orders are left out, and so are those without a blueprintId, which can't be matched
  // to a blueprint below.
  const open = workOrders.filter(
    ({ status, buyerId, blueprintId }) => status === "open" && buyerId !== youId && blueprintId,
  );
  if (open.length === 0 || !onFulfillWorkOrder) return null;
  return (
    <Disclosure
      startsOpen
      summary={t("draft.commissions", { count: open.length }, "Drafting Commissions ({{count}})")}
    >
      <KeptList>
        {open.map((order) => {
          // An order without a match renders nothing: of three open orders with one unmatched, the
          // heading says 3 and two rows appear.
          const blueprint = CREATOR_BLUEPRINTS.find(({ id }) => id === order.blueprintId);
          const fulfil = () => onFulfillWorkOrder(order.id);
          return (
            blueprint && (
              <Commission key={order.id} {...props} order={order} blueprint={blueprint} fulfil={fulfil} />
            )
          );
        })}
      </KeptList>
    </Disclosure>
  );
}

interface CommissionProps extends CraftWork {
  order: WorkOrder;
  blueprint: (typeof CREATOR_BLUEPRINTS)[number];
  fulfil(): void;
}

function Commission({ order, blueprint, fulfil, ...props }: CommissionProps) {
  const { t, locale } = useI18n();
  const { customName, finishId = "natural", buyerName, sourceMode, rewardCoins } = order;
  const isByBuyer = sourceMode === "buyer_supplied";
  const needed = blueprint.inputs.map(({ itemId, qty }) => ({ itemId, needed: qty }));
  // Materials from the buyer make the viewer's own stock irrelevant, so neither the amounts nor
  // bought goods are looked at then.
  const isSupplied = isByBuyer || hasEnough(props, needed);
  // A result here disables the button and is shown beneath it, but does not touch the label; a
  // blocker replaces the label instead.
  const bought = isByBuyer ? undefined : boughtAmong(props, needed);
  const blocker = blockerOf(props, blueprint);
  const offer = isSupplied
    ? t("draft.fulfil", { price: rewardCoins }, "Fulfill Commission (+{{price}} Cr)")
    : t("craft.needMaterials", {}, "Need materials");
  return (
    <li className="craft-order">
      <span>
        {customName ?? told(locale, blueprint.title)} ({told(locale, CREATOR_FINISHES[finishId].name)}) ·{" "}
        {buyerName} ·{" "}
        {isByBuyer ? t("draft.byBuyer", {}, "Buyer-supplied") : t("draft.byMaker", {}, "Maker-supplied")} ·{" "}
        {t("city.coins", { coins: rewardCoins }, "{{coins}} Cr")}
      </span>
      <HudButton
        pending={props.pending}
        disabled={Boolean(blocker ?? bought) || !isSupplied}
        onPress={fulfil}
      >
        {(blocker && told(locale, blocker)) ?? offer}
      </HudButton>
      {bought && <small className="loss">{told(locale, bought)}</small>}
    </li>
  );
}

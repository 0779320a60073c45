import { CREATOR_BLUEPRINTS } from "@brindova/content/crafting/blueprints";
import type { WorkOrder } from "@brindova/protocol/families/goods";
import { useI18n } from "../../../i18n";
import { Disclosure } from "../../../ui/Disclosure";
import { HudButton } from "../../../ui/HudButton";
import type { CraftWork } from "../CraftingTab";
import { blockerOf, ownedCount } from "../workplace";

/** Named pieces that others have ordered. The number counts those whose pattern is gone, too. */
export function DraftingCommissions(props: CraftWork) {
  const { workOrders = [], youId, onFulfillWorkOrder } = props;
  const open = workOrders.filter(
    ({ status, buyerId, blueprintId }) => status === "open" && buyerId !== youId && blueprintId,
  );
  if (open.length === 0 || !onFulfillWorkOrder) return null;
  return (
    <Disclosure startsOpen summary={`Drafting Commissions (${open.length})`}>
      <ul>
        {open.map((order) => (
          <Commission key={order.id} {...props} order={order} fulfil={() => onFulfillWorkOrder(order.id)} />
        ))}
      </ul>
    </Disclosure>
  );
}

function Commission({ order, fulfil, ...props }: CraftWork & { order: WorkOrder; fulfil(): void }) {
  const { t } = useI18n();
  const blueprint = CREATOR_BLUEPRINTS.find(({ id }) => id === order.blueprintId);
  if (!blueprint) return null;
  const { customName, finishId = "natural", buyerName, sourceMode, rewardCoins } = order;
  const isByBuyer = sourceMode === "buyer_supplied";
  const isSupplied =
    isByBuyer || blueprint.inputs.every(({ itemId, qty }) => ownedCount(props, itemId) >= qty);
  const blocker = blockerOf(props, blueprint);
  const offer = isSupplied
    ? `Fulfill Commission (+${rewardCoins} Cr)`
    : t("craft.needMaterials", {}, "Need materials");
  return (
    <li className="craft-order">
      <span>
        {customName ?? blueprint.title} ({finishId}) · {buyerName} ·{" "}
        {isByBuyer ? "Buyer-supplied" : "Maker-supplied"} · {rewardCoins} Cr
      </span>
      <HudButton pending={props.pending} disabled={Boolean(blocker) || !isSupplied} onPress={fulfil}>
        {blocker ?? offer}
      </HudButton>
    </li>
  );
}

/*
 * Shows the open work orders beside a form for posting one, laid out by Sides. Each order carries
 * only ids and numbers for its work, so its row looks up the recipe, blueprint and machine in the
 * content and works out the pieces and the credit from the quantity. Nothing is fulfilled from
 * here: the row of another player's order says where to go, and one's own order can be cancelled.
 */
import { CREATOR_BLUEPRINTS } from "@brindova/content/crafting/blueprints";
import { getMachine } from "@brindova/content/machines";
import { craftRecipe } from "@brindova/content/recipes/lookup";
import type { WorkOrder } from "@brindova/protocol/families/goods";
import { useId } from "react";
import { useI18n } from "../../i18n";
import { machineName } from "../../i18n/content-names";
import { useItemNames } from "../../i18n/item-names";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { KeptList } from "../../ui/KeptList";
import { PlayerText } from "../../ui/PlayerText";
import { useUntilSeen } from "../../ui/useUntilSeen";
import { useGoods } from "../goods";
import type { MarketTabProps } from "./MarketTab";
import { Sides } from "./Sides";
import { WorkOrderForm } from "./WorkOrderForm";

/**
 * Counted per batch and not per piece. An order with a quantity of 3 shows +75, however many
 * pieces a batch makes.
 */
const CREDIT_EACH = 25;

interface WorkOrdersProps extends MarketTabProps {
  workOrders: readonly WorkOrder[];
  coins: number;
}

/** Work that players ask of each other. It is done at the machine. */
export function WorkOrders(props: WorkOrdersProps) {
  const { workOrders, coins, onPostWorkOrder } = props;
  const { onlineMode, ...goods } = useGoods();
  const pending = useUntilSeen(goods.pending);
  const { t } = useI18n();
  const board = (
    <>
      <KeptList>
        {workOrders.map((order) => (
          <OrderRow key={order.id} {...props} order={order} />
        ))}
      </KeptList>
      {workOrders.length === 0 && (
        <p>
          {t(
            "orders.none",
            {},
            "No open Work Orders yet. Post a Work Order on the right — crafters with a built Workshop or Blacksmith can fulfill it for Crowns & Maker Credit.",
          )}
        </p>
      )}
    </>
  );
  // Only posting needs to be online and to have a handler. The board above is built from the
  // orders either way, so it can still be read when this side shows just a line of text.
  const form =
    onlineMode && onPostWorkOrder ? (
      <WorkOrderForm coins={coins} pending={pending} onPost={onPostWorkOrder} />
    ) : (
      <p>{t("orders.onlineOnly", {}, "Posting community Work Orders requires an online account session.")}</p>
    );
  return (
    <Sides
      sides={[
        {
          title: t("orders.board", {}, "Community Work-Order Board"),
          label: t("orders.open", {}, "Open Work Orders"),
          content: board,
        },
        {
          title: t("orders.postOne", {}, "Post a Work Order"),
          label: t("orders.form", {}, "Post Work Order"),
          content: form,
        },
      ]}
    />
  );
}

function OrderRow({ order, onCancelWorkOrder }: WorkOrdersProps & { order: WorkOrder }) {
  const { youId, pending } = useGoods();
  const nameId = useId();
  const { id, buyerId, buyerName, outputItemId, qty, rewardCoins, sourceMode, customName } = order;
  const { t } = useI18n();
  const name = useItemNames()(outputItemId);
  // The code below allows for an order whose recipe is not found: a batch then counts as one
  // piece.
  const recipe = craftRecipe(order.recipeId);
  // The blueprint comes first and the recipe stands in when the order has none that is known. The
  // id inside the search is the blueprint's and hides the order's own id taken out above.
  const pattern = CREATOR_BLUEPRINTS.find(({ id }) => id === order.blueprintId) ?? recipe;
  // Without a machine the row keeps its hint on where to fulfil the order but leaves out the name.
  const machine = getMachine(pattern?.requiredMachine ?? "");
  // Batches are ordered, and a batch can make several.
  const pieces = qty * (recipe?.outputQty ?? 1);
  // Decides three things in the row: "You" in place of the buyer's name, no hint on where to
  // fulfil the order, and a cancel button if there is a handler for it.
  const isOwn = buyerId === youId;
  const isSupplied = sourceMode === "buyer_supplied";
  // A named piece shows its name with the item in brackets, other orders the item and the batches.
  // With 2 batches of 4 the title says ×2, and since 8 is more than 2 a line below gives 8 pieces
  // in all; with one piece per batch that line is left out. The cancel button is described by the
  // title, so a screen reader can tell which order it belongs to.
  return (
    <li className="goods-row">
      <ItemArt itemId={outputItemId} size={36} />
      <div>
        <b id={nameId}>
          {customName && <PlayerText>{customName}</PlayerText>}
          {customName ? ` (${name})` : `${name} ×${qty}`}
        </b>
        {pieces > qty && <small>{t("orders.pieces", { count: pieces }, "Pieces in all: {{count}}")}</small>}
        <small>
          {t(
            "orders.requestedBy",
            { name: isOwn ? t("guild.you", {}, "You") : buyerName },
            "Requested by {{name}}",
          )}{" "}
          ·{" "}
          {isSupplied
            ? t("orders.byBuyerHeld", {}, "Buyer-supplied inputs (escrowed)")
            : t("orders.byMaker", {}, "Maker-supplied inputs")}{" "}
          · {t("orders.delivery", {}, "Craft-Bound delivery")}
        </small>
        <small className="price">
          {isSupplied
            ? t("orders.fee", { price: rewardCoins }, "Labour Fee {{price}} Crowns")
            : t("orders.reward", { price: rewardCoins }, "Reward {{price}} Crowns")}{" "}
          · {t("orders.credit", { credit: CREDIT_EACH * qty }, "+{{credit}} Maker Credit")}
        </small>
      </div>
      <div className="goods-actions">
        {!isOwn && (
          <small>
            {t("orders.fulfilAt", {}, "Fulfill at matching Workshop / Forge machine")}
            {machine && <b>{machineName(t, machine.id, machine.name)}</b>}
          </small>
        )}
        {isOwn && onCancelWorkOrder && (
          <HudButton aria-describedby={nameId} pending={pending} onPress={() => onCancelWorkOrder(id)}>
            {t("common.cancel", {}, "Cancel")}
          </HudButton>
        )}
      </div>
    </li>
  );
}

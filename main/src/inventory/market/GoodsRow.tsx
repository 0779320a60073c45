import { itemDefinition } from "@brindova/content/items/catalog";
import { hasLearnedScroll, type ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import { type ReactNode, useId } from "react";
import { useI18n } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";
import { RowSubject } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";

interface GoodsRowProps {
  itemId: string;
  /** Of a stack that is there; not for what can be bought in any number. */
  qty?: number;
  /** Tells for scrolls whether they are known. */
  knowledge?: ScrollKnowledge;
  children: ReactNode;
  actions: ReactNode;
}

/** An item in a list of goods, with what it costs and what can be done. */
export function GoodsRow({ itemId, qty, knowledge, children, actions }: GoodsRowProps) {
  const { t } = useI18n();
  const nameId = useId();
  const scrollId = itemDefinition(itemId)?.scrollId;
  return (
    <TradeRow
      picture={<ItemArt itemId={itemId} size={36} />}
      actions={<RowSubject value={nameId}>{actions}</RowSubject>}
    >
      <b id={nameId}>
        {nameOfItem(t, itemId)}
        {qty !== undefined && ` ×${qty}`}
      </b>{" "}
      {scrollId && knowledge && (
        <span className="tag">
          {hasLearnedScroll(knowledge, scrollId)
            ? t("scrolls.known", {}, "Known ✓")
            : t("scrolls.unread", {}, "Unread")}
        </span>
      )}
      {children}
    </TradeRow>
  );
}

interface TradeRowProps extends Pick<GoodsRowProps, "children" | "actions"> {
  picture: ReactNode;
}

export function TradeRow({ picture, children, actions }: TradeRowProps) {
  return (
    <li className="goods-row">
      {picture}
      <div>{children}</div>
      <div className="goods-actions">{actions}</div>
    </li>
  );
}

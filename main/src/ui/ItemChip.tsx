import { ItemArt } from "./ItemArt";
import "./controls.css";

interface ItemChipProps {
  itemId: string;
  name: string;
  /** How many there are, or how many of what is needed. */
  count?: number;
  need?: number;
  /** Where many stand in a row. */
  compact?: boolean;
}

/** An item with its amount: "×3", or "2/5" with a sign when it is short. */
export function ItemChip({ itemId, name, count, need, compact = false }: ItemChipProps) {
  const short = need !== undefined && (count ?? 0) < need;
  return (
    <span className={`item-chip${short ? " item-chip--short" : ""}`}>
      <ItemArt itemId={itemId} size={compact ? 22 : 28} />
      <span>{name}</span>
      {need !== undefined ? (
        <b>
          {short && "! "}
          {count ?? 0}/{need}
        </b>
      ) : (
        count !== undefined && <b>×{count}</b>
      )}
    </span>
  );
}

import { ItemArt } from "./ItemArt";
import "./controls.css";

interface ItemChipProps {
  itemId: string;
  name: string;
  /** How many there are, or how many of what is needed. */
  count?: number;
  need?: number;
}

/** An item with its amount: "×3", or "2/5" with a sign when it is short. */
export function ItemChip({ itemId, name, count, need }: ItemChipProps) {
  const short = need !== undefined && (count ?? 0) < need;
  return (
    <span className={`item-chip${short ? " item-chip--short" : ""}`}>
      <ItemArt itemId={itemId} size={28} />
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

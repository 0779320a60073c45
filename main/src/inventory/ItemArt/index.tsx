/** The picture of an item by its id. */
export function ItemArt({ id, className = "" }: { id: string; className?: string }) {
  return (
    <svg
      className={`item-art ${className}`.trimEnd()}
      viewBox="0 0 64 64"
      aria-hidden="true"
      data-item={id}
    />
  );
}

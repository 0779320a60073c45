/** A part of the page, in pixels. */
export interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

export function overlaps(one: Box, other: Box): boolean {
  return one.left < other.right && one.right > other.left && one.top < other.bottom && one.bottom > other.top;
}

/** The panel about what the player has chosen. */
export function contextBox(): Box | undefined {
  const box = document.querySelector(".game-context")?.getBoundingClientRect();
  return box?.width ? box : undefined;
}

/** What stands in the places over the world, and the drawers. */
export function cardBoxes(): Box[] {
  const cards = document.querySelectorAll(".place > *, .side-panel, .chat-drawer");
  return Array.from(cards, (card) => card.getBoundingClientRect()).filter(({ height }) => height > 1);
}

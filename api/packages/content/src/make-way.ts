/** A text in the air as the eye sees it, in any one unit. `bottom` counts upwards. */
export interface SeenText {
  /** Says what can be used, and is never left out. */
  strong: boolean;
  /** Names what stands around, and makes way for all others. */
  modest?: boolean;
  distance: number;
  left: number;
  bottom: number;
  width: number;
  height: number;
  /** How many lines above its own place, or null where it is left out. */
  raised: number | null;
}

/**
 * How many lines a name may move up. A caption stays closer: it says what one taps. But one that hangs a little lower than
 * another needs two to get over it.
 */
const MOST_RAISED = 3;
const CAPTION_RAISED = 2;
/** The letters take so much of a text's height. */
const LETTERS = 0.8;

/** Where texts would lie over each other, those of farther things move up, or away when there is no place. */
export function makeWay(texts: SeenText[]): void {
  texts.sort(byWeight);
  for (let index = 0; index < texts.length; index++) {
    const text = texts[index];
    const most = text.strong ? CAPTION_RAISED : MOST_RAISED;
    text.raised = 0;
    while (text.raised <= most && isCovered(texts, index, text.raised)) text.raised++;
    if (text.raised > most) text.raised = text.strong ? 0 : null;
  }
}

function byWeight(a: SeenText, b: SeenText): number {
  return weightOf(b) - weightOf(a) || a.distance - b.distance;
}

const weightOf = ({ strong, modest }: SeenText): number => Number(strong) - Number(modest === true);

function isCovered(texts: readonly SeenText[], index: number, raised: number): boolean {
  const { left, width, height, bottom } = texts[index];
  const foot = bottom + raised * height;
  for (let before = 0; before < index; before++) {
    const other = texts[before];
    if (other.raised === null || left >= other.left + other.width || other.left >= left + width) continue;
    const otherFoot = other.bottom + other.raised * other.height;
    if (foot < otherFoot + other.height * LETTERS && otherFoot < foot + height * LETTERS) return true;
  }
  return false;
}

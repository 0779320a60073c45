import type { Translate } from "../i18n";

/** How one walks, for whoever has not found out yet. */

export function walkByTouch(t: Translate): string {
  return t(
    "hud.walkByTouch",
    {},
    "Hold a finger on the land to walk. Two fingers turn the view. A short, quick swipe makes you run on, and a tap stops you.",
  );
}

export function walkByKey(t: Translate): string {
  return t(
    "hud.walkByKey",
    {},
    "Walk with W A S D and drag to look around. A double click makes you run straight on, and a click stops you.",
  );
}

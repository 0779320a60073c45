import { t } from "../../i18n";
import type { ShellStore } from "./store";

const INSIDE = "Inside your furnished seaside cabin with invited guests.";
const OUTSIDE =
  "Radiroziz Evez coastline: continuous sandy shore, turquoise surf, meadow, and coastal homes built by players.";

/** Says what the world's picture shows, to those who do not see it. Gives what ends it. */
export function labelWorld(container: HTMLElement, store: ShellStore): () => void {
  const follow = () => {
    const label = store.get().snapshot?.game.you.surface
      ? t("world.pictureInside", {}, INSIDE)
      : t("world.pictureOutside", {}, OUTSIDE);
    if (container.ariaLabel !== label) container.ariaLabel = label;
    // What lies inside a picture is not read out: it becomes one when the news and links of its loading are gone.
    if (container.role !== "img") container.role = container.querySelector("a, [role]") ? "region" : "img";
  };
  follow();
  const stop = store.subscribe(follow);
  return () => {
    stop();
    container.role = null;
    container.ariaLabel = null;
  };
}

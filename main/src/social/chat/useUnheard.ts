import { listenersOf, nameOf } from "../../harbour/shell/roster";
import { useShell } from "../../harbour/shell/store";
import { useI18n } from "../../i18n";

interface Unheard {
  /** Before the player writes: why nobody would read it, and what changes that. */
  hint: string;
  /** After they have written. */
  news: string;
}

/** What the player is told where nobody near them reads along; nothing when somebody does. */
export function useUnheard(recipients: number): Unheard | undefined {
  const { t } = useI18n();
  const near = useShell(({ snapshot }) => listenersOf(snapshot).length);
  const name = useShell(({ snapshot }) => {
    const [nearest] = listenersOf(snapshot);
    return nearest ? nameOf({ characterName: nearest.character_name, username: nearest.username }) : "";
  });
  if (recipients > 0) return undefined;
  if (near === 0) {
    const alone = t("social.nearbyAlone", {}, ALONE);
    return { hint: alone, news: alone };
  }
  const hint = near === 1 ? t("social.nearbyOne", { name }, ONE) : t("social.nearbyNobody", {}, NOBODY);
  return { hint, news: t("social.unheard", {}, UNHEARD) };
}

const ALONE = "Nobody is near enough to hear you. Words don’t pass through the walls of a house.";
const ONE =
  "{{name}} has not turned this chat on yet. As soon as you write, {{name}} is asked to, and can then read it.";
const NOBODY =
  "Nobody near you has turned this chat on yet. As soon as you write, they are asked to, and can then read it.";
const UNHEARD =
  "Nobody has read this yet. Players near you were asked to turn on the chat, and can read it then.";

import { useEffect, useRef } from "react";
import { useShellServices } from "../harbour/shell/shell";
import { useGame } from "../harbour/shell/world";
import { useI18n } from "../i18n";

/** A new level is told beside whatever brought it. Crafts name theirs themselves. */
export function useLevelNews(): void {
  const { t } = useI18n();
  const { notices, store } = useShellServices();
  const level = useGame().you.characterStats?.level ?? 1;
  const last = useRef(level);
  useEffect(() => {
    const isRisen = level > last.current;
    last.current = level;
    const { notice } = store.get();
    if (!isRisen || notice.includes(`Lv ${level}!`)) return;
    const news = t(
      "hud.levelReached",
      { level },
      "You are now Lv {{level}}! Build may have new plans for you.",
    );
    notices.notify(notice && !notice.startsWith("Gathering ") ? `${notice} ${news}` : news);
  }, [level, notices, store, t]);
}

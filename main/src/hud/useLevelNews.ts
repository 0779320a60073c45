import { useEffect, useRef } from "react";
import { useShellServices } from "../harbour/shell/shell";
import { useGame } from "../harbour/shell/world";
import { useI18n } from "../i18n";
import { told } from "../i18n/told";

/** A new level is told beside whatever brought it, or after what the world itself says. Crafts name theirs themselves. */
export function useLevelNews(): void {
  const { t, locale } = useI18n();
  const { notices, store } = useShellServices();
  const game = useGame();
  const level = game.you.characterStats?.level ?? 1;
  // What it says is shown first, and the news would pass unseen meanwhile.
  const isWorldSpeaking = Boolean(game.notice);
  const last = useRef(level);
  const lastNews = useRef("");
  useEffect(() => {
    if (isWorldSpeaking) return;
    const isRisen = level > last.current;
    last.current = level;
    const { notice } = store.get();
    if (!isRisen || notice.includes(`Lv ${level}!`)) return;
    const news = t(
      "hud.levelReached",
      { level },
      "You are now Lv {{level}}! Build may have new plans for you.",
    );
    // A second level takes the place of the first.
    const others = notice.startsWith("Gathering ") ? "" : told(locale, notice).replace(lastNews.current, "");
    lastNews.current = news;
    notices.notify(`${others.trim()} ${news}`.trim());
  }, [level, isWorldSpeaking, notices, store, t, locale]);
}

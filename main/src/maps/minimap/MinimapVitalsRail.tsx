/*
 * Draws the vitals as coloured bars and puts the same facts into one hidden text. Bars and text
 * share the titles from vitalsBars, while the clock decides which timed effects still count.
 */
import type { CharacterStatsView } from "@brindova/content/stats/record";
import { useI18n } from "../../i18n";
import { useExpiryClock } from "./useExpiryClock";
import { type VitalsBarContent, vitalsBars } from "./vitals";

/**
 * The fill is in per cent of the bar's length.
 */
export function VitalsBar({ title, fill, kind }: VitalsBarContent) {
  return (
    <span className={`vitals-bar vitals-bar--${kind}`} title={title} aria-hidden="true">
      <span style={{ inlineSize: `${fill}%` }} />
    </span>
  );
}

interface MinimapVitalsRailProps {
  stats: CharacterStatsView;
  vigorUntil?: number;
  now?: number;
  /** The id of the text that tells the same without colours. */
  descriptionId: string;
}

/** How the player is: health, strength and experience. */
export function MinimapVitalsRail({ stats, vigorUntil = 0, now, descriptionId }: MinimapVitalsRailProps) {
  const { t, locale } = useI18n();
  const time = useExpiryClock(now, stats.wellRestedUntil, vigorUntil);
  const bars = vitalsBars(t, locale, stats);
  // Conditions that don't hold leave a false here, which is filtered out before joining. An effect
  // counts only while its end lies after the current time.
  const description = [
    ...bars.map(({ title }) => title),
    stats.inSanctuary && t("vitals.safe", {}, "Safe"),
    stats.wellRestedUntil > time && t("vitals.rested", {}, "Rested"),
    vigorUntil > time && t("vitals.vigor", {}, "Vigor"),
  ];
  // The text isn't read in place, but an element described by its id can still have it read out.
  return (
    <span className={stats.fatigued ? "vitals-rail is-fatigued" : "vitals-rail"}>
      {bars.map((bar) => (
        <VitalsBar key={bar.kind} {...bar} />
      ))}
      <span id={descriptionId} className="visually-hidden" aria-hidden="true">
        {description.filter(Boolean).join(" · ")}
      </span>
    </span>
  );
}

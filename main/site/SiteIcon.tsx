/*
 * Maps the site's icon names to those GameIcon takes, and builds a status badge from them.
 */
import { GameIcon } from "../src/ui/GameIcon";

/** The site's names for the game's pictograms. */
export const SITE_ICON_NAMES = Object.freeze({
  arrow: "next",
  down: "download",
  check: "check",
  horizon: "horizon",
  anchor: "anchor",
  gust: "gust",
  reveal: "reveal",
  home: "home",
  menu: "menu",
});

/**
 * Follows the keys above, so a new entry there is accepted here at once.
 */
export type SiteIconName = keyof typeof SITE_ICON_NAMES;

export function SiteIcon({ name }: { name: SiteIconName }) {
  return <GameIcon name={SITE_ICON_NAMES[name] ?? ""} />;
}

interface SiteStatusBadgeProps {
  complete?: boolean;
  label?: string;
}

/** Says whether something can be played already. */
export function SiteStatusBadge({ complete = false, label }: SiteStatusBadgeProps) {
  // Only a missing label is replaced: an empty string stays empty, as ?? tests for null and
  // undefined.
  return (
    <span className={`ms-status ms-status-${complete ? "complete" : "coming"}`}>
      <SiteIcon name={complete ? "check" : "horizon"} />
      {label ?? (complete ? "Complete" : "Coming")}
    </span>
  );
}

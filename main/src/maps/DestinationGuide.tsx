/*
 * Shows the current destination as two buttons: a wide one with arrow, name and way that opens the
 * overview, and a small one that clears it. The words come from guideWords; what is shown or
 * hidden depends on the report alone.
 */
import { useI18n } from "../i18n";
import type { GuideReport } from "../scene/sceneModel";
import { GameIcon } from "../ui/GameIcon";
import { HudButton } from "../ui/HudButton";
import { keysOf, labelOf, wayOf } from "./guideWords";
import "./destination-guide.css";

interface DestinationGuideProps {
  guide: GuideReport;
  /** Shows the destination in the overview. */
  show(): void;
  clear(): void;
}

/** Which way to go, and how far it still is. */
export function DestinationGuide({ guide, show, clear }: DestinationGuideProps) {
  const { t, locale } = useI18n();
  const { angle, isByKey, isWord } = guide;
  const label = labelOf(guide, locale);
  // Empty when there is no key to name, and then the separator before it is left out as well.
  const keys = keysOf(t, guide);
  // The angle is clockwise from the east, so it turns the icon directly. Keys that are hidden from
  // the eye stay in the markup for screen readers.
  return (
    <aside
      className="world-guide"
      data-word={isWord}
      aria-label={t("nav.destinationGuidance", {}, "Destination guidance")}
    >
      <HudButton
        look="quiet"
        className="world-guide-main"
        title={t("guide.showInOverview", { label }, "Show {{label}} in overview")}
        onPress={show}
      >
        {angle !== undefined && (
          // The world isn't mirrored where one reads from the right.
          <i dir="ltr" style={{ rotate: `${angle}rad` }}>
            <GameIcon name="next" />
          </i>
        )}
        <span>
          <b>{label}</b>
          <small hidden={isWord}>
            {wayOf(t, guide)}
            {keys && <span className={isByKey ? undefined : "visually-hidden"}>{` · ${keys}`}</span>}{" "}
            <span className="world-guide-hint">{t("nav.tapToSee", {}, "Tap to see the destination")}</span>
          </small>
        </span>
      </HudButton>
      <HudButton
        icon="close"
        look="quiet"
        className="world-guide-clear"
        aria-label={t("nav.clearDestination", {}, "Clear destination")}
        onPress={clear}
      />
    </aside>
  );
}

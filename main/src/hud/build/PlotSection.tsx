/*
 * Shows whether a plot is claimed and offers the matching step: releasing it, or claiming one at
 * an entry cove. Both steps only send a command, and the section switches over when plotClaimed
 * changes in the game state.
 */
import { useGame, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { regionName } from "../../i18n/content-names";
import { toldHere } from "../../i18n/told";
import { ENTRY_COVES } from "../../maps/regions";
import { HudButton } from "../../ui/HudButton";

/** The place in the sea on which one's island lies: given up when it is empty, then claimed anew. */
export function PlotSection() {
  const { t } = useI18n();
  const { you, encounter } = useGame();
  const pending = usePending();
  const send = useSend();
  // Releasing asks for a plot without structures: a single one left disables the button. During an
  // encounter the button isn't drawn at all.
  if (you.plotClaimed) {
    return (
      <section aria-label={t("build.plot", {}, "Land plot ownership")}>
        <h3>{t("build.plotClaimed", {}, "Claimed plot")}</h3>
        <p>{t("build.plotReleaseHelp", {}, "Clear the plot in person before releasing your claim.")}</p>
        {!encounter && (
          <HudButton
            pending={pending}
            disabled={you.structures.length > 0}
            onPress={() => send("PLOT_ABANDON", {})}
          >
            {t("build.plotRelease", {}, "Release empty plot")}
          </HudButton>
        )}
      </section>
    );
  }
  // Each cove sends its own coordinates as the target. The label sent along is built from the
  // region and cove names as the content has them, while the names on screen go through
  // translation, so the label doesn't depend on the player's language.
  return (
    <section aria-label={t("build.plot", {}, "Land plot ownership")}>
      <h3>{t("build.plotNone", {}, "No plot claimed")}</h3>
      <p>
        {t(
          "build.plotNoneHelp",
          {},
          "Your previous plot was released. Long-press any open coastline on the map (Claim plot here) or pick a regional entry cove below to claim your next plot before building.",
        )}
      </p>
      <ul className="hud-list">
        {ENTRY_COVES.map(({ id, regionName: region, coveName, x, y }) => (
          <li key={id}>
            <span>{toldHere(coveName)}</span>
            <HudButton
              pending={pending}
              onPress={() =>
                send("PLOT_CLAIM", { target_x: x, target_y: y, label: `${region} · ${coveName}` })
              }
            >
              {t("build.plotClaimIn", { region: regionName(t, id, region) }, "Claim in {{region}}")}
            </HudButton>
          </li>
        ))}
      </ul>
    </section>
  );
}

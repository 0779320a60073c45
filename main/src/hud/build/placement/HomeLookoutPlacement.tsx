/*
 * Shows the Home Lookout plan with its parts list and a single button that opens a shared project
 * for it. Nothing is placed directly here, and the button is disabled while the spot is refused or
 * the player already has an open project of this kind.
 */
import { useI18n } from "../../../i18n";
import { LookoutPartsList } from "../../../inventory/materials";
import { HudButton } from "../../../ui/HudButton";
import { PlacementFrame } from "./PlacementFrame";
import type { Placement } from "./usePlacement";

/** On the grounds of the player's house. */
export function HomeLookoutPlacement(placement: Placement) {
  const { t } = useI18n();
  const { refusal, pending, hasProject, openProject } = placement;
  // The title stands after the spread, so it wins over the one that usePlacement worked out.
  return (
    <PlacementFrame
      {...placement}
      help={t("build.lookoutHelp", {}, "Keep both approaches clear within your House grounds.")}
      title={t("build.homeLookout", {}, "Home Lookout")}
      spoken={{
        rotate: t("build.rotateLookout", {}, "Rotate Home Lookout"),
        cancel: t("build.cancelPlacement", {}, "Cancel placement"),
      }}
      confirm={
        <HudButton
          look="primary"
          pending={pending}
          disabled={refusal !== undefined || hasProject}
          onPress={() => openProject({ template_id: "HOME_LOOKOUT" })}
        >
          {t("build.openLookout", {}, "Open Home Lookout project")}
        </HudButton>
      }
    >
      <LookoutPartsList />
    </PlacementFrame>
  );
}

import { LookoutPartsList } from "../../../inventory/materials";
import { HudButton } from "../../../ui/HudButton";
import { PlacementFrame } from "./PlacementFrame";
import type { Placement } from "./usePlacement";

/** On the grounds of the player's house. */
export function HomeLookoutPlacement(placement: Placement) {
  const { refusal, pending, hasProject, openProject } = placement;
  return (
    <PlacementFrame
      {...placement}
      help={"Keep both approaches clear within your House grounds."}
      title="Home Lookout"
      spoken={{ rotate: "Rotate Home Lookout", cancel: "Cancel placement" }}
      confirm={
        <HudButton
          look="primary"
          pending={pending}
          disabled={refusal !== undefined || hasProject}
          onPress={() => openProject({ template_id: "HOME_LOOKOUT" })}
        >
          Open Home Lookout project
        </HudButton>
      }
    >
      <LookoutPartsList />
    </PlacementFrame>
  );
}

import { LookoutPartsList } from "../../../inventory/materials";
import { HudButton } from "../../../ui/HudButton";
import { Shelf } from "../../../ui/Shelf";
import type { Placement } from "./usePlacement";

/** On the grounds of the player's house. */
export function HomeLookoutPlacement(placement: Placement) {
  const { refusal, pending, hasProject, turn, drop, openProject } = placement;
  return (
    <Shelf
      corner
      label="Building placement"
      title="Home Lookout"
      actions={
        <>
          <HudButton icon="rotate" aria-label="Rotate Home Lookout" onPress={turn}>
            Rotate
          </HudButton>
          <HudButton aria-label="Cancel placement" onPress={drop}>
            Cancel
          </HudButton>
          <HudButton
            look="primary"
            pending={pending}
            disabled={refusal !== undefined || hasProject}
            onPress={() => openProject({ template_id: "HOME_LOOKOUT" })}
          >
            Open Home Lookout project
          </HudButton>
        </>
      }
    >
      <p role="status" className={refusal && "loss"}>
        {refusal ?? "Keep both approaches clear within your House grounds."}
      </p>
      <LookoutPartsList />
    </Shelf>
  );
}

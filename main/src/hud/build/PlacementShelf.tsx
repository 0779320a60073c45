/*
 * Lets a previewed plan be turned, confirmed or cancelled. The preview in the store is the single
 * source for its place and rotation: turning replaces it, cancelling sets it to null, and
 * confirming sends its values as a BUILD_PLACE command. Each change of preview or game state
 * checks the placement again, and a refusal both blocks confirming and replaces the hint.
 */
import { BUILDING_DISPLAY_NAMES } from "@brindova/content/build-menu";
import { useMemo } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useGame, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { buildingName } from "../../i18n/content-names";
import { placementRefusal, previewStructure } from "../../scene/buildings/placement";
import type { PlacementPreview } from "../../scene/sceneModel";
import { HudButton } from "../../ui/HudButton";
import { Shelf } from "../../ui/Shelf";
import { planName } from "./catalogue";

/** The plan that lies on the ground, to be turned, built or dropped. A tap on the land moves it. */
export function PlacementShelf({ preview }: { preview: PlacementPreview }) {
  const { t } = useI18n();
  const { store } = useShellServices();
  const game = useGame();
  const pending = usePending();
  const send = useSend();
  const { templateId, x, y, rotation, movingStructureId } = preview;
  // Undefined means the place is allowed; otherwise this is the text shown to the player. The
  // check gets the id of a structure being moved along with the preview.
  const refusal = useMemo(
    () => placementRefusal(game, previewStructure(preview), movingStructureId),
    [game, preview, movingStructureId],
  );
  // Quarter turns that wrap round: 270 + 90 = 360 becomes 0. A new preview object is stored
  // instead of changing the old one, which is what makes the memoized refusal run again.
  const turn = () =>
    store.set({ preview: { ...preview, rotation: ((rotation + 90) % 360) as typeof rotation } });
  // The world flag is sent only on open land; elsewhere the spread adds nothing, so the key is
  // absent rather than false.
  const confirm = () =>
    send("BUILD_PLACE", {
      ...{ island_id: game.you.homeId, template_id: templateId, cell_x: x, cell_y: y, rotation },
      ...(game.you.openWorld && { world: true as const }),
    });
  return (
    <Shelf
      corner
      label="Building placement"
      title={buildingName(t, templateId, BUILDING_DISPLAY_NAMES[templateId] ?? planName(templateId))}
      actions={
        <>
          <HudButton icon="rotate" onPress={turn}>
            Rotate
          </HudButton>
          <HudButton onPress={() => store.set({ preview: null })}>Cancel</HudButton>
          <HudButton look="primary" pending={pending} disabled={refusal !== undefined} onPress={confirm}>
            Confirm
          </HudButton>
        </>
      }
    >
      <p role="status" className={refusal && "loss"}>
        {refusal ?? "Choose a dry tile nearby to position this plan."}
      </p>
    </Shelf>
  );
}

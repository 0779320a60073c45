import { BUILDING_DISPLAY_NAMES } from "@brindova/content/build-menu";
import { useMemo } from "react";
import type { GameplayHudProps } from "../../harbour/shell/hudProps";
import { useI18n } from "../../i18n";
import { buildingName } from "../../i18n/content-names";
import { placementRefusal, previewStructure } from "../../scene/buildings/placement";
import { HudButton } from "../../ui/HudButton";
import type { GatedSend } from "../GameplayHUD";
import { planName } from "./catalogue";

interface PlacementShelfProps extends GameplayHudProps {
  preview: NonNullable<GameplayHudProps["preview"]>;
  send: GatedSend;
}

/** The plan that lies on the ground, to be turned, built or dropped. A tap on the land moves it. */
export function PlacementShelf({ game, preview, pending, onPreview, send }: PlacementShelfProps) {
  const { t } = useI18n();
  const { templateId, x, y, rotation, movingStructureId } = preview;
  const refusal = useMemo(
    () => placementRefusal(game, previewStructure(preview), movingStructureId),
    [game, preview, movingStructureId],
  );
  const island_id = game.you.homeId;
  const confirm = () =>
    send("BUILD_PLACE", {
      ...{ island_id, template_id: templateId, cell_x: x, cell_y: y, rotation },
      ...(game.you.openWorld && { world: true as const }),
    });
  return (
    <section className="game-context hud-corner" aria-label="Building placement">
      <h3>{buildingName(t, templateId, BUILDING_DISPLAY_NAMES[templateId] ?? planName(templateId))}</h3>
      <p role="status" className={refusal && "loss"}>
        {refusal ?? "Choose a dry tile nearby to position this plan."}
      </p>
      <div className="item-actions">
        <HudButton
          icon="rotate"
          onPress={() => onPreview({ ...preview, rotation: ((rotation + 90) % 360) as typeof rotation })}
        >
          Rotate
        </HudButton>
        <HudButton onPress={() => onPreview(null)}>Cancel</HudButton>
        <HudButton look="primary" pending={pending} disabled={refusal !== undefined} onPress={confirm}>
          Confirm
        </HudButton>
      </div>
    </section>
  );
}

import { PAVILION_COMPONENT_SLOTS } from "@brindova/content/pavilion";
import { PavilionFittingsPicker } from "../../../home/parts/PavilionFittingsPicker";
import type { PlacementPreview } from "../../../scene/sceneModel";
import { PickField, usePick } from "../../../ui/choices";
import { HudButton } from "../../../ui/HudButton";
import { cultivationTargets } from "../cultivation";
import { ChartHousePlacement } from "./ChartHousePlacement";
import { CommunityHallPlacement } from "./CommunityHallPlacement";
import { HomeLookoutPlacement } from "./HomeLookoutPlacement";
import { IslandTile } from "./IslandTile";
import { PlacementFrame } from "./PlacementFrame";
import { type Placement, usePlacement } from "./usePlacement";
import { WayboardPlacement } from "./WayboardPlacement";

const HELP = "Choose a dry tile nearby to position this plan.";

/** The plan that lies on the ground, to be turned, built or dropped. A tap on the land moves it. */
export function PlacementShelf({ preview }: { preview: PlacementPreview }) {
  const placement = usePlacement(preview);
  switch (preview.templateId) {
    case "CHART_HOUSE":
      return <ChartHousePlacement {...placement} />;
    case "COMMUNITY_HALL":
      return <CommunityHallPlacement {...placement} />;
    case "HOME_LOOKOUT":
      return <HomeLookoutPlacement {...placement} />;
    case "WAYBOARD":
      return <WayboardPlacement {...placement} />;
    case "PAVILION":
      return <PavilionPlacement {...placement} />;
    default:
      return <PlainPlacement key={preview.templateId} {...placement} />;
  }
}

function PlainPlacement(placement: Placement) {
  const { preview, you, refusal, pending, place } = placement;
  const grown = cultivationTargets(preview.templateId, you.cultivation);
  const [plant, choose] = usePick(grown ?? []);
  const isMissing = grown !== undefined && !plant;
  return (
    <PlacementFrame
      {...placement}
      help={HELP}
      confirm={
        <HudButton
          look="primary"
          pending={pending}
          disabled={refusal !== undefined || isMissing}
          onPress={() => place(plant && { cultivation_item_id: plant.id })}
        >
          Confirm
        </HudButton>
      }
    >
      {!you.openWorld && <IslandTile preview={preview} />}
      {preview.templateId === "GREENHOUSE" && <p>2 Frame + 1 Footing + 2 Lenspane · Free public station</p>}
      {grown && (
        <PickField
          label={preview.templateId === "GARDEN_BED" ? "Planter Bed + 2 Reedfiber" : "Owned flower"}
          options={grown.map(({ id, label }, index) => ({ id, label: `${label} ${index + 1}` }))}
          picked={plant?.id}
          pick={choose}
        />
      )}
    </PlacementFrame>
  );
}

function PavilionPlacement(placement: Placement) {
  const { you, refusal, pending, place } = placement;
  return (
    <PlacementFrame {...placement} help={HELP}>
      <PavilionFittingsPicker
        sockets={PAVILION_COMPONENT_SLOTS}
        parts={you.pavilionComponents}
        pending={pending}
        blocked={refusal}
        label="Fit and build Pavilion"
        onFit={(pavilion_components) => place({ pavilion_components })}
      />
    </PlacementFrame>
  );
}

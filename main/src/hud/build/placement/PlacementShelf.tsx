/*
 * Chooses the form for the plan on the ground by its template and gives it the shared state and
 * actions from usePlacement. Templates without a form of their own fall to PlainPlacement, which
 * also handles garden beds, flowers and the Greenhouse. PavilionPlacement hands no confirm button
 * to the frame and builds through the fittings picker instead.
 */
import { GREENHOUSE_COMPONENTS } from "@brindova/content/cultivation";
import { PAVILION_COMPONENT_SLOTS } from "@brindova/content/pavilion";
import { ComponentStockLine, stockFor } from "../../../home/parts/ComponentStockLine";
import { PavilionFittingsPicker } from "../../../home/parts/PavilionFittingsPicker";
import { useI18n } from "../../../i18n";
import { meetsRequirements } from "../../../inventory/materials";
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
      // The key remounts the form when the template changes, so a plant picked for a bed isn't
      // carried over to a flower. Moving or turning the same plan keeps the key and with it the
      // pick.
      return <PlainPlacement key={preview.templateId} {...placement} />;
  }
}

function PlainPlacement(placement: Placement) {
  const { t } = useI18n();
  const { preview, you, refusal, pending, place } = placement;
  const grown = cultivationTargets(preview.templateId, you.cultivation, t);
  // Hooks must run on each render, so a building without plants passes an empty list instead of
  // skipping the call.
  const [plant, choose] = usePick(grown ?? []);
  const isGreenhouse = preview.templateId === "GREENHOUSE";
  const stock = stockFor(you, GREENHOUSE_COMPONENTS);
  // A building that takes a plant can't be confirmed without one, and a Greenhouse needs its
  // components. For other templates this is false, and just the refusal disables the button.
  const isMissing =
    (grown !== undefined && !plant) || (isGreenhouse && !meetsRequirements(stock, GREENHOUSE_COMPONENTS));
  // Without a plant, place gets undefined and the command carries no cultivation_item_id. The
  // number after each option's label is its position in the whole list, not a count per kind: a
  // reed, a flower and another reed bed are numbered 1, 2 and 3.
  return (
    <PlacementFrame
      {...placement}
      help={t("build.placementHelp", {}, "Choose a dry tile nearby to position this plan.")}
      confirm={
        <HudButton
          look="primary"
          pending={pending}
          disabled={refusal !== undefined || isMissing}
          onPress={() => place(plant && { cultivation_item_id: plant.id })}
        >
          {t("common.confirm", {}, "Confirm")}
        </HudButton>
      }
    >
      {!you.openWorld && <IslandTile preview={preview} />}
      {isGreenhouse && (
        <>
          <p>{t("build.pavilionPrice", {}, "2 Frame + 1 Footing + 2 Lenspane · Free public station")}</p>
          <ComponentStockLine stock={stock} needs={GREENHOUSE_COMPONENTS} />
        </>
      )}
      {grown && (
        <PickField
          label={
            preview.templateId === "GARDEN_BED"
              ? t("build.planterBedPrice", {}, "Planter Bed + 2 Reedfiber")
              : t("build.ownedFlower", {}, "Owned flower")
          }
          options={grown.map(({ id, label }, index) => ({ id, label: `${label} ${index + 1}` }))}
          picked={plant?.id}
          pick={choose}
        />
      )}
    </PlacementFrame>
  );
}

function PavilionPlacement(placement: Placement) {
  const { t } = useI18n();
  const { you, refusal, pending, place } = placement;
  // The picker needs the refusal as blocked, because the action that builds is there and not in
  // the frame. The components it hands to onFit become part of the build command.
  return (
    <PlacementFrame
      {...placement}
      help={t("build.placementHelp", {}, "Choose a dry tile nearby to position this plan.")}
    >
      <PavilionFittingsPicker
        sockets={PAVILION_COMPONENT_SLOTS}
        parts={you.pavilionComponents}
        pending={pending}
        blocked={refusal}
        label={t("build.fitPavilion", {}, "Fit and build Pavilion")}
        onFit={(pavilion_components) => place({ pavilion_components })}
      />
    </PlacementFrame>
  );
}

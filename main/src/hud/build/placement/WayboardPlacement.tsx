/*
 * Sets out a new Wayboard from one straight Frame and a Shorestone, or moves one that already
 * stands. Which of the two applies depends on movingStructureId in the preview, and that decides
 * the help, the price, the button's text and the command sent.
 */
import { useI18n } from "../../../i18n";
import { straightFrameOptions } from "../../../inventory/crafting/joinery/plans";
import { materialTotals } from "../../../inventory/materials";
import { PickField, usePick } from "../../../ui/choices";
import { HudButton } from "../../../ui/HudButton";
import { ItemArt } from "../../../ui/ItemArt";
import { PlacementFrame } from "./PlacementFrame";
import type { Placement } from "./usePlacement";

/** A new signpost near the house, or one that is moved. */
export function WayboardPlacement(placement: Placement) {
  const { preview, you, refusal, pending, place, move } = placement;
  const { t } = useI18n();
  const frames = (you.pavilionComponents ?? []).filter(
    ({ item, variant }) => item === "FRAME" && variant === "straight",
  );
  // The picker below appears only for two or more frames, so with a single one this relies on
  // usePick to supply it unasked.
  const [frame, choose] = usePick(frames);
  const hasStone = materialTotals({ you }).Shorestone > 0;
  const { movingStructureId: moved } = preview;
  // A move needs no materials and is ready at once. A new board needs a frame and at least one
  // Shorestone: with a frame and 0 Shorestone this is false.
  const isReady = moved !== undefined || (frame !== undefined && hasStone);
  // One hint is shown at a time: a missing frame is named first, the stone only once a frame is
  // there.
  const help = moved
    ? t("build.moveWayboardHelp", {}, "Choose dry ground beside the Wayboard.")
    : !frame
      ? t("build.wayboardFrameHelp", {}, "Fit a Frame at the public Timber Workbench first.")
      : hasStone
        ? t("build.wayboardHelp", {}, "Choose a dry tile within ten tiles of your House.")
        : t("build.wayboardStoneHelp", {}, "Gather one Shorestone to anchor the board.");
  return (
    <PlacementFrame
      {...placement}
      help={help}
      label={t("build.wayboardPreview", {}, "Wayboard placement")}
      price={
        !moved && (
          <p className="wayboard-price">
            <ItemArt itemId="FRAME" size={28} /> {t("build.wayboardPrice", {}, "1 Frame + 1 Shorestone")}
          </p>
        )
      }
      confirm={
        <HudButton
          look="primary"
          pending={pending}
          disabled={refusal !== undefined || !isReady}
          onPress={() => (moved ? move(moved) : place({ wayboard_frame_id: frame?.id }))}
        >
          {moved ? t("build.moveWayboard", {}, "Move Wayboard") : t("build.fitWayboard", {}, "Fit Wayboard")}
        </HudButton>
      }
    >
      {!moved && frames.length > 1 && (
        <PickField
          label={t("build.chooseFrame", {}, "Choose a Frame")}
          options={straightFrameOptions(t, frames, you.joinery?.configuredFrames)}
          picked={frame?.id}
          pick={choose}
        />
      )}
    </PlacementFrame>
  );
}

/*
 * Lets the player set out a Community Hall plan, pick its size and labels, and open the shared
 * project for it. The choices stay in local state until the button hands them to openProject,
 * which adds the site. The distance to the board governs both the help text and the button, on top
 * of whatever refusal the placement already carries.
 */
import {
  HALL_LABEL_MAX,
  HALL_PRESET_LABEL_TEXTS,
  HALL_PRESET_LABELS,
  type HallPresetLabel,
} from "@brindova/content/community-hall";
import { fittingPlaceError, withinChartHouseReach } from "@brindova/rules/game/beside";
import { useState } from "react";
import { useI18n } from "../../../i18n";
import { told } from "../../../i18n/told";
import { ProjectArtwork } from "../../../projects/ProjectArtwork";
import { PickField } from "../../../ui/choices";
import { HudButton } from "../../../ui/HudButton";
import { PlacementFrame } from "./PlacementFrame";
import type { Placement } from "./usePlacement";

/** A hall for the neighbourhood is always built together, at the board before it. */
export function CommunityHallPlacement(placement: Placement) {
  const { preview, you, refusal, pending, hasProject, openProject } = placement;
  const { t, locale } = useI18n();
  // These choices are kept here and not in the preview, so moving or turning the plan leaves them
  // as they are while the shelf stays mounted.
  const [topic, setTopic] = useState<HallPresetLabel>("harbour-hall");
  const [name, setName] = useState("");
  const [plan, setPlan] = useState<"hall" | "expanded">("hall");
  const { worldLocation } = you;
  // A player without a worldLocation doesn't count as away: the help then speaks of facing the
  // board, and distance doesn't block the button.
  const isAway = worldLocation && !withinChartHouseReach(worldLocation, preview, "COMMUNITY_HALL");
  const help = isAway
    ? t("build.hallWalkHelp", {}, "Walk to the project board to open this plan.")
    : t("build.hallHelp", {}, "Face the project board toward a clear path.");
  // A hall is begun at its board: whoever is elsewhere has no components to fit.
  const mustWalk = isAway && refusal === fittingPlaceError(worldLocation, preview);
  const isExpanded = plan === "expanded";
  // Optional fields are spread in only when they hold something: the base plan sends no
  // include_expansion at all, and a name of blanks sends no label. A name typed as " Reed " goes
  // out as "Reed". The preset label is sent either way.
  const open = () =>
    openProject({
      template_id: "COMMUNITY_HALL",
      preset_label: topic,
      ...(isExpanded && { include_expansion: true }),
      ...(name.trim() && { label: name.trim() }),
    });
  // When distance is the objection, the frame gets no refusal and shows the walking help without
  // the loss styling. The button still tests the unfiltered refusal, so hiding the message doesn't
  // enable it.
  return (
    <PlacementFrame
      {...placement}
      refusal={mustWalk ? undefined : refusal}
      price={<ProjectArtwork piece="frame" />}
      help={help}
      confirm={
        <HudButton
          look="primary"
          aria-label={t("project.openHall", {}, "Open Hall project")}
          pending={pending}
          disabled={refusal !== undefined || isAway || hasProject}
          onPress={open}
        >
          {t("project.open", {}, "Open project")}
        </HudButton>
      }
    >
      <p>
        {isExpanded
          ? t("build.greatHallPrice", {}, "7 Frames + 5 Footings + 4 Reedbinding")
          : t("build.hallPrice", {}, "4 Frames + 3 Footings + 2 Reedbinding")}
        {" · "}
        {t("build.noHomeUnits", {}, "0 home infrastructure units")}
      </p>
      <PickField
        label={t("hall.presetLabel", {}, "Safe project label")}
        options={HALL_PRESET_LABELS.map((id) => ({ id, label: told(locale, HALL_PRESET_LABEL_TEXTS[id]) }))}
        picked={topic}
        pick={(id) => setTopic(id as HallPresetLabel)}
      />
      <div className="field">
        <input
          aria-label={t("hall.customLabel", {}, "Optional short board label")}
          placeholder={t("hall.labelPlaceholder", {}, "Optional label")}
          maxLength={HALL_LABEL_MAX}
          value={name}
          onChange={(event) => setName(event.target.value)}
        />
      </div>
      <PickField
        label={t("project.hallPlan", {}, "Community Hall plan")}
        options={[
          { id: "hall", label: t("project.hallPlanBase", {}, "Hall only") },
          { id: "expanded", label: t("project.hallPlanExpanded", {}, "Hall + expansion") },
        ]}
        picked={plan}
        pick={(id) => setPlan(id as typeof plan)}
      />
    </PlacementFrame>
  );
}

/*
 * Lists what the Creator Studio may restyle, one permitted target a row, under a subtitle that
 * takes its setup count and image limits from the content.
 */
import { OBSERVATORY_WORKLOADS } from "@brindova/content/expeditions/observatory";
import { STUDIO_LIMITS } from "@brindova/content/studio/limits";
import { STUDIO_PERMITTED_TARGETS } from "@brindova/content/studio/targets";
import { CardTable } from "../../ui/ContentTables";

/**
 * Replacing a plain string changes only the first underscore, which suits two-word categories such
 * as "cabin facade". The last column ignores its row and says the same for every target.
 */
export const StudioTargets = () => (
  <CardTable
    title="Creator Studio Cosmetic Targets & Observatory Routes"
    subtitle={`${OBSERVATORY_WORKLOADS.length} Observatory setups (1–16 players) · Studio max image: ${STUDIO_LIMITS.maxWidth}×${STUDIO_LIMITS.maxHeight}px`}
    rows={STUDIO_PERMITTED_TARGETS}
    columns={[
      ["Customisable Item", ({ label }) => <strong>{label}</strong>],
      ["Category", ({ category }) => category.replace("_", " ")],
      ["Editable Parts", ({ slotNames }) => slotNames.join(", ")],
      ["Fairness Guarantee", () => "Cosmetic only — zero paid gameplay power"],
    ]}
  />
);

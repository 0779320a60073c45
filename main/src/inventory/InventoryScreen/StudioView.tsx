import { lazy, Suspense } from "react";
import type { InventoryScreenProps } from "./props";

const VisualStudioTab = lazy(() => import("../../studio/VisualStudioTab"));

type StudioPlace = Pick<
  InventoryScreenProps,
  "characterName" | "craft" | "onlineMode" | "studioStationId" | "youId"
>;

/** Only who draws at a Drafting table of the shared world saves to the studio service. */
export function StudioView({ youId = "local-castaway", characterName = "Castaway", ...place }: StudioPlace) {
  const stationId = (place.onlineMode && isAtDraftingTable(place) && place.studioStationId) || undefined;
  return (
    <Suspense fallback={<p role="status">Loading Artisan Studio…</p>}>
      <VisualStudioTab
        key={`${youId} ${stationId ?? "local"}`}
        creatorId={youId}
        creatorName={characterName}
        stationId={stationId}
      />
    </Suspense>
  );
}

export function isAtDraftingTable({ craft }: Pick<StudioPlace, "craft">): boolean {
  return craft?.activeMachine === "MACHINE_DRAFTING";
}

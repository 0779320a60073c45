import { lazy, type ReactNode, Suspense } from "react";
import { PickField } from "../../ui/choices";
import type { InventoryScreenProps } from "./props";

const VisualStudioTab = lazy(() => import("../../studio/VisualStudioTab"));

export type StudioActivity = "patterns" | "scrolls" | "appearance";

const ACTIVITIES: readonly { id: StudioActivity; label: string }[] = [
  { id: "patterns", label: "Equipment patterns" },
  { id: "scrolls", label: "Copy a scroll" },
  { id: "appearance", label: "Appearance studio" },
];

type StudioPlace = Pick<
  InventoryScreenProps,
  "characterName" | "craft" | "onlineMode" | "studioStationId" | "youId"
>;

interface StudioViewProps extends StudioPlace {
  activity: StudioActivity;
  pickActivity(activity: StudioActivity): void;
  /** What is made at the Drafting table. */
  children: ReactNode;
}

/** At the Drafting table one also makes named pieces and copies scrolls; elsewhere one only draws. */
export function StudioView({ activity, pickActivity, children, ...place }: StudioViewProps) {
  if (!isAtDraftingTable(place)) return <Studio {...place} />;
  return (
    <>
      <div className="crafting">
        <PickField
          label="Activity"
          options={ACTIVITIES}
          picked={activity}
          pick={(id) => pickActivity(id as StudioActivity)}
        />
      </div>
      {activity === "appearance" ? <Studio {...place} /> : children}
    </>
  );
}

/** Only who draws at a Drafting table of the shared world saves to the studio service. */
function Studio({ youId = "local-castaway", characterName = "Castaway", ...place }: StudioPlace) {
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

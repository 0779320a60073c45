import { lazy, Suspense } from "react";
import { PickField } from "../../ui/choices";
import { CraftingTab } from "../crafting/CraftingTab";
import { type Goods, useGoods } from "../goods";

const VisualStudioTab = lazy(() => import("../../studio/VisualStudioTab"));

export type StudioActivity = "patterns" | "scrolls" | "appearance";

const ACTIVITIES: readonly { id: StudioActivity; label: string }[] = [
  { id: "patterns", label: "Equipment patterns" },
  { id: "scrolls", label: "Copy a scroll" },
  { id: "appearance", label: "Appearance studio" },
];

/** What one does at the Drafting table. */
export interface Drafting {
  activity: StudioActivity;
  pickActivity(activity: StudioActivity): void;
}

/** At the Drafting table one also makes named pieces and copies scrolls; elsewhere one only draws. */
export function StudioView({ activity, pickActivity }: Drafting) {
  const { craft } = useGoods();
  if (!craft || !isAtDraftingTable({ craft })) return <Studio />;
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
      {activity === "appearance" ? <Studio /> : <CraftingTab craft={craft} studioActivity={activity} />}
    </>
  );
}

/** Only who draws at a Drafting table of the shared world saves to the studio service. */
function Studio() {
  const goods = useGoods();
  const { youId = "local-castaway", characterName = "Castaway" } = goods;
  const stationId = (goods.onlineMode && isAtDraftingTable(goods) && goods.studioStationId) || undefined;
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

export function isAtDraftingTable({ craft }: Pick<Goods, "craft">): boolean {
  return craft?.activeMachine === "MACHINE_DRAFTING";
}

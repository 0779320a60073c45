/*
 * Decides what the studio tab shows. Away from a Drafting table that is the drawing studio alone;
 * at one, a picker leads to patterns, scrolls or the same studio. The activity is held by the
 * caller, which gets each pick through pickActivity and passes the new value back in.
 */
import { Suspense } from "react";
import { useI18n } from "../../i18n";
import { PickField } from "../../ui/choices";
import { lazy } from "../../ui/lazy";
import { CraftingTab } from "../crafting/CraftingTab";
import { type Goods, useGoods } from "../goods";

const VisualStudioTab = lazy(() => import("../../studio/VisualStudioTab"));

export type StudioActivity = "patterns" | "scrolls" | "appearance";

/** What one does at the Drafting table. */
export interface Drafting {
  activity: StudioActivity;
  pickActivity(activity: StudioActivity): void;
}

/** At the Drafting table one also makes named pieces and copies scrolls; elsewhere one only draws. */
export function StudioView({ activity, pickActivity }: Drafting) {
  const { craft } = useGoods();
  const { t } = useI18n();
  const activities: { id: StudioActivity; label: string }[] = [
    { id: "patterns", label: t("draft.patterns", {}, "Equipment patterns") },
    { id: "scrolls", label: t("draft.copy", {}, "Copy a scroll") },
    { id: "appearance", label: t("draft.appearance", {}, "Appearance studio") },
  ];
  // The test of craft alone is for the type checker: isAtDraftingTable does not narrow it, and
  // CraftingTab below needs it.
  if (!craft || !isAtDraftingTable({ craft })) return <Studio />;
  return (
    <>
      <div className="crafting">
        <PickField
          label={t("draft.activity", {}, "Activity")}
          options={activities}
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
  const { t } = useI18n();
  const { youId = "local-castaway", characterName = "Castaway" } = goods;
  // Whichever condition fails, the result is undefined and never false or an empty text. The key
  // below then reads "local", and a change of player or station mounts the studio afresh, without
  // the state of the one before.
  const stationId = (goods.onlineMode && isAtDraftingTable(goods) && goods.studioStationId) || undefined;
  return (
    <Suspense fallback={<p role="status">{t("draft.loading", {}, "Loading Artisan Studio…")}</p>}>
      <VisualStudioTab
        key={`${youId} ${stationId ?? "local"}`}
        creatorId={youId}
        creatorName={characterName}
        stationId={stationId}
      />
    </Suspense>
  );
}

/**
 * Without a craft this is false, as undefined equals no machine.
 */
export function isAtDraftingTable({ craft }: Pick<Goods, "craft">): boolean {
  return craft?.activeMachine === "MACHINE_DRAFTING";
}

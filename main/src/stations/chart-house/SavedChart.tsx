/*
 * Shows the stops of one saved chart and the actions that its state allows. Sharing, ending the
 * sharing and deleting are all sent as one kind of message that differs in its action, while
 * editing and signalling are handed back to the desk. What is offered depends on three things:
 * whether all stops are available, whether the tier can work with this kind, and whether anybody
 * reads the chart yet.
 */
import type { ChartHouseView, ChartPlan } from "@brindova/protocol/families/voyage";
import { useGame, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { chartStopLabel } from "../../maps/worldmap/charts";
import { crewmatesOf } from "../../scene/whereabouts";
import { useArmed } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { ChartShareList } from "./ChartShareList";
import { isWorkable, placeName } from "./drafts";

interface SavedChartProps {
  structureId: string;
  tier: number;
  plan: ChartPlan;
  known: ChartHouseView["known"];
  edit(): void;
  signal(): void;
}

/** The chosen chart, and what its author can do with it. */
export function SavedChart({ structureId, tier, plan, known, edit, signal }: SavedChartProps) {
  const { t } = useI18n();
  const members = crewmatesOf(useGame());
  const pending = usePending();
  const send = useSend();
  const [isDeleting, askToDelete] = useArmed();
  // Missing recipients count as none, so such a chart shows neither the signal nor the stop
  // button.
  const { id, revision, kind, available, stops, recipients = [] } = plan;
  // Every message names the revision on display, so it applies to the chart as the author saw it.
  const chart = { structure_id: structureId, plan_id: id, revision };
  // The list replaces the former readers, which is why an empty one ends the sharing.
  const share = (readers: string[]) =>
    send("CHART_HOUSE", { ...chart, action: "share", recipients: readers });
  // Goes through askToDelete, so the label can ask for confirmation first. It stays available for
  // a trail at tier 1, which can be neither edited nor shared.
  const remove = () => send("CHART_HOUSE", { ...chart, action: "delete" });
  const isShared = recipients.length > 0;
  return (
    <>
      {available ? (
        <ol>
          {stops.map((stop) => (
            <li key={stop.id}>
              {placeName(known, stop.id)} · {chartStopLabel(t, stop.label)}
            </li>
          ))}
        </ol>
      ) : (
        <p>{t("chart.brokenStop", {}, "A stop is unavailable. Edit the chart to replace it.")}</p>
      )}
      {available && isWorkable(plan, tier) && (
        <ChartShareList key={`${id} ${revision}`} plan={plan} members={members} share={share} />
      )}
      <div className="chart-actions">
        {isShared && available && kind === "route" && (
          <HudButton icon="signals" pending={pending} onPress={signal}>
            {t("chart.signalRoute", {}, "Signal route")}
          </HudButton>
        )}
        {isShared && (
          <HudButton pending={pending} onPress={() => share([])}>
            {t("chart.stopSharing", {}, "Stop sharing")}
          </HudButton>
        )}
        {isWorkable(plan, tier) && (
          // While it is saved, only its old version is known here, and what is based on that is refused.
          <HudButton pending={pending} onPress={edit}>
            {t("chart.editChart", {}, "Edit chart")}
          </HudButton>
        )}
        <HudButton look="danger" pending={pending} {...askToDelete(remove)}>
          {isDeleting
            ? t("chart.confirmDeletion", {}, "Confirm deletion")
            : t("chart.delete", {}, "Delete chart")}
        </HudButton>
      </div>
    </>
  );
}

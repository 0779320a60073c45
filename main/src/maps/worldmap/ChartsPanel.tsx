/*
 * Lets the player pick a chart, look at its stops on the map and follow it if it is a trail. Which
 * chart is selected and whether the panel is open belong to the caller; the data, the trail being
 * followed and the sending of commands come from the controls. Picking a chart reports its id
 * first and then moves the map to its first stop, if that is known. Following or stopping is only
 * requested here, and what is shown changes when the controls bring new data.
 */
import { useId } from "react";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { StatusLine } from "../../ui/StatusLine";
import {
  type ChartControls,
  type ChartHouseView,
  type ChartPlan,
  type ChartStop,
  chartStopLabel,
  findKnownChartStop,
} from "./charts";

interface ChartsPanelProps {
  isOpen: boolean;
  toggle(): void;
  /**
   * May be undefined, as may its data. The panel then has no plans, and the button to follow is
   * disabled.
   */
  controls: ChartControls | undefined;
  selected: ChartPlan | null;
  onSelect(planId: string): void;
  /** The map goes there. */
  onSpot(stop: { x: number; y: number }): void;
}

/** The player's charts: what is on them, and the trail that one follows. */
export function ChartsPanel({ isOpen, toggle, controls, selected, onSelect, onSpot }: ChartsPanelProps) {
  const { t } = useI18n();
  const data = controls?.data;
  const plans = data?.plans.filter(({ available }) => available) ?? [];
  // Closed and without plans, the button is not worth showing. An open panel stays, so that it can
  // say there are no charts and be closed again.
  if (!isOpen && plans.length === 0) return null;
  return (
    <>
      <HudButton expanded={isOpen} onPress={toggle}>
        {t("map.charts", {}, "Charts")}
      </HudButton>
      {isOpen && (
        <section className="map-popover" aria-label={t("map.atlasCharts", {}, "Atlas charts")}>
          {data && plans.length > 0 ? (
            <ChartPicker data={data} plans={plans} selected={selected} onSelect={onSelect} onSpot={onSpot} />
          ) : (
            <StatusLine>{t("map.noCharts", {}, "No charts are available.")}</StatusLine>
          )}
          {selected && <ChartDetails controls={controls} selected={selected} onSpot={onSpot} />}
        </section>
      )}
    </>
  );
}

interface ChartPickerProps extends Pick<ChartsPanelProps, "selected" | "onSelect" | "onSpot"> {
  data: ChartHouseView;
  plans: ChartHouseView["plans"];
}

function ChartPicker({ data, plans, selected, onSelect, onSpot }: ChartPickerProps) {
  const { t } = useI18n();
  const id = useId();
  // Undefined for a plan without stops. The option's text then leaves the name out, and choosing
  // the plan does not move the map.
  const firstStop = ({ stops }: (typeof plans)[number]) => stops[0] && findKnownChartStop(data, stops[0]);
  // An id that matches no plan is still passed to onSelect, which is how the selection can be
  // cleared, while the map stays where it is.
  const choose = (planId: string) => {
    onSelect(planId);
    const plan = plans.find((candidate) => candidate.id === planId);
    const stop = plan && firstStop(plan);
    if (stop) onSpot(stop);
  };
  return (
    <div className="field">
      <label htmlFor={id}>{t("map.charts", {}, "Charts")}</label>
      <select id={id} value={selected?.id ?? ""} onChange={(event) => choose(event.target.value)}>
        <option value="">{t("map.chooseChart", {}, "Choose a chart")}</option>
        {plans.map((plan) => (
          <option key={plan.id} value={plan.id}>
            {[
              plan.kind === "trail" ? t("map.trail", {}, "Trail") : t("map.route", {}, "Route"),
              firstStop(plan)?.name,
              plan.owned ? t("map.yourChart", {}, "Your chart") : plan.author,
            ]
              .filter(Boolean)
              .join(" · ")}
          </option>
        ))}
      </select>
    </div>
  );
}

function ChartDetails({
  controls,
  selected,
  onSpot,
}: Pick<ChartsPanelProps, "controls" | "onSpot"> & { selected: ChartPlan }) {
  const { t } = useI18n();
  const active = controls?.data?.active;
  // Compared by id, since the active trail and the selected plan are separate objects.
  const isActive = active?.id === selected.id;
  const stopText = ({ name, label }: ChartStop, index: number) => {
    // The active index counts positions in the list of stops. With an index of 1, the second stop
    // is marked as next, and only while this very plan is followed.
    const text = `${name} · ${chartStopLabel(t, label)}`;
    return isActive && active.index === index ? `${text} · ${t("map.nextStop", {}, "Next stop")}` : text;
  };
  const startText = selected.completed
    ? t("map.followAgain", {}, "Follow again")
    : t("map.followTrail", {}, "Follow trail");
  // One button does both. Following names the plan and the revision the player sees; stopping
  // needs neither. The button is disabled while a command is pending, so a second press can't send
  // another.
  const follow = () =>
    controls?.send(
      isActive ? { action: "stop" } : { action: "follow", plan_id: selected.id, revision: selected.revision },
    );
  return (
    <>
      <ol className="chart-stops">
        {selected.stops.map((stop, index) => (
          <li key={stop.id}>
            <HudButton look="quiet" onPress={() => onSpot(stop)}>
              {stopText(stop, index)}
            </HudButton>
          </li>
        ))}
      </ol>
      {selected.completed && (
        <StatusLine tone="good">{t("map.chartDone", {}, "Completed · Your private mark")}</StatusLine>
      )}
      {selected.kind === "trail" && (
        <HudButton look="primary" disabled={!controls || controls.pending} onPress={follow}>
          {isActive ? t("map.stopFollowing", {}, "Stop following") : startText}
        </HudButton>
      )}
    </>
  );
}

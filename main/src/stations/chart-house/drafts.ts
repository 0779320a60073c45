import { CHART_ROUTE_MAX_STOPS, CHART_TRAIL_MAX_STOPS } from "@brindova/content/game/hearts-charts";
import type { ChartHouseView, ChartPlan } from "@brindova/protocol/families/voyage";
import type { Translate } from "../../i18n";
import { inOrder } from "../../i18n/inOrder";
import { toldHere } from "../../i18n/told";

/** Charts as they are written, chosen and shared. */

export type ChartKind = ChartPlan["kind"];
export type ChartStop = ChartPlan["stops"][number];

export interface ChartDraft {
  kind: ChartKind;
  /** Both, when a saved chart is changed. */
  id?: string;
  revision?: number;
  stops: readonly ChartStop[];
}

type Places = ChartHouseView["known"];

export function placeName(known: Places, id: string): string | undefined {
  const place = known.find((one) => one.id === id);
  return place && toldHere(place.name);
}

/** What can still be put on a chart. Nothing once it is full. */
export function placesToAdd({ kind, stops }: ChartDraft, known: Places): Places | undefined {
  const most = kind === "trail" ? CHART_TRAIL_MAX_STOPS : CHART_ROUTE_MAX_STOPS;
  if (stops.length >= most) return undefined;
  return known.filter(({ id }) => !stops.some((stop) => stop.id === id));
}

export function planTitle(
  t: Translate,
  { kind, stops }: Pick<ChartPlan, "kind" | "stops">,
  known: Places,
): string {
  const names = inOrder(stops.flatMap(({ id }) => placeName(known, id) ?? []));
  const places = names || t("chart.unavailable", {}, "Unavailable");
  return kind === "trail"
    ? t("chart.trailOf", { places }, "Trail · {{places}}")
    : t("chart.routeOf", { places }, "Route · {{places}}");
}

/** With discovery lenses all charts can be worked with, without them only routes. */
export function isWorkable({ kind }: Pick<ChartPlan, "kind">, tier: number): boolean {
  return kind === "route" || tier >= 2;
}

import { WAYMARK_KIND_LABELS, type WaymarkKind } from "@brindova/content/game/hearts-charts";
import type { Point } from "@brindova/content/world-geography/units";
import type { CommandPayloads } from "@brindova/protocol/commands";
import type { GameState } from "@brindova/protocol/gameState";
import { useEffect, useState } from "react";
import type { Translate } from "../../i18n";
import { disc, type Pen } from "../cartography/shapes";
import { isInView, mapWorldToScreen, type WorldMapView } from "./view";

export type ChartHouseView = NonNullable<GameState["you"]["chartHouse"]>;

/** What the player's chart house knows, and the way to tell it something. */
export interface ChartControls {
  /** Nothing while the game is not connected. */
  data: ChartHouseView | undefined;
  /** A command is under way. */
  pending: boolean;
  send(payload: CommandPayloads["CHART_HOUSE"]): void;
}

export interface ChartStop extends Point {
  id: string;
  name: string;
  label: WaymarkKind;
}

type StoredPlan = ChartHouseView["plans"][number];

/** A chart with all its stops found. */
export interface ChartPlan extends Omit<StoredPlan, "stops"> {
  stops: ChartStop[];
}

export function findKnownChartStop(data: ChartHouseView, { id }: { id: string }) {
  return data.known.find((stop) => stop.id === id);
}

/** The chosen chart, or the one that is followed. One of whose stops is not known is none. */
export function selectChart(data: ChartHouseView | undefined, chosenId: string): ChartPlan | null {
  const id = chosenId || data?.active?.id;
  const plan = data?.plans.find((candidate) => candidate.available && candidate.id === id);
  if (!data || !plan) return null;
  const stops = plan.stops.flatMap((stop) => {
    const known = findKnownChartStop(data, stop);
    return known ? { ...known, label: stop.label } : [];
  });
  return stops.length === plan.stops.length ? { ...plan, stops } : null;
}

export function useChartSelection(data: ChartHouseView | undefined): {
  selected: ChartPlan | null;
  select(planId: string): void;
} {
  const [chosenId, select] = useState("");
  const selected = selectChart(data, chosenId);
  const isLost = chosenId !== "" && selected === null;
  useEffect(() => {
    if (isLost) select("");
  }, [isLost]);
  return { selected, select };
}

export function chartStopLabel(t: Translate, label: WaymarkKind): string {
  return t(`chart.label.${label}`, {}, WAYMARK_KIND_LABELS[label]);
}

export function drawChartStops(
  pen: Pen,
  view: WorldMapView,
  plan: ChartPlan,
  active: { id: string; index: number } | undefined,
): void {
  plan.stops.forEach((stop, index) => {
    const at = mapWorldToScreen(view, stop.x, stop.y);
    if (!isInView(view, at, 18)) return;
    const isNext = active?.id === plan.id && active.index === index;
    disc(pen, at.x, at.y, 10, { fill: "#17323d", stroke: isNext ? "#fff0ad" : "#7fddd1", width: 2 });
    pen.font = "bold 11px system-ui";
    pen.textAlign = "center";
    pen.textBaseline = "middle";
    pen.fillStyle = "#fff7e1";
    pen.fillText(String(index + 1), at.x, at.y + 0.5);
  });
}

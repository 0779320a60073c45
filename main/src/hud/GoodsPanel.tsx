/*
 * Picks the screen for a station's goods: the plain materials outside the open world, the bench of
 * a home project's jobs at a crafting station that has some, and otherwise the full inventory.
 */
import { useState } from "react";
import { useGame } from "../harbour/shell/world";
import { InventoryScreen } from "../inventory/InventoryScreen";
import { MaterialsPanel } from "../inventory/MaterialsPanel";
import type { HubTab } from "../inventory/tabs";
import { findStationProjectJobs } from "../projects/homeProjects";
import { JobBench } from "../projects/JobBench";
import type { PanelProps, Station } from "./panel";
import { useWorldGoods } from "./useWorldGoods";

/** The screen of goods with the shared world behind it. */
export default function GoodsPanel(props: PanelProps) {
  const { you } = useGame();
  const { station, close } = props;
  // Asked for again whenever the panel is opened anew.
  const [recipesAt, showRecipesAt] = useState<Station | null>(null);
  if (!you.openWorld) return <MaterialsPanel close={close} />;
  // The recipes were asked for at one station object, compared by identity. A new object brings
  // the job bench back, even for the same place.
  const work =
    station.tab === "craft" && recipesAt !== station
      ? findStationProjectJobs(you.homeProjects, station.structureId, station.machineId)
      : null;
  if (work) return <JobBench work={work} showRecipes={() => showRecipesAt(station)} close={close} />;
  return <GoodsScreen {...props} />;
}

/**
 * A component of its own, so that useWorldGoods runs only when this screen is drawn.
 */
function GoodsScreen({ station, close }: PanelProps) {
  const goods = useWorldGoods(station);
  return <InventoryScreen {...goods} activeTab={station.tab as HubTab} onClose={close} />;
}

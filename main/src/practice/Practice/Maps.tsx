import { TILE_SIZE } from "@brindova/content/world-geography/units";
import { lazy, useEffect, useState } from "react";
import { MiniMap } from "../../maps/minimap";
import type { QuestGuidance } from "../../maps/minimap/radar";
import type { ResourceFocusTarget } from "../../maps/resource-search/resolve";
import { OnDemand } from "../../ui/OnDemand";
import type { PracticeControl, PracticeSnapshot, PracticeWorldView } from "../types";

const WorldMapModal = lazy(async () => ({
  default: (await import("../../maps/worldmap")).WorldMapModal,
}));

const MazeMapModal = lazy(async () => ({
  default: (await import("../../maps/labyrinth-map")).MazeMapModal,
}));

/** What lies over the world, if one does. */
export type OpenMap = "world" | "maze" | null;

interface MapsProps {
  snapshot: PracticeSnapshot;
  control: PracticeControl;
  resourceSearch: ResourceFocusTarget | null;
  questGuidance: QuestGuidance | null;
  /** The world map opens at this cave. */
  focusCaveId?: string;
  showVitals: boolean;
  shown: OpenMap;
  show(map: OpenMap): void;
}

/** The map in the corner and the one that it opens. They follow the view by themselves: it changes with every step. */
export function Maps(props: MapsProps) {
  const { snapshot, control, resourceSearch, questGuidance, focusCaveId, showVitals, shown, show } = props;
  const [look, setLook] = useState<Pick<PracticeWorldView, "cameraYaw" | "playerHeading">>();
  useEffect(() => {
    control.onWorldView = ({ cameraYaw, playerHeading }) => {
      const isSame = (old: typeof look) =>
        old?.cameraYaw === cameraYaw && old?.playerHeading === playerHeading;
      setLook((old) => (isSame(old) ? old : { cameraYaw, playerHeading }));
    };
    return () => {
      control.onWorldView = undefined;
    };
  }, [control]);
  // Opened once, it stays and remembers its layers.
  const [hasWorldMap, keepWorldMap] = useState(false);
  if (shown === "world" && !hasWorldMap) keepWorldMap(true);
  const { structures, characterStats, bag, coastalEncounter, tunnelMaze } = snapshot;
  // Inside the house, the position counts from a corner of the room.
  const position = (snapshot.cabin && snapshot.homeLocation) || snapshot.position;
  const place = {
    playerX: position.x,
    playerY: position.y,
    ...look,
    structures: structures.map(({ x, y, templateId }) => ({
      x: (x + 0.5) * TILE_SIZE,
      y: (y + 0.5) * TILE_SIZE,
      templateId,
    })),
  };
  return (
    <>
      <MiniMap
        {...place}
        resourceSearch={resourceSearch}
        questGuidance={questGuidance}
        tunnelMaze={tunnelMaze}
        hidden={snapshot.cabin}
        showCoastalEncounter={coastalEncounter !== undefined}
        vitals={showVitals ? { stats: characterStats, vigorUntil: bag.vigorUntil } : undefined}
        onOpenWorldMap={() => show("world")}
        onOpenMazeMap={() => show("maze")}
      />
      {hasWorldMap && (
        <OnDemand close={shown === "world" ? () => show(null) : undefined}>
          <WorldMapModal
            {...place}
            focusCaveId={focusCaveId}
            questGuidance={questGuidance}
            open={shown === "world"}
            characterLevel={characterStats.level}
            onClose={() => show(null)}
          />
        </OnDemand>
      )}
      {tunnelMaze && shown === "maze" && (
        <OnDemand close={() => show(null)}>
          <MazeMapModal open tunnelMaze={tunnelMaze} onClose={() => show(null)} />
        </OnDemand>
      )}
    </>
  );
}

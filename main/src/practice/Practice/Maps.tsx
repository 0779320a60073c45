/*
 * Draws the map in the corner and the two large maps that open from it. Place, structures, quests
 * and vitals come in with the snapshot and the props, while the camera yaw and the player's
 * heading arrive through a callback set on `control` and are kept in state here. Which large map
 * is open is not held here: it is read from `screens.map`, and opening or closing goes back
 * through `show`.
 */
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import { useEffect, useState } from "react";
import { MiniMap } from "../../maps/minimap";
import type { QuestStepGuidance } from "../../maps/questStep";
import type { ResourceFocusTarget } from "../../maps/resource-search/resolve";
import { SearchNews } from "../../maps/resource-search/SearchNews";
import { lazy } from "../../ui/lazy";
import { OnDemand } from "../../ui/OnDemand";
import type { PracticeControl, PracticeSnapshot, PracticeWorldView } from "../types";
import type { Screens, Show } from "./screens";

/**
 * The module exports the modal by name, so it is handed on as `default`. The import runs only when
 * it is asked for, which keeps the large map out of the first load.
 */
const WorldMapModal = lazy(async () => ({
  default: (await import("../../maps/worldmap")).WorldMapModal,
}));

const MazeMapModal = lazy(async () => ({
  default: (await import("../../maps/labyrinth-map")).MazeMapModal,
}));

interface MapsProps {
  snapshot: PracticeSnapshot;
  control: PracticeControl;
  resourceSearch: ResourceFocusTarget | null;
  questGuidance: QuestStepGuidance | null;
  showVitals: boolean;
  screens: Screens;
  show: Show;
}

/** The map in the corner and the one that it opens. They follow the view by themselves: it changes with every step. */
export function Maps(props: MapsProps) {
  const { snapshot, control, resourceSearch, questGuidance, showVitals, screens, show } = props;
  const { map: shown, shownStory } = screens;
  const close = () => show({ map: null });
  const [look, setLook] = useState<Pick<PracticeWorldView, "cameraYaw" | "playerHeading">>();
  useEffect(() => {
    // `control` has a single slot for this callback, so a second `Maps` on the same control would
    // take it over. The cleanup empties the slot, and the scene then no longer sets state on a
    // component that is gone.
    control.onWorldView = ({ cameraYaw, playerHeading }) => {
      // Handing back the old object lets React skip the render. A fresh object with the same two
      // numbers would draw the maps again for nothing.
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
  // State set while rendering: React runs the component again at once, and the second pass finds
  // `hasWorldMap` true, which ends the loop.
  if (shown === "world" && !hasWorldMap) keepWorldMap(true);
  const { structures, characterStats, bag, coastalEncounter, tunnelMaze } = snapshot;
  // Inside the house, the position counts from a corner of the room.
  const position = (snapshot.cabin && snapshot.homeLocation) || snapshot.position;
  // Structures stand on whole tiles, but the maps count in world units, so each is moved to the
  // middle of its tile: tile 3 becomes 3.5 times `TILE_SIZE`. Until the first callback `look` is
  // undefined and its spread adds nothing.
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
  // The world map stays mounted while shut and only gets `open` false; the maze map is taken out
  // as soon as it is closed or the labyrinth is left.
  return (
    <>
      <SearchNews search={resourceSearch} />
      <MiniMap
        {...place}
        resourceSearch={resourceSearch}
        // In a cave it has the name of the cave.
        questGuidance={tunnelMaze ? null : questGuidance}
        tunnelMaze={tunnelMaze}
        hidden={snapshot.cabin}
        showCoastalEncounter={coastalEncounter !== undefined}
        vitals={showVitals ? { stats: characterStats, vigorUntil: bag.vigorUntil } : undefined}
        onOpenWorldMap={() => show({ tip: false, map: "world", shownStory: null })}
        onOpenMazeMap={() => show({ tip: false, map: "maze" })}
      />
      {hasWorldMap && (
        <OnDemand close={shown === "world" ? close : undefined}>
          <WorldMapModal
            {...place}
            focusCaveId={shownStory?.caveId}
            hasCircuits={false}
            questGuidance={shownStory ?? questGuidance}
            open={shown === "world"}
            characterLevel={characterStats.level}
            onClose={close}
          />
        </OnDemand>
      )}
      {tunnelMaze && shown === "maze" && (
        <OnDemand close={close}>
          <MazeMapModal open tunnelMaze={tunnelMaze} onClose={close} />
        </OnDemand>
      )}
    </>
  );
}

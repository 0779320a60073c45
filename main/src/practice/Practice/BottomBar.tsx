/*
 * Renders the bottom of the practice screen from two inputs: the snapshot decides which bars of
 * the game appear, the screens which building tools are open. No state is kept here. Presses leave
 * by act, as game actions told apart by kind, or by show, which is handed just the fields to
 * change. The palette and the placement bar work on one shared preview, so a choice in the first
 * opens or updates the second.
 */
import { MAZE_TARGETS } from "@brindova/rules/labyrinth/targets";
import { useI18n } from "../../i18n";
import { MazeBar } from "../../quests/combat/MazeBar";
import { CoastalCombatBar } from "../../quests/combat/SwatControls";
import type { Chalk } from "../../quests/combat/useChalk";
import { HudButton } from "../../ui/HudButton";
import type { PlacementPreview, PracticeAction, PracticeSnapshot } from "../types";
import { BuildPalette, PlacementBar } from "./BuildPalette";
import type { Screens, Show } from "./screens";

interface BottomBarProps {
  snapshot: PracticeSnapshot;
  screens: Screens;
  show: Show;
  act(action: PracticeAction): void;
  findItem(itemId: string): void;
  chalk: Chalk;
}

/** What the player does where they stand: building, fights, the labyrinth's tools; and the buttons that stay. */
export function BottomBar({ snapshot, screens, show, act, findItem, chalk }: BottomBarProps) {
  // While tunnelMaze or coastalEncounter is empty in the snapshot, its bar is absent; the coastal
  // one also gives way to an open palette.
  const { structures, tunnelMaze, coastalEncounter } = snapshot;
  const { preview, palette } = screens;
  // The preview's x and y go out as cell coordinates. Preview and palette then close together,
  // without waiting for an answer from act.
  const place = ({ templateId, x, y, rotation }: PlacementPreview) => {
    act({ kind: "place", templateId, cellX: x, cellY: y, rotation });
    show({ preview: null, palette: false });
  };
  return (
    <div className="practice-bottom">
      {preview && (
        <PlacementBar
          preview={preview}
          structures={structures}
          move={(moved) => show({ preview: moved })}
          place={place}
          cancel={() => show({ preview: null })}
        />
      )}
      {palette && (
        <BuildPalette
          snapshot={snapshot}
          preview={preview}
          choose={(chosen) => show({ preview: chosen })}
          findItem={(itemId) => {
            findItem(itemId);
            // A preview already chosen stays open here; closing by the Build button drops it.
            show({ palette: false });
          }}
        />
      )}
      {tunnelMaze && (
        <MazeBar
          maze={tunnelMaze}
          now={Date.now()}
          chalk={chalk}
          swat={() => act({ kind: "mazeSwat", critterId: "nearest" })}
          mark={(symbol) => act({ kind: "mazeChalk", symbol })}
          distract={() => act({ kind: "mazeDistract" })}
          leave={() => act({ kind: "mazeLeave" })}
          climbStairs={() => act({ kind: "mazeInteract", targetId: MAZE_TARGETS.exit })}
        />
      )}
      {coastalEncounter && !palette && (
        <CoastalCombatBar
          view={coastalEncounter}
          now={Date.now()}
          pending={false}
          onSwat={() => coastalEncounter.creature && act({ kind: "coastalSwat" })}
        />
      )}
      <Dock snapshot={snapshot} isBuilding={palette} show={show} />
    </div>
  );
}

interface DockProps extends Pick<BottomBarProps, "snapshot" | "show"> {
  isBuilding: boolean;
}

/**
 * The Build button goes away in a cabin or the tunnel maze; the bag stays. Opening the palette
 * leaves a preview alone, while closing it or opening the bag drops both.
 */
function Dock({ snapshot, isBuilding, show }: DockProps) {
  const { t } = useI18n();
  // With 12 used of 40, the title shows 12/40 and the button's tally 12.
  const { cabin, tunnelMaze, carryUsed, carryCapacity } = snapshot;
  return (
    <div className="practice-dock" role="toolbar" aria-label={t("practice.actions", {}, "Coast actions")}>
      {!cabin && !tunnelMaze && (
        <HudButton
          icon="build"
          title={t("hud.build", {}, "Build")}
          aria-label={isBuilding ? t("practice.closeBuild", {}, "Close build") : t("hud.build", {}, "Build")}
          expanded={isBuilding}
          onPress={() => show(isBuilding ? { palette: false, preview: null } : { palette: true })}
        >
          {t("hud.build", {}, "Build")}
        </HudButton>
      )}
      <HudButton
        icon="bag"
        title={t(
          "practice.inventory",
          { load: `${carryUsed}/${carryCapacity}` },
          "Inventory & Stats (I) · {{load}}",
        )}
        aria-label={t(
          "practice.openInventory",
          { used: carryUsed, capacity: carryCapacity },
          "Open inventory (I) · Pack {{used}} of {{capacity}}",
        )}
        aria-haspopup="dialog"
        tally={carryUsed}
        onPress={() => show({ hub: "inventory", palette: false, preview: null })}
      />
    </div>
  );
}

/*
 * Renders the map button: a canvas in its frame, a label, and the bars when there are vitals. The
 * props serve twice, as the content that the painter draws after the render and as the source of
 * the texts. Terrain comes from a hook that follows the player's position and is switched off
 * while the map is hidden or a labyrinth is charted, since neither shows it.
 */
import type { Point } from "@brindova/content/world-geography/units";
import { type KeyboardEvent, useId, useLayoutEffect, useRef } from "react";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { bearingLetter } from "../compass";
import { type QuestStepGuidance, questBearing, questDistance } from "../questStep";
import type { ResourceFocusTarget } from "../resource-search/resolve";
import { MINIMAP_SIZE } from "./grid";
import type { ChartedMaze } from "./labyrinthChart";
import { MinimapVitalsRail } from "./MinimapVitalsRail";
import { type MinimapContent, paintMinimap } from "./paintMinimap";
import { minimapTexts } from "./texts";
import { useMinimapTerrain } from "./useMinimapTerrain";
import type { MinimapVitals } from "./vitals";
import "./minimap.css";

/**
 * Narrows two fields of the painter's content to richer types, so the same props object can still
 * go to paintMinimap as it is.
 */
export interface MiniMapProps extends MinimapContent {
  resourceSearch?: ResourceFocusTarget | null;
  questGuidance?: QuestStepGuidance | null;
  tunnelMaze?: (ChartedMaze & { entranceName: string }) | null;
  ashore?: Readonly<Point>;
  vitals?: MinimapVitals | null;
  hidden?: boolean;
  onOpenWorldMap(): void;
  onOpenMazeMap?(): void;
}

/** The small map in a corner of the screen, north up, with how the player is. A press opens the large one. */
export function MiniMap(props: MiniMapProps) {
  const { playerX, playerY, questGuidance, tunnelMaze, vitals, hidden = false } = props;
  const { t, locale } = useI18n();
  const canvas = useRef<HTMLCanvasElement>(null);
  const descriptionId = useId();
  // The hooks stand before the early return below, because React needs the same hooks on each
  // render, hidden or not.
  const terrain = useMinimapTerrain(playerX, playerY, !hidden && !tunnelMaze);
  // Every render brings news of the world, so every render paints.
  useLayoutEffect(() => {
    // A hidden map has no canvas in the page, so the ref is null and nothing is painted.
    const pen = canvas.current && preparePen(canvas.current);
    if (pen) paintMinimap(pen, terrain, props);
  });
  if (hidden) return null;
  const { name, tooltip, label, word } = minimapTexts(props, t);
  // Null when there is no direction to show. The written hint steps in once distance, bearing and
  // nearness are all missing.
  const bearing = questBearing({ x: playerX, y: playerY }, questGuidance);
  const tiles = questGuidance && questDistance({ x: playerX, y: playerY }, questGuidance);
  const distance = tiles && t("nav.tilesAway", { tiles }, "{{tiles}} tiles away");
  const isSearching = props.resourceSearch && !questGuidance && !tunnelMaze;
  return (
    <button
      type="button"
      className={tunnelMaze ? "minimap-button minimap-button--labyrinth" : "minimap-button"}
      data-hud-activation=""
      data-resource-search={isSearching ? "active" : undefined}
      // Voice control needs the words that are on the screen.
      aria-label={`${[label, word && `· ${word}`, distance].filter(Boolean).join(" ")}. ${name}`}
      aria-describedby={vitals ? descriptionId : undefined}
      title={tooltip}
      onKeyDown={keepActivation}
      onClick={() => (tunnelMaze && props.onOpenMazeMap ? props.onOpenMazeMap() : props.onOpenWorldMap())}
    >
      <span className="minimap-frame">
        <canvas ref={canvas} />
        {(["N", "E", "S", "W"] as const).map((point) => (
          <span
            key={point}
            className="minimap-cardinal"
            data-point={point}
            data-text={bearingLetter(t, point)}
            aria-hidden="true"
          />
        ))}
        {bearing !== null && <span className="minimap-bearing" style={{ rotate: `${bearing}rad` }} />}
        {questGuidance?.near && <span className="minimap-near" />}
      </span>
      <span className="minimap-label">
        {label}
        {word && <span className="minimap-word"> · {word}</span>}
      </span>{" "}
      {distance && <span className="minimap-hint minimap-distance">{distance}</span>}
      {questGuidance && !distance && bearing === null && !questGuidance.near && (
        <span className="minimap-hint">{told(locale, questGuidance.hint)}</span>
      )}
      {vitals && <MinimapVitalsRail {...vitals} descriptionId={descriptionId} />}
    </button>
  );
}

/** A pen in the map's own pixels, on as many of the screen's as the map covers. */
function preparePen(canvas: HTMLCanvasElement): CanvasRenderingContext2D | null {
  const density = Math.min(3, window.devicePixelRatio || 1);
  // A canvas 120 CSS pixels wide at density 2 gets a side of 240, and the scale below becomes 2.5.
  // One without a width falls back to 96 and a scale of 1.
  const side = Math.max(MINIMAP_SIZE, Math.round(canvas.clientWidth * density));
  // Setting the size clears a canvas and resets its state, so it is done on a change of side
  // alone.
  if (canvas.width !== side) {
    canvas.width = side;
    canvas.height = side;
  }
  const pen = canvas.getContext("2d");
  // Replaces the old transform, where scale() would multiply it again on each paint.
  pen?.setTransform(side / MINIMAP_SIZE, 0, 0, side / MINIMAP_SIZE, 0, 0);
  return pen;
}

/** Space and Enter press the button, and do nothing in the world behind it. */
function keepActivation(event: KeyboardEvent): void {
  // The default action is left alone, as the click of the button comes from it.
  if (event.key === " " || event.key === "Enter") event.stopPropagation();
}

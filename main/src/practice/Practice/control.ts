/*
 * Carries the page's wishes to the scene through one `control` object. It is changed in place,
 * never replaced, so a write causes no render by itself. `wishesFor` writes when the player asks
 * for something, and the hooks write in effects, after React has committed a render.
 */
import type { Point } from "@brindova/content/world-geography/units";
import { useEffect, useMemo } from "react";
import { type ResourceFocusTarget, resolveResourceFocus } from "../../maps/resource-search/resolve";
import type { PlacementPreview, PracticeAction, PracticeControl, PracticeSnapshot } from "../types";
import type { PracticePreferences } from "./preferences";

/** What the page tells the sample's scene. */

type Look = Pick<PracticePreferences, "characterId" | "appearance" | "reduced">;

/**
 * Takes the look only as it is at the start; later changes come through `useControl`.
 */
export function createControl({ characterId, appearance, reduced }: Look): PracticeControl {
  return {
    direction: { x: 0, y: 0 },
    interact: false,
    specialization: "Shipwright",
    characterId,
    appearance,
    reducedMotion: reduced,
    preview: null,
    onAction: null,
    actionQueue: [],
    paused: false,
  };
}

/** What the player asks of the world, beside moving. */
export function wishesFor(control: PracticeControl) {
  return {
    act(action: PracticeAction) {
      // One slot: a second action before the first is taken replaces it. Use `queue` where none
      // may be lost.
      control.onAction = action;
    },
    /** Everything asked for is done, in order. */
    queue(action: PracticeAction) {
      // Builds a new list instead of pushing, so a list already picked up does not change under
      // its reader.
      control.actionQueue = [...(control.actionQueue ?? []), action];
    },
    /** Turns the view, in a direction of the world. */
    gaze(direction: Point) {
      control.lookTowards = direction;
    },
  };
}

export function useControl(
  control: PracticeControl,
  { characterId, appearance, reduced }: PracticePreferences,
  preview: PlacementPreview | null,
  paused: boolean,
): void {
  useEffect(() => {
    Object.assign(control, { characterId, appearance, reducedMotion: reduced, preview });
  }, [control, characterId, appearance, reduced, preview]);
  // A pause also drops the direction and the interaction, or a key held while a screen opens would
  // still count afterwards. Ending the pause only clears the flag.
  useEffect(() => {
    control.paused = paused;
    if (!paused) return;
    control.direction = { x: 0, y: 0 };
    control.interact = false;
  }, [control, paused]);
}

/** Lets the world point at the nearest source of what the player is looking for. */
export function useResourceFocus(
  control: PracticeControl,
  snapshot: PracticeSnapshot,
  focusId: string | null,
): ResourceFocusTarget | null {
  const { cabin, tunnelMaze, resourceCandidates, position, characterStats } = snapshot;
  const isIndoors = cabin || tunnelMaze !== undefined;
  const { level } = characterStats;
  // Indoors and in labyrinths there is no target at all. Without candidates the search gets an
  // empty list.
  const target = useMemo(() => {
    if (isIndoors) return null;
    const player = { x: position.x, y: position.y, level, hasCircuits: false };
    return resolveResourceFocus(focusId, resourceCandidates ?? [], player);
  }, [focusId, isIndoors, resourceCandidates, position, level]);
  // Turns `null` into undefined, so the control knows one value for no source. The effect depends
  // on this id, not on the target, and stays quiet while the nearest source is the same.
  const nodeId = target?.nearbyNodeId ?? undefined;
  useEffect(() => {
    control.resourceFocusId = nodeId;
  }, [control, nodeId]);
  return target;
}

/*
 * Works out from a control's id where its model stands and where to aim at it. Controls of the
 * hall take a row of the table by the beginning of their id, and switches and levers then shift
 * the aim with the state of their bay. Tide and stone controls take a height by the part after the
 * colon instead. The helpers that read ids are shared with the commands and the frame, so the form
 * of an id matters beyond this code.
 */
import type { ObservatoryLayout } from "@brindova/content/expeditions/observatory";
import {
  stoneLaneOf,
  tideChannelOf,
  tideLiftHeightAt,
} from "@brindova/content/expeditions/observatory-controls";
import type { Point } from "@brindova/content/world-geography/units";
import type { ControlPose } from "../frameTypes";
import type { BayState, LeverState, ObservatoryEncounter } from "../renderState";

/** Where the renderer puts the model of a control, and where one aims to touch it. */

type PoseRow = readonly [rootY: number, modelScale: number, pickY: number, pickZ: number];

/** By how the control's id begins. */
// biome-ignore format: a row a line
const POSES: readonly (readonly [start: string, pose: PoseRow])[] = [
  ["switch-",    [1.12, 2.8,  1.407,  0]],
  ["lever-",     [1.12, 1.8,  1.9075, 0]],
  ["ratchet-",   [1.12, 1.8,  1.75,   0]],
  ["coupling-",  [0.52, 0.8,  1.1,    0]],
  ["brace-",     [0.52, 0.9,  1.15,   0]],
  ["relay-",     [0.55, 2.2,  1.5,    0]],
  ["repair-",    [0.48, 0.92, 0.98,   0]],
  ["bypass-",    [0.55, 1.1,  1.1,    0.55]],
  ["release-",   [0.55, 1.1,  1.1,    0.55]],
  ["socket-",    [0.55, 1.1,  1.1,    0.55]],
  ["instrument", [0.55, 1.1,  1.1,    0.55]],
];
/**
 * For ids that begin like none of the rows.
 */
const FLOOR_POSE: PoseRow = [0.05, 1, 0.7, 0];

export function controlModelPlacement(id: string): ControlPose {
  const [, pose] = POSES.find(([start]) => id.startsWith(start)) ?? ["", FLOOR_POSE];
  const [rootY, modelScale, pickY, pickZ] = pose;
  return { rootY, modelScale, pickY, pickZ };
}

/**
 * Depth and arms are in the model's own units and must be multiplied by its scale.
 */
const PRESSED_DEPTH = 0.04;
const PULLED_RAD = -0.58;
const LEVER_ARM = 0.3375;
const RATCHET_ARM = 0.25;

/** A pressed switch is lower, and a pulled lever's handle is elsewhere. */
export function controlPose(
  id: string,
  encounter: ObservatoryEncounter,
  layout: ObservatoryLayout,
): ControlPose {
  const pose = controlModelPlacement(id);
  const { modelScale, rootY } = pose;
  // "switch-0-2" gives the kind "switch", bay 0 and number 2.
  const [kind, bay, number] = id.split("-");
  if (kind === "switch") {
    const order = encounter.bays[Number(bay)]?.order ?? 0;
    // The order counts the presses so far, so the last one is at order - 1. At order 0 nothing has
    // been pressed.
    const isPressedLast = order > 0 && layout.sequences[Number(bay)]?.[order - 1] === Number(number);
    return isPressedLast ? { ...pose, pickY: pose.pickY - PRESSED_DEPTH * modelScale } : pose;
  }
  if (kind !== "lever" && kind !== "ratchet") return pose;
  const lever = leverOf(encounter, id);
  const tilt = lever && (lever.operated || lever.holdAt > 0) ? PULLED_RAD : 0;
  const arm = modelScale * (kind === "lever" ? LEVER_ARM : RATCHET_ARM);
  // An upright lever gives 1.12 + 0.18 + 0.6075 = 1.9075, the same as its row. Pulled, the aim
  // drops to about 1.81 and moves to about -0.33 in z.
  const pickY = rootY + modelScale * 0.1 + arm * Math.cos(tilt);
  return { ...pose, pickY, pickZ: arm * Math.sin(tilt) };
}

/** The bay that a control belongs to, or the dome's lift. */
export function leverOf(
  { bays, finale }: Pick<ObservatoryEncounter, "bays" | "finale">,
  targetId: string,
): BayState | LeverState | undefined {
  // The number after the first dash is the bay. An id without one gives undefined, not an error.
  return targetId.endsWith("-final") ? finale : bays[Number(targetId.split("-")[1])];
}

/** "tide-lift:valve-0" and "tide-lift:valve-1" are one control. */
export function controlKey(id: string): string {
  // Takes off the "tide-" in front and a closing "-0" or "-1"; ids with neither stay as they are.
  return id.replace(/^tide-/, "").replace(/-[01]$/, "");
}

const TIDE_PICK_HEIGHTS: ReadonlyMap<string, number> = new Map([
  ["valve", 1.15],
  ["regulator", 1.12],
  ["brace", 0.85],
  ["crank", 0.92],
  ["board", 0.62],
  ["return", 0.62],
]);

export function tideFlowControlPose(id: string, point: Point): ControlPose {
  const rootY = tideLiftHeightAt(point);
  // "tide-lift:valve-1" becomes "lift:valve" and then "valve", which is 1.15 above the ground
  // there. Unlisted parts get 0.75.
  const height = TIDE_PICK_HEIGHTS.get(partOf(controlKey(id))) ?? 0.75;
  return { rootY, modelScale: 1, pickY: rootY + height, pickZ: 0 };
}

const STONE_SUPPORT_PICK_HEIGHTS: ReadonlyMap<string, number> = new Map([
  ["console", 1.2],
  ["brace", 0.88],
  ["winch", 0.95],
  ["pin", 0.65],
  ["socket", 0.78],
  ["seat", 0.9],
  ["lock", 0.9],
]);

export function stoneSupportControlPose(id: string): ControlPose {
  return { rootY: 0, modelScale: 1, pickY: STONE_SUPPORT_PICK_HEIGHTS.get(partOf(id)) ?? 0.8, pickZ: 0 };
}

/**
 * Without a colon indexOf gives -1, so the slice starts at 0 and the whole id comes back.
 */
function partOf(id: string): string {
  return id.slice(id.indexOf(":") + 1);
}

export const isTideControl = (id: string) => tideChannelOf(id) !== undefined;
export const isStoneControl = (id: string) => stoneLaneOf(id) !== undefined;

/*
 * Projects people and points of the world onto the screen. For people, headSpots first chooses one
 * way of placing heads, by the space the state is in, and actorAnchors runs each wanted actor
 * through it and then through the camera. worldPointsOnScreen serves points of the open world
 * instead and keeps those out of view, marked by inView. Both work in metres of the scene until
 * the projection.
 */
import { tideLiftHeightAt } from "@brindova/content/expeditions/observatory-controls";
import { onTurnedBoat } from "@brindova/content/expeditions/passage";
import { perchHeightM } from "@brindova/content/scenery/great-trees";
import { type Point, UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import type { Spot } from "../frameTypes";
import { OBSERVATORY_ORIGIN, toObservatoryLocal } from "../observatory/space";
import type { ActorRenderRecord } from "../renderState";
import { seatPositions } from "../sceneFrame/actors";
import { HOUSE_FLOOR_M, MAZE_FLOOR_M, toHouseMetres, toMazeMetres } from "../sceneFrame/spaces";
import { toLocalMetres } from "../windowCoords";
import type { PickContext } from "./context";
import { cameraOffsets, projectPoint, toScreen } from "./projection";

/** Where things of the world are on the screen, for what the page draws beside them. */

export interface ActorAnchor extends Point {
  depth: number;
  isSelf: boolean;
  inWing: boolean;
  visible: boolean;
}

export interface ProjectedWorldPoint extends Point {
  depth: number;
  /** Metres to the right and upwards, as the camera sees it. */
  rx: number;
  ux: number;
  inView: boolean;
}

export type ViewContext = Pick<PickContext, "state" | "pose" | "origin" | "heightAt">;

/** Above their heads, by so many metres. */
export function actorAnchors(
  context: ViewContext,
  ids: Iterable<string>,
  width: number,
  height: number,
  headOffset: number,
): Map<string, ActorAnchor> {
  const { state, pose } = context;
  const wanted = new Set(ids);
  const anchors = new Map<string, ActorAnchor>();
  // Chosen once before the loop, so that seats and the like are not worked out again for each
  // actor.
  const spotOf = headSpots(context, headOffset);
  for (const actor of state.actors) {
    // A missing inCabin counts as outdoors; only actors on the same side of the door as the view
    // get an anchor.
    if (!wanted.has(actor.id) || Boolean(actor.inCabin) !== state.inCabin) continue;
    const point = projectPoint(spotOf(actor), pose, width, height);
    if (!point) continue;
    const { x, y } = point;
    // Actors off the screen stay in the map with visible false. On 800 by 600, x may run from -120
    // to 920 and y from -60 to 700, so labels do not vanish right at the border.
    anchors.set(actor.id, {
      ...point,
      isSelf: Boolean(actor.isSelf) || actor.id === state.selfId,
      inWing: Boolean(actor.inWing),
      visible: x >= -120 && x <= width + 120 && y >= -60 && y <= height + 100,
    });
  }
  return anchors;
}

function headSpots(context: ViewContext, offset: number): (actor: ActorRenderRecord) => Spot {
  const { state, pose } = context;
  const { passage, observatory, tunnelMaze } = state;
  if (passage) {
    const seatOf = seatPositions(state, passage.seatIds);
    // The camera's world point, turned into metres, serves as the boat's place; a pose without a
    // bow counts as not turned.
    const boat = { x: state.cameraWX / UNITS_PER_METRE, z: state.cameraWY / UNITS_PER_METRE };
    return (actor) => {
      const seat = onTurnedBoat(seatOf(actor), boat, pose.bow ?? 0);
      return { ...seat, y: seat.y + offset };
    };
  }
  if (observatory) {
    const hasLift = Boolean(observatory.encounter.tideFlow);
    return (actor) => {
      // Without a tideFlow nobody is lifted. An offset of 2 then puts the head at 150 + 0.05 + 2 =
      // 152.05.
      const lift = hasLift ? tideLiftHeightAt(actor) : 0;
      const { x, z } = toObservatoryLocal(actor.x, actor.y);
      return { x, y: OBSERVATORY_ORIGIN.height + 0.05 + offset + lift, z };
    };
  }
  if (tunnelMaze) {
    return ({ x, y }) => ({ ...toMazeMetres(x, y, tunnelMaze), y: MAZE_FLOOR_M + 0.05 + offset });
  }
  return state.inCabin
    ? (actor) => houseHead(actor, offset)
    : (actor) => outdoorSpot(context, actor, offset + perchHeightM(actor));
}

/** People who lie or sit do it on the furniture. */
export function houseHead({ x, y, pose, resting }: ActorRenderRecord, offset: number): Spot {
  // Lying goes before sitting, and both ignore the actor's own x and y. With an offset of 2 the
  // heights above the floor are 2.08 lying, 1.70 sitting and 2.05 standing.
  if (pose === "lie" || resting) return { x: -3.65, y: HOUSE_FLOOR_M + 0.84 + 0.62 * offset, z: -3.48 };
  if (pose === "sit") return { x: 3.2, y: HOUSE_FLOOR_M + 0.85 * offset, z: -0.55 };
  return { ...toHouseMetres(x, y), y: HOUSE_FLOOR_M + 0.05 + offset };
}

/** Nobody stands lower than a swimmer. */
function outdoorSpot({ origin, heightAt }: ViewContext, { x, y }: Point, aboveM: number): Spot {
  const [east, south] = toLocalMetres(x, y, origin);
  const ground = heightAt(x, y);
  // Ground below zero is replaced by 0.28, however deep it is: -3 with 2 m above gives 2.28.
  return { x: east, y: (ground < 0 ? 0.28 : ground) + aboveM, z: south };
}

/** Also for points behind the camera, which come out mirrored: arrows point at them. */
export function worldPointsOnScreen(
  context: ViewContext,
  points: readonly (Point & { id: string })[],
  width: number,
  height: number,
): Map<string, ProjectedWorldPoint> {
  // Keyed by id, so of two points with the same id the later one wins.
  return new Map(
    points.map((point) => {
      const offsets = cameraOffsets(outdoorSpot(context, point, 1.4), context.pose);
      const { depth, right, up } = offsets;
      // The depth goes in without its sign and at least 0.05, so a point in the camera's plane
      // does not divide by zero. A depth of -10 is drawn as if at 10, and only inView tells the
      // two apart.
      const { x, y } = toScreen(offsets, Math.max(Math.abs(depth), 0.05), context.pose, width, height);
      // Margins differ by side: on 800 by 600, x must lie in 24 to 776 and y in 56 to 524.
      const isInside = x >= 24 && x <= width - 24 && y >= 56 && y <= height - 76;
      return [point.id, { x, y, depth, rx: right, ux: up, inView: depth > 0.05 && isInside }];
    }),
  );
}

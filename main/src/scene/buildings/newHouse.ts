import type { Point } from "@brindova/content/world-geography/units";
import { structureDoor } from "@brindova/rules/game/collision";
import { wrappedOffset } from "@brindova/rules/game/reach";
import type { WorldStructure } from "@brindova/rules/game/structures";
import type { FollowCamera } from "../../engine3d/followCamera";
import { aheadOf, bearingOn, isPlayerHidden, outlookOn } from "./outlook";

/** If its builder cannot be seen beside it, a new House is shown for so long. */
const SHOW_MS = 5000;

/** The House that the player builds, and the view of it once it stands. */
export interface HouseShow {
  /** The id of the House that is still being built. */
  unfinishedHouse?: string;
  /** As long as the House hides its builder. Then the view goes back to where it came from. */
  houseShown?: { until: number; gazeYaw: number | undefined; yawBefore: number };
}

type Camera = Pick<FollowCamera, "yaw" | "gazeYaw" | "gaze">;

interface Sight {
  /** All that the player has built. */
  built: readonly WorldStructure[];
  /** Where the player stands. */
  own: Readonly<Point>;
  structures: readonly WorldStructure[];
  /** In milliseconds. */
  now: number;
}

/** Turns the view to the door of the player's House as soon as it stands. Call it with every frame. */
export function showNewHouse(camera: Camera, show: HouseShow, sight: Sight): void {
  const houses = sight.built.filter(({ templateId }) => templateId === "CABIN");
  const house = houses.find(({ id, complete }) => id === show.unfinishedHouse && complete !== false);
  show.unfinishedHouse = houses.find(({ complete }) => complete === false)?.id;
  if (house) turnToDoor(camera, show, house, sight);
  else turnBack(camera, show, sight.now);
}

function turnToDoor(
  camera: Camera,
  show: HouseShow,
  house: WorldStructure,
  { own, structures, now }: Sight,
): void {
  const others = structures.filter(({ id }) => id !== house.id);
  const outlook = { ...outlookOn(own, house, others), door: wrappedOffset(own, structureDoor(house).door) };
  const yawBefore = camera.yaw;
  const yaw = bearingOn(outlook, yawBefore);
  if (yaw === yawBefore) return;
  camera.gaze(aheadOf(yaw), false);
  if (isPlayerHidden(outlook, yaw))
    show.houseShown = { until: now + SHOW_MS, gazeYaw: camera.gazeYaw, yawBefore };
}

/** Whoever has walked on or turned the view meanwhile keeps theirs. */
function turnBack(camera: Camera, show: HouseShow, now: number): void {
  const { houseShown } = show;
  if (!houseShown || now < houseShown.until) return;
  show.houseShown = undefined;
  if (camera.gazeYaw === houseShown.gazeYaw) camera.gaze(aheadOf(houseShown.yawBefore), false);
}

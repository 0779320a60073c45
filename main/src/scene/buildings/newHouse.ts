import { type Point, pointDistance } from "@brindova/content/world-geography/units";
import { structureDoor } from "@brindova/rules/game/collision";
import { wrappedOffset } from "@brindova/rules/game/reach";
import type { WorldStructure } from "@brindova/rules/game/structures";
import { siteCenter } from "@brindova/rules/play/sites";
import type { FollowCamera } from "../../engine3d/followCamera";
import { aheadOf, bearingOn, isPlayerHidden, outlookOn } from "./outlook";

/** A new House is shown for so long. */
const SHOW_MS = 12_000;
/** If its builder cannot be seen beside it. */
const HIDING_MS = 5000;

/** So near to its middle one stands at a House, in world units. */
const AT_HOUSE = 128;

/** The House that the player builds, and the view of it once it stands. */
export interface HouseShow {
  /** The id of the House that is still being built. */
  unfinishedHouse?: string;
  /** The new House that is in the middle of the view, until its builder walks or turns the view. */
  houseShown?: { id: string; until: number; gazeYaw: number | undefined; yawBefore?: number };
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

/**
 * Turns the view to the door of the player's House as soon as it stands, if they stand beside it. Call it with every
 * frame.
 */
export function showNewHouse(camera: Camera, show: HouseShow, sight: Sight): void {
  const houses = sight.built.filter(({ templateId }) => templateId === "CABIN");
  const house = houses.find(({ id, complete }) => id === show.unfinishedHouse && complete !== false);
  show.unfinishedHouse = houses.find(({ complete }) => complete === false)?.id;
  if (house && pointDistance(sight.own, siteCenter(house)) <= AT_HOUSE)
    turnToDoor(camera, show, house, sight);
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
  camera.gaze(aheadOf(yaw), false);
  const { gazeYaw } = camera;
  show.houseShown = isPlayerHidden(outlook, yaw)
    ? { id: house.id, until: now + HIDING_MS, gazeYaw, yawBefore }
    : { id: house.id, until: now + SHOW_MS, gazeYaw };
}

/** Whoever has walked on or turned the view meanwhile keeps theirs. */
function turnBack(camera: Camera, show: HouseShow, now: number): void {
  const { houseShown } = show;
  if (!houseShown) return;
  const { gazeYaw, yawBefore, until } = houseShown;
  const isLeftAlone = camera.gazeYaw === gazeYaw;
  if (isLeftAlone && now < until) return;
  show.houseShown = undefined;
  if (isLeftAlone && yawBefore !== undefined) camera.gaze(aheadOf(yawBefore), false);
}

import { type Point, pointDistance, worldOffset } from "@brindova/content/world-geography/units";
import { structureDoor } from "@brindova/rules/game/collision";
import type { WorldStructure } from "@brindova/rules/game/structures";
import { siteCenter } from "@brindova/rules/play/sites";
import type { FollowCamera } from "../../engine3d/followCamera";
import { aheadOf } from "./outlook";
import { bestBearing, isAllSeen, type Surroundings, sceneryBoxes } from "./sight";

/** How near to its middle one stands at a House, in world units. */
const AT_HOUSE = 128;
/** How far off somebody is who has walked on, in world units. */
const STEP = 8;
/** How far before the door is the place that is to be seen, clear of the eaves. */
const BEFORE_DOOR = 16;

/** The House that the player builds, and the view of it once it stands. */
export interface HouseShow {
  /** The id of the House that is still being built. */
  unfinishedHouse?: string;
  /**
   * The new House that is in the middle of the view, until its builder walks or turns the view. It never slides away by
   * itself: just then they may be about to press its door.
   */
  houseShown?: { id: string; from: Point; gazeYaw: number | undefined };
}

type Camera = Pick<FollowCamera, "yaw" | "gazeYaw" | "gaze">;

interface Sight extends Surroundings {
  /** All that the player has built. */
  built: readonly WorldStructure[];
}

/**
 * Turns the view to the door of the player's House as soon as it stands, if they stand beside it and are seen there too.
 * Call it with every frame.
 */
export function showNewHouse(camera: Camera, show: HouseShow, sight: Sight): void {
  const houses = sight.built.filter(({ templateId }) => templateId === "CABIN");
  const house = houses.find(({ id, complete }) => id === show.unfinishedHouse && complete !== false);
  show.unfinishedHouse = houses.find(({ complete }) => complete === false)?.id;
  if (house && pointDistance(sight.own, siteCenter(house)) <= AT_HOUSE)
    turnToDoor(camera, show, house, sight);
  else endShow(camera, show, sight.own);
}

function turnToDoor(camera: Camera, show: HouseShow, house: WorldStructure, sight: Sight): void {
  const { door, outward } = structureDoor(house);
  const threshold = { x: door.x + BEFORE_DOOR * outward.x, y: door.y + BEFORE_DOOR * outward.y };
  const marks = [{ ...worldOffset(sight.own, threshold), rise: 20 }];
  const bearingIn = (around: Surroundings) => {
    const bearing = bestBearing(around, camera.yaw, marks);
    return isAllSeen(around, bearing, marks) ? bearing : undefined;
  };
  // In a wood a tree stands in every way. One sees more past it than of what lies behind one.
  const yaw = bearingIn({ ...sight, scenery: sceneryBoxes(sight) }) ?? bearingIn(sight);
  if (yaw === undefined) return;
  camera.gaze(aheadOf(yaw), false);
  show.houseShown = { id: house.id, from: { ...sight.own }, gazeYaw: camera.gazeYaw };
}

function endShow(camera: Camera, show: HouseShow, own: Readonly<Point>): void {
  const { houseShown } = show;
  if (!houseShown) return;
  const hasWalked = pointDistance(own, houseShown.from) > STEP;
  if (hasWalked || camera.gazeYaw !== houseShown.gazeYaw) show.houseShown = undefined;
}

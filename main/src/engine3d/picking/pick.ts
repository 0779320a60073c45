import { sceneSpaceOf } from "../sceneFrame/spaces";
import { toLocalMetres } from "../windowCoords";
import type { PickContext, PickResult, Pointer } from "./context";
import { pickAtEyeLevel } from "./eyeLevel";
import { pickInHouse } from "./house";
import { pickBreaker } from "./landmarks";
import { pickToManage } from "./manage";
import { pickInMaze } from "./maze";
import { pickInObservatory } from "./observatory";
import { pickOutdoors } from "./openWorld";
import { pickInPassage } from "./passage";
import { rayThrough } from "./projection";

/** What lies under a point of the page. A long press on a building manages it, and looks past the encounter. */
export function pickAt(
  context: PickContext,
  clientX: number,
  clientY: number,
  managing = false,
): PickResult | undefined {
  const { state, pose, rectangle } = context;
  const ray = rayThrough(clientX, clientY, pose, rectangle);
  if (!ray) return undefined;
  const breaker = managing ? undefined : pickBreaker(context, clientX, clientY);
  if (pose.firstPerson && !state.preview) return pickAtEyeLevel(context, ray, clientX, clientY, breaker);
  if (breaker) {
    const { depth: _, ...pick } = breaker;
    return pick;
  }
  const pointer: Pointer = { clientX, clientY, ray, reach: reachOf(context) };
  if (state.passage) return pickInPassage(context, state.passage, pointer);
  if (state.observatory) return pickInObservatory(context, state.observatory, pointer);
  if (state.tunnelMaze) return pickInMaze(context, state.tunnelMaze, pointer);
  if (state.inCabin) return pickInHouse(context, pointer);
  return managing ? pickToManage(context, pointer) : pickOutdoors(context, pointer);
}

/** Whether somebody who looks at it can do something with it. */
export function isAimed(pick: PickResult): boolean {
  const { nodeId, lootId, structureId, seaCaveId, worldTarget, hostileId, breakerControl } = pick;
  const thing = nodeId ?? lootId ?? structureId ?? seaCaveId ?? worldTarget ?? hostileId ?? breakerControl;
  return pick.eyeLevel === true && thing !== undefined;
}

/** Four times as far as the ground under the camera's point, in metres. */
function reachOf({ state, pose, origin, groundY }: PickContext): number {
  const [x, z] = toLocalMetres(state.cameraWX, state.cameraWY, origin);
  const ground = sceneSpaceOf(state) === "house" ? { x: 0, y: 50, z: 0 } : { x, y: groundY, z };
  return Math.max(2000, 4 * Math.hypot(pose.px - ground.x, pose.py - ground.y, pose.pz - ground.z));
}

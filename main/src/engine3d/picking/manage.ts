import { isPathTemplate } from "@brindova/content/game/templates";
import { pickTopPlaneTarget } from "../windowCoords";
import { at, type PickContext, type PickResult, type Pointer, spotAbove, worldPointOf } from "./context";
import { heightUnder } from "./eyeLevel";
import { pointOnRay } from "./projection";
import { distanceToLevel, groundHit } from "./rays";
import { firstSeen } from "./seen";

/**
 * What a long press holds, to manage it: a building that one sees there, a path, or the ground itself. Whoever holds the
 * ground behind a roof or between posts wants to walk there.
 */
export function pickToManage(context: PickContext, { ray, reach }: Pointer): PickResult | undefined {
  const { structures } = context.state;
  const groundDistance = groundHit(ray, reach, (x, z) => heightUnder(context, x, z));
  const seen = firstSeen(context, ray, groundDistance ?? reach);
  if (seen) {
    const structure = structures.find(({ id }) => seen.volume.id.includes(id));
    return structure
      ? { ...at(structure), structureId: structure.id }
      : at(worldPointOf(context, pointOnRay(ray, seen.distance)));
  }
  const paths = structures.filter(({ templateId }) => isPathTemplate(templateId));
  const pathReach = (groundDistance ?? reach - 1) + 1;
  const path = pickTopPlaneTarget(ray, paths, (tile) => spotAbove(context, tile, 0.06), 1, pathReach);
  if (path) return { ...at(path), structureId: path.id };
  const distance = groundDistance ?? distanceToLevel(ray, context.groundY, reach);
  return distance === undefined ? undefined : at(worldPointOf(context, pointOnRay(ray, distance)));
}

import { isPathTemplate } from "@brindova/content/game/templates";
import { pickTopPlaneTarget } from "../windowCoords";
import { at, type PickContext, type PickResult, spotAbove, worldPointOf } from "./context";
import { heightUnder } from "./eyeLevel";
import { pointOnRay } from "./projection";
import { groundHit, planeDistance } from "./rays";
import type { Pointer } from "./rooms";
import { firstSeen } from "./seen";

/** What a long press holds, to manage it: a building that one sees there, a path, or the ground itself. */
export function pickToManage(context: PickContext, { ray, reach }: Pointer): PickResult | undefined {
  const { structures } = context.state;
  const groundDistance = groundHit(ray, reach, (x, z) => heightUnder(context, x, z));
  const seen = firstSeen(context, ray, groundDistance ?? reach);
  if (seen) {
    const structure = structures.find(({ id }) => seen.volume.id.includes(id));
    if (structure) return { ...at(structure), structureId: structure.id };
    return at(worldPointOf(context, pointOnRay(ray, seen.distance)));
  }
  const paths = structures.filter(({ templateId }) => isPathTemplate(templateId));
  const pathReach = (groundDistance ?? reach - 1) + 1;
  const path = pickTopPlaneTarget(ray, paths, (tile) => spotAbove(context, tile, 0.06), 1, pathReach);
  if (path) return { ...at(path), structureId: path.id };
  const distance = groundDistance ?? planeDistance(ray, context.groundY, reach);
  return distance === undefined ? undefined : at(worldPointOf(context, pointOnRay(ray, distance)));
}

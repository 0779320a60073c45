import { isPathTemplate } from "@brindova/content/game/templates";
import type { StructureRenderRecord } from "../renderState";
import { type Bounds, type PickRay, pickTopPlaneTarget, rayBoxDistance } from "../windowCoords";
import { at, type PickContext, type PickResult, type Pointer, spotAbove, worldPointOf } from "./context";
import { heightUnder } from "./eyeLevel";
import { pointOnRay } from "./projection";
import { distanceToLevel, groundHit } from "./rays";

/** What a long press holds, to manage it: a building with all that is between its parts, a path, or the ground itself. */
export function pickToManage(context: PickContext, { ray, reach }: Pointer): PickResult | undefined {
  const groundDistance = groundHit(ray, reach, (x, z) => heightUnder(context, x, z));
  const structure = heldBuilding(context, ray, groundDistance ?? reach);
  if (structure) return { ...at(structure), structureId: structure.id };
  const paths = context.state.structures.filter(({ templateId }) => isPathTemplate(templateId));
  const pathReach = (groundDistance ?? reach - 1) + 1;
  const path = pickTopPlaneTarget(ray, paths, (tile) => spotAbove(context, tile, 0.06), 1, pathReach);
  if (path) return { ...at(path), structureId: path.id };
  const distance = groundDistance ?? distanceToLevel(ray, context.groundY, reach);
  return distance === undefined ? undefined : at(worldPointOf(context, pointOnRay(ray, distance)));
}

/** The first building whose whole block the ray meets, unless a tree or a rock stands before it. */
function heldBuilding({ geometry, state }: PickContext, ray: PickRay, reach: number) {
  if (!geometry || state.preview) return undefined;
  const byId = new Map(state.structures.map((structure) => [structure.id, structure]));
  const blocks = new Map<StructureRenderRecord, Bounds>();
  let nearest = reach;
  for (const { kind, id, bounds, fadeNearEye = 0, isLight } of geometry.volumes) {
    if (isLight) continue;
    const structure = byId.get(id) ?? byId.get(id.split(":")[1] ?? "");
    if (structure) blocks.set(structure, around(blocks.get(structure) ?? bounds, bounds));
    const distance = kind === "blocker" ? rayBoxDistance(ray, bounds, nearest) : null;
    if (distance !== null && distance > fadeNearEye) nearest = distance;
  }
  let held: StructureRenderRecord | undefined;
  for (const [structure, bounds] of blocks) {
    const distance = rayBoxDistance(ray, bounds, nearest);
    if (distance === null) continue;
    nearest = distance;
    held = structure;
  }
  return held;
}

function around(a: Bounds, b: Bounds): Bounds {
  const [low, high] = [Math.min, Math.max];
  return [
    low(a[0], b[0]),
    low(a[1], b[1]),
    low(a[2], b[2]),
    high(a[3], b[3]),
    high(a[4], b[4]),
    high(a[5], b[5]),
  ];
}

import { type ResourceNode, resourceNodesAround } from "@brindova/content/resource-nodes";
import { isBuiltOver } from "@brindova/rules/game/builtOver";
import { finishGather, startGather } from "@brindova/rules/play/gathering";
import { resourceNodeState } from "@brindova/rules/play/regrowth";
import { settle } from "./actions/apply";
import { checkStarterPouchMilestone } from "./ground";
import { distanceTo, NEARBY } from "./nearby";
import { playerOf, report } from "./pack";
import { isOutdoors, type PracticeState } from "./state";

/** The trees, rocks, reeds and glass around the player, and taking something from them. */

const CELL = 256;

/** Rebuilds the list when the player has gone some way, taken something or built on it. */
export function refreshSalvageNodes(scene: PracticeState): void {
  const { structures } = scene;
  const { x, y } = scene.position;
  const key = [Math.floor(x / CELL), Math.floor(y / CELL), scene.gatherCount, structures.length].join();
  if (key === scene.lastChunkKey) return;
  scene.lastChunkKey = key;
  scene.salvageNodes = resourceNodesAround(x, y, 3).filter((node) => !isBuiltOver(structures, node));
}

export function isHarvestable({ resourceNodeRecords }: PracticeState, node: ResourceNode, wallMs: number) {
  return resourceNodeState(node, resourceNodeRecords.get(node.id), wallMs).harvestable;
}

export function nearestSalvage(scene: PracticeState, wallMs = Date.now()): ResourceNode | null {
  if (!isOutdoors(scene)) return null;
  const near = scene.salvageNodes
    .map((node) => ({ node, distance: distanceTo(scene, node) }))
    .filter(({ node, distance }) => distance <= NEARBY && isHarvestable(scene, node, wallMs));
  const nearest = near.reduce<(typeof near)[number] | null>(
    (best, entry) => (best && best.distance <= entry.distance ? best : entry),
    null,
  );
  return nearest?.node ?? null;
}

export function gatherSalvage(scene: PracticeState, node: ResourceNode, now: number): void {
  if (scene.activeGather?.id === node.id) return;
  const started = startGather(playerOf(scene), node, scene.resourceNodeRecords.get(node.id), Date.now());
  if (!settle(scene, started, now)) return;
  const endsAt = now + started.durationMs;
  scene.activeGather = { id: node.id, label: started.label, node, startedAt: now, endsAt };
  scene.interactionUntil = endsAt;
}

export function completeGather(scene: PracticeState, now: number): void {
  const { activeGather, resourceNodeRecords } = scene;
  if (!activeGather) return;
  scene.activeGather = null;
  const { node } = activeGather;
  const gathered = finishGather(playerOf(scene), node, resourceNodeRecords.get(node.id), Date.now());
  if (!settle(scene, gathered, now)) return;
  const { record } = gathered.harvested;
  if (record) resourceNodeRecords.set(node.id, record);
  else resourceNodeRecords.delete(node.id);
  scene.gatherCount++;
  checkStarterPouchMilestone(scene, now);
  refreshSalvageNodes(scene);
  report(scene);
}

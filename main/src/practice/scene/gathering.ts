/*
 * Keeps the list of resource nodes near the player and runs a gather from start to finish. The
 * list is rebuilt only when its key changes, and nearestSalvage picks from it the closest node
 * that can be harvested now. Starting a gather stores it with an end time in the state; completing
 * it asks the rules for the yield, updates the node's record and refreshes the list. Node records
 * are judged by wall time, while the running gather is timed by the `now` passed in.
 */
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
export function refreshSalvageNodes(state: PracticeState): void {
  const { structures } = state;
  const { x, y } = state.position;
  // Cells are 256 units wide, so a player at (300, 100) is in cell 1,0 and can walk to x 511
  // without a rebuild. The gather count and the number of structures force one within the same
  // cell.
  const key = [Math.floor(x / CELL), Math.floor(y / CELL), state.gatherCount, structures.length].join();
  if (key === state.lastChunkKey) return;
  state.lastChunkKey = key;
  state.salvageNodes = resourceNodesAround(x, y, 3).filter((node) => !isBuiltOver(structures, node));
}

/**
 * A node without a record passes undefined to the rules.
 */
function isHarvestable({ resourceNodeRecords }: PracticeState, node: ResourceNode, wallMs: number) {
  return resourceNodeState(node, resourceNodeRecords.get(node.id), wallMs).harvestable;
}

/**
 * Answers null indoors, and also when no node is both near enough and harvestable.
 */
export function nearestSalvage(state: PracticeState, wallMs = Date.now()): ResourceNode | null {
  if (!isOutdoors(state)) return null;
  const near = state.salvageNodes
    .map((node) => ({ node, distance: distanceTo(state, node) }))
    .filter(({ node, distance }) => distance <= NEARBY && isHarvestable(state, node, wallMs));
  // On equal distances the earlier node stays. The null start value lets an empty list through,
  // where reduce would otherwise throw.
  const nearest = near.reduce<(typeof near)[number] | null>(
    (best, entry) => (best && best.distance <= entry.distance ? best : entry),
    null,
  );
  return nearest?.node ?? null;
}

export function gatherSalvage(state: PracticeState, node: ResourceNode, now: number): void {
  // Asking again for the node already being gathered does not restart its timer. Another node
  // replaces the current gather if its start settles.
  if (state.activeGather?.id === node.id) return;
  const started = startGather(playerOf(state), node, state.resourceNodeRecords.get(node.id), Date.now());
  if (!settle(state, started, now)) return;
  // Cleared only after the start has settled, so a refused gather does not interrupt building.
  state.activeBuildId = null;
  // Counted in frame time: a start at 5000 with a duration of 1200 ends at 6200.
  const endsAt = now + started.durationMs;
  state.activeGather = { id: node.id, label: started.label, node, startedAt: now, endsAt };
  state.interactionUntil = endsAt;
}

/**
 * Does not look at `endsAt`; the caller decides when the time is up.
 */
export function completeGather(state: PracticeState, now: number): void {
  const { activeGather, resourceNodeRecords } = state;
  if (!activeGather) return;
  // Cleared before the outcome is known, so a finish that does not settle still ends the gather
  // and is not tried again.
  state.activeGather = null;
  const { node } = activeGather;
  const gathered = finishGather(playerOf(state), node, resourceNodeRecords.get(node.id), Date.now());
  if (!settle(state, gathered, now)) return;
  const { record } = gathered.harvested;
  // No record in the result means the old one must go, so that later lookups find none.
  if (record) resourceNodeRecords.set(node.id, record);
  else resourceNodeRecords.delete(node.id);
  // Raised before the two calls below because both depend on it: the milestone counts it, and it
  // changes the list key so that the refresh really rebuilds.
  state.gatherCount++;
  checkStarterPouchMilestone(state, now);
  refreshSalvageNodes(state);
  report(state);
}

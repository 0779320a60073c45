import { type Point, pointDistance, TILE_SIZE } from "@brindova/content/world-geography/units";
import { sampleTerrain } from "@brindova/content/world-terrain/sampler";
import { turnedFootprint } from "@brindova/rules/game/structures";
import type { PlacementPreview } from "../sceneModel";
import { doorstepOf } from "./doorways";

/** The lie of the land where something is to be built. */

type Turn = PlacementPreview["rotation"];

const TURNS = [0, 90, 180, 270] as const;
/** On ground that rises no more than this, in metres, a building neither stands on stilts nor in the hill. */
const LEVEL_M = 1.2;

const heightAt = (x: number, y: number): number => sampleTerrain(x, y).heightM;

export function isLevel(plan: PlacementPreview): boolean {
  const heights = heightsUnder(plan);
  return Math.max(...heights) - Math.min(...heights) <= LEVEL_M;
}

/** At the corners and in the middle. */
function heightsUnder(plan: PlacementPreview): number[] {
  const { width, height } = turnedFootprint(plan);
  const at = (across: number, down: number) =>
    heightAt((plan.x + across * width) * TILE_SIZE, (plan.y + down * height) * TILE_SIZE);
  return [at(0, 0), at(1, 0), at(0.5, 0.5), at(0, 1), at(1, 1)];
}

/** What a metre of hill before a door counts for, against world units of the way to it. */
const PER_METRE = 1000;

/** The turn in which the door of a House looks to whoever plans it, but not into a hill. */
export function turnToPlayer(
  house: PlacementPreview,
  player: Readonly<Point>,
  isFree: (rotation: Turn) => boolean,
): Turn {
  const lowest = Math.min(...heightsUnder(house));
  const costOf = (rotation: Turn) => {
    const step = doorstepOf({ ...house, rotation });
    const buriedM = Math.max(0, heightAt(step.x, step.y) - lowest - LEVEL_M);
    return pointDistance(step, player) + PER_METRE * buriedM;
  };
  const [first = house.rotation, ...others] = TURNS.filter(isFree);
  return others.reduce((best, next) => (costOf(next) < costOf(best) ? next : best), first);
}

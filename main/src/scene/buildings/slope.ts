import { TILE_SIZE } from "@brindova/content/world-geography/units";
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

/** The turn in which the door of a House does not look into the hill: the plan's own, if that will do. */
export function turnFromHill(house: PlacementPreview, isFree: (rotation: Turn) => boolean): Turn {
  const heightBefore = (rotation: Turn) => {
    const { x, y } = doorstepOf({ ...house, rotation });
    return heightAt(x, y);
  };
  if (heightBefore(house.rotation) - Math.min(...heightsUnder(house)) <= LEVEL_M) return house.rotation;
  return TURNS.filter(isFree).reduce(
    (best, next) => (heightBefore(next) < heightBefore(best) ? next : best),
    house.rotation,
  );
}

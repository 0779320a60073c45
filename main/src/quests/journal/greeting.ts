import { dragonById } from "@brindova/content/dragons/roster";
import { type Point, pointDistance } from "@brindova/content/world-geography/units";
import type { Errand } from "../../scene/sceneModel";

/** What whoever stands before the dragon of a step can ask for: the way there ends without a greeting. */
export function greetingFor(errand: Errand | undefined, player: Readonly<Point>): Errand | undefined {
  const dragon = errand?.id ? dragonById(errand.id) : undefined;
  if (!errand || !dragon || pointDistance(errand, player) > dragon.behavior.reachRadiusWu) return undefined;
  return { ...errand, greets: true };
}

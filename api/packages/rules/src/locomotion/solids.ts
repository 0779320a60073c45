import type { SolidCircle } from "@brindova/content/scenery/solids";

/** How wide somebody is who walks into a tree, in metres from their middle. */
export const BODY_RADIUS_M = 0.48;

type Spot = Pick<SolidCircle, "x" | "z">;

/** The nearest place beside what somebody stands in, or nothing when they touch nothing. All in metres. */
export function pushedOut(
  circles: readonly SolidCircle[],
  spot: Readonly<Spot>,
  bodyM = BODY_RADIUS_M,
): Spot | undefined {
  let { x, z } = spot;
  let isMoved = false;
  for (let pass = 0; pass < 2; pass++) {
    for (const circle of circles) {
      const reach = circle.r + bodyM;
      const [east, south] = [x - circle.x, z - circle.z];
      const distanceSq = east * east + south * south;
      if (distanceSq >= reach * reach) continue;
      isMoved = true;
      ({ x, z } = movedTo(circle, { x, z }, Math.sqrt(distanceSq), reach));
    }
  }
  return isMoved ? { x, z } : undefined;
}

/** The point at a distance from the centre, on the same side. */
export function movedTo(centre: Spot, point: Spot, distance: number, wanted: number): Spot {
  if (distance < 0.001) return { x: centre.x + wanted, z: centre.z };
  const scale = wanted / distance;
  return { x: centre.x + (point.x - centre.x) * scale, z: centre.z + (point.z - centre.z) * scale };
}

import { usableOf } from "@brindova/content/usables";
import { type Point, pointDistance } from "@brindova/content/world-geography/units";

/** What is used by whoever taps a building. */
export function structureTargetFor<Target extends { id: string }>(
  targets: readonly Target[],
  structureId: string,
): Target | undefined {
  return targets.find(({ id }) => {
    const at = usableOf(id)?.at;
    const name = id.slice(id.indexOf(":") + 1);
    return (at === "building" || at === "board") && (name === structureId || name === `${structureId}:board`);
  });
}

/** At a workshop one works at the nearest of its machines. As long as it has none, its board says what is missing. */
export function workplaceTargetFor<Target extends { id: string } & Point>(
  targets: readonly Target[],
  structureId: string,
  from: Readonly<Point>,
): Target | undefined {
  const machines = targets.filter(({ id }) => id.startsWith(`machine:${structureId}:`));
  const [nearest] = machines.toSorted((a, b) => pointDistance(a, from) - pointDistance(b, from));
  return nearest ?? targets.find(({ id }) => id === `building-upgrade:${structureId}`);
}

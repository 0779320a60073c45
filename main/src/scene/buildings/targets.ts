import { type Point, pointDistance } from "@brindova/content/world-geography/units";

/** What of a building can be used: the beginnings of its targets' ids, the first that there is counts. */
const PREFIXES = [
  "construct",
  "world-cabin",
  "waygate",
  "cultivation",
  "chart-desk",
  "community-hall-board",
  "farm-plot",
  "farm-building",
  "market-store",
  "mailbox",
  "public-barn",
  "world-prop",
  "lookout",
];

export function structureTargetFor<Target extends { id: string }>(
  targets: readonly Target[],
  structureId: string,
): Target | undefined {
  const ids = new Set([...PREFIXES.map((prefix) => `${prefix}:${structureId}`), `pav:${structureId}:board`]);
  return targets.find(({ id }) => ids.has(id));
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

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

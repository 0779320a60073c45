import { buildingDefinition } from "@brindova/content/buildings/requirements";
import { isPrimaryMachine } from "@brindova/content/machines";
import { usableOf } from "@brindova/content/usables";
import { nearestTo, type Point } from "@brindova/content/world-geography/units";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { planeDistance } from "@brindova/rules/game/tiles";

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

/** The same for somebody who comes from afar: of an open workshop it is the machine that tips are about, or else the nearest. */
export function targetFromAfar<Target extends Point & { id: string }>(
  targets: readonly Target[],
  structureId: string,
  point: Readonly<Point>,
): Target | undefined {
  const machines = targets.filter(({ id }) => id.startsWith(`machine:${structureId}:`));
  return (
    structureTargetFor(targets, structureId) ??
    machines.find(isPrimaryMachine) ??
    nearestTo(point, machines, planeDistance)
  );
}

/** What a building is and whose, for somebody who can do nothing there. */
export function whyUnused(
  { templateId, ownerId, ownerName }: WorldStructure,
  playerId: string | undefined,
): string {
  const { name = "Building", purpose = "" } = buildingDefinition(templateId) ?? {};
  if (ownerId === playerId) return `${name} · ${purpose} Hold it to change it or take it down.`;
  return ownerName ? `${name} · it belongs to ${ownerName}.` : `${name} · there is nothing to use.`;
}

import { usableOf } from "@brindova/content/usables";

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

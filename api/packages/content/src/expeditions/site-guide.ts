/** Where a crew goes on at the expeditions under the open sky. Beds and hiding places are for the players to find out. */

interface Usable {
  id: string;
}

/** `targets` is what can be used now. */
export function nextOnSite(kind: "LANTERN_SHOAL" | "HANGING_GARDEN", targets: readonly Usable[]): string[] {
  const ids = targets.map(({ id }) => id);
  return kind === "HANGING_GARDEN" ? nextOnTerraces(ids) : nextOnReef(ids);
}

/** Vines grow one after the other. The second seed lies behind the first of them. */
function nextOnTerraces(ids: readonly string[]): string[] {
  const vine = ids.find((id) => id.startsWith("crossing-"));
  const isReached = (id: string) => id === "seed-0" || (id === "seed-1" && vine !== "crossing-0");
  return ids.filter((id) => id === vine || isReached(id) || id === "bloom-anchor");
}

/** Whoever has come out is led on before the next hiding place is searched. */
function nextOnReef(ids: readonly string[]): string[] {
  const led = ids.filter((id) => /^(?:guide|mooring)-/.test(id));
  return led.length > 0 ? led : ids.filter((id) => id !== "shoal-tide-stone");
}

import type { Snapshot } from "@brindova/protocol/messages";
import { t } from "../../i18n";

/** What the player carried, and on which socket that was heard. */
export interface CarriedMaterials {
  connection: number;
  accountId: string;
  counts: Readonly<Record<(typeof MATERIALS)[number][0], number>>;
}

const MATERIALS = [
  ["Vurozore", () => t("item.VUROZORE", {}, "Vurozore")],
  ["Vudadorov", () => t("hud.seaGlassWon", {}, "Vudadorov")],
  ["Stamp", () => t("hud.stampsWon", {}, "Discovery Stamps")],
] as const;

export function carriedMaterials(snapshot: Snapshot, connection: number): CarriedMaterials {
  const { Vurozore, Vudadorov, Stamp } = snapshot.game.you.inventory;
  return { connection, accountId: snapshot.you_id, counts: { Vurozore, Vudadorov, Stamp } };
}

/** What was won and spent since the last snapshot; empty across sockets and accounts, where nothing compares. */
export function materialChanges(before: CarriedMaterials | null, now: CarriedMaterials): string {
  if (!before || before.connection !== now.connection || before.accountId !== now.accountId) return "";
  return MATERIALS.map(([id, name]) => ({ name, change: now.counts[id] - before.counts[id] }))
    .filter(({ change }) => change !== 0)
    .map(({ name, change }) => `${change > 0 ? "+" : "\u2212"}${Math.abs(change)} ${name()}`)
    .join(" · ");
}

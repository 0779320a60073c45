/*
 * Decides which structures count as works, who is credited for them, and what their makers
 * remember. Credits are derived from the parts and the owner unless the structure carries its own
 * list. Finishing a work writes entries into the players' records, and finishing it again writes
 * new ones.
 */
import { randomUUID } from "node:crypto";
import { PROJECT_BLUEPRINTS } from "@brindova/content/home-projects/vocabulary";
import type { PlacedStructure } from "../../world/records";
import type { World } from "../../world/World";
import type { Credit, HistoryEntry } from "./records";

/**
 * The most entries that a player keeps; the oldest drop out first.
 */
const REMEMBERED = 240;

/** Only of these works the makers are remembered. */
export function isWork({ templateId, complete }: PlacedStructure): boolean {
  return complete && (PROJECT_BLUEPRINTS as readonly string[]).includes(templateId);
}

/** Each maker once for each kind of part, then who fitted them. */
export function creditsOf({ credits, parts = [], ownerId }: PlacedStructure): readonly Credit[] {
  if (credits) return credits;
  const makers = parts.flatMap(({ makerId, item }) =>
    makerId ? [{ accountId: makerId, kind: "maker", itemId: item } satisfies Credit] : [],
  );
  // Keeps the first of each pair of maker and item. Two Frames by Mara give one credit; a Frame
  // and another kind of part give two.
  const distinct = makers.filter(
    (one, index) =>
      makers.findIndex(({ accountId, itemId }) => accountId === one.accountId && itemId === one.itemId) ===
      index,
  );
  return [...distinct, { accountId: ownerId, kind: "installer" }];
}

/** A finished work goes into the history of all who had a part in it. */
export function rememberWork(world: World, structure: PlacedStructure): void {
  if (!isWork(structure)) return;
  const blueprint = structure.templateId as HistoryEntry["blueprint"];
  // Taken once, so that all entries of one finish share the time and are told apart by their keys.
  const occurredAt = Date.now();
  const remember = (accountId: string, entry: Pick<HistoryEntry, "kind" | "itemId" | "finish" | "roles">) => {
    const record = world.record.players[accountId];
    if (!record) return;
    const known = { key: randomUUID(), occurredAt, blueprint, ...entry };
    record.craftHistory = [known, ...record.craftHistory].slice(0, REMEMBERED);
  };
  // Goes by the parts and not by the credits, so two Frames by one maker give two entries.
  for (const { makerId, item: itemId, finish } of structure.parts ?? []) {
    if (makerId) remember(makerId, { kind: "prepared", itemId, ...(finish && { finish }), roles: ["maker"] });
  }
  const others = creditsOf(structure).filter(({ kind }) => kind !== "maker");
  // One entry for each account, with its different roles gathered in it.
  for (const accountId of new Set(others.map((credit) => credit.accountId))) {
    const roles = others.filter((credit) => credit.accountId === accountId).map(({ kind }) => kind);
    remember(accountId, { kind: "installed", roles: [...new Set(roles)] });
  }
}

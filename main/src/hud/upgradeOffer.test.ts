/*
 * Checks that the offer follows the structure whose screen is open, by putting two silos of
 * different tiers into one snapshot and asking for each in turn.
 */
import { plainSnapshot, uuid } from "@brindova/protocol/testing/snapshots";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { expect, test } from "vitest";
import { upgradeOffer } from "./upgradeOffer";

test("of two silos, the one that was opened can be upgraded", () => {
  const { game } = plainSnapshot();
  const silo = (id: string, tier: number) => ({ id, tier, templateId: "FARM_SILO", ownerId: game.you.id });
  const worldStructures = [silo(uuid(1), 3), silo(uuid(2), 1)] as WorldStructure[];
  const offerAt = (structureId: string) =>
    upgradeOffer({ ...game, worldStructures }, { tab: "silo", structureId });
  // Tier 3 has nothing above it. The tier 1 silo beside it must not be offered in its place.
  expect(offerAt(uuid(1))).toBeNull();
  expect(offerAt(uuid(2))).toMatchObject({ structureId: uuid(2), currentTier: 1, nextTier: 2 });
});
